#pragma once
#include "Classes/lib/game.h"
#include "engine/draw/clipping_node.h"
#include "engine/draw/sprite_frame.h"

class QZScale9Sprite;

/// A frame with a pattern that is clipped to its shape, such as the clouds in blue windows. Both inherit colour and
/// opacity.
class QZScale9WithShadingSprite : public ClippingNode {
 public:
  /// Returns null if the pattern is missing.
  static QZScale9WithShadingSprite* createWithSpriteFrameName(std::string_view frameName,
                                                              std::string_view shadingFrameName,
                                                              const Rect& capInsets = {});
  QZScale9WithShadingSprite();
  ~QZScale9WithShadingSprite() override;
  bool initWithSpriteFrameName(std::string_view frameName, std::string_view shadingFrameName, const Rect& capInsets);

  Size getPreferredSize() const { return getContentSize(); }
  void setPreferredSize(Size size);

 private:
  void _updateShadingBatch();

  Ref<QZScale9Sprite> frame_;
  Ref<SpriteFrame> shading_;
  Ref<Node> tiles_;
};
