/*
 * Reloads a page whenever it enters the stage, and updates it unless the reply is an error.
 */
#include "Classes/ui/boards/page.h"

Page::Page() {
  setContentSize(QZBoardFrameLayer::kUsualPage);
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
}

void Page::renew() {
  const auto answered = [this](const QZError* error) {
    if (!ui::showError(error)) updateContent();
  };
  ui::ask(
      *this, [this] { return request(); }, answered, ui::IfNothingSent::callNow);
}

void Page::onEnter() {
  Layer::onEnter();
  // A page without a board has nothing to wait for.
  if (!board_ || !board_->isOpening()) renew();
}

void Page::onExit() {
  events().forget(this);
  Layer::onExit();
}
