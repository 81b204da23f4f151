/*
 * Builds a level's map, moves a camera over it and answers questions about its terrain. The
 * `create` functions turn the level into a `Plan`, from which `build` makes the nodes: the sky,
 * and beside it the shaken node with the scenery and the ground node. Camera changes go through
 * `setCameraPosition`, which limits them, to `moveCamera`, which shifts the scenery and the sky.
 * `build` has to run first, since the other methods use the nodes and the terrain that it makes.
 */
#include "Classes/world/map/game_layer.h"

#include <algorithm>

#include "Classes/data/levels/level_data.h"
#include "Classes/pictures/sprite.h"
#include "engine/figures/tile_map.h"
#include "engine/files/files.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

/// The numbers of the level's maps and its sky picture; 0 = none.
struct QZGameLayer::Plan {
  // The order of the fields matters, because `initWithSubLevelData` fills them by position.
  int ground = 0, near = 0, far = 0, sky = 0;
  bool hasWalls = false;
  float flatWidth = 0;  ///< used if there is no map file
};

namespace {

constexpr int kBehindAll = -10000;
constexpr int kCameraMove = 1;     // tag of the camera's action
constexpr float kTopMargin = 100;  // fighters may fly this high above the map

const Terrain::Tile kTiles[] = {Terrain::FREE, Terrain::SOLID, Terrain::TERRACE};

// The layer counts its rows from the top and the terrain from the bottom: in a map of 20 rows,
// terrain row 1 is layer row 18. Without a layer of marks the loop doesn't run, and only the
// lowest row is solid. Marks above 2 count as terraces.
Terrain readTerrain(const TileMap& map) {
  Terrain terrain(map.getColumns(), map.getRows(), map.getTileSize());
  const TileMap::Layer* marks = map.findLayer("solid");
  for (int row = marks ? 1 : map.getRows(); row < map.getRows(); ++row)  // the lowest row stays solid
    for (int column = 0; column < map.getColumns(); ++column)
      terrain.set(column, row, kTiles[std::min(marks->at(column, map.getRows() - 1 - row), 2u)]);
  return terrain;
}

/// Limits a value to a range. Returns the middle if `low` is above `high`.
float clampBetween(float value, float low, float high) {
  return low > high ? (low + high) / 2 : std::clamp(value, low, high);
}

bool isEmpty(const Rect& region) { return region.size == Size{}; }

}  // namespace

QZGameLayer* QZGameLayer::createWithSubLevelData(const QZSubLevelData* level) {
  return makeWith<QZGameLayer>([&](QZGameLayer& layer) { return layer.initWithSubLevelData(level); });
}
QZGameLayer* QZGameLayer::createWithLevelData(const QZLevelData* level) {
  return makeWith<QZGameLayer>([&](QZGameLayer& layer) { return layer.initWithLevelData(level); });
}
QZGameLayer* QZGameLayer::createFlat(float width) {
  return makeWith<QZGameLayer>([&](QZGameLayer& layer) { return layer.build({.flatWidth = width}); });
}
QZGameLayer::QZGameLayer() = default;
QZGameLayer::~QZGameLayer() = default;

bool QZGameLayer::initWithSubLevelData(const QZSubLevelData* level) {
  if (!level) return false;
  float width = static_cast<float>(level->sections.size()) * getCameraViewWidth();
  for (const auto& section : level->sections) width = std::max(width, section->x + section->w);
  return build({level->fore, level->secfore, level->mid, level->staticb, level->walltest, width});
}

bool QZGameLayer::initWithLevelData(const QZLevelData* level) {
  if (!level) return false;
  const float width = static_cast<float>(level->sections.size()) * getCameraViewWidth();
  return build({.ground = static_cast<int>(level->resource_id),
                .sky = static_cast<int>(level->static_bg_id),
                .hasWalls = level->need_wall_test,
                .flatWidth = width});
}

