/*
 * Keeps caches of textures and of named sprite frames, and fills the frames from sheets or single
 * pictures. `addSheet` reads a property list, loads its picture through `textures`, turns the
 * entries into frames and enters them by name. It also records which frames the sheet brought, so
 * that `isSheetLoaded` and `removeSheet` can tell them from others that have since taken the same
 * name. All sheets share one set of names, and a later frame replaces an earlier one.
 */
#include "engine/draw/sprite_frame.h"

#include <cmath>
#include <cstdlib>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/files/property_list.h"
#include "engine/stage/director.h"

namespace engine {
namespace {

// Gives a null value if `value` is no object, so lookups can be chained on damaged sheets.
const Json::Value& member(const Json::Value& value, const char* name) {
  return value.isObject() ? value[name] : Json::Value::nullSingleton();
}

/// Returns the picture file of a sheet: the one that the sheet names, or else the one with the sheet's own name.
/// Returns an empty text if the named file is outside the sheet's folder.
std::string pictureOf(const Json::Value& sheet, std::string_view plist) {
  const Json::Value& named = member(member(sheet, "metadata"), "textureFileName");
  // "ui/menu.plist" leads to "ui/menu.png".
  if (!named.isString() || named.asString().empty()) return std::string(plist.substr(0, plist.rfind('.'))) + ".png";
  const std::string picture = named.asString();
  return picture[0] == '/' || picture.find("..") != picture.npos ? std::string() : Files::besideFile(plist, picture);
}

/// Converts sizes and positions in a sheet from pixels to points: "12 40 100 64".
template <size_t N>
std::array<float, N> numbers(const Json::Value& text) {
  std::array<float, N> result{};
  if (!text.isString()) return result;
  const std::string words = text.asString();
  const char* at = words.c_str();
  for (float& number : result) {
    char* end = nullptr;
    // At a scale factor of 2, "12 40 100 64" becomes 6, 20, 50, 32. If the text ends early,
    // `strtof` returns 0 and doesn't move on, so the remaining numbers are 0.
    number = std::strtof(at, &end) / director().getContentScaleFactor();
    if (!std::isfinite(number)) number = -1;  // `fitsInto` refuses a rectangle with this value
    at = end;
  }
  return result;
}

bool fitsInto(const SpriteFrame& frame, const Texture& texture) {
  Size size = frame.getRect().size;
  // The rectangle holds the upright size, but a rotated frame lies on its side in the texture.
  if (frame.isRotated()) std::swap(size.width, size.height);
  const Rect place(frame.getRect().origin, size);
  const Size whole = texture.getContentSize();
  // The .01 allows for rounding when pixels are converted to points.
  return place.minX() >= 0 && place.minY() >= 0 && size.width > 0 && size.height > 0 &&
         place.maxX() <= whole.width + .01f && place.maxY() <= whole.height + .01f;
}

}  // namespace

bool SpriteFrame::init(Texture* texture, const Rect& rect, bool rotated, Point offset, Size fullSize) {
  if (!texture) return false;
  texture_ = texture;
  rect_ = rect;
  rotated_ = rotated;
  offset_ = offset;
  fullSize_ = fullSize;
  return true;
}

// Maps the unit square of the upright picture, y up, to texture coordinates, y down. For a
// rectangle at (10, 20) of 40 by 30 in a texture of 100 by 100, the lower left corner goes to (.1,
// .5). If rotated, it goes to (.1, .2) and the lower right one to (.1, .6).
Transform SpriteFrame::getPlaceInTexture() const {
  const Size whole = texture_->getContentSize();
  const float width = rect_.size.width, height = rect_.size.height;
  const float left = rect_.minX() / whole.width, top = rect_.minY() / whole.height;
  if (rotated_)  // rotated clockwise by 90°: its upper left corner is at the upper right
    return {0, width / whole.height, height / whole.width, 0, left, top};
  return {width / whole.width, 0, 0, -height / whole.height, left, top + height / whole.height};
}

/// Returns the picture file of each sheet loaded so far, so that a scene can unload its sheets without reading files.
static std::map<std::string, std::string, std::less<>>& pictureNames() {
  static auto* all = new std::map<std::string, std::string, std::less<>>;
  return *all;
}

SpriteFrames& spriteFrames() {
  static auto* all = new SpriteFrames;
  return *all;
}

bool SpriteFrames::isSheetLoaded(std::string_view plist) const {
  // A frame that was removed, or replaced by another of its name, makes the sheet count as not
  // loaded, so `addSheet` reads it again.
  auto at = sheets_.find(plist);
  return at != sheets_.end() && std::all_of(at->second.begin(), at->second.end(), [&](const auto& brought) {
           return brought.second && find(brought.first) == brought.second;
         });
}

bool SpriteFrames::addSheet(std::string_view plist) {
  if (isSheetLoaded(plist)) return true;
  if (!plist.ends_with(".plist")) return addPicture(plist);
  const auto sheet = readPropertyList(plist);
  if (!sheet) return false;
  const auto fail = [&](const std::string& why) {
    logError("sheet " + std::string(plist) + ": " + why);
    return false;
  };
  const Json::Value& frames = member(*sheet, "frames");
  if (!frames.isObject()) return fail("has no frames");
  const std::string picture = pictureOf(*sheet, plist);
  Texture* texture = picture.empty() ? nullptr : textures().load(picture);
  if (!texture) return fail("its picture " + picture + " is missing or damaged");

  Brought brought;
  for (const std::string& name : frames.getMemberNames()) {
    const Json::Value& row = frames[name];
    const auto rect = numbers<4>(member(row, "rect"));
    const auto offset = numbers<2>(member(row, "offset")), size = numbers<2>(member(row, "size"));
    // Only a Boolean true counts as rotated, not a 1 or a text.
    auto* frame = make<SpriteFrame>(texture, Rect(rect[0], rect[1], rect[2], rect[3]), member(row, "rotated") == true,
                                    Point{offset[0], offset[1]}, Size{size[0], size[1]});
    // A bad frame is logged and left out, and the rest of the sheet still loads.
    if (!fitsInto(*frame, *texture)) {
      fail("frame " + name + " lies outside the picture");
      continue;
    }
    add(frame, name);
    brought.emplace_back(name, frame);
  }
  sheets_.insert_or_assign(std::string(plist), std::move(brought));
  pictureNames().insert_or_assign(std::string(plist), picture);
  return true;
}

bool SpriteFrames::addPicture(std::string_view file) {
  Texture* texture = textures().load(file);
  if (!texture) return false;
  auto* frame = SpriteFrame::create(texture, Rect({}, texture->getContentSize()));
  // "ui/logo.png" becomes "logo.png". Without a slash, `npos + 1` is 0 and the whole text is the
  // name.
  const std::string name(file.substr(file.rfind('/') + 1));
  add(frame, name);
  sheets_[std::string(file)] = {{name, frame}};
  return true;
}

std::string SpriteFrames::getPictureName(std::string_view plist) {
  // These names stay after `removeSheet` and `removeAll`, so a sheet loaded once isn't read again
  // here.
  if (const auto known = pictureNames().find(plist); known != pictureNames().end()) return known->second;
  return pictureOf(readPropertyList(plist).value_or(Json::Value()), plist);
}

void SpriteFrames::removeSheet(std::string_view plist) {
  auto at = sheets_.find(plist);
  if (at == sheets_.end()) return;
  // Frames that another sheet has since put under the same name stay.
  for (const auto& [name, frame] : at->second)
    if (frame && find(name) == frame) remove(name);
  sheets_.erase(at);
}

void SpriteFrames::add(SpriteFrame* frame, std::string_view name) {
  if (frame->name_.empty()) frame->name_ = name;
  frames_.insert_or_assign(std::string(name), frame);
}

SpriteFrame* SpriteFrames::find(std::string_view name) const {
  auto at = frames_.find(name);
  return at == frames_.end() ? nullptr : at->second.get();
}

void SpriteFrames::remove(std::string_view name) {
  if (auto at = frames_.find(name); at != frames_.end()) frames_.erase(at);
}

void SpriteFrames::removeUnused() {
  // One holder means that only this map still refers to the frame.
  std::erase_if(frames_, [](const auto& entry) { return entry.second->holders() == 1; });
}

void SpriteFrames::removeAll() {
  frames_.clear();
  sheets_.clear();
}

Textures& textures() {
  static auto* all = new Textures;
  return *all;
}

Texture* Textures::load(std::string_view file) {
  if (auto at = textures_.find(file); at != textures_.end()) return at->second.get();
  Texture* texture = files().exists(file) ? Texture::createFromFile(file) : nullptr;
  // A failed load isn't remembered, so the next call tries again.
  if (texture) textures_.emplace(file, texture);
  return texture;
}

void Textures::remove(std::string_view file) {
  // After this, `load` creates a new texture even if nodes still show the old one.
  if (auto at = textures_.find(file); at != textures_.end()) textures_.erase(at);
}

void Textures::removeUnused() {
  std::erase_if(textures_, [](const auto& entry) { return entry.second->holders() == 1; });
}

void Textures::removeAll() { textures_.clear(); }

}  // namespace engine
