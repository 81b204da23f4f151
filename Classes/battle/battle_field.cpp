/*
 * Runs a fight on its own scheduler, so that fighters, animations and deadlines share one clock.
 * The layer has to be set before fighters are placed, since `join` puts each of them on it and
 * makes this object their delegate. Each call of `advance` first sorts the foes that can be hit,
 * then runs the scheduler, and only then applies the pool changes and removes the dead. Attacks
 * come back through `handleCollision`, which tests them against the sorted foes or the player's
 * side. Target searches walk the pools instead and keep the fighter with the smallest rank.
 */
#include "Classes/battle/battle_field.h"

#include <algorithm>
#include <cmath>

#include "Classes/heroes/body/role_factory.h"
#include "Classes/world/bullets/bullet_obj.h"

namespace {
// As a rank, infinity leaves a fighter out, because `pick` only accepts ranks strictly below its
// initial infinity.
constexpr float kNever = INFINITY;
constexpr GAME_ELEMENT_POOL_TYPE kFoePools[] = {POOL_ENEMIES, POOL_BOSSES};

// Null for an element that isn't a fighter, so callers have to check the result.
QZGameObj* asFighter(const Ref<QZMovableObj>& element) { return dynamic_cast<QZGameObj*>(element.get()); }
bool canBeHit(const QZGameObj& fighter) { return QZGameObj::isFightable(&fighter); }
}  // namespace

BattleField::BattleField() : scheduler_(make<Scheduler>()), actionManager_(make<ActionManager>()) {
  // Actions hang on the fight's scheduler, so they stand still between calls of `advance` and get
  // the same shortened frames as the fighters.
  scheduler_->schedule(actionManager_.get(), &ActionManager::update, {.priority = Scheduler::kFirst});
  constexpr size_t kCrowd = 64;
  line_.reserve(kCrowd);
}

BattleField::~BattleField() { clear(); }

QZRoleObj* BattleField::getRole() const { return role_; }
QZRoleObj* BattleField::getCurRole() const { return replacement_ ? replacement_ : role_; }

void BattleField::setGameLayer(QZGameLayer* layer) {
  layer_ = layer;
  // Many attacks end with their animation, so animations must also run without a screen.
  if (layer && !layer->getParent()) layer->onEnter();
}

// --- Fighters

void BattleField::join(QZGameObj& fighter, Point position) {
  // The fighter gets the fight's clock and delegates before it appears on the map and wakes, so
  // nothing it starts from then on runs on another clock.
  fighter.setScheduler(scheduler_);
  fighter.setActionManager(actionManager_);
  fighter.setDelegate(this);
  fighter.setCollisionDelegate(this);
  fighter.addSpriteToMap(layer_, position);
  fighter.awake();
}

void BattleField::setRole(QZRoleObj* hero, Point position) {
  role_ = hero;
  if (hero) join(*hero, position);
}

// Needs a current hero, which may be the replacement.
void BattleField::placeCurRole(Point position) { join(*getCurRole(), position); }

// A side is a pair of groups: the fighter's own and the one it attacks. They have to change
// together, or the fighter would attack its own side.
void BattleField::takeSide(QZGameObj& fighter, int group) {
  fighter.setGroupIndex(group);
  fighter.setGroupIndexOfTarget(group == QZGameObj::FOE_GROUP ? QZGameObj::PLAYER_GROUP : QZGameObj::FOE_GROUP);
}

void BattleField::placePet(QZGameObj* pet, Point position) {
  // `last` keeps the former pet alive until its cleanup is over, although `pet_` already names the
  // new one. A new pet needs a current hero, from whom it takes its region, master and
  // orientation.
  const Ref<QZGameObj> last = std::exchange(pet_, pet);
  if (last) last->cleanup();
  if (!pet) return;
  takeSide(*pet, QZGameObj::PLAYER_GROUP);
  pet->setLimitationRegion(getCurRole()->getLimitationRegion());
  join(*pet, position);
  pet->setMaster(getCurRole());
  pet->setOrientation(getCurRole()->getOrientation());
}

void BattleField::placeFriend(QZGameObj* fighter, Point position) {
  takeSide(*fighter, QZGameObj::PLAYER_GROUP);
  join(*fighter, position);
  pools_.addElementToPool(POOL_PLAYER_SIDE_STATIC, fighter, true);
}

void BattleField::placeEnemy(QZGameObj* enemy, Point position, bool isBoss) {
  takeSide(*enemy, QZGameObj::FOE_GROUP);
  if (QZRoleObj* hero = getCurRole()) enemy->setTargetOfHatred(hero);
  join(*enemy, position);
  pools_.addElementToPool(isBoss ? POOL_BOSSES : POOL_ENEMIES, enemy, true);
}

