/*
 * Builds screens from rows: the helpers create nodes, and `lay` positions them and adds them to a
 * parent. Positions are calculated once, from the parent's size or an earlier node's box at that
 * moment, so they don't follow later changes. For nodes that ignore their anchor, `put` measures
 * where the visible box has landed and corrects the position.
 */
#include "Classes/ui/layout/layout.h"

#include <algorithm>

#include "engine/motion/actions.h"
#include "engine/stage/director.h"

namespace ui {

namespace {

Point spotOf(const Rect& area, Point spot) {
  return area.origin + Point{spot.x * area.size.width, spot.y * area.size.height};
}

void put(Node& node, const Place& place, const Node& parent) {
  const Point there = place.in(parent);
  if (place.anchor) node.setAnchorPoint(dynamic_cast<QZSingleButton*>(&node) ? Point{} : *place.anchor);
  // The correction below needs this first position, since it measures the box there. Example: a
  // button that spans 80 to 120 when placed at x = 100 moves to 100 + 100 - 80 = 120 if placed by
  // its left edge, which then lies at 100.
  node.setPosition(there);
  // Buttons and lists are layers, which ignore their anchor. They are placed by their visible box.
  if (place.anchor && node.isAnchorIgnoredForPosition())
    node.setPosition(there + there - spotOf(boxOf(node), *place.anchor));
}

}  // namespace

Rect boxOf(const Node& node) {
  auto* button = dynamic_cast<const QZSingleButton*>(&node);
  return button ? button->buttonBox() : node.getBoundingBox();
}

Point Place::in(const Node& parent) const {
  return spotOf(of ? boxOf(*of) : Rect({}, parent.getContentSize()), spot) + offset;
}

// The factor comes from the unscaled size and is at most 1. A node of 200 × 50 gets .5 for a width
// of 100; `kAnyHeight` gives an infinite ratio, which never is the minimum.
void shrinkTo(Node& thing, float width, float height) {
  const Size size = thing.getContentSize();
  thing.setScale(std::min({1.f, width / size.width, height / size.height}));
}

void cover(Node& picture) {
  const Size window = director().getWinSize(), size = picture.getContentSize();
  picture.setScale(std::max(window.width / size.width, window.height / size.height));
}

// Rows are placed in order, so a node that another row names in `of` must come before it. Null
// nodes are skipped. Nodes that are already in the parent keep their tag and z, whatever the row
// says.
void lay(Node& parent, const std::vector<Row>& rows) {
  for (const Row& row : rows) {
    if (!row.node) continue;
    put(*row.node, row.place, parent);
    if (row.node->getParent() == &parent) continue;
    parent.addChild(row.node, row.z, row.tag == Node::kNoTag ? row.node->getTag() : row.tag);
  }
}

Label* text(std::string_view words, const TextLook& look) {
  Label* label = Label::create(words, look.font, look.size, {look.width, 0}, look.align);
  label->setColor(look.color);
  return label;
}

QZSprite* picture(std::string_view frame) { return QZSprite::createWithSpriteFrameName(frame); }

QZScale9Sprite* patch(std::string_view frame, Size size, Size border) {
  Rect stretching;
  // With a border of 10, a frame 30 wide keeps a stretching middle of 30 - 2 * 10 = 10. The area
  // stays empty if there is no border or the frame isn't found.
  if (SpriteFrame* found = spriteFrames().find(frame); found && border != Size()) {
    const Size whole = found->getRect().size;
    stretching = {border.width, border.height, whole.width - 2 * border.width, whole.height - 2 * border.height};
  }
  auto* patch = QZScale9Sprite::createWithSpriteFrameName(frame, stretching);
  if (size != Size()) patch->setPreferredSize(size);
  return patch;
}

QZSingleButton* button(int tag, std::string_view frame, std::string_view title, QZSingleButton::Handler onTap,
                       ButtonLook look) {
  return button(tag, frame, title.empty() ? nullptr : picture(title), std::move(onTap), look);
}

QZSingleButton* button(int tag, std::string_view frame, Node* title, QZSingleButton::Handler onTap, ButtonLook look) {
  constexpr float kRoom = 20, kEnds = 10;
  Node* plate = picture(frame);
  // The first plate only supplies the height here. A title 60 wide gets a plate of 80, whose ends
  // don't stretch.
  if (look.asWide && title)
    plate = patch(frame, {title->getContentSize().width + kRoom, plate->getContentSize().height}, {kEnds, kEnds});
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(tag, plate, title, std::move(onTap));
  button->setLabelOffset(look.titleOffset);
  button->useDesaturationDisableEffect(look.grey);
  return button;
}

std::vector<Row> okCancel(QZSingleButton::Handler ok, QZSingleButton::Handler cancel) {
  constexpr float kApart = 50, kHeight = 32;
  return {
      {button(1, "btn_common_green_s.png", "btn_text_confirm.png", std::move(ok)), at(kBottom, kApart, kHeight)},
      {button(2, "btn_common_orange_s.png", "btn_text_cancel.png", std::move(cancel)), at(kBottom, -kApart, kHeight)}};
}

QZSingleButton* closeButton(int tag, QZSingleButton::Handler onTap) {
  QZSprite* round = picture("btn_close_round.png");
  round->setContentSize(round->getContentSize() * 2);
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(tag, round, nullptr, std::move(onTap));
  // The anchor counts in the doubled size: for a picture 40 wide, .25 * 80 = 20 moves the sprite
  // right and up by half the picture.
  round->setAnchorPoint({-.25f, -.25f});
  return button;
}

std::vector<Row> corners(std::string_view frame, float x, float y, int firstTag) {
  std::vector<Row> rows;
  for (Point corner : {kTopLeft, kBottomLeft, kTopRight, kBottomRight}) {
    QZSprite* sprite = picture(frame);
    // The frame must show the top left corner, as that one isn't flipped. Positive distances lead
    // inwards at all four corners.
    sprite->setFlipX(corner.x > 0);
    sprite->setFlipY(corner.y == 0);
    rows.push_back({sprite, at(corner, corner.x > 0 ? -x : x, corner.y > 0 ? -y : y), firstTag});
    if (firstTag != Node::kNoTag) --firstTag;
  }
  return rows;
}

// Ends at scale 1, so a window that was scaled before loses that scale.
void springOpen(Node& window, float from, float seconds) {
  window.setScale(from);
  window.runAction(act::scaleTo(seconds, 1)->ease(ease::elasticOut()));
}

void shrinkAway(Node& window) { window.runAction(act::scaleTo(.2f, .8f)->ease(ease::sineIn())); }

// One round takes 1.2 seconds plus `away`, and starts with the light visible.
void blink(Node& light, float away) {
  light.runAction(act::forever(act::sequence({act::wait(.4f), act::fadeOut(.4f), act::wait(away), act::fadeIn(.4f)})));
}

QZSprite* glowOf(std::string_view frame, float away) {
  QZSprite* glow = picture(frame);
  glow->setColor(kYellow);
  glow->setBlendFunc(kAdditive);
  blink(*glow, away);
  return glow;
}

}  // namespace ui
