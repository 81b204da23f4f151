#include "engine/platform/shell.h"

#include "engine/core/log.h"

namespace engine {
namespace {

Shell* used = nullptr;

}  // namespace

Shell& Shell::current() {
  static auto* none = new Shell;
  return used ? *used : *none;
}

void Shell::use(Shell* shell) { used = shell; }

Natives& natives() {
  // created on first use, since the game's classes may register functions before `main`
  static auto* all = new Natives;
  return *all;
}

void Natives::set(std::string name, Function function) { functions_[std::move(name)] = std::move(function); }

ShellValue Natives::call(std::string_view name, const ShellValues& arguments) const {
  const auto at = functions_.find(name);
  if (at != functions_.end()) return at->second(arguments);
  logError("the game has no native function " + std::string(name));
  return {};
}

}  // namespace engine
