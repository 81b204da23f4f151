#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/platform/shell.h"

namespace host {

struct App;

/// Stands in for the Android app around the game. A table in shell.cpp has its answers. The events that they cause
/// reach the game in a later frame, as on a phone.
class Shell : public engine::Shell {
 public:
  /// Keeps the device's id in the folder, which ends in "/".
  explicit Shell(const std::string& folder);
  ~Shell() override;

  std::optional<engine::ShellValue> call(const engine::ShellMethod& method, const engine::ShellValues&) override;

  /// Sets how each "login", "payment" or "copy" of the assets ends from now on: "successful" (the default), "failed",
  /// "cancelled", or a number: failed with that code. Returns false for anything else.
  bool setOutcome(std::string_view what, std::string_view outcome);

  /// Closes the web page that covers the game. Returns false if none is open.
  bool closeWebPage();

 private:
  std::unique_ptr<App> app_;
};

}  // namespace host
