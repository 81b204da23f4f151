/*
 * Shows an animated figure beside the hero that attacks with close bullets. Scheduled methods
 * drive it as a small state machine: it appears, rests while looking for enemies, plays a combo
 * hit by hit, and rests again. A separate tick keeps it at the hero's position and counts its age.
 * It leaves when its time is up, the hero stops fighting or it has done its share of combos, and
 * the hyper skill ends after the leaving animation.
 */
#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"

namespace {

struct GuardianKind {
  unsigned figure;
  const char* appears;
  const char* rests;
  const char* leaves;
  unsigned arrival;  ///< bullet that hits enemies where it appears
  float seconds;     ///< seconds until it disappears
  // One step of the combo: a single pose that can launch several bullets at once.
  struct Hit {
    const char* pose;
    std::vector<unsigned> blows;
  };
  std::vector<Hit> combo;
};

/// A spirit that stands with the hero and turns with it. It hits nearby enemies, one hit after the other, as long as
/// there are any.
class Guardian final : public HyperSkill {
 public:
  explicit Guardian(GuardianKind kind) : kind_(std::move(kind)) {}

 private:
  // `FIRST_HIT` must stay last, because the hits of a combo use the keys from there on: 3, 4 and 5
  // for three hits.
  enum { APPEARS, RESTS, LEAVES, FIRST_HIT };
  static constexpr float kAppearing = .5f, kHit = 1, kLeaving = 1;
  static constexpr int kCombos = 5;

  void begin() override {
    if (QZGameLayer* layer = wearer()->getGameLayer()) addSpriteToMap(layer, wearer()->getPosition());
    // Called directly as well, so that the figure has its place and direction before the first
    // tick.
    accompanySchedule(0);
    scheduleObjSelector(&Guardian::accompanySchedule, 0);
    scheduleObjSelectorOnce(&Guardian::rest, kAppearing);
    strike(kind_.arrival);
  }

  void accompanySchedule(float seconds) {
    // Once it leaves, the age is no longer checked, so `leave` isn't started again on each tick.
    // The figure still follows the hero during its last second.
    if (!leaves_ && ((age_ += seconds) >= kind_.seconds || !wearerFights())) return leave();
    if (!wearerFights()) return;
    setPosition(wearer()->getPosition());
    setScaleX(wearer()->getOrientation() ? -1 : 1);
  }

  void rest(float) {
    switchAnimation(RESTS);
    scheduleObjSelector(&Guardian::seekTarget, 0);
  }

  void seekTarget(float) {
    // Tested before looking for enemies, so it leaves after the fifth combo even if some are near.
    if (combos_ >= kCombos) return leave();
    if (!isFoeNear()) return;
    // The search stops during a combo; `rest` starts it again.
    unscheduleObjSelector(&Guardian::seekTarget);
    ++combos_;
    hit_ = 0;
    // The first hit comes at once, as the schedule waits a full interval before its first call.
    hit(0);
    scheduleObjSelector(&Guardian::hit, kHit);
  }

  /// Starts the next hit. After the last one, or if no enemy is near, it pauses.
  void hit(float seconds) {
    // The first hit needs no search, since `seekTarget` has just found an enemy. With three hits,
    // they start after 0, 1 and 2 seconds, and the call after 3 seconds goes back to resting.
    const bool isFirst = hit_ == 0;
    if (hit_ == kind_.combo.size() || (!isFirst && !isFoeNear())) {
      unscheduleObjSelector(&Guardian::hit);
      return rest(seconds);
    }
    switchAnimation(FIRST_HIT + static_cast<int>(hit_), true);
    for (const unsigned blow : kind_.combo[hit_++].blows) strike(blow);
  }

  bool isFoeNear() const {
    constexpr float kNear = 200;
    auto* fight = QZGameSceneProtocol::running();
    return fight && wearerFights() &&
           !fight->seekTargetInRegion(wearer()->getObjCenter(), kNear, wearer()->foesToSeek()).empty();
  }

  void strike(unsigned blow) const {
    if (!wearerFights()) return;
    if (auto* bullet = load<QZEnemyBulletClose>(blow, attackValue())) bullet->launch();
  }

  void leave() {
    leaves_ = true;
    // Stops whatever could replace the leaving animation. That includes `rest`, which is still
    // pending if the hero stops fighting while the figure appears.
    for (const auto tick : {&Guardian::seekTarget, &Guardian::hit, &Guardian::rest}) unscheduleObjSelector(tick);
    switchAnimation(LEAVES);
    scheduleObjSelectorOnce(&Guardian::gone, kLeaving);
  }
  void gone(float) { end(); }

  void preload(Samples& samples) override { samples.emplace_back(this); }
  std::string getSkeletonDataFileRelativePath() const override {
    return "skeleton/" + std::to_string(kind_.figure) + ".json";
  }
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override {
    QZSkeletonAnimation::KeyMap poses{
        {APPEARS, {kind_.appears}}, {RESTS, {.name = kind_.rests, .loop = true}}, {LEAVES, {kind_.leaves}}};
    // Numbers the hits in the order of the combo, as `hit` expects.
    int key = FIRST_HIT;
    for (const auto& hit : kind_.combo) poses[key++] = {hit.pose};
    return poses;
  }
  int zOrderForMapSpriteAdding() const override { return 599; }  // behind the hero

  GuardianKind kind_;
  float age_ = 0;
  int combos_ = 0;
  size_t hit_ = 0;
  bool leaves_ = false;
};

const HyperSkillClass<Guardian> suit809060{809060, GuardianKind{.figure = 809060,
                                                                .appears = "xznh2001",
                                                                .rests = "xznh2002",
                                                                .leaves = "xznh2005",
                                                                .arrival = 809063,
                                                                .seconds = 5,
                                                                .combo = {{"xznh2003", {809061, 809062}}}}},
    suit809070{809070, GuardianKind{.figure = 809070,
                                    .appears = "xznh1020",
                                    .rests = "xznh1010",
                                    .leaves = "xznh1060",
                                    .arrival = 809074,
                                    .seconds = 10,
                                    .combo = {{"xznh1030", {809071}}, {"xznh1040", {809072}}, {"xznh1050", {809073}}}}};

}  // namespace
