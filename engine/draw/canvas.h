#pragma once
#include <vector>

#include "engine/core/color.h"
#include "engine/core/geometry.h"
#include "engine/draw/device.h"

namespace engine {

class Shader;
class Texture;

/// Textures, shader and blending of a picture. Pictures with equal paints that are drawn one after the other share a
/// draw call.
struct Paint {
  const Texture* texture = nullptr;  // null: plain white
  const Shader* shader = nullptr;    // null: the standard shader
  Blend blend;
  const Texture* second = nullptr;  // u_texture1; null: the first texture
  const Texture* third = nullptr;   // u_texture2; null: the first texture
  bool operator==(const Paint&) const = default;
};

/// Corners of a quad: lower left, lower right, upper left, upper right.
using Corners = std::array<Point, 4>;

/// Collects everything drawn in a frame. Nodes add vertices in stage coordinates, and the canvas sends them to the
/// device in as few draw calls as possible.
class Canvas {
 public:
  Canvas();
  ~Canvas();
  static Canvas* current();  ///< the canvas that is being drawn on; null between frames

  void begin(Size size);
  void end();

  /// The transform of the node that is being drawn. `enter` returns the old one, for `leave` to restore.
  const Transform& transform() const { return transform_; }
  Transform enter(const Transform& inner) {
    const Transform outer = transform_;
    transform_ = outer * inner;
    return outer;
  }
  void leave(const Transform& outer) { transform_ = outer; }

  /// Reserves four vertices for each of `count` quads, in the order of `Corners`. The caller fills them.
  Vertex* quads(const Paint& paint, size_t count = 1) { return room(paint, Shape::quads, count * 4); }
  Vertex* triangles(const Paint& paint, size_t count) { return room(paint, Shape::triangles, count * 3); }

  /// Draws one picture with the current transform. `rect` is in the node's space. The place in the texture is a
  /// rectangle (0 to 1, y down) or its corners.
  void picture(const Paint& paint, const Rect& rect, const Rect& inTexture, uint32_t color);
  void quad(const Paint& paint, const Rect& rect, const Corners& inTexture, uint32_t color);
  /// Returns whether drawing with this opacity has an effect. In a mask transparent pictures count, too.
  bool shows(uint8_t opacity) const { return opacity > 0 || region_.maskChange > 0; }

  /// Clips drawing to this rectangle of the stage, within the current clips.
  void pushClip(const Rect& world);
  void popClip();
  /// Returns the visible part of the stage within the current clips. Nothing outside needs to be drawn.
  Rect getView() const { return region_.clipped ? region_.clip : Rect({}, region_.size); }

  /// Clips drawing to a shape:  beginMask, draw the shape, useMask, draw the content, endMask. A pixel belongs to the
  /// shape if the picture's alpha there is above the threshold (0 to 1), whatever the opacity of the nodes. Masks can
  /// be nested.
  void beginMask(float alphaThreshold = 0);
  void useMask();
  void endMask();

  /// Draws into this render target, with a stage of this size, until `popTarget`.
  void pushTarget(uint32_t target, Size size);
  void popTarget();
  void clear(ColorA color);

  /// Sends all collected vertices to the device. Needed only before calling the device directly.
  void flush();
  unsigned getDrawCalls() const { return drawCalls_; }  ///< in this frame so far
  unsigned getFrame() const { return frame_; }          ///< number of frames drawn

 private:
  Vertex* room(const Paint& paint, Shape shape, size_t count);
  void change(const Region& region);
  uint32_t programFor(const Paint& paint) const;

  Transform transform_;
  Region region_;
  std::vector<Region> outer_;
  std::vector<Transform> outerPlaces_;  // transforms to restore in `popTarget`
  Paint paint_;
  Shape shape_ = Shape::quads;
  std::vector<Vertex> vertices_;
  size_t used_ = 0;
  unsigned drawCalls_ = 0, frame_ = 0;
  Canvas* before_ = nullptr;
};

/// Returns a colour and an opacity in the format of `Vertex`.
inline uint32_t premultiplied(Color c, uint8_t opacity) {
  if (opacity == 255) return 0xff000000u | static_cast<uint32_t>(c.b) << 16 | static_cast<uint32_t>(c.g) << 8 | c.r;
  const uint32_t a = opacity;
  return a << 24 | (c.b * a / 255) << 16 | (c.g * a / 255) << 8 | (c.r * a / 255);
}

}  // namespace engine
