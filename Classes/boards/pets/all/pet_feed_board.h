#pragma once
#include "Classes/items/item.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/lists/record_list.h"

class Pet;
class ValueBars;

/// A kind of pet food in the list: its effect, its amount in the bag, and a button to feed or to buy it.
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

/// The board to feed a pet. It shows how the pet's values change.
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
  Ref<ValueBars> exp_, innateValues_;
  Ref<RecordList<QZPetFeedItemCell>> food_;
};
