/*
 * Reads a table of tab-separated cells from a text file, one row for each line that is neither
 * empty nor a comment.
 */
#include "tools/contentpack/rows.h"

#include <sstream>
#include <stdexcept>

#include "tools/contentpack/output.h"

namespace contentpack {

std::vector<std::vector<std::string>> readRows(const std::string& file, size_t cells) {
  std::vector<std::vector<std::string>> rows;
  std::istringstream text(readFile(file));
  for (std::string line; std::getline(text, line);) {
    if (line.empty() || line[0] == '#') continue;
    std::vector<std::string>& row = rows.emplace_back();
    std::istringstream words(line);
    for (std::string word; std::getline(words, word, '\t');) row.push_back(word);
    if (row.size() > cells) throw std::runtime_error(file + ": too many cells in the row " + line);
    // Fills short rows with empty cells, so that each index below `cells` exists in every row.
    row.resize(cells);
  }
  return rows;
}

}  // namespace contentpack
