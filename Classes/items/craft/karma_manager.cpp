/*
 * Holds the rules of the paths that gear belongs to. Worn pieces that share a path form a set,
 * whose grade is that of its weakest piece; this grade limits how much of the hero's poured level
 * counts towards the set's bonus. Extracting gives up other items to raise the grade of a piece,
 * and pouring spends spirit to raise the hero's level. Both pay through an Exchange and change the
 * piece or hero only after it has succeeded.
 */
#include "Classes/items/craft/karma_manager.h"

#include <algorithm>
#include <climits>

#include "Classes/account/hero_stats.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/item_ids.h"

namespace {

using K = QZKarmaManager;

constexpr struct {
  const char* name;
  float plus, plusByGrade, minus, minusByGrade;  // values at grade 1, and their increase with each grade
} kPaths[] = {{"无", 0, 0, 0, 0},
              {"天道", .02f, .03f, .01f, .015f},
              {"魔道", .02f, .03f, .01f, .015f},
              {"妖道", .02f, .03f, .01f, .015f},
              {"兽道", .02f, .03f, .01f, .015f},
              {"鬼道", .02f, .03f, .01f, .015f},
              {"人道", .02f, .03f, .01f, .015f},
              {"神道", .01f, .015f, .006f, .009f},
              {"虚灵道", .03f, .04f, .01f, .025f}};
// A path number outside the table falls back to the row of NONE, whose values are all 0.
const auto& rowOf(int path) { return kPaths[0 <= path && path < static_cast<int>(std::size(kPaths)) ? path : K::NONE]; }

/// Returns a value that increases by more with each grade.
int growing(int grade, int atFirst, int perGrade, int step) {
  // The steps themselves grow: from 100, 300, 100 come 100, 400 and 800 for grades 1 to 3. The sum
  // is formed in 64 bits and capped, so high grades don't overflow.
  const long long n = std::max(grade - 1, 0);
  return static_cast<int>(std::min<long long>(atFirst + n * perGrade + n * (n - 1) / 2 * step, INT_MAX));
}

}  // namespace

// --- Paths

std::string_view K::getTaoismName(int path) { return rowOf(path).name; }

const std::vector<int>& K::getUnlockTaoism() {
  static const std::vector<int> unlocked{1, 3, 5, 8, 7, 6, 2, 4};
  return unlocked;
}
bool K::isTaoismUnlocked(int path) {
  const auto& unlocked = getUnlockTaoism();
  return std::find(unlocked.begin(), unlocked.end(), path) != unlocked.end();
}

// Paths up to LAST_OF_CIRCLE form a ring: this is the next one and harmlessTo the one after it,
// with the last path leading back to 1 and 2.
int K::weakerThan(int path) { return path % LAST_OF_CIRCLE + 1; }
int K::harmlessTo(int path) { return (path + 1) % LAST_OF_CIRCLE + 1; }

// --- Six matching pieces

std::string_view K::getGradeName(int grade) {
  constexpr const char* kNames[] = {"无", "普通", "优秀", "精良", "史诗", "邪灵", "魂器", "传说"};
  return kNames[std::clamp<int>(grade, 0, std::size(kNames) - 1)];
}

// Returns NONE for fewer than six entries, or as soon as a piece differs from the path found so
// far.
int K::calculateTaoismType(const Items& worn) {
  constexpr size_t kAll = 6;
  if (worn.size() < kAll) return NONE;
  int path = NONE;
  for (const auto& item : worn) {
    if (!dynamic_cast<const QZEquipItem*>(item.get())) return path;
    const int own = QZEquipWrapper(item).getEquipTaoismType();
    if (own < NONE || own > ETHEREAL) return NONE;  // newer tables may have unknown paths
    if (path == NONE) path = own;
    if (own != path) return NONE;
  }
  return path;
}

// Entries that aren't gear don't count. Grades 7, 5 and 6 give 5; no gear at all gives 0.
int K::calculateTaoismEquipsMinGrade(const Items& worn) {
  int lowest = INT_MAX;
  for (const auto& item : worn)
    if (dynamic_cast<const QZEquipItem*>(item.get())) lowest = std::min(lowest, item->getGrade());
  return lowest == INT_MAX ? 0 : lowest;
}

int K::calculateTaoismGrade(const Items& worn, int path) {
  return path == NONE ? 0 : calculateTaoismEquipsMinGrade(worn);
}

// Grade 0 means no set and adds nothing. Path 1 at grade 3 gives .02 + 2 * .03 = .08.
float K::calculateTaoismExtraPlus(int grade, int path) {
  const auto& row = rowOf(path);
  return grade ? row.plus + static_cast<float>(grade - 1) * row.plusByGrade : 0;
}
float K::calculateTaoismExtraMinus(int grade, int path) {
  const auto& row = rowOf(path);
  return grade ? row.minus + static_cast<float>(grade - 1) * row.minusByGrade : 0;
}

// --- Extracting

int K::calculateNextGradeExp(int grade) { return growing(grade, 10000, 30000, 10000); }
int K::calculateNextGradeExp(const QZItem* piece) { return calculateNextGradeExp(piece->getGrade()); }

int K::calculateUpgradeLevel(int grade, int exp, int more) {
  long long all = 0LL + exp + more;
  // Simulates the loop in extractItem without changing a piece, so the two must stay alike. Grade
  // 1 with 55000 in all pays 10000, then 40000, and ends at grade 3 with 5000 left.
  for (; all >= calculateNextGradeExp(grade); ++grade) all -= calculateNextGradeExp(grade);
  return grade;
}

