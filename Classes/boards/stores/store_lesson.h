#pragma once
#include "Classes/items/stores/store_item.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/buttons/single_button.h"

/// The lesson about the first purchase in the store, and the numbers of its steps.
struct StoreLesson {
  static constexpr unsigned kSequence = 900022;
  static constexpr unsigned kPoints = 900196, kMorePoints = 900197, kBuy = 900198, kConfirm = 900199;
  // The item and its price, which the lesson adds to the displayed points.
  static constexpr int kPurse = 503033, kPrice = 198;
};

/// The page that replaces all others during the lesson. It sells one item, for free.
class StoreLessonPage final : public Page {
 public:
  static StoreLessonPage* create() { return make<StoreLessonPage>(); }
  bool init() override;
  void updateContent() override {}
  Node* getBuyButton() const { return buy_->getCore(); }

 private:
  void buy(Object*);
  void bought();

  Ref<QZStoreItem> goods_;
  Ref<QZSingleButton> buy_;
};
