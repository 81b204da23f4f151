#pragma once
#include <cstdlib>
#include <stdexcept>
#include <string>

#include "Classes/app/global_manager.h"
#include "Classes/battle/game_scene.h"
#include "engine/files/files.h"
#include "host/game.h"
#include "server/game_server.h"

/// The whole game without a screen, with a simple player in one level: the hero runs to enemies, attacks, and casts the
/// skills in its slots. Time is counted in frames, so the same seed gives the same fight.
class LevelRun {
 public:
  static constexpr float kFrame = 1.f / 30;

  /// Runs until the fight has begun.
  LevelRun(int level, const std::string& folder, long seed = 1) : game_(folder) {
    unsetenv("GAME_DATA_KEY");  // uses the key in config.json instead
    setenv("GAME_SERVER", server_.getUrl().c_str(), 1);
    setenv("GAME_UPDATES", (server_.getUrl() + "/manifest").c_str(), 1);
    setenv("GAME_LEVEL", std::to_string(level).c_str(), 1);
    files().setWritablePath(folder);
    constexpr double kMondayMorning = 1433120400;
    game_.followFrames(kMondayMorning);
    game_.launch(engine::Application::create());
    unsetenv("GAME_LEVEL");
    constexpr float kLongestWay = 60;
    for (int state = -1; game_.getState() != GameStates::STATE_BATTLE;) {
      // Each scene begins with the seed, since a level may choose its enemies while it loads.
      if (std::exchange(state, game_.getState()) != game_.getState()) srand48(seed);
      game_.runFrame(kFrame);
      if (game_.getSeconds() > kLongestWay) throw std::runtime_error("the fight doesn't begin");
    }
    srand48(seed);
  }

  /// Plays one frame. Returns false if the fight is over.
  bool fight() {
    act();
    return goOn();
  }
  /// `fight` in two parts: the player's commands, and the frame.
  void act() {
    const Ref<QZGameObj> foe = nearestFoe();
    const Point way = foe ? foe->getPosition() - getScene().getCurRole()->getPosition() : Point{1, 0};
    constexpr float kOverhead = 40, kNear = 60, kDoor = 100;
    const bool below = way.y < -kOverhead && std::abs(way.x) < kNear;
    game_.key("down", below);
    game_.key("left", !below && way.x < 0);
    game_.key("right", !below && way.x >= 0);
    const bool strikes = foe || !playsBySight_;
    const float before = std::exchange(x_, getScene().getCurRole()->getPosition().x);
    const float end = getScene().getCurGameLayer()->getLevelTotalRegion().maxX() - kDoor;
    const bool atWall = playsBySight_ && !foe && x_ == before && x_ < end;
    // At a wall the hero makes a double jump every three seconds.
    atWall ? press(3, std::fmod(seconds_, 3.f) < .2f ? 0 : .4f, "jump")
           : press(1, 0, "jump", way.y > kOverhead || below);
    press(.5f, 0, "attack", strikes);
    for (int skill = 0; skill < 4; ++skill)
      press(4, static_cast<float>(skill), "skill" + std::to_string(skill + 1), strikes);
  }
  bool goOn() {
    wait();
    seconds_ += kFrame;
    return game().isInGameScene();
  }
  void wait(float seconds = kFrame) {
    for (int frames = static_cast<int>(seconds / kFrame + .5f); frames > 0; --frames) game_.runFrame(kFrame);
  }
  /// Runs until the game is in this state, for half a minute at most. Returns whether it is.
  bool waitFor(int state) {
    constexpr int kLongest = 900;  // in frames
    for (int frames = 0; game().getState() != state && frames < kLongest; ++frames) wait();
    return game().getState() == state;
  }

  /// Limits what the player knows to the enemies on screen. If there are none, the hero runs to the right.
  void playBySight() { playsBySight_ = true; }
  /// Returns whether the enemy's centre is on screen.
  bool sees(const QZGameObj& foe) const {
    return getScene().getCurGameLayer()->cameraRegionToMapSpace().contains(foe.getObjCenter());
  }

  float getSeconds() const { return seconds_; }  ///< played by `fight` and `goOn`; `wait` doesn't count
  QZGameScene& getFight() const { return dynamic_cast<QZGameScene&>(getScene()); }
  /// Returns the scene of a level or a duel.
  FightScene& getScene() const { return dynamic_cast<FightScene&>(*QZGameSceneProtocol::running()); }
  server::GameServer& getServer() { return server_; }
  host::Game& getGame() { return game_; }

 private:
  /// Presses a control for one frame at an interval in seconds, shifted by `after`.
  void press(float interval, float after, const std::string& control, bool wanted = true) {
    const float phase = std::fmod(seconds_ + interval - after, interval);
    game_.key(control, wanted && phase < kFrame);
  }
  QZGameObj* nearestFoe() const {
    QZGameObj* nearest = nullptr;
    const Point hero = getScene().getCurRole()->getPosition();
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      getScene().forEachFoe(pool, [&](QZGameObj& foe) {
        const bool nearer = !nearest || foe.getPosition().distance(hero) < nearest->getPosition().distance(hero);
        if (!foe.isDead() && nearer && (!playsBySight_ || (sees(foe) && foe.holdsUpLevel()))) nearest = &foe;
      });
    return nearest;
  }

  server::GameServer server_;
  host::Game game_;
  float seconds_ = 0, x_ = 0;
  bool playsBySight_ = false;
};