bool QZGameLayer::build(const Plan& plan) {
  const Size view = director().getWinSize();
  hasWalls_ = plan.hasWalls;
  shaken_ = Node::create();
  addChild(shaken_);
  ground_ = Node::create();
  shaken_->addChild(ground_);
  scenery_.push_back({ground_, 1});
  if (const std::string file = "levels/level_static_bg/level_static_" + std::to_string(plan.sky) + "_bg.png";
      files().exists(file)) {
    sky_ = QZSprite::create(file);
    const Size sky = sky_->getContentSize();
    sky_->setScale(std::max(view.width / sky.width, view.height / sky.height));
    addChild(sky_, -1);
  }
  addScenery(plan.far, .5f, -2);
  addScenery(plan.near, .8f, -1);
  // `addScenery` returns either a tile map or null, so the cast holds. The terrain must be known
  // before the earth is laid and the camera is placed, because both depend on the level's size.
  if (auto* map = static_cast<TileMap*>(addScenery(plan.ground, 1, 0)))
    terrain_ = readTerrain(*map);
  else
    layFlatGround(std::max(plan.flatWidth, view.width));
  layEarth(plan.sky);
  resume();  // lets the camera move even in a fight without a scene
  shaken_->resume();
  setCameraPosition({}, 0);
  return true;
}

void QZGameLayer::layEarth(int sky) {
  // Some skies have an earth of their own.
  std::string file = "levels/level_static_bg/level_static_" + std::to_string(sky) + "_earth.png";
  if (!files().exists(file)) file = "levels/earth.png";
  if (getEarthBelow() <= 0 || !files().exists(file)) return;
  for (float x = 0; x < getLevelTotalRegion().size.width;) {
    auto* earth = QZSprite::create(file);
    earth->setAnchorPoint({0, 1});
    earth->setPosition(x, 0);
    ground_->addChild(earth, kBehindAll);
    x += earth->getContentSize().width;
  }
}

Node* QZGameLayer::addScenery(int map, float share, int z) {
  const std::string file = "levels/maps/map_" + std::to_string(map) + ".tmx";
  Node* node = map != 0 && files().exists(file) ? TileMap::create(file) : nullptr;
  if (!node) return nullptr;
  // The ground map hangs in `ground_`, which is already in `scenery_` with share 1. An entry of
  // its own would shift it twice.
  if (share == 1) {
    ground_->addChild(node, kBehindAll);
  } else {
    shaken_->addChild(node, z);
    scenery_.push_back({node, share});
  }
  return node;
}

// Only the lowest row of this terrain is solid. With tiles of 16, a width of 2880 gives 180
// columns and 23 rows. The grass begins at half a tile, the line on which `Terrain` lets objects
// stand.
void QZGameLayer::layFlatGround(float width) {
  const Size tile = terrain_.getTileSize();
  constexpr float kHeight = 368;
  terrain_ = Terrain(static_cast<int>(std::ceil(width / tile.width)), static_cast<int>(kHeight / tile.height), tile);
  auto* earth = GradientLayer::create({92, 66, 48}, {48, 34, 30});
  earth->setContentSize({width, tile.height / 2});
  ground_->addChild(earth, kBehindAll);
  auto* grass = ColorLayer::create({118, 140, 72}, {width, 2});
  grass->setPosition(0, tile.height / 2);
  ground_->addChild(grass, kBehindAll);
}

void QZGameLayer::addGameNodeToMap(Node* node, int z, int tag) { ground_->addChild(node, z, tag); }

void QZGameLayer::switchVisibleBG() {
  constexpr Color kDusk{120, 70, 110};
  if (sky_) sky_->setColor(sky_->getColor() == kWhite ? kDusk : kWhite);
}

void QZGameLayer::setDark(bool dark, float seconds) {
  constexpr int kOverAll = 1000;
  // `std::exchange` stores the new value and returns the old one, so a repeated call leaves a
  // running fade alone.
  if (dark == std::exchange(dark_, dark)) return;
  if (!night_) {
    night_ = ColorLayer::create({{0, 0, 0}, 0});
    night_->setActionManager(getActionManager());
    addChild(night_, kOverAll);
  }
  night_->stopAllActions();
  night_->runAction(act::fadeTo(seconds, dark ? 255 : 0));
}

// --- Terrain

Size QZGameLayer::mapSizeInTiles() const {
  return {static_cast<float>(terrain_.getColumns()), static_cast<float>(terrain_.getRows())};
}

Point QZGameLayer::tileCoordinateForPosition(Point position) const {
  const Size tile = terrain_.getTileSize();
  return {std::floor(position.x / tile.width), std::floor(position.y / tile.height)};
}

