#pragma once
#include "Classes/pictures/sprite.h"

enum MISSION_COMPLETED_TYPY : int {
  MISSION_TOWN_COMPLETED,
  MISSION_TOWN_ACCEPTABLE,
  MISSION_GUILD_COMPLETED,
  MISSION_GUILD_ACCEPTABLE
};

/// A hopping sign for a mission: on a resident, a button or a row of a list.
class QZMissionMarkSpr : public QZSprite {
 public:
  void onEnter() override;

  virtual void runDefaultAction() { runJumpAction(); }
  void runJumpAction();
  void runRotateAction();
  /// Ignores types that this sign doesn't show.
  virtual void setTextureWithMissionType(MISSION_COMPLETED_TYPY type) = 0;

 protected:
  void showSign(MISSION_COMPLETED_TYPY type);
};

/// "!": a mission is completed.
class QZMissionCompleteSpr : public QZMissionMarkSpr {
 public:
  static QZMissionCompleteSpr* create() { return make<QZMissionCompleteSpr>(); }
  QZMissionCompleteSpr() { showSign(MISSION_TOWN_COMPLETED); }
  void setTextureWithMissionType(MISSION_COMPLETED_TYPY type) override {
    if (type == MISSION_TOWN_COMPLETED || type == MISSION_GUILD_COMPLETED) showSign(type);
  }
};

/// "?": a mission is available.
class QZMissionAcceptableSpr : public QZMissionMarkSpr {
 public:
  static QZMissionAcceptableSpr* create() { return make<QZMissionAcceptableSpr>(); }
  QZMissionAcceptableSpr() { showSign(MISSION_TOWN_ACCEPTABLE); }
  void setTextureWithMissionType(MISSION_COMPLETED_TYPY type) override {
    if (type == MISSION_TOWN_ACCEPTABLE || type == MISSION_GUILD_ACCEPTABLE) showSign(type);
  }
};
