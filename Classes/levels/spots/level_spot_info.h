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

/// A checkpoint, where the player has left off in a level: who is still to come, which bosses live and what they will
/// leave. A level that was left in the middle goes on from here. Each kind of level that can do so has a
/// `SpotKind`, which stands in its own spot's file.
///
/// The `handle…` operations are told what happens in the fight, and answer whether that was worth saving.
class QZLevelSpotInfo : public Object, public QZSerializableJson {
 public:
  using Items = std::vector<Ref<QZItem>>;

  /// One for that level, still without enemies. Null for levels that always begin anew.
  static QZLevelSpotInfo* create(int subLevelId);
  using QZSerializableJson::init;
  virtual bool init(int subLevelId);
  /// As when the level has just begun. False when there is no such level.
  virtual bool initLevelSpotInfo() = 0;
  /// For levels of several floors: where a new run begins. Before `initLevelSpotInfo`.
  virtual void beginAt(int /*floor*/) {}
  /// He goes in now. What he has asked for, and what the server has called it.
  virtual void levelEntered(int /*floor*/, int /*progressId*/) {}

  int getSubLevelID() const { return subLevel_; }
  // Of what it was made with
  const DATA_VERSION& getSpotAppVersion() const { return app_; }
  const DATA_VERSION& getSpotDataPkgVersion() const { return data_; }
  const DATA_VERSION& getSpotResourcePkgVersion() const { return resources_; }

  // --- While the level is built
  /// Where the hero comes in. What isn't set is as the level's data says, or full.
  struct Start {
    size_t section = 0;
    std::optional<Point> place;
    std::optional<float> hp, mp;
  };
  virtual Start getStart() const { return {}; }
  /// What stands there in place of what the level's data says.
  struct Landscape {
    struct Plate {
      int id = 0;
      Point place;
      int effect = 0;  ///< what it does: battle/special/plate_effects.h
    };
    std::vector<int> pieces;  ///< from left to right
    std::vector<Plate> plates;
    std::map<int, int> guards;  ///< by the barriers' group: who or what opens them
  };
  virtual const Landscape* getLandscape() const { return nullptr; }
  /// False when it doesn't know better than the level's data.
  virtual bool getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const = 0;
  // The first that is still to come, and how many there are; -1 = as many as the data says
  virtual int getLastEmittingEmitterIndex(int /*section*/) const { return 0; }
  virtual int getEmitterRemainCount(int /*section*/) const { return -1; }
  virtual int getLastEmittingGangIndex(int /*section*/, int /*emitter*/) const { return 0; }
  virtual int getGangRemainCount(int /*section*/, int /*emitter*/) const { return -1; }

  // --- In the fight
  /// Nothing when the level doesn't say what this one leaves. `clear`: it can be had only once.
  virtual std::optional<Items> getEnemyDrops(const QZGameObj* enemy, bool clear) = 0;
  /// The same for each time that so much damage was done to it.
  virtual std::optional<Items> getHurtDrops(const QZGameObj* enemy) { return getEnemyDrops(enemy, true); }
  /// How much spirit it leaves, when its record doesn't count here.
  virtual std::optional<unsigned> getSpirit(const QZGameObj*) const { return std::nullopt; }
  virtual unsigned getRound() const { return 1; }  ///< of the fight, as the cut-in before a boss says
  virtual bool handleRoleStartingFightInSection(int /*section*/) { return false; }
  virtual bool handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) = 0;
  virtual bool handleGameObjIsDead(const QZGameObj*, GangPlace) { return false; }
  virtual bool handleBossHPChanged(const QZGameObj*, GangPlace) { return false; }
  virtual bool handleFightingRoleHPChanged(const QZGameObj*) { return false; }
  virtual bool handleFightingRoleMPChanged(const QZGameObj*) { return false; }
  virtual bool handlePlayerAbortAndLeaveLevel() { return false; }
  /// He has fallen, and has yet to pay or to give up: ending the game doesn't spare him that.
  QZ_PROPERTY(QZCookedNum<bool>, getHasFallen, setHasFallen);
  /// He has fallen, there or behind one of its doors. How many more he has then; nothing: he had none left.
  virtual std::optional<int> takeFreeRevival() { return std::nullopt; }
  virtual void updateWhenGameWin() {}
  virtual void updateTriggerPos(Point) {}
  /// What the report of the level's end says beside the usual.
  virtual Json::Value getReport() const { return Json::objectValue; }
  /// How far he has come, in words. Empty where that doesn't count.
  virtual std::string getRecord() const { return {}; }
  /// The spot of a level that he enters and leaves by a door of this one. Null: that one keeps nothing.
  virtual QZLevelSpotInfo* inside(int /*level*/) const { return nullptr; }
  /// Behind such a door he goes on. 0: in this level itself.
  virtual int getLevelInside() const { return 0; }

  // --- Whoever comes back finds as he has left it what lies and stands about, by its number among the level's things
  bool isThingGone(int thing) const { return gone_.contains(thing); }
  void markThingGone(int thing) { gone_.insert(thing); }
  QZ_PROPERTY(QZCookedNum<float>, getSecondsFought, setSecondsFought);  ///< a clock goes on, too

  // --- As the server keeps it
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  QZCookedNum<int> subLevel_;
  DATA_VERSION app_, data_, resources_;
  std::set<int> gone_;
};
