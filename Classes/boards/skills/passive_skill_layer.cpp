/*
 * Adds a grid of passive skills and their levels to the left of the shared skill page. The base
 * page calls updateContent() when the skills or the centred skill change, and the grid is then
 * built again from the manager's list. For the centred skill, describe() gives the values of the
 * grade that the player would buy next.
 */
#include "Classes/boards/skills/passive_skill_layer.h"

#include "Classes/boards/skills/skill_lessons.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/currency_row.h"

using namespace ui;

namespace {

std::string levelText(int grade) { return "Lv" + std::to_string(grade); }

// The first picture ends 8 to the left of the node's origin; the second one and the tick follow it
// to the right.
Node* highestMark() {
  Node *mark = Node::create(), *first = picture("txt_highest_grade_0.png"),
       *second = picture("txt_highest_grade_1.png");
  lay(*mark, {{first, at(-8, 0).by(kRight)},
              {second, rightOf(first, 0)},
              {picture("item_token_tick.png"), rightOf(second, 0)}});
  return mark;
}

}  // namespace

bool QZPassiveSkillLayer::init() {
  lay(*this, {{patch("frm_board_substrate.png", {111, 235}), at(66, 131)}, {text("已学技能 ", {13}), at(66, 235)}});
  return SkillPage::init({.list = 1,
                          .hint = "被动技能等级上限为80级,雷音寺可获得战功",
                          .lent = "雇佣角色无法学习和升级技能 ",
                          .done = highestMark(),
                          .purse = CurrencyRow::create({QZSpiritComponent::create(), QZExploitComponent::create()})});
}

/// Shows the learned skills in two columns.
void QZPassiveSkillLayer::updateContent() {
  SkillPage::updateContent();
  // Starting from an empty node means that changed levels need no bookkeeping. It must be in place
  // before the loop adds to it.
  replaceChild(*this, grid_, Node::create(), at(0, 0));
  int nth = 0;
  for (const auto& skill : skills().getPassiveSkills()) {
    // Integer division gives the row: the skill with nth = 3 goes to the right column, x = 93, in
    // the second row, y = 130.
    const Point place{nth % 2 ? 93.f : 39.f, 200.f - 70 * static_cast<float>(nth / 2)};
    // Counted before the check below, so a skill that isn't learned still takes up a place, with
    // an empty background.
    ++nth;
    lay(*grid_, {{picture("item_skill_bg.png"), at(place.x, place.y)}});
    if (!skill->isLearned()) continue;
    lay(*grid_, {{QZSprite::create("interface/skills/role_" + std::to_string(skill->getSkillID()) + ".png"),
                  at(place.x, place.y)},
                 {text(levelText(skill->getGrade()), {15}), at(place.x, place.y - 30)}});
  }
}

/// Describes the next grade, or the effect of the highest one.
SkillPage::Said QZPassiveSkillLayer::describe(const QZSkillObj& skill) const {
  const bool isHighest = !skill.isUpgradeable();
  // Grade 4 is described as grade 5 while an upgrade is possible; at the top the grade stays as it
  // is.
  const int grade = skill.getGrade() + !isHighest;
  const auto& info = skill.getSkillInfo();
  std::string gains = "技能说明: ";
  const auto values = skills().getPassiveAttributeByGrade(skill.getSkillID(), grade);
  // Pairs the nth label with the nth value, one pair a line. A value without a label is still
  // shown, after two spaces.
  for (size_t i = 0; i < values.size(); ++i)
    gains.append(i ? "\n" : "").append(i < info.size() ? info[i] : "").append("  ").append(values[i]);
  return {skill.getSkillName() + "  " + levelText(grade), gains, isHighest};
}

// The result is ignored, so a refused attempt completes the step too.
void QZPassiveSkillLayer::tried(bool) { finishLessonStep(SkillLessons::kLearnPassive); }
