#pragma once
#include <json/value.h>

#include <functional>
#include <string>

/// A member of what the server keeps of a role. Whoever has it in the game enters it, before `main`:
///   const RoleMember bag({.key = "bag", .order = 30, .flag = SavedGame::SAVE_BAG,
///                         .read = [](const Json::Value& bag) { return bags().deserializeFromJsonValue(bag); },
///                         .write = [] { return bags().serializedJsonValue(); }});
/// One that nobody has entered is kept as received, and goes back unchanged.
/// `within` names the part it lies in: then it goes to the server whenever that does.
class RoleMember {
 public:
  struct Entry {
    const char* key;
    int order = 0;                 ///< smallest first, when a role is read
    int flag = 0;                  ///< which change sends it to the server; 0 = it is only received
    bool beside = false;           ///< beside "savedata", not in it
    const char* within = nullptr;  ///< in this part of "savedata", whose flag it has: "player"
    /// Every role has had it since it was made: as a list, or as an object that says something. Null: not all do.
    Json::ValueType must = Json::nullValue;
    /// Members that it always has, as JSON: {"item": []}. Without one of them, or with another type, it is damaged.
    const char* example = "{}";
    /// False when the data is broken: then a role whose data this also writes can't be played. Not called when it is
    /// missing.
    std::function<bool(const Json::Value&)> read = nullptr;
    std::function<Json::Value()> write = nullptr;  ///< null is not sent
    std::function<void()> saved = nullptr;         ///< the server has what was written last
    bool renewed = false;                          ///< the answer to a save may bring it, too, always beside "savedata"
  };
  explicit RoleMember(Entry entry);
};

/// All that belongs to the role in play, as JSON on its way to and from its managers.
class RoleData {
 public:
  /// False when something has got lost that every role has. It must not be played then: it would be saved so.
  static bool isWhole(const Json::Value& reply);
  /// False when somebody refused his part; those after him have not been read.
  bool read(const Json::Value& reply);
  /// Adds the parts with these flags to a request's body.
  void write(int flags, Json::Value& body) const;
  /// What the answer to a save changes, but for parts with these flags: there the player has got further meanwhile.
  void renew(const Json::Value& reply, int changed);
  static void saved(int flags);

 private:
  Json::Value received_{Json::objectValue};  // "savedata"
};
