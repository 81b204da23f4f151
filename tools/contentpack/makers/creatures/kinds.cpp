#include "tools/contentpack/makers/creatures/kinds.h"

#include <stdexcept>

#include "tools/contentpack/art/creatures/drawn/kinds.h"
#include "tools/contentpack/art/creatures/plans/plans.h"
#include "tools/contentpack/files/rows.h"

namespace contentpack {
std::vector<art::Creature> readCreatures(const std::string& folder) {
  const std::string list = folder + "/kinds.tsv";
  std::vector<art::Creature> creatures = art::drawnCreatures();
  for (const auto& row : readRows(list, 4, 1)) try {
      creatures.push_back(art::build({static_cast<unsigned>(std::stoul(row[0])), row[1], art::readWords(row[2])}));
      creatures.back().skills = art::readWords(row[3]);
    } catch (const std::exception& problem) {
      throw std::runtime_error(list + ": " + row[0] + ": " + problem.what());
    }
  return creatures;
}

std::map<unsigned, std::string> readLooks(const std::string& folder) {
  std::map<unsigned, std::string> looks;
  for (const auto& row : readRows(folder + "/kinds.tsv", 4))
    looks[static_cast<unsigned>(std::stoul(row[0]))] = row[1] + ' ' + row[2];
  return looks;
}

}  // namespace contentpack
