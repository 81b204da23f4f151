#pragma once
#include <vector>

#include "Classes/heroes/role_info_desc.h"
#include "Classes/world/map/game_layer.h"

class QZPortal;
class QZRoleObj;

/// A town's ground. The player's hero walks to where it is touched, and a mark shows where he is going.
class QZTownLayer : public QZGameLayer {
 public:
  /// Null without a record.
  static QZTownLayer* createWithLevelData(const QZLevelData* level);
  bool initWithLevelData(const QZLevelData* level);

  void addGameNodeToTown(Node* node, int z, int tag = Node::kNoTag) { addGameNodeToMap(node, z, tag); }
  QZ_PROPERTY(Weak<QZRoleObj>, getRoleInTown, setRoleInTown);
  /// He has arrived, or is there already.
  virtual void handleRoleReachDestination();

  void setArrowVisiableAndRunAction(bool visible, Point place = {});
  void setBubbleVisiableAndRunAction(bool visible, Point place = {});  ///< he is on his way to talk
  void hideMarks();

  // --- For others who walk about: where they may go. (0, 0) = nowhere special
  virtual Point getPosByPosFlag(int /*flag*/) const { return {}; }
  Point getPortalPosByIndex(int index) const;
  Rect getPortalBoxInWorld(int index) const;  ///< of the sign over it

  bool touchBegan(Touch* touch) override;

 protected:
  /// What stands there may be his aim. Then `goal` becomes where he stops for it, and the answer is true: a mark shows
  /// that he will talk.
  virtual bool aimAt(Point /*place*/, Point& /*goal*/) { return false; }
  void addPortals(const QZLevelData& level);
  /// Null when there is none.
  QZPortal* getPortalTouched(Point place) const;

 private:
  Point groundBelow(Point place) const;
  Node* createArrow();
  Node* createBubble();

  Ref<Node> arrow_, bubble_;
  std::vector<Ref<QZPortal>> portals_;
};
