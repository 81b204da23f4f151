#include "Classes/account/local_save.h"

#include <cstdio>

#include "Classes/lib/app_config.h"
#include "Classes/lib/cipher.h"
#include "Classes/lib/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"

using namespace engine;

namespace {

std::string path() { return files().getWritablePath() + "savedata.dat"; }

}  // namespace

bool LocalSave::load() {
  clear();
  const auto bytes = files().read(path());
  if (!bytes) return false;
  auto slots = parseJson(qzDesDecrypt(qzGetSK(), *bytes, DES_TEXT).value_or(std::string()));
  if (!slots || !slots->isObject()) {
    logError(path() + " is damaged; it stays beside the new one, as .damaged");
    std::rename(path().c_str(), (path() + ".damaged").c_str());
    return false;
  }
  written_ = slots_ = std::move(*slots);
  return true;
}

void LocalSave::write() {
  if (slots_ == written_) return;
  const auto bytes = qzDesEncrypt(qzGetSK(), jsonText(slots_), DES_TEXT);
  if (!bytes) return logError(path() + " can't be written without a data key");
  if (Files::write(path(), *bytes)) written_ = slots_;
}

const Json::Value& LocalSave::get(std::string_view slot) const {
  const Json::Value* value = slots_.find(slot.data(), slot.data() + slot.size());
  return value ? *value : Json::Value::nullSingleton();
}

void LocalSave::set(std::string_view slot, Json::Value value) {
  if (value.isNull())
    slots_.removeMember(slot.data(), slot.data() + slot.size(), nullptr);
  else
    slots_[std::string(slot)] = std::move(value);
}
