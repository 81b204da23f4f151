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

/// What a level has beside its fighters: traps, treasures, mechanisms and the ways that they open, portals, eggs that
/// the server has hidden, and a landscape that carries, stops or slows the hero. Some of it its spot may have drawn.
class LevelThings : public QZLootDelegate {
 public:
  LevelThings(BattleField& field, const QZSubLevelData& level);
  ~LevelThings() override;
  /// Once a frame.
  void update();

  /// Asleep until the level is won. Null: it just ends then.
  QZPortal* getWayOut() const;
  /// The one that the hero stands in.
  QZPortal* findEnteredPortal() const;
  /// Where one comes out who goes in there. Null: it leads to another level.
  QZPortal* findOtherEnd(const QZPortal& portal) const;
  /// A mechanism has fired, or a guard of that kind has fallen: barriers go that waited for nothing else. From `kept`
  /// on there are others of his kind.
  void open(int by, float kept = FLT_MAX);
  /// It was put there for him to find; foes leave the rest.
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

  /// Things are numbered in the order in which they are placed. Some he has taken or opened before.
  struct Barrier {
    int number;
    Ref<QZMapElement> element;
    std::vector<QZCookedNum<int>> closedBy;  // mechanisms and kinds of foes
  };
  /// Who stands before one, and waits for the hero.
  struct Guard {
    Ref<QZGameObj> fighter;
    Point place;
  };

  BattleField& field_;
  Ref<QZLevelSpotInfo> spot_;  // which may have drawn some of it
  const QZLevelSpotInfo::Landscape* drawn_ = nullptr;
  std::vector<Ref<QZMapElementTemplate>> landscape_;
  int placed_ = 0;
  std::map<const QZLoot*, int> treasures_;
  std::vector<Barrier> barriers_;
  std::vector<Guard> guards_;
  std::vector<Ref<QZPortal>> passages_;  // between two parts of this level
  Ref<QZPortal> wayOut_;
  std::vector<Ref<QZLevelEasterEgg>> eggs_, begun_;
  QZMovableObj::Samples samples_;  // of the landscape and the guards that the hero hasn't come to yet
};
