#include "Classes/boards/pets/pet_board.h"

#include "Classes/account/player.h"
#include "Classes/app/events.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/pets/pet_basic_attribute_layer.h"
#include "Classes/boards/pets/pet_feed_layer.h"
#include "Classes/boards/pets/pet_list_and_display_layer.h"
#include "Classes/boards/pets/pet_page.h"
#include "Classes/boards/pets/pet_skill_quality_layer.h"
#include "Classes/boards/pets/reset_offer.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

const Board entered({.kind = BOARD_PETS,
                     .create = QZPetInfoBoardLayerVer2::create,
                     .sign = "btn_pop_pet.png",
                     .isOpen = [](std::string*) { return player().isPetModuleOpen(); },
                     .inFights = true,
                     .kept = true});

enum { ATTRIBUTES, FEED };  // the tabs

}  // namespace

void QZPetInfoBoardLayerVer2::loadLayerResources() { loadResources("interface/pet_avatar/pet_avatar.plist"); }

Point QZPetInfoBoardLayerVer2::getTabNavigatorPos() { return atDesign(457, 265).in(*this); }

std::vector<Tab> QZPetInfoBoardLayerVer2::tabs() {
  return {{.title = "tab_text_active_attribute_ver2.png",
           .page = PetPages::create("text_title_pet_atrribute_ver2.png",
                                    {{"tab_text_basic_attribute_ver2.png", make<QZPetBasicAttributeLayer>()},
                                     {"tab_text_skill_qualification_ver2.png", make<QZPetSkillQualityLayer>()}}),
           .otherTitle = "tab_text_inactive_attribute_ver2.png.png"},
          {.title = "tab_text_*_feed_ver2.png",
           .page = PetPages::create("text_title_pet_feed_ver2.png", {{"", make<QZPetFeedLayer>()}})}};
}

bool QZPetInfoBoardLayerVer2::init() {
  if (!QZBoardFrameLayer::init()) return false;
  getTabNavigation().setTabOffset({0, -28});
  removeShield();
  pets_ = QZPetListAndDisplayLayer::create({this, &QZPetInfoBoardLayerVer2::select});
  lay(getTabContent(), {{pets_, at(10, 10).by(kBottomLeft)}});
  addChild(ItemsWatcher::create({this, &QZBoardFrameLayer::updateContent}, {QZ_EVENT_PET_LIST_CHANGED}));
  return true;
}

void QZPetInfoBoardLayerVer2::select(Pet* pet) {
  selected_ = pet;
  updateContent();
}

/// One that he has set free makes room for the first.
void QZPetInfoBoardLayerVer2::updateContent_impl(const QZError* error) {
  QZBoardFrameLayer::updateContent_impl(error);
  const auto& all = pets().getPets();
  if (!pets().owns(selected_)) selected_ = all.empty() ? nullptr : all.front().get();
  pets_->show(selected_);
}

void QZPetInfoBoardLayerVer2::setVisibleContent(int item) {
  const bool resets = item == ResetOffer::kAttributes.pill || item == ResetOffer::kSkills.pill;
  setCurrentTab(resets ? ATTRIBUTES : FEED);
  if (resets) static_cast<PetPages&>(*getTabContent().getVisibleLayer()).showTabLayer(item == ResetOffer::kSkills.pill);
}
