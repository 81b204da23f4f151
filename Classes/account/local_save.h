#pragma once
#include <json/value.h>

#include <atomic>
#include <map>
#include <memory>
#include <string>
#include <string_view>

/// "savedata.dat": what this device remembers of its player until the next start. It is enciphered like all
/// else that leaves the game, and whole after a crash at any moment.
class LocalSave {
 public:
  /// Once: from then on it knows more than the file, which may have had no room. False when there is none, or a
  /// damaged one, which stays beside it.
  bool load();
  void clear();

  /// Soon, when something has changed: text and cipher are the disk's work, too (disk.h).
  void write();

  /// Null when there is nothing in it.
  const Json::Value& get(std::string_view slot) const;
  void set(std::string_view slot, Json::Value value);

 private:
  std::map<std::string, std::shared_ptr<const Json::Value>, std::less<>> slots_;
  bool loaded_ = false, changed_ = false;
  const std::shared_ptr<std::atomic<bool>> failed_ = std::make_shared<std::atomic<bool>>();
};
