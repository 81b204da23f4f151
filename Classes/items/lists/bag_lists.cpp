/*
 * Supplies the contents of item grids: a numeric key selects a row of kLists, whose function
 * builds the items and whose Grid describes the layout. The row's function gets the key's distance
 * from the start of its range, so that one row can serve a series of slots. The lists draw on the
 * bag, on all owned items, on the handbook and on fixed ids. listToWear() and listInHandbook()
 * compute keys from slots and must change together with the table. The functions at the end return
 * lists to managers directly, without a key.
 */
#include "Classes/items/lists/bag_lists.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/item_ids.h"

namespace {

using E = QZEquipItem;
using Handbook = QZItemIllustratedManager;
using Grid = QZItemDataSource::Grid;

// --- Filters

template <class Condition>
ItemList pick(const ItemList& items, Condition condition) {
  // Keeps the order of the source, so the lists show items in the same order as the bag unless
  // they join several picks.
  ItemList picked;
  for (const auto& item : items)
    if (condition(*item)) picked.push_back(item);
  return picked;
}
template <class Condition>
ItemList inBag(Condition condition) {
  return pick(bag().getItems(), condition);
}
template <class Condition>
ItemList owned(Condition condition) {
  return pick(bag().getOwnedItems(), condition);
}

auto ofType(DATA_TYPE type) {
  return [type](const QZItem& item) { return item.getData()->type == type; };
}
/// Returns the slot of a piece, or -1 for other items.
int equipType(const QZItem& item) {
  // The -1 matches no real slot, and the filters below use `>= 0` to ask whether an item is such a
  // piece at all.
  const auto* equip = dynamic_cast<const E*>(&item);
  return equip ? equip->getEquipType() : -1;
}
auto wornAt(std::initializer_list<int> types) {
  // The types are copied into a vector because the array behind an initializer_list is gone by the
  // time the returned lambda runs.
  return [types = std::vector<int>(types)](const QZItem& item) {
    return std::find(types.begin(), types.end(), equipType(item)) != types.end();
  };
}
bool isKarma(const QZItem& item) { return E::KARMA_FIRST <= equipType(item) && equipType(item) <= E::KARMA_LAST; }
// Takes the grade of the record, even if the item has another one set. There must be item data, so
// callers test the slot first and rely on && to stop there.
int recordGrade(const QZItem& item) { return static_cast<int>(item.getItemData()->grade); }

ItemList joined(std::initializer_list<ItemList> lists) {
  ItemList all;
  for (const ItemList& list : lists) all.insert(all.end(), list.begin(), list.end());
  return all;
}

/// Returns an item for each record, with the amount that the player has.
template <class Ids>
ItemList oneOfEach(const Ids& ids) {
  ItemList all;
  for (const int id : ids) {
    QZItem* item = createItemByID(id);
    // Ids without a record are left out instead of leaving a gap.
    if (!item) continue;
    // These are new objects, not the ones in the bag. Items that the player doesn't have stay in
    // the list.
    item->setAmount(getAmountInBag(id));
    all.push_back(item);
  }
  return all;
}

// --- Lists with consecutive numbers, one for each type

ItemList wearable(int type) {
  return owned([type](const QZItem& item) {
    // The comparison has to come before the cast, since it proves that the item is a QZEquipItem.
    // For that, the type must not be -1, which other items return too.
    return equipType(item) == type &&
           static_cast<const E&>(item).getEquipData()->isFor(session().getCurrentRoleDataID());
  });
}

/// Returns the player's gear for a slot, then the handbook's entries, which show where other pieces come from.
ItemList wearableOrKnown(int type) { return joined({wearable(type), Handbook::getRoleEquipItemIllustrateds(type)}); }

ItemList stones(int kind) {
  return inBag([kind](const QZItem& item) {
    const int id = item.getDataID();
    // Kind 0 is for stones outside both ranges: 502120 gives 0, 502125 gives 1 and 502130 gives 2.
    // The kinds have to stay in the order of the keys from LIST_FORGE_STONES on.
    return ofType(STONE_DATA)(item) && (isEnhanceStone(id) ? 1 : isColoredGlaze(id) ? 2 : 0) == kind;
  });
}

// Goes through the records instead of the bag, so items that the player has none of are listed as
// well.
ItemList popularityItems() {
  std::vector<int> ids;
  for (const auto& record : gameData().queryDataListByType(ITEM_DATA))
    if (static_cast<const QZItemData&>(*record).use_type == 5) ids.push_back(static_cast<int>(record->id));
  return oneOfEach(ids);
}

/// Adds a page of locked cells if all others are open, so that players see that they can open more.
Grid bagGrid() {
  const unsigned size = bag().getBagSize();
  // The division rounds up, and a size that fills its last page gets one more: 72 cells give 3 + 1
  // = 4 pages. For 80 cells the result is also 4, because the fourth page already has locked
  // cells. An overflowing bag adds another page.
  const unsigned pages = (size + BAG_SIZE_PER_PAGE_ - 1) / BAG_SIZE_PER_PAGE_ + (size % BAG_SIZE_PER_PAGE_ ? 0 : 1) +
                         (bag().isBagOverflow() ? 1 : 0);
  return {.columns = 6, .minPages = pages, .openCells = size, .pageSize = {373, 207}};
}

// Layouts shared by several rows. A row that names none gets the defaults of Grid, like kChoice.
const Grid kChoice, kShort{.fullPages = false}, kShelf{.columns = 6, .minPages = 1, .pageSize = {373, 207}},
    kOneByOne{.columns = 1, .rows = 1, .fullPages = false, .pageSize = {340, 350}};

// `first` and `last` both belong to the range, and `build` gets key - first. Key 5, for example,
// falls into the row from 2 to 7 and calls wearable(3). Ranges mustn't overlap, because the first
// match wins. The functions are plain pointers, so the lambdas can't capture anything.
const struct {
  int first, last;
  ItemList (*build)(int nth);
  Grid grid;
} kLists[] = {
    {0, 0, [](int) { return bag().getItems(); }},
    {1, 1, [](int) { return owned(ofType(EQUIP_DATA)); }, kShort},
    {2, 7, wearable},
    {8, 13, Handbook::getRoleEquipItemIllustrateds},
    {14, 19, wearableOrKnown},
    {20, 20, [](int) { return inBag(ofType(FORGE_DATA)); }, kOneByOne},
    {LIST_MAGIC_WEAPONS, LIST_MAGIC_WEAPONS, [](int) { return wearable(E::MAGIC_WEAPON); }},
    {24, 24,
     [](int) {
       // The list follows this order, whatever the bag contains.
       return oneOfEach(std::vector{ID_PET_LIFE_PILL_, ID_PET_REVIVAL_PILL_, ID_PET_ATTRIBUTES_PILL_,
                                    ID_PET_SKILLS_PILL_, ID_PET_YOUTH_PILL_, ID_PET_SMALL_FOOD_, ID_PET_FOOD_,
                                    ID_PET_FEAST_, ID_PET_SECOND_YOUTH_PILL_});
     }},
    {LIST_FORGE_STONES, LIST_COLORED_GLAZE, stones},
    {LIST_FORGE_STONES_BUT_DODGE, LIST_FORGE_STONES_BUT_DODGE,
     [](int) { return pick(stones(0), [](const QZItem& item) { return item.getDataID() != ID_FORGE_STONE_DODGE_; }); }},
    {LIST_ENHANCEABLE, LIST_ENHANCEABLE,
     [](int) {
       return owned([](const QZItem& item) {
         // Pet gear is recognised by the type of its record, because wornAt() compares the slots
         // of hero gear.
         return wornAt({E::WEAPON, E::ARMOR, E::ACCESSORY, E::FASHION, E::WING})(item) || ofType(PET_EQUIP_DATA)(item);
       });
     },
     kShort},
    {30, 30,
     [](int) {
       return inBag(wornAt({E::WEAPON, E::ARMOR, E::ACCESSORY, E::WING, E::ARTIFACT_CORE}));
     }},
    {LIST_DECOMPOSABLE, LIST_DECOMPOSABLE,
     [](int) {
       return inBag([](const QZItem& item) {
         // Uses the item's effective grade, unlike the lists that call recordGrade(). Grade 3 is
         // the lowest that passes.
         return item.getGrade() > 2 && wornAt({E::WEAPON, E::ARMOR, E::ACCESSORY, E::WING})(item);
       });
     }},
    {32, 32,
     [](int) {
       return owned([](const QZItem& item) {
         // A piece without a DEGREE counts as 0 and is left out. Grade 7 is the lowest that
         // passes.
         return equipType(item) >= 0 && recordGrade(item) > 6 && valueOr(item.getAttribute(DEGREE)) >= 1;
       });
     }},
    {LIST_AURA_BALLS, LIST_AURA_BALLS, [](int) { return inBag(ofType(AURA_BALL_DATA)); }},
    {LIST_WITH_AURA_HOLES, LIST_WITH_AURA_HOLES,
     [](int) {
       return owned([](const QZItem& item) {
         // The brackets matter: the grade is read only after one of the slot tests has succeeded.
         return (wornAt({E::WEAPON, E::ARMOR})(item) || isKarma(item)) && recordGrade(item) > 1;
       });
     }},
    {35, 35, [](int) { return inBag(ofType(PET_PILL_DATA)); }},
    {36, 43, [](int nth) { return getPetEquipItemsByType(nth + 1); }},
    {44, 51,
     [](int nth) {
       // Slots of pet gear count from 1 in these rows, but nth from 0: key 44 stands for slot 1
       // and key 51 for slot 8. The player's own pieces come before the handbook's entries.
       return joined({getPetEquipItemsByType(nth + 1), Handbook::getPetEquipItemIllustrateds(nth + 1)});
     }},
    {52, 59, [](int nth) { return Handbook::getPetEquipItemIllustrateds(nth + 1); }},
    {60, 60, [](int) { return popularityItems(); }},
    {61, 61,
     [](int) {
       // Four separate picks keep the groups together in this order. A single condition would mix
       // them in the order of the bag.
       return joined(
           {inBag(wornAt({E::WEAPON})), inBag(wornAt({E::ARMOR})), inBag(isKarma), inBag(wornAt({E::ARTIFACT_CORE}))});
     },
     kShelf},
    {62, 63, [](int nth) { return inBag(wornAt({nth})); }, kShelf},
    {64, 64,
     [](int) {
       return joined({inBag(wornAt({E::FASHION})), inBag(wornAt({E::WING}))});
     },
     kShelf},
    {65, 65, [](int) { return inBag(wornAt({E::MAGIC_WEAPON})); }, kShelf},
    {66, 66, [](int) { return inBag(wornAt({E::ACCESSORY})); }, kShelf},
    {67, 67,
     [](int) {
       return inBag([](const QZItem& item) {
         return ofType(STONE_DATA)(item) || ofType(AURA_BALL_DATA)(item) || isGiftPackItem(item.getDataID());
       });
     },
     kShelf},
    {68, 68,
     [](int) {
       return inBag([](const QZItem& item) {
         const int id = item.getDataID();
         // The excluded items have a place on other shelves: gift packs under key 67, pet pills
         // and skill books under key 69. A new exclusion needs such a place too, or the item
         // disappears from the shelves.
         return ofType(FORGE_DATA)(item) ||
                (ofType(ITEM_DATA)(item) && !isPetPillItem(id) && !isGiftPackItem(id) && !isPetPassiveSkillBook(id));
       });
     },
     kShelf},
    {69, 69,
     [](int) {
       return inBag([](const QZItem& item) {
         return ofType(PET_EQUIP_DATA)(item) || ofType(PET_PILL_DATA)(item) || isPetPillItem(item.getDataID()) ||
                isPetPassiveSkillBook(item.getDataID());
       });
     },
     kShelf},
    {70, 75, [](int nth) { return wearable(E::KARMA_FIRST + nth); }},
    {76, 81, [](int nth) { return wearableOrKnown(E::KARMA_FIRST + nth); }},
    {82, 87, [](int nth) { return Handbook::getRoleEquipItemIllustrateds(E::KARMA_FIRST + nth); }},
    {88, 88,
     [](int) {
       return inBag(
           [](const QZItem& item) { return ofType(ITEM_DATA)(item) && isPetPassiveSkillBook(item.getDataID()); });
     },
     kShort},
};

struct BagLists final : QZItemDataSourceCacheDelegate {
  QZItemDataSource* requiredDataSoruceForKey(int key, QZItemDataSource* existing) override {
    // A negative key has no source at all, whereas an unknown key from 0 up gets an empty one.
    if (key < 0) return nullptr;
    // An existing source is filled again instead of being replaced.
    QZItemDataSource* source = existing ? existing : fresh<QZItemDataSource>();
    const auto list = std::find_if(std::begin(kLists), std::end(kLists),
                                   [&](const auto& row) { return row.first <= key && key <= row.last; });
    // Key 0 is the bag itself. Its grid is computed anew each time because it depends on the bag's
    // current size; the other layouts are fixed.
    if (list == std::end(kLists))
      source->setItems({}, kChoice);
    else
      source->setItems(list->build(key - list->first), key ? list->grid : bagGrid());
    return source;
  }
};

const Provider<QZItemDataSourceCacheDelegate> registration([]() -> QZItemDataSourceCacheDelegate* {
  // The delegate has no state of its own, so a single object serves each request.
  static BagLists lists;
  return &lists;
});

}  // namespace

