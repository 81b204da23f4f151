/*
 * Loads the game's tables and answers lookups in them. Several threads read, decipher and parse
 * the files; then the calling thread alone enters the records in table order, which decides
 * between duplicates, and joins the levels to their places. Reading ahead does the first part
 * early and leaves its results in `kept`, which loadDataBases() takes up after waiting for it.
 * Lookups go by type and id or by id alone, and some fall back on built-in records. Other files
 * are read through a cache of their own.
 */
#include "Classes/data/data_manager.h"

#include <atomic>
#include <future>

#include "Classes/data/built_in_data.h"
#include "Classes/data/data_table.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/failure.h"
#include "engine/core/log.h"
#include "engine/files/files.h"

namespace {

constexpr int kThreads = 4;  // more threads would only wait for memory

std::string fileOf(const DataTable& table) { return std::string("database/") + table.name + ".sdb"; }

struct LoadedTable {
  // Stays false only if the file can't be read. A damaged file counts as found and has problems
  // instead.
  bool found = false;
  DataTable::Records records;
  Problems problems;
};

/// Runs on any thread: it uses no shared data.
LoadedTable parse(const DataTable& table, const std::string& key, const std::string& bytes) {
  LoadedTable loaded{.found = true};
  const auto text = qzDesDecrypt(key, bytes, DES_TEXT);
  const auto rows = text ? parseJson(*text) : std::nullopt;
  // `rows` is empty in both cases, so `text` tells them apart: without it, deciphering failed;
  // with it, the content is no JSON object.
  if (!rows || !rows->isObject())
    loaded.problems.push_back(text ? "is no table" : "is cut, or enciphered with another key");
  else
    table.loadRows(*rows, loaded.records, loaded.problems);
  return loaded;
}

/// The last loaded version of a table.
struct KeptTable {
  // Copying this copies references, so a kept table and the one handed out share their records.
  LoadedTable loaded;
  std::string key, bytes;
  uint64_t mask = 0;  // the mask for its obfuscated numbers
};
// Has one entry for each table, at the same index. The threads of a load need no lock, because an
// entry is only touched by the thread that took its index.
std::vector<KeptTable> kept;
bool keepsTables = false;

std::vector<LoadedTable> loadAll(std::span<const DataTable> tables, const std::string& key) {
  std::vector<LoadedTable> loaded(tables.size());
  // Must happen before the threads start, since growing the vector would move the entries under
  // them. Entries from an earlier load survive it.
  kept.resize(tables.size());
  const auto load = [&](size_t i) {
    auto bytes = files().read(fileOf(tables[i]));
    if (!bytes) return;
    KeptTable& last = kept[i];
    // A new mask alone forces a new parse, even if the file is the same, because the records hold
    // numbers made with the old one. The braces are evaluated from left to right, so parse() still
    // sees the bytes before they are moved away.
    if (last.mask != qzCookedNumMask || last.key != key || last.bytes != *bytes)
      last = {parse(tables[i], key, *bytes), key, std::move(*bytes), qzCookedNumMask};
    loaded[i] = last.loaded;
  };
  std::atomic<size_t> next = 0;
  const auto work = [&] {
    // `next++` is atomic, so no index is taken twice. A thread that gets small tables just takes
    // more of them.
    for (size_t i; (i = next++) < tables.size();) load(i);
  };
  std::vector<std::future<void>> helpers;
  // Counts from 1 because the calling thread is the fourth worker.
  for (int i = 1; i < kThreads; ++i) helpers.push_back(std::async(std::launch::async, work));
  work();
  // The helpers write into `loaded`, so it can't be returned before this.
  helpers.clear();  // waits until they have finished
  return loaded;
}

/// Adds each level to its place on the world map.
void join(const DataTable::Records& places, const DataTable::Records& levels) {
  std::unordered_map<unsigned, QZLevelData*> byId;
  for (const auto& record : places) {
    auto* place = static_cast<QZLevelData*>(record.get());
    place->sublevels.clear();  // a kept record may already have its levels
    // If two places share an id, the first one gets the levels, and it is also the one that
    // getData() finds.
    byId.emplace(place->id, place);
  }
  for (const auto& record : levels) {
    const auto* level = static_cast<const QZSubLevelData*>(record.get());
    // A level without a place is only logged; loading still succeeds.
    if (const auto at = byId.find(level->level_id); at != byId.end())
      at->second->sublevels.push_back(level);
    else
      logError("level " + std::to_string(level->id) + " belongs to no place: there is no " +
               std::to_string(level->level_id));
  }
}

}  // namespace

void QZDataManager::keepLoadedTables(bool keeps) { keepsTables = keeps; }

void QZDataManager::readAhead() {
  // The key is fetched here, on the caller's thread. The returned tables are dropped, since what
  // counts is that loadAll() fills `kept`.
  ahead_ = std::async(std::launch::async, [key = qzGetSK()] { loadAll(dataTables(), key); });
}

