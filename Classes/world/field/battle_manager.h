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

/// The night has come, or gone; also when it was so before.
inline constexpr Event<> QZ_EVENT_GAME_SCENE_HAS_BEEN_DARKENED{"GAME_SCENE_HAS_BEEN_DARKENED"},
    QZ_EVENT_GAME_SCENE_HAS_BEEN_LIGHTENED{"GAME_SCENE_HAS_BEEN_LIGHTENED"};

/// The singleton that serves all who take part in a fight. Outside of one nothing is solid and nothing happens.
class QZBattleManager : public Object, public SharedManager<QZBattleManager> {
 public:
  bool init() { return true; }

  // --- The ground. Things on the map may be solid too: `considerElements`.
  bool isPositionSolid(Point point, bool terracesOnly, bool considerElements) const;
  /// True when something solid is in the way: then `reached` is the last free point before it, or the ground to stand
  /// on. Else it is left as it was.
  bool searchReachablePosWithSolidTest(Point from, Point to, Point& reached, bool considerElements) const;

  // --- Effects
  /// False when there is no such buff, no target, or it takes none.
  bool applyBuffToGameObj(unsigned buffId, QZGameObj* target, QZGameObj* launcher) const;
  bool applyBuffToGameObj(QZBuffObj* buff, QZGameObj* target, QZGameObj* launcher) const;
  /// Falls to the ground there, for the hero to take. Null outside of a fight, and for what the tables know no loot of.
  QZDropLoot* dropLoot(const QZLootData* record, Point place) const;
  QZDropLoot* dropLoot(QZItem* item, Point place, int picture = 0) const;
  /// What a god's power adds to a blow, or the target's immunity takes away.
  float calcGodPowerDamage(const QZGameObj* attacker, const QZGameObj* target, float damage) const;
  /// What some kinds of fights add to it.
  float calcLevelExtraDamage(const QZGameObj* attacker, const QZGameObj* target, float damage) const;
  void triggerEnemyRunAway(QZGameObj* enemy) const;

  // --- The dead who lie about: each body's user object is the fighter.
  void leaveCorpse(Node* body) const;
  /// In the order in which they fell. `clear`: nobody else gets them, but they lie there still.
  std::vector<Ref<Node>> getCorpseOnScene(bool clear) const;

  // --- Night over the whole map. An event tells when it has come or gone.
  void darkenGameWorld() { setDark(true); }
  void lightenGameWorld() { setDark(false); }
  bool isGameWorldDark() const;

  // --- The player's controls
  void disturbJoystickLayer() const;  ///< left is right now
  void resetJoystickLayer() const;

 private:
  void setDark(bool dark);
};
inline QZBattleManager& battles() { return *QZBattleManager::sharedManager(); }
