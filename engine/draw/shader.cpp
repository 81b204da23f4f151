/*
 * Compiles fragment shaders together with one fixed vertex shader, and remembers the source and
 * uniform values needed to build them again. `living` lists the shader objects for `restoreAll`
 * without owning them, while `kept` owns those cached by name. Vertices that the current canvas
 * has collected still depend on their program, so the destructor and `setUniform` flush it before
 * they change anything on the device.
 */
#include "engine/draw/shader.h"

#include <unordered_set>

#include "engine/core/log.h"
#include "engine/draw/canvas.h"
#include "engine/draw/device.h"

namespace engine {
namespace {

constexpr std::string_view kVertex = R"(
attribute vec2 a_position;
attribute vec2 a_texCoord;
attribute vec4 a_color;
uniform mat4 u_projection;
varying vec2 v_texCoord;
varying vec4 v_fragmentColor;
void main() {
  gl_Position = u_projection * vec4(a_position, 0.0, 1.0);
  v_texCoord = a_texCoord;
  v_fragmentColor = a_color;
})";

constexpr std::string_view kStandard = R"(
varying vec2 v_texCoord;
varying vec4 v_fragmentColor;
uniform sampler2D u_texture;
void main() { gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord); })";

std::unordered_set<Shader*>& living() {
  static auto* all = new std::unordered_set<Shader*>;
  return *all;
}

std::map<std::string, Ref<Shader>, std::less<>>& kept() {
  static auto* all = new std::map<std::string, Ref<Shader>, std::less<>>;
  return *all;
}

}  // namespace

Shader::Shader() { living().insert(this); }

Shader::~Shader() {
  living().erase(this);
  if (Canvas* canvas = Canvas::current()) canvas->flush();  // draw collected vertices that still use this shader
  if (id_) Device::current().deleteProgram(id_);
}

Shader* Shader::create(std::string_view name, std::string_view fragmentSource) {
  return make<Shader>(name, fragmentSource);
}

bool Shader::init(std::string_view name, std::string_view fragmentSource) {
  name_ = name;
  source_ = fragmentSource;
  // GL ES has no default float precision in fragment shaders, so a source that sets none gets one.
  if (source_.find("precision ") == source_.npos) source_ = "precision mediump float;\n" + source_;
  return recompile();
}

bool Shader::recompile() {
  if (id_) Device::current().deleteProgram(id_);
  std::string error;
  id_ = Device::current().newProgram(kVertex, source_, error);
  if (!id_) logError("shader " + name_ + ": " + error);
  // A new program starts with its uniforms at zero, so the remembered values are set again.
  for (const auto& [uniform, values] : uniforms_) Device::current().setUniform(id_, uniform, values);
  return id_ != 0;
}

void Shader::setUniform(const std::string& name, std::vector<float> values) {
  auto& known = uniforms_[name];
  // A new name starts with an empty list, so its first values go through, while repeated values
  // cost no flush.
  if (known == values) return;
  if (Canvas* canvas = Canvas::current()) canvas->flush();  // draw collected vertices with the old value first
  known = std::move(values);
  Device::current().setUniform(id_, name, known);
}

Shader* Shader::standard() {
  static auto* one = new Ref<Shader>(create("standard", kStandard));
  return *one;
}

Shader* Shader::find(std::string_view name) {
  auto at = kept().find(name);
  return at == kept().end() ? nullptr : at->second.get();
}

void Shader::keep(Shader* shader) {
  if (shader) kept()[shader->name_] = shader;
}

void Shader::restoreAll() {
  // First clear all ids, since new programs may get the numbers of old ones.
  for (Shader* shader : living()) shader->id_ = 0;
  // `recompile` deletes a nonzero id first. If shader A got the new number 3 while B still held an
  // old 3, B would delete A's program.
  for (Shader* shader : living()) shader->recompile();
}

}  // namespace engine
