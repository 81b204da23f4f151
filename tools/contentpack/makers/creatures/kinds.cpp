/*
 * Reads kinds.tsv, either as complete creatures that follow those drawn in code, or only as the
 * text of their looks by id. An id that isn't a number throws in both cases.
 */
#include "tools/contentpack/makers/creatures/kinds.h"

#include "tools/contentpack/art/creatures/drawn/kinds.h"
#include "tools/contentpack/art/creatures/plans/plans.h"
#include "tools/contentpack/files/rows.h"

namespace contentpack {
std::vector<art::Creature> readCreatures(const std::string& folder) {
  std::vector<art::Creature> creatures = art::drawnCreatures();
  forEachRow(folder + "/kinds.tsv", 4, 1, [&](const Row& row) {
    creatures.push_back(art::build({static_cast<unsigned>(std::stoul(row[0])), row[1], art::readWords(row[2])}));
    creatures.back().skills = art::readWords(row[3]);
    // readMotions puts this place before an error in one of the skills, so that the message leads
    // to the right row.
    creatures.back().place = row.place;
  });
  return creatures;
}

std::map<unsigned, std::string> readLooks(const std::string& folder) {
  std::map<unsigned, std::string> looks;
  forEachRow(folder + "/kinds.tsv", 4, 0,
             [&](const Row& row) { looks[static_cast<unsigned>(std::stoul(row[0]))] = row[1] + ' ' + row[2]; });
  return looks;
}

}  // namespace contentpack
