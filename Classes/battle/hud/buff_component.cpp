/*
 * Rebuilds a row of icons, the experience factor first, whenever its input changes, and takes the
 * width of the row as its own, from which a tap reports the middle.
 */
#include "Classes/battle/hud/buff_component.h"

#include "Classes/ui/layout/layout.h"

using namespace ui;

std::string getBuffIconName(unsigned iconId) { return "buff_icon_" + std::to_string(iconId) + ".png"; }

std::string getExpMultipleIconName(int times) { return "tip_exp_multiple_" + std::to_string(times) + ".png"; }

bool QZBuffComponent::init(Callback<Point> touched) {
  touched_ = std::move(touched);
  setContentSize({});
  return true;
}

void QZBuffComponent::show(const std::vector<unsigned>& iconIds, int expTimes) {
  constexpr float kSide = 18, kStep = 19;
  // Comparing with the last input avoids rebuilding the nodes when nothing has changed.
  if (shown_ == iconIds && expTimes_ == expTimes) return;
  shown_ = iconIds;
  expTimes_ = expTimes;
  removeAllChildren();
  float x = 0;
  const auto add = [&](const std::string& name) {
    QZSprite* icon = picture(name);
    icon->setScale(kSide / icon->getContentSize().width);
    lay(*this, {{icon, at(x, 0).by(kBottomLeft)}});
    x += kStep;
  };
  if (expTimes > 1) add(getExpMultipleIconName(expTimes));
  for (const unsigned id : iconIds) add(getBuffIconName(id));
  // Two buffs and a doubled experience make three steps, so the row is 57 wide and a tap reports x
  // = 28.5.
  setContentSize({x, kStep});
}

void QZBuffComponent::tapped(Node&) { touched_(toWorld({getContentSize().width / 2, 0})); }
