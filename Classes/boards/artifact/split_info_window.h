#pragma once
#include "Classes/items/artifact/artifact_manager.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"

/// Shows the result of merging fragments: the new ones, and below them those that were used up.
class QZArtifactSplitInfoLayer : public QZEasyInfoAlertLayer {
 public:
  static QZArtifactSplitInfoLayer* create(int made, unsigned count, const QZArtifactManager::Splits& used) {
    return make<QZArtifactSplitInfoLayer>(made, count, used);
  }
  using QZEasyInfoAlertLayer::init;
  bool init(int made, unsigned count, const QZArtifactManager::Splits& used);
};