bool QZGameLayer::isMapGridSolid(Point tile, bool terracesOnly) const {
  const Size size = terrain_.getTileSize();
  return isMapPostitionSoild({(tile.x + .5f) * size.width, (tile.y + .5f) * size.height}, terracesOnly);
}

bool QZGameLayer::isMapPostitionSoild(Point position, bool terracesOnly) const {
  const Terrain::Tile tile = terrain_.at(position);
  return terracesOnly ? tile == Terrain::TERRACE : tile != Terrain::FREE;
}

// --- Limits of movement

Rect QZGameLayer::getLevelTotalRegion() const {
  const Size tile = terrain_.getTileSize(), tiles = mapSizeInTiles();
  return {0, 0, tiles.width * tile.width, tiles.height * tile.height + kTopMargin};
}

Rect QZGameLayer::getTMXLayerTotalRect() const {
  const Rect view = cameraRegionToMapSpace();
  return {view.minX() - view.size.width, view.minY(), view.size.width * 3, view.size.height};
}

Point QZGameLayer::positionLimiter(Point position, const Rect& region, const QZRegionMargin& margin) const {
  const Rect level = getLevelTotalRegion(), room = isEmpty(region) ? level : level.intersection(region);
  // Margins can use up the room: with x from 1000 to 1040 and 30 on both sides, the limits are
  // 1030 and 1010, and the result is 1020.
  return {clampBetween(position.x, room.minX() + margin.left, room.maxX() - margin.right),
          clampBetween(position.y, room.minY() + margin.bottom, room.maxY() - margin.top)};
}

// --- Camera

float QZGameLayer::getCameraViewWidth() const { return director().getWinSize().width; }
float QZGameLayer::getCameraViewHeight() const { return director().getWinSize().height; }

Point QZGameLayer::cameraLimiter(Point position) const {
  Rect room = getLevelTotalRegion().intersection(getCameraLimitationRegion());
  // Cuts off the margin for flying, so that the camera doesn't show the space above the map.
  room.size.height = std::min(room.size.height, getLevelTotalRegion().maxY() - kTopMargin - room.minY());
  const float width = getCameraViewWidth() / 2, height = getCameraViewHeight() / 2;
  // In a window of 960 x 640, with 88 of earth and a map height of 368, the lower limit for y is
  // -88 + 320 = 232 and the upper one 368 - 320 = 48. `std::max` is applied last, so the lower
  // limit wins.
  return {clampBetween(position.x, room.minX() + width, room.maxX() - width),
          // A map that is lower than the window is aligned with the window's bottom.
          std::max(room.minY() - getEarthBelow() + height, std::min(position.y, room.maxY() - height))};
}

void QZGameLayer::setCameraPosition(Point position, float seconds) {
  // Stopping the old movement also drops its `arrive`, so the delegate only hears of a movement
  // that reaches its end.
  stopActionByTag(kCameraMove);
  const Point from = camera_, way = cameraLimiter(position) - from;
  panning_ = seconds > 0;
  if (!panning_) return moveCamera(from + way);
  const auto move = [this, from, way](float share) { moveCamera(from + way * share); };
  const auto arrive = [this] {
    // Cleared before the call, because the delegate may start the next movement, whose flag would
    // otherwise be lost.
    panning_ = false;
    if (QZGameLayerCameraDelegate* delegate = cameraDelegate_) delegate->cameraMovingFinished(camera_);
  };
  runAction(act::sequence({act::value(seconds, 0, 1, move)->ease(ease::sineInOut()), act::call(arrive)}))
      ->setTag(kCameraMove);
}

/// Returns the camera's new x for a hero at `x`. It shows more of the map in front of the running hero than behind. A
/// few steps back don't change the direction.
float QZGameLayer::followedX(float x) {
  const float lead = getCameraViewWidth() * (.5f - safeMargin_), step = std::abs(x - std::exchange(followed_, x));
  turn_ = way_ > 0 ? std::max(turn_, x) : std::min(turn_, x);
  if (std::abs(turn_ - x) > lead) way_ = -way_, turn_ = x;
  // The distance that the camera lags in the running direction. With a window of 960 and a margin
  // of 0.4, `lead` is 96: if the hero runs right from 500 to 505 and the camera is at 560, 41 is
  // missing. This is limited to 10, so the camera goes to 570. A negative value becomes 0, so the
  // camera waits instead of moving back.
  const float missing = (x + way_ * lead - camera_.x) * way_;
  return camera_.x + way_ * std::clamp(missing, 0.f, 2 * step);  // moves at most twice as fast as the hero
}

