/*
 * Turns grades, ranks and element numbers into text colours and adapts colours to their
 * background. Grades and elements go through `look`, which falls back to a table's first entry.
 * `onDark` and `onPaper` both measure with `brightnessOf`, but the first blends towards a sand
 * tone while the second scales the colour down.
 */
#include "Classes/ui/values/grade_colors.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/text/label.h"

using engine::Color;

namespace {

constexpr Color kGrades[] = {{80, 37, 5},     {155, 95, 50},   {150, 230, 125}, {125, 160, 230},
                             {230, 100, 220}, {128, 128, 128}, {0, 230, 230},   {230, 0, 0}};
constexpr Color kElements[] = {{255, 255, 255}, {253, 234, 20}, {48, 157, 32},
                               {70, 232, 242},  {179, 20, 0},   {240, 195, 80}};

constexpr float kGamma = 2.2f;
/// Returns the perceived brightness, from 0 to 1.
float brightnessOf(Color color) {
  const auto light = [](uint8_t part) { return std::pow(static_cast<float>(part) / 255, kGamma); };
  return .21f * light(color.r) + .72f * light(color.g) + .07f * light(color.b);
}

/// Returns a colour of the table, or its first one if there is no such entry.
template <size_t count>
Color look(const Color (&table)[count], int entry) {
  return table[0 <= entry && entry < static_cast<int>(count) ? entry : 0];
}

}  // namespace

/// Stones have an eighth grade, which looks like the seventh.
Color ui::gradeColor(int grade) { return look(kGrades, std::min(grade, int{std::size(kGrades)} - 1)); }
void ui::colorName(engine::Label& name, int grade) {
  // The table's grey {128, 128, 128} has a brightness of about .22, above the limit in `onDark`,
  // which would return it unchanged; hence a separate colour here.
  constexpr int kSilver = 5;
  constexpr Color kBright{190, 190, 195};
  name.setColor(grade == kSilver ? kBright : onDark(gradeColor(grade)));
}

Color ui::rankColor(int rank) { return 1 <= rank && rank <= 3 ? engine::kYellow : kGrades[0]; }
Color ui::elementColor(int element) { return look(kElements, element); }

Color ui::onDark(Color letters) {
  constexpr float kReadable = .16f, kPale = .62f;
  constexpr Color kSand{255, 236, 200};
  if (brightnessOf(letters) > kReadable) return letters;
  // Moves each part 62% of the way to sand: {80, 37, 5} becomes {188, 160, 125}.
  const auto mixed = [](uint8_t from, uint8_t to) { return static_cast<uint8_t>(std::lerp(from, to, kPale)); };
  return {mixed(letters.r, kSand.r), mixed(letters.g, kSand.g), mixed(letters.b, kSand.b)};
}

Color ui::onPaper(Color letters) {
  constexpr float kReadable = .2f;
  // Brightness grows with the power `kGamma` of the parts, so the inverse power gives the factor
  // that lands on `kReadable`: white gets .48 and becomes {122, 122, 122}. The `max` leaves darker
  // colours unchanged and prevents a division by zero for black.
  const float share = std::pow(kReadable / std::max(brightnessOf(letters), kReadable), 1 / kGamma);
  const auto darker = [&](uint8_t part) { return static_cast<uint8_t>(static_cast<float>(part) * share); };
  return {darker(letters.r), darker(letters.g), darker(letters.b)};
}
