/*
 * Adds the guild map's pictures, its animated islands and the animations of their products to the
 * work. writeIsles and writeYields describe each animation as a list of parts with key frames, and
 * writeLoop turns such a list into a skeleton file. Places are in figure units until writeLoop
 * multiplies them by kFigurePixels. Loops repeat without a visible jump because a part either ends
 * in the pose it began with or is transparent at both ends.
 */
#include "tools/contentpack/makers/guild_map.h"

#include "tools/contentpack/art/guild_map.h"
#include "tools/contentpack/makers/maps.h"
#include "tools/contentpack/makers/skeleton_files.h"

namespace contentpack {
namespace {

using engine::Point;

/// A key frame of a part: position, rotation, scale and opacity.
struct Key {
  float time;
  Point place;
  // A key with only a time and a place is upright, at full size and opaque.
  float turn = 0, size = 1, alpha = 255;
};

/// A picture with a looped animation.
struct Part {
  std::string name;
  art::Scenery look;
  std::vector<Key> keys;
};

/// Writes a looped animation of several parts; the first part is at the back.
void writeLoop(const std::string& file, const char* called, const std::vector<Part>& parts, const Output& output) {
  Json::Value skeleton, skin;
  skin["name"] = "0";
  std::vector<Frame> pictures;
  for (const auto& [name, look, keys] : parts) {
    Json::Value bone, slot;
    // One name serves as bone, slot, attachment, track and picture, so it must be unique within a
    // file.
    bone["name"] = slot["name"] = slot["bone"] = slot["attachment"] = name;
    skeleton["bones"].append(bone), skeleton["slots"].append(slot);
    skin["slots"][name][name] = attachment({name.c_str(), look.size, look.foot, nullptr}, {});
    // All parts share this one animation, so they play together.
    Json::Value& animation = skeleton["animations"][called];
    for (const Key& key : keys) {
      Json::Value& moves = animation["bones"][name];
      addKey(moves["position"], {key.time, key.place.x * kFigurePixels, key.place.y * kFigurePixels}, true);
      addKey(moves["rotation"], {key.time, key.turn}, true);
      addKey(moves["scale"], {key.time, key.size, key.size}, true);
      addKey(animation["slots"][name]["color"], {key.time, 255, 255, 255, key.alpha});
    }
    pictures.push_back({name, art::paint(look)});
  }
  skeleton["skins"].append(skin);
  writeSkeletonFiles(file, skeleton, std::move(pictures), output);
}

// The two clouds drift 8 units apart and back: the one behind goes from -16 to -24 while the one
// in front goes from 18 to 26. Each list has to end at kLoop with its first pose. The isle itself
// stands still.
void writeIsles(const Output& output) {
  constexpr float kLoop = 6;
  for (int i = 0; i < art::kIsles; ++i)
    writeLoop(
        "interface/scenes/scene_guild_map/guild_island_skins_sp/gis" + std::to_string(i), "animation",
        {{"behind", art::isleCloud(), {{0, {-16, 2}}, {kLoop / 2, {-24, 3}}, {kLoop, {-16, 2}}}},
         {"left",
          art::isleBanner(i),
          {{0, {-23, 36}, -3}, {1.5f, {-23, 36}, 4}, {3, {-23, 36}, -3}, {4.5f, {-23, 36}, 3}, {kLoop, {-23, 36}, -3}}},
         {"isle", art::guildIsle(i), {{0, {}}, {kLoop, {}}}},
         {"before", art::isleCloud(), {{0, {18, -2}}, {kLoop / 2, {26, -3}}, {kLoop, {18, -2}}}}},
        output);
}

/// Writes an animation for each product of the islands: it falls into a sack again and again.
void writeYields(const Output& output) {
  constexpr float kLoop = 2.4f, kFall = .9f;
  for (const char* kind : {"spirit", "point", "aura", "exploit", "ghost_coin", "material"}) {
    // The sack must stay the first part: that puts it behind the products, and the code below
    // reaches it as parts[0].
    std::vector<Part> parts{{"sack", art::yieldSack(), {{0, {0, -8}}}}};
    for (int i = 0; i < 3; ++i) {
      // The three products start at .1, .8 and 1.5 seconds, at x = -20, 0 and 20. Each takes kFall
      // to reach the sack, so they land at 1, 1.7 and 2.4.
      const float begin = .1f + .7f * static_cast<float>(i), x = 20 * static_cast<float>(i - 1);
      const std::string name = "yield" + std::to_string(i);
      // The product fades in while rising a little, then turns and shrinks on its way to the sack,
      // where it vanishes. The keys at 0 and kLoop keep it transparent outside its fall, which
      // hides the jump back to its start.
      parts.push_back({name,
                       art::yieldOf(kind),
                       {{0, {x, 40}, 0, .4f, 0},
                        {begin, {x, 40}, 0, .4f, 0},
                        {begin + .25f, {x, 46}, 0, 1, 255},
                        {begin + kFall - .1f, {0, 18}, 180, .8f, 255},
                        {begin + kFall, {0, 12}, 200, .5f, 0},
                        {kLoop, {0, 12}, 200, .5f, 0}}});
      // The sack swells to 1.14 at each landing, from .1 seconds before until .15 after. Keys that
      // don't lie before the end of the loop are left out, so that the closing key below stays the
      // last: for the third landing, the one at 2.55 is dropped.
      for (const auto& [later, size] : {std::pair(-.1f, 1.f), {0.f, 1.14f}, {.15f, 1.f}})
        if (begin + kFall + later < kLoop) parts[0].keys.push_back({begin + kFall + later, {0, -8}, 0, size});
    }
    // Brings the sack back to its first pose at the end of the loop.
    parts[0].keys.push_back({kLoop, {0, -8}});
    writeLoop(std::string("skeleton/collect_") + kind, "work", parts, output);
  }
}

}  // namespace

void addGuildMap(Work& work) {
  work.add("the guilds' map", "", [](const Output& output) {
    // Numbers the files from 0 in the order in which paintGuildMap returns the layers.
    int layer = 0;
    for (const engine::Image& picture : art::paintGuildMap())
      writeMapPicture(picture, "interface/scenes/scene_world_map_common/scene_guild_map_bg_" + std::to_string(layer++),
                      output);
  });
  work.add("the guilds' islands", "", writeIsles);
  work.add("what islands yield", "", writeYields);
}

}  // namespace contentpack
