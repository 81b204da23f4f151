#pragma once
#include <map>

#include "Classes/data/feature_data.h"
#include "Classes/features/guild/buildings/building.h"
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// A building as it stands in the guild's town, with its billboard. Its record lists pictures in groups; which groups
/// show depends on how far it is.
class QZGuildBuildingSprite : public Node {
 public:
  enum Part : int { BILLBOARD = 1, BILLBOARD_CONTENT = 2, HOUSE = 3, GROUND = 5 };
  enum Group : int { SHIELD = 1, SIGN_GROUP = 2, NEVER = 3, WORKS_GROUP = 4, GROUND_GROUP = 5, HOUSE_GROUP = 6 };

  static QZGuildBuildingSprite* create(const QZGuildBuildingData* record, QZGuildBuildingInfo* building) {
    return make<QZGuildBuildingSprite>(record, building);
  }
  using Node::init;
  bool init(const QZGuildBuildingData* record, QZGuildBuildingInfo* building);

  int getBuildingID() const { return static_cast<int>(record_->id); }
  QZGuildBuildingInfo* getBuildingVisitor() const { return building_; }
  void updateBuildingInfo();

  // --- In the town
  Rect getBillboardBBox() const { return boxOf(BILLBOARD); }
  Rect getCurrentStateSpriteBBox() const { return boxOf(isBuilt() ? HOUSE : GROUND); }

 private:
  bool isBuilt() const { return building_ && building_->isBuilt(); }
  Rect boxOf(Part part) const;
  void updateBillboardContent();

  const QZGuildBuildingData* record_ = nullptr;
  Ref<QZGuildBuildingInfo> building_;             // null for one that nobody can build yet
  std::vector<std::pair<int, Ref<Node>>> parts_;  // with their groups
};
