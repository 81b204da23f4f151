#pragma once
#include <string>

namespace host {

/// The folder in which a game keeps its data. Without a name it is a temporary folder, which is deleted with this
/// object.
class DataFolder {
 public:
  explicit DataFolder(std::string named);
  ~DataFolder();
  DataFolder(const DataFolder&) = delete;
  DataFolder& operator=(const DataFolder&) = delete;

  const std::string& getPath() const { return path_; }  ///< absolute, with a slash at its end
  /// Reserves the folder until this object is deleted. Returns false if another game has reserved it.
  bool lock();

 private:
  std::string path_;
  bool isTemporary_;
  int lock_ = -1;  // the descriptor of the locked file
};

}  // namespace host
