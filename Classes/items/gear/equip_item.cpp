/*
 * Creates, copies, saves and loads a piece of a hero's gear on top of `Gear`. A new piece gets its
 * own values first, and then the bonuses of its rolled level, degree and, for karma, grade. Own
 * values, bonuses by source and the four aura holes are separate state, so copying and loading
 * handle them separately. Saves hold the holes without the bonuses of their balls, which loading
 * calculates again. Loading runs the base class first, then reads holes, prayers and grade, and
 * repairs old magic weapons last.
 */
#include "Classes/items/gear/equip_item.h"

#include <cmath>

#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/gear_columns.h"
#include "Classes/items/gear/rolls.h"
#include "Classes/lib/json.h"
#include "Classes/lib/random.h"

namespace {

const ItemKind<QZEquipItem> registration(EQUIP_DATA);

constexpr const char* kElements[] = {FIVE_ELEMENT_1, FIVE_ELEMENT_2, FIVE_ELEMENT_3};

/// Picks a band at random, and then a value within it. A width of -1 reaches up to the maximum.
float rollBand(const std::vector<QZEquipData::Band>& bands, float min, float max, Values values) {
  if (values == Values::lowest) return std::trunc(min);
  // `place` climbs by the width of each band that is passed, while `chance` falls by its
  // probability. With min 5, max 30 and the bands (.5, width 10) and (.5, width -1), a chance of
  // .7 passes the first band. That leaves place 15 and chance .2, so the second band is chosen
  // with width 15, and `within` = .4 gives 21.
  float place = std::trunc(min), chance = roll(values);
  const float within = roll(values);
  for (const auto& band : bands) {
    const float width = band.width == -1 ? max - place : band.width.raw();
    if (chance < band.probability) return std::min(std::floor(place + width * within), max);
    place = std::trunc(place + band.width);
    chance -= band.probability;
  }
  // Reached if there are no bands, or if their probabilities add up to no more than the rolled
  // chance.
  return 0;
}

}  // namespace

bool QZEquipItem::init(const QZObjData* data, unsigned itemId, Values values) {
  // The record's class is checked before anything else, since `getEquipData` casts without a
  // check. The holes are filled after the base class is ready, because `freshSlot` reads the grade
  // from the record.
  if (!dynamic_cast<const QZEquipData*>(data) || !Gear::init(data, itemId, values)) return false;
  for (size_t i = 0; i < kAuraSlots; ++i) slots_[i] = freshSlot(i);
  return true;
}

const QZEquipData* QZEquipItem::getEquipData() const { return static_cast<const QZEquipData*>(getData()); }
int QZEquipItem::getEquipType() const { return getEquipData()->equip_type; }

// --- A new piece

void QZEquipItem::initAttributes(Values values) {
  const QZEquipData& data = *getEquipData();
  for (const GearAttribute& row : gearAttributes()) {
    const float min = data.*row.equip.min;
    // An attribute without a column for the maximum isn't rolled and takes the minimum as it is.
    setAttribute(row.key, row.equip.max ? static_cast<float>(rollWhole(min, data.*row.equip.max, values)) : min);
  }
  // With rates from 1 to 2, a roll of .25 gives 1.25.
  setAttribute(GROWTH, data.growth_rate_min + (data.growth_rate_max - data.growth_rate_min) * roll(values));
  if (isMagicWeapon()) initMagicWeapon();

  const int level = rollWhole(static_cast<float>(data.init_enhance_level_min),
                              static_cast<float>(data.init_enhance_level_max), values);
  // A magic weapon ignores the rolled level. The call with 0 still sets the bonuses of the level
  // that it already has.
  _enhance_impl(this, isMagicWeapon() ? 0 : std::min<int>(level, data.init_enhance_level_max));
  const int degree =
      rollWhole(static_cast<float>(data.init_degree_min), static_cast<float>(data.init_degree_max), values);
  // The degree comes after the enhancement, and is capped at the record's maximum like the level
  // above.
  raiseDegreeWithoutAnyConditionAndConsume(this, std::min<int>(degree, data.init_degree_max));
  if (isKarma()) initKarma(values);
}

float QZEquipItem::getHighest(std::string_view key) const {
  const GearAttribute* row = gearAttribute(key);
  return row ? row->equip.highest(*getEquipData()) : 0;
}

