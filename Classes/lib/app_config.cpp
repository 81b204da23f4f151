/*
 * Reads settings from a JSON object into a map and looks them up by name, asking the environment
 * first. The program's own settings are loaded by the first call of appConfig(); readAppConfig()
 * can replace them later by moving an atomic pointer to the newest ones.
 */
#include "Classes/lib/app_config.h"

#include <json/reader.h>

#include <atomic>
#include <cctype>
#include <cstdlib>
#include <deque>
#include <memory>
#include <mutex>

#include "engine/core/log.h"
#include "engine/files/files.h"

AppConfig::AppConfig(std::string_view file) {
  const auto text = engine::files().read(file);
  const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
  Json::Value root;
  if (text && reader->parse(text->data(), text->data() + text->size(), &root, nullptr) && root.isObject()) {
    // Numbers, booleans and null are kept as texts, too. Arrays and objects are skipped, since
    // asString() would throw on them.
    for (const auto& name : root.getMemberNames())
      if (root[name].isConvertibleTo(Json::stringValue)) texts_[name] = root[name].asString();
  } else {
    engine::logError("settings " + std::string(file) + ": missing or damaged");
  }
}

std::string AppConfig::get(std::string_view name) const {
  std::string variable = "GAME_";
  for (const char c : name) variable += static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
  if (const char* text = std::getenv(variable.c_str())) return text;
  const auto at = texts_.find(name);
  return at == texts_.end() ? std::string() : at->second;
}

static std::atomic<const AppConfig*> newest = nullptr;

void readAppConfig() {
  static auto* all = new std::deque<AppConfig>;  // old ones are kept, since other threads may still read them
  static std::mutex guard;
  const std::lock_guard lock(guard);
  // The first call adds an entry even without a file, so `newest` is set afterwards. A deque
  // doesn't move its elements when it grows at the end, so references handed out earlier stay
  // valid.
  if (!newest || engine::files().exists("config.json")) newest = &all->emplace_back("config.json");
}

const AppConfig& appConfig() {
  if (!newest) readAppConfig();
  return *newest;
}

std::string qzGetSK() { return appConfig().get("data_key"); }
