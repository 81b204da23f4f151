#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/make.h"

namespace engine {

/// A fragment shader for nodes. The vertex shader is always the engine's own. A fragment source may use
///   varying vec4 v_fragmentColor;   the vertex colour, premultiplied
///   varying vec2 v_texCoord;
///   uniform sampler2D u_texture, u_texture1, u_texture2;
class Shader final : public Object {
 public:
  /// Returns null if the source doesn't compile, and logs the reason.
  static Shader* create(std::string_view name, std::string_view fragmentSource);

  /// The default shader, for pictures with a colour. Set it to remove another shader from a node.
  static Shader* standard();

  /// A cache of shaders by name. A shader stays in it until another one of this name replaces it.
  static Shader* find(std::string_view name);
  static void keep(Shader* shader);

  /// Compiles all shaders again after the GL context was lost. The objects stay the same.
  static void restoreAll();
  /// Compiles this shader again.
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
