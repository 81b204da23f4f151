#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class PromptBox;

/// Opens over the bag when the player uses a card for renaming the hero or the guild.
class QZChangeNameLayer : public QZAlertFrameLayer {
 public:
  /// `card`: id of a renaming card. Returns null for other items.
  static QZChangeNameLayer* create(int card) { return make<QZChangeNameLayer>(card); }
  using QZAlertFrameLayer::init;
  bool init(int card);

 private:
  struct Renaming;
  static const Renaming kRenamings[];
  void rename(Object*);

  const Renaming* row_ = nullptr;
  Ref<PromptBox> name_;
};