// The inverse of two series in kLists, which cover slots 0 to 5 and the six from KARMA_FIRST on:
// slot 3 gives key 17, and KARMA_FIRST + 2 gives key 78.
int listToWear(int equipType) { return equipType < E::KARMA_FIRST ? 14 + equipType : 76 + equipType - E::KARMA_FIRST; }

int listInHandbook(const QZItem& item) {
  const auto* petEquip = dynamic_cast<const QZPetEquipItem*>(&item);
  const int type = petEquip ? petEquip->getEquipType() : equipType(item);
  // Pet slots start at 1, so slot 1 gives key 52, the first of the handbook's lists for pets.
  if (petEquip) return 51 + type;
  // Slot 3 gives key 11, and KARMA_FIRST + 2 gives key 84. Slots after KARMA_LAST have no list.
  return type < E::KARMA_FIRST ? 8 + type : isKarma(item) ? 82 + type - E::KARMA_FIRST : -1;
}

// --- For managers

ItemList getKarmaEquips(int type, int taoism) {
  return owned([=](const QZItem& item) {
    // As in wearable(), the slot is compared first to make the cast valid.
    return equipType(item) == type && static_cast<const E&>(item).getEquipData()->taoism_type == taoism;
  });
}

ItemList getPetEquipItemsByType(int type) {
  return inBag([type](const QZItem& item) {
    const auto* equip = dynamic_cast<const QZPetEquipItem*>(&item);
    return equip && equip->getEquipType() == type;
  });
}

