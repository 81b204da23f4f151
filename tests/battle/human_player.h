#pragma once
#include <array>
#include <deque>

#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag.h"
#include "tests/battle/level_run.h"

/// The position of an enemy relative to the hero, as far as the controls depend on it.
struct Bearing {
  Bearing() = default;
  Bearing(const QZRoleObj& hero, Point way) {
    constexpr float kReach = 60, kOverhead = 40, kNear = 70;
    isClose = std::abs(way.x) < kReach;
    isBehind = isClose && (way.x > 0) != (hero.getOrientation() != 0);
    isBelow = way.y < -kOverhead && std::abs(way.x) < kNear;
    isAbove = way.y > kOverhead && std::abs(way.x) < 2 * kNear;
  }
  bool isClose = false, isBehind = false, isBelow = false, isAbove = false;
};

/// Plays a level like a person: sees only what is on screen, and reacts with a delay. It attacks and casts at human
/// speed, and jumps if an enemy is above it or if it is stuck. It picks up loot on its way, and turns back where it
/// can't go on, but doesn't solve riddles.
class HumanPlayer {
 public:
  struct Habits {
    float reaction, strikes, casts;  ///< in seconds: delay of reactions, and intervals of attacks and skills
  };
  static constexpr Habits kCasual{.35f, .3f, 2.5f}, kPractised{.2f, .25f, 1};

  HumanPlayer(LevelRun& run, const Habits& habits) : run_(run), habits_(habits) {}

  /// Plays one frame. Returns false if the fight is over.
  bool fight() {
    look();
    act();
    const bool goesOn = run_.goOn();
    release();
    if (goesOn) measure();
    return goesOn && !fallen_;
  }

  // --- Statistics
  bool hasFallen() const { return fallen_; }
  float getLostHP() const { return lost_; }                  ///< as a share of all HP
  float getLongestSearch() const { return longestSearch_; }  ///< longest time in which living enemies were out of view
  int getHyperStates() const { return hyperStates_; }

 private:
  struct Sight {
    float when;
    Point way;  // to the chosen enemy
    bool anybody;
    float loot = 0;  // distance to loot behind the hero, if no enemy is visible
  };

  QZRoleObj& hero() const { return *run_.getScene().getCurRole(); }

  template <class See>
  void forEachRival(See see) const {
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run_.getScene().forEachFoe(pool, [&](QZGameObj& foe) {
        if (!foe.isDead() && !foe.getSleep() && foe.holdsUpLevel()) see(foe);
      });
  }

  /// Returns the distance to loot on the ground behind the hero, as a negative number. The hero reaches loot ahead
  /// anyway. 0: no loot there, or the bag is full.
  float wayToLoot() const {
    constexpr float kOnGround = 40;
    if (bag().isFull()) return 0;
    const Point own = hero().getPosition();
    const Rect picture = run_.getScene().getCurGameLayer()->cameraRegionToMapSpace();
    float way = 0;
    for (const auto& one : run_.getScene().getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT))
      if (const Point place = one->getPosition();
          picture.contains(place) && place.x < own.x && std::abs(place.y - own.y) < kOnGround)
        way = std::min(way, place.x - own.x);
    return way;
  }

  void look() {
    Sight now{run_.getSeconds(), {}, false};
    const Point own = hero().getPosition();
    bool canHurt = false;  // whether the chosen enemy can be hurt; the others come last
    forEachRival([&](const QZGameObj& foe) {
      const Point way = foe.getPosition() - own;
      const bool hurts = !foe.getInvincibleEnabled();
      if (!run_.sees(foe) || (now.anybody && hurts < canHurt)) return;
      if (now.anybody && hurts == canHurt && way.distance({}) >= now.way.distance({})) return;
      now.way = way, now.anybody = true, canHurt = hurts;
    });
    if (!now.anybody) now.loot = wayToLoot();
    sights_.push_back(now);
    while (sights_.size() > 1 && sights_[1].when <= now.when - habits_.reaction) sights_.pop_front();
  }

  void act() {
    const Sight& seen = sights_.front();
    const float x = hero().getPosition().x, time = run_.getSeconds();
    stuck_ = std::abs(x - x_) < .5f ? stuck_ + LevelRun::kFrame : 0;
    x_ = x;
    constexpr float kDoor = 100;
    const bool atDoor = x > run_.getScene().getCurGameLayer()->getLevelTotalRegion().maxX() - kDoor;
    // Close to the enemy the hero only turns round.
    const auto [close, turns, below, above] = seen.anybody ? Bearing(hero(), seen.way) : Bearing();
    run_.getGame().key("down", below);
    constexpr float kGivesUp = 4, kLooksBack = 3;
    if (!seen.anybody && !atDoor && stuck_ > kGivesUp) back_ = time + kLooksBack, stuck_ = 0;
    const bool goesBack = !seen.anybody && (seen.loot < 0 || time < back_);
    run_.getGame().key("left", goesBack || (seen.anybody && !below && seen.way.x < 0 && (!close || turns)));
    run_.getGame().key("right", !goesBack && !below && (!seen.anybody || (seen.way.x > 0 && (!close || turns))));
    constexpr float kImpatience = .5f, kBetweenJumps = .45f;
    const bool strikes = hero().getState() == QZRoleObj::ATTACKING;  // a jump would end the combo
    if ((above || below || (stuck_ > kImpatience && !close && !atDoor)) && time - jumped_ > kBetweenJumps && !strikes)
      press("jump"), jumped_ = time;
    if (!seen.anybody) return;
    if (time - struck_ > habits_.strikes && close && !turns) press("attack"), struck_ = time;
    if (time - cast_ > habits_.casts) castNext(), cast_ = time;
  }

  void castNext() {
    static const std::array<std::string, 6> kKeys{"skill1", "skill2", "skill3", "skill4", "magic", "hyper"};
    press(kKeys[next_++ % kKeys.size()]);
  }

  void press(const std::string& control) {
    run_.getGame().key(control, true);
    held_.push_back(control);
  }
  void release() {
    for (const std::string& control : std::exchange(held_, {})) run_.getGame().key(control, false);
  }

  void measure() {
    const float hp = hero().getHP(), before = std::exchange(hp_, hp);
    if (before > hp) lost_ += (before - hp) / hero().getSumHPBase();
    fallen_ |= hero().isDead();
    if (hero().getHyperEnabled() && !std::exchange(wasHyper_, true)) ++hyperStates_;
    wasHyper_ &= hero().getHyperEnabled();
    bool anybody = false, inSight = false;
    forEachRival([&](const QZGameObj& foe) { anybody = true, inSight |= run_.sees(foe); });
    search_ = anybody && !inSight ? search_ + LevelRun::kFrame : 0;
    longestSearch_ = std::max(longestSearch_, search_);
  }

  LevelRun& run_;
  const Habits habits_;
  std::deque<Sight> sights_;
  std::vector<std::string> held_;
  size_t next_ = 0;
  float x_ = 0, stuck_ = 0, struck_ = 0, cast_ = 0, jumped_ = 0, back_ = 0;
  float hp_ = 0, lost_ = 0, search_ = 0, longestSearch_ = 0;
  int hyperStates_ = 0;
  bool wasHyper_ = false, fallen_ = false;
};
