#pragma once
#include <vector>

#include "Classes/levels/map_element_template.h"
#include "Classes/world/objects/movable_obj.h"

class BattleField;
class QZPortal;
class QZSubLevelData;
struct QZTrapPlace;

/// What a level has beside its fighters: traps, treasures, mechanisms and the ways that they open, portals, and a
/// landscape that carries, stops or slows the hero.
class LevelThings {
 public:
  LevelThings(BattleField& field, const QZSubLevelData& level);
  /// Once a frame.
  void update();

  /// Asleep until the level is won. Null: it just ends then.
  QZPortal* getWayOut() const;
  /// The one that the hero stands in.
  QZPortal* findEnteredPortal() const;
  /// Where one comes out who goes in there. Null: it leads to another level.
  QZPortal* findOtherEnd(const QZPortal& portal) const;
  /// A mechanism has fired, or a guard of that kind has fallen: barriers go that waited for nothing else.
  void open(int by);

 private:
  void placeLandscape(const QZSubLevelData& level);
  void place(const QZTrapPlace& thing, Point origin = {});
  void placeBarriers(const QZSubLevelData& level);
  void placePortals(const QZSubLevelData& level);

  struct Barrier {
    Ref<QZMapElement> element;
    std::vector<QZCookedNum<int>> closedBy;  // mechanisms and kinds of foes
  };

  BattleField& field_;
  std::vector<Ref<QZMapElementTemplate>> landscape_;
  std::vector<Barrier> barriers_;
  std::vector<Ref<QZPortal>> passages_;  // between two parts of this level
  Ref<QZPortal> wayOut_;
  QZMovableObj::Samples samples_;  // of the landscape that the hero hasn't come to yet
};
