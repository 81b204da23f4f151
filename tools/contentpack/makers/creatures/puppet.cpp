/*
 * Draws a creature as it stands at some time in a motion. The constructor paints each piece once,
 * and these pictures are then reused for each frame: `draw` blends the two keys around the time
 * and lays the visible pieces onto a canvas, later ones over earlier ones. The pictures and the
 * creature's pieces go together by index. Heights grow upwards in points but downwards in pixels,
 * so the canvas flips them.
 */
#include "tools/contentpack/makers/creatures/puppet.h"

#include <cmath>
#include <numbers>

namespace contentpack {
namespace {

using engine::Point;
using engine::Rect;
using engine::Transform;

constexpr float kPixels = 2;  // per point
constexpr float kFiner = 2;   // parts are drawn at a higher resolution, so that they stay sharp when rotated

/// A picture that is being drawn, with premultiplied alpha.
struct Canvas {
  // The order of these fields matters, because each is initialized from those before it. 220
  // points give 440 pixels.
  Rect area;
  int width, height;
  std::vector<art::Color> colours;

  explicit Canvas(const Rect& shown)
      : area(shown),
        width(static_cast<int>(area.size.width * kPixels)),
        height(static_cast<int>(area.size.height * kPixels)),
        colours(static_cast<size_t>(width * height), art::Color(0, 0)) {}

  void draw(const engine::Image& picture, const Rect& room, const Transform& place, float alpha) {
    const Rect shown = place(room);
    const auto column = [&](float x) { return std::clamp(static_cast<int>((x - area.minX()) * kPixels), 0, width); };
    const auto row = [&](float y) { return std::clamp(static_cast<int>((area.maxY() - y) * kPixels), 0, height); };
    // Each pixel of the canvas is traced back to the picture. Going the other way would leave
    // holes where a piece is enlarged or rotated.
    const Transform back = place.inverse();
    for (int y = row(shown.maxY()); y < std::min(height, row(shown.minY()) + 1); ++y)
      for (int x = column(shown.minX()); x < std::min(width, column(shown.maxX()) + 1); ++x)
        blend(colours[static_cast<size_t>(y * width + x)], sample(picture, room, back, x, y), alpha);
  }

  art::Color sample(const engine::Image& picture, const Rect& room, const Transform& back, int x, int y) const {
    constexpr int kSamples = 3;  // rows and columns of samples per pixel
    const auto at = [](int pixel, int step) {
      // The samples lie in the middle of the thirds of a pixel: for pixel 0 at 1/12, 1/4 and 5/12
      // of a point.
      return (static_cast<float>(pixel) + (static_cast<float>(step) + .5f) / kSamples) / kPixels;
    };
    art::Color sum(0, 0);
    for (int i = 0; i < kSamples * kSamples; ++i) {
      const Point p = back({area.minX() + at(x, i % kSamples), area.maxY() - at(y, i / kSamples)});
      // floor is needed because a cast rounds towards zero: -.3 would become 0 and count as inside
      // the picture. The picture must have 4 pixels per point to match this scale.
      const auto u = static_cast<int>(std::floor((p.x - room.minX()) * kPixels * kFiner));
      const auto v = static_cast<int>(std::floor((room.maxY() - p.y) * kPixels * kFiner));
      if (u < 0 || v < 0 || u >= picture.width || v >= picture.height) continue;
      const uint8_t* pixel = &picture.pixels[static_cast<size_t>((v * picture.width + u) * 4)];
      // An opaque sample adds 1/9. Samples outside the picture add nothing, which softens the
      // edges.
      const float part = static_cast<float>(pixel[3]) / (255.f * kSamples * kSamples);
      sum.r += static_cast<float>(pixel[0]) / 255 * part;
      sum.g += static_cast<float>(pixel[1]) / 255 * part;
      sum.b += static_cast<float>(pixel[2]) / 255 * part;
      sum.a += part;
    }
    return sum;
  }

  static void blend(art::Color& under, const art::Color& over, float alpha) {
    // The colours of `over` already contain its own alpha, so they are multiplied only by the
    // extra opacity.
    const float rest = 1 - over.a * alpha;
    under.r = over.r * alpha + under.r * rest;
    under.g = over.g * alpha + under.g * rest;
    under.b = over.b * alpha + under.b * rest;
    under.a = over.a * alpha + under.a * rest;
  }

