#pragma once
#include "Classes/heroes/body/double.h"

/// A copy of the monkey. It stands there, and joins in two of his skills.
class QZMonkeyShadow final : public HeroDouble {
 public:
  bool init(QZRoleObj* caster);

 private:
  const HeroSkillSet& skillSet() const override;
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;
  void setState_impl() override;
  Point getSprOffset_impl() const override { return {0, 35}; }
  void _skill_51110(int phase);
  void _skill_51220(int phase);
};
