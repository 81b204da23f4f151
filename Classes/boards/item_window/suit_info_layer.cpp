/*
 * Builds two blocks for each suit, a line with its name and a paragraph with its effect, and
 * appends them to the panel. The blocks are created at once from the data passed in, which isn't
 * kept. The caller still has to render the panel afterwards.
 */
#include "Classes/boards/item_window/suit_info_layer.h"

#include "Classes/data/items/suit_data.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/grade_colors.h"

using namespace ui;

namespace {

constexpr float kSides = 18, kWidth = 178;

Label* words(std::string_view text, Color color, float width = 0) {
  Label* label = Label::create(text, "Helvetica-Bold", 14, {width, 0}, HorizontalAlignment::left);
  label->setColor(onDark(color));
  return label;
}

Node* nameBlock(const QZRoleSuitData& suit) {
  Node* block = Node::create();
  Label *caption = words("套装： ", kWhite), *name = words(suit.name, kWhite);
  // Has to come after words(), which has already set a colour.
  colorName(*name, static_cast<int>(suit.grade));
  const Size size = caption->getContentSize();
  block->setContentSize({size.width + name->getContentSize().width + 2 * kSides, size.height});
  lay(*block, {{caption, at(kSides, 0).by(kBottomLeft)}, {name, rightOf(caption, 0)}});
  return block;
}

Node* introductionBlock(const QZSuitEffectData& effect) {
  Node* block = Node::create();
  Label *caption = words("无双", {125, 160, 230}, kWidth), *text = words(effect.introduction, kWhite, kWidth);
  // The text wraps at kWidth, so its height is known only now. With a text of 51 and a caption of
  // 17, the block is 68 high and the caption starts at 51.
  const float height = text->getContentSize().height;
  block->setContentSize({kWidth + 2 * kSides, height + caption->getContentSize().height});
  lay(*block, {{caption, at(kSides, height).by(kBottomLeft)}, {text, at(kSides, 0).by(kBottomLeft)}});
  return block;
}

}  // namespace

void QZSuitInfoLayer::addSuit(const QZRoleSuitData& suit, const QZSuitEffectData& effect) {
  // Each suit takes two keys: 0 and 1, then 2 and 3. The first name has no line above it.
  addBlock(blocks_, nameBlock(suit), blocks_ > 0);
  addBlock(blocks_ + 1, introductionBlock(effect), true);
  blocks_ += 2;
}
