#pragma once
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/lib/shared_manager.h"
#include "engine/core/geometry.h"
#include "engine/stage/node.h"

class QZBuffObj;
class QZDropLoot;
class QZGameObj;
class QZItem;
class QZLootData;

/// Posted half a second after `darkenGameWorld` or `lightenGameWorld`, even if it was dark or light already.
inline constexpr Event<> QZ_EVENT_GAME_SCENE_HAS_BEEN_DARKENED{"GAME_SCENE_HAS_BEEN_DARKENED"},
    QZ_EVENT_GAME_SCENE_HAS_BEEN_LIGHTENED{"GAME_SCENE_HAS_BEEN_LIGHTENED"};

/// Functions for everything that takes part in the running fight. Outside a fight, no place is solid.
class QZBattleManager : public Object, public SharedManager<QZBattleManager> {
 public:
  bool init() { return true; }

  // --- Terrain. `considerElements` includes solid map elements, such as platforms.
  bool isPositionSolid(Point point, bool terracesOnly, bool considerElements) const;
  /// Returns whether something solid is in the way. `reached` is then the ground to stand on, or the last free point.
  /// Otherwise it doesn't change.
  bool searchReachablePosWithSolidTest(Point from, Point to, Point& reached, bool considerElements) const;

  // --- Effects
  /// Returns false if there is no such buff or no target, or if the target accepts no buffs.
  bool applyBuffToGameObj(unsigned buffId, QZGameObj* target, QZGameObj* launcher) const;
  bool applyBuffToGameObj(QZBuffObj* buff, QZGameObj* target, QZGameObj* launcher) const;
  /// Drops loot to the ground, where the hero can take it. Returns null outside a fight, or if the loot has no record.
  QZDropLoot* dropLoot(const QZLootData* record, Point place) const;
  QZDropLoot* dropLoot(QZItem* item, Point place, int picture = 0) const;
  /// Returns the damage that the attacker's god power adds. Negative if the target's immunity is stronger.
  float calcGodPowerDamage(const QZGameObj* attacker, const QZGameObj* target, float damage) const;
  /// Returns the damage that this kind of fight adds.
  float calcLevelExtraDamage(const QZGameObj* attacker, const QZGameObj* target, float damage) const;
  void triggerEnemyRunAway(QZGameObj* enemy) const;

  // --- Corpses. The user object of each node is the dead fighter.
  void leaveCorpse(Node* body) const;
  /// Returns the corpses, the oldest first. `clear` empties the list, but the corpses stay on the map.
  std::vector<Ref<Node>> getCorpseOnScene(bool clear) const;

  // --- Night over the whole map. An event is posted when it has begun or ended.
  void darkenGameWorld() { setDark(true); }
  void lightenGameWorld() { setDark(false); }
  bool isGameWorldDark() const;

  // --- The player's controls
  void disturbJoystickLayer() const;  ///< swaps left and right
  void resetJoystickLayer() const;

 private:
  void setDark(bool dark);
};
inline QZBattleManager& battles() { return *QZBattleManager::sharedManager(); }
