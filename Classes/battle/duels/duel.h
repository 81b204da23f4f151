#pragma once
#include "Classes/heroes/body/role_obj.h"

/// The rules of one against one. Needs no screen: whoever lets the two fight asks it once a frame.
///   Duel duel(*hero, *rival, 0);
///   while (duel.advance(kFrame) == Duel::OPEN) field.advance(kFrame);
class Duel {
 public:
  enum Result { OPEN, WON, LOST, DRAW };  ///< for the left one
  struct Rules {
    float seconds = 60;
    bool balanced = true;  ///< who is far ahead in power gains by it
    Result tie = WON;      ///< when time runs out
  };

  /// Both stand on the map. Until it is destroyed they have ten times their HP; those whom nobody steers go for each
  /// other. `gap`: the left one's power less the right one's.
  Duel(QZRoleObj& left, QZRoleObj& right, int gap, Rules rules);
  Duel(QZRoleObj& left, QZRoleObj& right, int gap) : Duel(left, right, gap, Rules{}) {}
  ~Duel();
  Duel(const Duel&) = delete;

  /// Decided once, then it stays.
  Result advance(float seconds);
  /// Something else has ended it: one of them gives up, say.
  void decide(Result result);
  Result getResult() const { return result_; }
  float getSecondsLeft() const { return left_; }

 private:
  struct Side {
    Ref<QZRoleObj> hero;
    RolePropPlus extra;  // as it was before
    bool hasFallen() const { return !QZGameObj::isFightable(hero); }
    float share() const { return hero->getHP() / hero->getSumHPBase(); }
  };
  static Side enter(QZRoleObj& hero, const QZRoleObj& against);
  static void strengthen(QZRoleObj& hero, float gap);
  bool isOver() const { return left_ <= 0 || sides_[0].hasFallen() || sides_[1].hasFallen(); }
  Result reckon() const;

  Side sides_[2];
  const Rules rules_;
  float left_;
  Result result_ = OPEN;
};
