#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// The base of boards, windows and shields: it brings the sprite sheets that it shows and takes them along when it
/// goes.
class QZSelfControlResourcesLayer : public Layer {
 public:
  ~QZSelfControlResourcesLayer() override;
  bool init() override;
  bool hasColor() const override { return true; }

  /// Windows that open over it lie above this, and can be touched while it rests.
  static constexpr int kOverContent = 9000;

 protected:
  /// While it rests, nothing in it takes a touch. What was disabled before still is afterwards.
  void rest(bool resting);
  /// Overrides call `loadResources` for each of their sheets, by custom
  /// "interface/layers/layer_NAME/layer_NAME.plist".
  virtual void loadLayerResources() {}
  void loadResources(std::string_view plist);

 private:
  std::vector<std::string> loadedResources_;
  Ref<Node> cover_;  // lies over its content while it rests
};
