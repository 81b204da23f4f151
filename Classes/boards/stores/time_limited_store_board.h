#pragma once
#include "Classes/boards/stores/goods_row.h"
#include "Classes/features/stores/time_limited_store_manager.h"
#include "Classes/ui/boards/full_board.h"

/// Two offers of the sale.
struct QZTimeLimitedListCell : GoodsRow<2> {
  static constexpr float kHeight = 85;

 protected:
  Node* show(const QZStoreItem& offer, int place) override;
};

/// The sale for a limited time. Before and after it the player can look at what it has.
class QZTimeLimitedStoreBoardLayer final : public GoldBoard {
 public:
  static QZTimeLimitedStoreBoardLayer* create() { return make<QZTimeLimitedStoreBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  void ask(bool (QZTimeLimitedStoreManager::*request)());
  void update();
  void watchClock(float);
  void refresh(Object*);
  void buy(QZTimeLimitedListCell* row, int place);

  Ref<RecordList<QZTimeLimitedListCell>> list_;
  Ref<Label> words_;
  Ref<QZSingleButton> refresh_;
  QZTimeLimitedStoreManager::State shown_ = QZTimeLimitedStoreManager::NOT_STARTED;
};
