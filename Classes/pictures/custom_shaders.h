#pragma once
#include <string_view>

#include "engine/core/color.h"
#include "engine/draw/shader.h"

// The game's own shaders, for any node:  node->setShaderProgram(Shader::find(QZShaderDesaturation));

/// Draws the first texture with the alpha of the second one and the colours of the third.
constexpr std::string_view QZShaderAlphaColorMask = "QZShaderAlphaColorMask";
/// Draws in grey, for locked or disabled nodes.
constexpr std::string_view QZShaderDesaturation = "QZShaderDesaturation";
/// Draws a silhouette in the node's colour.
constexpr std::string_view QZShaderSpecifyColor = "QZShaderSpecifyColor";

void qzLoadCustomShaders();
/// Public API, unused in this repository: the engine restores all shaders itself.
void qzReloadCustomShaders();

/// Returns a shader that tints a picture with the blend mode "overlay": black and white parts stay. `strength` is the
/// opacity of the result, 0 to 255. Each call creates a new shader, which the caller must keep.
engine::Shader* getColorOverlayShader(engine::Color color, float strength);
