#include <limits>

#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/checks/records.h"

namespace contentpack {
namespace {

using engine::Point;
using engine::Rect;

// --- Bullets

bool isFinite(float seconds) { return seconds > 0 && seconds < std::numeric_limits<float>::max(); }

bool ends(const QZBulletData& bullet) {
  constexpr unsigned kFromTheSky = 5005;  // the fireball in which enemies fall from the sky
  constexpr unsigned kSuits = 8090;       // attacks of suits in the hyper state
  constexpr unsigned kOfAllPets = 5075;   // attacks that pets learn from books
  const unsigned hundred = bullet.id / 100;
  const bool isEnemys =
      (hundred >= 2100 && hundred < 5000) || hundred == kFromTheSky || hundred == kSuits || hundred == kOfAllPets;
  if (bullet.movingDuration != 0) return isFinite(bullet.movingDuration);
  // A bullet ends with its animation or its hit boxes. One that doesn't fly may also end with its owner.
  if (isEnemys) return bullet.aniRepeatTimes >= 0 || bullet.movingVec == Point{};
  return bullet.bulletType & QZBulletObj::OUTLIVES_FLIGHT ||
         (bullet.bulletType & QZBulletObj::ENDS_WITH_COLLISION && isFinite(bullet.collisionDuration));
}

// --- Levels

/// Returns the first reason why the level can't be won.
std::string trouble(const QZSubLevelData& level, const Rect& map) {
  if (level.sections.empty()) return "sec: without a section nobody can win";
  for (size_t i = 0; i < level.sections.size(); ++i) {
    const QZLevelSectionData& section = *level.sections[i];
    const std::string place = "sec." + std::to_string(i);
    if (section.trigger_position < 0) continue;  // a section without a fight
    constexpr float kBody = 20;                  // a hero can't get nearer to the end of the map
    if (section.trigger_position > map.maxX() - kBody) return place + ".x: the map ends before";
    if (section.emitters.empty()) return place + ".wave: nobody comes";
    for (size_t wave = 0; wave < section.emitters.size(); ++wave)
      for (size_t gang = 0; gang < section.emitters[wave].size(); ++gang) {
        const QZEnemyGangInfo& info = section.emitters[wave][gang];
        const std::string key = place + ".wave." + std::to_string(wave) + "." + std::to_string(gang);
        if (!map.contains({info.x, info.y})) return key + ": nobody reaches them outside the map";
        const bool isDrawn = !level.normal_enemy_list.empty();  // the level's rules choose the enemies
        if (info.gang_type == 0 && (info.num < 1 || (info.id == 0 && !isDrawn))) return key + ": nobody comes";
      }
  }
  if (!map.contains(level.init_role_pos)) return "init_role_pos: lies outside the map";
  if (!map.contains({level.tx, level.ty})) return "tx: the way out lies outside the map";
  return "";
}

/// Finds triggers that no hero can reach. Their enemies would never appear.
void checkTriggers(const Tables& tables, Problems& problems) {
  constexpr const char* kNobody = ": no hero comes here, so nobody meets its enemies";
  constexpr unsigned kAlongY = 1;
  const auto isReached = [](const Json::Value& place) { return place.isNumeric() && place.asFloat() >= 0; };
  tables.forEachRow("sublevel", [&](const std::string& name, const Json::Value& level) {
    for (Json::ArrayIndex i = 0; i < level["sec"].size(); ++i)
      if (const Json::Value& section = level["sec"][i]; !section["wave"].empty() && !isReached(section["x"]))
        problems.push_back(tables.problem("sublevel", name, "sec." + std::to_string(i) + ".x" + kNobody));
  });
  forEachRecord<QZLevelSectionData>(tables, "section", [&](const std::string& row, const QZLevelSectionData& section) {
    if (section.trigger_position < 0 || section.trigger_orientation > kAlongY)
      if (!tables["section"][row]["gangs"].empty())
        problems.push_back(tables.problem("section", row, std::string("trigger_position") + kNobody));
  });
}

// --- Enemies

/// Reports enemies without a value for gravity, since they would float. Flying enemies have 0.
void checkGravity(const Tables& tables, Problems& problems) {
  tables.forEachRow("enemy", [&](const std::string& name, const Json::Value& enemy) {
    if (!enemy.isMember("gravity_effect"))
      problems.push_back(tables.problem(
          "enemy", name, "gravity_effect: is missing, so the enemy floats: copy the row \"usual\" of enemy.json"));
  });
}

}  // namespace

void checkPlay(const Tables& tables, const std::function<std::optional<engine::Size>(int map)>& mapSize,
               Problems& problems) {
  forEachRecord<QZBulletData>(tables, "bullet", [&](const std::string& row, const QZBulletData& bullet) {
    if (!ends(bullet)) problems.push_back(tables.problem("bullet", row, "it never ends"));
  });
  checkGravity(tables, problems);
  checkTriggers(tables, problems);
  forEachRecord<QZSubLevelData>(tables, "sublevel", [&](const std::string& row, const QZSubLevelData& level) {
    const auto map = mapSize(level.fore);
    if (!map) return;
    if (const std::string what = trouble(level, {{}, *map}); !what.empty())
      problems.push_back(tables.problem("sublevel", row, what));
  });
}

}  // namespace contentpack
