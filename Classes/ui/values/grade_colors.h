#pragma once
#include "engine/core/color.h"

namespace engine {
class Label;
}

namespace ui {

/// What a name is written in, by the grade of what it names.
engine::Color gradeColor(int grade);
inline constexpr int kUnknownGrade = 1;  ///< looks like this one

/// So is a name on a dark panel, where silver shines.
void colorName(engine::Label& name, int grade);

/// Of a player's line in a ranking: the first three shine.
engine::Color rankColor(int rank);

/// 1 metal, 2 wood, 3 water, 4 fire, 5 earth.
engine::Color elementColor(int element);

/// The same on a dark panel, where brown letters couldn't be read: they become pale.
engine::Color onDark(engine::Color letters);
/// On paper pale ones become darker.
engine::Color onPaper(engine::Color letters);

}  // namespace ui
