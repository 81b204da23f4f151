#include "Classes/account/local_save.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"

using namespace engine;

namespace {

std::string path() { return files().getWritablePath() + "savedata.dat"; }

/// What these slots must be, so that whoever asks for them can look inside.
constexpr struct {
  std::string_view slot;
  Json::ValueType type;
} kShapes[] = {{"account", Json::objectValue},
               {"unsent", Json::objectValue},
               {"cache", Json::objectValue},
               {"orders", Json::arrayValue}};

bool hasItsShape(std::string_view slot, const Json::Value& value) {
  return std::none_of(std::begin(kShapes), std::end(kShapes),
                      [&](const auto& shape) { return shape.slot == slot && shape.type != value.type(); });
}

}  // namespace

bool LocalSave::load() {
  if (std::exchange(loaded_, true)) return true;
  clear();
  const auto bytes = files().read(path());
  if (!bytes) return false;
  const auto slots = parseJson(qzDesDecrypt(qzGetSK(), *bytes, DES_TEXT).value_or(std::string()));
  if (!slots || !slots->isObject()) {
    logError(path() + " is damaged; it stays beside the new one, as .damaged");
    std::rename(path().c_str(), (path() + ".damaged").c_str());
    return false;
  }
  for (const auto& name : slots->getMemberNames())
    if (const Json::Value& value = (*slots)[name]; hasItsShape(name, value))
      set(name, value);
    else
      logError(path() + ": " + name + " is nothing that this game has written; it is dropped");
  changed_ = false;
  return true;
}

void LocalSave::clear() {
  slots_.clear();
  changed_ = true;
}

void LocalSave::write() {
  if (!changed_ && !failed_) return;
  changed_ = failed_ = false;
  std::string text;
  for (const auto& [name, slot] : slots_) text += (text.empty() ? "{" : ",") + jsonText(name) + ":" + slot.text;
  text += text.empty() ? "{}" : "}";
  // Each waits for the one before: the newest must be the last. Those that it has overtaken needn't reach the disk.
  writing_ = std::async(std::launch::async, [this, number = ++newest_, text = std::move(text), key = qzGetSK(),
                                             file = path(), before = std::move(writing_)] {
    if (before.valid()) before.wait();
    if (number != newest_) return;
    const auto bytes = qzDesEncrypt(key, text, DES_TEXT);
    if (!bytes) logError(file + " can't be written without a data key");
    if (!bytes || !Files::write(file, *bytes)) failed_ = true;
  });
}

void LocalSave::finish() {
  if (writing_.valid()) writing_.wait();
}

const Json::Value& LocalSave::get(std::string_view slot) const {
  const auto at = slots_.find(slot);
  return at == slots_.end() ? Json::Value::nullSingleton() : at->second.value;
}

void LocalSave::set(std::string_view slot, Json::Value value) {
  std::string text = value.isNull() ? "" : jsonText(value);
  auto at = slots_.find(slot);
  if (text == (at == slots_.end() ? "" : at->second.text)) return;
  changed_ = true;
  if (value.isNull())
    slots_.erase(at);
  else
    slots_.insert_or_assign(std::string(slot), Slot{std::move(value), std::move(text)});
}
