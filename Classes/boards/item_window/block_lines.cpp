/*
 * Collects the lines of a block as cells with a column position and a vertical middle, and turns
 * them into nodes only at the end. Each add() creates the cells of one line and then calls
 * finishLine(), which moves the running height down. block() comes last, since the second nodes
 * can be aligned only when every text of their column is known.
 */
#include "Classes/boards/item_window/block_lines.h"

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/grade_colors.h"

using namespace ui;

namespace {

// A heading starts at 18 and the first value at 70, which leaves 52 for the heading.
constexpr float kMargin = 18, kFirstColumn = 70;
constexpr float kLineGap = 2, kBehindGap = 5;

}  // namespace

Label* infoText(std::string_view words, Color color, float width) {
  Label* label = Label::create(words, "Helvetica-Bold", 12, {width, 0}, HorizontalAlignment::left);
  label->setColor(onDark(color));
  return label;
}

Label* infoName(std::string_view name, int grade, float width) {
  // White is only a start; colorName then sets the colour of the grade.
  Label* label = infoText(name, kWhite, width);
  colorName(*label, grade);
  return label;
}

float BlockLines::getWidth() const { return param_.infoLayer->getBlockWidth() - 2 * kMargin; }

Node* inARow(const std::vector<Node*>& parts, float gap) {
  Node* row = Node::create();
  std::vector<Row> placed;
  Size size;
  // Null parts are skipped before the gap is added, so they leave no hole. Parts of width 30 and
  // 10 with a gap of 5 start at 0 and 35, and the row is 45 wide.
  for (Node* part : parts) {
    if (!part) continue;
    if (!placed.empty()) size.width += gap;
    placed.push_back({part, at(kLeft, size.width).by(kLeft)});
    const Size box = part->getBoundingBox().size;
    size = {size.width + box.width, std::max(size.height, box.height)};
  }
  row->setContentSize(size);
  lay(*row, placed);
  return row;
}

void BlockLines::add(Node* line) {
  cells_.push_back({line, kMargin});
  finishLine(cells_.size() - 1);
}

// Calls `say` at once, once for each item, so it may capture locals by reference.
void BlockLines::add(std::string_view caption, const std::function<Said(QZItem&)>& say) {
  const size_t first = cells_.size();
  Said own = say(*param_.item);
  if (param_.compareItem) {
    cells_.push_back({infoText(caption), kMargin});
    cells_.push_back({own, kFirstColumn});
    cells_.push_back({say(*param_.compareItem), param_.infoLayer->getRightPosX()});
  } else {
    // Without a second item there are no columns: caption and value become one text at the margin.
    own.text = inARow({caption.empty() ? nullptr : infoText(std::string(caption) + "："), own.text});
    cells_.push_back({own, kMargin});
  }
  finishLine(first);
}

// Centres all cells from firstCell on in a line as high as its tallest node. From the top, a line
// of height 20 has its middle at 10 and the next line starts at 22; if that one is 14 high, its
// middle is at 29.
void BlockLines::finishLine(size_t firstCell) {
  float height = 0;
  const auto measure = [&](const Node* node) {
    if (node) height = std::max(height, node->getBoundingBox().size.height);
  };
  for (size_t i = firstCell; i < cells_.size(); ++i) measure(cells_[i].said.text), measure(cells_[i].said.behind);
  for (size_t i = firstCell; i < cells_.size(); ++i) cells_[i].middle = height_ + height / 2;
  height_ += height + kLineGap;
}

Node* BlockLines::block() const {
  if (cells_.empty()) return nullptr;
  std::map<float, float> widest;  // by the column's position
  // Second nodes start behind the widest text of their column, so arrows stand in a line. With
  // texts of 60 and 90 at 18, both start at 18 + 90 + 5 = 113.
  for (const Cell& cell : cells_)
    if (cell.said.text) widest[cell.x] = std::max(widest[cell.x], cell.said.text->getContentSize().width);
  std::vector<Row> rows;
  for (const Cell& cell : cells_) {
    rows.push_back({cell.said.text, at(kTopLeft, cell.x, -cell.middle).by(kLeft)});
    rows.push_back({cell.said.behind, at(kTopLeft, cell.x + widest[cell.x] + kBehindGap, -cell.middle).by(kLeft)});
  }
  Node* block = Node::create();
  block->setContentSize({param_.infoLayer->getBlockWidth(), height_});
  lay(*block, rows);
  return block;
}
