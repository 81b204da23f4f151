#include <filesystem>
#include <set>

#include "Classes/data/bullet_data.h"
#include "Classes/data/game_obj_data.h"
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/checks/records.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

bool mentions(const std::string& file, const std::string& word) {
  return fs::exists(file) && readFile(file).find(word) != std::string::npos;
}

/// One with bones has all motions in its skeleton; any other has a sheet for its body, and one for each skill.
void checkFighters(const Tables& tables, const std::string& packed, Problems& problems) {
  forEachRecord<QZEnemyData>(tables, "enemy", [&](const std::string& row, const QZEnemyData& enemy) {
    const std::string number = std::to_string(enemy.resource_id ? enemy.resource_id.raw() : enemy.id.raw());
    const std::string skeleton = packed + "/skeleton/" + number + ".json", name = "enemy_" + number;
    const bool hasBones = fs::exists(skeleton);
    const auto shows = [&](const std::string& part, const std::string& frame) {
      const std::string sheet = name + "_" + part;
      return mentions(packed + "/enemies/" + name + "/" + sheet + "/" + sheet + ".plist", frame + "_0.png");
    };
    const auto check = [&](const std::string& motion, bool moves) {
      if (!moves) problems.push_back(tables.problem("enemy", row, "enemy " + number + " has no motion " + motion));
    };
    for (const std::string motion : {"rest", "walk", "hurt", "die"})
      check(motion, hasBones ? mentions(skeleton, "\"" + motion + "\"") : shows("bo", motion));
    for (const int id : enemy.skills) {  // one with several poses has "310010_0" and so on
      const std::string skill = std::to_string(id);
      check(skill, hasBones ? mentions(skeleton, "\"" + skill) : shows("sk_eff_" + skill, skill));
    }
  });
}

/// Blows need no pictures: whoever strikes has his own.
void checkFlyingBullets(const Tables& tables, const std::string& packed, Problems& problems) {
  std::set<std::string> pictures;
  for (const auto& file : fs::recursive_directory_iterator(packed))
    if (const std::string name = file.path().stem(); name.find("bul_") != name.npos)
      pictures.insert(name.substr(name.find("bul_")));
  forEachRecord<QZBulletData>(tables, "bullet", [&](const std::string& row, const QZBulletData& bullet) {
    constexpr unsigned kInvisible = 1 << 8;
    const std::string picture = "bul_" + std::to_string(bullet.resource_id ? bullet.resource_id : bullet.id.raw());
    const bool isSeen = bullet.movingVec != engine::Point{} && !(bullet.bulletType & kInvisible);
    if (isSeen && !pictures.contains(picture))
      problems.push_back(tables.problem("bullet", row, "it flies, and there is no sheet " + picture));
  });
}

}  // namespace

void checkLooks(const Tables& tables, const std::string& packed, Problems& problems) {
  checkFighters(tables, packed, problems);
  checkFlyingBullets(tables, packed, problems);
}

}  // namespace contentpack
