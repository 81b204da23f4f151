/*
 * Compares the lists of drawn creatures with the tables. Owners in kinds.tsv need a row in the
 * table pet or enemy, and skills that are shown as a blow, or that have a motion of their own,
 * need a bullet.
 */
#include <algorithm>
#include <filesystem>

#include "tools/contentpack/art/creatures/plans/plans.h"
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/files/rows.h"

namespace contentpack {

void checkBlows(const Tables& tables, const std::string& creatures, Problems& problems) {
  constexpr const char* kBlows[] = {"slash", "slam", "stab",  "throw", "shoot", "hurl",
                                    "spew",  "lick", "belch", "snap",  "leap"};
  constexpr const char* kBorrowed[] = {"380020", "402000", "403000"};  // these use the bullet of another skill
  if (!std::filesystem::exists(creatures)) return;
  const std::set<unsigned> bullets = tables.idsOf("bullet");
  const auto check = [&](const Row& row, const std::string& skill) {
    const bool isSkill = skill.size() == 6 && skill.find_first_not_of("0123456789") == skill.npos;
    if (!isSkill || std::ranges::count(kBorrowed, skill) > 0) return;
    // The bullets of a skill have the nine numbers after it. For 380010, the lowest bullet from
    // 380011 on must come before 380020, so 380014 alone would do, although the message names
    // 380011.
    const auto first = static_cast<unsigned>(std::stoul(skill)) + 1, nextSkill = first + 9;
    if (const auto own = bullets.lower_bound(first); own == bullets.end() || *own >= nextSkill)
      problems.push_back(row.place + ": " + row[0] + ": its blow " + skill + " has no bullet " + std::to_string(first));
  };
  const std::set<unsigned> pets = tables.idsOf("pet"), enemies = tables.idsOf("enemy");
  const auto checkOwner = [&](const Row& row) {
    constexpr unsigned kFirstPet = 210, kFirstEnemy = 300, kEnd = 500, kGodOfPet247 = 248;
    // The first column must start with a number, or stoul throws. 210 to 299 are looked up as pets
    // and 300 to 499 as enemies.
    const unsigned long number = std::stoul(row[0]);
    const bool isEnemy = number >= kFirstEnemy;
    if (number < kFirstPet || number >= kEnd || number == kGodOfPet247) return;
    if (!(isEnemy ? enemies : pets).contains(static_cast<unsigned>(number)))
      problems.push_back(row.place + ": " + row[0] + ": no row of the table " + (isEnemy ? "enemy" : "pet") +
                         " has this number");
  };
  forEachRow(creatures + "/kinds.tsv", 4, 0, [&](const Row& row) {
    checkOwner(row);
    // The part before a + decides: "slash+x" counts as slash, and a word without a + is compared
    // as a whole.
    for (const auto& [skill, motion] : art::readWords(row[3]))
      if (std::ranges::count(kBlows, motion.substr(0, motion.find('+'))) > 0) check(row, skill);
  });
  // Names that are not six digits are passed over by check.
  for (const Row& row : readRows(creatures + "/motions.tsv", 3)) check(row, row[1]);  // motions named after skills
}

}  // namespace contentpack