void BattleField::newEnemyEmitted(QZGameObj* enemy, bool isMain) {
  const QZRoleObj* hero = getCurRole();
  if (hero) enemy->setLimitationRegion(hero->getLimitationRegion());
  const Rect view = layer_->cameraRegionToMapSpace();
  // An enemy without a position enters at the right edge of the view, level with the hero. With a
  // view that ends at x = 960 and a hero at y = 120, that is (960, 120). Without a hero, it enters
  // at the lower edge's height.
  const Point edge{view.maxX(), hero ? hero->getPosition().y : view.minY()};
  placeEnemy(enemy, enemy->hasPosition() ? enemy->getPosition() : edge, isMain);
}

void BattleField::objIsDead(QZGameObj* fighter) {
  // Observers are still being notified. The pool keeps the fighter alive until the end of the frame.
  pools_.addElementToPool(POOL_GRAVEYARD, fighter, false);
}

void BattleField::buryDead() {
  // A copy, because the loop also removes fighters from the graveyard itself. The pool a fighter
  // belonged to isn't recorded, so it is removed from all that may hold it.
  const QZGameElementPoolCluster::Pool dead = pools_.getStagedPoolByType(POOL_GRAVEYARD);
  for (const auto& fighter : dead)
    for (const auto pool : {POOL_PLAYER_SIDE_STATIC, POOL_ENEMIES, POOL_BOSSES, POOL_ENDLESS_ENEMIES, POOL_GRAVEYARD})
      pools_.removeElementFromPool(pool, fighter, false);
}

// --- Replacement heroes

bool BattleField::switchToReplacementRole(unsigned heroId) {
  if (!role_ || replacement_) return false;
  const Ref<QZRoleObj> other =
      createRoleInShapeOf(static_cast<int>(heroId), &role_->getHero(), scheduler_, actionManager_);
  if (!other || !other->getIfUseSkeletonAnimation()) return false;  // the hero has no picture
  // Set before `relieve`, so that `getCurRole` already returns the new hero when `curRoleChanged`
  // is called.
  replacement_ = other;
  relieve(*role_, *other);
  return true;
}

void BattleField::switchToNormalRole() {
  // Cancels a pending return, too. Otherwise an old deadline would send the next replacement hero
  // away at once.
  normalRoleAt_ = INFINITY;
  const Ref<QZRoleObj> gone = std::exchange(replacement_, nullptr);
  if (!gone) return;
  relieve(*gone, *role_);
  // Only after `relieve`, which still reads the position, HP and energy of the leaving hero.
  gone->cleanup();
}

/// Takes `gone` off the map. `successor` gets its position, HP, MP and hyper energy.
void BattleField::relieve(QZRoleObj& gone, QZRoleObj& successor) {
  // Ends the skill and the current state while the hero is still on the map. The hero then only
  // sleeps and isn't cleaned up here, because the normal hero has to come back later.
  gone.interruptAnySkillCastingForcibly();
  gone.setState(QZGameObj::IDLE, true);
  gone.removeSpriteFromMap(false);
  gone.sleep();
  successor.setLimitationRegion(gone.getLimitationRegion());
  join(successor, gone.getPosition());
  successor.setOrientation(gone.getOrientation());
  successor.copyHPAndMPValueFromRole(gone);
  successor.increaseHyperEnergy(gone.getHyperEnergy());
  if (pet_) pet_->setMaster(&successor);
  curRoleChanged();
}

// --- Time

void BattleField::advance(float seconds) {
  // After a frame of 0.5 seconds, the fight advances by 0.1: it slows down instead of jumping.
  // `time_` counts the shortened frames, so all deadlines of the fight are in this time.
  constexpr float kLongest = .1f;
  seconds = std::min(seconds, kLongest);
  time_ += seconds;
  // Must precede the scheduler, whose objects may report hits. A foe that is missing from the list
  // now can't be hit before the next frame.
  lineUp();
  scheduler_->advance(seconds);
  pools_.applyChanges();
  buryDead();
  // A defeated hero must stay on the map for the revival.
  if (time_ >= normalRoleAt_ && !getCurRole()->isDead()) switchToNormalRole();
}

void BattleField::clear() {
  // Also ends the loop in `hitFoes` if a hit has led here.
  line_.clear();
  // The pools are cleared last, since effects may add objects when they end.
  for (const Ref<QZGameObj>& fighter :
       {Ref<QZGameObj>(std::exchange(replacement_, nullptr)), Ref<QZGameObj>(role_), pet_})
    if (fighter) fighter->cleanup();
  // `role_` and `pet_` are still set here, so effects that end now can still ask for them.
  pools_.releaseAllPools();
  role_ = nullptr;
  pet_ = nullptr;
  if (layer_ && !layer_->getParent()) layer_->onExit();
  // This also cancels the update of the action manager, so no action runs afterwards.
  scheduler_->cancelAll();
}

