#pragma once
#include <utility>
#include <vector>

#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/cooked_num.h"

/// One of those who wait in a wheel fight: an enemy, or the copy of another player's hero.
struct QZLevelWheelFightingBossInfo {
  int getGameObjID() const;
  int getGameObjLevel() const;
  bool isCopy() const { return sent.isMember("roleid"); }
  void markIsDead() { remainHPInPercent = 0, isDead = true; }

  Json::Value sent;  ///< as the server describes him
  QZCookedNum<float> remainHPInPercent = 1;
  bool isDead = false;
};

/// All of them, by section, wave and gang, in the order in which they come.
class QZLevelWheelFightingEmitInfo {
 public:
  using Boss = QZLevelWheelFightingBossInfo;

  /// False: the server has sent nobody whom the game has.
  bool deserializeFromJsonValue(const Json::Value& sections);
  Json::Value serializedJsonValue() const;

  const Boss* find(GangPlace place) const;
  Boss* find(GangPlace place) { return const_cast<Boss*>(std::as_const(*this).find(place)); }
  /// Who comes next, and how many have come before him. When all are beaten: the last one.
  std::pair<const Boss*, int> next() const;

  // What is still to come, from where on; -1 = nobody knows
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
