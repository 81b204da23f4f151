/*
 * Compares the tables with the packed files and reports what would have no picture. The checks
 * derive the name of a skeleton, sheet or frame from a record and mostly search the text of a file
 * for it through mentions, without parsing it, so a missing sheet and a missing frame are reported
 * alike. The folder packed must exist, since the walk through it throws otherwise.
 */
#include <filesystem>
#include <functional>
#include <set>

#include "Classes/data/feature_data.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/data/levels/map_data.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/checks/records.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

// This is a plain text search, so word has to be specific: walk_0.png would also be found inside
// sidewalk_0.png. A missing file counts as one without the word, and the file is read again at
// each call.
bool mentions(const std::string& file, const std::string& word) {
  return fs::exists(file) && readFile(file).find(word) != std::string::npos;
}

constexpr unsigned kDecoy = 453;  // invisible and untouchable

/// Finds missing motions: in the skeleton of a creature, or in the sheet of its body if it has no skeleton.
void checkMotions(const std::string& packed, const std::string& number, const std::string& sheet,
                  std::initializer_list<const char*> motions, const std::function<void(const std::string&)>& lacks) {
  const std::string skeleton = packed + "/skeleton/" + number + ".json";
  const bool hasBones = fs::exists(skeleton);
  // In a skeleton, the quotes make sure that the whole name matches. In a sheet, the first frame
  // stands for the whole motion.
  for (const std::string motion : motions)
    if (!(hasBones ? mentions(skeleton, "\"" + motion + "\"") : mentions(packed + sheet, motion + "_0.png")))
      lacks(number + " has no motion " + motion);
}

void checkFighters(const Tables& tables, const std::string& packed, Problems& problems) {
  const auto complain = [&](const char* table, const std::string& row) {
    // table is copied because it is a parameter of complain, which has returned by the time the
    // inner function runs. row refers to the caller's string, which lives until checkMotions is
    // done.
    return [&, table](const std::string& what) {
      problems.push_back(tables.problem(table, row, std::string(table) + " " + what));
    };
  };
  forEachRecord<QZEnemyData>(tables, "enemy", [&](const std::string& row, const QZEnemyData& enemy) {
    if (enemy.id == kDecoy) return;
    // An enemy can use the looks of another: with id 1203 and resource_id 1100 the files of 1100
    // are checked, with resource_id 0 those of 1203.
    const std::string number = std::to_string(enemy.resource_id ? enemy.resource_id.raw() : enemy.id.raw());
    const std::string name = "enemy_" + number;
    checkMotions(packed, number, "/enemies/" + name + "/" + name + "_bo/" + name + "_bo.plist",
                 {"rest", "walk", "hurt", "die"}, complain("enemy", row));
  });
  forEachRecord<QZPetData>(tables, "pet", [&](const std::string& row, const QZPetData& pet) {
    // Pets are looked up by their own id, and need the motions jump and fall as well.
    const std::string number = std::to_string(pet.id), name = "pet_" + number;
    checkMotions(packed, number, "/pet/" + name + "/" + name + "_bo/" + name + "_bo.plist",
                 {"rest", "walk", "hurt", "jump", "fall", "die"}, complain("pet", row));
  });
}

/// Finds flying bullets without a picture. Other attacks need none, since they are part of the attacker's animation.
void checkFlyingBullets(const Tables& tables, const std::string& packed, Problems& problems) {
  // Sheets may lie in any folder and have a prefix: hero_bul_123.plist counts as bul_123 if it
  // mentions hero_bul_123_0.png. They are collected once, so that the folders are not searched for
  // each bullet.
  std::set<std::string> pictures;
  for (const auto& file : fs::recursive_directory_iterator(packed))
    if (const std::string name = file.path().stem(); file.path().extension() == ".plist")
      if (const size_t at = name.find("bul_"); at != name.npos && mentions(file.path(), name + "_0.png"))
        pictures.insert(name.substr(at));
  forEachRecord<QZBulletData>(tables, "bullet", [&](const std::string& row, const QZBulletData& bullet) {
    const std::string picture = "bul_" + std::to_string(bullet.resource_id ? bullet.resource_id : bullet.id.raw());
    // A bullet that stays in place or has the bit INVISIBLE needs no sheet.
    const bool isSeen = bullet.movingVec != engine::Point{} && !(bullet.bulletType & QZBulletObj::INVISIBLE);
    if (isSeen && !pictures.contains(picture))
      problems.push_back(tables.problem("bullet", row, "it flies, and there is no sheet " + picture));
  });
}

