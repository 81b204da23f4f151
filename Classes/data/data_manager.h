#pragma once
#include <array>
#include <future>
#include <string_view>
#include <unordered_map>

#include "Classes/data/obj_data.h"
#include "Classes/lib/shared_manager.h"

class QZBuffData;
class QZBulletData;
class QZEnemySkillDescData;

/// The game's static data: the rows of all tables as records. After a purge, only records that are still referenced
/// stay.
///   if (const auto* pet = gameData().getData<QZPetData>(210)) ...
class QZDataManager : public Object, public SharedManager<QZDataManager> {
 public:
  bool init() { return true; }

  /// Loads all tables. If one is missing or damaged, it logs the error and returns false. By default, it also tells the
  /// player, and ends the game.
  enum class IfDamaged { endGame, stayQuiet };
  bool loadDataBases(IfDamaged next = IfDamaged::endGame);
  /// Starts to load the tables on other threads. `loadDataBases` then only loads what has changed since.
  void readAhead();
  /// `keeps`: a table whose file hasn't changed isn't loaded again. For tests, which load the tables a thousand times.
  /// Tests that change records must turn it off.
  static void keepLoadedTables(bool keeps);

  /// Returns null if there is no such record. If two have the same type and id, the first one counts.
  const QZObjData* getData(DATA_TYPE type, unsigned id) const;
  /// Returns the record as a T, or null if it belongs to another class.
  template <class T>
  const T* getData(unsigned id, DATA_TYPE type = T::TABLE) const {
    return dynamic_cast<const T*>(getData(type, id));
  }
  /// Finds a record by its id alone: getData<QZItemData>(id) only finds plain items, findData<QZItemData>(id) all
  /// kinds.
  template <class T>
  const T* findData(unsigned id) const {
    const auto at = byId_.find(id);
    return at == byId_.end() ? nullptr : dynamic_cast<const T*>(at->second);
  }
  /// Returns the type of the first record with this id, or NO_DATA. Loot only counts if there is no other record.
  DATA_TYPE queryTypeById(unsigned id) const;
  /// Returns the records in the order of loading.
  const std::vector<Ref<const QZObjData>>& queryDataListByType(DATA_TYPE type) const;

  // The next two return a built-in record for some ids that the tables don't have.
  const QZBulletData* getBulletDataByID(unsigned id) const;
  const QZBuffData* getBuffDataByID(unsigned id) const;
  /// The id is that of the skill, times 10, plus a variant. If a variant is missing, variant 1 is returned.
  const QZEnemySkillDescData* getEnemySkillDescDataByID(unsigned id) const;

  /// Returns false if another class belongs to the record's type, since no code could use it.
  bool addNewData(Ref<const QZObjData> data);

  /// Returns the content of any file, which is cached afterwards. Empty if it can't be read.
  const std::string& getDataFromFile(std::string_view path, bool fromCache);
  const std::string& saveDataToCache(std::string_view path, std::string bytes);

 private:
  struct Table {
    std::vector<Ref<const QZObjData>> records;
    std::unordered_map<QZCookedNum<unsigned>, const QZObjData*> byId;
  };
  const Table& tableOf(DATA_TYPE type) const;

  std::array<Table, DATA_TYPE_COUNT> tables_;
  std::unordered_map<QZCookedNum<unsigned>, const QZObjData*> byId_;  // records of all tables
  std::map<std::string, std::string, std::less<>> files_;
  std::future<void> ahead_;
};
inline QZDataManager& gameData() { return *QZDataManager::sharedManager(); }
