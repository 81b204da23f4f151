#pragma once
#include <json/value.h>

#include <string_view>

/// "savedata.dat": what this device remembers of its player until the next start. It is enciphered like all
/// else that leaves the game, and whole after a crash at any moment.
class LocalSave {
 public:
  /// False when there is none, or a damaged one, which stays beside it.
  bool load();
  void clear() { slots_ = Json::objectValue; }
  void write();  ///< when something has changed

  /// Null when there is nothing in it.
  const Json::Value& get(std::string_view slot) const;
  void set(std::string_view slot, Json::Value value);

 private:
  Json::Value slots_{Json::objectValue};
  Json::Value written_;
};
