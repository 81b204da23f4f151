#pragma once
#include "engine/core/color.h"

namespace ui {

/// What a name is written in, by the grade of what it names.
engine::Color gradeColor(int grade);
inline constexpr int kUnknownGrade = 1;  ///< looks like this one

/// 1 metal, 2 wood, 3 water, 4 fire, 5 earth.
engine::Color elementColor(int element);

}  // namespace ui
