#pragma once
#include <functional>
#include <string>
#include <vector>

namespace contentpack {

/// Its cells.
struct Row : std::vector<std::string> {
  std::string place;  ///< for whoever finds a fault in it: "ui/sizes/shops.tsv:12"
};
using Rows = std::vector<Row>;

/// The rows of a list, "ui/sizes.tsv" with all ui/sizes/*.tsv before it: cells between tabs. Lines that begin with "#"
/// and empty ones don't count; missing cells at the end are empty. The first `named` cells are a row's name. Throws
/// when it can't be read, a row has too many cells, or two rows have one name.
Rows readRows(const std::string& list, size_t cells, size_t named = 0);

/// Whatever `visit` throws is thrown on with the row's place and its first cell before it.
void forEachRow(const std::string& list, size_t cells, size_t named, const std::function<void(const Row&)>& visit);

}  // namespace contentpack
