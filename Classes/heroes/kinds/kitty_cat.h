#pragma once
#include "Classes/world/objects/movable_obj.h"

class QZGameObj;
class QZKitty;

/// The cat that hero 5 throws. It runs upside down along the upper edge of the screen to the nearer side, climbs down a
/// little and waits there. It attacks the first enemy that enters that half of the view.
///
/// Its position depends on the view that all players share, and on the time of the fight. Only its picture depends on
/// the size of the window.
class QZKittyCat final : public QZMovableObj {
 public:
  static constexpr unsigned kRecord = 5211;  ///< bullet of its attack

  bool init(QZKitty* master);
  void launch(float delay);

 private:
  enum Pose { RUNS, JUMPS, WAITS, LEAPS };

  void _5210CatRunToScreenBorder(float);
  void _5210CatRunToAwaitPoint();
  void _5210CatWait();
  void _5210CatTrySnapNearestHatered(float);
  void _5210CatLaunchSnapBullet(QZGameObj& target);
  void showSchedule(float);
  void turn(bool right, bool headDown, float degrees);

  std::string getSkeletonDataFileRelativePath() const override { return "skeleton/5210.json"; }
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;

  Weak<QZKitty> master_;
  Point start_;  // position on the map
  bool onRight_ = false;
};
