#pragma once
#include <vector>

#include "engine/core/color.h"
#include "engine/core/geometry.h"
#include "engine/draw/device.h"

namespace engine {

class Shader;
class Texture;

/// With what something is drawn. Things drawn one after the other with the same paint leave in one
/// draw call, whoever drew them.
struct Paint {
  const Texture* texture = nullptr;  // none = plain white
  const Shader* shader = nullptr;    // none = the standard one
  Blend blend;
  const Texture* second = nullptr;  // u_texture1; none = the first one again
  const Texture* third = nullptr;   // u_texture2, likewise
  bool operator==(const Paint&) const = default;
};

/// Of a quad: lower left, lower right, upper left, upper right.
using Corners = std::array<Point, 4>;

/// What a frame is drawn on. Nodes write the corners of their pictures into it, already moved to
/// their place on the stage, and it hands them to the device in as few calls as it can.
class Canvas {
 public:
  Canvas();
  ~Canvas();
  static Canvas* current();  ///< the one being drawn on; null between frames

  void begin(Size size);
  void end();

  /// The place of the node being drawn; `enter` answers what `leave` brings back.
  const Transform& transform() const { return transform_; }
  Transform enter(const Transform& inner) {
    const Transform outer = transform_;
    transform_ = outer * inner;
    return outer;
  }
  void leave(const Transform& outer) { transform_ = outer; }

  /// Room for `count` quads of four corners each, to be filled at once.
  Vertex* quads(const Paint& paint, size_t count = 1) { return room(paint, Shape::quads, count * 4); }
  Vertex* triangles(const Paint& paint, size_t count) { return room(paint, Shape::triangles, count * 3); }

  /// One picture in the current place: `rect` in the node's space, `inTexture` 0..1 with y down, or
  /// its corners there in the order of `quads`.
  void picture(const Paint& paint, const Rect& rect, const Rect& inTexture, uint32_t color);
  void quad(const Paint& paint, const Rect& rect, const Corners& inTexture, uint32_t color);
  /// Whether something of this opacity leaves a trace. In a mask even the transparent does.
  bool shows(uint8_t opacity) const { return opacity > 0 || region_.maskChange > 0; }

  /// Drawing is cut to this rectangle of the stage, and to that of the clips around it.
  void pushClip(const Rect& world);
  void popClip();
  /// The part of the stage that can be seen now, clips included: nothing outside needs to be drawn.
  Rect getView() const { return region_.clipped ? region_.clip : Rect({}, region_.size); }

  /// Drawing is cut to a shape:  beginMask, draw the shape, useMask, draw what shows in it, endMask.
  /// Of the shape's pictures, what is more opaque than the threshold (0..1) counts, whatever the
  /// opacity of the nodes. Masks nest.
  void beginMask(float alphaThreshold = 0);
  void useMask();
  void endMask();

  /// Until `popTarget`, drawing goes into this device target, whose stage has this size.
  void pushTarget(uint32_t target, Size size);
  void popTarget();
  void clear(ColorA color);

  /// Sends off what waits. Needed only before speaking to the device directly.
  void flush();
  unsigned getDrawCalls() const { return drawCalls_; }  ///< of this frame so far
  unsigned getFrame() const { return frame_; }          ///< counts them

 private:
  Vertex* room(const Paint& paint, Shape shape, size_t count);
  void change(const Region& region);
  uint32_t programFor(const Paint& paint) const;

  Transform transform_;
  Region region_;
  std::vector<Region> outer_;
  std::vector<Transform> outerPlaces_;  // of the targets
  Paint paint_;
  Shape shape_ = Shape::quads;
  std::vector<Vertex> vertices_;
  size_t used_ = 0;
  unsigned drawCalls_ = 0, frame_ = 0;
  Canvas* before_ = nullptr;
};

/// A colour and an opacity as vertices carry them.
inline uint32_t premultiplied(Color c, uint8_t opacity) {
  if (opacity == 255) return 0xff000000u | static_cast<uint32_t>(c.b) << 16 | static_cast<uint32_t>(c.g) << 8 | c.r;
  const uint32_t a = opacity;
  return a << 24 | (c.b * a / 255) << 16 | (c.g * a / 255) << 8 | (c.r * a / 255);
}

}  // namespace engine
