#pragma once
#include "Classes/boards/stores/goods_row.h"
#include "Classes/ui/boards/page.h"

/// A shelf in the ghosts' shop: two things side by side, each with its price and its button.
struct ShelfCell : GoodsRow<2> {
  static constexpr float kHeight = 56;

 protected:
  Node* show(const QZStoreItem& goods, int side) override;
};

/// The ghosts' shop: what it has, for how long still, and how to get other goods at once.
class GhostShopPage final : public Page {
 public:
  bool init() override;
  void onEnter() override;
  void updateContent() override;

 private:
  void showTime(float);
  void refresh(Object*);
  void buy(ShelfCell* shelf, int side);
  /// Asks, and shows what has become of it.
  void ask(const std::function<bool()>& request);

  Ref<RecordList<ShelfCell>> shelves_;
  Ref<Label> time_, price_;
};
