#pragma once
#include <map>

#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/craft/enhance_manager.h"

class QZCheckBox;

/// Raises a piece of equipment by one level: the piece on top of a hexagram, stones and runes around what it will be.
class QZEnhanceLayer : public AlchemyPage, QZItemPageDelegate {
 public:
  bool init() override;
  void showItem(QZItem* item) override;
  QZSingleButton* getDeedButton() const override { return button_; }
  void updateContent() override;

  // --- For lessons
  /// The next attempt succeeds, and asks no server.
  void simulateLocallyOnce() { isRehearsal_ = true; }
  /// False when he has none, or it doesn't go there. Of the three slots, 0 is the first.
  bool addStoneToEnhanceSlotManually(int slot, QZItem* stone);

 private:
  struct Rune;
  static const Rune kRunes[2];

  void addCell(int tag, Point place);
  Enhancing whatLiesThere() const;
  void placeRunes();
  void offerStones(const Gear* piece);
  void showChance(const Enhancing& what);
  bool placeRune(const Rune& rune);
  void placesItself(const Rune& rune, int event);
  bool hasRunesThatPlaceThemselves();
  bool offerStone();
  void pageCellTouched(QZItemPage*, QZItemPageCell*, int tag) override;
  void takeOut();

  void enhance(Object*);
  void enhanceNow();
  void enhanced(Enhanced result);

  Ref<ItemSlots> slots_;
  std::map<int, Ref<QZItemPageCell>> cells_;  // what the player doesn't fill from a list, by their tags
  std::map<int, Ref<QZCheckBox>> boxes_;
  Ref<CostLine> cost_;
  Ref<QZSingleButton> button_;
  Ref<Label> percent_, rp_, activity_, hopeless_;
  bool isRehearsal_ = false;
};
