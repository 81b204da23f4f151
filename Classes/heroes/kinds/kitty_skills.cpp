// The skill phases of hero 5.
#include "Classes/heroes/kinds/kitty.h"
#include "Classes/heroes/kinds/kitty_cat.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"

namespace {
constexpr unsigned kOrb = 52302, kStance = 200127, kFirmStance = 200134;
/// Positions relative to the hero, for orbs in the order in which they appear. They gather at the first one.
constexpr Point kOrbPlaces[] = {{-12, -8}, {-20, 6}, {-20, -22}};
}  // namespace

// --- Second press: fires the orbs, or attacks out of the stance

unsigned QZKitty::formOf(unsigned skill) const { return isSkillStillTakingEffect(skill) ? skill * 10 : skill; }

bool QZKitty::isSkillStillTakingEffect(unsigned skill, int) const {
  if (getCurrSkillID() == skill) return false;  // the skill has only just begun
  return (skill == 5230 && controllableObjByID(kOrb)) || (skill == 5240 && hasBuff(kStance));
}

// --- Claws

/// Three cuts spread out. Where one hits, a second, weaker hit follows.
void QZKitty::_skill_5100(int) {
  hover();
  playSkillSfx(5100);
  for (const unsigned cut : {5101u, 5102u, 5103u}) strike(cut, {.sound = kSilent, .stays = true});
  endPhaseAfter(.2f);
}

/// Attacks with claws, pulls enemies closer with a sickle, and throws a second sickle.
void QZKitty::_skill_5110(int phase) {
  if (phase == 1) return;  // the skill ends after its duration
  constexpr float kDrawsIn = .5f;
  halt();
  strike(5111, {5110});
  later(kDrawsIn, [this] {
    if (auto* sickle = static_cast<QZRoleBulletClose*>(strike(5112))) sickle->setDragBackTimeEffective(true);
    strike(5113, {kSilent});
  });
  endPhaseAfter(.3f);
}

/// Dives out of the air; the ground explodes below.
void QZKitty::_skill_5120(int phase) {
  if (phase == 0) {
    constexpr float kFalls = 8;
    halt();
    setSuperArmorEnabled(true, 5120);
    setUndragable(true, 5120);
    setVelocity(Point{0, -kFalls});
    strike(5121, {5120});
    return endPhaseOnLanding();
  }
  purgeInterruptableBulletPool(true);
  strike(5122, {.stays = true});
  endPhaseAfter(.3f);
}

/// Chants to create a large sickle, which flies to the edge of the view and returns.
void QZKitty::_skill_5130(int phase) {
  switch (phase) {
    case 0:
      halt();
      return endPhaseAfter(.3f);
    case 1:
      strike(5133);
      return chant(1);
    default:
      purgeInterruptableBulletPool(true);
      setSuperArmorEnabled(true, 5130);
      setUndragable(true, 5130);
      throwSickle();
  }
}

void QZKitty::throwSickle() {
  constexpr float kShare = .75f, kHigh = 200;  // control point of the curve back: share of the distance, and height
  const Ref<QZRoleBullet> sickle(strike(5131, {.sound = 5130, .stays = true}));
  if (!sickle) return;
  const Rect seen = view();
  const float x = getPosition().x, way = getOrientation() == 1 ? seen.maxX() - x : x - seen.minX();
  const float speed = std::abs(sickle->bulletData()->movingVec.x) / sickle->bulletData()->movingDuration;
  later(std::max(0.f, way) / speed, [this, sickle] {
    if (sickle->getSleep()) return endPhaseAfter(0);  // the sickle has ended early
    const Point turn = sickle->getPosition(), home = getObjCenter();
    sickle->vanish();
    const Point curve{home.x + kShare * (turn.x - home.x), home.y + kHigh};
    strike(5132, {.from = turn, .to = home, .curve = curve, .stays = true});
  });
}

