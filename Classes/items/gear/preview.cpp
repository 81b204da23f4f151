/*
 * Creates a piece with the lowest values and notes the maxima beside them; where both differ,
 * Gear's getters report a range. With JSON, the range is opened first and then closed again for
 * each value that was sent, by storing the same number as value and maximum. Things that aren't
 * gear take the ordinary way of creation.
 */
#include "Classes/data/data_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/gear_columns.h"

// Previews of gear in shops and rewards, whose values will be random. They have the minimum and the maximum of each
// value, so they always look the same.

namespace {

constexpr const char* kElements[] = {FIVE_ELEMENT_1, FIVE_ELEMENT_2, FIVE_ELEMENT_3};

bool isMagicWeapon(const Gear& piece) {
  const auto* equip = dynamic_cast<const QZEquipItem*>(&piece);
  return equip && equip->isMagicWeapon();
}

/// Sets the maximum of all values that are random.
void openUp(Gear& piece) {
  // One of the two must succeed, since `petEquip` is used unchecked when `equip` is null. The only
  // caller lets just these two types through.
  const auto* equip = dynamic_cast<const QZEquipData*>(piece.getData());
  const auto* petEquip = dynamic_cast<const QZPetEquipData*>(piece.getData());
  const auto upTo = [&](const char* key, float most) {
    if (piece.isAttributeAvailable(key)) piece.setAttributeUpperBound(key, most);
  };
  for (const GearAttribute& row : gearAttributes())
    upTo(row.key, equip ? row.equip.highest(*equip) : row.petEquip.highest(*petEquip));
  upTo(DEGREE, static_cast<float>(equip ? equip->init_degree_max : petEquip->init_degree_max));
  if (!equip) return;
  // Set before its maximum, because upTo passes over attributes that aren't available.
  piece.setAttribute(ITEM_GRADE, static_cast<float>(equip->grade_min));
  upTo(ITEM_GRADE, static_cast<float>(equip->grade_max));
  upTo(GROWTH, equip->growth_rate_max);
  // Magic weapons get no range for the enhancement; their elements start at 0 instead.
  if (!isMagicWeapon(piece)) return upTo(ENHANCEMENT, static_cast<float>(equip->init_enhance_level_max));
  for (const char* element : kElements) piece.setAttribute(element, 0);
}

/// Reads the values that the server has already fixed.
bool announce(Gear& piece, const Json::Value& json) {
  // Calls the base version on purpose: Gear's own would set the values but leave their maxima
  // open.
  if (!piece.QZItem::deserializeFromJsonValue(json)) return false;
  const auto fix = [&](const char* key, float value) {
    piece.setAttribute(key, value);
    piece.setAttributeUpperBound(key, value);
  };
  for (const char* key : ITEM_ATTR)
    if (const auto value = attributeFromJson(key, json)) fix(key, *value);
  const bool magic = isMagicWeapon(piece);
  for (const char* key : kElements)
    if (const auto element = attributeFromJson(key, json); element && magic) fix(key, *element);
  // A missing level is -1 and fails for both kinds. Level 0 counts for ordinary gear, but not for
  // magic weapons.
  if (const int level = numberFromJson(json, ENHANCE_ATTR_PLUS).value_or(-1); level >= (magic ? 1 : 0)) {
    piece.getEnhancePlus()->setAttribute(ENHANCEMENT, static_cast<float>(level));
    _enhance_impl(&piece, 0);
    // Read back after the call above, so value and maximum are equal and the level no longer
    // floats.
    piece.setAttributeUpperBound(ENHANCEMENT, piece.getAttribute(ENHANCEMENT));
  }
  if (const int degree = numberFromJson(json, DEGREE).value_or(-1); degree >= 0) {
    // Only the top needs a limit here, as negative degrees are already excluded.
    raiseDegreeWithoutAnyConditionAndConsume(&piece, std::min(degree, Gear::DEGREE_MAX_LIMIT));
    if (piece.isAttributeAvailable(DEGREE)) piece.setAttributeUpperBound(DEGREE, piece.getAttribute(DEGREE));
  }
  return true;
}

}  // namespace

QZItem* createPreviewItemByID(int id) {
  const auto* record = gameData().findData<QZObjData>(id);
  const bool isGear = record && (record->type == EQUIP_DATA || record->type == PET_EQUIP_DATA);
  if (!isGear) return createItemByID(id);
  auto* piece = dynamic_cast<Gear*>(createMinAttrItemByData(record));
  if (piece) openUp(*piece);
  return piece;
}

QZItem* createPreviewItemByJson(const Json::Value& json) {
  const auto id = json.isObject() ? numberFromJson(json, DATA_ID) : std::nullopt;
  QZItem* item = id ? createPreviewItemByID(*id) : nullptr;
  auto* piece = dynamic_cast<Gear*>(item);
  // JSON without a usable id, or with one that isn't gear, is left to createItemByJson. If the
  // fixed values can't be read, the result is null, not a half-filled preview.
  return !piece ? createItemByJson(json) : announce(*piece, json) ? piece : nullptr;
}
