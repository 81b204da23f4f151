/*
 * Lists a pet's skills with their effects, and shows their number against the number it can learn.
 * `show` filters the learnt skills, then fills the counter, the list and the reset offer. A record
 * of the list holds the pet next to the skill, since the words about a skill depend on the pet's
 * values.
 */
#include "Classes/boards/pets/all/pet_skill_info_layer.h"

#include "Classes/boards/pets/pet_values.h"
#include "Classes/boards/pets/reset_offer.h"
#include "Classes/boards/pets/skills/skill_words.h"
#include "Classes/pets/pet.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/texts/text_pieces.h"

using namespace ui;

void QZPetSkillListCell::_updateInfo() {
  constexpr Color kName{0, 0, 172};
  const auto& [pet, skill] = getData();
  Node* icon = picture("item_common_bg.png");
  lay(*icon, {{QZSprite::create(petSkillIcon(skill)), at(kCentre)}});
  // This cell has no `build` step, so its whole content is made anew for each record. Without the
  // removal, the old words would show through.
  removeAllChildren();
  lay(*this,
      {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 3}), at(kCentre)},
       {icon, at(kLeft, 28)},
       {TextPieces::create({{petSkillName(skill) + "  ", {11, kName}}, {petSkillWords(*pet, skill), {11, kLightBrown}}},
                           getContentSize().width - 60),
        at(54, kHeight - 9).by(kTopLeft)}});
}

bool QZPetSkillInfoLayer::init() {
  Node* count = patch("lab_common_name_bg.png", {80, 16});
  lay(*count, {{count_ = text("", {12, kWhite}), at(kCentre)}});
  list_ = RecordList<QZPetSkillListCell>::create({172, 150});
  lay(*this, {{count, at(360, 236)},
              {list_, at(222, 74).by(kBottomLeft)},
              {reset_ = ResetOffer::create(ResetOffer::kSkills), at(232, 20).by(kBottomLeft)}});
  return true;
}

void QZPetSkillInfoLayer::show(Pet* pet) {
  std::vector<std::pair<Ref<Pet>, int>> skills;
  // Common skills are left out of the list, and so out of the counter too: with 5 learnt skills, 2
  // of them common, and a comprehension of 6, it shows 3 out of 6.
  for (const int skill : pet->getLearnedSkill())
    if (!Pet::isCommonSkill(skill)) skills.emplace_back(pet, skill);
  count_->setString("技能数: " + outOf(static_cast<float>(skills.size()), pet->getComprehension()));
  list_->show(skills);
  reset_->show(pet);
}
