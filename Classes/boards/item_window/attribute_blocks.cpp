// The attributes of an item: its own, compared with another item, or expected after making it.
#include <cmath>

#include "Classes/boards/item_window/block_lines.h"
#include "Classes/boards/item_window/item_blocks.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/lib/find.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/grade_colors.h"

namespace {

using Param = QZBlockParam;

/// Returns whether the first item's value is better than the second's. Without a second one there is no change.
Change changeIn(const Param& param, std::string_view key) {
  // The compared item's value goes in first and the shown item's second, so the change reads as
  // going from the compared item to param.item.
  if (!param.compareItem) return Change::none;
  return changeOf(key, valueOr(param.compareItem->getAttribute(key)), valueOr(param.item->getAttribute(key)));
}

// Accepts null, so callers can ask about a compareItem that isn't there.
bool isSaid(const QZItem* item, std::string_view key) {
  return item && isWorthReading(key, valueOr(item->getAttribute(key)));
}

/// Returns an attribute's value as text, followed by the bonus of aura balls: "120(+15)".
std::string _getItemAttrInStr(const QZItem& item, std::string_view key) {
  // Only a QZEquipItem can tell its own value from the share of its aura balls. Other items show
  // their total.
  const auto* equip = dynamic_cast<const QZEquipItem*>(&item);
  if (!equip) return getAttributeValueInStr(key, item.getAttribute(key));
  // The own value leaves the aura share out, since the bracket adds it: 120(+15) stands for 135 in
  // total.
  const std::string own = getAttributeValueInStr(key, equip->getAttributeExceptAuraBoosted(key));
  const float boost = equip->getAttributeByAuraBoosted(key);
  return boost == ATTRIBUTE_NOT_SET ? own : own + "(+" + getAttributeValueInStr(key, boost) + ")";
}

/// Creates a text with the gain of each grade. Returns null if there is none.
Node* gradeImprove(QZItem& item, std::string_view key) {
  // kGradeImproves translates the attribute into the key under which the wrapper knows its growth.
  // An attribute without a row counts as no growth, and the null result is left out by inARow. The
  // cast cuts off fractions, so 12.8 is shown as 12.
  const QZEquipWrapper wrapper(&item);
  const auto* row = findBy(kGradeImproves, key, &GradeImprove::attribute);
  const float improve = row ? valueOr(wrapper.raiseGradeImprove(row->key)) : 0;
  return improve == 0 ? nullptr : infoText("(品质成长:" + std::to_string(static_cast<int>(improve)) + ")");
}

// --- Possible results of forging

struct Range {
  // Adding ranges adds their ends: 1~3 and 2~4 give 3~7. A range of 0~0 counts as absent, while
  // 0~5, 5~5 and -3~0 are all shown. isOne allows a small tolerance, because summed floats can
  // differ by rounding.
  float min = 0, max = 0;
  bool isAny() const { return min != max || max != 0; }
  bool isOne() const { return std::abs(max - min) <= .00001f; }
  void operator+=(Range other) { min += other.min, max += other.max; }
};

/// Returns the range in the item's record. Empty if the record has another type.
template <class Record>
Range read(const QZItem& item, const GearColumns<Record>& columns) {
  // The cast picks out the matching record type, so callers can try several column tables on the
  // same item. Without a min column the attribute doesn't exist in that table; without a max
  // column the value is fixed and min serves as both ends.
  const auto* record = dynamic_cast<const Record*>(item.getData());
  if (!record || !columns.min) return {};
  return {record->*columns.min, record->*(columns.max ? columns.max : columns.min)};
}

/// Values of a new item; a preview may allow higher ones.
Range valuesOf(const QZItem& item, const GearAttribute& row) {
  // Promised gear carries its own lower and upper values, so its record isn't read at all.
  const auto* gear = dynamic_cast<const Gear*>(&item);
  if (gear && gear->isPromised())
    return {valueOr(gear->getAttribute(row.key)), valueOr(gear->getAttributeUpperBound(row.key))};
  // A table for another record type yields 0~0, so adding both reads gives the range of whichever
  // type the item has.
  Range range = read(item, row.equip);
  range += read(item, row.petEquip);
  return range;
}

}  // namespace