void QZEquipItem::initMagicWeapon() {
  const QZEquipData& data = *getEquipData();
  setFiveElementAttributes();
  setAttribute(HP_IMPROVE, data.hp_improve);
  setAttribute(MP_IMPROVE, data.mp_improve);
  setAttribute(STR_IMPROVE, data.str_improve);
  setAttribute(DEF_IMPROVE, data.def_improve);
  setAttribute(DODGE_IMPROVE, data.dodge_improve);
  setAttribute(CRITICAL_IMPROVE, data.critical_improve);
}

void QZEquipItem::initKarma(Values values) {
  const QZEquipData& d = *getEquipData();
  for (const GradeImprove& row : kGradeImproves)
    setAttribute(row.key, rollBand(d.*row.bands, d.*row.min, d.*row.max, values));
  const float grade =
      rollBand(d.grade_generate_rate, static_cast<float>(d.grade_min), static_cast<float>(d.grade_max), values);
  // The grade and the amounts per grade must be stored before the effect is applied, since it gets
  // nothing but the item to calculate from.
  setGrade(static_cast<int>(grade));
  applyRaiseGradeEffect(this);
}

/// Gives a magic weapon one of the five elements. One weapon in ten has a second element. One in twenty of these has a
/// third, if its grade is above 5.
void QZEquipItem::setFiveElementAttributes() {
  std::vector<int> left{1, 2, 3, 4, 5};
  const auto draw = [&] { return static_cast<float>(takeAny(left)); };
  setAttribute(FIVE_ELEMENT_1, draw());
  // Elements are rolled at random even if the piece is created with its lowest values.
  const bool second = roll(Values::rolled) < .1f;
  // The 0 is written too, so that new elements on an existing weapon erase its old second one. The
  // same holds for the third.
  setAttribute(FIVE_ELEMENT_2, second ? draw() : 0);
  const bool third = second && getItemData()->grade > 5 && roll(Values::rolled) < .05f;
  setAttribute(FIVE_ELEMENT_3, third ? draw() : 0);
}

unsigned QZEquipItem::getRealPreviewID(const QZEquipData* data) {
  // A preview id of 0 means that the piece looks like its own record. Without a record the result
  // is 0.
  return !data ? 0 : data->preview_id ? data->preview_id : data->id.raw();
}

// --- Aura balls

/// Returns a new hole. Better pieces have more holes. Only the first one is open at the start.
QZEquipItem::AuraBallInfo QZEquipItem::freshSlot(size_t index) const {
  const unsigned holes = getItemData()->grade - 1;  // a grade of 0 wraps around and gives all holes
  // At grade 3 there are two holes: the first is open, the second can be opened, and the other two
  // are locked. At grade 1 all four are locked.
  return {.state = index >= holes ? AuraBallInfo::Locked : index == 0 ? AuraBallInfo::Open : AuraBallInfo::Openable};
}

int QZEquipItem::AuraBallInfo::getAuraBallIDAfterUnloaded() const {
  const auto* ball = gameData().getData<QZAuraBallData>(state);
  // The state doubles as the ball's id, so an empty hole gives back its state here. Check
  // `isFilled` before using the result as an id.
  return limitBroken > 0 && ball && ball->limitbreak_id ? ball->limitbreak_id : state;
}

// --- Copies

void QZEquipItem::copyAttribute(QZEquipItem* item, float factor) const {
  for (const auto& [key, own] : own_.getAttributes()) {
    // The keys are those of the piece's own values, but each value includes the other counting
    // bonuses, which thereby become own values of the target. The balls' bonus is left out because
    // it is copied unscaled below and would otherwise count twice.
    const float value = getAttributeExceptAuraBoosted(key) * factor;
    // Decimal attributes pass through their saved form, in hundredths, so the copy has the
    // precision of a loaded piece.
    item->setAttribute(key, isAttributeInDecimal(key) ? static_cast<float>(attributeInJson(key, value)) / 100 : value);
  }
  *item->getAuraPlus() = from(fromAuraBalls);
  item->slots_ = slots_;
}

QZEquipItem* QZEquipItem::clone() const {
  // The cast relies on the base class creating a copy of the same class as this piece.
  auto* copy = static_cast<QZEquipItem*>(Gear::clone());
  copy->setState(getState());
  copy->setIsCoolingDown(getIsCoolingDown());
  copy->setGrade(getGrade());
  copy->slots_ = slots_;
  return copy;
}

