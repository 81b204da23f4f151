#pragma once
#include <array>

#include "Classes/battle/battle_field.h"
#include "Classes/lib/messages/team.h"
#include "Classes/magic_weapons/magic_weapon.h"

QZGameLayer* createTeamMap();
float frameTime();  ///< in seconds; constant, so that all devices calculate the same

/// The fighters of a team fight, with the numbers that identify them in messages: up to four heroes, by their seats,
/// and enemies.
class Team {
 public:
  using Heroes = std::array<Ref<QZRoleInfoDesc>, team::kSeats>;  ///< null: empty seat

  /// Places all heroes beside each other on the field's map. `own`: the seat of this device's player; -1: none.
  Team(BattleField& field, const Heroes& who, int own);
  ~Team();
  Team(const Team&) = delete;

  /// Returns null if the player hasn't come or has left.
  QZRoleObj* getHero(int seat) const;
  QZMagicWeapon* getWeapon(int seat) const;
  void setWeapon(int seat, QZMagicWeapon* weapon);  ///< for the player's own hero, whose weapon the scene creates
  QZGameObj* find(uint32_t object) const;
  uint32_t numberOf(const QZGameObj* fighter) const;  ///< 0: not part of the team fight
  /// Returns all fighters in the order of their numbers, heroes first.
  std::vector<QZGameObj*> getAll() const;
  /// Removes a hero and empties its seat.
  void leave(int seat);
  /// Adds an enemy. Returns its number, or 0 if there is no such record. `hp`: minimum of its HP, whatever its level.
  uint32_t addFoe(unsigned record, unsigned level, Point place, float hp);
  Point getMiddle() const;

 private:
  BattleField& field_;
  Rect arena_;
  std::array<Ref<QZRoleObj>, team::kSeats> heroes_;
  std::array<Ref<QZMagicWeapon>, team::kSeats> weapons_;
  std::vector<Ref<QZGameObj>> foes_;
};
