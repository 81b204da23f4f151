/*
 * Moves a cat along the edge of the view in a chain of timed steps, until its hero fires one
 * bullet from there. After a delay it runs to the nearer corner, climbs down, then searches
 * repeatedly for a target and leaps at it. Once it runs, its position is in view units, and adding
 * the view's origin turns that into a map position. The hero is held by a weak pointer, so steps
 * that read its view test master_ first.
 */
#include "Classes/heroes/kinds/kitty_cat.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/heroes/kinds/kitty.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

namespace {
constexpr Size kView = Ahead::kView;
constexpr float kUnderEdge = 2;  // distance of its feet from the edge
}  // namespace

bool QZKittyCat::init(QZKitty* master) {
  master_ = master;
  return QZMovableObj::init(gameData().getBulletDataByID(kRecord), master->getScheduler(), master->getActionManager());
}

QZSkeletonAnimation::KeyMap QZKittyCat::composeSkeletonAniMap() {
  return {{RUNS, {"5210_0", true}}, {JUMPS, {"5210_1"}}, {WAITS, {"5210_2", true}}, {LEAPS, {"5210_3"}}};
}

void QZKittyCat::launch(float delay) {
  start_ = master_->getObjCenter();
  awake();
  setCollisionEnabled(false);
  scheduleObjSelectorOnce(&QZKittyCat::_5210CatRunToScreenBorder, delay);
}

// --- Movement

void QZKittyCat::_5210CatRunToScreenBorder(float) {
  constexpr float kCorner = 20, kSpeed = 120, kJump = .1f;
  constexpr int kOverHud = 20;
  if (!master_) return;
  if (auto* fight = QZGameSceneProtocol::running(); fight && fight->getScene())
    fight->getScene()->addChild(getSprite(true), kOverHud);
  const float x = start_.x - master_->view().minX(), top = kView.height - kUnderEdge;
  onRight_ = x >= kView.width / 2;
  const Point corner{onRight_ ? kView.width - kCorner : kCorner, top};
  setPosition({x, top});
  turn(onRight_, true, 0);
  switchAnimation(RUNS);
  runMotion(act::sequence({act::moveTo(std::abs(corner.x - x) / kSpeed, corner),
                           act::call([this] { switchAnimation(JUMPS); }), act::wait(kJump),
                           act::call({this, &QZKittyCat::_5210CatRunToAwaitPoint})}));
  scheduleObjSelector(&QZKittyCat::showSchedule, 0);
}

void QZKittyCat::_5210CatRunToAwaitPoint() {
  constexpr float kFromTop = 25, kDown = 80, kSeconds = .8f, kLength = 14, kTurns = .1f;
  switchAnimation(RUNS);
  turn(onRight_, true, onRight_ ? 90 : -90);
  setPosition({onRight_ ? kView.width - kUnderEdge : kUnderEdge, kView.height - kFromTop});
  // The search begins while the last tenth of a second still moves the cat 14 units away from the
  // edge.
  runMotion(act::sequence({act::moveBy(kSeconds, {0, -kDown}), act::call({this, &QZKittyCat::_5210CatWait}),
                           act::moveBy(kTurns, {onRight_ ? -kLength : kLength, 0})}));
}

void QZKittyCat::_5210CatWait() {
  switchAnimation(WAITS);
  turn(!onRight_, false, 0);
  scheduleObjSelector(&QZKittyCat::_5210CatTrySnapNearestHatered, kMoveInterval);
}

// --- Attack

void QZKittyCat::_5210CatTrySnapNearestHatered(float) {
  using Field = QZGameFieldDetectionDelegate;
  constexpr float kDeeper = 200, kPounce = .1f;
  auto* fight = QZGameSceneProtocol::running();
  if (!fight || !master_) return;
  const Rect seen = master_->view();
  // The half of the view on the cat's side, in map units, extended 200 units downwards so that
  // enemies below the visible part count too.
  const Rect half{onRight_ ? seen.center().x : seen.minX(), seen.minY() - kDeeper, seen.size.width / 2,
                  seen.size.height + kDeeper};
  const int condition = master_->foesToSeek() << Field::SCAN_SHIFT | (onRight_ ? Field::FROM_RIGHT : 0);
  const Ref<QZGameObj> target(fight->scanTargets(half, condition));
  if (!target) return;
  // Otherwise the search would go on during the leap and could start a second attack.
  unscheduleObjSelector(&QZKittyCat::_5210CatTrySnapNearestHatered);
  switchAnimation(LEAPS);
  rotateAlongDirection(target->getObjCenter() - seen.origin - getPosition());
  runMotion(act::sequence({act::wait(kPounce), act::call([this, target] { _5210CatLaunchSnapBullet(*target); })}));
}

void QZKittyCat::_5210CatLaunchSnapBullet(QZGameObj& target) {
  constexpr Point kOffTheWall{40, -40}, kFalls{0, 60};
  // Removing the cat from its hero below may drop the last other reference; this one lets the
  // method finish first.
  const Ref<Object> alive(this);
  if (!master_) return;
  // A target lost during the leap sends the cat back to waiting, which starts the search again.
  if (!QZGameObj::isFightable(&target)) return _5210CatWait();
  const Point place = master_->view().origin + getPosition(), center = target.getObjCenter();
  // A target in the air that is subject to gravity is aimed at 60 units lower: a center at height
  // 200 gives 140.
  const bool falls = !target.getIsOnTerra() && target.getGravity() != 0;
  master_->launchKittyCatBullet(place + Point{onRight_ ? -kOffTheWall.x : kOffTheWall.x, kOffTheWall.y},
                                falls ? center - kFalls : center);
  master_->removeControllableObject(this);
}

// --- Picture

void QZKittyCat::turn(bool right, bool headDown, float degrees) {
  setScaleX(right ? -1 : 1);
  setScaleY(headDown ? -1 : 1);
  if (getSprite()) getSprite()->setRotation(degrees);
}

/// Shows the picture at the edge of the window, however wide that is.
void QZKittyCat::showSchedule(float) {
  // The search and the attack read this position, so the progress of the motion must be copied
  // here. In a window twice as wide as the view, x 100 is drawn at 200.
  setPosition(getMotionNode()->getPosition());
  const Size window = director().getWinSize();
  if (getSprite())
    getSprite()->setPosition(getPosition().x * window.width / kView.width,
                             getPosition().y * window.height / kView.height);
}
