#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "Classes/world/map/region_margin.h"
#include "Classes/world/map/terrain.h"
#include "engine/stage/layer.h"

class QZLevelData;
class QZSubLevelData;

enum MAP_SHAKE_DIRECTION { SHAKE_VERTICAL = 0, SHAKE_HORIZONTAL = 1 };

/// A listener: it hears when the camera has arrived where it was sent.
class QZGameLayerCameraDelegate : public virtual Watchable {
 public:
  virtual void cameraMovingFinished(Point camera) = 0;
};

/// A level's map: its scenery, its ground, all that lives on it, and the camera that looks at a part of it. Points of
/// the map count from its lower left corner. Where a level has no map file it is flat.
class QZGameLayer : public Layer {
 public:
  static QZGameLayer* createWithSubLevelData(const QZSubLevelData* level);
  static QZGameLayer* createWithLevelData(const QZLevelData* level);
  static QZGameLayer* createFlat(float width);
  QZGameLayer();
  ~QZGameLayer() override;
  bool initWithSubLevelData(const QZSubLevelData* level);
  bool initWithLevelData(const QZLevelData* level);

  /// Things of the game stand in front of the scenery, by z: portals 100, enemies 200, loot 400, traps 595, heroes and
  /// their weapons 600, bullets 700, numbers 800.
  void addGameNodeToMap(Node* node, int z, int tag = 0);
  /// Between two skies.
  void switchVisibleBG();
  /// Night falls over all that is on the map, or lifts, within so many seconds.
  void setDark(bool dark, float seconds);
  bool isDark() const { return dark_; }

  // --- The ground. Tiles are counted from the lower left.
  Size mapTileSizeInPoints() const { return terrain_.getTileSize(); }
  Size mapSizeInTiles() const;
  Point tileCoordinateForPosition(Point position) const;
  bool isMapGridSolid(Point tile, bool terracesOnly) const;
  bool isMapPostitionSoild(Point position, bool terracesOnly) const;
  /// Only these maps have walls and ceilings.
  bool isObjNeedsWallTestWhileMoving() const { return hasWalls_; }
  /// True when ground or a wall is in the way: then `reached` is where one lands, or the last free point. Else it is
  /// left as it was.
  bool searchReachablePosWithSolidTest(Point from, Point to, Point& reached) const {
    return terrain_.findObstacle(from, to, reached);
  }

  // --- Where one may be
  Rect getLevelTotalRegion() const;
  /// What is in view and one view more on each side: there things of the map exist.
  Rect getTMXLayerTotalRect() const;
  /// The nearest place within the level and the region (an empty one = no limit). One that is too narrow: its middle.
  Point positionLimiter(Point position, const Rect& region, const QZRegionMargin& margin) const;

  // --- The camera: the point of the map in the middle of the window
  Point getCameraPosition() const { return camera_; }
  /// As near as its region allows; within so many seconds, and then the delegate hears of it.
  void setCameraPosition(Point position, float seconds);
  /// Follows somebody, and goes ahead of him.
  void pushCameraByPosition(Point position, float seconds, bool smoothly);
  /// The share of the view that is behind him when he runs; 0.5 = he is always in the middle.
  void setSafeCameraMarginHorizontalCoeff(float share) { safeMargin_ = share; }
  bool getIsCameraPanning() const { return panning_; }
  void setCameraDelegate(QZGameLayerCameraDelegate* delegate) { cameraDelegate_ = delegate; }
  Rect getCameraLimitationRegion() const;  ///< the whole level when none was set
  /// When it shows more than that now, it goes back within so many seconds.
  void setCameraLimitationRegion(const Rect& region, float seconds = 0);
  QZ_PROPERTY(float, getEarthBelow, setEarthBelow, 88);  ///< shows under the ground: there lie the player's thumbs
  /// Where one may fight ends so far before the picture does: there lie the buttons.
  static constexpr float kRoomForButtons = 110;
  float getCameraViewWidth() const;
  float getCameraViewHeight() const;
  Point convertScreenPosToMapSpace(Point position) const;
  Rect screenRegionToMapSpace(const Rect& region) const;
  Rect cameraRegionToMapSpace() const;

  /// To and fro, `times` times, after a delay. While the map shakes, only a forced one counts.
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
  Ref<Node> sky_;     // behind all that moves
  Ref<Node> shaken_;  // between the window and all that moves
  Ref<Node> ground_;  // carries what lives on the map
  Ref<Node> night_;   // lies over it
  bool dark_ = false;
  struct Scenery {
    Ref<Node> node;
    float share;  // of the camera's way
  };
  std::vector<Scenery> scenery_;
  Point camera_;
  Rect cameraRegion_;
  float safeMargin_ = .4f;
  // Whom the camera follows: where he is, where he would turn it round from, and which way he goes
  float followed_ = -10000, turn_ = 0, way_ = 1;
  bool panning_ = false;
  int shakes_ = 0;
  Weak<QZGameLayerCameraDelegate> cameraDelegate_;
};
