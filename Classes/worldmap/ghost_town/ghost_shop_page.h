#pragma once
#include "Classes/boards/stores/goods_row.h"
#include "Classes/ui/boards/page.h"

/// A row in the ghost town's shop: two items side by side, each with its price and a button.
struct ShelfCell : GoodsRow<2> {
  static constexpr float kHeight = 56;

 protected:
  Node* show(const QZStoreItem& goods, int side) override;
};

/// The ghost town's shop: its goods, the time until they are replaced, and a button to replace them at once.
class GhostShopPage final : public Page {
 public:
  bool init() override;
  void onEnter() override;
  void updateContent() override;

 private:
  void showTime(float);
  void refresh(Object*);
  void buy(ShelfCell* shelf, int side);
  /// Sends a request, and shows its error.
  void ask(const std::function<bool()>& request);

  Ref<RecordList<ShelfCell>> shelves_;
  Ref<Label> time_, price_;
};
