#pragma once
#include <string_view>

#include "engine/core/color.h"
#include "engine/draw/shader.h"

// The game's own shaders, for any node:  node->setShaderProgram(Shader::find(QZShaderDesaturation));

/// The first texture in the shape (the alpha) of the second, with the colours of the third.
constexpr std::string_view QZShaderAlphaColorMask = "QZShaderAlphaColorMask";
/// Grey: what is locked or disabled.
constexpr std::string_view QZShaderDesaturation = "QZShaderDesaturation";
/// A silhouette in the node's colour.
constexpr std::string_view QZShaderSpecifyColor = "QZShaderSpecifyColor";

void qzLoadCustomShaders();
/// After the return to the foreground.
void qzReloadCustomShaders();

/// Tints what it draws, lights and shadows included; strength 0 to 255. One for each caller: he keeps it.
engine::Shader* getColorOverlayShader(engine::Color color, float strength);
