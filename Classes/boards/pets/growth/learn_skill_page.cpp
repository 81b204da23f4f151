/*
 * Lets the player put a skill book into a single slot and have the shown pet learn from it. The
 * page itself decides nothing about the learning: it hands the pet and the book's id to the pet
 * manager, shows the refusal that comes back, and empties the slot when the manager's callback
 * says so. The grid below shows the skills of the pet.
 */
#include "Classes/boards/pets/growth/learn_skill_page.h"

#include "Classes/boards/pets/skills/skill_grid.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"

using namespace ui;

namespace {

// The tag of the only slot, which learn() uses to find the book, and the key of the list that the
// slot offers.
constexpr int kBook = 0, kBooks = 88;

constexpr const char* kRules =
    "1、点击加号可以选择已获得的宠物被动技能书进行学习\n"
    "2、每次学习会消耗一本技能书，并占用一个技能格子\n"
    "3、每次学习技能很大概率覆盖已存在的技能，小概率会学习在新的格子上\n"
    "4、每一个技能都均分为三个品质依次为：初级、中级、高级\n"
    "5、相同名称品质不同的技能同时只能存在最高品质，无法重复学习";

}  // namespace

bool QZPetLearnSkillLayer::init() {
  slots_ = ItemSlots::create({{.tag = kBook,
                               .place = {36, 193},
                               .hint = "技能书",
                               .list = kBooks,
                               .title = "技能书",
                               .verb = "选择",
                               .none = "还没有宠物技能书",
                               .whenFull = ItemSlot::offersOthers}});
  skills_ = SkillGrid::create(SkillGrid::kFromBooks, {192, 146});
  skills_->setScale(.85f);
  lay(*this,
      {{slots_, at(0, 0)},
       {text("请放入技能书", {10}), at(105, 212)},
       {button(1, "btn_text_pet_skill_about_ver2.png", "", {this, &QZPetLearnSkillLayer::showRules}), at(160, 212)},
       {button(0, "btn_common_green_m_2.png", "btn_text_pet_skill_learn_ver2.png", {this, &QZPetLearnSkillLayer::learn},
               {.titleOffset = {0, 2}}),
        at(120, 185)},
       {text("学习技能有可能覆盖原技能", {12, kLightBrown}), at(92, 153)},
       {skills_, at(92, 10).by(kBottom)}});
  return true;
}

// The slot isn't touched, so a book that was put in stays there when another pet is shown.
void QZPetLearnSkillLayer::show(Pet* pet) {
  pet_ = pet;
  skills_->show(pet);
}

void QZPetLearnSkillLayer::learn(Object*) {
  const QZItem* book = slots_->itemAt(kBook);
  // The slot is cleared only if the callback gets true; otherwise the book stays in it for another
  // try.
  const auto learnt = [this](bool holds) {
    if (holds) slots_->clear();
  };
  // An empty slot is passed on as id 0, and a missing pet as it is. Both are left to learnFrom()
  // to judge.
  showRefusal(pets().learnFrom(*this, pet_, book ? book->getIdentify() : 0, learnt));
}

void QZPetLearnSkillLayer::showRules(Object*) {
  showOver(*this, QZEasyInfoAlertLayer::createForRules("title_rule_ver2.png", kRules, 13));
}
