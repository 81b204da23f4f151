#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class PromptBox;

/// The window to found a guild. It asks for the name, and has a button for each currency.
class CreateGuildWindow final : public QZAlertFrameLayer {
 public:
  static CreateGuildWindow* create() { return make<CreateGuildWindow>(); }
  bool init() override;

 private:
  void found(Object* sender);
  Ref<PromptBox> name_;
};
