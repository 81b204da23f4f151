#pragma once
#include "Classes/ai/thinker.h"
#include "tests/world/fight.h"

/// A fighter that uses a behaviour tree. It can always attack, cast skills and jump, and records what it does.
struct Duelist : QZGameObj, Thinker {
  void updateGameState(float seconds) override { think(*this, seconds); }
  void setTargetOfHatred(QZGameObj* one) override { rival = one; }
  QZGameObj* getTargetOfHatred() const override { return rival; }
  unsigned getCurrSkillID() const override { return skill; }

  bool normalAttackNaturally() override { return ++blows; }
  bool castSkillNaturally(int id) override { return skill = static_cast<unsigned>(id), true; }
  bool jumpNaturally(int orientation) override { return jumped = orientation, true; }

  static constexpr int kNever = -2;
  Weak<QZGameObj> rival;
  int blows = 0, jumped = kNever;
  unsigned skill = 0;
};

inline Ref<Duelist> duelist(BattleField& field, Point place, int side, float pace = 2) {
  const std::string row = R"({"base_hp": 100, "gravity_effect": -0.6, "pace_len": )" + std::to_string(pace) + "}";
  const auto data = Fight::record<QZEnemyData>(row.c_str(), 999999);  // a fighter without a picture
  const Ref<Duelist> one(make<Duelist>(data.get(), field.getFightScheduler(), field.getFightActionManager()));
  side == 1 ? field.placeFriend(one, place) : field.placeEnemy(one, place);
  return one;
}
