#pragma once
#include "engine/core/color.h"

namespace engine {
class Label;
}

namespace ui {

/// Returns the colour for the name of an item or pet of this grade.
engine::Color gradeColor(int grade);
inline constexpr int kUnknownGrade = 1;  ///< gives the colour for items whose grade isn't known yet

/// Colours a name on a dark panel. Silver names are brighter there.
void colorName(engine::Label& name, int grade);

/// Returns the colour of a row in a ranking. The first three rows have another one.
engine::Color rankColor(int rank);

/// `element`: 1 metal, 2 wood, 3 water, 4 fire, 5 earth.
engine::Color elementColor(int element);

/// Returns a lighter version of dark colours, for texts on a dark panel.
engine::Color onDark(engine::Color letters);
/// Returns a darker version of light colours, for texts on paper.
engine::Color onPaper(engine::Color letters);

}  // namespace ui
