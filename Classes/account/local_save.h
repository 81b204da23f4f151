#pragma once
#include <json/value.h>

#include <atomic>
#include <future>
#include <map>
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

  /// Soon, on another thread, when something has changed: the disk may take longer than a frame.
  void write();
  /// Waits until all that was to be written is on the disk.
  void finish();

  /// Null when there is nothing in it.
  const Json::Value& get(std::string_view slot) const;
  void set(std::string_view slot, Json::Value value);

 private:
  struct Slot {
    Json::Value value;
    std::string text;  // the same as it is written
  };
  std::map<std::string, Slot, std::less<>> slots_;
  bool loaded_ = false, changed_ = false;
  std::atomic<bool> failed_ = false;
  std::atomic<unsigned> newest_ = 0;  // of all that is to be written, by number
  std::future<void> writing_;         // last: it is waited for while the others still stand
};
