/*
 * Keeps the settings as one JSON object in memory and saves all of it after a change. `settings()`
 * opens the file in the writable folder, the getters look in `values_`, and the setters go through
 * `set`, which queues the write on `disk()`.
 */
#include "engine/files/settings.h"

#include <json/reader.h>
#include <json/writer.h>

#include <exception>
#include <filesystem>
#include <optional>

#include "engine/core/log.h"
#include "engine/files/disk.h"
#include "engine/files/files.h"

namespace engine {
namespace {

std::optional<Json::Value> parse(const std::string& text) {
  Json::CharReaderBuilder rules;
  Json::CharReaderBuilder::strictMode(&rules.settings_);
  // Has to follow `strictMode`, which turns this off. `write` may store such numbers, so they must
  // be readable again.
  rules["allowSpecialFloats"] = true;
  Json::Value values;
  const std::unique_ptr<Json::CharReader> reader(rules.newCharReader());
  try {
    if (reader->parse(text.data(), text.data() + text.size(), &values, nullptr) && values.isObject()) return values;
  } catch (const std::exception&) {  // for example, nested too deeply
  }
  return std::nullopt;
}

std::string write(const Json::Value& values) {
  Json::StreamWriterBuilder rules;
  rules["indentation"] = " ";
  rules["emitUTF8"] = true;
  rules["useSpecialFloats"] = true;  // otherwise an infinite number would make the file unreadable
  return Json::writeString(rules, values);
}

}  // namespace

Settings& settings() {
  static auto* own = new Settings;
  // Runs on each call but returns early for the same path, so a new writable folder takes effect
  // at the next call.
  own->open(files().getWritablePath() + "settings.json");
  return *own;
}

void Settings::open(const std::string& path) {
  if (path == path_) return;
  path_ = path;
  // Emptied before reading, so that a missing or damaged file leaves an empty object and the
  // getters return their fallbacks.
  values_ = Json::objectValue;
  std::error_code none;
  if (!std::filesystem::exists(path, none)) return;
  // An absolute path isn't searched for in the game's folders.
  const auto text = files().read(std::filesystem::absolute(path).string());
  if (auto values = text ? parse(*text) : std::nullopt) {
    values_ = std::move(*values);
    return;
  }
  logError("settings " + path + ": can't be read; kept as " + path + ".damaged");
  // Moved away because the next change writes to `path` and would replace the old content.
  std::filesystem::rename(path, path + ".damaged", none);
}

const Json::Value* Settings::find(std::string_view key) const {
  return values_.find(key.data(), key.data() + key.size());
}

bool Settings::getBool(std::string_view key, bool fallback) const {
  const Json::Value* value = find(key);
  return value && value->isBool() ? value->asBool() : fallback;
}

// A stored 3.0 counts as whole and gives 3, while 2.5 gives the fallback.
int64_t Settings::getInt(std::string_view key, int64_t fallback) const {
  const Json::Value* value = find(key);
  return value && value->isInt64() ? value->asInt64() : fallback;
}

double Settings::getFloat(std::string_view key, double fallback) const {
  const Json::Value* value = find(key);
  return value && value->isNumeric() ? value->asDouble() : fallback;
}

std::string Settings::getText(std::string_view key, std::string_view fallback) const {
  const Json::Value* value = find(key);
  return value && value->isString() ? value->asString() : std::string(fallback);
}

void Settings::set(std::string_view key, Json::Value value) {
  // A missing key is created as null here, which differs from the values that the setters pass, so
  // it gets stored.
  Json::Value& place = values_[std::string(key)];
  if (place == value) return;
  place = std::move(value);
  // The closure has its own copy of all values, so the writer thread doesn't touch `values_`. It
  // also means that a newer write can replace a queued one without losing a change.
  disk().write(path_, [path = path_, values = values_] { Files::write(path, write(values)); });
}

}  // namespace engine
