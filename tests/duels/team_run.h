/*
 * Records a fight on the referee's side and replays it to the games of single players.
 * TeamRun::lead() feeds the referee random wishes and keeps the messages of each frame; a test
 * hands these to FollowingGame through fight.heard() and moves it on with goOn(). Both sides
 * prepare their field with enter() and take the same heroes, so differences come from the messages
 * alone. The run's number selects the heroes and seeds the wishes, so that a fight can be
 * repeated.
 */
#pragma once
#include <random>

#include "Classes/battle/teams/referee.h"
#include "Classes/battle/teams/team_fight.h"
#include "tests/duels/ring.h"

/// Team fights without a screen or a server: first the referee runs a fight with four random players, then the game of
/// each player follows the recorded messages.
struct TeamRun {
  struct FollowedField : Followed<BattleField> {
    bool isTelling() const override { return fight && fight->isTelling(); }
    // Not owned. Null until FollowingGame has built its fight; until then the field isn't telling.
    const TeamFight* fight = nullptr;
  };
  struct Moment {
    Referee::Frames told;
    float bossHP = 0;  ///< the boss's HP in these messages; 0: none sent, or defeated
  };

  explicit TeamRun(int number, float camera = 400) : number_(number), camera_(camera) {}

  Team::Heroes heroes() const {
    Team::Heroes all;
    for (size_t seat = 0; seat < all.size(); ++seat) {
      // Run 3 gets the persons 3, 5, 7 and 9. Within a run, all four differ.
      Json::Value who = Ring::person(number_ % 5 + 2 * static_cast<int>(seat));
      who["rolelv"] = 60;
      all[seat] = Rival::read(who).desc;
    }
    return all;
  }

  void enter(BattleField& field) const {
    field.setGameLayer(QZGameLayer::createFlat(800));
    field.getCurGameLayer()->setCameraPosition({camera_, 0}, 0);
  }

  /// `after` is called with the team after each frame.
  std::vector<Moment> lead(int absent = -1, const std::function<void(const Team&)>& after = {}) {
    std::vector<Moment> course;
    RefereedField field;
    enter(field);
    Referee referee(field, heroes());
    std::mt19937 thumbs(static_cast<unsigned>(number_));
    for (uint32_t seat = 0; seat < team::kSeats; ++seat)
      if (static_cast<int>(seat) != absent) referee.heard({.kind = team::Frame::ENTERED, .object = seat});
    while (!referee.isOver()) {
      const uint32_t index = referee.getIndex();
      if (index % 3 == 0) referee.heard(wish(thumbs, referee.getTeam()));
      const Referee::Frames told = referee.advance();
      endFrame();
      // Skips `after` and the recording, too, so that the course has exactly one entry for each
      // frame the referee has moved on.
      if (referee.getIndex() == index) continue;  // the referee waits for a player
      if (after) after(referee.getTeam());
      course.push_back({told});
      for (const team::Frame& frame : told)
        if (frame.object == team::Frame::FOE && frame.kind != team::Frame::COMES) course.back().bossHP = frame.hp;
    }
    isWon = referee.isWon();
    field.clear();
    return course;
  }

  team::Frame wish(std::mt19937& thumbs, const Team& team) const {
    const uint32_t seat = thumbs() % team::kSeats;
    team::Frame frame{.kind = team::Frame::WANTS, .object = team::Frame::HERO + seat};
    const QZRoleObj* hero = team.getHero(static_cast<int>(seat));
    const QZGameObj* boss = team.find(team::Frame::FOE);
    // Without a hero on that seat, or without the boss, the wish goes out with no event set.
    if (!hero || !boss) return frame;
    const auto& skills = hero->getRoleInfoDesc()->getInitiativeSkillList();
    // One in eight each for a jump, a run towards the boss, letting go and a skill. The other half
    // are attacks, as is the skill's share if the hero has none.
    const unsigned what = thumbs() % 8;
    const bool right = hero->getPosition().x < boss->getPosition().x;
    frame.event = what == 0                      ? JOYSTICK_JUMP
                  : what == 1                    ? right ? JOYSTICK_RUN_RIGHT : JOYSTICK_RUN_LEFT
                  : what == 2                    ? JOYSTICK_LET_GO
                  : what == 3 && !skills.empty() ? JOYSTICK_SKILL + 1
                                                 : JOYSTICK_ATTACK;
    if (what == 3 && !skills.empty()) frame.skill = static_cast<uint32_t>(skills[thumbs() % skills.size()].first);
    return frame;
  }

  bool isWon = false;

 private:
  const int number_;
  const float camera_;
};

/// The game of one player.
struct FollowingGame {
  FollowingGame(const TeamRun& run, int seat)
      : fight((run.enter(field), field), run.heroes(), seat,
              [this](const team::Frame& frame) { said.push_back(frame); }) {
    field.fight = &fight;
    fight.enter();
  }
  // Clears the field while `fight`, which the field asks in isTelling(), still exists.
  ~FollowingGame() { field.clear(), endFrame(); }

  void goOn() {
    // If the fight has no frames to take, the field stands still: this is how a game waits.
    if (fight.takeFrames()) field.advance(Ring::kFrame), fight.wentOn();
    endFrame();
  }
  float bossHP() const {
    const QZGameObj* boss = fight.getTeam().find(team::Frame::FOE);
    return boss ? boss->getHP() : 0;
  }

  std::vector<team::Frame> said;
  TeamRun::FollowedField field;
  TeamFight fight;
};