  engine::Image finish() const {
    engine::Image image{width, height, {}};
    const auto byte = [](float part) { return static_cast<uint8_t>(std::clamp(part, 0.f, 1.f) * 255 + .5f); };
    for (const art::Color& c : colours) {
      // The image needs colours without alpha in them, so they are divided by it. Empty pixels
      // divide by 1 instead of 0.
      const float whole = c.a > 0 ? c.a : 1;
      image.pixels.insert(image.pixels.end(), {byte(c.r / whole), byte(c.g / whole), byte(c.b / whole), byte(c.a)});
    }
    return image;
  }
};

Moment between(const Moment& from, const Moment& to, float way) {
  Moment now = from;
  // Parts that only the next key names start from their stand in this one, or they wouldn't move
  // until that key. An arm that turns to 30 there is at 15 halfway. What is shown or hidden comes
  // from the earlier key alone.
  for (const auto& [part, stand] : to.stands) now.stands.emplace(part, from.standOf(part));
  for (auto& [part, stand] : now.stands) {
    const Stand end = to.standOf(part);
    for (size_t i = 0; i < stand.size(); ++i) stand[i] = std::lerp(stand[i], end[i], way);
  }
  return now;
}

}  // namespace

engine::Image paintPiece(const art::Piece& piece, float unit) {
  const Rect area = piece.area();
  art::Drawing drawing({area.size.width * unit, area.size.height * unit});
  piece.draw({drawing, -area.origin * unit, unit, art::box(drawing.area())});
  return drawing.finish();
}

Puppet::Puppet(const art::Creature& creature) : creature_(creature) {
  for (const art::Piece& piece : creature.pieces) pictures_.push_back(paintPiece(piece, kFiner));
}

engine::Image Puppet::draw(const Motion& motion, float time, Rect area) const {
  size_t at = 0;
  while (at + 1 < motion.size() && motion[at + 1].time <= time) ++at;
  // After the last key both are the same, so `way` is 0 and the last pose stays.
  const Moment &from = motion[at], &to = motion[std::min(at + 1, motion.size() - 1)];
  const float way = to.time > from.time ? (time - from.time) / (to.time - from.time) : 0;
  // A gentle change starts and ends slowly: a quarter of the time covers about .16 of the way.
  // Fast ones are linear.
  const Moment now = between(from, to, isGentle(motion, at) ? way * way * (3 - 2 * way) : way);
  Canvas canvas(area);
  for (size_t i = 0; i < pictures_.size(); ++i) {
    const art::Piece& piece = creature_.pieces[i];
    if (now.shows(piece))
      canvas.draw(pictures_[i], piece.area(), standOnGround(piece.name, now),
                  std::lerp(1.f, leftOf(piece, motion, at), way));
  }
  return canvas.finish();
}

// Follows the parts that this one is attached to, up to the whole figure, so each moves with its
// parent. A chain of `on` that leads back to itself would never end.
engine::Transform Puppet::standOnGround(const std::string& part, const Moment& now) const {
  const Stand stand = now.standOf(part);
  const auto piece = std::find_if(creature_.pieces.begin(), creature_.pieces.end(),
                                  [&](const art::Piece& one) { return one.name == part; });
  const bool whole = piece == creature_.pieces.end();
  const float angle = -(stand[TURN] + (whole ? 0 : piece->turn)) * std::numbers::pi_v<float> / 180,
              sine = std::sin(angle), cosine = std::cos(angle);
  // Scales the part along its own axes, then turns it, then moves it.
  Transform own{cosine * stand[WIDE], sine * stand[WIDE], -sine * stand[HIGH],
                cosine * stand[HIGH], stand[X],           stand[Y]};
  // A name that belongs to no piece, such as kWhole, ends the recursion. The negative width
  // mirrors the figure, so it faces the other way than in its drawing.
  if (whole) return Transform{-creature_.size, 0, 0, creature_.size, 0, 0} * own;
  // The joint is added after the turn, so that the part rotates around it.
  own.tx += piece->joint.x;
  own.ty += piece->joint.y;
  return standOnGround(*piece->on ? piece->on : kWhole, now) * own;
}

}  // namespace contentpack
