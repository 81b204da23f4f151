#pragma once
#include <functional>
#include <string>
#include <vector>

#include "tools/contentpack/files/output.h"

namespace contentpack {

/// Calls `work` for each index on all cores. Throws the last error.
void forEach(size_t count, const std::function<void(size_t)>& work);

/// The list of files to generate. A part whose sources haven't changed isn't generated again. Files that are no longer
/// in the list are deleted.
class Work {
 public:
  using Make = std::function<void(const Output& output)>;

  /// `sources`: all data that affects the result, except the packer's own code.
  void add(std::string name, std::string sources, Make make) {
    pieces_.push_back({std::move(name), std::move(sources), std::move(make)});
  }
  /// Generates all parts that it can, then throws the errors of the others. An error that names no file begins with the
  /// part's name. Only the failed parts are generated again the next time.
  void finish(const std::string& folder) const;

 private:
  struct Piece {
    std::string name, sources;
    Make make;
  };
  std::vector<Piece> pieces_;
};

}  // namespace contentpack
