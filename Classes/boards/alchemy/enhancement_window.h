#pragma once
#include "Classes/items/gear/gear.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// A piece before and after a step upwards, value by value.
class QZEnhancementWindow : public QZAlertFrameLayer {
 public:
  enum Moment { preview, result };  ///< one level more than now, or less

  static QZEnhancementWindow* create(Gear* piece, Moment moment) { return make<QZEnhancementWindow>(piece, moment); }
  using QZAlertFrameLayer::init;
  bool init(Gear* piece, Moment moment);
  QZSingleButton* getConfirmButton() const { return confirm_; }  ///< below a result

 protected:
  /// `words` come before the levels. Below the values, so much room is left for what else belongs there.
  void show(std::string_view words, Gear* before, Gear* after, float room);

 private:
  void windowWillBeRemoved() override;

  Ref<Node> content_;
  Ref<QZSingleButton> confirm_;
};