// Goes through the readable attributes in their given order. An attribute that only one of the two
// items has still gets its line, so a loss is as visible as a gain.
Node* attributeBlockCreator(const Param& param) {
  BlockLines lines(param);
  for (const std::string_view key : getReadableAttributes()) {
    if (!isSaid(param.item, key) && !isSaid(param.compareItem, key)) continue;
    const Change change = changeIn(param, key);
    const std::string name(getReadableAttributeNameInStr(key));
    lines.add(param.compareItem ? name : "-" + name, [&](QZItem& item) -> BlockLines::Said {
      // Items are told apart by address. Only the column of param.item gets the colour and the
      // arrow; the compared item stays neutral.
      const bool first = &item == param.item;
      return {infoText(_getItemAttrInStr(item, key), colorOf(first ? change : Change::none, true)),
              inARow({first ? arrowFor(change) : nullptr, gradeImprove(item, key)})};
    });
  }
  // If no attribute was worth reading, this is null and the window leaves the block out.
  return lines.block();
}

// Shows the elements and the growth rate of a magic weapon, for each item if two are compared.
Node* magicAttributeBlockCreator(const Param& param) {
  BlockLines lines(param);
  lines.add("五行", [](QZItem& item) {
    std::vector<Node*> elements;
    // The first element is shown even if it is 0, so the line never lacks a value. The second and
    // third appear only if they are set.
    for (const char* key : {FIVE_ELEMENT_1, FIVE_ELEMENT_2, FIVE_ELEMENT_3})
      if (const float element = valueOr(item.getAttribute(key)); element != 0 || key == FIVE_ELEMENT_1)
        elements.push_back(infoText(getAttributeValueInStr(key, element), ui::elementColor(static_cast<int>(element))));
    return inARow(elements, 8);
  });
  // Shows the current rate and the highest possible one, separated by a slash. As with the other
  // attributes, only param.item gets an arrow.
  lines.add("成长率", [&](QZItem& item) -> BlockLines::Said {
    const std::string most = getAttributeValueInStr(GROWTH, QZEquipWrapper(&item).getGrowthRateMax());
    return {infoText(getAttributeValueInStr(GROWTH, item.getAttribute(GROWTH)) + " / " + most),
            &item == param.item ? arrowFor(changeIn(param, GROWTH)) : nullptr};
  });
  return lines.block();
}

// Shows what forging can yield: the item's own range, then what the stones in param.items add.
// Each entry of param.items must be non-null.
Node* attributeRangeBlockCreator(const Param& param) {
  BlockLines lines(param);
  for (const std::string_view key : getReadableAttributes()) {
    const GearAttribute* row = gearAttribute(key);
    if (!row) continue;
    const Range base = valuesOf(*param.item, *row);
    Range added;
    // The stones' ranges add up: stones of 1~2 and 2~4 together give 3~6.
    for (const auto& stone : param.items) added += read(*stone, row->stone);
    // An attribute stays if either part has a value, so one that only the stones bring still gets
    // a line.
    if (!base.isAny() && !added.isAny()) continue;

    const auto value = [&](float one) { return getAttributeValueInStr(key, one); };
    std::string words = "-" + std::string(getReadableAttributeNameInStr(key)) + "：";
    // A base of 100~120 is written in full, one of 100~100 as a single 100. Without a base value,
    // only the stones' part follows the name.
    if (base.isAny()) words += base.isOne() ? value(base.min) : value(base.min) + "~" + value(base.max);
    if (added.isAny())
      words += added.isOne() ? "(" + value(added.max) + ")" : "(+" + value(added.max) + "~+" + value(added.min) + ")";
    lines.add(words);
  }
  return lines.block();
}
