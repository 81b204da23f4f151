#pragma once
#include "Classes/heroes/body/role_obj.h"

/// The rules of a duel between two heroes. Works without a screen: call `advance` once a frame.
///   Duel duel(*hero, *rival, 0);
///   while (duel.advance(kFrame) == Duel::OPEN) field.advance(kFrame);
class Duel {
 public:
  enum Result { OPEN, WON, LOST, DRAW };  ///< from the view of the left hero
  struct Rules {
    float seconds = 60;
    bool balanced = true;  ///< a hero with much more power gets a bonus
    Result tie = WON;      ///< result if the time runs out and both have the same share of HP
  };

  /// Prepares two heroes for a duel: multiplies their HP by ten, and makes AI heroes enemies of each other. Both heroes
  /// must already be on the map. The destructor restores their attributes. `gap`: power of the left hero minus power of
  /// the right hero.
  Duel(QZRoleObj& left, QZRoleObj& right, int gap, Rules rules);
  Duel(QZRoleObj& left, QZRoleObj& right, int gap) : Duel(left, right, gap, Rules{}) {}
  ~Duel();
  Duel(const Duel&) = delete;

  /// Advances the duel, and returns its result. A decided result doesn't change.
  Result advance(float seconds);
  /// Sets the result if something else has ended the duel, such as surrender.
  void decide(Result result);
  Result getResult() const { return result_; }
  float getSecondsLeft() const { return left_; }

 private:
  struct Side {
    Ref<QZRoleObj> hero;
    RolePropPlus extra;  // attributes before the duel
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
