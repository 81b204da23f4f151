#pragma once
#include "engine/platform/shell.h"

namespace android {

/// Calls the app around the game, which is written in Java. If a method throws, the result is an empty value.
class Shell : public engine::Shell {
 public:
  std::optional<engine::ShellValue> call(const engine::ShellMethod& method, const engine::ShellValues&) override;
};

}  // namespace android
