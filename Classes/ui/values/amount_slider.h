#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Slider;
}

namespace ui {

/// Creates a slider for whole numbers from 1 to `allowed`. A full bar stands for `most`. If `allowed` is 1 or less, the
/// value can't be changed.
engine::Slider* createAmountSlider(int most, int allowed);

}  // namespace ui
