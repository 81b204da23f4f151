#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Slider;
}

namespace ui {

/// Creates a slider for amounts from 1 to `allowed`. Ignore the fraction of its value. A full bar stands for `most`. If
/// `allowed` is 1 or less, the value can't be changed.
engine::Slider* createAmountSlider(int most, int allowed);

}  // namespace ui
