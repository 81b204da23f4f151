/*
 * Lays out eight gear cells in a ring and lets the player fill them. The type of gear, 1 to 8,
 * ties everything together: it is the tag of the cell, the index into the ring, the number in the
 * sign's picture and the offset of the list to choose from. A touch leads to choose(), directly or
 * by way of the item's window, and the chosen piece goes to wear(), which asks the pet to put it
 * on.
 */
#include "Classes/boards/pets/growth/gear_page.h"

#include "Classes/account/player.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/pets/growth/suit_strip.h"
#include "Classes/boards/pets/pet_lessons.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/pets/pet.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr int kSign = 100;      // tag of the sign in an empty cell
// So type 1 has list 44 and type 8 has list 44 + 8 - 1 = 51.
constexpr int kFirstList = 44;  // the list of the first type in bag_lists.cpp; the other types follow
constexpr int kTypes = 8;

constexpr GearLook kLook{.middle = {92, 139},
                         .ring = {{{0, 62}, {-50, 42}, {-70, 0}, {-50, -42}, {50, 42}, {70, 0}, {50, -42}, {0, -62}}},
                         .ground = "frm_eight_diagram_bg_ver2.png",
                         .signs = "eight_diagrams_#_ver2.png",
                         .scale = .8f,
                         .hasStrip = true};

}  // namespace

bool QZPetEquipLayerVer2::init() { return init(kLook); }

bool QZPetEquipLayerVer2::init(const GearLook& look) {
  // Created even if the look has no strip, because show() updates it in either case. Without a
  // strip it just isn't added to the page.
  benefits_ = QZPetSuitBenefitLayerVer2::create();
  lay(*this, {{picture(look.ground), at(look.middle.x, look.middle.y)}});
  if (look.hasStrip) lay(*this, {{benefits_, at(look.middle.x, 4).by(kBottom)}});
  for (int type = 1; type <= kTypes; ++type) {
    const Point place = look.middle + look.ring[static_cast<size_t>(type - 1)];
    std::string sign(look.signs);
    // The pattern must contain a #: without one, find() returns npos and replace() throws. Type 3
    // gives "eight_diagrams_3_ver2.png".
    sign.replace(sign.find('#'), 1, std::to_string(type));
    QZItemPageCell* cell = QZItemPageCell::create();
    cell->setScale(look.scale);
    cell->setTouchEnabled(true);
    cell->setDelegate(this);
    lay(*this, {{cell, at(place.x, place.y).by(kCentre), type}});
    lay(*cell, {{picture(sign), at(kCentre), kSign, kSign}});
  }
  return true;
}

QZItemPageCell* QZPetEquipLayerVer2::cellOf(int type) const {
  return static_cast<QZItemPageCell*>(getChildByTag(type));
}

// With no pet, the cells are emptied and show their signs, and the strip is emptied too. A sign is
// visible exactly when its cell has no piece.
void QZPetEquipLayerVer2::show(Pet* pet) {
  pet_ = pet;
  for (int type = 1; type <= kTypes; ++type) {
    QZItem* piece = pet ? pet->getEquipItemByType(type) : nullptr;
    cellOf(type)->setData(piece);
    cellOf(type)->getChildByTag(kSign)->setVisible(!piece);
  }
  benefits_->show(pet);
}

void QZPetEquipLayerVer2::pageCellTouched(QZItemPage*, QZItemPageCell* cell, int type) {
  // An empty cell has nothing to describe, so the choice opens at once. For a worn piece the
  // item's window comes first, and its callback leads to the same choice for this type.
  if (!cell->getData()) return choose(type);
  openItemWindow(*this, *cell, QZItemInfoLayer::SHOW_EQUIP_ACTIONS | QZItemInfoLayer::SHOW_WORN_ACTIONS,
                 [this, type](QZItem*) { choose(type); });
}

void QZPetEquipLayerVer2::choose(int type) {
  auto* window = chooseItem(*this, QZItemDataSourceCache::sharedCache()->dataSourceForKey(kFirstList + type - 1),
                            {.title = "宠物装备", .verb = "选择", .none = "没有该类型的宠物装备"},
                            [this](QZItem* piece) { return wear(piece); });
  // The step counts as done only if a window did open.
  if (window) finishLessonStep(PetLessons::kOpenSlot, *window);
}

bool QZPetEquipLayerVer2::wear(QZItem* piece) {
  // Without a pet this counts as a failure, and the player is told so. wearOtherTypes() uses pet_
  // unchecked, so it may be called only after a success here.
  const bool worn = pet_ && pet_->equipEightDiagrams(dynamic_cast<QZPetEquipItem*>(piece));
  showTip(worn ? "装备成功" : "装备失败");
  if (worn && player().getCurrentGuideStepID() == PetLessons::kWear) wearOtherTypes();
  return true;
}

// --- Lessons about gear

/// Lets the pet wear a piece of every other type, too. The lesson teaches it with one piece only.
void QZPetEquipLayerVer2::wearOtherTypes() {
  // Skips types that the pet wears already, so the piece just chosen stays on, and types of which
  // the player has no piece. Of several pieces the first in the list is taken.
  for (int type = 1; type <= kTypes; ++type)
    if (const auto pieces = getPetEquipItemsByType(type); !pet_->getEquipItemByType(type) && !pieces.empty())
      pet_->equipEightDiagrams(dynamic_cast<QZPetEquipItem*>(pieces.front().get()));
  finishLessonStep(PetLessons::kWear);
}

Rect QZPetEquipLayerVer2::getBoxOf(int type) const { return boxOnStage(*cellOf(type)); }
Rect QZPetEquipLayerVer2::getBoxOfBenefits() const { return boxOnStage(*benefits_); }