// --- Hits

void BattleField::lineUp() {
  line_.clear();
  widest_ = 0;
  for (const auto pool : kFoePools)
    for (const auto& element : pools_.getStagedPoolByType(pool))
      if (QZGameObj* foe = asFighter(element); foe && canBeHit(*foe)) {
        const Rect& box = foe->getAABB();
        line_.push_back({box.minX(), line_.size(), foe});
        // The list is sorted by left edges only. The greatest width tells how far to the left of
        // an attack a foe may start and still reach it.
        widest_ = std::max(widest_, box.size.width);
      }
  std::sort(line_.begin(), line_.end(), [](const Standing& a, const Standing& b) {
    // `std::sort` may swap equal elements, so the number has to settle equal left edges.
    return a.left != b.left ? a.left < b.left : a.number < b.number;
  });
}

// The group of an attack names the side that it hits, not the side that it comes from.
void BattleField::handleCollision(QZCollision::CollisionObject* object) {
  object->getGroupIndex() == QZGameObj::FOE_GROUP ? hitFoes(*object) : hitPlayerSide(*object);
}

void BattleField::hitFoes(QZCollision::CollisionObject& object) {
  // distance that a fighter may have moved since the list was built, at the start of the frame
  constexpr float kMovedSince = 40;
  const Rect box = object.getAABB();
  // With a box from 300 to 340 and a widest foe of 80, the search starts at 300 - 80 - 40 = 180
  // and ends at 340 + 40 = 380. A foe at 170 reaches 250 at most, or 290 after moving, and so
  // can't touch the box.
  const auto first = std::lower_bound(line_.begin(), line_.end(), box.minX() - widest_ - kMovedSince,
                                      [](const Standing& one, float x) { return one.left < x; });
  const auto* bullet = dynamic_cast<const QZBulletObj*>(&object);
  // read before the hit, which may end the bullet and clear its fighter
  const QZGameObj* fighter = bullet ? bullet->getFighter() : nullptr;
  // whether the pet attacks, or a copy of it
  const bool isPets = pet_ && fighter && (fighter == pet_ || fighter->getMaster() == pet_);
  int hits = 0;
  // A hit may end the whole fight, which clears the list.
  for (size_t i = static_cast<size_t>(first - line_.begin());
       i < line_.size() && line_[i].left <= box.maxX() + kMovedSince; ++i) {
    // An own reference, since the hit may clear the list and with it the entry.
    const Ref<QZGameObj> foe = line_[i].fighter;
    // Checked again, because an earlier hit in this frame may have changed the foe since the list
    // was built.
    if (!canBeHit(*foe) || !object.collideWith(*foe)) continue;
    const float hp = foe->getHP();
    object.hasCollidedWith(*foe);
    // Only a foe that has lost HP counts for the combo. A hit without damage adds nothing.
    hits += foe->getHP() < hp;
  }
  if (hits && !isPets) updateComboCounts(getCurRole(), hits);
}

void BattleField::hitPlayerSide(QZCollision::CollisionObject& object) {
  const auto meet = [&](const Ref<QZGameObj>& fighter) {
    if (!fighter || !canBeHit(*fighter)) return;
    // Here the object also learns of misses, unlike in `hitFoes`. A fighter that can't be hit
    // causes neither call.
    object.collideWith(*fighter) ? void(object.hasCollidedWith(*fighter)) : object.hasNotCollidedWith(*fighter);
  };
  meet(getCurRole());
  meet(pet_);
  const auto& others = pools_.getStagedPoolByType(POOL_PLAYER_SIDE_STATIC);
  // Reads the size again on each pass and uses no iterators, as a hit may change the pool.
  for (size_t i = 0; i < others.size(); ++i) meet(asFighter(others[i]));
}

// --- Finding targets

template <class See>
void BattleField::forEachTarget(int condition, const Targets* excluded, See see) const {
  const auto consider = [&](QZGameObj* fighter) {
    // The dead are only left out if the condition contains `ALIVE`; sleeping fighters are left out
    // in any case.
    if (!fighter || fighter->getSleep() || fighter->getCanNotHatred() || (condition & ALIVE && fighter->isDead()))
      return;
    if (!excluded || std::find(excluded->begin(), excluded->end(), fighter) == excluded->end()) see(*fighter);
  };
  const auto pool = [&](GAME_ELEMENT_POOL_TYPE type) {
    for (const auto& element : pools_.getStagedPoolByType(type)) consider(asFighter(element));
  };
  if (condition & ENEMIES) pool(POOL_ENEMIES);
  if (condition & BOSSES) pool(POOL_BOSSES);
  if (!(condition & PLAYER_SIDE)) return;
  consider(getCurRole());
  consider(pet_);
  pool(POOL_PLAYER_SIDE_STATIC);
}