void QZGameLayer::pushCameraByPosition(Point position, float seconds, bool smoothly) {
  // A running movement has priority. `followedX` isn't called meanwhile, so its next step covers
  // all that the hero has moved since.
  if (panning_) return;
  // Keeps the hero above the centre. So the camera rises late and comes down early: if it stayed up, the buttons would
  // cover the enemies on the ground.
  constexpr float kAboveCentre = .25f, kSmoothSeconds = .5f;
  const Point target = cameraLimiter({followedX(position.x), position.y - getCameraViewHeight() * kAboveCentre});
  if (target == camera_) return;
  setCameraPosition(target, smoothly ? std::max(seconds, kSmoothSeconds) : seconds);
}

Rect QZGameLayer::getCameraLimitationRegion() const {
  return isEmpty(cameraRegion_) ? getLevelTotalRegion() : cameraRegion_;
}

void QZGameLayer::setCameraLimitationRegion(const Rect& region, float seconds) {
  cameraRegion_ = region;
  if (!panning_ && cameraLimiter(camera_) != camera_) setCameraPosition(camera_, seconds);
}

void QZGameLayer::moveCamera(Point position) {
  camera_ = position;
  const Point corner = cameraRegionToMapSpace().origin;
  // With the corner at x = 200, the ground moves to -200, a share of 0.8 to -160 and a share of
  // 0.5 to -100, which gives depth. Vertically all layers move alike, so they keep their height
  // relative to the ground.
  for (const auto& [node, share] : scenery_) node->setPosition(-corner.x * share, -corner.y);
  if (sky_) moveSky(corner.x);
}

/// The picture is as wide as the widest window. In a narrower one it shifts sideways, so that all of it is seen on the
/// way through the level.
void QZGameLayer::moveSky(float x) {
  const Size view = director().getWinSize();
  const float way = getLevelTotalRegion().size.width - view.width, part = way > 0 ? std::clamp(x / way, 0.f, 1.f) : .5f;
  const float hidden = sky_->getContentSize().width * sky_->getScaleX() - view.width;
  // At the level's left end `part` is 0 and the picture's left edge meets the window's; at the
  // right end, the right edges meet. A level no wider than the window shows the middle.
  sky_->setPosition(view.width / 2 + hidden * (.5f - part), view.height / 2);
}

Point QZGameLayer::convertScreenPosToMapSpace(Point position) const {
  return position + cameraRegionToMapSpace().origin;
}

Rect QZGameLayer::screenRegionToMapSpace(const Rect& region) const {
  return {convertScreenPosToMapSpace(region.origin), region.size};
}

Rect QZGameLayer::cameraRegionToMapSpace() const {
  const Size view = director().getWinSize();
  return {{camera_.x - view.width / 2, camera_.y - view.height / 2}, view};
}

void QZGameLayer::shakeMap(MAP_SHAKE_DIRECTION direction, unsigned times, float amplitude, float delay, bool force) {
  if (times == 0 || (shakes_ > 0 && !force)) return;
  // Counts from the call on, so a shake that still waits for its delay also holds off others
  // without `force`.
  ++shakes_;
  const Point way = direction == SHAKE_HORIZONTAL ? Point{amplitude, 0} : Point{0, amplitude};
  const auto end = [this] {
    if (--shakes_ == 0) shaken_->setPosition(0, 0);  // removes rounding errors
  };
  // Each round takes 0.4 seconds and its moves add up to zero. The moves are relative, so forced
  // shakes can overlap, and only the last one to end resets the position.
  shaken_->runAction(act::sequence(
      {act::wait(delay),
       act::repeat(times, act::sequence({act::moveBy(.1f, -way), act::moveBy(.2f, way * 2), act::moveBy(.1f, -way)})),
       act::call(end)}));
}

// `shaken_` runs the shakes itself, so it needs the same manager. This can only be called after
// `build` has made that node.
void QZGameLayer::setActionManager(ActionManager* manager) {
  Layer::setActionManager(manager);
  shaken_->setActionManager(manager);
}
