#pragma once
#include <cfloat>
#include <vector>

#include "Classes/levels/map_element_template.h"
#include "Classes/levels/spots/level_spot_info.h"
#include "Classes/world/loot/loot.h"

class BattleField;
class QZLevelEasterEgg;
class QZPortal;
class QZSubLevelData;
struct QZTrapPlace;

/// The objects of a level: traps, treasures, mechanisms, barriers with their guards, portals, and eggs that the server
/// has hidden. Also the landscape that carries, stops or slows the hero. The level's spot info may have chosen some of
/// them at random.
class LevelThings : public QZLootDelegate {
 public:
  LevelThings(BattleField& field, const QZSubLevelData& level);
  ~LevelThings() override;
  /// Call this once a frame.
  void update();

  /// Returns the way out, which is inactive at first. Null: the level ends without a portal.
  QZPortal* getWayOut() const;
  /// Returns the portal that the hero stands in.
  QZPortal* findEnteredPortal() const;
  /// Returns the exit of a portal. Null: it leads to another level.
  QZPortal* findOtherEnd(const QZPortal& portal) const;
  /// Opens the barriers that waited only for `by`: the id of a mechanism, or of a kind of guard. Those to the right of
  /// `kept` stay closed, since more guards of that kind stand there.
  void open(int by, float kept = FLT_MAX);
  /// Returns true for loot that the level has placed, false for drops of enemies.
  bool isTreasure(const QZLoot& loot) const { return loot.getLootDelegate() == this; }
  void lootCollisionWithRole(QZLoot* treasure) override;

 private:
  void placeLandscape(const QZSubLevelData& level);
  void placePlates(const QZSubLevelData& level);
  void placeGuard(int id, int level, Point barrier);
  void place(const QZTrapPlace& thing, Point origin = {});
  void placeBarriers(const QZSubLevelData& level);
  void placePortals(const QZSubLevelData& level);
  void hideEggs(const QZSubLevelData& level);
  void beginEggs();

  /// A barrier. Its number is the position in the order in which all objects are placed. A resumed level leaves out the
  /// objects that were taken or opened before.
  struct Barrier {
    int number;
    Ref<QZMapElement> element;
    std::vector<QZCookedNum<int>> closedBy;  // ids of mechanisms and of kinds of enemies
  };
  /// An enemy in front of a barrier, which waits for the hero.
  struct Guard {
    Ref<QZGameObj> fighter;
    Point place;
  };

  BattleField& field_;
  Ref<QZLevelSpotInfo> spot_;  // the level's checkpoint, which may define the landscape and the drops; null: none
  const QZLevelSpotInfo::Landscape* pickedLandscape_ = nullptr;
  std::vector<Ref<QZMapElementTemplate>> landscape_;
  int placed_ = 0;
  std::map<const QZLoot*, int> treasures_;
  std::vector<Barrier> barriers_;
  std::vector<Guard> guards_;
  std::vector<Ref<QZPortal>> passages_;  // portals within this level
  Ref<QZPortal> wayOut_;
  std::vector<Ref<QZLevelEasterEgg>> eggs_, begun_;
  QZMovableObj::Samples samples_;  // preloads the landscape, and guards that the hero hasn't reached yet
};
