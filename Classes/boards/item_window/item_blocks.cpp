/*
 * Defines the kinds of blocks in the item window, from the name to the karma traits. The table at
 * the end joins each kind with its sort key, the function that draws it and the conditions for
 * showing it. A drawing function collects its lines in a BlockLines and returns the finished node,
 * or null if there is nothing to say. Several of them use the item as equipment without a check of
 * their own, so their condition must have accepted the item before they are called.
 */
#include "Classes/boards/item_window/item_blocks.h"

#include "Classes/boards/item_window/block_lines.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/gear/suits.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/grade_colors.h"

namespace {

using Param = QZBlockParam;

// Returns null for a null item as well as for one that isn't equipment, so conditions can pass
// `compared` on without checking it first.
const QZEquipItem* equip(const QZItem* item) { return dynamic_cast<const QZEquipItem*>(item); }
// Returns the attribute as a whole number; the cast drops any fraction.
std::string number(QZItem& item, const char* key) {
  return std::to_string(static_cast<int>(valueOr(item.getAttribute(key))));
}

// --- Conditions for showing a block

bool isCompared(QZItem&, QZItem* compared) { return compared; }
/// Returns whether to show the item's type. Compared items always share a type, so only karma pieces show it then.
bool hasTypeOfItsOwn(QZItem&, QZItem* compared) {
  return !compared || (equip(compared) && equip(compared)->getEquipData()->taoism_type);
}
bool isMagicWeapon(QZItem& item, QZItem*) { return equip(&item) && equip(&item)->isMagicWeapon(); }
bool isDegreeRaisable(QZItem& item, QZItem*) { return QZEquipWrapper(&item).isDegreeRaisable(); }
// One item with slots is enough. In a comparison the other one then simply has an empty row.
bool hasAuraSlots(QZItem& item, QZItem* compared) {
  return (equip(&item) && equip(&item)->hasAnyAvailableAuraSlot()) ||
         (equip(compared) && equip(compared)->hasAnyAvailableAuraSlot());
}
bool belongsToSuit(QZItem& item, QZItem*) { return equip(&item) && equip(&item)->getEquipData()->suit_id != 0; }
// Serves as a condition of the default window only: there, the expiry is shown just for items in
// the player's bag.
bool isOwned(QZItem& item, QZItem*) { return bag().containsItem(&item); }
bool expires(QZItem& item, QZItem*) { return item.getExpireTime(); }
bool isAuraBall(QZItem& item, QZItem*) { return item.getData()->type == AURA_BALL_DATA; }
// Also guards karmaInfoBlockCreator, which takes for granted that the item is equipment with a
// path. The block concerns one item, so it is left out of comparisons.
bool leadsToAPath(QZItem& item, QZItem* compared) {
  return !compared && equip(&item) && equip(&item)->getEquipData()->taoism_type;
}
bool isGradeChangeable(QZItem& item, QZItem*) { return equip(&item) && equip(&item)->getEquipData()->grade_changeable; }

// --- Creating the blocks

Node* titleCompareBlockCreator(const Param& param) {
  // A title from param.titles replaces the usual one of the same column, so a list with one entry
  // changes only the title of param.item.
  const auto title = [&](size_t column, const char* usual) {
    return infoText(column < param.titles.size() ? param.titles[column] : usual);
  };
  BlockLines lines(param);
  lines.add("", [&](QZItem& item) { return &item == param.item ? title(0, "所选装备 ") : title(1, "已穿装备"); });
  return lines.block();
}

// An enhancement of 5 and 7 remaining days give "name +5(7天)". Enhancements below 1 are not
// mentioned. If the enhancement is unknown, equipment gets "+?" and other items get no suffix for
// it.
std::string getNameBuf(QZItem& item, bool unknownEnhance) {
  std::string name = item.getName();
  if (unknownEnhance && equip(&item))
    name += " +?";
  else if (!unknownEnhance && valueOr(item.getAttribute(ENHANCEMENT)) >= 1)
    name += " +" + number(item, ENHANCEMENT);
  if (item.isAttributeAvailable(TIME_LIMITE_ITEM_REST_TIME_PREVIEW))
    name += "(" + number(item, TIME_LIMITE_ITEM_REST_TIME_PREVIEW) + "天)";
  return name;
}

// Returns 0 for items that aren't equipment, which means that no level is required.
int levelToWear(const QZItem& item) {
  return equip(&item) ? equip(&item)->getEquipData()->equip_require_level.raw() : 0;
}
// A hero of exactly the required level can wear the item.
bool isTooHigh(const QZItem& item) { return levelToWear(item) > shownHero().getLevel(); }
Label* levelText(const QZItem& item) {
  constexpr Color kTooHigh{255, 96, 72};
  // Null means there is no requirement to show; inARow leaves it out.
  if (levelToWear(item) <= 0) return nullptr;
  return infoText("穿戴等级：" + std::to_string(levelToWear(item)), isTooHigh(item) ? kTooHigh : kWhite);
}

// In a comparison, long names wrap at 120 to stay in their column. A single name may use the whole
// width and has no heading.
Node* nameBlockCreator(const Param& param) {
  constexpr float kColumnWidth = 120;
  BlockLines lines(param);
  const auto name = [&](QZItem& item) {
    // Unknown values concern only param.item. The compared item shows its real grade and
    // enhancement.
    const bool unknownGrade = param.unknownGrade && &item == param.item;
    return infoName(getNameBuf(item, param.unknownEnhance && &item == param.item),
                    unknownGrade ? ui::kUnknownGrade : item.getGrade(),
                    param.compareItem ? kColumnWidth : lines.getWidth());
  };
  if (param.compareItem)
    lines.add("名字", name);
  else
    lines.add(name(*param.item));
  // The type block doesn't show the level in comparisons, so it is given here, but only if it is
  // too high for the hero. The compared item's cell stays empty.
  if (param.compareItem && isTooHigh(*param.item))
    lines.add("", [&](QZItem& item) { return &item == param.item ? levelText(item) : nullptr; });
  if (param.unknownGrade) lines.add("品质：??");
  return lines.block();
}

Node* typeBlockCreator(const Param& param) {
  BlockLines lines(param);
  lines.add("类型", [&](QZItem& item) {
    // A single item has its required level on the same line. In comparisons nameBlockCreator takes
    // care of it.
    return inARow({infoText(item.getItemData()->type_info), param.compareItem ? nullptr : levelText(item)}, 30);
  });
  return lines.block();
}

// The cast to Gear is valid only for items that isDegreeRaisable accepts. An unknown enhancement
// hides the degree too.
Node* degreeBlockCreator(const Param& param) {
  BlockLines lines(param);
  lines.add("阶数：" + (param.unknownEnhance ? "?" : number(*param.item, DEGREE)));
  lines.add("进阶经验：" + number(*param.item, DEGREE_EXP) + " / " +
            std::to_string(getBaseDegreeExp(static_cast<Gear*>(param.item.get()))));
  return lines.block();
}

// `state` is either one of the AuraBallInfo states or, for a filled slot, the data ID of the ball
// in it. Locked slots have no picture, and inARow leaves them out.
Node* auraSlotPicture(int state) {
  if (state == QZEquipItem::AuraBallInfo::Locked) return nullptr;
  const bool empty = state == QZEquipItem::AuraBallInfo::Openable || state == QZEquipItem::AuraBallInfo::Open;
  const auto* ball = gameData().getData<QZAuraBallData>(state);
  // A ball can borrow the picture of another ID through resource_id. Without one, its own ID names
  // the file: ball 7 uses preview_7.png.
  const int look = ball && ball->resource_id ? static_cast<int>(ball->resource_id) : state;
  Node* picture = !empty ? QZSprite::create("interface/aura_ball_preview/preview_" + std::to_string(look) + ".png")
                  : state == QZEquipItem::AuraBallInfo::Open ? ui::picture("slot_opened.png")
                                                             : ui::picture("slot_closed.png");
  picture->setScale(empty ? .7f : .9f);
  return picture;
}

Node* auraSlotsBlockCreator(const Param& param) {
  BlockLines lines(param);
  lines.add("启灵珠", [](QZItem& item) {
    std::vector<Node*> pictures;
    if (equip(&item))
      for (const auto& slot : equip(&item)->getAuraSlots()) pictures.push_back(auraSlotPicture(slot.getSlotState()));
    return inARow(pictures, 1);
  });
  return lines.block();
}

/// Creates the line with the selling price. If the item can be sold, the line ends with the button for it.
Node* spiritSellBlockCreator(const Param& param) {
  BlockLines lines(param);
  constexpr float kButtonMiddle = 34;  // distance from the right
  QZSprite* spirit = ui::picture("icon_spirit.png");
  spirit->setScale(.7f);
  lines.add(
      inARow({infoText("售价： "), spirit, infoText(std::to_string(param.item->getItemData()->spirit_sale.raw()))}, 2));
  Node* block = lines.block();
  // The button is placed on the finished block, because it is positioned from the block's right
  // edge. It therefore doesn't count towards the height of the line.
  ui::lay(*block, {{param.infoLayer->createSellButton(), ui::at(ui::kRight, -kButtonMiddle)}});
  return block;
}

Node* expireTimeBlockCreator(const Param& param) {
  BlockLines lines(param);
  lines.add(param.item->getIsExpired() ? infoText("已过期 ", ui::kRed)
                                       : infoText("过期时间：" + param.item->getExpireTimeInString()));
  return lines.block();
}

// Both limits start from the ball's basic maximum. With a maximum of 10, 2 breaks made and 5
// possible, the lines say 12 and 15.
Node* auraBallLimitBreakBlockCreator(const Param& param) {
  const int ball = param.item->getDataID(), level = getAuraBallMaxLevel(ball);
  BlockLines lines(param);
  lines.add("灵阶当前上限：" +
            std::to_string(level + static_cast<int>(valueOr(param.item->getAttribute(AURA_BALL_LIMIT_BREAK_LEVEL)))));
  lines.add("灵阶可突破至：" + std::to_string(level + getAuraBallLimitBreakMaxLevel(ball)));
  return lines.block();
}

// Empty words add no line, so the result is null and the block is left out. That is why
// descBlockCreator needs no check.
Node* paragraph(const Param& param, const std::string& words, Color color = kWhite) {
  BlockLines lines(param);
  if (!words.empty()) lines.add(lines.paragraph(words, color));
  return lines.block();
}
Node* descBlockCreator(const Param& param) { return paragraph(param, param.item->getIntroduction()); }
// Items with other data yield null here, so the table needs no condition for this block.
Node* taoismInfoBlockCreator(const Param& param) {
  const auto* taoism = dynamic_cast<const QZTaoismData*>(param.item->getData());
  return taoism ? paragraph(param, taoism->taoism_info, ui::kRed) : nullptr;
}
// The source must be checked here, because with the prefix in front the text would never be empty.
Node* taoismSourceBlockCreator(const Param& param) {
  const auto* taoism = dynamic_cast<const QZTaoismData*>(param.item->getData());
  return taoism && !taoism->source.empty() ? paragraph(param, "来源：" + taoism->source) : nullptr;
}

/// Six karma pieces put the hero on a karma path, which changes the damage to and from other paths.
Node* karmaInfoBlockCreator(const Param& param) {
  using K = QZKarmaManager;
  // A trait reads as `before`, the name of the other path, then `after`, for example "-对" + name +
  // "伤害提高".
  struct Trait {
    int other;
    const char *before, *after;
  };
  const int path = equip(param.item)->getEquipData()->taoism_type;
  std::vector<Trait> traits;
  // GODS deals more damage to every path from FIRST to LAST_OF_CIRCLE, but takes more from
  // ETHEREAL and deals less to it. ETHEREAL has the mirror image of that pair. Any other path is
  // strong against one neighbour and takes less damage from another.
  if (path == K::GODS) {
    for (int other = K::FIRST; other <= K::LAST_OF_CIRCLE; ++other) traits.push_back({other, "-对", "伤害提高"});
    traits.insert(traits.end(), {{K::ETHEREAL, "-受到", "伤害增加"}, {K::ETHEREAL, "-对", "伤害减少"}});
  } else if (path == K::ETHEREAL) {
    traits = {{K::GODS, "-受到", "伤害减少"}, {K::GODS, "-对", "伤害增加"}};
  } else {
    traits = {{K::weakerThan(path), "-对", "伤害提高"}, {K::harmlessTo(path), "-受到", "伤害减少"}};
  }
  BlockLines lines(param);
  // This line is always added, so the block appears even if none of the other paths is unlocked.
  lines.add(lines.paragraph("装备六件" + std::string(K::getTaoismName(path)) + "业力将激活以下特性"));
  // Traits about paths that are still locked are left out.
  for (const auto& [other, before, after] : traits)
    if (K::isTaoismUnlocked(other)) lines.add(before + std::string(K::getTaoismName(other)) + after);
  return lines.block();
}

Node* gradeExpBlockCreator(const Param& param) {
  BlockLines lines(param);
  lines.add("品质经验", [](QZItem& item) { return infoText(number(item, GRADE_EXP)); });
  return lines.block();
}

/// Returns the names of the pieces that this hero can wear.
std::string piecesOf(const QZRoleSuitData& suit) {
  std::string names;
  for (const auto* kind : {&suit.weapon_ids, &suit.armor_ids, &suit.accessories_ids, &suit.magic_weapon_ids,
                           &suit.fashion_ids, &suit.wing_ids})
    for (const auto id : *kind) {
      const auto* piece = gameData().findData<QZEquipData>(static_cast<unsigned>(id.raw()));
      // A role of 0 means that every hero can wear the piece. A missing piece counts as -1, which
      // matches no hero, so it is skipped before its name is read.
      const int hero = piece ? static_cast<int>(piece->role_id_restricted) : -1;
      if (hero && hero != shownHero().getRoleInfoDesc().getRoleID()) continue;
      // The separator goes in front of each name but the first, so the list never ends with one.
      names += (names.empty() ? "" : "、") + piece->name;
    }
  return names;
}

Node* suitBlockCreator(const Param& param) {
  const auto* suit = gameData().getData<QZRoleSuitData>(equip(param.item)->getEquipData()->suit_id);
  if (!suit) return nullptr;
  // The pieces in param.worn take precedence; if there are none, the shown hero's own equipment
  // counts.
  const auto worn = getSuitEffects(param.worn.empty() ? shownHero().getRoleInfoDesc().getEquipedItems() : param.worn);
  // The suit is active once one of its worn effects is marked as integrated. Suits are compared by
  // the address of their record.
  const bool works = std::any_of(worn.begin(), worn.end(),
                                 [&](const WornSuit& one) { return one.suit == suit && one.effect->is_integrated; });
  BlockLines lines(param);
  lines.add(inARow({infoText("套装： "),
                    works ? infoText(suit->name + "已激活 ") : infoText(suit->name + "未激活 ", {128, 128, 128})}));
  // The pieces are listed only while the suit is inactive, to show what belongs to it.
  if (!works) lines.add(lines.paragraph(piecesOf(*suit), {128, 128, 128}));
  return lines.block();
}

using Window = QZItemInfoLayer;
// The columns after the drawing function are `suits` and `usual`, in this order, so a row with
// only a `usual` condition needs nullptr before it. Rows with key 0, the attribute range and the
// price, are not in the default window. Rows without conditions rely on their drawing function to
// return null if there is nothing to show.
constexpr ItemBlock kBlocks[] = {
    {Window::BLOCK_TITLE_COMPARE, 1, false, titleCompareBlockCreator, isCompared},
    {Window::BLOCK_NAME, 2, false, nameBlockCreator},
    {Window::BLOCK_TYPE_INFO, 3, false, typeBlockCreator, nullptr, hasTypeOfItsOwn},
    {Window::BLOCK_MAGIC_ATTRIBUTE, 4, false, magicAttributeBlockCreator, isMagicWeapon},
    {Window::BLOCK_ATTRIBUTE, 5, true, attributeBlockCreator},
    {Window::BLOCK_DEGREE, 6, true, degreeBlockCreator, isDegreeRaisable},
    {Window::BLOCK_ATTRIBUTE_RANGE, 0, true, attributeRangeBlockCreator},
    {Window::BLOCK_AURA_SLOTS, 8, true, auraSlotsBlockCreator, hasAuraSlots},
    {Window::BLOCK_SUIT, 9, true, suitBlockCreator, belongsToSuit},
    {Window::BLOCK_PRICE, 0, true, spiritSellBlockCreator},
    {Window::BLOCK_EXPIRE_TIME, 11, true, expireTimeBlockCreator, expires, isOwned},
    {Window::BLOCK_AURA_BALL_LIMIT, 12, true, auraBallLimitBreakBlockCreator, isAuraBall},
    {Window::BLOCK_GRADE_EXP, 13, true, gradeExpBlockCreator, isGradeChangeable},
    {Window::BLOCK_TAOISM_INFO, 14, true, taoismInfoBlockCreator},
    {Window::BLOCK_TAOISM_SOURCE, 15, true, taoismSourceBlockCreator},
    {Window::BLOCK_KARMA, 16, true, karmaInfoBlockCreator, leadsToAPath},
    {Window::BLOCK_DESCRIPTION, 17, true, descBlockCreator},
    {Window::BLOCK_PET_NAME, 18, false, petNameBlockCreator, isPetItem},
    {Window::BLOCK_PET_ATTRIBUTE, 19, true, petAttributeBlockCreator, isPetItem},
    {Window::BLOCK_PET_SKILL, 20, true, petSkillBlockCreator, isPetItem},
};

}  // namespace

// The table is static, so the span stays valid.
std::span<const ItemBlock> itemBlocks() { return kBlocks; }