bool QZDataManager::loadDataBases(IfDamaged next) {
  const auto fail = [next](const std::string& tip) {
    if (next == IfDamaged::endGame) reportFailure(AfterFailure::gameEnded, tip);
    return false;
  };
  const auto tables = dataTables();
  // Both loads write to `kept`, so the first must have ended. get() also passes on an exception
  // from it and leaves `ahead_` invalid, so a second call doesn't wait again.
  if (ahead_.valid()) ahead_.get();
  // The files are read again in any case, but those with the same bytes, key and mask aren't
  // parsed again.
  auto loaded = loadAll(tables, qzGetSK());
  // This frees the file contents. The records live on, because `loaded` refers to them too.
  if (!keepsTables) kept.clear();
  for (size_t i = 0; i < tables.size(); ++i) {
    auto& [found, records, problems] = loaded[i];
    // A file that can't be read ends the loading at once. For a damaged one, the problems of that
    // table are logged first. Records entered until then stay in either case.
    if (!found) {
      logError(fileOf(tables[i]) + ": can't be read");
      return fail("无法载入数据文件,请联系客服QQ" + appConfig().get("service_contact"));
    }
    for (const auto& record : records)
      if (!addNewData(record)) problems.push_back("id " + std::to_string(record->id) + ": its \"type\" is another's");
    for (const auto& problem : problems) logError(fileOf(tables[i]) + ": " + problem + " (" + tables[i].loader + ")");
    if (!problems.empty()) return fail("数据文件已损坏, 请删除游戏并重装");
  }
  const auto recordsOf = [&](DATA_TYPE type) {
    // The index in `tables` is also the one in `loaded`. A table of the type must exist, or the
    // index would lie past the end.
    const auto table = std::find_if(tables.begin(), tables.end(), [&](const auto& one) { return one.type == type; });
    return loaded[static_cast<size_t>(table - tables.begin())].records;
  };
  join(recordsOf(LEVEL_DATA), recordsOf(SUBLEVEL_DATA));
  return true;
}

bool QZDataManager::addNewData(Ref<const QZObjData> data) {
  const auto fits = [&](const DataTable& table) { return table.type == data->type && table.isOfItsClass(*data); };
  if (data->type == NO_DATA) return true;  // no code could ask for it
  if (std::none_of(dataTables().begin(), dataTables().end(), fits)) return false;
  const QZObjData*& known = byId_[data->id];
  // Without a type, an id stands for its first record, but loot gives way: if loot and an item
  // share an id, the item is known by it, whichever came first.
  if (!known || (known->type == LOOT_DATA && data->type != LOOT_DATA)) known = data.get();
  Table& table = tables_[static_cast<size_t>(data->type)];
  // emplace() leaves an earlier record with this id in place. The later one is still appended
  // below, so it appears in the list of its type though getData() doesn't find it.
  table.byId.emplace(data->id, data.get());
  // This list owns the record, while both maps hold bare pointers. So nothing may be removed from
  // it as long as they point there.
  table.records.push_back(std::move(data));
  return true;
}

const QZObjData* QZDataManager::getData(DATA_TYPE type, unsigned id) const {
  const auto& byId = tableOf(type).byId;
  const auto at = byId.find(id);
  return at == byId.end() ? nullptr : at->second;
}

DATA_TYPE QZDataManager::queryTypeById(unsigned id) const {
  const auto at = byId_.find(id);
  return at == byId_.end() ? NO_DATA : at->second->type;
}

const std::vector<Ref<const QZObjData>>& QZDataManager::queryDataListByType(DATA_TYPE type) const {
  return tableOf(type).records;
}

const QZDataManager::Table& QZDataManager::tableOf(DATA_TYPE type) const {
  static const Table none;
  // A type outside the array gets an empty table, so lookups end in null or an empty list.
  return type >= 0 && type < DATA_TYPE_COUNT ? tables_[static_cast<size_t>(type)] : none;
}

const QZBulletData* QZDataManager::getBulletDataByID(unsigned id) const {
  const auto* bullet = getData<QZBulletData>(id);
  return bullet ? bullet : bulletDataByID(id);
}

const QZBuffData* QZDataManager::getBuffDataByID(unsigned id) const {
  const auto* buff = getData<QZBuffData>(id);
  return buff ? buff : buffDataByID(id);
}

const QZEnemySkillDescData* QZDataManager::getEnemySkillDescDataByID(unsigned id) const {
  const auto* skill = getData<QZEnemySkillDescData>(id);
  // The division drops the last digit: 3910304 becomes 3910300, and then 3910301. If that is
  // missing too, the result is null.
  return skill ? skill : getData<QZEnemySkillDescData>(id / 10 * 10 + 1);
}

const std::string& QZDataManager::getDataFromFile(std::string_view path, bool fromCache) {
  static const std::string none;
  // Without `fromCache` the file is read again, and its content replaces the cached one.
  if (const auto known = files_.find(path); fromCache && known != files_.end()) return known->second;
  auto bytes = files().read(path);
  // A failure isn't cached, so the next call tries again.
  return bytes ? saveDataToCache(path, std::move(*bytes)) : none;
}

const std::string& QZDataManager::saveDataToCache(std::string_view path, std::string bytes) {
  // The reference outlives later insertions, since a map doesn't move its entries. But saving
  // under the same path changes the text behind it.
  return files_.insert_or_assign(std::string(path), std::move(bytes)).first->second;
}
