/*
 * Holds the sources of the game's fragment shaders and compiles them behind a common block of
 * inputs. The fixed ones are registered under their names at loading, and must be there before a
 * node looks one up. The overlay shader is instead built on request, with its colour as a uniform.
 */
#include "Classes/pictures/custom_shaders.h"

using namespace engine;

namespace {

// Put before each source. The lower limit in straight() avoids a division by zero where a pixel is
// fully transparent.
constexpr std::string_view kInputs = R"(
precision mediump float;
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture, u_texture1, u_texture2;
vec3 straight(vec4 c) { return c.rgb / max(c.a, 0.004); }  // pictures come multiplied by their alpha
)";

struct {
  std::string_view name, source;
} const kShaders[] = {
    {QZShaderAlphaColorMask, R"(
#define u_alphaMask u_texture1
#define u_colorMask u_texture2
void main() {
  float alpha = texture2D(u_alphaMask, v_texCoord).a * texture2D(u_texture, v_texCoord).a;
  gl_FragColor = v_fragmentColor * vec4(straight(texture2D(u_colorMask, v_texCoord)) * alpha, alpha);
})"},
    {QZShaderDesaturation, R"(
void main() {
  vec4 c = v_fragmentColor * texture2D(u_texture, v_texCoord);
  gl_FragColor = vec4(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.a);
})"},
    {QZShaderSpecifyColor, R"(
void main() { gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord).a; })"},
};

// step() chooses the formula for each channel. With o = 0.6, t = 0.25 gives 2 * 0.6 * 0.25 = 0.3,
// and t = 0.75 gives 1 - 2 * 0.4 * 0.25 = 0.8. The last line multiplies by alpha again, as
// blending expects.
constexpr std::string_view kOverlay = R"(
uniform vec4 v_overlayColor;
void main() {
  vec4 texel = texture2D(u_texture, v_texCoord);
  vec3 t = straight(texel), o = v_overlayColor.rgb;
  vec3 color = mix(2.0 * o * t, 1.0 - 2.0 * (1.0 - o) * (1.0 - t), step(0.5, t));
  gl_FragColor = vec4(color, 1.0) * v_overlayColor.a * texel.a;
})";

Shader* compile(std::string_view name, std::string_view source) {
  return Shader::create(name, std::string(kInputs) + std::string(source));
}

}  // namespace

void qzLoadCustomShaders() {
  for (auto& [name, source] : kShaders) Shader::keep(compile(name, source));
}

void qzReloadCustomShaders() {
  for (auto& [name, source] : kShaders)
    if (Shader* shader = Shader::find(name)) shader->recompile();
}

Shader* getColorOverlayShader(Color color, float strength) {
  // Not registered, since the tint is stored in the shader itself: nodes sharing one would all
  // take the latest colour.
  Shader* shader = compile("colour overlay", kOverlay);
  if (shader) shader->setUniform("v_overlayColor", {color.r / 255.f, color.g / 255.f, color.b / 255.f, strength / 255});
  return shader;
}
