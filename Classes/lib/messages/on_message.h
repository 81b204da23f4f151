#pragma once
#include <functional>
#include <tuple>

#include "Classes/lib/messages/take.h"

/// What a type of message does: a method of whoever hears it, or a function that gets him first. Its parameters are the
/// message's records in their order; a `std::string_view` at the end is all that is left. What is too short does
/// nothing.
///   const OnMessage<PeerFrames> PeerFrames::kHears[] = {{duel::AIM, &PeerFrames::aims}, …};
template <class Who>
struct OnMessage {
  template <class Result, class... Records>
  OnMessage(uint32_t type, Result (Who::*act)(Records...)) : type(type), take(read<Records...>(act)) {}
  template <class Result, class... Records>
  OnMessage(uint32_t type, Result (*act)(Who&, Records...)) : type(type), take(read<Records...>(act)) {}

  uint32_t type;
  /// Nothing: it is too short. Else what the method says; true when it says nothing.
  std::function<std::optional<bool>(Who& who, std::string_view bytes)> take;

 private:
  template <class... Records, class Act>
  static auto read(Act act) {
    return [act](Who& who, std::string_view bytes) -> std::optional<bool> {
      const std::tuple records{::take<std::remove_cvref_t<Records>>(bytes)...};  // braces: one after the other
      return std::apply(
          [&](const auto&... record) -> std::optional<bool> {
            if (!(record && ...)) return {};
            if constexpr (std::is_void_v<std::invoke_result_t<Act, Who&, Records...>>)
              return std::invoke(act, who, *record...), true;
            else
              return std::invoke(act, who, *record...);
          },
          records);
    };
  }
};
