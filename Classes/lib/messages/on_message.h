#pragma once
#include <functional>
#include <tuple>

#include "Classes/lib/messages/take.h"

/// Connects a type of message with a method of its receiver, or with a function that gets the receiver first. The
/// parameters are the message's records, in order. A `std::string_view` at the end gets the remaining bytes. A message
/// that is too short is ignored.
///   const OnMessage<PeerFrames> PeerFrames::kReaders[] = {{duel::AIM, &PeerFrames::onAim}, …};
template <class Who>
struct OnMessage {
  template <class Result, class... Records>
  OnMessage(uint32_t type, Result (Who::*act)(Records...)) : type(type), take(read<Records...>(act)) {}
  template <class Result, class... Records>
  OnMessage(uint32_t type, Result (*act)(Who&, Records...)) : type(type), take(read<Records...>(act)) {}

  uint32_t type;
  /// Returns `nullopt` if the message is too short. Otherwise the method's result, or true if it has none.
  std::function<std::optional<bool>(Who& who, std::string_view bytes)> take;

 private:
  template <class... Records, class Act>
  static auto read(Act act) {
    return [act](Who& who, std::string_view bytes) -> std::optional<bool> {
      // in braces, so that the records are read in order
      const std::tuple records{::take<std::remove_cvref_t<Records>>(bytes)...};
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
