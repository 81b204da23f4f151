/*
 * Builds the details of a pet as a stack of blocks. Each block has a function that turns a Pet
 * into a node, and a table assigns these functions to the block types. addBlock hands the function
 * to the base class in a callback, which takes the pet out of the window's item when it is called.
 * describePet shows the order of calls: create the window, add its blocks, render them, then
 * centre and show it.
 */
#include "Classes/boards/pets/pet_item_info_layer.h"

#include <algorithm>

#include "Classes/boards/item_window/block_lines.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/pets/pet_values.h"
#include "Classes/boards/pets/skills/skill_words.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/pets/pet_item.h"
#include "Classes/ui/boards/show_over.h"

using namespace ui;

namespace {

constexpr Color kTitle{125, 160, 230};
constexpr float kMargin = 18;

using Nodes = std::vector<Node*>;

/// Stacks lines in a block, which is as wide as the widest one and its margins.
Node* column(const Nodes& lines, float gap = 2) {
  Size size{0, 0};
  for (const Node* line : lines) {
    size.width = std::max(size.width, line->getBoundingBox().size.width);
    size.height += line->getBoundingBox().size.height + gap;
  }
  Node* block = Node::create();
  block->setContentSize({size.width + 2 * kMargin, size.height});
  // Offsets from the top edge run downwards, so they are negative: in a block whose first line is
  // 20 high, with a gap of 2, the second starts at -22.
  float y = 0;
  for (Node* line : lines) {
    lay(*block, {{line, at(kTopLeft, kMargin, y).by(kTopLeft)}});
    y -= line->getBoundingBox().size.height + gap;
  }
  return block;
}

/// Arranges cells in two rows, column by column.
Node* inPairs(const Nodes& cells) {
  constexpr float kStep = 45;
  Node* all = Node::create();
  // An odd number of cells is rounded up to a full column: 5 cells need 3 columns, 135 wide. Even
  // one cell gets the height of both rows, 90, but no cells take no space.
  all->setContentSize({kStep * static_cast<float>((cells.size() + 1) / 2), cells.empty() ? 0 : 2 * kStep});
  // i / 2 is the column and i % 2 the row; the added half moves from a cell's corner to its
  // centre. Cell 3 is in column 1 and row 1, at (67.5, -67.5).
  for (size_t i = 0; i < cells.size(); ++i)
    lay(*all,
        {{cells[i], at(kTopLeft, kStep * (static_cast<float>(i / 2) + .5f), -kStep * (static_cast<float>(i % 2) + .5f))
                        .by(kCentre)}});
  return all;
}

Node* talent(const Pet& pet) {
  return column({infoText("悟性：" + outOf(pet.getComprehension(), pet.getMaxComprehension()), kTitle),
                 infoText("根骨：" + outOf(pet.getBoneLevel(), pet.getMaxBoneLevel()), kTitle),
                 infoText("灵力：" + outOf(pet.getSpiritPower(), pet.getMaxSpiritPower()), kTitle)});
}

Node* name(const Pet& pet) {
  constexpr Color kElite = kYellow;
  return column({inARow(
      {infoText(pet.getName(), pet.getIsElite() ? kElite : kWhite), infoText("等级:" + std::to_string(pet.getLevel()))},
      20)});
}

// Shared by the attributes and the qualifications, so that the columns of both blocks line up.
constexpr ValueLook kLook{.row = {88, 18}, .columns = 2, .size = 12, .isOnDark = true};

// Puts the values on the left and the worn gear on the right. Without gear, inPairs gives a node
// of size zero.
Node* attributes(const Pet& pet) {
  Nodes worn;
  for (const auto& piece : pet.getPetEquips()) worn.push_back(QZGiftCell::create(piece));
  return column({infoText("属性 ", kTitle),
                 inARow({createPetValues(&pet, {HP, CRITICAL, MP, DODGE, STR, HP_RECOVER, DEF, MP_RECOVER}, kLook),
                         inPairs(worn)})});
}

Node* qualifications(const Pet& pet) {
  Nodes eaten;
  // A slot's state above Pet::OPEN is the id of the pill in it, from which the cell is made. Slots
  // with lower states, or just open, are left out.
  for (int slot = 0; slot < Pet::SLOTS; ++slot)
    if (const int pill = pet.getTrionesSlotState(slot); pill > Pet::OPEN) eaten.push_back(QZGiftCell::createByID(pill));
  // These rows have a caption of their own instead of a key, and their fractions are cut off: 79.8
  // is shown as 79.
  const auto value = [](const char* caption, float of) {
    return ValueRow{.key = {}, .caption = caption, .words = std::to_string(static_cast<int>(of))};
  };
  return column(
      {infoText("资质", kTitle),
       inARow({ValueRows::create(nullptr,
                                 {value("生命", pet.getHPQualifications()), value("灵力", pet.getSpiritPower()),
                                  value("魔法", pet.getMPQualifications()), value("根骨", pet.getBoneLevel()),
                                  value("攻击", pet.getStrQualifications()), value("悟性", pet.getComprehension()),
                                  value("防御", pet.getDefQualifications())},
                                 kLook),
               inPairs(eaten)})});
}

/// Creates the block with the skills. Returns null if the pet has only the skills that all pets have.
Node* skills(const Pet& pet) {
  constexpr int kInALine = 8;
  constexpr float kScale = .7f;
  // Common skills are dropped from the learned ones only; passive skills are taken without this
  // test.
  std::vector<int> shown;
  for (const int skill : pet.getLearnedSkill())
    if (!Pet::isCommonSkill(skill)) shown.push_back(skill);
  for (const int skill : pet.getLearnedPassiveSkill()) shown.push_back(skill);
  if (shown.empty()) return nullptr;
  Nodes lines{infoText("技能", kTitle)}, line;
  for (const int skill : shown) {
    line.push_back(QZSprite::create(petSkillIcon(skill)));
    line.back()->setScale(kScale);
    // A row is finished when it is full or when the last skill is reached: 10 skills make rows of
    // 8 and 2, and 8 make a single row. std::exchange hands over the icons and leaves `line` empty
    // for the next row.
    if (line.size() == kInALine || skill == shown.back()) lines.push_back(inARow(std::exchange(line, {}), 6));
  }
  return column(lines);
}

// Indexed by PET_ITEM_BLOCK_TYPE, so the rows must stay in the order of that enum: SKILLS = 4 is
// the last one. A new type needs a row here at the same position.
constexpr struct {
  Node* (*draw)(const Pet&);
  bool hasSplitLine;
} kBlocks[] = {{talent, false}, {name, false}, {attributes, true}, {qualifications, true}, {skills, true}};

}  // namespace

