/*
 * Drives a deadly edge through the level from the left. Each advance moves front_, strikes the
 * enemies and then the hero behind it, and lets the picture follow. front_ decides about damage
 * and shown_ about drawing; they differ only while the wall falls back, which front_ does in one
 * jump and the picture in a quick slide.
 */
#include "Classes/battle/special/chasing_wall.h"

#include "Classes/battle/battle_field.h"
#include "Classes/pictures/sprite.h"
#include "engine/draw/sprite_frame.h"
#include "engine/motion/actions.h"
#include "engine/motion/animation.h"

namespace {

constexpr float kStart = -400, kSpeed = 100;  // in points, and points per second
constexpr int kInFrontOfFighters = 690;

/// Creates the picture of the wall. Nothing is visible behind it.
Node* paintWall() {
  constexpr float kDeep = 900, kBelow = 100, kOverlap = 8, kBite = .25f;
  auto* wall = Node::create();
  auto* front = QZSprite::createWithSpriteFrameName("chasing_wall_0.png");
  const Size size = front->getContentSize();
  front->setAnchorPoint({1, 0});
  front->runAction(act::forever(act::animate(Animation::create(
      {spriteFrames().find("chasing_wall_0.png"), spriteFrames().find("chasing_wall_1.png")}, kBite))));
  auto* dark = ColorLayer::create({18, 10, 26}, {kDeep, size.height + 2 * kBelow});
  // The front ends at the node's x 0. If it is 120 wide, the dark area reaches from -1012 to -112,
  // 8 points under the front, so no gap shows.
  dark->setPosition(kOverlap - size.width - kDeep, -kBelow);
  wall->addChild(dark);
  wall->addChild(front);
  return wall;
}

}  // namespace

ChasingWall::ChasingWall(BattleField& field) : field_(field), front_(kStart), shown_(kStart), picture_(paintWall()) {
  picture_->setPosition(shown_, 0);
  field_.getCurGameLayer()->addGameNodeToMap(picture_, kInFrontOfFighters);
}

ChasingWall::~ChasingWall() { picture_->removeFromParent(); }

float ChasingWall::getSecondsLeft() const {
  // A hero 250 points ahead has 2.5 seconds; one behind the edge gets 0.
  return std::max(0.f, (field_.getCurRole()->getPosition().x - front_) / kSpeed);
}

void ChasingWall::advance(float seconds, float end) {
  constexpr float kRetreat = 900, kRumble = 1.2f;
  // Going from 990 for .2 seconds with `end` at 1000 stops at 1000, not 1010. If `end` lies behind
  // the front, the wall stands still instead of jumping back.
  front_ = std::min(front_ + kSpeed * seconds, std::max(front_, end));
  takeFoes();
  takeHero();
  shown_ = shown_ > front_ ? std::max(front_, shown_ - kRetreat * seconds) : front_;
  picture_->setPosition(shown_, 0);
  QZGameLayer& map = *field_.getCurGameLayer();
  rumbles_ -= seconds;
  // The camera's own y is used, so only the drawn edge's x decides whether it is in view.
  if (rumbles_ > 0 || !map.cameraRegionToMapSpace().contains({shown_, map.getCameraPosition().y})) return;
  rumbles_ = kRumble;
  map.shakeMap(SHAKE_VERTICAL, 1, 2, 0, false);
}

void ChasingWall::takeFoes() {
  std::vector<Ref<QZGameObj>> reached;  // collected first, since a defeated enemy may summon others
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
    field_.forEachFoe(pool, [&](QZGameObj& foe) {
      if (QZGameObj::isFightable(&foe) && foe.getPosition().x < front_) reached.emplace_back(&foe);
    });
  for (const auto& foe : reached)
    foe->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, 2 * foe->getHP() + 1, true);
}

void ChasingWall::takeHero() {
  constexpr float kShare = .1f, kStepsBack = 300;
  const Ref<QZRoleObj> hero = field_.getCurRole();
  if (!hero->hasPosition() || hero->isDead() || hero->getPosition().x > front_) return;
  // 300 points back give the hero three seconds if he stands still.
  front_ = hero->getPosition().x - kStepsBack;
  // Catches in a row cost 10%, 20%, then 30% of the base HP, until heroHasWon() resets the count.
  const float share = kShare * static_cast<float>(++catches_);
  hero->takeDamage(QZGameObj::UNREDUCED, hero->getSumHPBase() * share, true);
}
