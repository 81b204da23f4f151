#pragma once
#include "Classes/items/item.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/lists/record_list.h"

class Pet;
class ValueBars;

/// Something that pets are fed with: what it does, how much of it there is, and a button that gives it.
class QZPetFeedItemCell : public RecordCell<Ref<QZItem>> {
 public:
  static constexpr float kHeight = 95;

 protected:
  void build() override;
  void _updateInfo() override;

 private:
  Ref<Label> words_, amount_;
  Ref<QZSingleButton> feed_, buy_;
  Ref<Node> icon_;
};

/// The player feeds one pet, and watches its bars move.
class QZPetFeedBoardLayer : public FullBoard {
 public:
  static QZPetFeedBoardLayer* create(Pet* pet) { return make<QZPetFeedBoardLayer>(pet); }
  using FullBoard::init;
  bool init(Pet* pet);

 private:
  void update();
  void feed(QZPetFeedItemCell* cell, int);

  Ref<Pet> pet_;
  Ref<Label> name_;
  Ref<Node> values_;
  Ref<ValueBars> exp_, birthright_;
  Ref<RecordList<QZPetFeedItemCell>> food_;
};
