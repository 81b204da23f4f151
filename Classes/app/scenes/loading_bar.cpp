/*
 * Draws a bar that follows a wanted value: `setPercentage` stores the value, `update` moves the
 * shown one towards it, and `show` keeps the star at the bar's end.
 */
#include "Classes/app/scenes/loading_bar.h"

#include "Classes/ui/layout/layout.h"
#include "engine/draw/progress_bar.h"
#include "engine/motion/actions.h"

using namespace ui;

bool LoadingBar::init() {
  QZSprite* ground = picture("img_loading_wide_bg.png");
  setContentSize(ground->getContentSize());
  setAnchorPoint(kCentre);
  bar_ = ProgressBar::create(picture("img_loading_wide_top.png"));
  star_ = picture("img_loading_top_star.png");
  star_->runAction(act::forever(act::rotateBy(2, 360)));
  text_ = text("", {12, kWhite});
  text_->setOutline(TextOutline{{40, 20, 8}});
  lay(*this, {{ground, at(kCentre)}, {bar_, at(kCentre)}, {star_, at(kLeft)}, {text_, at(kTop, 0, 5).by(kBottom)}});
  scheduleUpdate();
  return true;
}

void LoadingBar::setPercentage(float percent) {
  wanted_ = percent;
  if (percent >= 100) show(percent);
}

void LoadingBar::setText(std::string_view text) {
  if (text != text_->getString()) text_->setString(text);
}

void LoadingBar::update(float seconds) {
  const float shown = bar_->getPercentage();
  // Covers a share of the remaining distance: with 1/60 second and a step from 0 to 60, the first
  // frame shows 10. The limit of 1 keeps a long frame from overshooting.
  show(shown + (wanted_ - shown) * std::min(1.f, 10 * seconds));
}

void LoadingBar::show(float percent) {
  bar_->setPercentage(percent);
  star_->setPositionX(getContentSize().width * bar_->getPercentage() / 100);
}
