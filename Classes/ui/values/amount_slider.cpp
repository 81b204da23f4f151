/*
 * Builds a slider whose bar range reaches past both ends of the amounts.
 */
#include "Classes/ui/values/amount_slider.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"
#include "engine/controls/slider.h"

Slider* ui::createAmountSlider(int most, int allowed) {
  QZSprite *track = picture("dbar_amount_bg.png"), *thumb = picture("dbtn_amount.png");
  // Half the thumb's width, converted to amounts: a thumb of 20 on a track of 200 with `most` =
  // 100 gives 5, so the bar runs from -5 to 105.
  const float beyond = thumb->getContentSize().width / 2 / track->getContentSize().width * static_cast<float>(most);
  Slider* slider = Slider::create(track, picture("dbar_amount.png"), thumb);
  slider->setMaximumValue(static_cast<float>(most) + beyond);
  slider->setMinimumValue(-beyond);
  slider->setMinimumAllowedValue(1);
  slider->setMaximumAllowedValue(static_cast<float>(std::max(allowed, 1)));
  slider->setValue(1);
  return slider;
}
