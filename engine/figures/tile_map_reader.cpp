// A tile map is a .tmx file, in XML. These parts are read:
//
//   <map orientation="orthogonal" width="100" height="23" tilewidth="32" tileheight="32">    in tiles, in pixels
//     <tileset firstgid="1" tilewidth="32" tileheight="32" spacing="2" margin="1">
//       <image source="ground.png"/>
//     </tileset>
//     <layer name="ground"> <data encoding="csv"> 1,2,0,… </data> </layer>                   the top row first
//     <layer name="solid" visible="0"> <data encoding="base64"> AQAAAA… </data> </layer>     32-bit little-endian
//   </map>
//
// All tiles have the size that the map gives. Each tile set has one picture, in the folder of the map. Its tiles are
// numbered row by row, from `firstgid`. 0 is no tile. An invisible layer may contain any numbers: the game gives them a
// meaning. Leave two pixels between the tiles of a picture and repeat their edge pixels there. Otherwise parts of
// neighbouring tiles are visible while the map scrolls.
#include <charconv>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/draw/sprite_frame.h"
#include "engine/figures/tile_map.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"

namespace engine {
namespace {

constexpr int kMaxTiles = 1 << 24;  // limits the memory that a damaged size can request

[[noreturn]] void fail(const std::string& why) { throw std::runtime_error(why); }

int amount(const pugi::xml_node& node, const char* name, int least = 1) {
  const int value = node.attribute(name).as_int();
  if (value < least || value > kMaxTiles) fail(std::string("its ") + node.name() + " has no good " + name);
  return value;
}

std::vector<uint32_t> fromCsv(std::string_view text) {
  std::vector<uint32_t> numbers;
  const char *at = text.data(), *end = at + text.size();
  const auto skip = [&](std::string_view signs) {
    while (at < end && signs.find(*at) != signs.npos) ++at;
  };
  for (skip(" \r\n"); at < end; skip(", \r\n")) {
    uint32_t number = 0;
    const auto result = std::from_chars(at, end, number);
    if (result.ec != std::errc()) fail("a layer has something else than numbers");
    numbers.push_back(number);
    at = result.ptr;
  }
  return numbers;
}

std::vector<uint32_t> fromBase64(std::string_view text) {
  constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  std::vector<uint32_t> numbers;
  uint32_t bits = 0, number = 0;
  int waiting = 0;
  size_t bytes = 0;
  for (char letter : text) {
    const size_t digit = kDigits.find(letter);
    if (digit == kDigits.npos) continue;  // skips blanks and the padding at the end
    bits = bits << 6 | static_cast<uint32_t>(digit);
    if ((waiting += 6) < 8) continue;
    waiting -= 8;
    number |= (bits >> waiting & 0xff) << 8 * (bytes % 4);
    if (++bytes % 4 == 0) numbers.push_back(std::exchange(number, 0));
  }
  return numbers;
}

}  // namespace

class TileMapReader {
 public:
  TileMapReader(TileMap& map, std::string_view file) : map_(map), file_(file) {}

  void read() {
    const auto text = files().read(file_);
    if (!text) fail("can't be read");
    pugi::xml_document document;
    if (const auto result = document.load_buffer(text->data(), text->size()); !result) fail(result.description());
    const auto root = document.child("map");
    if (std::string_view(root.attribute("orientation").value()) != "orthogonal") fail("is no orthogonal map");
    map_.columns_ = amount(root, "width");
    map_.rows_ = amount(root, "height");
    if (map_.columns_ > kMaxTiles / map_.rows_) fail("is too large");
    tileWidth_ = amount(root, "tilewidth");
    tileHeight_ = amount(root, "tileheight");
    const float scale = director().getContentScaleFactor();
    map_.tile_ = {static_cast<float>(tileWidth_) / scale, static_cast<float>(tileHeight_) / scale};
    map_.setContentSize(
        {map_.tile_.width * static_cast<float>(map_.columns_), map_.tile_.height * static_cast<float>(map_.rows_)});
    for (const auto& set : root.children("tileset")) readSet(set);
    for (const auto& layer : root.children("layer")) readLayer(layer);
  }

 private:
  void readSet(const pugi::xml_node& node) {
    if (amount(node, "tilewidth") != tileWidth_ || amount(node, "tileheight") != tileHeight_)
      fail("a tile set has tiles of another size");
    const std::string picture = node.child("image").attribute("source").value();
    Texture* texture = picture.empty() ? nullptr : textures().load(Files::besideFile(file_, picture));
    if (!texture) fail("its picture " + picture + " is missing or damaged");
    const int margin = amount(node, "margin", 0), spacing = amount(node, "spacing", 0);
    const auto fitting = [&](int whole, int tile) { return (whole - 2 * margin + spacing) / (tile + spacing); };
    const int columns = fitting(texture->getPixelWidth(), tileWidth_);
    const int rows = fitting(texture->getPixelHeight(), tileHeight_);
    if (columns <= 0 || rows <= 0) fail("the picture " + picture + " has no room for a tile");
    const auto part = [&](int x, int y) {
      return Point{static_cast<float>(x) / static_cast<float>(texture->getPixelWidth()),
                   static_cast<float>(y) / static_cast<float>(texture->getPixelHeight())};
    };
    const Point size = part(tileWidth_, tileHeight_);
    map_.sets_.push_back({static_cast<uint32_t>(amount(node, "firstgid")),
                          static_cast<uint32_t>(columns * rows),
                          texture,
                          columns,
                          part(margin, margin),
                          part(tileWidth_ + spacing, tileHeight_ + spacing),
                          {size.x, size.y}});
  }

  void readLayer(const pugi::xml_node& node) {
    const auto data = node.child("data");
    const std::string_view encoding = data.attribute("encoding").value();
    const std::string name = node.attribute("name").value();
    if (!data.attribute("compression").empty() || (encoding != "csv" && encoding != "base64"))
      fail("layer " + name + " is neither csv nor plain base64");
    const std::string_view text = data.text().get();
    TileMap::Layer layer{name, node.attribute("visible").as_bool(true), map_.columns_, map_.rows_,
                         encoding == "csv" ? fromCsv(text) : fromBase64(text)};
    if (layer.tiles.size() != static_cast<size_t>(map_.columns_ * map_.rows_))
      fail("layer " + name + " has " + std::to_string(layer.tiles.size()) + " tiles");
    if (layer.visible)
      for (uint32_t tile : layer.tiles)
        if (tile != 0 && !isKnown(tile)) fail("layer " + name + " has the tile " + std::to_string(tile) + " of no set");
    map_.layers_.push_back(std::move(layer));
  }

  bool isKnown(uint32_t tile) const {
    for (const auto& set : map_.sets_)
      if (tile - set.first < set.count) return true;
    return false;
  }

  TileMap& map_;
  const std::string file_;
  int tileWidth_ = 0, tileHeight_ = 0;
};

TileMap* TileMap::create(std::string_view file) {
  return makeWith<TileMap>([&](TileMap& map) {
    try {
      TileMapReader(map, file).read();
      return true;
    } catch (const std::exception& error) {
      logError("tile map " + std::string(file) + ": " + error.what());
      return false;
    }
  });
}

}  // namespace engine
