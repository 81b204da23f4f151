#pragma once
#include <vector>

#include "Classes/data/feature_data.h"
#include "Classes/features/guild/buildings/building.h"
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZGuildProgressBar;

/// A building in the guild's town, with its billboard. Its record has pictures in groups, which are shown depending on
/// the building's state.
class QZGuildBuildingSprite : public Node {
 public:
  /// Tags of pictures that code needs.
  enum Part : int {
    BILLBOARD = 1,
    BILLBOARD_CONTENT = 2,
    HOUSE = 3,
    GROUND = 5,
    BURST = 7,       ///< shown when the building gets a new level
    UNSHIELDED = 9,  ///< hidden while there is a shield
    INVASION_TIME = 15,
    PROGRESS = 16
  };
  enum Group : int { SHIELD = 1, SIGN, NEVER, WORKS, ON_GROUND, BUILT, ATTACK, MISSION_DONE, MISSION_OPEN, INVASION };

  static QZGuildBuildingSprite* create(const QZGuildBuildingData* record, QZGuildBuildingInfo* building) {
    return make<QZGuildBuildingSprite>(record, building);
  }
  using Node::init;
  bool init(const QZGuildBuildingData* record, QZGuildBuildingInfo* building);
  void onEnter() override;
  void update(float) override;

  int getBuildingID() const { return static_cast<int>(record_->id); }
  QZGuildBuildingInfo* getBuildingVisitor() const { return building_; }
  void updateBuildingInfo();

  // --- Position
  Rect getBillboardBBox() const { return boxOf(BILLBOARD); }
  Rect getCurrentStateSpriteBBox() const { return boxOf(mainPart()); }

 private:
  Part mainPart() const { return building_ && building_->isBuilt() ? HOUSE : GROUND; }
  Rect boxOf(Part part) const;
  unsigned groupsNow() const;
  bool isNextTarget() const;
  void show(unsigned groups);
  void updateBillboardContent();
  void showWorks();
  void celebrateLevel();
  void flash(bool attacked);

  const QZGuildBuildingData* record_ = nullptr;
  Ref<QZGuildBuildingInfo> building_;             // null if it can't be built yet
  std::vector<std::pair<int, Ref<Node>>> parts_;  // pictures with their groups
  Ref<QZGuildProgressBar> bar_;                   // created when construction begins
  unsigned shown_ = 0;
  int knownState_ = -1, knownLevel_ = -1;
};
