#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/lib/registry.h"
#include "Classes/world/objects/game_obj.h"

/// A part of a level that affects fighters on the player's side: it carries, stops, slows or hurts them. Each kind
/// registers its class for its type:
///   const Creator<QZMapElement> wall(MAP_ELEMENT_WALL, …);
class QZMapElement : public QZMovableObj {
 public:
  /// Returns null if there is no record, or no class for its type.
  static QZMapElement* createMapElement(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager);
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void setSleep(bool sleep) override;

  const QZMapElementData& elementData() const { return static_cast<const QZMapElementData&>(*getData()); }
  float getEffectValue(size_t index) const;  ///< 0 if the record has no such value
  void setOrientation(int orientation);      ///< 0 = as drawn, 1 = mirrored

  /// The directions in which heroes can't pass; other fighters can. L2R is from left to right, U2D is down.
  enum SOLID : int { L2R = 1, R2L = 2, U2D = 4, D2U = 8 };
  int getNeedSolidTestDirection() const { return solid_; }
  /// Returns the solid part of the element.
  Rect getBoundingBox() const;
  bool isSolidAt(Point point) const;
  /// Returns whether the element stops this movement. `reached` is then the last free point, or the place to stand on.
  bool stops(Point from, Point to, Point& reached) const;

  /// Moves the element to and fro forever, at `speed` points per second.
  void doTraversedMovement(Point offset, float speed);
  /// Removes the element from the fight.
  void destroy();
  void destroyWhenGameObjDead(QZGameObj* fighter);

 protected:
  std::string sheetId() const;
  void loadFrameStyleImgResource_impl() override;
  std::string getSkeletonDataFileRelativePath() const override;
  void scheduleNecessaryObjSelectors() override;

 private:
  void updateSensorBBSchedule(float) { handleCollision(); }
  void syncMovablePositionWithActionNode(float) { setPosition(getMotionNode()->getPosition()); }

  int solid_ = 0, orientation_ = 0;
};

enum MAP_ELEMENT_TYPE : int {
  MAP_ELEMENT_PLATFORM = 1,
  MAP_ELEMENT_SLOUGH = 2,
  MAP_ELEMENT_WIND = 3,
  MAP_ELEMENT_WALL = 4,
};
