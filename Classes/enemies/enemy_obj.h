#pragma once
#include "Classes/world/fighters/skilled_obj.h"

class QZEnemyData;
class QZEnemySkillDescData;

/// The bonuses from buffs to an enemy's attributes.
struct EnemyPropPlus {
  QZCookedNum<float> hpPlus, strPlus, defPlus, magDefRatePlus;
};

/// An enemy. It has descriptions of its skills, drops loot, and may have a path of karma. It may leave a corpse, or a
/// soul that revives it. The special behaviour of each kind is in its row in kinds/.
class QZEnemyObj : public QZSkilledObj {
 public:
  enum ENEMY_STATE : int {
    ENEMY_STATE_IDLE = IDLE,
    ENEMY_STATE_WALK = MOVING,
    ENEMY_STATE_ROLE_SKILL = ATTACKING,
    ENEMY_STATE_HURT = HURT,
    ENEMY_STATE_DYING = DYING,
    ENEMY_STATE_DEAD = DEAD,
    ENEMY_STATE_APPROACH = 6,
    ENEMY_STATE_GHOST = 7,  ///< the enemy's soul floats above it, and may revive it
    ENEMY_STATE_SKILL = 8,
  };

  QZEnemyObj();
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;
  const QZEnemyData* getEnemyData() const;
  unsigned getResourceNumber() const override;
  bool canCastSkill(unsigned id) const override;
  Samples preloadSkillResource() override;

  bool isDead() const override { return QZGameObj::isDead() || getState() == ENEMY_STATE_GHOST; }
  bool hasGhost() const;  ///< the enemy will leave a soul
  void revive();
  /// Shows and plays a deflection for damage that has no effect.
  float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) override;
  void leaveLoot(Point place) override;  ///< drops nothing if its soul can be caught: catching gives the reward
  /// Returns whether another fighter has summoned this enemy. It then has the summoner's level and drops nothing, so
  /// that summoners can't be farmed.
  bool isSummoned() const { return summoned_; }

  EnemyPropPlus& getBuffPropPlus() { return buffPropPlus_; }
  QZCookedNum<float>* getBuffBonus(BONUS bonus) override {
    return bonus == DEF ? &buffPropPlus_.defPlus : bonus == MAG_DEF ? &buffPropPlus_.magDefRatePlus : nullptr;
  }
  float getSumHPBase() const override;
  float getSumStr() const override { return std::max(0.f, base_.str + buffPropPlus_.strPlus); }
  float getSumDef() const override;
  float getSumMagDefRate() const override;

 protected:
  /// Dies as if its target had killed it, so that it drops its loot.
  void selfDestruct();
  /// Summons another enemy. It is on the map and active when this returns. Returns null if there is no such enemy.
  QZEnemyObj* summon(unsigned id, Point place);

  float describedCD(unsigned skill) const override;
  float growth() const override;
  float factorByLevel(float factor) const override;
  std::string sheetOf(const std::string& part) const override;
  bool leavesSomething() const override;  ///< a corpse or a soul
  void die() override;

  bool newStateFilter_impl(int state) const override;
  bool currStateInterruptTest_impl(int state) const override;
  float getStateLasting_impl(int state) const override;
  void endOfStateLasting_impl(int state) override;
  void setState_impl() override;
  int zOrderForMapSpriteAdding() const override { return 200; }
  void playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) override;

 private:
  bool isBoss() const;
  const QZEnemySkillDescData* describe(unsigned skill) const;
  void readSkills();
  void pickTaoism();
  void leaveGhost();
  void setLevelLike(const QZGameObj& other, unsigned more = 0);

  std::vector<std::pair<unsigned, const QZEnemySkillDescData*>> descriptions_;  // the records are owned by the tables
  EnemyPropPlus buffPropPlus_;
  bool summoned_ = false;
};
