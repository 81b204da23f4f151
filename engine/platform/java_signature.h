#pragma once
#include <algorithm>
#include <array>
#include <string_view>
#include <type_traits>

namespace engine {

/// Returns the JNI name of void, bool, int or float. Every other type is passed as a string.
template <class T>
constexpr std::string_view javaType() {
  if constexpr (std::is_void_v<T>) return "V";
  if constexpr (std::is_same_v<T, bool>) return "Z";
  if constexpr (std::is_same_v<T, int>) return "I";
  if constexpr (std::is_same_v<T, float>) return "F";
  return "Ljava/lang/String;";
}

/// The JNI signature of a method: JavaSignature<bool(std::string, int)>::text is "(Ljava/lang/String;I)Z".
template <class Function>
struct JavaSignature;

template <class Result, class... Arguments>
struct JavaSignature<Result(Arguments...)> {
  static constexpr auto characters = [] {
    std::array<char, ((3 + javaType<Result>().size()) + ... + javaType<Arguments>().size())> all{};  // null-terminated
    char* end = all.data();
    for (const std::string_view part :
         {std::string_view("("), javaType<Arguments>()..., std::string_view(")"), javaType<Result>()})
      end = std::copy(part.begin(), part.end(), end);
    return all;
  }();
  static constexpr std::string_view text{characters.data(), characters.size() - 1};
};

}  // namespace engine
