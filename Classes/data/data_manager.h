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

/// The game's static data: the rows of all tables as records. When it is purged they go, but for those that
/// somebody still holds.
///   if (const auto* pet = gameData().getData<QZPetData>(210)) ...
class QZDataManager : public Object, public SharedManager<QZDataManager> {
 public:
  bool init() { return true; }

  /// Reads all tables. When one is missing or damaged the log says what is wrong, the player is told, and
  /// the game ends: false.
  enum class IfDamaged { endGame, stayQuiet };
  bool loadDataBases(IfDamaged next = IfDamaged::endGame);
  /// Other threads read them now. Loading then only takes up what has changed since.
  void readAhead();
  /// On: a table whose file hasn't changed isn't read again, for tests, which load all of them a thousand times. Those
  /// that change records turn it off.
  static void keepLoadedTables(bool keeps);

  /// Null when there is none. Of two with the same type and id the first loaded counts.
  const QZObjData* getData(DATA_TYPE type, unsigned id) const;
  /// The same as what it is; null also when it is something else.
  template <class T>
  const T* getData(unsigned id, DATA_TYPE type = T::TABLE) const {
    return dynamic_cast<const T*>(getData(type, id));
  }
  /// By the id alone: getData<QZItemData>(id) knows plain items only, findData<QZItemData>(id) all kinds.
  template <class T>
  const T* findData(unsigned id) const {
    const auto at = byId_.find(id);
    return at == byId_.end() ? nullptr : dynamic_cast<const T*>(at->second);
  }
  /// Of several the first loaded counts, but loot only when there is nothing else. NO_DATA for an unknown id.
  DATA_TYPE queryTypeById(unsigned id) const;
  /// In the order of loading.
  const std::vector<Ref<const QZObjData>>& queryDataListByType(DATA_TYPE type) const;

  // Where the tables have none, these know a built-in one for some ids.
  const QZBulletData* getBulletDataByID(unsigned id) const;
  const QZBuffData* getBuffDataByID(unsigned id) const;
  /// The id is the skill's, times 10, and a variant; variant 1 serves for one that is missing.
  const QZEnemySkillDescData* getEnemySkillDescDataByID(unsigned id) const;

  /// False when the record's type belongs to another class: nobody could use it.
  bool addNewData(Ref<const QZObjData> data);

  /// The bytes of any file, which are then remembered; empty when it can't be read.
  const std::string& getDataFromFile(std::string_view path, bool fromCache);
  const std::string& saveDataToCache(std::string_view path, std::string bytes);

 private:
  struct Table {
    std::vector<Ref<const QZObjData>> records;
    std::unordered_map<QZCookedNum<unsigned>, const QZObjData*> byId;
  };
  const Table& tableOf(DATA_TYPE type) const;

  std::array<Table, DATA_TYPE_COUNT> tables_;
  std::unordered_map<QZCookedNum<unsigned>, const QZObjData*> byId_;  // of all tables
  std::map<std::string, std::string, std::less<>> files_;
  std::future<void> ahead_;
};
inline QZDataManager& gameData() { return *QZDataManager::sharedManager(); }
