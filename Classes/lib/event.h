#pragma once
#include <functional>
#include <string_view>
#include <type_traits>

#include "Classes/lib/game.h"

/// An event with the type of its payload. Observers get exactly that type, and nothing else can be posted.
///   inline constexpr Event<QZKillingsInfo> QZ_EVENT_GAME_OBJ_KILLED{"GAME_OBJ_KILLED"};
///   observe(this, QZ_EVENT_GAME_OBJ_KILLED, &QZOrganDeathNote::onKill);  // void onKill(QZKillingsInfo* kill)
///   post(QZ_EVENT_GAME_OBJ_KILLED, fresh<QZKillingsInfo>(attacker, killed));
/// An event without payload is an Event<>, and so is any event in a list of several. Events from the Android app, and
/// those that end a waiting indicator, are plain strings (engine/core/events.h).
template <class Payload = Object>
struct Event {
  std::string_view text;
  operator Event<>() const requires(!std::is_same_v<Payload, Object>) { return {text}; }
};

template <class Payload>
void post(Event<Payload> event, std::type_identity_t<Payload>* payload = nullptr) {
  events().post(event.text, payload);
}

template <class Payload>
void forget(const Object* observer, Event<Payload> event) {
  events().forget(observer, event.text);
}

/// Registers a method of the observer, or a lambda. With `from`, it only gets events whose payload is this object.
template <class Payload, class Observer, class Method>
requires std::is_invocable_v<Method, Observer*, Payload*>
void observe(Observer* observer, Event<Payload> event, Method method, Object* from = nullptr) {
  const auto hear = [=](Object* payload) { std::invoke(method, observer, static_cast<Payload*>(payload)); };
  events().observe(observer, event.text, hear, from);
}
template <class Payload, class Lambda>
requires std::is_invocable_v<Lambda, Payload*>
void observe(Object* observer, Event<Payload> event, Lambda lambda, Object* from = nullptr) {
  events().observe(
      observer, event.text, [=](Object* payload) { lambda(static_cast<Payload*>(payload)); }, from);
}
