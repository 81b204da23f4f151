/*
 * Ties the list of pets to four tabs of pages and keeps track of the selected pet. A choice in the
 * list or a change of the pets leads to an update, which first makes sure that the selection is
 * still owned and then shows it. Other code can open the board at the place where a given item is
 * used. Lessons ask it to bring up a page and get back the page or the box to point at, so these
 * calls change what is visible.
 */
#include "Classes/boards/pets/pet_board.h"

#include "Classes/account/player.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/pets/growth/baptize_page.h"
#include "Classes/boards/pets/growth/evolution_page.h"
#include "Classes/boards/pets/growth/gear_page.h"
#include "Classes/boards/pets/growth/learn_skill_page.h"
#include "Classes/boards/pets/pet_basic_attribute_layer.h"
#include "Classes/boards/pets/pet_feed_layer.h"
#include "Classes/boards/pets/pet_lessons.h"
#include "Classes/boards/pets/pet_list_and_display_layer.h"
#include "Classes/boards/pets/pet_page.h"
#include "Classes/boards/pets/pet_skill_quality_layer.h"
#include "Classes/boards/pets/reset_offer.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

// Registers the board by being constructed at program start; nothing in this file refers to it
// later.
const Board registration({.kind = BOARD_PETS,
                          .create = QZPetInfoBoardLayerVer2::create,
                          .sign = "btn_pop_pet.png",
                          .isOpen = [](std::string*) { return player().isPetModuleOpen(); },
                          .inFights = true,
                          .kept = true});

// --- The lesson to send a pet into the fight. A pet that fights already is taken out first.

constexpr unsigned kRead = 900167, kSend = 900221;
// The first step has no target and returns an empty box, as does the second if the player has no
// pets. The cast holds because both steps belong to BOARD_PETS, which the registration above
// creates as this class.
const LessonStep read(kRead, BOARD_PETS, [](Node&) { return Rect(); }), send(kSend, BOARD_PETS, [](Node&board) {
  if (pets().getPets().empty()) return Rect();
  pets().restOnFightPet();
  return static_cast<QZPetInfoBoardLayerVer2&>(board).getFightButtonBox();
});

enum { ATTRIBUTES, DEVELOP, REFINE, FEED };  // indexes of the tabs

/// Returns why a pet can't wear gear, or an empty text if it can. Only a pet of the last stage can.
std::string_view whyNoDiagrams(const Pet* pet) {
  // The test for null must come first, as the stage is read from the pet.
  return !pet ? "未选中任何宠物" : pet->getStage() < Pet::LAST_STAGE ? "还未超进化，八卦未开启" : "";
}

}  // namespace

void QZPetInfoBoardLayerVer2::loadLayerResources() {
  loadResources("interface/pet_avatar/pet_avatar.plist");
  loadResources("interface/layers/layer_pet_board/layer_pet_board_ver2.plist");
}

Point QZPetInfoBoardLayerVer2::getTabNavigatorPos() { return atDesign(457, 265).in(*this); }

// The order of the tabs must match the enum above, since setCurrentTab() gets those indexes. The
// order inside a PetPages matters as well: showTabLayer(1) means gear under DEVELOP and learning
// from books under REFINE. Pages that are needed later are stored in members on the way, so these
// are unset until this has run.
std::vector<Tab> QZPetInfoBoardLayerVer2::tabs() {
  return {
      {.title = "tab_text_active_attribute_ver2.png",
       .page = PetPages::create("text_title_pet_atrribute_ver2.png",
                                {{"tab_text_basic_attribute_ver2.png", attributes_ = make<QZPetBasicAttributeLayer>()},
                                 {"tab_text_skill_qualification_ver2.png", make<QZPetSkillQualityLayer>()}}),
       .otherTitle = "tab_text_inactive_attribute_ver2.png.png"},
      {.title = "tab_text_active_develop_ver2.png",
       .page = PetPages::create(
           "text_title_pet_develop_ver2.png",
           {{"tab_text_super_evolution_active_ver2.png", evolution_ = make<QZPetSuperEvolutionLayerVer2>()},
            {"tab_text_eight_diagrams_active_ver2.png", gear_ = make<QZPetEquipLayerVer2>(), whyNoDiagrams}}),
       .otherTitle = "tab_text_inactive_develop_ver2.png.png"},
      {.title = "tab_text_*_refine_ver2.png",
       .page = PetPages::create("text_title_pet_refine_ver2.png",
                                {{"tab_text_petbaptize_active_ver2.png", make<QZPetBaptizeLayerVer2>()},
                                 {"tab_text_pet_learnskill_active_ver2.png", make<QZPetLearnSkillLayer>()}})},
      {.title = "tab_text_*_feed_ver2.png",
       .page = PetPages::create("text_title_pet_feed_ver2.png", {{"", feed_ = make<QZPetFeedLayer>()}})}};
}

