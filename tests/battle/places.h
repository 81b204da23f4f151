#pragma once
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <vector>

#include "Classes/lib/json.h"

/// The places of the world. Each has a suite or a test of its own, so that they run in parallel.
inline constexpr int kPlaces[] = {100001, 100002, 100003, 100004, 100005, 100006, 100007, 100008,
                                  100009, 100010, 100011, 100012, 100025, 100026, 100027, 100032,
                                  100033, 100038, 100041, 100044, 100045, 100046, 100905};

/// Returns the levels of each place.
inline std::map<int, std::vector<int>> levelsOfAll() {
  std::map<int, std::vector<int>> all;
  for (const auto& file : std::filesystem::directory_iterator("content/world")) {
    std::stringstream text;
    text << std::ifstream(file.path()).rdbuf();
    const auto world = parseJson(text.str());
    if (!world || !world->isMember("place")) continue;
    for (const Json::Value& level : (*world)["levels"])
      all[(*world)["place"]["id"].asInt()].push_back(level["id"].asInt());
  }
  return all;
}
inline std::vector<int> levelsOf(int place) { return levelsOfAll()[place]; }

/// Levels that needn't be finished in one go: reaching this section is enough.
inline const std::map<int, size_t> kFarEnough{{700097, 9}};
/// Levels that can't be won alone: it is enough to survive this many seconds and to hurt the bosses.
inline const std::map<int, float> kLongEnough{{700136, 170}};
