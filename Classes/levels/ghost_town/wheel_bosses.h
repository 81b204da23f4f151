#pragma once
#include <utility>
#include <vector>

#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/cooked_num.h"

/// A boss in a wheel fight: an enemy, or a copy of another player's hero.
struct QZLevelWheelFightingBossInfo {
  int getGameObjID() const;
  int getGameObjLevel() const;
  bool isCopy() const { return sent.isMember("roleid"); }
  void markIsDead() { remainHPInPercent = 0, isDead = true; }

  Json::Value sent;                          ///< the server's description of the boss
  QZCookedNum<float> remainHPInPercent = 1;  ///< as a share: 1 = full HP
  bool isDead = false;
};

/// All bosses by section, wave and gang, in the order in which they appear.
class QZLevelWheelFightingEmitInfo {
 public:
  using Boss = QZLevelWheelFightingBossInfo;

  /// Returns false if the server has sent no boss that this version knows.
  bool deserializeFromJsonValue(const Json::Value& sections);
  Json::Value serializedJsonValue() const;

  const Boss* find(GangPlace place) const;
  Boss* find(GangPlace place) { return const_cast<Boss*>(std::as_const(*this).find(place)); }
  /// Returns the next boss, and the number of bosses before it. If all are defeated, that is the last one.
  std::pair<const Boss*, int> next() const;

  // The first wave or gang that is left, and how many are left. -1: unknown
  int getLastEmittingEmitterIndex(int section) const;
  int getEmitterRemainCount(int section) const;
  int getLastEmittingGangIndex(int section, int emitter) const;
  int getGangRemainCount(int section, int emitter) const;

 private:
  using Wave = std::vector<Boss>;
  using Section = std::vector<Wave>;
  const Section* at(int section) const;
  const Wave* at(int section, int emitter) const;

  std::vector<Section> sections_;
};
