#include "Classes/ui/layout/layout.h"

#include "engine/motion/actions.h"

namespace ui {

Point Place::in(const Node& parent) const {
  const Rect area = of ? of->getBoundingBox() : Rect({}, parent.getContentSize());
  return area.origin + Point{spot.x * area.size.width, spot.y * area.size.height} + offset;
}

void lay(Node& parent, const std::vector<Row>& rows) {
  for (const Row& row : rows) {
    if (!row.node) continue;
    if (row.place.anchor) row.node->setAnchorPoint(*row.place.anchor);
    row.node->setPosition(row.place.in(parent));
    if (row.node->getParent() == &parent) continue;
    parent.addChild(row.node, row.z, row.tag == Node::kNoTag ? row.node->getTag() : row.tag);
  }
}

Label* text(std::string_view words, const TextLook& look) {
  Label* label = Label::create(words, kFont, look.size, {look.width, 0}, look.align);
  label->setColor(look.color);
  return label;
}

QZSprite* picture(std::string_view frame) { return QZSprite::createWithSpriteFrameName(frame); }

QZScale9Sprite* patch(std::string_view frame, Size size, Size border) {
  Rect stretching;
  if (SpriteFrame* found = spriteFrames().find(frame); found && border != Size()) {
    const Size whole = found->getRect().size;
    stretching = {border.width, border.height, whole.width - 2 * border.width, whole.height - 2 * border.height};
  }
  auto* patch = QZScale9Sprite::createWithSpriteFrameName(frame, stretching);
  if (size != Size()) patch->setPreferredSize(size);
  return patch;
}

QZSingleButton* button(int tag, std::string_view frame, std::string_view title, QZSingleButton::Handler onTap,
                       Point titleOffset) {
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(tag, picture(frame), picture(title), std::move(onTap));
  button->setLabelOffset(titleOffset);
  return button;
}

QZSingleButton* closeButton(int tag, QZSingleButton::Handler onTap) {
  const auto image = [](Color tint) {
    QZSprite* round = picture("btn_close_round.png");
    round->setContentSize(round->getContentSize() * 2);
    round->setColor(tint);
    return round;
  };
  auto* button = QZSingleButton::create(tag, image(kWhite), image(QZSingleButton::kPressed), nullptr, std::move(onTap));
  for (Node* shown : {button->getNormalImage(), button->getSelectedImage()}) shown->setAnchorPoint({-.25f, -.25f});
  return button;
}

std::vector<Row> corners(std::string_view frame, float x, float y, int firstTag) {
  std::vector<Row> rows;
  for (Point corner : {kTopLeft, kBottomLeft, kTopRight, kBottomRight}) {
    QZSprite* sprite = picture(frame);
    sprite->setFlipX(corner.x > 0);
    sprite->setFlipY(corner.y == 0);
    rows.push_back({sprite, at(corner, corner.x > 0 ? -x : x, corner.y > 0 ? -y : y), firstTag});
    if (firstTag != Node::kNoTag) --firstTag;
  }
  return rows;
}

void springOpen(Node& window, float from, float seconds) {
  window.setScale(from);
  window.runAction(act::scaleTo(seconds, 1)->ease(ease::elasticOut()));
}

void shrinkAway(Node& window) { window.runAction(act::scaleTo(.2f, .8f)->ease(ease::sineIn())); }

}  // namespace ui
