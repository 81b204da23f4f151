#pragma once
#include "engine/platform/shell.h"

namespace android {

/// The app around the game, which is written in Java. A method that throws has answered nothing.
class Shell : public engine::Shell {
 public:
  std::optional<engine::ShellValue> call(const engine::ShellMethod& method, const engine::ShellValues&) override;
};

}  // namespace android
