#pragma once
#include "Classes/battle/teams/team.h"
#include "Classes/heroes/body/hero_input.h"

/// Where a referee leads a fight.
class RefereedField final : public BattleField {
 public:
  bool avoidRandomIfPossible() const override { return true; }
};

/// Leads a team's fight on the server's side: it hears what the players want, lets their heroes do it, and tells all
/// games how everybody is. What it says holds.
///   Referee referee(field, heroes);
///   referee.heard(frame);                  // from a game, as they come
///   while (!referee.isOver()) send(referee.advance());
class Referee {
 public:
  using Frames = std::vector<team::Frame>;

  Referee(BattleField& field, const Team::Heroes& who);

  void heard(const team::Frame& frame);
  /// One frame. Answers what has happened in it, to be sent to everybody.
  Frames advance();

  bool isOver() const { return over_; }
  bool isWon() const;  ///< the boss has fallen
  const Team& getTeam() const { return team_; }
  uint32_t getIndex() const { return index_; }

 private:
  /// What has been told of somebody last.
  struct Told {
    int state = 0;
    unsigned skill = 0;
    Point velocity;
    float hp = 0;
  };

  bool isReady();
  void begin();
  void move(const team::Frame& wish);
  void chooseTargets();
  void tell(const QZRoleObj& hero, const Order& order);
  void lookAtAll();
  void look(const QZGameObj& fighter);
  team::Frame& describe(uint16_t kind, const QZGameObj& fighter);
  team::Frame& say(uint16_t kind, uint32_t object = 0);

  BattleField& field_;
  Team team_;
  std::array<uint8_t, team::kSeats> seats_{};  // 0 empty, 1 expected, 2 he is here
  std::array<HeroInput, team::kSeats> thumbs_;
  std::map<uint32_t, Told> told_;  // by object
  Frames heard_, says_;
  uint32_t index_ = 0;
  float waits_, left_;
  bool begun_ = false, over_ = false;
};
