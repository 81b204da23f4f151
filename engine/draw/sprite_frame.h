#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/texture.h"

namespace engine {

/// A named part of a texture. Sheets store pictures without their transparent border, and may rotate them by 90°. The
/// frame is still shown at the position that the original picture would have.
class SpriteFrame final : public Object {
 public:
  static SpriteFrame* create(Texture* texture, const Rect& rect) {
    return make<SpriteFrame>(texture, rect, false, Point{}, rect.size);
  }
  /// `rect` is the position in the texture. Its size is that of the picture before rotation.
  bool init(Texture* texture, const Rect& rect, bool rotated, Point offset, Size fullSize);

  Texture* getTexture() const { return texture_; }
  const Rect& getRect() const { return rect_; }
  bool isRotated() const { return rotated_; }
  /// Returns the vector from the centre of the original picture to the centre of the trimmed one.
  Point getOffset() const { return offset_; }
  Size getOriginalSize() const { return fullSize_; }
  /// Maps a position in the unrotated picture, from (0, 0) lower left to (1, 1), to the texture.
  Transform getPlaceInTexture() const;
  /// The name under which the frame was first added to `SpriteFrames`; empty if it never was.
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

/// All loaded frames by name. A new frame replaces an older frame with the same name. Sprites can still show a frame
/// after its name was removed.
class SpriteFrames {
 public:
  /// Loads a sheet (.plist) and its picture, unless all its frames are loaded. Any other file is a picture, and becomes
  /// a frame named after the file. Returns false on failure.
  bool addSheet(std::string_view plist);
  /// Removes the frames of this sheet. Frames of the same name that another sheet has added since then stay.
  void removeSheet(std::string_view plist);
  bool isSheetLoaded(std::string_view plist) const;
  /// Returns the file of a sheet's picture.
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

/// A cache of textures by file.
class Textures {
 public:
  Texture* load(std::string_view file);  ///< null if the file doesn't exist or isn't a PNG
  void remove(std::string_view file);
  void removeUnused();
  void removeAll();

 private:
  std::map<std::string, Ref<Texture>, std::less<>> textures_;
};
Textures& textures();

}  // namespace engine
