/*
 * Keeps named JSON slots in memory and mirrors them to one encrypted file. load() fills the slots,
 * set() marks real changes, and write() hands a snapshot to the disk's thread. That job reports
 * back only through the shared flag failed_.
 */
#include "Classes/account/local_save.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "engine/core/log.h"
#include "engine/files/disk.h"
#include "engine/files/files.h"

using namespace engine;

namespace {

std::string path() { return files().getWritablePath() + "savedata.dat"; }

/// Types that these slots must have, because their readers rely on them.
constexpr struct {
  std::string_view slot;
  Json::ValueType type;
} kTypes[] = {{"account", Json::objectValue},
              {"unsent", Json::objectValue},
              {"cache", Json::objectValue},
              {"orders", Json::arrayValue}};

// Slots without a row in the table pass with any type, whereas "orders" with an object fails.
bool hasValidType(std::string_view slot, const Json::Value& value) {
  return std::none_of(std::begin(kTypes), std::end(kTypes),
                      [&](const auto& row) { return row.slot == slot && row.type != value.type(); });
}

}  // namespace

bool LocalSave::load() {
  if (loaded_) return true;
  const std::string key = qzGetSK();
  // On the first start after a phone's backup was restored, the file exists before the key does.
  if (key.empty()) return false;
  // Set before reading, so that write() also works after a missing or damaged file.
  loaded_ = true;
  disk().finish();
  clear();
  const auto bytes = files().read(path());
  if (!bytes) return false;
  // A failed decryption becomes an empty text, which then counts as damaged like any other invalid
  // JSON.
  const auto slots = parseJson(qzDesDecrypt(key, *bytes, DES_TEXT).value_or(std::string()));
  if (!slots || !slots->isObject()) {
    logError(path() + " is damaged; it stays beside the new one, as .damaged");
    std::rename(path().c_str(), (path() + ".damaged").c_str());
    return false;
  }
  for (const auto& name : slots->getMemberNames())
    if (const Json::Value& value = (*slots)[name]; !hasValidType(name, value))
      logError(path() + ": " + name + " is nothing that this game has written; it is dropped");
    else if (name == "unsent")  // earlier versions stored all roles in one slot
      for (const auto& role : value.getMemberNames()) set("unsent/" + role, value[role]);
    else
      set(name, value);
  // Removes the mark left by clear() and set(), since loading alone needs no write. The failed
  // returns above keep it, so the next write() creates a new file.
  changed_ = false;
  return true;
}

void LocalSave::clear() {
  slots_.clear();
  changed_ = true;
}

void LocalSave::write() {
  if (!loaded_) return;
  // After a failed job, this tries again even if no slot has changed since.
  if (!changed_ && !*failed_) return;
  changed_ = *failed_ = false;
  // Copying the map copies only pointers. The values are const and set() replaces them whole, so
  // later changes can't reach the running job.
  disk().write(path(), [slots = slots_, key = qzGetSK(), file = path(), failed = failed_] {
    std::string text;
    for (const auto& [name, value] : slots)
      text += (text.empty() ? "{" : ",") + jsonText(name) + ":" + jsonText(*value);
    text += text.empty() ? "{}" : "}";
    const auto bytes = qzDesEncrypt(key, text, DES_TEXT);
    if (!bytes) logError(file + " can't be written without a data key");
    if (!bytes || !Files::write(file, *bytes)) *failed = true;
  });
}

// The reference is valid only until this slot is set again or the slots are cleared.
const Json::Value& LocalSave::get(std::string_view slot) const {
  const auto at = slots_.find(slot);
  return at == slots_.end() ? Json::Value::nullSingleton() : *at->second;
}

void LocalSave::set(std::string_view slot, Json::Value value) {
  // Null for an absent slot also ends here, so the erase below always finds its slot.
  if (value == get(slot)) return;
  changed_ = true;
  if (value.isNull())
    slots_.erase(slots_.find(slot));
  else
    slots_.insert_or_assign(std::string(slot), std::make_shared<const Json::Value>(std::move(value)));
}
