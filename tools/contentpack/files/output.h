#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace contentpack {

/// Mistakes in the content: one line each, with the file and the place in it.
using Problems = std::vector<std::string>;

/// Calls a function that reads content. An exception becomes a problem, with `place` before its text.
void readFrom(const std::string& place, Problems& problems, const std::function<void()>& read);
/// Throws all problems at once, one line each, if there are any.
void throwAll(const Problems& problems);

/// The folder that the game reads.
class Output {
 public:
  explicit Output(std::string folder) : folder_(std::move(folder)) {}
  /// Doesn't touch a file that already has this content.
  void write(const std::string& name, std::string_view bytes) const;
  const std::vector<std::string>& written() const { return written_; }  ///< including unchanged files

 private:
  std::string folder_;
  mutable std::vector<std::string> written_;
};

/// Returns the whole file. Throws if it can't be read.
std::string readFile(const std::string& path);

}  // namespace contentpack
