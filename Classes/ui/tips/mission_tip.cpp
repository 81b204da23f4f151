#include "Classes/ui/tips/mission_tip.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

bool QZMissionTip::init(std::string_view text, Color color, float fontSize) {
  Label* label = ui::text(text, {fontSize, color});
  label->setOutline(TextOutline{{10, 10, 10}, 1});
  const float left = -label->getContentSize().width / 2 - 15;
  lay(*this, {{label, at(kCentre)}, {picture("icon_exclamation_town_mark.png"), at(kCentre, left, 3)}});

  setCascadeOpacityEnabled(true);
  setOpacity(0);
  runAction(act::fadeIn(.3f));
  runAction(act::sequence({act::wait(.3f), act::moveBy(1.5f, {0, 40})}));
  runAction(act::sequence({act::wait(1.5f), act::fadeOut(.3f), act::wait(.3f), act::removeSelf()}));
  return true;
}
