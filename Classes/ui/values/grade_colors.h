#pragma once
#include <optional>

#include "engine/core/color.h"
#include "engine/text/label.h"

namespace ui {

/// What a name is written in, by the grade of what it names.
engine::Color gradeColor(int grade);
inline constexpr int kUnknownGrade = 1;  ///< looks like this one

/// Of a player's line in a ranking: the first three shine.
engine::Color rankColor(int rank);

/// 1 metal, 2 wood, 3 water, 4 fire, 5 earth.
engine::Color elementColor(int element);

/// What dark letters need on a dark panel: a light line around them. Nothing for others.
std::optional<engine::TextOutline> outlineOnDark(engine::Color letters);

}  // namespace ui
