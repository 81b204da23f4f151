#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// The base of boards, alerts and shields: it brings the sprite sheets that it shows and takes them along when it goes.
class QZSelfControlResourcesLayer : public Layer {
 public:
  ~QZSelfControlResourcesLayer() override;
  bool init() override;
  bool hasColor() const override { return true; }

 protected:
  /// Overrides call `loadResources` for each of their sheets, by custom
  /// "interface/layers/layer_NAME/layer_NAME.plist".
  virtual void loadLayerResources() {}
  void loadResources(std::string_view plist);

 private:
  std::vector<std::string> loadedResources_;
};
