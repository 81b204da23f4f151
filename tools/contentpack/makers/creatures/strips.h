#pragma once
#include <string>

namespace contentpack {

/// Draws each motion of a creature as a strip of pictures, for judging attacks. "all" draws all creatures side by side,
/// for comparing their style.
void drawStrips(const std::string& folder, const std::string& number, const std::string& file);

}  // namespace contentpack
