/*
 * Keeps the gear and the pills of a pet and turns both into numbers. Pieces move between the bag
 * and `gear_`, and addGear and addSuitBenefits write their bonuses to `byGear_` and `bySuit_`,
 * which the sums in pet.h read. Pills are stored as ids in `progress_.slots`, where 0 and 1 stand
 * for a closed and an open slot; getPillBonus adds up one column of their records, and getHighest
 * raises the limits of trainable values by that sum.
 */
#include <algorithm>
#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/lib/find.h"
#include "Classes/lib/game_events.h"
#include "Classes/pets/pet.h"

// The gear of a pet, and the pills in its star slots.

namespace {

constexpr size_t kSuit = 8;  // number of pieces

struct Worn {
  const char* attribute;
  PetPropPlus::Bonus bonus;
};
// Pairs the attribute keys of gear with the fields they add to. addGear ignores an attribute that
// isn't listed here.
constexpr Worn kWorn[] = {{HP, &PetPropPlus::hp},
                          {MP, &PetPropPlus::mp},
                          {STR, &PetPropPlus::str},
                          {DEF, &PetPropPlus::def},
                          {DODGE, &PetPropPlus::dodge},
                          {CRITICAL, &PetPropPlus::critical},
                          {HP_RECOVER, &PetPropPlus::hpRecover},
                          {MP_RECOVER, &PetPropPlus::mpRecover}};

/// The bonus of a full suit in percent, by the lowest grade of its pieces.
struct SuitBenefit {
  std::string_view attribute;
  int rates[Gear::DEGREE_MAX_LIMIT + 1];
};
// The index is the grade. A suit whose lowest piece has grade 4 gives 15 percent of STR, DEF and
// HP, but nothing for CRITICAL and DODGE, which start at grade 6.
constexpr SuitBenefit kBenefits[] = {{STR, {10, 15, 15, 15, 15, 20, 20, 25, 25, 25, 35}},
                                     {DEF, {10, 15, 15, 15, 15, 20, 20, 25, 25, 25, 35}},
                                     {HP, {0, 0, 5, 10, 15, 20, 20, 25, 30, 35, 40}},
                                     {CRITICAL, {0, 0, 0, 0, 0, 0, 5, 5, 5, 5, 5}},
                                     {DODGE, {0, 0, 0, 0, 0, 0, 5, 5, 5, 5, 5}}};

// Slot states 0 and 1 give null, so callers can pass the content of a slot without checking it
// first.
const QZPetPillData* pillOf(int id) {
  return id > Pet::OPEN ? gameData().getData<QZPetPillData>(static_cast<unsigned>(id)) : nullptr;
}

}  // namespace

// --- Eight diagrams

QZPetEquipItem* Pet::getEquipItemByType(int type) const {
  return findIf(gear_, [&](auto& one) { return one->getEquipType() == type; });
}

bool Pet::equipEightDiagrams(QZPetEquipItem* piece) {
  if (getStage() < LAST_STAGE || !piece || !bag().containsItem(piece)) return false;
  // These references keep both pieces alive while they are in neither the bag nor `gear_`.
  const Ref<QZPetEquipItem> next(piece), last(getEquipItemByType(piece->getEquipType()));
  bag().removeItemFromBag(next.get(), 1);
  if (last) std::erase(gear_, last), bag().addItemToBagForcely(last);  // the replaced piece returns to the bag
  next->setAmount(1);
  gear_.push_back(next);
  refresh();
  post(QZ_EVENT_PET_INFO_CHANGED, this);
  return true;
}

// Adds to `byGear_` without clearing it, so the old bonuses must be reset before, or they count
// twice.
void Pet::addGear() {
  for (const auto& piece : gear_)
    for (const auto& [attribute, bonus] : kWorn) byGear_.*bonus += valueOr(piece->getAttribute(attribute));
}

bool Pet::isEquipsMakeUpASuit() const { return gear_.size() == kSuit; }

int Pet::getSuitGrade() const {
  if (!isEquipsMakeUpASuit()) return 0;
  int grade = Gear::DEGREE_MAX_LIMIT;
  for (const auto& piece : gear_) grade = std::min(grade, degreeOf(*piece));
  return grade;
}

