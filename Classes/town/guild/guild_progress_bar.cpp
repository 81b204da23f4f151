/*
 * Shows construction progress as a bar with a star riding on the tip of the fill and a line of
 * text at its top edge. The percentage and the words are set separately, and both setters use
 * children that init creates, so init must have run first.
 */
#include "Classes/town/guild/guild_progress_bar.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"
#include "engine/draw/progress_bar.h"
#include "engine/figures/particle_system.h"

using namespace ui;

bool QZGuildProgressBar::init() {
  QZSprite* ground = picture("img_loading_bg.png");
  setContentSize(ground->getContentSize());
  setAnchorPoint(kBottom);
  bar_ = ProgressBar::create(picture("img_loading_top.png"));
  star_ = picture("img_loading_top_star.png");
  tail_ = ParticleSystem::create("particles/loading_tail_effect.plist");
  words_ = text("", {8, {255, 255, 255}});
  words_->setOutline(TextOutline{{0, 0, 0}});
  lay(*this, {{ground, at(kCentre)},
              {bar_, at(kCentre)},
              {picture("img_loading_frame.png"), at(kCentre)},
              {star_, at(kLeft)},
              {words_, at(kTop).by(kBottom)}});
  // As a child of the star, the tail moves and hides with it, and z-order -1 draws it behind.
  if (tail_) lay(*star_, {{tail_, at(kCentre), kNoTag, -1}});
  return true;
}

void QZGuildProgressBar::setPercentage(float percent) {
  constexpr float kMin = 5, kDone = 100;
  // Keeps a short fill visible at the start: 0 is shown as 5. On a bar 200 wide, 50 puts the star
  // at x = 100; at 100 the star disappears.
  const float shown = std::clamp(percent, kMin, kDone);
  bar_->setPercentage(shown);
  star_->setPositionX(getContentSize().width * shown / kDone);
  star_->setVisible(shown < kDone);
}

void QZGuildProgressBar::setString(std::string_view words) {
  if (words != words_->getString()) words_->setString(words);
}
