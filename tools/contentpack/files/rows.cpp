#include "tools/contentpack/files/rows.h"

#include <map>
#include <sstream>
#include <stdexcept>

#include "tools/contentpack/files/output.h"
#include "tools/contentpack/files/parts.h"

namespace contentpack {

std::vector<std::vector<std::string>> readRows(const std::string& list, size_t cells, size_t named) {
  std::vector<std::vector<std::string>> all;
  std::map<std::string, std::string> owners;  // by name: in which file it stands
  const auto files = partsOf(list);
  if (files.empty()) throw std::runtime_error(list + ": can't be read");
  for (const std::string& file : files) {
    std::vector<std::vector<std::string>> rows;
    std::istringstream text(readFile(file));
    for (std::string line; std::getline(text, line);) {
      if (line.empty() || line[0] == '#') continue;
      std::vector<std::string>& row = rows.emplace_back();
      std::istringstream words(line);
      for (std::string word; std::getline(words, word, '\t');) row.push_back(word);
      if (row.size() > cells) throw std::runtime_error(file + ": too many cells in the row " + line);
      row.resize(cells);
      std::string name;
      for (size_t i = 0; i < named; ++i) name += (i ? " " : "") + row[i];
      if (const auto [at, fresh] = owners.emplace(name, file); named && !fresh)
        throw std::runtime_error(file + ": " + name + ": is taken in " + at->second);
    }
    all.insert(all.begin(), rows.begin(), rows.end());  // what fits many things stands at the end of the first file
  }
  return all;
}

}  // namespace contentpack
