#include "Classes/battle/ground_shadows.h"

#include "Classes/world/field/battle_manager.h"
#include "engine/draw/canvas.h"

bool GroundShadows::init(BattleField& field) {
  field_ = &field;
  setAnchorPoint({});  // it draws in the map's own space
  return initWithSpriteFrameName("ground_shadow.png");
}

void GroundShadows::draw(Canvas& canvas) {
  if (!field_ || !getTexture()) return;
  drawBeneath(field_->getCurRole(), canvas);
  drawBeneath(field_->getCurPet(), canvas);
  for (const auto pool : {POOL_PLAYER_SIDE_STATIC, POOL_ENEMIES, POOL_BOSSES, POOL_ENDLESS_ENEMIES})
    field_->forEachFoe(pool, [&](const QZGameObj& fighter) { drawBeneath(&fighter, canvas); });
}

void GroundShadows::drawBeneath(const QZGameObj* fighter, Canvas& canvas) const {
  const QZMovableSpr* body = fighter && !fighter->getSleep() ? fighter->getSprite() : nullptr;
  if (!body || !body->isVisible()) return;
  constexpr float kHighest = 420, kStep = 4;
  const Point feet = fighter->getPosition();
  Point ground;
  if (!QZBattleManager::sharedManager()->searchReachablePosWithSolidTest(feet + Point{0, kStep},
                                                                         {feet.x, feet.y - kHighest}, ground, true))
    return;
  const float nearness = 1 - std::max(0.f, feet.y - ground.y) / kHighest;
  const float width = std::clamp(fighter->getAABB().size.width * 1.1f, 36.f, 150.f) * (.5f + .5f * nearness);
  const float height = width * .22f;
  canvas.quad({getTexture(), getShaderProgram(), getBlendFunc()},
              {feet.x - width / 2, ground.y - height / 2, width, height}, getPictureCorners(),
              premultiplied(kWhite, static_cast<uint8_t>(255 * nearness * body->getOpacity() / 255)));
}
