#include "tools/contentpack/makers/skeleton_files.h"

#include <json/writer.h>

#include <cmath>

namespace contentpack {

Json::Value numbers(std::initializer_list<float> values) {
  Json::Value list(Json::arrayValue);
  for (const float value : values) list.append(std::round(value * 100) / 100);
  return list;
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
