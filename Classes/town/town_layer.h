#pragma once
#include <vector>

#include "Classes/heroes/role_info_desc.h"
#include "Classes/world/map/game_layer.h"

class QZPortal;
class QZRoleObj;

/// The ground of a town. The player's hero walks to where the player taps, which an arrow marks.
class QZTownLayer : public QZGameLayer {
 public:
  /// Returns null if there is no record.
  static QZTownLayer* createWithLevelData(const QZLevelData* level);
  bool initWithLevelData(const QZLevelData* level);

  void addGameNodeToTown(Node* node, int z, int tag = Node::kNoTag) { addGameNodeToMap(node, z, tag); }
  QZ_PROPERTY(Weak<QZRoleObj>, getRoleInTown, setRoleInTown);
  /// Called when the hero has arrived, or is already there.
  virtual void handleRoleReachDestination();

  void setArrowVisiableAndRunAction(bool visible, Point place = {});
  void setBubbleVisiableAndRunAction(bool visible, Point place = {});  ///< marks a character or building to visit
  void hideMarks();

  // --- Destinations for other heroes. (0, 0): none
  virtual Point getPosByPosFlag(int /*flag*/) const { return {}; }
  Point getPortalPosByIndex(int index) const;
  Rect getPortalBoxInWorld(int index) const;  ///< rectangle of the sign above the gate

  bool touchBegan(Touch* touch) override;

 protected:
  /// Returns whether a character or building is at this place. Then sets `goal` to where the hero stops, and a speech
  /// bubble marks it.
  virtual bool aimAt(Point /*place*/, Point& /*goal*/) { return false; }
  void addPortals(const QZLevelData& level);
  /// Returns null if there is none.
  QZPortal* getPortalTouched(Point place) const;

 private:
  Point groundBelow(Point place) const;
  Node* createArrow();
  Node* createBubble();

  Ref<Node> arrow_, bubble_;
  std::vector<Ref<QZPortal>> portals_;
};
