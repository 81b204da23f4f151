/*
 * Adds up hits and restarts a timeout with each addition; when it runs out, the count returns to
 * zero and the display fades, while the highest count stays.
 */
#include "Classes/battle/hud/combo_counter.h"

#include "Classes/battle/hud/hud_number.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

QZComboCounter::QZComboCounter() = default;
QZComboCounter::~QZComboCounter() = default;

bool QZComboCounter::init() {
  number_ = createHudNumber("0", "fonts/font_1_m.fnt");
  setVisible(false);
  setCascadeOpacityEnabled(true);
  lay(*this, {{picture("tip_combo.png"), at(0, 0).by(kRight)}, {number_, at(-50, 0).by(kRight)}});
  return true;
}

void QZComboCounter::add(unsigned hits) {
  constexpr float kTimeout = 3;
  if (hits == 0) return;
  count_ += hits;
  highest_ = std::max(highest_, count_);
  unschedule(&QZComboCounter::end);
  scheduleOnce(&QZComboCounter::end, kTimeout);

  // A fade from an earlier `end` may still be running, and its last step would hide the new count.
  stopAllActions();
  setVisible(true);
  setOpacity(255);
  number_->setString(std::to_string(count_));
  number_->stopAllActions();
  number_->setScale(2);
  number_->runAction(act::scaleTo(.15f, 1.3f));
}

void QZComboCounter::end(float) {
  // Only the count is reset: the label keeps the old number while it fades.
  count_ = 0;
  runAction(act::sequence({act::fadeOut(.3f), act::hide()}));
}
