#pragma once
#include "Classes/boards/stores/goods_row.h"
#include "Classes/ui/boards/full_board.h"

/// Two things in the fairy's store. Of what she doesn't sell today nobody knows the price.
struct QZMysteriousStoreListCell : GoodsRow<2> {
  static constexpr float kHeight = 80;

 protected:
  Node* show(const QZStoreItem& goods, int place) override;
};

/// The fairy's store: what she has, until when, and how to see other goods at once.
class QZMysteriousStoreBoardLayer final : public FullBoard {
 public:
  static QZMysteriousStoreBoardLayer* create() { return make<QZMysteriousStoreBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  void update();
  void showTime(float);
  void refresh(Object*);
  void buy(QZMysteriousStoreListCell* row, int place);

  Ref<RecordList<QZMysteriousStoreListCell>> list_;
  Ref<Label> price_, time_;
};
