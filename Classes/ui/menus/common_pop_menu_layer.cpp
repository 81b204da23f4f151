/*
 * Builds captioned buttons as blocks for the panel of InfoBlocks and passes the tag of a touched
 * button on through report.
 */
#include "Classes/ui/menus/common_pop_menu_layer.h"

#include <iterator>

#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

// Indexed by BLOCK_TYPE, so both must keep the same order.
constexpr const char* kCaptions[] = {"退出 ", "升职", "降职", "踢出", "私聊", "人气", "切磋", "删除", "好友", "加入"};

}  // namespace

bool QZCommonPopMenuLayer::addBlock(int key, BLOCK_TYPE type) {
  if (type < 0 || type >= static_cast<int>(std::size(kCaptions))) return false;
  // The tag is one higher because report(0) already means that the panel was closed: BLOCK_LEAVE,
  // 0, gets tag 1.
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(type + 1, picture("btn_red_bg.png"),
                                                                text(kCaptions[type], {12, kWhite}),
                                                                {this, &QZCommonPopMenuLayer::buttonTouched});
  button->setLabelOffset({0, 1});
  Node* block = Node::create();
  // Leaves 4 units free on either side of the centred button.
  block->setContentSize({button->getBtnContentSize().width + 8, button->getBtnContentSize().height});
  lay(*block, {{button, at(kCentre)}});
  return addBlock(key, block);
}

void QZCommonPopMenuLayer::buttonTouched(Object* item) { report(dynamic_cast<Node*>(item)->getTag()); }
