#pragma once
#include "Classes/world/objects/game_obj.h"

class QZRoleObj;

/// A voodoo doll of an enemy. Hits on the doll hurt the enemy. It follows its target, and is removed with it.
class QZVoodooDoll final : public QZGameObj {
 public:
  static constexpr unsigned kRecord = 53;

  bool init(QZRoleObj* caster);
  /// Adds the doll at the caster's feet, on the target's side of the fight.
  void appear(QZGameObj& target);
  void cleanup() override;

  float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent = false) override;
  float takeDamage(int type, float value, bool critical, bool silent = false) override;
  bool addBuff(QZBuffObj*) override { return false; }

 private:
  void scheduleNecessaryObjSelectors() override;
  void updateGameState(float seconds) override;
  void objReachedDestinationInDirectionX() override { setState(IDLE); }
  void lifeEndsTimer(float);

  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;
  Point getSprOffset_impl() const override { return {0, 25}; }
  int zOrderForMapSpriteAdding() const override { return 600; }
  void addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE type) override;
  void addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) override;

  Weak<QZRoleObj> caster_;
  Weak<QZGameObj> target_;
  float destinationRefreshTime_ = 0;  // seconds since the last search for the target
};
