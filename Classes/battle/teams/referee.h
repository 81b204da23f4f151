#pragma once
#include "Classes/battle/teams/team.h"
#include "Classes/heroes/body/hero_input.h"

/// The field of a fight that a referee runs, with as few random decisions as possible.
class RefereedField final : public BattleField {
 public:
  bool avoidRandomIfPossible() const override { return true; }
};

/// Runs a team fight for the server: receives the players' commands, applies them to their heroes, and sends the state
/// of all fighters to the games, which follow it.
///   Referee referee(field, heroes);
///   referee.heard(frame);                  // from a game, as they come
///   while (!referee.isOver()) send(referee.advance());
class Referee {
 public:
  using Frames = std::vector<team::Frame>;

  Referee(BattleField& field, const Team::Heroes& who);

  void heard(const team::Frame& frame);
  /// Advances by one frame. Returns the messages for all games.
  Frames advance();

  bool isOver() const { return over_; }
  bool isWon() const;  ///< the boss is defeated
  const Team& getTeam() const { return team_; }
  uint32_t getIndex() const { return index_; }

 private:
  /// The last state that was sent for a fighter.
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
  std::array<uint8_t, team::kSeats> seats_{};  // 0: empty, 1: expected, 2: present
  std::array<HeroInput, team::kSeats> inputs_;
  std::map<uint32_t, Told> told_;  // by object number
  Frames heard_, says_;
  uint32_t index_ = 0;
  float waits_, left_;
  bool begun_ = false, over_ = false;
};