int Pet::countOfGrade(int grade) const {
  return static_cast<int>(
      std::count_if(gear_.begin(), gear_.end(), [&](auto& one) { return degreeOf(*one) >= grade; }));
}

int Pet::getSuitBenefitRateBySuitGrade(std::string_view attribute, int grade) {
  for (const auto& [known, rates] : kBenefits)
    if (known == attribute) return rates[std::clamp(grade, 0, Gear::DEGREE_MAX_LIMIT)];
  return 0;
}

/// Adds the bonuses of a full suit: percentages of the attributes without the suit.
void Pet::addSuitBenefits() {
  const auto rate = [grade = getSuitGrade()](const char* attribute) {
    return static_cast<float>(getSuitBenefitRateBySuitGrade(attribute, grade)) / 100;
  };
  // The sums include `bySuit_` through gain, so its fields must be zero here, or the suit would
  // earn a percentage of itself. With 1000 HP and a rate of 15 percent, the suit adds 150. Dodge
  // and critical aren't scaled by an attribute: 5 percent is stored as .05.
  bySuit_.hp = getSumHPBase() * rate(HP);
  bySuit_.str = getSumStr() * rate(STR);
  bySuit_.def = getSumDef() * rate(DEF);
  bySuit_.dodge = rate(DODGE);
  bySuit_.critical = rate(CRITICAL);
}

// --- Seven stars

int Pet::getTrionesSlotState(int slot) const {
  return slot >= 0 && slot < static_cast<int>(progress_.slots.size()) ? progress_.slots[static_cast<size_t>(slot)].raw()
                                                                      : -1;
}

void Pet::openTrionesSlot(int slot) {
  // A slot that doesn't exist has the state -1 and is refused here too, which keeps the index
  // below in range.
  if (getTrionesSlotState(slot) != CLOSED) return;
  progress_.slots[static_cast<size_t>(slot)] = OPEN;
  post(QZ_EVENT_PET_INFO_CHANGED, this);  // the player has paid, so this must be saved
}

bool Pet::feedPillToPet(int id, int slot, std::string* why) {
  const auto refuse = [&](const char* reason) { return why ? *why = reason, false : false; };
  const QZPetPillData* pill = pillOf(id);
  if (!pill) return refuse("请使用涅槃丹");
  if (getStage() < LAST_STAGE) return refuse("非超进化宠物不能服用涅槃丹 ");
  if (getTrionesSlotState(slot) < OPEN) return refuse("请选择有效的七星槽");
  auto& place = progress_.slots[static_cast<size_t>(slot)];
  // Empties the slot before counting, so that the pill to be replaced doesn't count against the
  // limit. With two pills of one type in the slots, one of them can still be swapped for another
  // of that type, as the count is then 1. A refusal puts the old content back.
  const int before = std::exchange(place, OPEN);
  const auto alike = std::count_if(progress_.slots.begin(), progress_.slots.end(), [&](int one) {
    const auto* other = pillOf(one);
    return other && other->pill_type == pill->pill_type;
  });
  if (alike >= PILLS_OF_A_TYPE) return place = before, refuse("同种类型的丹药最多吃2个哦,亲~");
  place = id;
  if (before > OPEN) bag().addItemToBag(static_cast<unsigned>(before), 1, false, true);
  // The old pill may have allowed higher values than the new one does, so they are cut before the
  // sums are computed again.
  cutToHighest();
  refresh();
  post(QZ_EVENT_PET_INFO_CHANGED, this);
  return true;
}

template <class Column>
static float sumOf(const std::vector<QZCookedNum<int>>& slots, Column column) {
  float sum = 0;
  for (const int slot : slots)
    if (const auto* pill = pillOf(slot)) sum += static_cast<float>(pill->*column);
  return sum;
}
float Pet::getPillBonus(QZCookedNum<float> QZPetPillData::*one) const { return sumOf(progress_.slots, one); }
float Pet::getPillBonus(QZCookedNum<int> QZPetPillData::*one) const { return sumOf(progress_.slots, one); }
