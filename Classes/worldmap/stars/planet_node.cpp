#include "Classes/worldmap/stars/planet_node.h"

#include <cmath>

#include "Classes/ui/layout/layout.h"
#include "engine/draw/canvas.h"

using namespace engine;

namespace {

/// Maps the strips onto a sphere. The rotation is passed in the vertex colour, so that the uniforms never change.
constexpr std::string_view kBall = R"(
precision mediump float;
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec4 land, clouds;  // rectangles of the two pictures in the texture
vec4 strip(vec4 where, vec2 place) { return texture2D(u_texture, where.xy + vec2(fract(place.x), place.y) * where.zw); }
void main() {
  vec2 p = v_texCoord * 2.0 - 1.0;
  float r = length(p), belt = sqrt(max(1.0 - p.y * p.y, 0.001));
  vec2 place = vec2(asin(clamp(p.x / belt, -1.0, 1.0)) / 6.2832, 0.5 - asin(clamp(p.y, -1.0, 1.0)) / 3.1416 * 0.98);
  vec4 ground = strip(land, place + vec2(v_fragmentColor.r + v_fragmentColor.g / 255.0, 0.0));
  vec4 sky = strip(clouds, place + vec2(v_fragmentColor.b, 0.0));
  gl_FragColor = vec4(ground.rgb * (1.0 - sky.a) + sky.rgb, 1.0) * smoothstep(1.0, 0.98, r);
})";

std::vector<float> placeOf(const SpriteFrame& frame) {
  const Transform inTexture = frame.getPlaceInTexture();
  const Point top = inTexture({0, 1}), bottom = inTexture({1, 0});
  return {top.x, top.y, bottom.x - top.x, bottom.y - top.y};
}

/// Converts a number from 0 to 1 into a byte.
uint32_t byteOf(float share) { return static_cast<uint32_t>(share * 255) & 255; }

}  // namespace

bool QZPlanetNode::init() {
  constexpr Size kSize{80, 80};
  setContentSize(kSize);
  setAnchorPoint({.5f, .5f});
  land_ = spriteFrames().find("swm_globe_terra_tex.png");
  const SpriteFrame* clouds = spriteFrames().find("swm_globe_cloud_tex.png");
  shader_ = Shader::create("planet", kBall);
  if (!land_ || !clouds || !shader_) return true;  // works without the pictures, but draws nothing
  shader_->setUniform("land", placeOf(*land_));
  shader_->setUniform("clouds", placeOf(*clouds));
  auto* light = ui::picture("swm_globe_fresnel.png");
  light->setScale(kSize.width / light->getContentSize().width);
  ui::lay(*this, {{light, ui::at(ui::kCentre)}});
  return true;
}

void QZPlanetNode::draw(Canvas& canvas) {
  if (!land_ || !shader_) return;
  constexpr float kClouds = .35f;  // rotation of the clouds at the start, as a share of a turn
  float whole;
  const float ground = std::modf(turns_, &whole) * 255, sky = std::modf(turns_ / 2 + kClouds, &whole);
  const uint32_t color =
      0xff000000u | byteOf(sky) << 16 | byteOf(std::modf(ground, &whole)) << 8 | static_cast<uint32_t>(whole);
  canvas.picture({land_->getTexture(), shader_, getBlendFunc()}, Rect({}, getContentSize()), {0, 0, 1, 1}, color);
}
