#pragma once
#include "Classes/items/item.h"
#include "Classes/ui/windows/alert_layer.h"

/// Shows the item that was made. It is in the bag already.
class QZResultAlertLayer : public QZAlertLayer {
 public:
  static QZResultAlertLayer* create(std::string_view title, QZItem* made) {
    return make<QZResultAlertLayer>(title, made);
  }
  using QZAlertLayer::init;
  bool init(std::string_view title, QZItem* made);
  QZSingleButton* getConfirmButton() const { return confirm_; }

 private:
  void buttonClicked(Object*);

  Ref<QZItem> made_;
  Ref<QZSingleButton> confirm_;
};
