#pragma once
#include <functional>
#include <string>
#include <vector>

namespace contentpack {

/// A row of a .tsv file, as its cells.
struct Row : std::vector<std::string> {
  std::string place;  ///< file and line, for messages: "ui/sizes/shops.tsv:12"
};
using Rows = std::vector<Row>;

/// Reads the rows of a list: for "ui/sizes.tsv" first all ui/sizes/*.tsv, then this file. Cells are separated by tabs.
/// Empty lines and those that begin with "#" are skipped; missing cells at the end are empty. The first `named` cells
/// are the name of a row. Throws if a file can't be read, a row has too many cells, or two rows have the same name.
Rows readRows(const std::string& list, size_t cells, size_t named = 0);

/// Calls `visit` for each row. Exceptions get the row's place and its first cell as a prefix.
void forEachRow(const std::string& list, size_t cells, size_t named, const std::function<void(const Row&)>& visit);

}  // namespace contentpack
