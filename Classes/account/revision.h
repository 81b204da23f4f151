#pragma once
#include <json/value.h>

// The "revision" of saved data tells which save it continues. Unsent data of a phone is only uploaded while the server
// still has that save. So it never replaces what another phone has saved since.

/// Identifies a state of a role's data. Saved data contains its own revision and, as "before", that of the save it
/// continues.
struct Revision {
  long long session = 0;  ///< random number, new each time a game reads the role; 0: saved by an earlier version
  long long change = 0;   ///< number of the session's last change

  static long long newSession();
  /// Reads an object, or the number that earlier versions saved. That number becomes `change`, with session 0.
  static Revision of(const Json::Value& json);
  Json::Value write() const;

  /// Returns whether the other state is of the same session, and not newer.
  bool includes(const Revision& other) const { return session == other.session && change >= other.change; }
  bool operator==(const Revision&) const = default;
};

/// Returns the "revision" of a request's body or of a reply; null if there is none.
const Json::Value& revisionOf(const Json::Value& body);
/// Returns whether `kept` continues the server's save. Its session must have written that save, or `kept` must name it
/// as "before".
bool continuesSave(const Json::Value& kept, const Json::Value& saved);
