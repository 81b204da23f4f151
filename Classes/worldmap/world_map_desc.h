#pragma once
#include <span>

#include "Classes/app/game_states.h"
#include "engine/core/color.h"
#include "engine/core/geometry.h"

enum WORLD_MAP_TYPE : int { WORLD_MAP_MAIN = 0, WORLD_MAP_PURGATORY = 1, WORLD_MAP_STARS = 2 };

/// The part of a map that is shown first: a horizontal and a vertical value, combined.
enum WORLD_MAP_ALIGNMENT : int {
  MAP_LEFT = 1,
  MAP_RIGHT = 2,
  MAP_CENTRE = 3,
  MAP_TOP = 0x10,
  MAP_BOTTOM = 0x20,
  MAP_MIDDLE = 0x30
};

/// A map of the world. Pulling it beyond an end leads to another map.
struct QZWorldMapDesc_ {
  struct Way {
    const char *pulledText, *releaseText;
    WORLD_MAP_TYPE destination;
    GameStates::GLOBAL_STATE state;
    GameStates::SCENE_TAGS scene;
  };

  WORLD_MAP_TYPE type;
  int alignment;
  const char* sheet;                 ///< folder of the sheet
  const char* mapFile;               ///< a tile map, or a frame of the sheet
  const char *topEdge, *bottomEdge;  ///< frames; empty: none
  const char* music;
  engine::Point mapPosition;
  engine::Size containerSize;    ///< size of the scrolled content; empty: that of the map
  engine::Color beyond;          ///< colour shown beyond the end while pulling
  std::span<const int> levels;   ///< the places on it
  const Way *pullDown, *pullUp;  ///< null: none
  int requiredLevel;             ///< hero's level, for entering by pulling
};

const QZWorldMapDesc_* qzGetWorldMapDesc(WORLD_MAP_TYPE type);
/// Returns -1 if the place isn't on this map.
int qzGetIndexOfLevelInMapDesc(const QZWorldMapDesc_& desc, int level);
