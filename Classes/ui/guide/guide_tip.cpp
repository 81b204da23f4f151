/*
 * Shows the text of a step in a box with the tutorial character and a token that tells how to go
 * on. Entering the stage or moving starts `popUp`, which ends in `getReady`; this shows the text
 * and starts the wait after which `showToken` shows the token. `ready_` is false while the box
 * opens or closes, and the guide ignores page turns during that time.
 */
#include "Classes/ui/guide/guide_tip.h"

#include "Classes/pictures/skeleton_data_cache.h"
#include "Classes/ui/layout/layout.h"
#include "engine/draw/clipping_node.h"
#include "engine/figures/skeleton_node.h"
#include "engine/motion/actions.h"
#include "engine/stage/layer.h"

using namespace ui;

namespace {

constexpr Size kSize{470, 100};
constexpr float kClosed = .5f, kOpening = .1f, kReading = .8f;
constexpr int kPoppingUp = 1;    // an action's tag
constexpr int kFirstToken = 10;  // the tag of a token is this plus its type
constexpr Color kOperateColor{25, 60, 130};

/// Creates the tutorial character, which stands behind the lower edge of the text box.
Node* guider() {
  constexpr const char* kFigure = "interface/layers/layer_guide/icon_guider";
  SkeletonData* data =
      QZSkeletonDataCache::sharedCache()->getData(std::string(kFigure) + ".json", std::string(kFigure) + ".atlas");
  if (!data) return nullptr;
  SkeletonNode* figure = SkeletonNode::create(data);
  figure->setAnimation("rest", true);
  const Size size = figure->getBoundingBox().size;
  // Cuts off whatever lies outside 480 x 100. A figure 160 high is placed at y = -60, so its lower
  // part isn't drawn.
  ClippingNode* window = ClippingNode::create(ColorLayer::create({0, 0, 0, 255}, {480, 100}));
  window->setContentSize({480, 100});
  lay(*window, {{figure, at(size.width / 2, 100 - size.height)}});
  return window;
}

}  // namespace

bool QZGuideTip::init() {
  setContentSize(kSize);
  setAnchorPoint(kCentre);
  setScale(kClosed);
  text_ = ui::text("", {.size = 16, .align = HorizontalAlignment::left});
  text_->setDimensions({360, 80});
  text_->setVisible(false);
  QZScale9Sprite* background = patch("frm_guide_tip_bg.png", kSize);
  background->setOpacity(240);
  lay(*this,
      {{background, at(kCentre)},
       {text_, at(kCentre, 45, 0), kNoTag, 1},
       {guider(), at(-5, 7), kNoTag, 2},
       {picture("icon_guide_tip_confirm.png"), at(kBottomRight, -20, 15), kFirstToken + CONFIRM, 3},
       {ui::text("(触摸任意处继续)", {14}), at(kBottomRight, -65, 20), kFirstToken + CONTINUE, 4},
       {ui::text("(请完成指定操作)", {14, kOperateColor}), at(kBottomRight, -65, 20), kFirstToken + OPERATE, 5}});
  for (int type : {CONFIRM, CONTINUE, OPERATE}) getChildByTag(kFirstToken + type)->setVisible(false);
  return true;
}

void QZGuideTip::onEnter() {
  Node::onEnter();
  popUp();
  Action* hop = act::sequence({act::moveBy(.2f, {0, 6}), act::moveBy(.2f, {0, -6})});
  getChildByTag(kFirstToken + CONFIRM)->runAction(act::forever(hop));
  // These run while the tokens are hidden too, since blinking changes the opacity and not the
  // visibility.
  for (int type : {CONTINUE, OPERATE}) {
    Action* blink = act::sequence({act::fadeOut(.8f), act::fadeIn(.8f), act::wait(.8f)});
    getChildByTag(kFirstToken + type)->runAction(act::forever(blink));
  }
}

void QZGuideTip::setContentText(std::string_view text) {
  // An empty text hides the whole box. A later text shows it again, also after the guide has
  // stepped aside.
  setVisible(!text.empty());
  if (text.empty()) return;
  text_->setString(text);
  // If the box is still opening, `getReady` starts the wait instead.
  if (ready_) showTokenSoon();
}

void QZGuideTip::moveTo(Point place, float duration) {
  // The duration only decides whether the box pops up again; the position changes at once, and
  // opening takes `kOpening` for any value but 0.
  const bool stays = place == getPosition() || duration == 0;
  setPosition(place);
  if (stays) return showTokenSoon();
  text_->setVisible(false);
  ready_ = false;
  setScale(kClosed);
  popUp();
}

void QZGuideTip::popUp() {
  // Entering the stage and the first move can follow each other closely. Without the tag, two
  // animations would run and `getReady` would be called twice.
  stopActionByTag(kPoppingUp);
  Action* popping = act::sequence({act::scaleTo(kOpening, 1), act::call({this, &QZGuideTip::getReady})});
  popping->setTag(kPoppingUp);
  runAction(popping);
}

void QZGuideTip::getReady() {
  text_->setVisible(true);
  ready_ = true;
  showTokenSoon();
}

void QZGuideTip::close() {
  ready_ = false;
  // An opening that is still running would otherwise set `ready_` again while the box closes.
  stopActionByTag(kPoppingUp);
  runAction(act::sequence({act::scaleTo(kOpening, kClosed), act::removeSelf()}));
}

// --- The token

Node* QZGuideTip::token() const { return getChildByTag(kFirstToken + static_cast<int>(getPageDownTokenType())); }

// There may be no child for the current type, and then no token is active.
bool QZGuideTip::isPageDownTokenActive() const { return token() && token()->isVisible(); }

void QZGuideTip::showTokenSoon() {
  // Hides all three, because the type may change before the next one is shown.
  for (int type : {CONFIRM, CONTINUE, OPERATE}) getChildByTag(kFirstToken + type)->setVisible(false);
  // A new call restarts the .8 seconds, so the token doesn't appear early for a new text.
  unschedule(&QZGuideTip::showToken);
  scheduleOnce(&QZGuideTip::showToken, kReading);
}

void QZGuideTip::showToken(float) {
  // Reads the type only now, so the guide can set it after `moveTo`. The guide also calls this
  // directly for fast readers; the waiting call then finds the token already visible.
  if (token()) token()->setVisible(true);
}
