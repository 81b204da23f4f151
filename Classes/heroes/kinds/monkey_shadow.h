#pragma once
#include "Classes/heroes/body/double.h"

/// A shadow of hero 1. It stands still, and takes part in two of the hero's skills.
class QZMonkeyShadow final : public HeroDouble {
 public:
  static constexpr int kRecord = 51;

  bool init(QZRoleObj* caster);

 private:
  const HeroSkillSet& skillSet() const override;
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;
  void setState_impl() override;
  Point getSprOffset_impl() const override { return {0, 35}; }
  void _skill_51110(int phase);
  void _skill_51220(int phase);
};
