/*
 * Draws a sprite's picture cut down to the share that the percentage allows. `draw` works out the
 * shown part as fractions of the whole picture, then applies them both to the rectangle in the
 * node and to the corners in the texture, so the picture is cropped and not squeezed.
 */
#include "engine/draw/progress_bar.h"

namespace engine {

ProgressBar* ProgressBar::create(const Sprite* picture) {
  if (!picture || !picture->getSpriteFrame()) return nullptr;
  return makeWith<ProgressBar>([&](ProgressBar& bar) {
    bar.setFlipX(picture->isFlipX());
    bar.setFlipY(picture->isFlipY());
    bar.setColor(picture->getColor());
    bar.setOpacity(picture->getOpacity());
    return bar.initWithSpriteFrame(picture->getSpriteFrame());
  });
}

void ProgressBar::draw(Canvas& canvas) {
  if (percentage_ <= 0 || !getTexture() || !canvas.shows(getDisplayedOpacity())) return;
  const float missing = 1 - percentage_ / 100;
  // At 25 percent with a rate of (1, 0), the part is .25 wide and 1 high. A midpoint x of 0 shows
  // 0 to .25, and one of .5 shows .375 to .625. Rates from 0 to 1 keep the upper bounds of the
  // clamps from falling below 0.
  const Size part{1 - rate_.x * missing, 1 - rate_.y * missing};
  const float left = std::clamp(midpoint_.x - part.width / 2, 0.f, 1 - part.width), right = left + part.width;
  const float bottom = std::clamp(midpoint_.y - part.height / 2, 0.f, 1 - part.height), top = bottom + part.height;

  const Corners& whole = getPictureCorners();
  // Interpolating between the sprite's corners keeps its flips and rotation.
  const auto inTexture = [&](float x, float y) {
    return whole[0] + (whole[1] - whole[0]) * x + (whole[2] - whole[0]) * y;
  };
  const Rect& picture = getPictureRect();
  const Rect rect(picture.minX() + left * picture.size.width, picture.minY() + bottom * picture.size.height,
                  part.width * picture.size.width, part.height * picture.size.height);
  canvas.quad({getTexture(), getShaderProgram(), getBlendFunc()}, rect,
              {{inTexture(left, bottom), inTexture(right, bottom), inTexture(left, top), inTexture(right, top)}},
              premultiplied(getDisplayedColor(), getDisplayedOpacity()));
}

}  // namespace engine
