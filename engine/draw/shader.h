#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/make.h"

namespace engine {

/// A program that colours what a node draws. The vertex side is always the engine's own; a fragment
/// source may use
///   varying vec4 v_fragmentColor;   the vertex colour, premultiplied
///   varying vec2 v_texCoord;
///   uniform sampler2D u_texture, u_texture1, u_texture2;
class Shader final : public Object {
 public:
  /// Null when the source doesn't compile; the log says why.
  static Shader* create(std::string_view name, std::string_view fragmentSource);

  /// The usual one, for pictures with a colour: setting it undoes any other.
  static Shader* standard();

  /// Shaders kept by name for all who use them; they live on until taken away.
  static Shader* find(std::string_view name);
  static void keep(Shader* shader);

  /// Compiles all shaders anew, in the same objects, after the screen has lost them.
  static void restoreAll();
  /// The same for one of them that is still there.
  bool recompile();

  Shader();
  ~Shader() override;
  bool init(std::string_view name, std::string_view fragmentSource);

  void setUniform(const std::string& name, std::vector<float> values);
  uint32_t getId() const { return id_; }
  const std::string& getName() const { return name_; }

 private:
  uint32_t id_ = 0;
  std::string name_, source_;
  std::map<std::string, std::vector<float>> uniforms_;
};

}  // namespace engine
