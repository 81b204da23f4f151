#pragma once
#include <string_view>

namespace engine {

/// The controls on a keyboard, for a game that is played without a touch screen. The host posts these
/// events with the control's name as text: "left", "right", "up", "down", "attack", "jump",
/// "skill1" to "skill4", "magic", "hyper", "pause".
///   events().observe(this, kKeyDown, &QZJoystickLayer::keyDown);
constexpr std::string_view kKeyDown = "KEY_DOWN", kKeyUp = "KEY_UP";

}  // namespace engine
