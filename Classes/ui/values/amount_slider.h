#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Slider;
}

namespace ui {

/// Creates a slider for whole numbers from 1 to `allowed`. The length of the bar stands for `most`. If `allowed` is
/// below 2, the thumb can't be moved.
engine::Slider* createAmountSlider(int most, int allowed);

}  // namespace ui
