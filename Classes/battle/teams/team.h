#pragma once
#include <array>

#include "Classes/battle/battle_field.h"
#include "Classes/lib/messages/team.h"
#include "Classes/magic_weapons/magic_weapon.h"

QZGameLayer* createTeamMap();
float frameTime();  ///< seconds: no clock counts here

/// Who takes part in a team's fight, by the numbers that its frames give them: up to four heroes, by their seats, and
/// the foes that come.
class Team {
 public:
  using Heroes = std::array<Ref<QZRoleInfoDesc>, team::kSeats>;  ///< null: nobody sits there

  /// All stand beside each other on the field's map. `own`: the seat of the player of this device; -1: none.
  Team(BattleField& field, const Heroes& who, int own);
  ~Team();
  Team(const Team&) = delete;

  /// Null when he hasn't come, or has left.
  QZRoleObj* getHero(int seat) const;
  QZMagicWeapon* getWeapon(int seat) const;
  void setWeapon(int seat, QZMagicWeapon* weapon);  ///< the own one, which the fight's scene has
  QZGameObj* find(uint32_t object) const;
  uint32_t numberOf(const QZGameObj* fighter) const;  ///< 0 = none of them
  /// In their order, heroes first.
  std::vector<QZGameObj*> getAll() const;
  /// His seat is empty from now on.
  void leave(int seat);
  /// Answers his number, or 0 when there is no such record. `hp`: he has so many if that is more than his level gives.
  uint32_t addFoe(unsigned record, unsigned level, Point place, float hp);
  Point getMiddle() const;

 private:
  BattleField& field_;
  Rect arena_;
  std::array<Ref<QZRoleObj>, team::kSeats> heroes_;
  std::array<Ref<QZMagicWeapon>, team::kSeats> weapons_;
  std::vector<Ref<QZGameObj>> foes_;
};
