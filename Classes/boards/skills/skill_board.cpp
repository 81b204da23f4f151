/*
 * Joins the pages for active and passive skills in one board with two tabs, and runs the tutorials
 * on it. At program start the board and its lesson steps are registered. When a step begins,
 * showLesson() first restricts the controls by means of a table, then asks the page concerned for
 * the box to touch. Entering the board applies step 0, which lifts such restrictions.
 */
#include "Classes/boards/skills/skill_board.h"

#include <algorithm>

#include "Classes/boards/skills/initiative_skill_layer.h"
#include "Classes/boards/skills/passive_skill_layer.h"
#include "Classes/boards/skills/skill_lessons.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"

using namespace ui;

namespace {

const Board registration({.kind = BOARD_SKILLS,
                          .create = QZSkillBoardLayer::create,
                          .sign = "btn_pop_skill.png",
                          .inFights = true,
                          .kept = true});

// Indices of the tabs; they must match the order in which tabs() lists the pages.
enum { ACTIVE, PASSIVE };

constexpr std::string_view kHelp =
    "• 最多只能学习5个主动技能。 <br>"
    "• 使用孟婆药剂可以重置技能。 <br>"
    "• 一些带有额外效果的技能<br>  在备用框中也能发挥效果。 ";

// --- Tutorials

using L = SkillLessons;

// Steps that limit the controls: `tabs` tells whether the tabs can be used, `page` whether the
// active page can. For kOpenPassive the tabs work, the active page doesn't, and the current tab
// stays open. Steps without a row leave these controls enabled.
constexpr struct {
  unsigned step;
  int tab;  // -1: stays on the current tab
  bool tabs, page;
} kSteps[] = {{L::kActiveSkills, ACTIVE, false, false},
              {L::kFind, -1, false, true},
              {L::kOpenPassive, -1, true, false},
              {L::kPassiveSkills, PASSIVE, false, true}};

// The value itself has no meaning; initialising it runs the loop that registers the steps. The
// cast to the board's class relies on the steps being registered for BOARD_SKILLS.
const bool lessons = [] {
  for (const unsigned step :
       {L::kActiveSkills, L::kFind, L::kLearn, L::kMove, L::kOpenPassive, L::kPassiveSkills, L::kLearnPassive})
    LessonStep(step, BOARD_SKILLS,
               [step](Node& board) { return static_cast<QZSkillBoardLayer&>(board).showLesson(step); });
  return true;
}();

}  // namespace

// Has to run before any step is applied, since adjustComponentsEnabledByGuideStepID() uses active_
// without checking it.
std::vector<Tab> QZSkillBoardLayer::tabs() {
  active_ = QZInitiativeSkillLayer::create();
  passive_ = QZPassiveSkillLayer::create();
  return {{"tab_text_initiative_skill_*_bg.png", active_}, {"tab_text_passive_skill_*_bg.png", passive_}};
}

bool QZSkillBoardLayer::init() {
  if (!QZBoardFrameLayer::init()) return false;
  getTabNavigation().setTabOffset({30, 0});  // room for the help button
  auto* help = button(1, "btn_help.png", "", {this, &QZSkillBoardLayer::showHelp});
  lay(*this, {{help, atDesign(22, 298)}});
  unshieldUIComponent(help);
  return true;
}

void QZSkillBoardLayer::onEnter() {
  QZBoardFrameLayer::onEnter();
  adjustComponentsEnabledByGuideStepID(0);
}

void QZSkillBoardLayer::tabClicked(unsigned index) {
  if (index == PASSIVE) finishLessonStep(L::kOpenPassive);
}

Rect QZSkillBoardLayer::showLesson(unsigned step) {
  constexpr Size kTab{90, 34};
  adjustComponentsEnabledByGuideStepID(step);
  switch (step) {
    case L::kFind:
      return active_->getStripBoxInWorld();
    case L::kLearn:
      return active_->offerSkill();
    case L::kMove:
      return active_->getSlotsBoxInWorld();
    case L::kOpenPassive:
      // Treats the tab's position as its centre: the box begins 45 to the left of it and 17 below.
      return {getTabNavigation().getTabPosInWorldSpace(PASSIVE) - Point{kTab.width / 2, kTab.height / 2}, kTab};
    case L::kLearnPassive:
      return passive_->offerSkill();
    default:
      return {};  // the player only has to read
  }
}

void QZSkillBoardLayer::showHelp(Object*) { showOver(*this, QZEasyInfoAlertLayer::explain(kHelp, {335, 165})); }

void QZSkillBoardLayer::adjustComponentsEnabledByGuideStepID(unsigned step) {
  // Step 0 and kLearn, for example, have no row, so `free` is true and the open tab is kept.
  const auto row = std::find_if(std::begin(kSteps), std::end(kSteps), [step](auto& one) { return one.step == step; });
  const bool free = row == std::end(kSteps);
  if (!free && row->tab >= 0) setCurrentTab(row->tab);
  getTabNavigation().setEnabled(free || row->tabs);
  active_->setEnabled(free || row->page);
}
