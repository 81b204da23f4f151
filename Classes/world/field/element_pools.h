#pragma once
#include <array>
#include <vector>

#include "Classes/world/objects/movable_obj.h"

/// The lists of a fight. Each list has objects of one kind.
enum GAME_ELEMENT_POOL_TYPE : int {
  POOL_PLAYER_SIDE_STATIC = 0,  ///< other fighters on the player's side, such as summoned ones
  POOL_PLAYER_SIDE = 1,         ///< unused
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

/// The lists of a fight's objects, without the hero and the pet. They own these objects.
class QZGameElementPoolCluster {
 public:
  using Pool = std::vector<Ref<QZMovableObj>>;

  /// `later`: at the end of the frame, so that a running loop over the list isn't disturbed. An element that is in the
  /// list already isn't added a second time.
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
