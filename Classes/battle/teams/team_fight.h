#pragma once
#include <deque>

#include "Classes/battle/teams/team.h"

class QZSkilledObj;

/// A team's fight as one of the players sees it. A server lets everybody fight (`Referee`) and tells how it goes;
/// here all do as it says, and nobody is hurt by anything else. What the player wants goes to the server, and comes
/// back as what his hero does.
///   fight.heard(frame);                                          // as they come
///   if (fight.takeFrames()) field.advance(kFrame), fight.wentOn();    // once a frame
class TeamFight {
 public:
  using Send = std::function<void(const team::Frame&)>;

  TeamFight(BattleField& field, const Team::Heroes& who, int own, Send send);

  /// He stands on the stage: now it may begin.
  void enter();
  void heard(const team::Frame& frame) { heard_.push_back(frame); }
  /// Does what has been told, and catches up where the server is ahead. False: the fight rests, since it hasn't begun,
  /// is over, or the server is far behind.
  bool takeFrames();
  void wentOn();

  /// A JOYSTICK_EVENT of the player's. `skill`: what lies in that slot.
  void wants(int event, unsigned skill = 0, bool released = false);

  bool hasBegun() const { return begun_; }
  bool isOver() const { return over_; }
  float getSecondsLeft() const;
  const Team& getTeam() const { return team_; }
  void setOwnWeapon(QZMagicWeapon* weapon) { team_.setWeapon(own_, weapon); }
  uint32_t getIndex() const { return index_; }

  /// Whether somebody is just being told how he is: else nothing wounds or moves anybody.
  bool isTelling() const { return telling_; }

 private:
  void take(const team::Frame& frame);
  void begin(const team::Frame& frame);
  void follow(const team::Frame& frame, QZGameObj& who);
  static void obey(const team::Frame& frame, QZRoleObj& hero, Point place);
  static void cast(const team::Frame& frame, QZSkilledObj& foe);
  static void settle(const team::Frame& frame, QZGameObj& who);
  void setHP(QZGameObj& who, float hp);

  BattleField& field_;
  Team team_;
  const int own_;
  Send send_;
  std::deque<team::Frame> heard_;
  uint32_t index_ = 0, newest_ = 0;  // of frames: how far it has come here, and there
  float waits_;
  bool begun_ = false, over_ = false, throttled_ = false, telling_ = false;
};

/// A field on which only the server decides. `Field`: the scene's, or one without a screen.
template <class Field>
class Followed : public Field {
 public:
  bool avoidRandomIfPossible() const override { return true; }
  bool canObjHPChange(QZGameObj*, float, bool) override { return isTelling(); }
  bool objWillGetHurt(QZGameObj*) override { return isTelling(); }
  bool objWillApplyImpulse(QZGameObj*, const QZImpulse&, Point, bool, bool) override { return isTelling(); }

 protected:
  virtual bool isTelling() const = 0;
};
