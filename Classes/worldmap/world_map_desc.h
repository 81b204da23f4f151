#pragma once
#include <span>

#include "Classes/app/game_states.h"
#include "engine/core/color.h"
#include "engine/core/geometry.h"

enum WORLD_MAP_TYPE : int { WORLD_MAP_MAIN = 0, WORLD_MAP_PURGATORY = 1, WORLD_MAP_STARS = 2 };

/// Which part of a map shows first: one of each, added up.
enum WORLD_MAP_ALIGNMENT : int {
  MAP_LEFT = 1,
  MAP_RIGHT = 2,
  MAP_CENTRE = 3,
  MAP_TOP = 0x10,
  MAP_BOTTOM = 0x20,
  MAP_MIDDLE = 0x30
};

/// A map of the world. Pulled past its end, it leads to another one.
struct QZWorldMapDesc_ {
  struct Way {
    const char *pulledText, *releaseText;
    WORLD_MAP_TYPE destination;
    GameStates::GLOBAL_STATE state;
    GameStates::SCENE_TAGS scene;
  };

  WORLD_MAP_TYPE type;
  int alignment;
  const char* sheet;                 ///< its folder
  const char* mapFile;               ///< tiles, or a frame of the sheet
  const char *topEdge, *bottomEdge;  ///< frames; empty = none
  const char* music;
  engine::Point mapPosition;
  engine::Size containerSize;    ///< what scrolls; empty = as large as the map
  engine::Color beyond;          ///< what one sees when it is pulled past its end
  std::span<const int> levels;   ///< the places on it
  const Way *pullDown, *pullUp;  ///< null = none
  int requiredLevel;             ///< of a hero who comes by pulling
};

const QZWorldMapDesc_* qzGetWorldMapDesc(WORLD_MAP_TYPE type);
/// -1 = not on this map.
int qzGetIndexOfLevelInMapDesc(const QZWorldMapDesc_& desc, int level);
