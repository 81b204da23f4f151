#pragma once
#include "Classes/items/stores/store_item.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/buttons/single_button.h"

/// The lesson in which a player buys something for the first time, and its steps in the store.
struct StoreLesson {
  static constexpr unsigned kSequence = 900022;
  static constexpr unsigned kPoints = 900196, kMorePoints = 900197, kBuy = 900198, kConfirm = 900199;
  static constexpr int kPurse = 503033, kPrice = 198;  // he is shown that many points more than he has
};

/// The only page of the store meanwhile: one thing to buy, which costs him nothing.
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
