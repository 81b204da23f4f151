#include "tools/contentpack/makers/skeleton_files.h"

#include <json/writer.h>

#include <cmath>

namespace contentpack {

using engine::Point;

Json::Value numbers(std::initializer_list<float> values) {
  Json::Value list(Json::arrayValue);
  for (const float value : values) list.append(std::round(value * 100) / 100);
  return list;
}

Json::Value attachment(const art::Limb& limb, Point place, float rotation, Point scale) {
  const Point middle = Point{limb.size.width / 2, limb.size.height / 2} - limb.joint;
  const float angle = -rotation * 3.14159265f / 180;
  const Point way{middle.x * scale.x, middle.y * scale.y};
  const Point turned{way.x * std::cos(angle) - way.y * std::sin(angle),
                     way.x * std::sin(angle) + way.y * std::cos(angle)};
  Json::Value row;
  row["picture"] = limb.name;
  row["position"] = numbers({(place.x + turned.x) * kFigurePixels, (place.y + turned.y) * kFigurePixels});
  row["rotation"] = rotation;
  row["scale"] = numbers({scale.x, scale.y});
  return row;
}

void writeSkeletonFiles(const std::string& name, const Json::Value& skeleton, std::vector<Frame> pictures,
                        const Output& output) {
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
