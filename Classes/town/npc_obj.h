#pragma once
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/marks/mission_state_spr.h"

/// Somebody who stands in a town, with a mark over his head when he has to do with missions. His place is where his
/// feet are; who stands lower is in front.
class TownNPC : public Node {
 public:
  unsigned getNPCId() const { return id_; }
  void setPosition(Point place) override;
  using Node::setPosition;

  void setBodyVisible(bool visible);                                                 ///< the mark alone may stay
  void setMissionQuestionMarkVisible(bool visible) { showMark(visible, false); }     ///< there is one to be had
  void setMissionExclamationMarkVisible(bool visible) { showMark(false, visible); }  ///< one is done
  void setMissionMarkOffset(Point offset) { mark_->setPosition(mark_->getPosition() + offset); }
  /// As the missions stand now, those of the town or of the guild's.
  void updateMissionMask(bool inGuildTown);

 protected:
  /// Without a body he only has his mark.
  bool initNPC(unsigned id, QZAnimation* body, Size size);
  QZAnimation* getBody() const { return body_; }

 private:
  void showMark(bool acceptable, bool complete);

  unsigned id_ = 0;
  Ref<QZAnimation> body_;
  Ref<QZMissionStateSpr> mark_;
};

/// One made of frames, "npcs/7/7.plist".
class QZNPCObj : public TownNPC {
 public:
  /// `skin`: looks like that one; 0 = like himself. Null without his pictures.
  static QZNPCObj* createNPCWithId(unsigned id, unsigned skin) { return make<QZNPCObj>(id, skin); }
  static QZNPCObj* createDefaultNPCWithId(unsigned id) { return make<QZNPCObj>(id); }
  using Node::init;
  bool init(unsigned id, unsigned skin);
  bool init(unsigned id) { return initNPC(id, nullptr, {}); }
};

/// One with a skeleton, "skeleton/600000.json".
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