void QZKitty::bezierBulletReachDestination(QZRoleBullet* bullet) {
  if (bullet->getData()->id != 5132) return;
  bullet->vanish();
  if (getCurrSkillID() == 5130) endPhaseAfter(0);
}

/// The hero becomes invisible, and its claws hit everything nearby.
void QZKitty::_skill_5140(int phase) {
  constexpr float kProtected = 2;
  switch (phase) {
    case 0:
      halt();
      setVisible(false);
      setSuperArmorEnabled(true, 5140);
      strike(5141, {5140});
      return endPhaseAfter(.2f);
    case 1:
      strike(5144, {kSilent});
      strike(5142);
      later(kProtected, [this] { setSuperArmorEnabled(false, 5140); });
      return endPhaseAfter(3.5f);
    default:
      purgeInterruptableBulletPool(true);
      strike(5143);
      setVisible(true);
      endPhaseAfter(.2f);
  }
}

/// Dashes through enemies, and jumps back.
void QZKitty::_skill_5220(int phase) {
  constexpr float kDash = .1f, kLeap = 8, kDrift = 4, kLight = .16f;
  switch (phase) {
    case 0:
      hover();
      setSuperArmorEnabled(true, 5220);
      setUndragable(true, 5220);
      strike(5221, {.sound = 5220, .stays = true});
      dash({200, 0}, kDash);
      return endPhaseAfter(kDash);
    case 1:
      halt();
      setGravityEffectEnabled(true);
      gravity_ *= kLight;
      setVelocity(Point{forward(-kLeap), kLeap});
      endPhaseAfter(.5f);
      return endPhaseOnLanding();
    default:
      setSuperArmorEnabled(false, 5220);
      setUndragable(false, 5220);
      setGravityEffectEnabled(true);
      if (getIsOnTerra()) return endPhaseAfter(.2f);
      setVelocity(Point{forward(-kDrift), getVelocity().y});
      stopPacing();  // stops after landing
      endPhaseAfter(.2f);
  }
}

// --- Cat

/// Throws the cat up to the upper edge of the view. From there it moves by itself.
void QZKitty::_skill_5210(int) {
  constexpr float kOverHero = 40, kBelowEdge = 90, kRises = 250;
  halt();
  const Rect seen = view();
  const Point from = getObjCenter() + Point{0, kOverHero}, top{from.x, std::max(from.y, seen.maxY() - kBelowEdge)};
  const float rises = (top.y - from.y) / kRises;
  strike(5212, {.sound = 5210, .from = from, .stays = true});
  if (rises > 0)
    if (QZRoleBullet* ball = strike(5213, {.sound = kSilent, .from = from, .stays = true}))
      ball->setCollisionDuration(rises);
  const bool runsRight = from.x >= seen.center().x;
  strike(5214, {.sound = kSilent,
                .from = top,
                .delay = rises + .1f,
                .mirrored = runsRight != (getOrientation() == 1),
                .stays = true});
  if (auto* cat = make<QZKittyCat>(this)) {
    addControllableObj(cat);
    cat->launch(rises + .35f);
  }
  endPhaseAfter(.2f);
}

void QZKitty::launchKittyCatBullet(Point from, Point aim) {
  strike(5211, {.from = from, .to = aim, .curve = (from + aim) / 2, .stays = true});
}

// --- Orbs

/// Creates three orbs, one after the other, while chanting. If it is interrupted, the orbs vanish. The next cast
/// creates the finished ones again at once.
void QZKitty::callOrbs(int phase) {
  constexpr float kChant = 1, kFlash = .3f, kEach = kChant / std::size(kOrbPlaces);
  if (phase == 1) return endPhaseAfter(0);
  halt();
  gathered_ = 0;
  playSkillSfx(5230);
  float due = -chanted();
  for (const Point place : kOrbPlaces) {
    const float delay = std::max(0.f, due);
    due += kEach;
    const bool wasThere = due <= 0;
    if (!wasThere) strike(52301, {.sound = kSilent, .ahead = place, .delay = delay});
    if (auto* orb = strike(kOrb, {.sound = kSilent, .ahead = place, .delay = wasThere ? 0 : delay + kFlash}))
      addControllableObj(orb);
  }
  scheduleObjSelector(&QZKitty::placeOrbs, kMoveInterval);
  chant(kChant);
}

