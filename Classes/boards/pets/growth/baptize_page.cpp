/*
 * Shows a pet's qualifications and skills next to the pill that can rejuvenate it, and uses that
 * pill at a tap. `show` picks the pill for the pet and stores its ID, and `baptize` later uses
 * this same ID, so the pill used is the one on display. Without a pet, the page still shows a
 * pill, but asks for a pet.
 */
#include "Classes/boards/pets/growth/baptize_page.h"

#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/boards/pets/skills/skill_grid.h"
#include "Classes/boards/pets/value_bars.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

/// Returns the pill that can rejuvenate a pet. Some pets need the stronger one.
static int pillFor(const Pet* pet) {
  // The stronger pill is for a pet that can be reborn in the super way but not in the plain one.
  // With both flags set, with neither, or without a pet, the result is the plain pill.
  return pet && !pet->getData().can_reborn && pet->getData().can_super_reborn ? ID_PET_SECOND_YOUTH_PILL_
                                                                              : ID_PET_YOUTH_PILL_;
}

bool QZPetBaptizeLayerVer2::init() {
  bars_ = ValueBars::create(ValueBars::kQualifications, 165);
  skills_ = SkillGrid::create(SkillGrid::kCast, {192, 106});
  skills_->setScale(.85f);
  pill_ = QZItemPageCell::create();
  pill_->setTouchEnabled(true);
  // Touches on the pill come back to this page, in `pageCellTouched`, which describes the pill.
  pill_->setDelegate(this);
  left_ = text("", {11});
  lay(*this, {{bars_, at(92, 218).by(kTop)},
              {skills_, at(92, 143).by(kTop)},
              {pill_, at(34, 28).by(kCentre)},
              {button(0, "btn_common_green_s_2.png", "btn_text_baptize_ver2.png",
                      {this, &QZPetBaptizeLayerVer2::baptize}, {.titleOffset = {0, 2}, .asWide = true}),
               at(118, 36)},
              {left_, at(118, 14)}});
  return true;
}

// `pet` may be null. The pill and its amount are then still set, but the label says that no pet is
// chosen.
void QZPetBaptizeLayerVer2::show(Pet* pet) {
  pet_ = pet;
  pillId_ = pillFor(pet);
  bars_->show(pet);
  skills_->show(pet);
  const unsigned left = getAmountInBag(pillId_);
  pill_->setData(createItemByID(pillId_), left);
  left_->setString(pet ? "剩余丹药数量：" + std::to_string(left) : "未选宠物");
}

void QZPetBaptizeLayerVer2::pageCellTouched(QZItemPage*, QZItemPageCell* pill, int) { describeItem(*this, *pill); }

void QZPetBaptizeLayerVer2::baptize(Object*) {
  if (!pet_) return showTip("请先选择宠物");
  feedOrBuy(*this, pet_, pillId_);
}
