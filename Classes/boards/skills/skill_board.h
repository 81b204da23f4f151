#pragma once
#include "Classes/ui/boards/board_frame_layer.h"

class QZInitiativeSkillLayer;
class QZPassiveSkillLayer;

/// The board for learning skills and assigning them to buttons. It can be opened during a fight, too.
class QZSkillBoardLayer : public QZBoardFrameLayer {
 public:
  static QZSkillBoardLayer* create() { return make<QZSkillBoardLayer>(); }
  bool init() override;
  void onEnter() override;
  void tabClicked(unsigned index) override;

  /// Opens the tab for this tutorial step, and disables what the player mustn't touch. 0: enables all controls.
  void adjustComponentsEnabledByGuideStepID(unsigned step);
  Rect showLesson(unsigned step);  ///< prepares the step, and returns the box that the player must touch

 protected:
  std::vector<Tab> tabs() override;
  const char* getTabNavigatorActiveBgImg() override { return "tab_active_bg_l.png"; }
  const char* getTabNavigatorInActiveBgImg() override { return "tab_inactive_bg_l.png"; }

 private:
  void showHelp(Object*);

  Ref<QZInitiativeSkillLayer> active_;
  Ref<QZPassiveSkillLayer> passive_;
};
