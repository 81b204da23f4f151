#include "server/tables.h"

#include <map>
#include <mutex>

#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "engine/files/files.h"

namespace server {
namespace {

Json::Value readTable(const std::string& name) {
  const std::string packed = engine::files().read("database/" + name + ".sdb").value_or(std::string());
  const auto settings = parseJson(engine::files().read("config.json").value_or(std::string()));
  // A test may use another key than the one that the tables are encrypted with.
  for (const std::string& key : {getStringValueFromJson(settings ? (*settings)["data_key"] : Json::Value()), qzGetSK()})
    if (auto rows = parseJson(qzDesDecrypt(key, packed, DES_TEXT).value_or(std::string())); rows && rows->isObject())
      return *rows;
  return {};
}

/// Makes levels available by their own ids, too: the table lists them under their place.
Json::Value byId(Json::Value rows) {
  for (const std::string& place : rows.isObject() ? rows.getMemberNames() : std::vector<std::string>())
    for (const Json::Value& level : rows[place].isArray() ? Json::Value(rows[place]) : Json::Value())
      rows[level["id"].asString()] = level;
  return rows;
}

}  // namespace

const Json::Value& rowsOf(const std::string& table) {
  static std::mutex guard;  // the server for fights has a thread of its own
  static std::map<std::string, Json::Value> tables;
  const std::lock_guard lock(guard);
  Json::Value& rows = tables[table];
  if (rows.isNull()) rows = byId(readTable(table));
  return rows;
}

const Json::Value& rowOf(const std::string& table, int id) { return rowsOf(table)[std::to_string(id)]; }

}  // namespace server
