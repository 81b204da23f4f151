#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/texture.h"

namespace engine {

/// A named picture inside a texture. Packers cut its transparent rim away and may lay it on its
/// side; it still shows where it would have stood uncut.
class SpriteFrame final : public Object {
 public:
  static SpriteFrame* create(Texture* texture, const Rect& rect) {
    return make<SpriteFrame>(texture, rect, false, Point{}, rect.size);
  }
  /// `rect` as it lies in the texture, its size as the picture stands upright.
  bool init(Texture* texture, const Rect& rect, bool rotated, Point offset, Size fullSize);

  Texture* getTexture() const { return texture_; }
  const Rect& getRect() const { return rect_; }
  bool isRotated() const { return rotated_; }
  Point getOffset() const { return offset_; }  ///< from the middle of the full size to the picture's own
  Size getOriginalSize() const { return fullSize_; }
  /// From a place in the upright picture, (0, 0) lower left to (1, 1), to the same in the texture.
  Transform getPlaceInTexture() const;
  /// Under which it was first added to the frames; empty for a picture by itself.
  const std::string& getName() const { return name_; }

 private:
  friend class SpriteFrames;

  std::string name_;
  Ref<Texture> texture_;
  Rect rect_;
  bool rotated_ = false;
  Point offset_;
  Size fullSize_;
};

/// All loaded frames by name; of two with the same name the newest counts. Removing one only forgets
/// its name: what shows it keeps it.
class SpriteFrames {
 public:
  /// Loads a sheet (.plist) with its picture, unless all its frames are there. Any other file is a picture,
  /// and a frame of its own name. False when it can't.
  bool addSheet(std::string_view plist);
  /// Frames of the same name that another sheet has brought since then stay.
  void removeSheet(std::string_view plist);
  bool isSheetLoaded(std::string_view plist) const;
  /// The file that holds a sheet's picture.
  static std::string getPictureName(std::string_view plist);

  void add(SpriteFrame* frame, std::string_view name);
  SpriteFrame* find(std::string_view name) const;
  void remove(std::string_view name);
  void removeUnused();
  void removeAll();

 private:
  bool addPicture(std::string_view file);

  std::map<std::string, Ref<SpriteFrame>, std::less<>> frames_;
  using Brought = std::vector<std::pair<std::string, Weak<SpriteFrame>>>;
  std::map<std::string, Brought, std::less<>> sheets_;
};
SpriteFrames& spriteFrames();

/// Pictures by file, loaded once for all who show them.
class Textures {
 public:
  Texture* load(std::string_view file);  ///< null when there is no such picture
  void remove(std::string_view file);
  void removeUnused();
  void removeAll();

 private:
  std::map<std::string, Ref<Texture>, std::less<>> textures_;
};
Textures& textures();

}  // namespace engine
