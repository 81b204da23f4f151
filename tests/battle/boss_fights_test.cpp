// A simple player, whose hero is healed in each frame, defeats each great boss. PICTURES=FOLDER ./test BossFights saves
// a picture every half second.
#include <gtest/gtest.h>

#include <set>

#include "Classes/app/global_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "tests/battle/level_run.h"
#include "tests/battle/photographer.h"
#include "tests/folder.h"

namespace {

/// Runs to the nearest enemy that can be hurt, and attacks on the ground or in a double jump.
class Player {
 public:
  explicit Player(LevelRun& run) : run_(run) {}
  // Sets each key anew in every frame, from the distance to the nearest foe. Without a foe, `way`
  // is a made-up step to the right and the threshold is 0, so the hero runs right until one
  // appears.
  void act() {
    constexpr float kNear = 30, kReach = 70, kOverhead = 40, kRhythm = 1.2f, kSecondJump = .27f;
    const QZGameObj* foe = nearest();
    const Point way = foe ? foe->getPosition() - run_.getFight().getCurRole()->getPosition() : Point{kRhythm, 0};
    const bool below = way.y < -kOverhead;
    // Within 30 units on either side neither key is held, which keeps the hero from turning back
    // and forth.
    hold("left", way.x < (foe ? -kNear : 0));
    hold("right", way.x > (foe ? kNear : 0));
    hold("down", below);
    const float beat = std::fmod(run_.getSeconds(), kRhythm);
    // For a foe more than 40 above, jump is pressed at 0 and 0.27 of each 1.2 seconds, for example
    // at 2.4 and 2.67, which gives a double jump. For a foe below, it is pressed once while down
    // is held.
    hold("jump", (way.y > kOverhead && (isAt(beat, 0) || isAt(beat, kSecondJump))) || (below && isAt(beat, 0)));
    // The height has only an upper limit, so foes below are attacked too.
    hold("attack", foe && std::abs(way.x) < kReach && way.y < kReach && isAt(std::fmod(run_.getSeconds(), .3f), 0));
    hold("skill1", foe && isAt(std::fmod(run_.getSeconds(), 5.f), 0));
  }

 private:
  // The window is one frame long and excludes its end, so a key is down for a single frame and
  // each beat counts as a new press.
  static bool isAt(float time, float moment) { return time >= moment && time < moment + LevelRun::kFrame; }
  void hold(const char* control, bool wanted) { run_.getGame().key(control, wanted); }
  // Returns null if every foe is dead, asleep or invincible. The result is meant for the current
  // frame only, since foes come and go.
  const QZGameObj* nearest() const {
    const Point own = run_.getFight().getCurRole()->getPosition();
    const QZGameObj* best = nullptr;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run_.getFight().forEachFoe(pool, [&](const QZGameObj& foe) {
        if (foe.isDead() || foe.getSleep() || foe.getInvincibleEnabled()) return;
        if (!best || foe.getPosition().distance(own) < best->getPosition().distance(own)) best = &foe;
      });
    return best;
  }
  LevelRun& run_;
};

struct Course {
  std::set<unsigned> met;  ///< ids of the enemies met
  std::string read;        ///< files read during the fight
  bool won = false;
};

Course fight(const std::string& boss) {
  const Photographer photographer;
  const Folder folder;
  // Read while the run is set up, and removed right after so that later fights don't inherit the
  // boss.
  setenv("GAME_FOE", boss.c_str(), 1);
  LevelRun run(700001, folder.folder);
  unsetenv("GAME_FOE");
  Player player(run);
  // Keeps the fight alive after the game has moved on to another scene, since the loop still asks
  // it for foes after the last frame.
  const Ref<QZGameScene> scene(&run.getFight());
  run.wait();  // the first frame of the fight
  Course course;
  // Set after the first frame, so that only files read during the fight count. It refers to
  // `course` and must be removed before this function returns.
  files().setWatcher([&](std::string_view file) { (course.read += file) += ' '; });
  constexpr float kTooLong = 300, kPicturesASecond = 2;
  int pictures = 0;
  for (bool goesOn = true; goesOn && run.getSeconds() < kTooLong;) {
    const Ref<QZGameObj> hero = scene->getCurRole();
    hero->setHP(hero->getSumHPBase());
    player.act();
    const bool wanted = !course.met.empty() && run.getSeconds() * kPicturesASecond > static_cast<float>(pictures);
    photographer.watch(wanted);
    goesOn = run.goOn();
    // Counting from 1000 keeps four digits, so the names sort by time.
    if (wanted) photographer.keep(boss + "-" + std::to_string(1000 + pictures++));
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      scene->forEachFoe(pool, [&](const QZGameObj& foe) { course.met.insert(foe.getData()->id); });
  }
  files().setWatcher(nullptr);
  constexpr float kTransition = 1.5f;
  // The result is read only after the change of scenes.
  run.wait(kTransition);
  const auto* result = game().getGameResultInfo();
  course.won = result && result->won;
  return course;
}

TEST(BossFightsTest, EachBossCanBeDefeated) {
  const std::pair<const char*, std::set<unsigned>> bosses[] = {
      {"426", {426, 445}}, {"427", {427, 446, 447, 448, 449, 450, 451}}, {"430", {430}}};
  for (const auto& [boss, company] : bosses) {
    SCOPED_TRACE(boss);
    const Course course = fight(boss);
    EXPECT_TRUE(course.won);
    // `includes` needs sorted ranges, which sets provide. Further enemies are allowed, but each
    // one listed must have been met.
    EXPECT_TRUE(std::includes(course.met.begin(), course.met.end(), company.begin(), company.end()));
    // Whatever the fight needs has to be loaded before it begins.
    EXPECT_EQ(course.read, "");
  }
}

}  // namespace
