#pragma once
#include <functional>
#include <string>
#include <vector>

#include "Classes/boards/items/item_page_cell.h"
#include "Classes/items/bag/bench.h"
#include "engine/core/callback.h"

/// A slot of a page into which the player puts an item. This struct contains everything in which slots differ.
struct ItemSlot {
  enum WhenFull { comesOut, offersOthers, asksPage, stays };
  enum Face { square, lightBlueBall, blueBall, yellowBall };  ///< the balls are those of QZItemBallCell

  /// The items that fit: a number in bag_lists.cpp, or a list of the page's own.
  struct List {
    List(int number);
    template <class F>
    requires std::is_invocable_r_v<QZItemDataSource::Items, F&> List(F build)
        : get([build] { return listOf(build); }) {}
    std::function<QZItemDataSource*()> get;
  };

  int tag;  ///< the slot's id within the page
  Point place;
  std::string hint;  ///< text shown while the slot is empty
  List list;
  std::string title, verb, none;  ///< as in ItemChoice
  WhenFull whenFull = comesOut;   ///< reaction of a full slot to a tap
  Face face = square;
};

/// The slots of a page. A tap on an empty slot lets the player choose an item, a tap on a full one usually removes it.
/// Items stay in the bag until an exchange uses them up. The slots are emptied when the page is closed.
///   slots_ = ItemSlots::create({kPiece, kStone});
///   slots_->onTest([](int slot, QZItem* item) { … });  // return false to refuse an item, after telling the player why
///   slots_->onChange({this, &EnhancePage::updateContent});
///   lay(*this, {{slots_, at(0, 0)}});
class ItemSlots : public Node, QZItemPageDelegate {
 public:
  using Test = std::function<bool(int slot, QZItem* item)>;

  static ItemSlots* create(std::vector<ItemSlot> rows) { return make<ItemSlots>(std::move(rows)); }
  using Node::init;
  bool init(std::vector<ItemSlot> rows);

  void onTest(Test test) { test_ = std::move(test); }
  /// Called when an item was put into a slot or removed, and after any change of the player's items.
  void onChange(Callback<> changed) { changed_ = std::move(changed); }
  /// Called if the player has no item for a slot. Return true if it has offered something else.
  void onNone(std::function<bool(int slot)> offer) { offer_ = std::move(offer); }
  /// called for a tap on a locked slot, or on a full one with `asksPage`
  void onAsked(Callback<int> asked) { asked_ = std::move(asked); }

  QZItem* itemAt(int slot) const { return bench_.itemAt(slot); }
  unsigned amountAt(int slot) const { return bench_.amountAt(slot); }
  /// Puts an item into a slot, as if the player had chosen it.
  bool put(int slot, QZItem* item, unsigned amount = 1);
  void clear(int slot);
  void clear();
  /// Opens the list for that slot.
  void choose(int slot);

  /// A locked slot is empty and accepts nothing.
  void setLocked(int slot, bool locked);
  bool isLocked(int slot) const;
  /// Replaces the list in the slot's row, and the message if it is empty.
  void setList(int slot, ItemSlot::List list, std::string none);
  Bench& getBench() { return bench_; }
  Node* getCell(int slot) const { return getChildByTag(slot); }

  void onEnter() override;
  void onExit() override;

 private:
  void pageCellTouched(QZItemPage*, QZItemPageCell*, int slot) override { touched(slot); }
  void touched(int slot);
  ItemSlot& rowOf(int slot);
  void show(const ItemSlot& row);
  void changed();

  std::vector<ItemSlot> rows_;
  Bench bench_;
  Test test_;
  std::function<bool(int slot)> offer_;
  Callback<> changed_;
  Callback<int> asked_;
};
