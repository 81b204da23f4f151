#pragma once
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/marks/mission_state_spr.h"

/// A character in a town, with a mark above it if it has missions. Its position is that of its feet; characters further
/// down are drawn in front.
class TownNPC : public Node {
 public:
  unsigned getNPCId() const { return id_; }
  void setPosition(Point place) override;
  using Node::setPosition;

  void setBodyVisible(bool visible);                                                 ///< the mark stays visible
  void setMissionQuestionMarkVisible(bool visible) { showMark(visible, false); }     ///< a mission can be accepted
  void setMissionExclamationMarkVisible(bool visible) { showMark(false, visible); }  ///< a mission is finished
  void setMissionMarkOffset(Point offset) { mark_->setPosition(mark_->getPosition() + offset); }
  /// Updates the mark from the current missions, those of the town or of the guild's town.
  void updateMissionMask(bool inGuildTown);

 protected:
  /// `body`: null if only the mark is shown.
  bool initNPC(unsigned id, QZAnimation* body, Size size);
  QZAnimation* getBody() const { return body_; }

 private:
  void showMark(bool acceptable, bool complete);

  unsigned id_ = 0;
  Ref<QZAnimation> body_;
  Ref<QZMissionStateSpr> mark_;
};

/// A character made of frames, "npcs/7/7.plist".
class QZNPCObj : public TownNPC {
 public:
  /// `skin`: id of another character whose pictures are used; 0: its own. Returns null if they are missing.
  static QZNPCObj* createNPCWithId(unsigned id, unsigned skin) { return make<QZNPCObj>(id, skin); }
  static QZNPCObj* createDefaultNPCWithId(unsigned id) { return make<QZNPCObj>(id); }
  using Node::init;
  bool init(unsigned id, unsigned skin);
  bool init(unsigned id) { return initNPC(id, nullptr, {}); }
};

/// A character with a skeleton, "skeleton/600000.json".
class QZSkeletonNPCObj : public TownNPC, public QZAnimationDelegate {
 public:
  enum ANIMATION : int { REST, RUN, JUMP, WALK };

  static QZSkeletonNPCObj* createNPCWithId(unsigned id, unsigned skin) { return make<QZSkeletonNPCObj>(id, skin); }
  static QZSkeletonNPCObj* createDefaultNPCWithId(unsigned id) { return make<QZSkeletonNPCObj>(id); }
  using Node::init;
  bool init(unsigned id, unsigned skin);
  bool init(unsigned id) { return initNPC(id, nullptr, {40, 60}); }

  void palyAnimationByKey(int key);
  void animationFinishedPlaying(QZAnimation*) override { palyAnimationByKey(REST); }
  void onEnter() override;
};
