#include "Classes/ui/tips/tip_layer.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/text/utf8.h"

using namespace ui;

namespace {

constexpr int kTouchPriority = -10000, kLife = 1;
constexpr float kFading = .3f, kShortest = .4f;

/// Creates the background. A low picture is stretched into a strip.
Node* backgroundOf(std::string_view frame) {
  constexpr Size kStrip{480, 30};
  QZSprite* sprite = picture(frame);
  if (sprite->getContentSize().height >= kStrip.height) return sprite;
  return patch(frame, kStrip);
}

}  // namespace

QZTipLayer* QZTipLayer::createWithIcon(Node* icon, std::string_view text, Color color, float delay, TIP_TYPE type,
                                       float lifeTime) {
  QZTipLayer* tip = createWithoutBg(text, color, delay, type, lifeTime);
  Node* label = tip->getChildren().front();
  constexpr float kAboveFight = 64;
  lay(*tip,
      {{label, at(kCentre, 15, kAboveFight)}, {icon, at(kCentre, -label->getContentSize().width / 2, kAboveFight)}});
  return tip;
}

QZTipLayer* QZTipLayer::createWithConfig(const QZTipConfig* config) {
  const std::string& frame = config->getBgFrameName();
  QZTipLayer* tip = createWithBgFrameName(!config->getHaveBg() ? ""
                                          : frame.empty()      ? kCommonFrame
                                                               : frame,
                                          config->getTipContent(), config->getTipColor(), config->getDelay(),
                                          config->getTipType(), config->getLifeCycle());
  tip->setSwallowTouch(config->getSwallowTouch());
  return tip;
}

bool QZTipLayer::init(std::string_view bgFrame, std::string_view text, Color color, float delay, TIP_TYPE type,
                      float lifeTime) {
  hasBackground_ = !bgFrame.empty();
  fadeStarted_ = type == TIP_TYPE_UNTOUCHABLE;
  Node* background = hasBackground_ ? backgroundOf(bgFrame) : nullptr;
  const bool common = !hasBackground_ || bgFrame == kCommonFrame;
  constexpr size_t kMaxSigns = 80;
  Label* label = ui::text(shortened(text, kMaxSigns),
                          {.size = common ? 20 : 20 * background->getContentSize().height / 30, .color = color});
  if (!background) label->setOutline(TextOutline{{40, 20, 10}});

  // A long text is squeezed into the window. The background is stretched until its middle is as wide as the text.
  constexpr float kMiddle = 335.f / 480;
  const float width = std::min(label->getContentSize().width, getContentSize().width);
  if (width < label->getContentSize().width) label->setScaleX(width / label->getContentSize().width);
  if (background && background->getContentSize().width * kMiddle < width)
    background->setScaleX(width / (background->getContentSize().width * kMiddle));
  constexpr float kNextLine = .8f;  // additional height for each line, as a share of the background's height
  if (const auto breaks = std::ranges::count(label->getString(), '\n'); background && breaks)
    background->setScaleY(1 + kNextLine * static_cast<float>(breaks));
  lay(*this, {{background, at(kCentre)}, {label, at(kCentre)}});

  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  setOpacity(0);
  const float fadingAt = std::max(lifeTime, kShortest) - kFading;
  Action* life =
      act::together({act::sequence({act::wait(delay), act::fadeIn(kFading)}),
                     act::sequence({act::wait(delay + fadingAt), act::call({this, &QZTipLayer::fadeAway})})});
  life->setTag(kLife);
  runAction(life);
  setTouchPriority(kTouchPriority);
  setTouchEnabled(true);
  return true;
}

QZTipLayer::~QZTipLayer() {
  if (QZTipEndDelegate* delegate = getDelegate()) delegate->tipDestroying(this);
}

void QZTipLayer::tipLineUp() { runAction(act::moveBy(.5f, {0, hasBackground_ ? 35.f : 25.f})); }

bool QZTipLayer::touchBegan(Touch*) {
  if (!fadeStarted_) fadeAway();
  return getSwallowTouch();
}

void QZTipLayer::fadeAway() {
  fadeStarted_ = true;
  stopActionByTag(kLife);
  runAction(act::sequence({act::fadeTo(kFading, 0), act::call({this, &QZTipLayer::end})}));
}

void QZTipLayer::end() {
  if (QZTipEndDelegate* delegate = getDelegate()) delegate->tipEnded(this);
  if (tipEndCall_) tipEndCall_(this);
  removeFromParent();
}
