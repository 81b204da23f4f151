/*
 * Shows a pet's skills as a grid of cells and describes a skill when its icon is tapped. A Kind
 * decides which skills are listed, how many cells there are and how many are unlocked. show turns
 * the pet into skills_, one number per cell with 0 for no skill, and createCell builds the cells
 * from it. A button's tag is its index in skills_, which is how tapped finds the skill again and
 * passes it to explain.
 */
#include "Classes/boards/pets/skills/skill_grid.h"

#include <algorithm>

#include "Classes/boards/pets/skills/skill_words.h"
#include "Classes/pets/pet.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/cell_grid.h"
#include "Classes/ui/menus/info_blocks.h"
#include "Classes/ui/texts/text_pieces.h"

using namespace ui;

namespace {

std::vector<int> numbers(const std::vector<QZCookedNum<int>>& ids) { return {ids.begin(), ids.end()}; }

}  // namespace

// All 20 cells are open, so createCell draws no lock in this kind.
const SkillGrid::Kind SkillGrid::kCast{20, 20, "", [](const Pet& pet) {
                                         std::vector<int> skills = numbers(pet.getLearnedSkill());
                                         std::erase_if(skills, Pet::isCommonSkill);
                                         return skills;
                                       }};
// Cells 0 to 3 are open; cells 4 to 11 show a lock unless the pet has a skill for them.
const SkillGrid::Kind SkillGrid::kFromBooks{12, 4, "目前只能学习4个被动技能",
                                            [](const Pet& pet) { return numbers(pet.getLearnedPassiveSkill()); }};

bool SkillGrid::init(const Kind& kind, Size view) {
  kind_ = &kind;
  grid_ = CellGrid::create(view);
  setContentSize(view);
  lay(*this, {{grid_, at(0, 0)}});
  // Fills the grid with empty cells. It needs kind_ and grid_, so it comes last.
  show(nullptr);
  return true;
}

void SkillGrid::show(Pet* pet) {
  pet_ = pet;
  skills_ = pet ? kind_->skills(*pet) : std::vector<int>();
  // Pads with 0 or cuts, so that createCell and tapped can use any cell's number as an index. With
  // 3 skills and 12 cells, 9 zeros follow.
  skills_.resize(static_cast<size_t>(kind_->cells));
  std::vector<Ref<Node>> cells;
  for (int nth = 0; nth < kind_->cells; ++nth) cells.emplace_back(createCell(nth));
  grid_->show(cells);
}

Node* SkillGrid::createCell(int nth) {
  const int skill = skills_[static_cast<size_t>(nth)];
  // An open cell without a skill is a mere picture and doesn't react to taps.
  if (!skill && nth < kind_->openCells) return picture("item_common_bg.png");
  Node* sign = skill ? QZSprite::create(petSkillIcon(skill)) : picture("item_common_lock.png");
  auto* cell = button(nth, "item_common_bg.png", sign, {this, &SkillGrid::tapped});
  cell->swallowTouches(false);  // lets a moving finger scroll the grid
  return cell;
}

void SkillGrid::tapped(Object* item) {
  const auto* cell = static_cast<Node*>(item);
  const int skill = skills_[static_cast<size_t>(cell->getTag())];
  // Of the cells without a skill, just the locked ones are buttons, so 0 means locked here.
  if (!skill) return showTip(kind_->whyLocked);
  const Size size = cell->getContentSize();
  // The description starts from the middle of the cell's right edge.
  explain(skill, cell->toWorld({size.width, size.height / 2}));
}

void SkillGrid::explain(int skill, Point place) {
  constexpr float kMargin = 10, kIcon = 43, kWords = 130;
  constexpr Color kName{125, 160, 230};
  // The pet is held weakly and may be gone by the time of the tap.
  if (!pet_) return;
  Node* icon = QZSprite::create(petSkillIcon(skill));
  Node* words = TextPieces::create(
      {{petSkillName(skill) + "  ", {11, kName}}, {petSkillWords(*pet_, skill), {11, kWhite}}}, kWords);
  Node* block = Node::create();
  // The width is 43 + 130 + 3 * 10 = 203; the height is that of the words, but at least that of
  // the icon.
  block->setContentSize({kIcon + kWords + 3 * kMargin, std::max(kIcon, words->getContentSize().height)});
  lay(*block, {{icon, at(kTopLeft, kMargin, 0).by(kTopLeft)}, {words, at(kTopRight, -kMargin, 0).by(kTopRight)}});
  auto* panel = make<InfoBlocks>(place);
  panel->addBlock(0, block);
  panel->renderBlocks();
  showOver(*this, panel);
}
