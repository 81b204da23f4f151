/*
 * Puts one flat picture on the ground below the hero, the pet and the foes of four pools. `draw`
 * takes the camera's view once and hands each fighter to `drawBeneath`, which leaves out sleeping,
 * hidden or off-screen ones, looks for ground below the feet and adds a quad. Nothing is kept
 * between frames except the field, which is held weakly and may be gone.
 */
#include "Classes/battle/ground_shadows.h"

#include "Classes/world/field/battle_manager.h"
#include "Classes/world/map/game_layer.h"
#include "engine/draw/canvas.h"

bool GroundShadows::init(BattleField& field) {
  field_ = &field;
  setAnchorPoint({});  // draws in the map's coordinates
  return initWithSpriteFrameName("ground_shadow.png");
}

void GroundShadows::draw(Canvas& canvas) {
  const QZGameLayer* layer = field_ ? field_->getCurGameLayer() : nullptr;
  if (!layer || !getTexture()) return;
  const Rect view = layer->cameraRegionToMapSpace();
  drawBeneath(field_->getCurRole(), view, canvas);
  drawBeneath(field_->getCurPet(), view, canvas);
  for (const auto pool : {POOL_PLAYER_SIDE_STATIC, POOL_ENEMIES, POOL_BOSSES, POOL_ENDLESS_ENEMIES})
    field_->forEachFoe(pool, [&](const QZGameObj& fighter) { drawBeneath(&fighter, view, canvas); });
}

void GroundShadows::drawBeneath(const QZGameObj* fighter, const Rect& view, Canvas& canvas) const {
  const QZMovableSpr* body = fighter && !fighter->getSleep() ? fighter->getSprite() : nullptr;
  if (!body || !body->isVisible()) return;
  constexpr float kHighest = 420, kStep = 4, kWidest = 150;
  const Point feet = fighter->getPosition();
  // Tests only x, with half the greatest width as margin, so a shadow that is partly in view still
  // shows.
  if (feet.x + kWidest / 2 < view.minX() || view.maxX() < feet.x - kWidest / 2) return;
  Point ground;
  if (!battles().searchReachablePosWithSolidTest(feet + Point{0, kStep}, {feet.x, feet.y - kHighest}, ground, true))
    return;
  // Feet 210 above the ground give .5: three quarters of the full width and half the opacity. The
  // search starts above the feet, so ground may lie higher than them; `max` then keeps this at 1.
  const float nearness = 1 - std::max(0.f, feet.y - ground.y) / kHighest;
  const float width = std::clamp(fighter->getAABB().size.width * 1.1f, 36.f, kWidest) * (.5f + .5f * nearness);
  const float height = width * .22f;
  canvas.quad({getTexture(), getShaderProgram(), getBlendFunc()},
              {feet.x - width / 2, ground.y - height / 2, width, height}, getPictureCorners(),
              premultiplied(kWhite, static_cast<uint8_t>(255 * nearness * body->getOpacity() / 255)));
}
