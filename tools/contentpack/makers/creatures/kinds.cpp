#include "tools/contentpack/makers/creatures/kinds.h"

#include <sstream>
#include <stdexcept>

#include "tools/contentpack/art/creatures/drawn/kinds.h"
#include "tools/contentpack/art/creatures/plans/plans.h"
#include "tools/contentpack/files/rows.h"

namespace contentpack {
namespace {

/// "head:wolf hand:axe"
std::map<std::string, std::string> readWords(const std::string& text) {
  std::map<std::string, std::string> words;
  std::istringstream all(text);
  for (std::string word; all >> word;) {
    const size_t colon = word.find(':');
    if (colon == word.npos) throw std::runtime_error(word + " says nothing");
    words[word.substr(0, colon)] = word.substr(colon + 1);
  }
  return words;
}

}  // namespace

std::vector<art::Creature> readCreatures(const std::string& folder) {
  const std::string list = folder + "/kinds.tsv";
  std::vector<art::Creature> creatures = art::drawnCreatures();
  for (const auto& row : readRows(list, 4)) try {
      creatures.push_back(art::build({static_cast<unsigned>(std::stoul(row[0])), row[1], readWords(row[2])}));
      creatures.back().skills = readWords(row[3]);
    } catch (const std::exception& problem) {
      throw std::runtime_error(list + ": " + row[0] + ": " + problem.what());
    }
  return creatures;
}

}  // namespace contentpack
