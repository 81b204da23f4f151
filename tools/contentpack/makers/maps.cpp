// A map's file is a picture made of characters; each is a tile of 16 points. "=" is a platform: fighters can jump onto
// it from below and drop through it. A letter is an object on the ground below its tile; art/brushes/terrain.cpp lists
// them. "#" in the lowest row is the ground, which is solid whatever that row contains. Several rows of "#" are the
// street of a town, on which heroes also walk up and down. Lines that begin with "//" are comments. A line "@land NAME"
// sets another look, "@last" the light of a place's last level, and "@dark" one with lanterns only.
#include "tools/contentpack/makers/maps.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <map>
#include <sstream>
#include <stdexcept>

#include "tools/contentpack/art/lands/land.h"
#include "tools/contentpack/files/parts.h"
#include "tools/contentpack/makers/pixels.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

constexpr int kTile = 32;                // size of a tile in pixels
constexpr float kPoints = 16;            // size of a tile in points
constexpr int kSolid = 1, kTerrace = 2;  // numbers for ground and platforms in the layer "solid"
constexpr int kTilesInARow = 32;         // in the picture that contains all tiles
constexpr engine::Size kSky{720, 320};   // width of the widest window
constexpr float kSkyFoot = 64;           // part that is behind the ground, and visible only from higher places

using engine::Image;

Image blank(int width, int height) {
  return {width, height, std::vector<uint8_t>(static_cast<size_t>(width * height * 4))};
}

struct Map {
  std::vector<std::string> rows;  // from top to bottom
  int columns = 0;
  std::string land = "blossom";
  Hour hour = Hour::USUAL;

  int count() const { return static_cast<int>(rows.size()); }
  char at(int column, int row) const {
    const std::string& text = rows[static_cast<size_t>(row)];
    return column < static_cast<int>(text.size()) ? text[static_cast<size_t>(column)] : ' ';
  }
  /// Returns the height of the ground for fighters in this row, in pixels from the top.
  int groundLine(int row) const { return row * kTile + kTile / 2; }
  /// Returns how many of the lowest rows are a street; a single one is ordinary ground.
  int streetRows() const {
    int rows = 0;
    while (rows < count() && at(0, count() - 1 - rows) == '#') ++rows;
    return rows > 1 ? rows : 0;
  }
};

Map readMap(const std::string& file, const std::string& shown) {
  constexpr std::string_view kLand = "@land ";
  Map map;
  std::istringstream text(shown);
  for (std::string line; std::getline(text, line);)
    if (line == "@last") {
      map.hour = map.hour == Hour::DARK ? Hour::LAST_DARK : Hour::LAST;
    } else if (line == "@dark") {
      map.hour = map.hour == Hour::LAST ? Hour::LAST_DARK : Hour::DARK;
    } else if (line.starts_with(kLand)) {
      map.land = line.substr(kLand.size());
    } else if (line.compare(0, 2, "//") != 0) {
      map.columns = std::max(map.columns, static_cast<int>(line.size()));
      map.rows.push_back(line);
    }
  if (map.columns == 0) throw std::runtime_error(file + ": shows nothing");
  return map;
}

void lay(const art::Scenery& thing, const Image& picture, Image& on, int x, int y) {
  drawOver(picture, on, x - static_cast<int>(thing.foot.x * 2),
           y - picture.height + static_cast<int>(thing.foot.y * 2));
}

/// Tints the whole map, and the surroundings of lanterns in their own colour.
void applyLight(art::Color light, art::Color flame, const Map& map, Image& picture) {
  constexpr float kReach = 150, kBright = 1.15f;
  const float far[] = {light.r, light.g, light.b}, lit[] = {flame.r * kBright, flame.g * kBright, flame.b * kBright};
  constexpr char kLantern = 'l';
  std::vector<engine::Point> lanterns;  // positions of the flames in pixels
  for (int row = 0; row < map.count(); ++row)
    for (int column = 0; column < map.columns; ++column)
      if (map.at(column, row) == kLantern)
        lanterns.push_back(
            {(static_cast<float>(column) + .5f) * kTile, static_cast<float>(map.groundLine(row + 1)) - 62});
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      uint8_t* pixel = &picture.pixels[offset(picture, x, y)];
      if (pixel[3] == 0) continue;
      float near = 0;
      for (const engine::Point flame : lanterns) {
        const float away = flame.distance({static_cast<float>(x), static_cast<float>(y)}) / kReach;
        if (away < 1) near = std::max(near, (1 - away) * (1 - away * away));
      }
      for (int k = 0; k < 3; ++k)
        pixel[k] =
            static_cast<uint8_t>(std::min(255.f, static_cast<float>(pixel[k]) * std::lerp(far[k], lit[k], near)));
    }
}

