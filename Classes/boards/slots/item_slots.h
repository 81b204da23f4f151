#pragma once
#include <functional>
#include <string>
#include <vector>

#include "Classes/boards/items/item_page_cell.h"
#include "Classes/items/bag/bench.h"
#include "engine/core/callback.h"

/// A place of a board's page into which the player puts one of his things. Everything that differs is said here.
struct ItemSlot {
  enum WhenFull { comesOut, offersOthers, asksPage, stays };
  enum Face { square, lightBlueBall, blueBall, yellowBall };  ///< the balls as in QZItemBallCell

  /// What can be put there: a number in bag_lists.cpp, or a list of the page's own.
  struct List {
    List(int number);
    template <class F>
    requires std::is_invocable_r_v<QZItemDataSource::Items, F&> List(F build)
        : get([build] { return listOf(build); }) {}
    std::function<QZItemDataSource*()> get;
  };

  int tag;  ///< by which the page calls it
  Point place;
  std::string hint;  ///< what it says while it's empty
  List list;
  std::string title, verb, none;  ///< as in ItemChoice
  WhenFull whenFull = comesOut;   ///< what a tap does then
  Face face = square;
};

/// The slots of a page: an empty one lets the player choose, a full one gives back what lies in it. All of it stays in
/// the bag until an exchange takes it, and the slots are empty again when the page goes.
///   slots_ = ItemSlots::create({kPiece, kStone});
///   slots_->onTest([](int slot, QZItem* item) { … });  // false, and he has been told why: it stays out
///   slots_->onChange({this, &EnhancePage::updateContent});
///   lay(*this, {{slots_, at(0, 0)}});
class ItemSlots : public Node, QZItemPageDelegate {
 public:
  using Test = std::function<bool(int slot, QZItem* item)>;

  static ItemSlots* create(std::vector<ItemSlot> rows) { return make<ItemSlots>(std::move(rows)); }
  using Node::init;
  bool init(std::vector<ItemSlot> rows);

  void onTest(Test test) { test_ = std::move(test); }
  void onChange(Callback<> changed) { changed_ = std::move(changed); }  ///< he has put something there, or lost it
  /// He has nothing to put there: true when he has been told what else he can do.
  void onNone(std::function<bool(int slot)> offer) { offer_ = std::move(offer); }
  void onAsked(Callback<int> asked) { asked_ = std::move(asked); }  ///< a tap on a locked one, or a full one that asks

  QZItem* itemAt(int slot) const { return bench_.itemAt(slot); }
  unsigned amountAt(int slot) const { return bench_.amountAt(slot); }
  /// As if he had chosen it.
  bool put(int slot, QZItem* item, unsigned amount = 1);
  void clear(int slot);
  void clear();
  /// Lets him choose for that slot, or choose anew.
  void choose(int slot);

  /// A locked one is empty, and takes nothing.
  void setLocked(int slot, bool locked);
  bool isLocked(int slot) const;
  /// Another one than its row says, and what he reads when it's empty.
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