bool QZPetItemInfoLayer::init(Point origin, QZItem* item, QZItem* compareItem) {
  // Rejects a null item and one that isn't a pet before the base class sees it. The static_cast in
  // addBlock relies on this check.
  return dynamic_cast<QZPetItem*>(item) && QZItemInfoLayer::init(origin, item, compareItem);
}

// The block isn't drawn here: the callback keeps a copy of the function pointer. Its result can be
// null, as for a pet without special skills.
bool QZPetItemInfoLayer::addBlock(PET_ITEM_BLOCK_TYPE type) {
  const auto& block = kBlocks[type];
  return QZItemInfoLayer::addBlock(type, {{},
                                          [draw = block.draw](const QZBlockParam& param) {
                                            return draw(*static_cast<QZPetItem&>(*param.item).getPet());
                                          },
                                          block.hasSplitLine});
}

bool describePet(Node& board, QZItem* pet) {
  using Window = QZPetItemInfoLayer;
  // The origin doesn't matter here, because the window is moved to the centre below.
  Window* window = Window::create({}, pet);
  if (!window) return false;
  for (const auto block : {Window::NAME, Window::ATTRIBUTES, Window::QUALIFICATIONS, Window::SKILLS})
    window->addBlock(block);
  window->renderBlocks();
  window->moveToScreenCenter();
  showOver(board, window);
  return true;
}