art::Color lightAt(Hour hour, const art::LandLook& land) {
  constexpr art::Color kDarkness(0x3c364c);
  return hour == Hour::USUAL ? art::Color(0xffffff) : hour == Hour::LAST ? land.lastLight : kDarkness;
}

/// Extends the background downwards: continues its last row, and fades it to one colour.
Image withFoot(Image sky) {
  constexpr int kRows = static_cast<int>(kSkyFoot) * 2;
  const size_t line = static_cast<size_t>(sky.width) * 4, from = sky.pixels.size() - line;
  float middle[4] = {};
  for (size_t i = 0; i < line; ++i)
    middle[i % 4] += static_cast<float>(sky.pixels[from + i]) / static_cast<float>(sky.width);
  for (int row = 0; row < kRows; ++row) {
    const float part = std::min(1.f, 3 * static_cast<float>(row) / kRows);
    for (size_t i = 0; i < line; ++i)
      sky.pixels.push_back(
          static_cast<uint8_t>(std::lerp(static_cast<float>(sky.pixels[from + i]), middle[i % 4], part)));
  }
  sky.height += kRows;
  return sky;
}

Image paintSky(Hour hour, const art::LandLook& land) {
  art::Drawing drawing({kSky.width, kSky.height - kSkyFoot});
  const bool isLast = hour == Hour::LAST || hour == Hour::LAST_DARK;
  (isLast ? land.lastSky : land.sky)(drawing);
  if (hour == Hour::DARK) drawing.light(lightAt(hour, land));
  // glowing objects stay visible
  if (hour == Hour::LAST_DARK) drawing.light(art::mix(lightAt(hour, land), 0xffffff, .5f));
  return withFoot(drawing.finish());
}

constexpr float kBehindHaze = .3f;  // haze of the objects behind, so that fighters and platforms stand out

/// Draws the object for a character of the map. If the land lacks it, the valley's object is used, in this land's
/// light.
Image paintThing(const art::LandLook& land, char sign, float haze) {
  const auto own = land.things.find(sign);
  art::Scenery thing = own != land.things.end() ? own->second : art::sceneryOf(sign);
  if (thing.haze < haze) thing.haze = haze, thing.air = land.air;
  Image picture = art::paint(thing);
  if (own != land.things.end()) return picture;
  const float light[] = {land.light.r, land.light.g, land.light.b};
  for (size_t i = 0; i < picture.pixels.size(); ++i)
    if (i % 4 < 3) picture.pixels[i] = static_cast<uint8_t>(static_cast<float>(picture.pixels[i]) * light[i % 4]);
  return picture;
}

constexpr int kBehind = 16;  // in pixels: objects are at the back of the ground, behind the fighters

/// Draws the posts of platforms behind everything else: one for short platforms, several for long ones.
void layPosts(const Map& map, const art::LandLook& land, Image& picture) {
  constexpr int kShort = 6, kApart = 12;  // in tiles
  if (land.post.half == 0) return;
  const int ground = map.groundLine(map.count() - 1) - kBehind;
  for (int row = 0; row < map.count(); ++row) {
    art::Scenery post;
    Image drawn;
    for (int column = 0, end = 0; column < map.columns; column = end + 1) {
      for (end = column; map.at(end, row) == '=';) ++end;
      const int width = end - column, gaps = width > kShort ? (width + kApart - 1) / kApart : 0;
      if (width == 0) continue;
      if (drawn.width == 0) {
        post = art::post(static_cast<float>(ground - map.groundLine(row)) / 2, land.post);
        post.haze = kBehindHaze, post.air = land.air;
        drawn = art::paint(post);
      }
      for (int i = 0; i <= gaps; ++i) {
        const int halves = gaps ? 2 * (column + 1 + (width - 3) * i / gaps) + 1 : 2 * column + width;
        lay(post, drawn, picture, halves * kTile / 2, ground);
      }
    }
  }
}

