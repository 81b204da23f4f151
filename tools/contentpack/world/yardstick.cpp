/*
 * Reads the yardstick's lines, curves and steps from JSON once, and then looks up values by level:
 * curves interpolate between their points, while pet food stays constant until the next step.
 */
#include "tools/contentpack/world/yardstick.h"

#include <cmath>

namespace contentpack {
namespace {

Yardstick::Line lineOf(const Json::Value& pair) { return {pair[0].asFloat(), pair[1].asFloat()}; }

Yardstick::Curve curveOf(const Json::Value& points) {
  Yardstick::Curve curve;
  // The keys are text, in which "10" comes before "9"; as numbers they are sorted correctly for
  // the searches in `at`.
  for (const std::string& level : points.getMemberNames()) curve.points[std::stoi(level)] = points[level].asFloat();
  return curve;
}

}  // namespace

Yardstick::Yardstick(const std::string& file, Problems& problems) {
  const Json::Value all = parse(readFile(file), file, problems);
  readFrom(file, problems, [&] {
    const Json::Value &worn = all["worn"], &foes = all["foes"];
    str = lineOf(worn["str"]), hp = lineOf(worn["hp"]), def = lineOf(worn["def"]);
    foeHP = foes["hp"].asFloat(), foeDef = foes["def"].asFloat(), foeStr = lineOf(foes["str"]);
    runs = curveOf(all["runs"]), spirit = curveOf(all["spirit"]);
    for (const std::string& level : all["pet_food"].getMemberNames())
      petFood[std::stoi(level)] = all["pet_food"][level].asUInt();
  });
}

unsigned Yardstick::petFoodAt(int level) const {
  // Finds the last step at or below the level: with steps at 5 and 12, level 11 gets the value of
  // 5.
  const auto after = petFood.upper_bound(level);
  return after == petFood.begin() ? 0 : std::prev(after)->second;
}

float Yardstick::Curve::at(int level) const {
  const auto after = points.lower_bound(level);
  // Levels outside the points get the nearest value, and an empty curve gives 0.
  if (after == points.end()) return points.empty() ? 0 : points.rbegin()->second;
  if (after == points.begin() || after->first == level) return after->second;
  const auto before = std::prev(after);
  // With 2 at level 1 and 10 at level 5, level 2 is a quarter of the way and gets 4.
  const float part = static_cast<float>(level - before->first) / static_cast<float>(after->first - before->first);
  return std::lerp(before->second, after->second, part);
}

}  // namespace contentpack
