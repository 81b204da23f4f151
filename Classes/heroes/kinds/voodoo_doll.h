#pragma once
#include "Classes/world/objects/game_obj.h"

class QZRoleObj;

/// A voodoo doll: whoever strikes it hurts the one whom it stands for. It runs after him, and ends with him.
class QZVoodooDoll final : public QZGameObj {
 public:
  static constexpr unsigned kRecord = 53;

  bool init(QZRoleObj* caster);
  /// At its caster's feet, among the target's people.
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
  float destinationRefreshTime_ = 0;  // seconds since it looked where he is
};
