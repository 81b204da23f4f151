#pragma once
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <vector>

#include "Classes/lib/json.h"

/// The places of the world; a suite or a test for each, so that they run side by side.
inline constexpr int kPlaces[] = {100001, 100002, 100003, 100004, 100005, 100006, 100007, 100008,
                                  100009, 100010, 100011, 100012, 100025, 100026, 100027, 100032,
                                  100033, 100038, 100041, 100044, 100045, 100046, 100905};

/// By place.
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

/// Levels that nobody needs to win in one go: who has come so many sections far has done enough there.
inline const std::map<int, size_t> kFarEnough{{700097, 9}};
/// Levels that nobody wins alone: who has lasted so many seconds there, and hurt all whom he has met, has done enough.
inline const std::map<int, float> kLongEnough{{700136, 170}};
