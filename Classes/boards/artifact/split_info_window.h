#pragma once
#include "Classes/items/artifact/artifact_manager.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"

/// What has become of an artifact's fragments: those that were made, and below them what went for it.
class QZArtifactSplitInfoLayer : public QZEasyInfoAlertLayer {
 public:
  static QZArtifactSplitInfoLayer* create(int made, unsigned count, const QZArtifactManager::Splits& used) {
    return make<QZArtifactSplitInfoLayer>(made, count, used);
  }
  using QZEasyInfoAlertLayer::init;
  bool init(int made, unsigned count, const QZArtifactManager::Splits& used);
};