int K::calculateSpiritCostForExtract(const Items& materials) { return 1000 * static_cast<int>(materials.size()); }

int K::calculateOfferedExpForExtract(QZItem* piece, QZItem* material) {
  constexpr int kAnything = 20;
  constexpr float kOtherKind = .2f;
  // Whatever isn't gear is worth this small fixed amount.
  if (!piece || !dynamic_cast<const QZEquipItem*>(material)) return kAnything;
  const auto isSpecial = [](QZItem* item) { return QZEquipWrapper(item).getEquipTaoismType() >= GODS; };
  const int grade = piece->getGrade();
  int exp = growing(material->getGrade(), 100, 300, 100);
  // Material of an ordinary path yields only a fifth for a piece whose path is GODS or above.
  if (isSpecial(piece) && !isSpecial(material)) exp = static_cast<int>(static_cast<float>(exp) * kOtherKind);
  // The reduction for unequal grades depends on the piece's grade alone: at grade 4 the factor is
  // .5, so material of grade 3 yields 400 instead of 800. Above grade 14 it is negative, hence the
  // limit at the end.
  if (grade != material->getGrade())
    exp = static_cast<int>(static_cast<float>(exp) * (.6f - static_cast<float>(grade - 2) * .05f));
  return std::max(exp, 0);
}

static const Refusal<QZItem*, const K::Items&> kRefusals[] = {
    {[](QZItem* piece, const K::Items&) { return !dynamic_cast<QZEquipItem*>(piece); }, "请选择目标装备"},
    {[](QZItem* piece, const K::Items& materials) {
       // The piece can't be its own material, as the exchange would take it away.
       return materials.empty() || std::find(materials.begin(), materials.end(), piece) != materials.end();
     },
     "请选择用于萃取的材料装备"},
    {[](QZItem*, const K::Items& materials) { return bag().getSpirit() < K::calculateSpiritCostForExtract(materials); },
     "所需灵魂不足！"}};

std::string K::extractItem(QZItem* piece, const Items& materials) {
  if (const char* why = refusalOf(kRefusals, piece, materials)) return why;
  Exchange exchange;
  exchange.pays(ID_REWARD_SPIRIT_, calculateSpiritCostForExtract(materials));
  auto exp = static_cast<long long>(valueOr(piece->getAttribute(GRADE_EXP)));
  for (const auto& material : materials) {
    // All materials are valued at the grade the piece has now, since it is raised only after the
    // loop.
    exp += calculateOfferedExpForExtract(piece, material);
    exchange.gives(material);
  }
  if (!exchange.take()) return exchange.lack();
  // The effect is applied after each single grade, so a piece that gains two gets it twice. What
  // remains is less than the next grade needs.
  for (; exp >= calculateNextGradeExp(piece); applyRaiseGradeEffect(piece)) {
    exp -= calculateNextGradeExp(piece);
    piece->setGrade(piece->getGrade() + 1);
  }
  piece->setAttribute(GRADE_EXP, static_cast<float>(exp));
  bag().itemImproved(piece);
  return {};  // the next upload tells the server
}

// --- Pouring spirit

int K::calculatePoulSpiritCost(int level) { return 10000 * level; }

std::string K::poulSpirit() {
  HeroStats& hero = playerHero();
  // This is the level to be reached, and its price is what counts: going from 2 to 3 costs 30000.
  const int level = hero.getSpiritPourGrade() + 1;
  if (level > kHighestPour) return "灵魂灌注等级已达上限";
  Exchange exchange;
  if (!exchange.pays(ID_REWARD_SPIRIT_, calculatePoulSpiritCost(level)).take()) return "灵魂不足!无法完成灌注噢!";
  hero.setSpiritPourGrade(level);
  // The new level must be set before the attributes are refreshed, or they would still reflect the
  // old one.
  hero.refreshWornAttributes();
  savedGame().setSaveFlag(SavedGame::SAVE_ROLE);
  return {};
}

float K::getKarmaSuitRate(int level) { return static_cast<float>(level) * .005f; }

// Levels poured beyond the limit for the set's grade have no effect until its weakest piece
// improves.
int K::getKarmaSuitEffectGrade(int level, int pathGrade) { return std::min(level, pathGrade * kStage); }
float K::getKarmaSuitEffectRate(int level, int pathGrade) {
  return getKarmaSuitRate(getKarmaSuitEffectGrade(level, pathGrade));
}

float K::getKarmaSuitExtractEffect(int countingLevel, std::string_view attribute) {
  constexpr int kMax = 30;
  // HP at level 20 gets 200; from level 30 on it stays at 300. Attributes not named here get 0.
  const float factor = attribute == HP ? 10 : attribute == STR ? 2 : attribute == DEF ? 1 : 0;
  return factor * static_cast<float>(std::min(countingLevel, kMax));
}

float K::getKarmaSuitEffect(const Items& worn, int level, std::string_view attribute) {
  const bool grows = attribute == HP || attribute == MP || attribute == STR || attribute == DEF;
  const int path = grows && level ? calculateTaoismType(worn) : NONE;
  if (path == NONE) return 0;
  const int grade = calculateTaoismGrade(worn, path);
  // The rate applies to what the gear gives, and a fixed amount comes on top: 1000 HP at a
  // counting level of 20 bring 1000 * .1 + 200 = 300. MP gets the rate only.
  return Bag::attributeSumFromEquips(worn, attribute) * getKarmaSuitEffectRate(level, grade) +
         getKarmaSuitExtractEffect(getKarmaSuitEffectGrade(level, grade), attribute);
}
