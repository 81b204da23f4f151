#pragma once
#include "Classes/items/gear/gear.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// Shows the attributes of a piece before and after an upgrade.
class QZEnhancementWindow : public QZAlertFrameLayer {
 public:
  enum Moment { preview, result };  ///< a possible upgrade, or one that has just been done

  static QZEnhancementWindow* create(Gear* piece, Moment moment) { return make<QZEnhancementWindow>(piece, moment); }
  using QZAlertFrameLayer::init;
  bool init(Gear* piece, Moment moment);
  QZSingleButton* getConfirmButton() const { return confirm_; }  ///< null unless the window shows a result

 protected:
  /// `words` is shown before the levels. `room` is the height for other content below the attributes.
  void show(std::string_view words, Gear* before, Gear* after, float room);

 private:
  void windowWillBeRemoved() override;

  Ref<Node> content_;
  Ref<QZSingleButton> confirm_;
};
