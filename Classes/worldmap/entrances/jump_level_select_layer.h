#pragma once
#include "Classes/levels/level_manager.h"
#include "Classes/ui/windows/alert_frame_layer.h"

namespace engine {
class Slider;
}
class CostLine;

/// Asks the player for the tower floor to start on, and shows its price. It replaces the usual question about a level's
/// price.
class QZJumpLevelSelectLayer : public QZAlertFrameLayer {
 public:
  static QZJumpLevelSelectLayer* create(EnterLevelQueryInfo* query) { return make<QZJumpLevelSelectLayer>(query); }
  using QZAlertFrameLayer::init;
  bool init(EnterLevelQueryInfo* query);

  /// Returns the first floor of a block: 11, 21, …
  int getCurrentSliderValue() const;

 protected:
  void windowWillBeRemoved() override;

 private:
  bool getIsReset() const { return query_->mode == ENTER_RESET; }
  void valueChanged(Object*);
  void jump(Object*);

  Ref<EnterLevelQueryInfo> query_;  // null after the player has confirmed
  Ref<Slider> slider_;
  Ref<Label> value_;
  Ref<Node> cost_;
};
