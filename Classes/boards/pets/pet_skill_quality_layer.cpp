/*
 * Shows a pet's qualifications and lifetime above its skills, with an offer to reset below them.
 * init creates the lasting parts, and show() passes the pet on to them but builds the rows of
 * values anew.
 */
#include "Classes/boards/pets/pet_skill_quality_layer.h"

#include "Classes/boards/items/value_rows.h"
#include "Classes/boards/pets/reset_offer.h"
#include "Classes/boards/pets/skills/skill_grid.h"
#include "Classes/pets/pet.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

bool QZPetSkillQualityLayer::init() {
  lay(*this, {{skills_ = SkillGrid::create(SkillGrid::kCast, {180, 110}), at(3, 60).by(kBottomLeft)},
              {reset_ = ResetOffer::create(ResetOffer::kSkills), at(12, 8).by(kBottomLeft)}});
  return true;
}

void QZPetSkillQualityLayer::show(Pet* pet) {
  skills_->show(pet);
  reset_->show(pet);
  // Takes a getter of Pet and calls it only if there is a pet; otherwise the row shows question
  // marks.
  const auto row = [&](const char* caption, auto value) {
    return ValueRow{
        .key = {}, .caption = caption, .words = pet ? std::to_string(static_cast<int>((pet->*value)())) : "????"};
  };
  // values_ holds the rows of the last call, which are replaced here so that they don't pile up.
  replaceChild(
      *this, values_,
      ValueRows::create(nullptr,
                        {row("生命资质", &Pet::getHPQualifications), row("魔法资质", &Pet::getMPQualifications),
                         row("攻击资质", &Pet::getStrQualifications), row("防御资质", &Pet::getDefQualifications),
                         row("宠物寿命", &Pet::getLifeTime)},
                        {.row = {88, 17}, .columns = 2, .size = 11}),
      at(4, 222).by(kTopLeft));
}
