#pragma once
#include "Classes/heroes/body/double.h"

class QZTang;

/// The shadow of hero 2. It walks on from where it was created, within the visible area, and takes part in three of the
/// hero's skills.
class QZTangShadow final : public HeroDouble {
 public:
  static constexpr int kRecord = 52;

  bool init(QZTang* caster);

 private:
  const HeroSkillSet& skillSet() const override;
  bool hasFeet() const override { return true; }
  Point getSprOffset_impl() const override { return {-10, 30}; }
  void arm(QZRoleBullet& bullet) const override;
  void scheduleNecessaryObjSelectors() override;
  void setState_impl() override;
  void updateGameState(float seconds) override;
  void positionLimiter(float seconds);
  bool isWayFree();
  void _skill_52130(int phase);
  void _skill_52140(int phase);
  void _skill_52210(int phase);
};
