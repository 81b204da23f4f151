#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// A value passed between the game and the app around it.
using ShellValue = std::variant<std::monostate, bool, int, float, std::string>;
using ShellValues = std::vector<ShellValue>;

/// Returns the value as a T; false, 0 or "" if it has another type.
template <class T>
T as(const ShellValue& value) {
  const T* held = std::get_if<T>(&value);
  return held ? *held : T();
}

/// A static Java method of the app.
struct ShellMethod {
  std::string_view owner, name, signature;
  bool operator==(const ShellMethod&) const = default;
};

/// The app around the game. Calls return at once; what takes longer is reported through `Natives`. Main thread only.
class Shell {
 public:
  static Shell& current();
  static void use(Shell* shell);  ///< null: an app without methods
  virtual ~Shell() = default;

  /// Returns `nullopt` if the method doesn't exist.
  virtual std::optional<ShellValue> call(const ShellMethod&, const ShellValues&) { return std::nullopt; }

  /// Calls the method. Returns false, 0 or "" if it doesn't exist.
  ///   const bool tablet = Shell::current().ask<bool>({kHelper, "isTabletDevice", "()Z"});
  template <class T>
  T ask(const ShellMethod& method, const ShellValues& arguments = {}) {
    return as<T>(call(method, arguments).value_or(ShellValue()));
  }
};

/// The functions of the game that the app can call, by name. They get as many arguments as their Java signature has. A
/// null string arrives as an empty `ShellValue`.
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
