/*
 * Turns a file's text into a JSON value, without telling which step failed.
 */
#include "Classes/app/debug/debug_manager.h"

#include "Classes/lib/json.h"
#include "engine/files/files.h"

Json::Value QZDebugManager::getJsonValueFromExternalFile(std::string_view path) {
  const auto text = files().read(path);
  return text ? parseJson(*text).value_or(Json::Value()) : Json::Value();
}
