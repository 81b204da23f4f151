#pragma once
#include "Classes/features/guild/member.h"
#include "Classes/ui/buttons/check_box_list.h"
#include "Classes/ui/windows/alert_frame_layer.h"

namespace engine {
class Slider;
}

/// The conditions for new members of the guild: their minimum power, and whether an officer must approve them.
class QZGuildApplySettingAlertLayer final : public QZAlertFrameLayer, private QZCheckBoxListDelegate {
 public:
  static QZGuildApplySettingAlertLayer* create(const QZGuildApplySetting& now) {
    return make<QZGuildApplySettingAlertLayer>(now);
  }
  using QZAlertFrameLayer::init;
  bool init(const QZGuildApplySetting& now);

 private:
  void powerChanged(Object* = nullptr);
  void selectBoxTouched(Object* sender) override;
  void save(Object*);

  QZGuildApplySetting setting_;
  Ref<Label> power_;
  Ref<Slider> slider_;
};
