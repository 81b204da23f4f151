#include "Classes/battle/hud/buff_component.h"

#include "Classes/ui/layout/layout.h"

using namespace ui;

std::string getBuffIconName(unsigned iconId) { return "buff_icon_" + std::to_string(iconId) + ".png"; }

bool QZBuffComponent::init(Callback<Point> touched) {
  touched_ = std::move(touched);
  setContentSize({});
  return true;
}

void QZBuffComponent::show(const std::vector<unsigned>& iconIds) {
  constexpr float kScale = .56f, kStep = 19;
  if (shown_ == iconIds) return;
  shown_ = iconIds;
  removeAllChildren();
  float x = 0;
  for (const unsigned id : iconIds) {
    QZSprite* icon = picture(getBuffIconName(id));
    icon->setScale(kScale);
    lay(*this, {{icon, at(x, 0).by(kBottomLeft)}});
    x += kStep;
  }
  setContentSize({x, kStep});
}

void QZBuffComponent::tapped(Node&) { touched_(toWorld({getContentSize().width / 2, 0})); }
