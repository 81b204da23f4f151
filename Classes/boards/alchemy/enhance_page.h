#pragma once
#include <map>

#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/craft/enhance_manager.h"

class QZCheckBox;

/// The page for enhancing gear: the piece at the top of a hexagram, stones and runes around the expected result.
class QZEnhanceLayer : public AlchemyPage, QZItemPageDelegate {
 public:
  bool init() override;
  void showItem(QZItem* item) override;
  QZSingleButton* getDeedButton() const override { return button_; }
  void updateContent() override;

  // --- For tutorials
  /// The next attempt succeeds without asking the server.
  void simulateLocallyOnce() { isRehearsal_ = true; }
  /// Returns false if the player has no such stone left. Doesn't check whether it fits. `slot` is 0 to 2.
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
  std::map<int, Ref<QZItemPageCell>> cells_;  // the cells of the runes and of the result, by tag
  std::map<int, Ref<QZCheckBox>> boxes_;
  Ref<CostLine> cost_;
  Ref<QZSingleButton> button_;
  Ref<Label> percent_, rp_, activity_, hopeless_;
  bool isRehearsal_ = false;
};
