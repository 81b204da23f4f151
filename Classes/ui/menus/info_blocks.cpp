/*
 * Stacks blocks from top to bottom in a QZInfoLayer that is built anew by each renderBlocks.
 * Blocks wait in a map sorted by key, and viewSize adds up their heights before the panel is made.
 * A tap beside the panel comes back through wndWillBeRemoved, which reports tag 0 and removes this
 * layer.
 */
#include "Classes/ui/menus/info_blocks.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr float kAbove = 10, kBelow = 9, kLineRoom = 5;

}  // namespace

bool InfoBlocks::init(Point origin) {
  origin_ = origin;
  return true;
}

bool InfoBlocks::addBlock(int key, Node* block, bool splitLine) {
  // If the key is taken, emplace leaves the earlier block in place.
  return blocks_.emplace(key, Block{block, splitLine}).second;
}

void InfoBlocks::clearBlocks() {
  for (const auto& [key, block] : blocks_) block.node->removeFromParent();
  blocks_.clear();
}

Size InfoBlocks::viewSize() const {
  Size size{0, kAbove + kBelow};
  for (const auto& [key, block] : blocks_) {
    size.width = std::max(size.width, block.node->getContentSize().width);
    size.height += block.node->getContentSize().height + (block.splitLine ? 2 * kLineRoom + 1 : 0);
  }
  return size;
}

void InfoBlocks::renderBlocks() {
  // The nodes are kept and used again, so they must leave the old panel before they are laid into
  // the new one.
  for (const auto& [key, block] : blocks_) block.node->removeFromParent();
  if (infoLayer_) infoLayer_->removeFromParent();
  infoLayer_ = QZInfoLayer::create({origin_, viewSize()}, footHeight());
  infoLayer_->setWndDelegate(this);
  Node& content = *infoLayer_->getContainer();
  // Blocks of 30 and 20, the second with a line, make a panel of 19 + 30 + 20 + 11 = 80. Without a
  // foot, y starts at 70, the first block lies at 40, the line at 35 and the second block at 10.
  float y = content.getContentSize().height - kAbove;
  bool first = true;
  for (const auto& [key, block] : blocks_) {
    if (!std::exchange(first, false) && block.splitLine) {
      drawLine(content, y - kLineRoom);
      y -= 2 * kLineRoom;
    }
    y -= block.node->getContentSize().height;
    lay(content, {{block.node, at(0, y).by(kBottomLeft)}});
  }
  addChild(infoLayer_);
}

/// Draws the line in two halves, since its picture fades out towards one end.
void InfoBlocks::drawLine(Node& panel, float y) {
  const float half = panel.getContentSize().width / 2;
  QZScale9Sprite *left = patch("split_line.png", {half, 1}), *right = patch("split_line.png", {half, 1});
  // Mirrored around its middle, hence the anchor kBottom below: in a panel 200 wide it is centred
  // at 150 and covers 100 to 200.
  right->setScaleX(-1);
  lay(panel, {{left, at(0, y).by(kBottomLeft)}, {right, at(1.5f * half, y).by(kBottom)}});
}

void InfoBlocks::report(int tag) {
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouchedByTag(this, tag);
}

void InfoBlocks::wndWillBeRemoved(Layer*) {
  // The delegate may drop its last reference to this layer during report, and removeFromParent
  // still needs the object.
  const Ref<Node> alive(this);
  report(0);
  removeFromParent();
}
