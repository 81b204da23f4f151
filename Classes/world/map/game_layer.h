#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "Classes/world/map/region_margin.h"
#include "Classes/world/map/terrain.h"
#include "engine/stage/layer.h"

class QZLevelData;
class QZSubLevelData;

enum MAP_SHAKE_DIRECTION { SHAKE_VERTICAL = 0, SHAKE_HORIZONTAL = 1 };

/// A listener for the end of a camera movement.
class QZGameLayerCameraDelegate : public virtual Watchable {
 public:
  virtual void cameraMovingFinished(Point camera) = 0;
};

/// A level's map: scenery, terrain, all objects on it, and the camera. Map coordinates begin at the lower left corner.
/// A level without a map file is flat.
class QZGameLayer : public Layer {
 public:
  static QZGameLayer* createWithSubLevelData(const QZSubLevelData* level);
  static QZGameLayer* createWithLevelData(const QZLevelData* level);
  static QZGameLayer* createFlat(float width);
  QZGameLayer();
  ~QZGameLayer() override;
  bool initWithSubLevelData(const QZSubLevelData* level);
  bool initWithLevelData(const QZLevelData* level);

  /// Adds an object in front of the scenery. Values of `z`: portals 100, enemies 200, loot 400, traps 595, heroes and
  /// their weapons 600, bullets 700, numbers 800.
  void addGameNodeToMap(Node* node, int z, int tag = 0);
  /// Switches the sky between day and dusk.
  void switchVisibleBG();
  /// Fades the whole map to black, or back, within `seconds`.
  void setDark(bool dark, float seconds);
  bool isDark() const { return dark_; }

  // --- Terrain. Tile (0, 0) is at the lower left.
  Size mapTileSizeInPoints() const { return terrain_.getTileSize(); }
  Size mapSizeInTiles() const;
  Point tileCoordinateForPosition(Point position) const;
  bool isMapGridSolid(Point tile, bool terracesOnly) const;
  bool isMapPostitionSoild(Point position, bool terracesOnly) const;
  /// Returns whether the map has walls and ceilings. On other maps, only the ground stops a fighter.
  bool isObjNeedsWallTestWhileMoving() const { return hasWalls_; }
  /// Returns whether ground or a wall is in the way. `reached` is then the ground to stand on, or the last free point.
  /// Otherwise it doesn't change.
  bool searchReachablePosWithSolidTest(Point from, Point to, Point& reached) const {
    return terrain_.findObstacle(from, to, reached);
  }

  // --- Limits of movement
  Rect getLevelTotalRegion() const;
  /// Returns the visible part of the map, with one more window width on each side. Map elements only exist there.
  Rect getTMXLayerTotalRect() const;
  /// Returns the nearest position within the level and `region` (empty = no limit). If the region is too narrow,
  /// returns its middle.
  Point positionLimiter(Point position, const Rect& region, const QZRegionMargin& margin) const;

  // --- Camera. Its position is the point of the map in the middle of the window.
  Point getCameraPosition() const { return camera_; }
  /// Moves the camera as near to `position` as its region allows. If that takes time, the delegate is called at the
  /// end.
  void setCameraPosition(Point position, float seconds);
  /// Lets the camera follow the hero, and shows more of what is in front of it.
  void pushCameraByPosition(Point position, float seconds, bool smoothly);
  /// Sets the share of the window that is behind a running hero; 0.5 = the hero stays in the middle.
  void setSafeCameraMarginHorizontalCoeff(float share) { safeMargin_ = share; }
  bool getIsCameraPanning() const { return panning_; }
  void setCameraDelegate(QZGameLayerCameraDelegate* delegate) { cameraDelegate_ = delegate; }
  Rect getCameraLimitationRegion() const;  ///< the whole level by default
  /// Limits what the camera shows. If it shows more now, it moves back within `seconds`.
  void setCameraLimitationRegion(const Rect& region, float seconds = 0);
  QZ_PROPERTY(float, getEarthBelow, setEarthBelow, 88);  ///< visible height below the map, covered by the buttons
  /// The distance between the end of the area for fights and the end of the picture. The buttons are there.
  static constexpr float kRoomForButtons = 110;
  float getCameraViewWidth() const;
  float getCameraViewHeight() const;
  Point convertScreenPosToMapSpace(Point position) const;
  Rect screenRegionToMapSpace(const Rect& region) const;
  Rect cameraRegionToMapSpace() const;

  /// Shakes the map `times` times, after a delay. While it shakes, only calls with `force` have an effect.
  void shakeMap(MAP_SHAKE_DIRECTION direction, unsigned times, float amplitude, float delay, bool force);

  void setActionManager(ActionManager* manager) override;

 private:
  struct Plan;
  bool build(const Plan& plan);
  Node* addScenery(int map, float share, int z);
  void layFlatGround(float width);
  void layEarth(int sky);
  void moveCamera(Point position);
  void moveSky(float x);
  Point cameraLimiter(Point position) const;
  float followedX(float x);

  Terrain terrain_;
  bool hasWalls_ = false;
  Ref<Node> sky_;     // behind everything else
  Ref<Node> shaken_;  // moved by `shakeMap`; parent of the scenery and of `ground_`
  Ref<Node> ground_;  // parent of all objects on the map
  Ref<Node> night_;   // black layer over the map
  bool dark_ = false;
  struct Scenery {
    Ref<Node> node;
    float share;  // speed relative to the camera
  };
  std::vector<Scenery> scenery_;
  Point camera_;
  Rect cameraRegion_;
  float safeMargin_ = .4f;
  // The followed hero: last x, farthest x in the current direction, and this direction (1 = right, -1 = left)
  float followed_ = -10000, turn_ = 0, way_ = 1;
  bool panning_ = false;
  int shakes_ = 0;
  Weak<QZGameLayerCameraDelegate> cameraDelegate_;
};
