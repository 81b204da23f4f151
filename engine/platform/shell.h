#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// What the game and the app around it hand each other: nothing, a truth, a number or a text.
using ShellValue = std::variant<std::monostate, bool, int, float, std::string>;
using ShellValues = std::vector<ShellValue>;

/// The value as a T; false, 0 or "" when it is something else.
template <class T>
T as(const ShellValue& value) {
  const T* held = std::get_if<T>(&value);
  return held ? *held : T();
}

/// A static method of the app, as its Java side names it.
struct ShellMethod {
  std::string_view owner, name, signature;
  bool operator==(const ShellMethod&) const = default;
};

/// The app around the game. Calls return at once; what comes of them is heard later, through natives.
/// Main thread only.
class Shell {
 public:
  static Shell& current();
  static void use(Shell* shell);  ///< null: an app without any method
  virtual ~Shell() = default;

  /// Nothing when there is no such method.
  virtual std::optional<ShellValue> call(const ShellMethod&, const ShellValues&) { return std::nullopt; }

  /// The same for those who don't mind: a missing method answers false, 0 or "".
  ///   const bool tablet = Shell::current().ask<bool>({kHelper, "isTabletDevice", "()Z"});
  template <class T>
  T ask(const ShellMethod& method, const ShellValues& arguments = {}) {
    return as<T>(call(method, arguments).value_or(ShellValue()));
  }
};

/// The game's functions that the app calls, by name. They get as many arguments as their Java
/// signature says; a missing text is no text but nothing.
class Natives {
 public:
  using Function = std::function<ShellValue(const ShellValues&)>;

  void set(std::string name, Function function);
  ShellValue call(std::string_view name, const ShellValues& arguments = {}) const;

 private:
  std::map<std::string, Function, std::less<>> functions_;
};
Natives& natives();

}  // namespace engine
