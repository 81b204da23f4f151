#pragma once
#include <functional>
#include <string>
#include <vector>

#include "tools/contentpack/files/output.h"

namespace contentpack {

/// Does it for each index, on all cores. Throws what went wrong last.
void forEach(size_t count, const std::function<void(size_t)>& work);

/// What there is to make, piece by piece. A piece whose sources are as they were the last time isn't made again, and
/// the files of one that is no more go.
class Work {
 public:
  using Make = std::function<void(const Output& output)>;

  /// `sources` are all the bytes that decide what becomes of it; the packer's own code counts by itself.
  void add(std::string name, std::string sources, Make make) {
    pieces_.push_back({std::move(name), std::move(sources), std::move(make)});
  }
  /// Makes all pieces that it can, then throws what was wrong with the others. Only those are made again the next time.
  void finish(const std::string& folder) const;

 private:
  struct Piece {
    std::string name, sources;
    Make make;
  };
  std::vector<Piece> pieces_;
};

}  // namespace contentpack
