#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class PromptBox;

/// The player founds a guild: its name, and how he pays for it.
class CreateGuildWindow final : public QZAlertFrameLayer {
 public:
  static CreateGuildWindow* create() { return make<CreateGuildWindow>(); }
  bool init() override;

 private:
  void found(Object* sender);
  Ref<PromptBox> name_;
};
