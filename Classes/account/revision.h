#pragma once
#include <json/value.h>

// The "revision" of saved data tells which save a phone has continued. So data that a phone has kept is only uploaded
// while the server still has that save. It never replaces what another phone has saved since.

/// A state of a role's data. Saved data has its own state and, as "before", the one that the game had read.
struct Revision {
  long long session = 0;  ///< random number, new each time a game reads the role; 0: saved by an earlier version
  long long change = 0;   ///< number of the session's last change

  static long long newSession();
  /// Reads an object, or the number that earlier versions have saved: it counts as that change of session 0.
  static Revision of(const Json::Value& json);
  Json::Value write() const;

  /// Whether the session of this state has also made the other one, earlier or now.
  bool includes(const Revision& other) const { return session == other.session && change >= other.change; }
};

/// Returns the "revision" of a request's body or of a reply; null if there is none.
const Json::Value& revisionOf(const Json::Value& body);
/// Whether kept data continues the save that the server has: its own session has written that save, or began with it.
bool isNews(const Json::Value& kept, const Json::Value& saved);
