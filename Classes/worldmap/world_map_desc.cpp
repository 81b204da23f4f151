/*
 * Holds the constant descriptions of the three maps and the ways between them. The maps form a
 * column: the stars above the main map, purgatory below it, with a way in both directions at each
 * border. The table lasts as long as the program, so callers can keep the returned pointers.
 */
#include "Classes/worldmap/world_map_desc.h"

#include <algorithm>

#include "Classes/levels/level_progress.h"

namespace {

using G = GameStates;
using Way = QZWorldMapDesc_::Way;

// The order counts: the map layer keeps its places in the same order and finds them by index, and
// it takes the last highlighted one as the next place to show.
constexpr int kMainLevels[] = {100001, 100002, 100003, 100004, 100005, 100006, 100007, 100008, 100009, 100010,
                               100011, 100012, 100032, 100025, 100026, 100027, 100033, 100038, 100045, 100046};
constexpr int kPurgatoryLevels[] = {100041, 100044};

constexpr Way kToStars{"继续下拉前往星域", "释放立即前往星域", WORLD_MAP_STARS, G::STATE_WORLD_MAP_TO_SNATCH_WORLD,
                       G::SCENE_SNATCH_WORLD};
constexpr Way kToPurgatory{"继续上拉前往炼狱", "释放立即前往炼狱", WORLD_MAP_PURGATORY, G::STATE_WORLD_MAP_TO_PURGATORY,
                           G::SCENE_PURGATORY};
// Two ways lead to the main map, because the direction of the pull and the state differ between
// purgatory and the stars.
constexpr Way kUpToHeaven{"继续下拉前往天庭", "释放立即前往天庭", WORLD_MAP_MAIN, G::STATE_PURGATORY_TO_WORLD_MAP,
                          G::SCENE_WORLD_MAP};
constexpr Way kDownToHeaven{"继续上拉前往天庭", "释放立即前往天庭", WORLD_MAP_MAIN, G::STATE_SNATCH_WORLD_TO_WORLD_MAP,
                            G::SCENE_WORLD_MAP};

// Entries must be in the order of WORLD_MAP_TYPE, whose values are used as indices. Members left
// out are empty: the stars have no levels, and a map without containerSize takes the size of its
// picture.
constexpr QZWorldMapDesc_ kMaps[] = {
    {.type = WORLD_MAP_MAIN,
     .alignment = MAP_RIGHT | MAP_BOTTOM,
     .sheet = "interface/scenes/scene_world_map",
     .mapFile = "interface/scenes/scene_world_map_common/scene_world_map_bg.tmx",
     .topEdge = "",
     .bottomEdge = "",
     .music = "MainBgm",
     .mapPosition = {0, -192},
     .containerSize = {608, 496},
     .beyond = {22, 86, 122},
     .levels = kMainLevels,
     .pullDown = &kToStars,
     .pullUp = &kToPurgatory,
     .requiredLevel = 0},
    {.type = WORLD_MAP_PURGATORY,
     .alignment = MAP_LEFT | MAP_TOP,
     .sheet = "interface/scenes/scene_hell_world_map",
     .mapFile = "world_map_bg.png",
     .topEdge = "world_map_edge.png",
     .bottomEdge = "",
     .music = "LevelBgm5",
     .beyond = {22, 86, 122},
     .levels = kPurgatoryLevels,
     .pullDown = &kUpToHeaven,
     .pullUp = nullptr,
     .requiredLevel = kOtherWorldMapsLevel},
    {.type = WORLD_MAP_STARS,
     .alignment = MAP_CENTRE | MAP_BOTTOM,
     .sheet = "interface/scenes/scene_snatch_world_map",
     .mapFile = "swm_sky.png",
     .topEdge = "",
     .bottomEdge = "",
     .music = "LevelBgm6",
     .beyond = {6, 35, 88},
     .pullDown = nullptr,
     .pullUp = &kDownToHeaven,
     .requiredLevel = kOtherWorldMapsLevel},
};

}  // namespace

const QZWorldMapDesc_* qzGetWorldMapDesc(WORLD_MAP_TYPE type) { return &kMaps[type]; }

// For the main map, 100003 gives 2, while 100041 belongs to purgatory and gives -1.
int qzGetIndexOfLevelInMapDesc(const QZWorldMapDesc_& desc, int level) {
  const auto at = std::find(desc.levels.begin(), desc.levels.end(), level);
  return at == desc.levels.end() ? -1 : static_cast<int>(at - desc.levels.begin());
}
