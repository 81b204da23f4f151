#pragma once
#include "Classes/items/item.h"
#include "Classes/ui/windows/alert_layer.h"

/// Shows what has just been made, and puts it into the bag in the player's eyes: it already lies there.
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
