#include "Classes/ui/texts/scroll_bulletin_wrapper.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/layer.h"

using namespace ui;

namespace {

constexpr float kMin = 20, kRim = 5;
constexpr float kSliding = .5f, kWay = 10;
constexpr int kSlide = 1;  // the action's tag

}  // namespace

bool QZScrollBulletinWrapper::init(Size size, std::string_view frame, float fontSize) {
  if (size.width < kMin || size.height < kMin) return false;
  setContentSize(size);
  background_ = frame.empty() ? static_cast<Node*>(ColorLayer::create({0, 0, 0, 128}, size)) : patch(frame, size);
  background_->setAnchorIgnoredForPosition(false);
  background_->setOpacity(0);
  view_ = QZScrollBulletinView::create({size.width - 2 * kRim, size.height - 2 * kRim}, fontSize);
  view_->setBulletinDelegate(this);
  view_->setVisible(false);
  lay(*this, {{background_, at(kCentre)}, {view_, at(kRim, kRim)}});
  return true;
}

bool QZScrollBulletinWrapper::isSliding() const { return getActionByTag(kSlide) != nullptr; }

void QZScrollBulletinWrapper::slide(bool in, Action* then) {
  const Point rest{getContentSize().width / 2, getContentSize().height / 2};
  view_->setVisible(false);
  background_->stopAllActions();
  background_->setPosition(in ? rest - Point{0, kWay} : rest);
  background_->runAction(act::moveBy(kSliding, {0, kWay}));
  background_->runAction(in ? act::fadeIn(kSliding) : act::fadeOut(kSliding));
  Action* wait = act::sequence({act::wait(kSliding), then});
  wait->setTag(kSlide);
  runAction(wait);
}

void QZScrollBulletinWrapper::showMessage(std::string_view text) {
  if (!isSliding()) view_->showMessage(text);
}

void QZScrollBulletinWrapper::showUpWithMessage(std::string_view text) {
  if (isSliding()) return;
  slide(true, act::call([this, text = std::string(text)] {
          view_->setVisible(true);
          view_->showMessage(text);
        }));
}

void QZScrollBulletinWrapper::hide() {
  if (!isSliding()) slide(false, act::removeSelf());
}

void QZScrollBulletinWrapper::messageHasBeenDismissed(QZScrollBulletinView*) {
  if (auto* delegate = getWrapperDelegate()) delegate->messageHasBeenDismissed(this);
}
