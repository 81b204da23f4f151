/*
 * Shows one pet with its picture, values and experience, buttons for what can be done with it, and
 * two tabs with details. `init` lays the parts that stay, while `updateContent_impl` refreshes the
 * bar and the title of the first button and rebuilds what depends on the pet as a single node. A
 * change of the pet list leads to `petsChanged`, which refreshes the board or closes it.
 */
#include "Classes/boards/pets/all/pet_info_board.h"

#include "Classes/app/game_states.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/pets/all/pet_feed_board.h"
#include "Classes/boards/pets/all/pet_look.h"
#include "Classes/boards/pets/all/pet_prop_info_layer.h"
#include "Classes/boards/pets/all/pet_skill_info_layer.h"
#include "Classes/boards/pets/growth/develop_board.h"
#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/boards/pets/pet_values.h"
#include "Classes/lib/game_events.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

std::vector<Tab> QZPetInfoBoardLayer::tabs() {
  return {{"tab_text_prop_*.png", make<QZPetPropInfoLayer>()}, {"tab_text_skill_*.png", make<QZPetSkillInfoLayer>()}};
}

bool QZPetInfoBoardLayer::init(Pet* pet) {
  constexpr int kPetGuide = 2;
  constexpr float kBesideLook = 200;
  // The pet is stored before the base class starts, so that `getSelectedPet` already returns it to
  // anything that asks during the base `init`.
  pet_ = pet;
  if (!QZBoardFrameLayer::init()) return false;
  getTabNavigation().setTabOffset({kBesideLook, 0});
  const auto small = [](int tag, std::string_view title, QZSingleButton::Handler tapped) {
    return button(tag, "btn_common_green_s_2.png", title, std::move(tapped));
  };
  // The title given here is a start value. `updateContent_impl` replaces it with the title of the
  // deed that fits the pet.
  help_ = small(HELP, "btn_text_fight_ver2.png", {this, &QZPetInfoBoardLayer::help});
  exp_ = ValueBars::create(experienceBar(), 190);
  const auto openGuide = [this](Object*) { game().openStrategyWebView(kPetGuide, pet_->getData().guide_id); };
  lay(getTabContent(),
      {{patch("frm_board_substrate.png", {204, 122}), at(8, 133).by(kBottomLeft)},
       {patch("frm_board_substrate.png", {204, 120}), at(8, 8).by(kBottomLeft)},
       {help_, at(124, 188)},
       {small(FREE, "btn_text_free_captive_ver2.png", [this](Object*) { askToSetFree(pet_); }), at(182, 188)},
       {small(FEED, "btn_text_feed_ver2.png", [this](Object*) { showOver(*this, QZPetFeedBoardLayer::create(pet_)); }),
        at(124, 154)},
       {small(DEVELOP, "btn_text_develop.png", {this, &QZPetInfoBoardLayer::develop}), at(182, 154)},
       {exp_, at(14, 14).by(kBottomLeft)}});
  lay(*this, {{button(24, "btn_strategy.png", "", openGuide), atDesign(22, 298)}});
  removeShield();
  addChild(ItemsWatcher::create({this, &QZPetInfoBoardLayer::petsChanged}, {QZ_EVENT_PET_LIST_CHANGED}));
  return true;
}

// `pet_` stays set after the player has lost the pet, so a null check wouldn't notice the loss.
// The manager is asked instead.
void QZPetInfoBoardLayer::petsChanged() { pets().owns(pet_) ? updateContent() : closeDirectly(); }

void QZPetInfoBoardLayer::updateContent_impl(const QZError* error) {
  QZBoardFrameLayer::updateContent_impl(error);
  help_->setLabel(picture(petDeed(*pet_).title));
  exp_->show(pet_);
  // The picture, the texts and the values hang on one node at (0, 0). Their places are thus those
  // of the tab content, and one `replaceChild` swaps them together, with no old text left behind.
  auto* look = Node::create();
  lay(*look, {{createPetIcon(*pet_), at(53, 180)},
              {text("Lv " + std::to_string(pet_->getLevel()), {16}), at(20, 240).by(kLeft)},
              {text(pet_->getName(), {15}), at(75, 240).by(kLeft)},
              {createPetValues(pet_, {HP, MP, STR, DEF, CRITICAL, DODGE, HP_RECOVER, MP_RECOVER},
                               {.row = {96, 22}, .size = 12, .ground = "lab_upgrade_prop_bg.png"}),
               at(14, 122).by(kTopLeft)}});
  replaceChild(getTabContent(), look_, look, at(0, 0));
}

// The deed is looked up again at the tap, so it follows the pet's state at that moment and not the
// state when the title was set.
void QZPetInfoBoardLayer::help(Object*) { petDeed(*pet_).work(*this, pet_); }

void QZPetInfoBoardLayer::develop(Object*) {
  // While there is a game scene, the board for development stays shut and the player gets a tip
  // that pets can't be developed in a fight.
  if (gameStates().currentGameScene()) return showTip("战斗中不能培养宠物噢！ ");
  showOver(*this, QZPetDevelopBoardLayer::create(pet_));
}