ItemList getNewPetFeedItems() {
  // The same items as under key 24, but without the pills for attributes and skills.
  return oneOfEach(std::vector{ID_PET_LIFE_PILL_, ID_PET_REVIVAL_PILL_, ID_PET_YOUTH_PILL_, ID_PET_SMALL_FOOD_,
                               ID_PET_FOOD_, ID_PET_FEAST_, ID_PET_SECOND_YOUTH_PILL_});
}

ItemList getDegreeRaisableItems() {
  // The item isn't const here because QZEquipWrapper is built from a pointer to an item that it
  // may change.
  return owned([](QZItem& item) { return QZEquipWrapper(&item).isDegreeRaisable(); });
}

ItemList getAbleSwallowedItems() {
  return inBag([](QZItem& item) {
    // For plain items the record decides; anything else must be a piece whose degree can be
    // raised. The type test also guards the access to the item data.
    return ofType(ITEM_DATA)(item) ? item.getItemData()->able_swallowed.raw()
                                   : QZEquipWrapper(&item).isDegreeRaisable();
  });
}

ItemList getEquipsForCrossDisaster() {
  return owned([](QZItem& item) {
    // This is asked for each owned item, gear or not, so the wrapper must be able to answer for
    // both.
    const int degree = QZEquipWrapper(&item).getCrossDisasterDegree();
    // A result of -1 rules the piece out. Otherwise its DEGREE must have reached the result: with
    // 7, a piece at 7 passes and one at 6 doesn't. A missing DEGREE counts as 0.
    return equipType(item) >= 0 && degree != -1 && degree <= static_cast<int>(valueOr(item.getAttribute(DEGREE)));
  });
}