std::function<void()> QZEquipItem::wayBack() {
  // The holes are captured by value, as they are now, and written back when the function is
  // called. It also captures `this`, so the piece must still exist then.
  return [this, rest = Gear::wayBack(), slots = slots_] {
    rest();
    slots_ = slots;
  };
}

// --- JSON

bool QZEquipItem::deserializeParyPlusFromJsonValue(const Json::Value& json) {
  const auto read = [&](const char* key, std::initializer_list<Source> sources) {
    // A missing or empty object leaves the present values alone.
    if (!json.isObject() || !json[key].isObject() || json[key].empty()) return;
    for (const Source source : sources) {
      from(source).clear();
      from(source).deserializeFromJsonValue(json[key]);
    }
  };
  // The accepted result goes into both sources, so that `hasUnsavedAttributeByPray` finds no
  // difference. The new result must be read second, or this would overwrite it.
  read("saved", {fromPrayer, fromNewPrayer});
  read("unsaved", {fromNewPrayer});
  return true;
}

Json::Value QZEquipItem::serializedJsonValue() const {
  Json::Value json = Gear::serializedJsonValue();
  json[ITEM_ID] = getItemID();
  json[ITEM_STATE] = getState();
  json[DEGREE_EXP] = valueOr(getAttribute(DEGREE_EXP));
  if (isMagicWeapon())
    for (const char* key : kElements) json[key] = attributeInJson(key, getOriginAttribute(key));
  // All four holes are written in order, including locked ones, since the reader assigns them by
  // position.
  for (const AuraBallInfo& slot : slots_) {
    Json::Value& entry = json[AURA_SLOTS_VER2].append({});
    entry[SLOT_STATE] = slot.getSlotState();
    entry[AURA_BALL_LEVEL] = slot.getAuraBallLevel();
    entry[AURA_BALL_LIMIT_BREAK_LEVEL] = slot.getLevelLimitBroken();
  }
  for (const GradeImprove& row : kGradeImproves)
    json[row.key] = attributeInJson(row.key, valueOr(getAttribute(row.key)));
  if (getEquipData()->grade_changeable) {
    json[ITEM_GRADE] = getGrade();
    json[GRADE_EXP] = valueOr(getAttribute(GRADE_EXP));
  }
  return json;
}

Json::Value QZEquipItem::serializedJsonValueWithPrayAttributes() const {
  Json::Value json = serializedJsonValue();
  // Prayers are added only in this form. `deserializeFromJsonValue` keeps the present ones if the
  // key is missing.
  json[EQUIP_PRAY_PLUS] = from(fromPrayer).serializedJsonValue();
  return json;
}

bool QZEquipItem::deserializeFromJsonValue(const Json::Value& json) {
  if (!Gear::deserializeFromJsonValue(json)) return false;
  // Any state other than worn, or none at all, puts the piece in the bag.
  setState(numberFromJson(json, ITEM_STATE) == IsWorn ? IsWorn : InBag);
  if (const auto id = numberFromJson<unsigned>(json, ITEM_ID)) setItemID(*id);
  readAuraSlots(json);
  // The balls' bonuses aren't in the save, so they are calculated here, after the holes are known.
  refreshAuraBoostValueToEquip(this);
  if (json.isMember(EQUIP_PRAY_PLUS)) from(fromPrayer).deserializeFromJsonValue(json[EQUIP_PRAY_PLUS]);
  for (const GradeImprove& row : kGradeImproves)
    if (const auto value = attributeFromJson(row.key, json)) setAttribute(row.key, *value);
  if (getEquipData()->grade_changeable) {
    constexpr int kHighestGrade = 100;  // higher values come from damaged data
    setGrade(std::clamp(getGrade(), 0, kHighestGrade));
    if (const auto exp = attributeFromJson(GRADE_EXP, json)) setAttribute(GRADE_EXP, *exp);
    // Needs the clamped grade and the amounts per grade that were read above.
    applyRaiseGradeEffect(this);
  }
  // Comes last, since the repairs depend on the loaded elements and level.
  if (isMagicWeapon()) mendOldSave();
  return true;
}

