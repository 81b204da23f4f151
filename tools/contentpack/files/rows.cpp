/*
 * Reads tab-separated lists that may be split over several files. readRows takes in the whole list
 * before forEachRow visits the first row, so a mistake in the form of any file throws before
 * anything is visited.
 */
#include "tools/contentpack/files/rows.h"

#include <map>
#include <sstream>
#include <stdexcept>

#include "tools/contentpack/files/output.h"
#include "tools/contentpack/files/parts.h"

namespace contentpack {

Rows readRows(const std::string& list, size_t cells, size_t named) {
  Rows all;
  // Kept across the files, so a name can be used only once in the whole list.
  std::map<std::string, std::string> owners;  // by name: place of the row
  const auto files = partsOf(list);
  if (files.empty()) throw std::runtime_error(list + ": can't be read");
  for (const std::string& file : files) {
    Rows rows;
    std::istringstream text(readFile(file));
    int number = 0;
    for (std::string line; std::getline(text, line);) {
      ++number;
      if (line.empty() || line[0] == '#') continue;
      Row& row = rows.emplace_back();
      row.place = file + ":" + std::to_string(number);
      std::istringstream words(line);
      for (std::string word; std::getline(words, word, '\t');) row.push_back(word);
      // Comes before resize(), which would silently cut off the extra cells.
      if (row.size() > cells) throw std::runtime_error(row.place + ": too many cells in the row " + line);
      row.resize(cells);
      std::string name;
      for (size_t i = 0; i < named; ++i) name += (i ? " " : "") + row[i];
      // Without named cells all rows have the same empty name, so `named` turns the test off.
      if (const auto [at, fresh] = owners.emplace(name, row.place); named && !fresh)
        throw std::runtime_error(row.place + ": " + name + ": is taken in " + at->second);
    }
    // the first file comes last, since it has the rows that match many items
    all.insert(all.begin(), rows.begin(), rows.end());
  }
  return all;
}

void forEachRow(const std::string& list, size_t cells, size_t named, const std::function<void(const Row&)>& visit) {
  for (const Row& row : readRows(list, cells, named)) try {
      visit(row);
    } catch (const std::exception& problem) {
      throw std::runtime_error(row.place + ": " + row[0] + ": " + problem.what());
    }
}

}  // namespace contentpack
