#pragma once
#include <array>
#include <vector>

#include "Classes/world/objects/movable_obj.h"

/// Which of a fight's lists something is in.
enum GAME_ELEMENT_POOL_TYPE : int {
  POOL_PLAYER_SIDE_STATIC = 0,  ///< what the player's side has put up: summons, copies
  POOL_PLAYER_SIDE = 1,         ///< nobody is entered: hero, pet and pool 0 together
  POOL_ENEMIES = 2,
  POOL_BOSSES = 3,
  POOL_ENDLESS_ENEMIES = 4,
  POOL_GRAVEYARD = 5,
  POOL_BULLETS = 6,
  POOL_TRAPS = 7,
  POOL_PORTALS = 8,
  POOL_ORGANS = 9,
  POOL_LOOT = 10,
  POOL_MAP_ELEMENTS = 11,
  POOL_COUNT
};

/// The lists of all that takes part in a fight. They hold it; everybody else only looks at it.
class QZGameElementPoolCluster {
 public:
  using Pool = std::vector<Ref<QZMovableObj>>;

  /// `later`: at the frame's end, so that whoever walks the list is not disturbed. Entering twice counts once.
  void addElementToPool(GAME_ELEMENT_POOL_TYPE type, QZMovableObj* element, bool later);
  void removeElementFromPool(GAME_ELEMENT_POOL_TYPE type, QZMovableObj* element, bool later);
  const Pool& getStagedPoolByType(GAME_ELEMENT_POOL_TYPE type) const { return pools_[type]; }
  void applyChanges();
  void releaseAllPools();

 private:
  struct Change {
    GAME_ELEMENT_POOL_TYPE type;
    Ref<QZMovableObj> element;
    bool enters;
  };
  void change(const Change& change);

  std::array<Pool, POOL_COUNT> pools_;
  std::vector<Change> changes_;
};
