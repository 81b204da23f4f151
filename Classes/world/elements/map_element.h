#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/lib/registry.h"
#include "Classes/world/objects/game_obj.h"

/// A piece of a level's landscape that does something: it carries, stops, slows or blows away whoever is on the
/// player's side. Each kind enters itself under its type:  const Creator<QZMapElement> wall(MAP_ELEMENT_WALL, …);
class QZMapElement : public QZMovableObj {
 public:
  /// Null without a record, and for a type that nobody has entered.
  static QZMapElement* createMapElement(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager);
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void setSleep(bool sleep) override;

  const QZMapElementData& elementData() const { return static_cast<const QZMapElementData&>(*getData()); }
  float getEffectValue(size_t index) const;  ///< 0 where its record has none
  void setOrientation(int orientation);      ///< other than 0: mirrored

  /// The ways that it closes: from left to right and so on.
  enum SOLID : int { L2R = 1, R2L = 2, U2D = 4, D2U = 8 };
  int getNeedSolidTestDirection() const { return solid_; }
  /// What is solid of it.
  Rect getBoundingBox() const;
  bool isSolidAt(Point point) const;
  /// Then `reached` is the last free point, or the place to stand on.
  bool stops(Point from, Point to, Point& reached) const;

  /// To and fro, so many points a second.
  void doTraversedMovement(Point offset, float speed);
  /// It ends, and leaves the fight.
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