/// Checks the pictures of map elements, portals and mechanisms.
void checkMapThings(const Tables& tables, const std::string& packed, Problems& problems) {
  const auto check = [&](const std::string& table, const std::string& row, const std::string& sheet,
                         const std::string& frame) {
    if (!mentions(packed + "/levels/" + sheet + ".plist", frame + ".png"))
      problems.push_back(tables.problem(table, row, "there is no picture " + frame + ".png in levels/" + sheet));
  };
  const auto look = [](const auto& record) {
    return std::to_string(record.resource_id ? record.resource_id : record.id.raw());
  };
  forEachRecord<QZMapElementData>(tables, "map_element", [&](const std::string& row, const QZMapElementData& element) {
    constexpr int kSlough = 2;
    constexpr unsigned kFrames = 1;
    const std::string name = "map_elements_" + look(element);
    // A slough has its own sheet with a frame for each of two states. Other elements share one
    // sheet, and are looked up only if their category is kFrames.
    if (element.map_element_type == kSlough)
      for (const char* state : {"_inactive_0", "_active_0"})
        check("map_element", row, "map_elements/" + name + "/" + name, name + state);
    else if (element.resource_category == kFrames)
      check("map_element", row, "map_elements/map_elements", name + "_0");
  });
  forEachRecord<QZPortalData>(tables, "portal", [&](const std::string& row, const QZPortalData& portal) {
    constexpr struct {
      unsigned category;
      const char *sheet, *frame;
    } kLooks[] = {{1 << 0, "map_objects/map_objects", "map_objects_portal_beam_0"},
                  {1 << 9 | 1 << 10, "map_objects/map_objects", "map_objects_portal_door_0"},
                  {1 << 11, "portal_swirl/portal_swirl", "portal_swirl_0"}};
    // category is a set of bits: 1 << 9 and 1 << 11 together, 2560, need both the door and the
    // swirl. A portal with none of the listed bits passes.
    for (const auto& look : kLooks)
      if (portal.category & look.category) check("portal", row, look.sheet, look.frame);
  });
  forEachRecord<QZMohistOrganData>(tables, "mohist_organ", [&](const std::string& row, const QZMohistOrganData& organ) {
    constexpr unsigned kFrames = 2;
    const std::string name = "mohist_organs_" + look(organ);
    // Category 0 is not checked, 2 needs the frame _0, and other values need the frame _door.
    if (organ.resource_category)
      check("mohist_organ", row, "mohist_organs/mohist_organs",
            name + (organ.resource_category == kFrames ? "_0" : "_door"));
  });
}

/// Checks the pictures of all parts of the buildings in a guild's town.
void checkBuildings(const Tables& tables, const std::string& packed, Problems& problems) {
  enum { FRAME = 1, FILE, FRAMES };
  const std::string components = packed + "/interface/components/components.plist";
  forEachRecord<QZGuildBuildingData>(
      tables, "guildtown_building", [&](const std::string& row, const QZGuildBuildingData& building) {
        for (const auto& part : building.component_list) {
          // For gate.plist and the animation open this is gate_open_0.png. It matters for the type
          // FRAMES only.
          const std::string first = fs::path(part.img_path).stem().string() + "_" + part.ani_name + "_0.png";
          // Unknown types count as present, so a new type is not checked until it has a branch
          // here.
          const bool isThere = part.img_path_type == FRAME    ? mentions(components, part.img_path)
                               : part.img_path_type == FILE   ? fs::exists(packed + "/" + part.img_path)
                               : part.img_path_type == FRAMES ? mentions(packed + "/" + part.img_path, first)
                                                              : true;
          if (!isThere)
            problems.push_back(tables.problem("guildtown_building", row,
                                              "there is no picture " + part.img_path + " " + part.ani_name));
        }
      });
}

}  // namespace

// The checks only append to problems and do not build on each other, so their order just sets the
// order of the messages.
void checkLooks(const Tables& tables, const std::string& packed, Problems& problems) {
  checkFighters(tables, packed, problems);
  checkFlyingBullets(tables, packed, problems);
  checkMapThings(tables, packed, problems);
  checkBuildings(tables, packed, problems);
}

}  // namespace contentpack
