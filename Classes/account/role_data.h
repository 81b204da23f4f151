#pragma once
#include <json/value.h>

#include <functional>
#include <string>

/// A part of a role's data on the server. The manager that uses it registers it before `main`:
///   const RoleMember bag({.key = "bag", .order = 30, .flag = SavedGame::SAVE_BAG,
///                         .read = [](const Json::Value& bag) { return bags().deserializeFromJsonValue(bag); },
///                         .write = [] { return bags().serializedJsonValue(); }});
/// A part that isn't registered is stored as received, and sent back unchanged. A part with `within` lies
/// in another part, and is sent together with it.
class RoleMember {
 public:
  struct Entry {
    const char* key;
    int order = 0;                 ///< parts of a role are read in this order, smallest first
    int flag = 0;                  ///< save flag that uploads it; 0: only received, or `within` another part
    bool beside = false;           ///< whether it stands beside "savedata", not in it
    const char* within = nullptr;  ///< the part of "savedata" that contains it, such as "player"
    /// Type of a part that every role must have: an array, or an object with members. Null: some roles don't have it.
    Json::ValueType must = Json::nullValue;
    /// Members that the part must have, as JSON: {"item": []}. If one is missing or has another type, the part is
    /// damaged.
    const char* example = "{}";
    /// Reads the part, if the data has it. Returns false if it is damaged. If the part also has `write`, the role can't
    /// be played then.
    std::function<bool(const Json::Value&)> read = nullptr;
    std::function<Json::Value()> write = nullptr;  ///< a null result isn't sent
    std::function<void()> saved = nullptr;         ///< called when the server has saved the part
    bool renewed = false;                          ///< replies to an upload may contain it, always beside "savedata"
  };
  explicit RoleMember(Entry entry);
};

/// The data of the current role. Passes it as JSON from the server to the managers, and back.
class RoleData {
 public:
  /// Returns false if a required part is missing or damaged. Such a role must not be played: the next save would make
  /// the loss permanent.
  static bool isWhole(const Json::Value& reply);
  /// Lets the managers read their parts. If a part with `write` is damaged, returns false without reading the rest.
  bool read(const Json::Value& reply);
  /// Adds the parts with these flags to a request's body.
  void write(int flags, Json::Value& body) const;
  /// Reads parts from the reply to an upload. Skips parts with the flags `changed`, since the game has newer data of
  /// them.
  void renew(const Json::Value& reply, int changed);
  static void saved(int flags);

 private:
  Json::Value received_{Json::objectValue};  // "savedata"
};
