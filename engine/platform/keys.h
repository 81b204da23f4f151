#pragma once
#include <string_view>

namespace engine {

/// Events for keyboard controls, for playing without a touch screen. The host posts them with the control's name:
/// "left", "right", "up", "down", "attack", "jump", "skill1" to "skill4", "magic", "hyper", "pause".
///   events().observe(this, kKeyDown, [this](Object* key) { pressed(*unbox<std::string>(key)); });
constexpr std::string_view kKeyDown = "KEY_DOWN", kKeyUp = "KEY_UP";

}  // namespace engine
