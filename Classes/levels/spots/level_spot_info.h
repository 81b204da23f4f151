#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "Classes/account/data_version.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/cooked_num.h"
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "Classes/net/serializable.h"
#include "engine/core/geometry.h"

class QZGameObj;
class QZItem;

/// A checkpoint: the state in which the player has left a level, with the remaining enemies, living bosses and their
/// drops. A resumed level continues from here. Each kind of level that has checkpoints registers a `SpotKind` in the
/// file of its own spot info.
///
/// The `handle…` functions are called for events in the fight, and return whether the change must be saved.
class QZLevelSpotInfo : public Object, public QZSerializableJson {
 public:
  using Items = std::vector<Ref<QZItem>>;

  /// Creates an empty checkpoint for the level. Returns null for levels without checkpoints.
  static QZLevelSpotInfo* create(int subLevelId);
  using QZSerializableJson::init;
  virtual bool init(int subLevelId);
  /// Sets the state at the beginning of the level. Returns false if there is no such level, or if only the server knows
  /// its enemies.
  virtual bool initLevelSpotInfo() = 0;
  /// For levels with floors: the floor on which a new run begins. Call this before `initLevelSpotInfo`.
  virtual void beginAt(int /*floor*/) {}
  /// Called when the level is entered, with the requested floor and the server's id of the run.
  virtual void levelEntered(int /*floor*/, int /*progressId*/) {}

  int getSubLevelID() const { return subLevel_; }
  // The versions that the checkpoint was created with
  const DATA_VERSION& getSpotAppVersion() const { return app_; }
  const DATA_VERSION& getSpotDataPkgVersion() const { return data_; }
  const DATA_VERSION& getSpotResourcePkgVersion() const { return resources_; }

  // --- Creating the level
  /// The hero's start. Missing values are those of the level's table row, and full HP.
  struct Start {
    size_t section = 0;
    std::optional<Point> place;
    std::optional<float> hp, mp;
  };
  virtual Start getStart() const { return {}; }
  /// Objects that replace those in the level's table row.
  struct Landscape {
    struct Plate {
      int id = 0;
      Point place;
      int effect = 0;  ///< number of the effect (battle/special/plate_effects.h)
    };
    std::vector<int> pieces;  ///< from left to right
    std::vector<Plate> plates;
    std::map<int, int> guards;  ///< by group of barriers: the guard or mechanism that opens them
  };
  virtual const Landscape* getLandscape() const { return nullptr; }
  /// Sets the enemies of a gang. Returns false to use the level's table row.
  virtual bool getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const = 0;
  // The first wave or gang that is left, and how many there are; -1: as in the table row
  virtual int getLastEmittingEmitterIndex(int /*section*/) const { return 0; }
  virtual int getEmitterRemainCount(int /*section*/) const { return -1; }
  virtual int getLastEmittingGangIndex(int /*section*/, int /*emitter*/) const { return 0; }
  virtual int getGangRemainCount(int /*section*/, int /*emitter*/) const { return -1; }

  // --- During the fight
  /// Returns what an enemy drops, or nullopt if its own table row decides. With `clear`, it can be dropped only once.
  virtual std::optional<Items> getEnemyDrops(const QZGameObj* enemy, bool clear) = 0;
  /// Returns what an enemy drops each time it has lost a certain amount of HP, or nullopt if its own table row decides.
  virtual std::optional<Items> getHurtDrops(const QZGameObj* enemy) { return getEnemyDrops(enemy, true); }
  /// Returns how much spirit an enemy drops if its record doesn't apply here.
  virtual std::optional<unsigned> getSpirit(const QZGameObj*) const { return std::nullopt; }
  virtual unsigned getRound() const { return 1; }  ///< number of the fight, shown before a boss
  virtual bool handleRoleStartingFightInSection(int /*section*/) { return false; }
  virtual bool handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) = 0;
  virtual bool handleGameObjIsDead(const QZGameObj*, GangPlace) { return false; }
  virtual bool handleBossHPChanged(const QZGameObj*, GangPlace) { return false; }
  virtual bool handleFightingRoleHPChanged(const QZGameObj*) { return false; }
  virtual bool handleFightingRoleMPChanged(const QZGameObj*) { return false; }
  virtual bool handlePlayerAbortAndLeaveLevel() { return false; }
  /// The hero has died, and the player hasn't decided about a revival yet. Kept when the app is closed.
  QZ_PROPERTY(QZCookedNum<bool>, getHasFallen, setHasFallen);
  /// Uses a free revival, here or behind one of the level's doors. Returns how many are left, or nullopt if there was
  /// none.
  virtual std::optional<int> takeFreeRevival() { return std::nullopt; }
  virtual void updateWhenGameWin() {}
  virtual void updateTriggerPos(Point) {}
  /// Returns additional data for the report of the level's end.
  virtual Json::Value getReport() const { return Json::objectValue; }
  /// Returns how far the player has come, as text, such as the tower's floor; empty for levels that don't show it.
  virtual std::string getRecord() const { return {}; }
  /// Returns the checkpoint of a level that is entered through a door of this one; null: it has none.
  virtual QZLevelSpotInfo* inside(int /*level*/) const { return nullptr; }
  /// Returns the level behind a door in which the player continues; 0: this level itself.
  virtual int getLevelInside() const { return 0; }

  // --- Objects that were taken or opened, by number
  bool isThingGone(int thing) const { return gone_.contains(thing); }
  void markThingGone(int thing) { gone_.insert(thing); }
  /// seconds fought so far; time limits continue from here
  QZ_PROPERTY(QZCookedNum<float>, getSecondsFought, setSecondsFought);

  // --- Server format
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  QZCookedNum<int> subLevel_;
  DATA_VERSION app_, data_, resources_;
  std::set<int> gone_;
};