Image draw(const Map& map) {
  const art::LandLook& land = art::landOf(map.land);
  Image picture = blank(map.columns * kTile, map.count() * kTile);
  std::map<char, Image> things;
  const int street = map.streetRows(), foot = street ? picture.height : map.groundLine(map.count() - 1);
  const art::Scenery ground =
      street ? art::street(static_cast<float>(street) * kPoints, land.paving) : art::ground(land.soil);
  const Image strip = art::paint(ground);
  const int lowest = map.count() - 1;
  for (int x = 0; x < picture.width && map.at(0, lowest) == '#'; x += strip.width) lay(ground, strip, picture, x, foot);
  if (!street) layPosts(map, land, picture);
  for (int i = 0; i < map.count(); ++i) {
    const int row = street ? i : lowest - i;  // platforms are drawn over lower ones, houses behind
    for (int column = 0; column < map.columns; ++column)
      if (const char sign = map.at(column, row); sign != ' ' && sign != '=' && sign != '#') {
        const auto own = land.things.find(sign);
        const art::Scenery& thing = own == land.things.end() ? art::sceneryOf(sign) : own->second;
        if (!things.contains(sign)) things[sign] = paintThing(land, sign, street ? 0 : kBehindHaze);
        lay(thing, things[sign], picture, column * kTile + kTile / 2, map.groundLine(row + 1) - kBehind);
      }
    for (int column = 0, end = 0; column < map.columns; column = end + 1) {
      for (end = column; map.at(end, row) == '=';) ++end;
      if (end == column) continue;
      const float width = static_cast<float>(end - column) * kPoints;
      const art::Scenery ledge = land.terrace ? land.terrace(width) : art::terrace(width, land.soil);
      lay(ledge, art::paint(ledge), picture, column * kTile, map.groundLine(row));
    }
  }
  if (map.hour != Hour::USUAL) applyLight(lightAt(map.hour, land), land.flame, map, picture);
  return picture;
}

/// All different tiles. Each one has its border pixels repeated around it, so that no gaps are visible.
struct TileSet {
  std::map<std::string, int> known;
  std::vector<std::string> tiles;

  /// Returns the number of a tile; 0 if it is empty.
  int add(const Image& from, int column, int row) {
    std::string pixels;
    bool shows = false;
    for (int y = 0; y < kTile; ++y) {
      const auto* line = reinterpret_cast<const char*>(&from.pixels[offset(from, column * kTile, row * kTile + y)]);
      pixels.append(line, kTile * 4);
      for (int x = 0; x < kTile; ++x) shows |= line[x * 4 + 3] != 0;
    }
    if (!shows) return 0;
    const auto [at, isNew] = known.emplace(pixels, static_cast<int>(tiles.size()) + 1);
    if (isNew) tiles.push_back(pixels);
    return at->second;
  }

  Image page() const {
    constexpr int kStep = kTile + 2;
    const int count = static_cast<int>(tiles.size()), rows = std::max(1, (count + kTilesInARow - 1) / kTilesInARow);
    Image page = blank(kTilesInARow * kStep, rows * kStep);
    for (int i = 0; i < count; ++i)
      for (int y = 0; y < kStep; ++y)
        for (int x = 0; x < kStep; ++x) {
          const int u = std::clamp(x - 1, 0, kTile - 1), v = std::clamp(y - 1, 0, kTile - 1);
          std::memcpy(&page.pixels[offset(page, i % kTilesInARow * kStep + x, i / kTilesInARow * kStep + y)],
                      &tiles[static_cast<size_t>(i)][static_cast<size_t>((v * kTile + u) * 4)], 4);
        }
    return page;
  }
};

