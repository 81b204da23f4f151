#pragma once
#include <json/value.h>

#include <atomic>
#include <map>
#include <memory>
#include <string>
#include <string_view>

/// The file "savedata.dat", in which this device stores data for the next start. It is encrypted, and stays intact if
/// the game crashes while writing.
class LocalSave {
 public:
  /// Reads the file, but only once in a run: later, the data in memory is newer, since a write may have failed. Returns
  /// false if the file is missing or damaged. A damaged file is renamed and kept.
  bool load();
  void clear();

  /// Writes the file soon, if something has changed. The disk's thread also creates and encrypts the text (disk.h).
  /// Before `load`, nothing is written: it would replace data that was never read.
  void write();

  /// Returns a null value if the slot is empty.
  const Json::Value& get(std::string_view slot) const;
  void set(std::string_view slot, Json::Value value);

 private:
  std::map<std::string, std::shared_ptr<const Json::Value>, std::less<>> slots_;
  bool loaded_ = false, changed_ = false;
  const std::shared_ptr<std::atomic<bool>> failed_ = std::make_shared<std::atomic<bool>>();
};
