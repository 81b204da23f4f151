/*
 * Gives one pet a board with two tabs, for its gear and for its last evolution. The two local page
 * types reuse the general pages, and differ by a starry background and a look with other places
 * and pictures. The board holds the pet for its pages, and reacts to changes of the pet list by a
 * refresh or by closing.
 */
#include "Classes/boards/pets/growth/develop_board.h"

#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/pets/growth/evolution_page.h"
#include "Classes/boards/pets/growth/gear_page.h"
#include "Classes/boards/pets/growth/suit_window.h"
#include "Classes/lib/game_events.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr Size kSky{400, 240};

Node* sky() { return patch("star_sky_bg.png", kSky); }

/// The gear page. The button in its middle opens the bonuses for a full set of gear.
struct QZPetEquipLayer : QZPetEquipLayerVer2 {
  // The eight places of the ring lie at about the same distance from its centre: (0, 86) is 86
  // away, and (62, 62) about 88.
  static constexpr GearLook kLook{
      .middle = {208, 131},
      .ring = {{{0, 86}, {-62, 62}, {-86, 0}, {-62, -62}, {62, 62}, {86, 0}, {62, -62}, {0, -86}}},
      .ground = "cloud_bg.png",
      .signs = "eight_diagrams_#.png",
      .scale = 1,
      .hasStrip = false};
  bool init() override {
    // The order -1 keeps the sky behind what the base class adds.
    lay(*this, {{sky(), at(kCentre), kNoTag, -1}});
    if (!QZPetEquipLayerVer2::init(kLook)) return false;
    // The place is read from the look that the base class also gets, so the button stays in the
    // middle of the ring if the look is changed.
    lay(*this, {{button(10, "eight_diagrams.png", "", {this, &QZPetEquipLayer::showSuit}),
                 at(kLook.middle.x, kLook.middle.y)}});
    return true;
  }
  void showSuit(Object*) { showOver(*this, QZPetSuitBenefitLayer::create(getPet())); }
};

// The index of a place is the number of its slot, so there must be seven, in the order in which
// the slots are opened: slot 0 lies at (44, 120).
constexpr StarLook kStars{.places = {{{44, 120}, {78, 173}, {143, 173}, {185, 117}, {247, 93}, {319, 80}, {375, 102}}},
                          .ground = "star_link_line.png",
                          .groundPlace = {208, 129},
                          .buttonPlace = {208, 30},
                          .title = "btn_text_super_evolution.png",
                          .slot = "七星槽"};

struct QZPetSuperEvolutionLayer : QZPetSuperEvolutionLayerVer2 {
  bool init() override {
    lay(*this, {{sky(), at(kCentre), kNoTag, -1}});
    return QZPetSuperEvolutionLayerVer2::init(kStars);
  }
};

}  // namespace

bool QZPetDevelopBoardLayer::init(Pet* pet) {
  // Must be set before the base class starts, since the condition of the gear tab reads the pet.
  pet_ = pet;
  if (!QZBoardFrameLayer::init()) return false;
  addChild(ItemsWatcher::create({this, &QZPetDevelopBoardLayer::petsChanged}, {QZ_EVENT_PET_LIST_CHANGED}));
  return true;
}

// The pet stays referenced here even after its release, so the manager decides whether the board
// still has a subject.
void QZPetDevelopBoardLayer::petsChanged() { pets().owns(pet_) ? updateContent() : closeDirectly(); }

void QZPetDevelopBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_pet_board/layer_pet_develop_board/layer_pet_develop_board.plist");
}

std::vector<Tab> QZPetDevelopBoardLayer::tabs() {
  // A function and not a stored bool, because the pet can evolve on the other tab while this board
  // is open. The condition belongs to the gear tab; the evolution tab has none.
  const auto hasEvolved = [this] { return pet_->getStage() >= Pet::LAST_STAGE; };
  return {{"tab_text_eight_diagrams", make<QZPetEquipLayer>(), hasEvolved},
          {"tab_text_triones", make<QZPetSuperEvolutionLayer>()}};
}
