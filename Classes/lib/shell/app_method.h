#pragma once
#include <string>
#include <utility>

#include "Classes/lib/game.h"
#include "engine/platform/java_signature.h"
#include "engine/platform/shell.h"

/// A string parameter of the app's methods. A null pointer is passed as Java's null.
class AppText {
 public:
  AppText(std::string text) : value_(std::move(text)) {}
  AppText(const char* text) {
    if (text) value_ = std::string(text);
  }
  operator ShellValue() && { return std::move(value_); }

 private:
  ShellValue value_;
};

/// A static method of the Android app, to be called like a function:
///   inline constexpr AppMethod<bool(AppText path)> qzJNIDeleteFile{"deleteFile"};
/// If the app has no such method, nothing happens and the result is false, 0 or "". Methods without a result return
/// whether the app has them.
template <class Function>
class AppMethod;

template <class Result, class... Arguments>
class AppMethod<Result(Arguments...)> {
 public:
  constexpr explicit AppMethod(std::string_view name, std::string_view owner = "org/quzworks/lib/QuzWorksJNIHelper")
      : method_{owner, name, JavaSignature<Result(Arguments...)>::text} {}

  auto operator()(Arguments... arguments) const {
    const auto answer = Shell::current().call(method_, {std::move(arguments)...});
    if constexpr (std::is_void_v<Result>)
      return answer.has_value();
    else
      return answer ? as<Result>(*answer) : Result();
  }

 private:
  ShellMethod method_;
};