bool QZPetInfoBoardLayerVer2::init() {
  if (!QZBoardFrameLayer::init()) return false;
  getTabNavigation().setTabOffset({4, -28});
  removeShield();
  pets_ = QZPetListAndDisplayLayer::create({this, &QZPetInfoBoardLayerVer2::select});
  lay(getTabContent(), {{pets_, at(10, 10).by(kBottomLeft)}});
  // Repeats the update when the list of pets changes, for instance so that a pet that is gone
  // doesn't stay selected.
  addChild(ItemsWatcher::create({this, &QZBoardFrameLayer::updateContent}, {QZ_EVENT_PET_LIST_CHANGED}));
  return true;
}

void QZPetInfoBoardLayerVer2::select(Pet* pet) {
  // Stored before the update, which reads it.
  selected_ = pet;
  updateContent();
}

/// Updates the board. If no pet is selected any more, selects the one that fights, or the first.
void QZPetInfoBoardLayerVer2::updateContent_impl(const QZError* error) {
  QZBoardFrameLayer::updateContent_impl(error);
  const auto& all = pets().getPets();
  // getOnFightPet() may yield null, hence the second fallback to the first pet. With no pets at
  // all the selection stays null, and the list is shown without one.
  if (!pets().owns(selected_)) selected_ = pets().getOnFightPet();
  if (!selected_ && !all.empty()) selected_ = all.front().get();
  pets_->show(selected_);
}

void QZPetInfoBoardLayerVer2::setVisibleContent(int item) {
  // Finds the place where the item is used. A pill for skills opens the second page of ATTRIBUTES,
  // one for attributes the first page there, and a skill book the second page of REFINE. Anything
  // else goes to FEED, where it is chosen as food.
  const bool resetsSkills = item == ResetOffer::kSkills.pill, teaches = isPetPassiveSkillBook(item);
  const bool resets = resetsSkills || item == ResetOffer::kAttributes.pill;
  // The tab has to change first, because getVisibleLayer() below returns the page of the current
  // tab. The bool passed to showTabLayer() serves as the index, 0 or 1.
  setCurrentTab(resets ? ATTRIBUTES : teaches ? REFINE : FEED);
  if (resets || teaches)
    static_cast<PetPages&>(*getTabContent().getVisibleLayer()).showTabLayer(resetsSkills || teaches);
  else
    feed_->choose(item);
}

// --- Lessons

Rect QZPetInfoBoardLayerVer2::getFightButtonBox() const { return attributes_->getFightButtonBox(); }

Rect QZPetInfoBoardLayerVer2::showTabToDevelop() {
  // Leaves the tab DEVELOP if it is open, so that the player has to tap it to get there.
  setCurrentTab(ATTRIBUTES);
  const QZTabItem* tab = getTabNavigation().getTabItem(DEVELOP);
  const Size size = tab->getTabSize();
  // Takes the tab's origin as its middle: at (100, 50) with a size of 40 x 20, the box begins at
  // (80, 40).
  return {tab->toWorld({}) - Point{size.width / 2, size.height / 2}, size};
}

void QZPetInfoBoardLayerVer2::tabClicked(unsigned index) {
  // Only the tab that showTabToDevelop() points at finishes the step.
  if (index == DEVELOP) finishLessonStep(PetLessons::kOpenPage);
}

void QZPetInfoBoardLayerVer2::showDevelopPage(int index) {
  // As above, the tab must be current before its page can be reached; index 0 is the evolution, 1
  // the gear.
  setCurrentTab(DEVELOP);
  static_cast<PetPages&>(*getTabContent().getVisibleLayer()).showTabLayer(index);
}

// The comma operator switches the page first and then yields the reference, so a caller gets a
// page that is already showing.
QZPetSuperEvolutionLayerVer2& QZPetInfoBoardLayerVer2::showEvolution() { return showDevelopPage(0), *evolution_; }
QZPetEquipLayerVer2& QZPetInfoBoardLayerVer2::showGear() { return showDevelopPage(1), *gear_; }
