#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Slider;
}

namespace ui {

/// Chooses a whole number from 1 on. Its bar is as long as `most`, its thumb gets as far as `allowed`: with less than
/// two it stands still. At both ends the thumb stays on the bar.
engine::Slider* createAmountSlider(int most, int allowed);

}  // namespace ui
