/*
 * Builds the JSON of a skeleton's key frames and attachments, and writes it with its packed
 * pictures. Both forms of addKey pass through numbers, which shortens the values, and then through
 * add, which compares the shortened values and drops repeated keys.
 */
#include "tools/contentpack/makers/skeleton_files.h"

#include <json/writer.h>

#include <cmath>
#include <numbers>

namespace contentpack {

using engine::Point;

namespace {

// `size` is how far into the key the comparison goes; the first entry, the time, is skipped.
void add(Json::Value& track, const Json::Value& key, Json::ArrayIndex size) {
  const auto isSaidBy = [&](const Json::Value& other) {
    for (Json::ArrayIndex i = 1; i < size; ++i)
      if (other[i] != key[i]) return false;
    return true;
  };
  const Json::ArrayIndex count = track.size();
  // When the last two keys already have these values, the new one replaces the last: times 0, 1
  // and 2 with the same value leave 0 and 2.
  const bool isRepeated = count > 1 && isSaidBy(track[count - 1]) && isSaidBy(track[count - 2]);
  track[isRepeated ? count - 1 : count] = key;
}

}  // namespace

Json::Value numbers(std::initializer_list<float> values) {
  Json::Value list(Json::arrayValue);
  for (const float value : values) {
    const double rounded = std::round(value * 100) / 100;
    const int whole = static_cast<int>(rounded);  // the game reads whole numbers much faster
    list.append(whole == rounded ? Json::Value(whole) : Json::Value(rounded));
  }
  return list;
}

void addKey(Json::Value& track, std::initializer_list<float> values, bool gently) {
  Json::Value key = numbers(values);
  // The word lies past the compared size, so it doesn't keep equal values apart.
  if (gently) key.append("ease");
  add(track, key, static_cast<Json::ArrayIndex>(values.size()));
}

void addKey(Json::Value& track, float time, const std::string& attachment) {
  Json::Value key = numbers({time});
  key.append(attachment);
  add(track, key, key.size());
}

Json::Value attachment(const art::Limb& limb, Point place, float rotation, Point scale) {
  const Point middle = Point{limb.size.width / 2, limb.size.height / 2} - limb.joint;
  // A rotation of 90 turns the way (1, 0) into (0, -1), which is clockwise with y up.
  const float angle = -rotation * std::numbers::pi_v<float> / 180;
  const Point way{middle.x * scale.x, middle.y * scale.y};
  const Point turned{way.x * std::cos(angle) - way.y * std::sin(angle),
                     way.x * std::sin(angle) + way.y * std::cos(angle)};
  Json::Value row;
  row["picture"] = limb.name;
  row["position"] = numbers({(place.x + turned.x) * kFigurePixels, (place.y + turned.y) * kFigurePixels});
  if (rotation != 0) row["rotation"] = rotation;
  if (scale != Point{1, 1}) row["scale"] = numbers({scale.x, scale.y});
  return row;
}

void writeSkeletonFiles(const std::string& name, const Json::Value& skeleton, std::vector<Frame> pictures,
                        const Output& output) {
  // The borders stay, because the atlas has no field for what was cut off.
  const Page page = packPage(std::move(pictures), false);
  std::string atlas;
  for (const Page::Place& p : page.places)
    atlas += std::to_string(p.x) + " " + std::to_string(p.y) + " " + std::to_string(p.width) + " " +
             std::to_string(p.height) + " " + p.name + "\n";
  Json::StreamWriterBuilder compact;
  compact["indentation"] = "";
  compact["precision"] = 6;
  output.write(name + ".json", Json::writeString(compact, skeleton));
  output.write(name + ".atlas", atlas);
  output.write(name + ".png", page.picture.toPng());
}

}  // namespace contentpack
