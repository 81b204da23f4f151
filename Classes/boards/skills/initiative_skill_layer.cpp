/*
 * Adds the equipped skills and the reset button to the left of the shared skill page. The base
 * page drives it: updateContent() hands the current skills to the slots, and describe() supplies
 * the texts for the centred skill. Centring, tapping, learning and dragging a skill also complete
 * steps of the tutorial. A reset changes the skills through the bag or the skill manager and
 * leaves the redrawing to the event that follows.
 */
#include "Classes/boards/skills/initiative_skill_layer.h"

#include "Classes/account/player.h"
#include "Classes/boards/skills/skill_lessons.h"
#include "Classes/boards/skills/skill_slots.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/currency_row.h"
#include "Classes/ui/windows/answer.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

Node* learntMark() {
  Node* mark = picture("txt_have_learned.png");
  lay(*mark, {{picture("item_token_tick.png"), at(kRight, 0, -3).by(kLeft)}});
  return mark;
}

// --- Resetting skills. An event then updates the page

void resetByPotion() {
  // Looks for the potion again, because it may be gone by the time the player confirms. A missing
  // potion and a failed use give the same tip.
  QZItem* potion = bag().anyItemByDataID(ID_FOGETTING_SOUP_);
  showTip(potion && bag().useItemInBag(potion, nullptr) ? "重置技能成功。 " : "没有孟婆药剂。 ");
}
// The continuation of a payment: no item is involved, so the skills are cleared directly.
void resetForPoints() {
  QZSkillManager::sharedManager()->clearInitiativeSkills();
  showTip("重置技能成功。 ");
}

}  // namespace

bool QZInitiativeSkillLayer::init() {
  slots_ = SkillSlots::create({this, &QZInitiativeSkillLayer::moved});
  reset_ = button(0, "btn_common_green_m.png", "btn_text_reset_skill.png", {this, &QZInitiativeSkillLayer::askToReset});
  lay(*this, {{patch("frm_board_substrate.png", {114, 235}), at(69, 131)},
              {text("已装备技能 ", {13}), at(69, 235)},
              {patch("frm_gray_substrate.png", {88, 20}), at(69, 120)},
              {text("拖动可调换位置 ", {10, kWhite}), at(69, 120)},
              {text("备用技能 ", {12}), at(25, 85).by(kLeft)},
              {slots_, at(0, 0)},
              {reset_, at(69, 36)}});
  return SkillPage::init({.list = 0,
                          .hint = "只能学习5个技能，孟婆药剂可以重置技能 ",
                          .lent = "雇佣角色无法重置和学习技能 ",
                          .done = learntMark(),
                          .purse = CurrencyRow::create({QZSpiritComponent::create()})});
}

void QZInitiativeSkillLayer::setEnabled(bool enabled) {
  SkillPage::setEnabled(enabled);
  slots_->setEnabled(enabled);
  reset_->setEnabled(enabled);
}

void QZInitiativeSkillLayer::updateContent() {
  SkillPage::updateContent();
  slots_->show(skills());
  // A hired hero's skills can't be reset, so the button disappears with the learn button.
  reset_->setVisible(!isLent());
}

void QZInitiativeSkillLayer::skillWillBeCentered(SkillFace* skill) {
  SkillPage::skillWillBeCentered(skill);
  found();
}

/// Completes the tutorial's step for a tap on any skill, also on the centred one, which doesn't scroll.
void QZInitiativeSkillLayer::tableCellTouched(TableView* strip, TableViewCell* cell) {
  SkillPage::tableCellTouched(strip, cell);
  found();
}

/// Waits until the strip has stopped, since the next step may scroll it.
void QZInitiativeSkillLayer::found() {
  constexpr float kSettles = .3f;
  runAction(act::sequence({act::wait(kSettles), act::call([] { finishLessonStep(SkillLessons::kFind); })}));
}

// Covers x from 16 to 122 and y from 62 to 228 in the slots' own coordinates, which leaves a
// margin around the slot centres between (42, 87) and (97, 201).
Rect QZInitiativeSkillLayer::getSlotsBoxInWorld() const {
  return {slots_->toWorld({16, 62}), {106, 166}};  // including the reserve slot
}

// An active skill is done as soon as it is learned, so the page then shows the mark in place of
// the button. Without any info text, the description is just its heading.
SkillPage::Said QZInitiativeSkillLayer::describe(const QZSkillObj& skill) const {
  const auto& info = skill.getSkillInfo();
  return {skill.getSkillName(), "技能说明：" + (info.empty() ? std::string() : info.front()), skill.isLearned()};
}

void QZInitiativeSkillLayer::tried(bool learnt) {
  if (learnt) finishLessonStep(SkillLessons::kLearn);
}

// Takes the slot where the skill was dropped. Dragging from 1 to 3 completes the step, but
// dragging from 3 to 1 doesn't.
void QZInitiativeSkillLayer::moved(int slot) {
  if (slot > 1) finishLessonStep(SkillLessons::kMove);
}

// A potion in the bag takes precedence, and the player is then merely asked to confirm. Otherwise
// the reset is offered for a price, and resetForPoints() is handed over as the action that follows
// payment.
void QZInitiativeSkillLayer::askToReset(Object*) {
  if (bag().anyItemByDataID(ID_FOGETTING_SOUP_)) return confirm("确定要使用孟婆药剂重置技能吗？ ", resetByPotion);
  pay(*this,
      {.question = "当前没有孟婆药剂，要不要花费%s立即重置技能？",
       .service = QZStoreManager::RESET_SKILLS,
       .saves = SavedGame::SAVE_ROLE},
      resetForPoints);
}
