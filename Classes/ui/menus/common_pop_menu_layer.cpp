#include "Classes/ui/menus/common_pop_menu_layer.h"

#include <algorithm>
#include <iterator>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/menus/info_layer.h"

using namespace ui;

namespace {

constexpr const char* kCaptions[] = {"退出 ", "升职", "降职", "踢出", "私聊", "人气", "切磋", "删除"};

}  // namespace

bool QZCommonPopMenuLayer::init(Point origin) {
  origin_ = origin;
  return true;
}

bool QZCommonPopMenuLayer::addBlock(int key, BLOCK_TYPE type) {
  if (type < 0 || type >= static_cast<int>(std::size(kCaptions))) return false;
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(
      type + 1, picture("btn_red_bg.png"), text(kCaptions[type], {12, kWhite}), {this, &QZCommonPopMenuLayer::buttonTouched});
  button->setLabelOffset({0, 1});
  Node* block = Node::create();
  block->setContentSize({button->getBtnContentSize().width + 8, button->getBtnContentSize().height});
  lay(*block, {{button, at(kCentre)}});
  return addBlock(key, block);
}

bool QZCommonPopMenuLayer::addBlock(int key, Node* block) { return blocks_.emplace(key, block).second; }

Size QZCommonPopMenuLayer::viewSize() const {
  Size size{0, 19};
  for (const auto& [key, block] : blocks_) {
    size.width = std::max(size.width, block->getContentSize().width);
    size.height += block->getContentSize().height;
  }
  return size;
}

void QZCommonPopMenuLayer::renderBlocks() {
  for (const auto& [key, block] : blocks_) block->removeFromParent();
  if (infoLayer_) infoLayer_->removeFromParent();
  infoLayer_ = QZInfoLayer::create({origin_, viewSize()});
  infoLayer_->setWndDelegate(this);
  float y = viewSize().height - 10;
  for (const auto& [key, block] : blocks_) {
    y -= block->getContentSize().height;
    lay(*infoLayer_->getContainer(), {{block, at(0, y).by(kBottomLeft)}});
  }
  addChild(infoLayer_);
}

void QZCommonPopMenuLayer::report(int tag) {
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouchedByTag(this, tag);
}

void QZCommonPopMenuLayer::buttonTouched(Object* item) { report(dynamic_cast<Node*>(item)->getTag()); }

void QZCommonPopMenuLayer::wndWillBeRemoved(Layer*) {
  report(0);
  removeFromParent();
}
