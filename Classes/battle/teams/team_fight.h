#pragma once
#include <deque>

#include "Classes/battle/teams/team.h"

class QZSkilledObj;

/// A team fight on the device of one player. A server runs the fight (`Referee`) and sends its state, which the
/// fighters here follow; nothing else hurts them. The player's commands go to the server, and return as actions of the
/// hero.
///   fight.heard(frame);                                          // as they come
///   if (fight.takeFrames()) field.advance(kFrame), fight.wentOn();    // once a frame
class TeamFight {
 public:
  using Send = std::function<void(const team::Frame&)>;

  TeamFight(BattleField& field, const Team::Heroes& who, int own, Send send);

  /// Tells the server that this device has loaded the fight.
  void enter();
  void heard(const team::Frame& frame) { heard_.push_back(frame); }
  /// Applies received messages, and catches up if the server is ahead. Returns false if the fight must wait: it hasn't
  /// begun, is over, or the server is far behind.
  bool takeFrames();
  void wentOn();

  /// Sends a command of the player, a JOYSTICK_EVENT. `skill`: the skill in that slot.
  void wants(int event, unsigned skill = 0, bool released = false);

  bool hasBegun() const { return begun_; }
  bool isOver() const { return over_; }
  float getSecondsLeft() const;
  const Team& getTeam() const { return team_; }
  void setOwnWeapon(QZMagicWeapon* weapon) { team_.setWeapon(own_, weapon); }
  uint32_t getIndex() const { return index_; }

  /// Returns whether a received state is being applied. Only then fighters can be hurt or pushed.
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
  uint32_t index_ = 0, newest_ = 0;  // frame indices: the current one here, and the newest from the server
  float waits_;
  bool begun_ = false, over_ = false, throttled_ = false, telling_ = false;
};

/// A field whose fighters only the server can hurt or push. `Field`: the scene, or a field without a screen.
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
