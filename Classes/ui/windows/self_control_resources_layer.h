#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// The base class of boards, windows and shields. It loads the sprite sheets that it shows, and releases them at the
/// end.
class QZSelfControlResourcesLayer : public Layer {
 public:
  ~QZSelfControlResourcesLayer() override;
  bool init() override;
  bool hasColor() const override { return true; }

  /// While the layer rests, nodes with a higher z-order than this can still be touched: windows over it.
  static constexpr int kOverContent = 9000;

 protected:
  /// While the layer rests, its content gets no touches. Controls that were disabled before stay disabled afterwards.
  void rest(bool resting);
  /// Override this to call `loadResources` for each sprite sheet. They are usually named
  /// "interface/layers/layer_NAME/layer_NAME.plist".
  virtual void loadLayerResources() {}
  void loadResources(std::string_view plist);

 private:
  std::vector<std::string> loadedResources_;
  Ref<Node> cover_;  // covers the content while the layer rests
};