template <class Mark>
std::string layer(int columns, int rows, const std::string& name, const Mark& mark) {
  std::string text = " <layer name=\"" + name + "\"><data encoding=\"csv\">\n";
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) text += std::to_string(mark(column, row)) + ",";
    text += "\n";
  }
  return text.substr(0, text.size() - 2) + "\n</data></layer>\n";
}

void write(const Image& picture, const std::string& marks, const std::string& name, const Output& output) {
  TileSet set;
  const int columns = picture.width / kTile, rows = picture.height / kTile;
  const std::string shown =
      layer(columns, rows, "ground", [&](int column, int row) { return set.add(picture, column, row); });
  const std::string tile = " tilewidth=\"32\" tileheight=\"32\"";
  output.write(name + ".png", set.page().toPng());
  output.write(name + ".tmx", "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<map orientation=\"orthogonal\" width=\"" +
                                  std::to_string(columns) + "\" height=\"" + std::to_string(rows) + "\"" + tile +
                                  ">\n <tileset firstgid=\"1\" margin=\"1\" spacing=\"2\"" + tile +
                                  "><image source=\"" + name.substr(name.rfind('/') + 1) + ".png\"/></tileset>\n" +
                                  shown + marks + "</map>\n");
}

void writeMap(const Map& map, const std::string& name, const Output& output) {
  std::string solid = layer(map.columns, map.count(), "solid", [&](int column, int row) {
    const char sign = map.at(column, row);
    return sign == '=' ? kTerrace : sign == '#' ? kSolid : 0;
  });
  solid.insert(solid.find("><data"), " visible=\"0\"");
  write(draw(map), solid, name, output);
}

std::string paintEarth(const art::LandLook& land, art::Color light) {
  constexpr engine::Size kEarth{480, 88};
  art::Drawing drawing(kEarth);
  land.earth(drawing, land.soil);
  drawing.light(light);
  return drawing.finish().toPng();
}

void writeWorld(const Output& output) {
  Image picture = art::paintWorld();
  for (const auto& [thing, place] : art::worldThings())
    lay(thing, art::paint(thing), picture, static_cast<int>(place.x * 2),
        picture.height - static_cast<int>(place.y * 2));
  write(picture, "", "interface/scenes/scene_world_map_common/scene_world_map_bg", output);
}

}  // namespace

engine::Size mapSize(const std::string& file) {
  const Map map = readMap(file, readFile(file));
  return {static_cast<float>(map.columns) * kPoints, static_cast<float>(map.count()) * kPoints};
}

void writeMapPicture(const engine::Image& picture, const std::string& name, const Output& output) {
  write(picture, "", name, output);
}

engine::Image paintMap(const std::string& text) {
  const Map map = readMap("", text);
  const Image behind = paintSky(map.hour, art::landOf(map.land)), ground = draw(map);
  Image all = blank(ground.width, ground.height);
  for (int x = 0; x < all.width; x += behind.width) drawOver(behind, all, x, 0);
  drawOver(ground, all, 0, 0);
  return all;
}

void addMap(const std::string& name, const std::string& text, Work& work) {
  work.add("map " + name, text,
           [=](const Output& output) { writeMap(readMap(name, text), "levels/maps/map_" + name, output); });
}

void addMaps(const std::string& folder, Work& work) {
  if (!fs::exists(folder)) return;
  for (const fs::path& file : filesIn(folder, ".txt")) addMap(file.stem(), readFile(file), work);
  work.add("the world's map", "", writeWorld);
  work.add("earth", "",
           [](const Output& output) { output.write("levels/earth.png", paintEarth(art::LandLook(), 0xffffff)); });
}

void addSky(const std::string& land, Hour hour, int number, Work& work) {
  work.add("sky " + std::to_string(number), land, [=](const Output& output) {
    const art::LandLook& look = art::landOf(land);
    const std::string name = "levels/level_static_bg/level_static_" + std::to_string(number);
    output.write(name + "_bg.png", paintSky(hour, look).toPng());
    output.write(name + "_earth.png", paintEarth(look, lightAt(hour, look)));
  });
}

}  // namespace contentpack