template <class Rank>
QZGameObj* BattleField::pick(int condition, const Targets* excluded, Rank rank) const {
  QZGameObj* best = nullptr;
  float smallest = kNever;
  forEachTarget(condition, excluded, [&](QZGameObj& fighter) {
    // The sneering fighter wins even outside the area or radius, because its rank isn't computed
    // at all. It must still match the condition and not be excluded.
    const float own = &fighter == sneer_ && time_ < sneerUntil_ ? -kNever : rank(fighter);
    // With equal ranks, the first one stays: enemies come before bosses, then the hero, the pet
    // and the allies.
    if (own < smallest) smallest = own, best = &fighter;
  });
  return best;
}

QZGameObj* BattleField::scanTargets(const Rect& area, int condition, const Targets* excluded) {
  // The condition packs two things: the lowest four bits choose the side to measure from, the next
  // four choose top or bottom, and the bits from `SCAN_SHIFT` on select the targets.
  const float x = (condition & 0xf) == FROM_RIGHT ? area.maxX() : area.minX();
  const float y = (condition & 0xf0) == FROM_TOP ? area.maxY() : area.minY();
  constexpr float kTie = 1e-4f;  // the height only decides if the distances are equal
  return pick(condition >> SCAN_SHIFT, excluded, [&](const QZGameObj& fighter) {
    const Point center = fighter.getObjCenter();
    // Of two fighters 50 away from the side, one 200 and one 100 off in height, the ranks are
    // 50.02 and 50.01, so the second wins.
    return area.contains(center) ? std::abs(center.x - x) + std::abs(center.y - y) * kTie : kNever;
  });
}

QZGameObj* BattleField::seekNearestTarget(Point from, int condition, const Targets* excluded) {
  return seekNearestTarget(from, kNever, condition, excluded);
}

QZGameObj* BattleField::seekNearestTarget(Point from, float radius, int condition, const Targets* excluded) {
  return pick(condition, excluded, [&](const QZGameObj& fighter) {
    // Measures to the position, whereas `seekTargetInRegion` measures to the center, so the same
    // radius may give different fighters.
    const float distance = fighter.getPosition().distance(from);
    return distance <= radius ? distance : kNever;
  });
}

QZGameObj* BattleField::seekFarthestTarget(Point from, int condition, const Rect& area, const Targets* excluded) {
  // The groups are strictly ordered: a boss close by is preferred to an enemy far away.
  for (const int group : {BOSSES, ENEMIES, PLAYER_SIDE}) {
    if (!(condition & group)) continue;
    QZGameObj* found = pick(group | (condition & ALIVE), excluded, [&](const QZGameObj& fighter) {
      // An area of size zero means the whole map.
      const bool inside = area.size == Size{} || area.contains(fighter.getObjCenter());
      // Negative, since `pick` looks for the smallest rank: -300 beats -100.
      return inside ? -fighter.getPosition().distance(from) : kNever;
    });
    if (found) return found;
  }
  return nullptr;
}

BattleField::Targets BattleField::seekTargetInRegion(Point center, float radius, int condition) {
  Targets found;
  // Keeps the order of the groups, not of the distances, and gives a sneering fighter no
  // preference.
  forEachTarget(condition, nullptr, [&](QZGameObj& fighter) {
    if (fighter.getObjCenter().distance(center) <= radius) found.emplace_back(&fighter);
  });
  return found;
}

QZBulletObj* BattleField::queryThreateningBullets(const QZCollision::CollisionObject& box,
                                                  const std::function<bool(const QZBulletObj&)>& counts) {
  for (const auto& element : pools_.getStagedPoolByType(POOL_BULLETS)) {
    // Unchecked cast: this pool must hold nothing but bullets.
    auto* bullet = static_cast<QZBulletObj*>(element.get());
    // Equal groups mean that the bullet is aimed at the side of `box`. The result is the first
    // match in the pool, not the nearest one.
    if (bullet->getState() == QZBulletObj::LAUNCHED && bullet->getGroupIndex() == box.getGroupIndex() &&
        bullet->collideWith(box) && counts(*bullet))
      return bullet;
  }
  return nullptr;
}

void BattleField::setSneer(QZGameObj* fighter) {
  constexpr float kLasting = 5;
  sneer_ = fighter;
  // A sneer at 12 seconds works until just before 17. Another one replaces it, and null ends it.
  sneerUntil_ = time_ + kLasting;
}