/// Keeps the orbs behind the hero, also when it turns. After chanting they gather.
void QZKitty::placeOrbs(float seconds) {
  constexpr float kGathering = .2f;
  if (!controllableObjByID(kOrb)) return unscheduleObjSelector(&QZKitty::placeOrbs);
  if (getCurrSkillID() != 5230) gathered_ = std::min(1.f, gathered_ + seconds / kGathering);
  const Point* own = kOrbPlaces;
  for (const auto& orb : getControllableObjs()) {
    if (orb->getData()->id != kOrb || own == std::end(kOrbPlaces)) continue;
    const Point place = *own + (kOrbPlaces[0] - *own) * gathered_;
    ++own;
    orb->setPosition(getObjCenter() + Point{forward(place.x), place.y});
  }
}

/// Fires at the farthest boss, or else at the farthest enemy: one orb flies straight, the others in curves above and
/// below.
void QZKitty::fireOrbs(int) {
  constexpr float kAhead = 400, kBend = 80, kMore = 20;
  halt();
  while (QZMovableObj* orb = controllableObjByID(kOrb)) removeControllableObject(orb);
  auto* fight = QZGameSceneProtocol::running();
  const QZGameObj* target = fight ? fight->seekFarthestTarget(getPosition(), foesToSeek(), {}) : nullptr;
  const Point from = getObjCenter() + Point{forward(kOrbPlaces[0].x), kOrbPlaces[0].y};
  const Point aim = target ? target->getObjCenter() : getObjCenter() + Point{forward(kAhead), 0};
  const Point way = aim - from, aside = Point{-way.y, way.x}.normalized() * (kBend + kMore * chance());
  playSkillSfx(52300);
  for (const float side : {1.f, 0.f, -1.f})
    strike(52303,
           {.sound = kSilent, .from = from, .to = aim, .curve = from + way * .25f + aside * side, .stays = true});
  endPhaseAfter(0);
}

// --- Stance

/// During the stance, hits do less damage and don't interrupt the hero.
void QZKitty::takeStance(int phase) {
  if (phase == 0) {
    halt();
    strike(5241, {5240});
    return chant(1);
  }
  purgeInterruptableBulletPool(true);
  strike(5244, {.stays = true});
  give(kStance);
  give(kFirmStance);
  endPhaseAfter(.7f);
}

/// Attacks out of the stance. Enemies that are hit take further damage.
void QZKitty::strikeFromStance(int) {
  halt();
  setSuperArmorEnabled(true, 52400);
  followUps_ = 0;
  strike(5247, {.stays = true});
  endPhaseAfter(1);
}

// --- Hits, and the end of a skill

void QZKitty::skillBulletHitTarget(QZRoleBullet& bullet, QZGameObj& target) {
  constexpr int kAtMost = 5;
  switch (bullet.getData()->id) {
    case 5101:
    case 5102:
    case 5103:
      return void(strike(5104, {.sound = kSilent, .from = bullet.getPosition(), .stays = true}));
    case 5247:
      if (followUps_++ < kAtMost) strike(5246, {.sound = kSilent, .from = target.getObjCenter(), .stays = true});
  }
}

void QZKitty::skillEnded(unsigned skill, bool interrupted) {
  if (skill == 5220) setGravityEffectEnabled(true);  // interrupted during the jump, the hero would keep its low gravity
  if (skill != 52400 || interrupted) return;
  removeBuff(kStance, true);
  removeBuff(kFirmStance, true);
}