/// Repairs values from old versions. Only for saved roles: replies of the server are correct.
void QZEquipItem::mendOldSave() {
  const bool second = saves().isReadingSaveOf("0.9.21") && valueOr(getAttribute(FIVE_ELEMENT_2)) != 0;
  // Both conditions are evaluated before either patch changes the piece. A magic weapon begins at
  // level 1, so only higher levels need the second patch.
  const bool raised = saves().isReadingSaveOf("0.9.32") && valueOr(getAttribute(ENHANCEMENT)) > 1;
  if (second) _PATCH_BUG_3(this);
  if (raised) _PATCH_BUG_4(this);
  // Only a repaired piece marks the save as patched and requests a commit.
  if (!second && !raised) return;
  saves().setHasPutAPatch(true);
  saves().setSaveFlagCluster(-1);
  game().needCommitUserData(true);
}

void QZEquipItem::readOwnAttributes(const Json::Value& json) {
  Gear::readOwnAttributes(json);
  const QZEquipData& data = *getEquipData();
  // Old versions have saved the growth rate unscaled.
  if (const auto growth = numberFromJson(json, GROWTH); growth && 0 <= *growth && *growth <= 2)
    setAttribute(GROWTH, static_cast<float>(*growth));
  // A growth rate of 0 counts as missing, even if the save contains it, and is rolled anew within
  // the record's range.
  if (getOriginAttribute(GROWTH) == 0)
    setAttribute(GROWTH, data.growth_rate_min + (data.growth_rate_max - data.growth_rate_min) * roll(Values::rolled));
  if (!isMagicWeapon()) return;
  for (const char* key : kElements)
    if (const auto element = attributeFromJson(key, json)) setAttribute(key, *element);
}

/// Old versions have saved the whole bonus, or a magic weapon's level under another key.
int QZEquipItem::readEnhancement(const Json::Value& json) const {
  if (isMagicWeapon() && json.isMember(ENHANCEMENT)) return numberFromJson(json, ENHANCEMENT).value_or(1);
  if (!json[ENHANCE_ATTR_PLUS].isObject()) return Gear::readEnhancement(json);
  // For other pieces, the old object holds the level itself, and a missing one counts as 0.
  return isMagicWeapon() ? -1 : numberFromJson(json[ENHANCE_ATTR_PLUS], ENHANCEMENT).value_or(0);
}

void QZEquipItem::readAuraSlots(const Json::Value& json) {
  constexpr int kHighestLevel = 200;  // higher values come from damaged data
  const Json::Value &old = json[AURA_SLOTS], &slots = json[AURA_SLOTS_VER2];
  // The old format is a flat list of pairs of state and level: [1, 0, 0, 0] is an open hole and
  // one that can be opened. A last number without a partner is ignored.
  if (old.isArray())
    for (Json::ArrayIndex i = 0; i < kAuraSlots && 2 * i + 1 < old.size(); ++i) {
      const int state = getIntValueFromJson(old[2 * i], 0), level = getIntValueFromJson(old[2 * i + 1], 0);
      const int highest = getAuraBallMaxLevel(state);
      // A maximum of 0 means that the state isn't a known ball. Then -1, 0 and 1 are kept as plain
      // states, and higher values are replaced with a new hole. For a ball with maximum 20, a
      // saved level of 25 becomes 10, while 20 stays.
      if (highest)
        slots_[i] = {.state = state, .level = std::clamp(level > highest ? highest / 2 : level, 0, highest)};
      else
        slots_[i] = state > AuraBallInfo::Open ? freshSlot(i) : AuraBallInfo{.state = state};
    }
  // The newer format is read second, so it wins if a save has both.
  if (!slots.isArray()) return;
  for (Json::ArrayIndex i = 0; i < kAuraSlots && i < slots.size(); ++i) {
    const auto state = numberFromJson(slots[i], SLOT_STATE), level = numberFromJson(slots[i], AURA_BALL_LEVEL),
               broken = numberFromJson(slots[i], AURA_BALL_LIMIT_BREAK_LEVEL);
    // An entry that lacks one of the three numbers leaves its hole as it was.
    if (state && level && broken)
      slots_[i] = {*state, std::clamp(*level, 0, kHighestLevel), std::clamp(*broken, 0, kHighestLevel)};
  }
}
