#include "Classes/ui/texts/scroll_bulletin_view.h"

#include <algorithm>

#include "Classes/lib/texts.h"
#include "engine/motion/actions.h"
#include "engine/text/label.h"

namespace {

constexpr float kRoom = 60;   // the gap before a text repeats, in points
constexpr float kSpeed = 50;  // points per second
constexpr size_t kMaxSigns = 300;
constexpr float kComingUp = 1, kStanding = .5f;
constexpr unsigned kRuns = 2;  // number of runs before the last one, which has no repetition behind it

}  // namespace

bool QZScrollBulletinView::init(Size viewSize, float fontSize) {
  if (!ScrollView::init(viewSize)) return false;
  setTouchEnabled(false);
  for (auto* label : {&first_, &second_, &message_}) {
    *label = Label::create("", "Helvetica-Bold", fontSize, {0, viewSize.height}, HorizontalAlignment::left,
                           VerticalAlignment::center);
    (*label)->setColor(kYellow);
    (*label)->setAnchorPoint({});
    getContainer()->addChild(*label);
  }
  return true;
}

const std::string& QZScrollBulletinView::getMessage() const { return message_->getString(); }

void QZScrollBulletinView::showMessage(std::string_view text) {
  stopAllActions();
  const Size view = getViewSize();
  message_->setDimensions({0, view.height});
  message_->setString(qzParagraph(std::string(text), kMaxSigns));
  const Size line{std::max(message_->getContentSize().width + kRoom, view.width), view.height};
  message_->setDimensions(line);
  setContentSize(line * 2);
  setContentOffset({0, -line.height});
  scrollTo({}, kComingUp);

  const auto run = [this, line] {
    setContentOffset({0, -line.height});
    scrollTo({-line.width, -line.height}, line.width / kSpeed);
  };
  const auto pass = [&] { return act::sequence({act::call(run), act::wait(line.width / kSpeed)}); };
  runAction(act::sequence({act::wait(kComingUp + kStanding), act::call({this, &QZScrollBulletinView::copyMessage}),
                           act::repeat(kRuns, pass()), act::call([this] { second_->setString(""); }), pass(),
                           act::call({this, &QZScrollBulletinView::dismissed})}));
}

void QZScrollBulletinView::copyMessage() {
  const Size line = message_->getDimensions();
  for (auto& label : {first_, second_}) {
    label->setDimensions(line);
    label->setString(getMessage());
    label->setPosition(label == first_ ? 0 : line.width, line.height);
  }
}

void QZScrollBulletinView::dismissed() {
  if (auto* delegate = getBulletinDelegate()) delegate->messageHasBeenDismissed(this);
}
