#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/platform/shell.h"

namespace host {

struct App;

/// Stands in for the app around the game. What it answers is a table in shell.cpp; what that sets off
/// reaches the game in a later frame, as on a phone.
class Shell : public engine::Shell {
 public:
  /// The device's id is kept in the folder, which ends in "/".
  explicit Shell(const std::string& folder);
  ~Shell() override;

  std::optional<engine::ShellValue> call(const engine::ShellMethod& method, const engine::ShellValues&) override;

  /// How each "login", "payment" or "copy" of the assets ends from now on: "successful", as they do by
  /// themselves, "failed", "cancelled", or a number: failed with that code. False for anything else.
  bool setOutcome(std::string_view what, std::string_view outcome);

  /// An opened web page lies over the game until the player touches it. Answers whether one did.
  bool closeWebPage();

 private:
  std::unique_ptr<App> app_;
};

}  // namespace host
