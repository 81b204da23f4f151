#pragma once
#include "Classes/ui/boards/board_frame_layer.h"

class QZInitiativeSkillLayer;
class QZPassiveSkillLayer;

/// Where the player learns what his hero can do, and lays his skills under the buttons. It opens in a fight, too.
class QZSkillBoardLayer : public QZBoardFrameLayer {
 public:
  static QZSkillBoardLayer* create() { return make<QZSkillBoardLayer>(); }
  bool init() override;
  void onEnter() override;
  void tabClicked(unsigned index) override;

  /// What a lesson's step leaves him; 0 = everything.
  void adjustComponentsEnabledByGuideStepID(unsigned step);
  Rect showLesson(unsigned step);  ///< prepares it, and answers where he touches

 protected:
  std::vector<Tab> tabs() override;
  const char* getTabNavigatorActiveBgImg() override { return "tab_active_bg_l.png"; }
  const char* getTabNavigatorInActiveBgImg() override { return "tab_inactive_bg_l.png"; }

 private:
  void showHelp(Object*);

  Ref<QZInitiativeSkillLayer> active_;
  Ref<QZPassiveSkillLayer> passive_;
};