ItemList getMaterialsForCrossDisaster() {
  constexpr int kFirstStone = 503074, kLastStone = 503076;
  ItemList stones =
      inBag([](const QZItem& item) { return kFirstStone <= item.getDataID() && item.getDataID() <= kLastStone; });
  // Turns the bag's order round, so the stone that comes last in the bag is offered first. The
  // stones stay ahead of the gear.
  std::reverse(stones.begin(), stones.end());
  return joined({stones, inBag([](const QZItem& item) {
                   return equipType(item) >= 0 && recordGrade(item) == 6 && valueOr(item.getAttribute(DEGREE)) >= 5;
                 })});
}

ItemList generateExtractableItems() {
  return owned([](QZItem& item) { return QZEquipWrapper(&item).isGradeChangeable(); });
}

/// Returns the pieces that can be used up. Pieces of paths 7 and 8 accept all paths but each other's. The others don't
/// accept 7 and 8.
ItemList generateExtractItems(QZItem* target) {
  constexpr int kFirstSchool = 7, kSecondSchool = 8;
  const QZEquipWrapper wanted(target);
  const int school = wanted.getEquipTaoismType();
  // Capturing by reference is fine because owned() calls the lambda before it returns.
  return owned([&](QZItem& item) {
    const QZEquipWrapper offered(&item);
    const int other = offered.getEquipTaoismType();
    const bool isSpecial = other == kFirstSchool || other == kSecondSchool;
    // For a target of path 7, pieces of paths 7 and 3 fit but not those of 8. For a target of path
    // 3, neither 7 nor 8 fits.
    const bool fits = school == kFirstSchool    ? other != kSecondSchool
                      : school == kSecondSchool ? other != kFirstSchool
                                                : !isSpecial;
    // The owned items can include worn ones, which must not be used up. A piece may have at most
    // the actual grade of the target.
    return isKarma(item) && item.getState() != QZItem::IsWorn && fits &&
           offered.getGradeActually() <= wanted.getGradeActually();
  });
}
