/*
 * Draws the name, the attributes and the skills of a pet as blocks for the item window. Each
 * creator gets the pet from the item in its parameters, builds its texts and returns them as one
 * block through BlockLines. isPetItem() is the condition that makes the cast in petOf() valid, so
 * the creators must only be used for items that pass it.
 */
#include "Classes/boards/item_window/block_lines.h"
#include "Classes/boards/item_window/item_blocks.h"
#include "Classes/boards/pets/skills/skill_words.h"
#include "Classes/pets/body/pet_figure.h"
#include "Classes/pets/pet_item.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/layout/layout.h"

// The blocks about pets in the item window.

using namespace ui;

static const Pet& petOf(const QZItem& item) { return *static_cast<const QZPetItem&>(item).getPet(); }

// QZItemInfoLayer::addBlock() compares a row's condition with the address of this function to
// recognise blocks that need no item record. A wrapper around it would lose that exception.
bool isPetItem(QZItem& item, QZItem*) { return dynamic_cast<const QZPetItem*>(&item); }

Node* petNameBlockCreator(const QZBlockParam& param) {
  const Pet& pet = petOf(*param.item);
  BlockLines lines(param);
  const char* kind = !pet.isBorn() ? "??" : pet.getIsElite() ? "宝宝 " : "普通 ";
  lines.add(infoText(pet.getName() + "(品质:" + kind + ")", kYellow));
  return lines.block();
}

/// Shows the attributes beside the pet's picture, with their limits. Before its birth only the limits are known.
Node* petAttributeBlockCreator(const QZBlockParam& param) {
  constexpr float kFigure = 56, kGap = 6, kFeet = 12;
  const Pet& pet = petOf(*param.item);
  // Decimals are cut off, not rounded: 61.8 is shown as 61.
  const auto now = [&](float value) { return pet.isBorn() ? std::to_string(static_cast<int>(value)) : "?"; };
  // A born pet shows "45/60", an unborn one "?/60".
  const auto both = [&](float value, float highest) {
    return now(value) + "/" + std::to_string(static_cast<int>(highest));
  };
  // The level is written even before birth; the other three values go through now() and become
  // "?".
  Node* own = infoText("等级:" + std::to_string(pet.getLevel()) + "\n悟性:" + now(pet.getComprehension()) +
                       "\n根骨:" + now(pet.getBoneLevel()) + "\n灵力:" + now(pet.getSpiritPower()));
  Node* aptitudes = infoText("生命资质:" + both(pet.getHPQualifications(), pet.getMaxHPQualifications()) +
                             "\n魔法资质:" + both(pet.getMPQualifications(), pet.getMaxMPQualifications()) +
                             "\n攻击资质:" + both(pet.getStrQualifications(), pet.getMaxStrQualifications()) +
                             "\n防御资质:" + both(pet.getDefQualifications(), pet.getMaxDefQualifications()));
  Node* place = Node::create();
  // The picture gets a fixed width and the height of the text beside it, so the row is aligned
  // whatever the size of the figure. The pet stands 12 above the bottom edge.
  place->setContentSize({kFigure, own->getContentSize().height});
  lay(*place, {{createPetFigure(pet.getPetID()), at(kBottom, 0, kFeet)}});
  BlockLines lines(param);
  lines.add(inARow({place, own, aptitudes}, kGap));
  return lines.block();
}

Node* petSkillBlockCreator(const QZBlockParam& param) {
  const Pet& pet = petOf(*param.item);
  BlockLines lines(param);
  lines.add(infoText("可学技能 ", {125, 160, 230}));
  // Skills that count as common are skipped. If no others are left, the block consists of the
  // caption alone.
  for (const unsigned id : pet.getData().born_skill)
    if (const int skill = static_cast<int>(id); !Pet::isCommonSkill(skill))
      lines.add(lines.paragraph(petSkillName(skill) + ":" + petSkillWords(pet, skill)));
  return lines.block();
}
