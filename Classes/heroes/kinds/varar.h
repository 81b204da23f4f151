#pragma once
#include "Classes/heroes/body/role_obj.h"

/// Hero 4: fights with a spade, or with a sabre and throwing knives, which have different attacks and skills. It marks
/// enemies, and can create a voodoo doll.
class QZVarar : public QZRoleObj {
 public:
  unsigned formOf(unsigned skill) const override;
  bool isSkillStillTakingEffect(unsigned skill, int phase = -1) const override;
  void heroChanged(News news) override;
  void collisionDurationEnd(QZRoleBullet* bullet) override;

 protected:
  const HeroSkillSet& skillSet() const override;
  QZMovableObj* createHelper() override;
  float getBulletDamageCoefByID(unsigned bullet) const override;
  void blow(unsigned skill) override;
  Point getSprOffset_impl() const override { return {-5, 34}; }
  void objectWillEnterMap() override;
  void objectWillExitMap() override;

 private:
  static constexpr int kSabre = 1;  // value of a weapon's "extra_info"

  void _skill_4100(int phase);
  void _skill_4110(int phase);
  void _skill_4120(int phase);
  void _skill_4130(int phase);
  void _skill_4200(int phase);
  void _skill_4210(int phase);
  void _skill_4220(int phase);
  void _skill_4230(int phase);
  void _skill_4240(int phase);
  // Skills with a sabre:
  void _skill_4300(int phase);
  void _skill_4400(int phase);
  void _skill_4410(int phase);
  void _skill_4420(int phase);
  void _skill_4440(int phase);

  void refreshWeaponType();
  void throwKnivesDown();
  /// Starts a bullet that the hero controls until it ends. There is one of each kind at a time.
  void sendOut(unsigned bullet);
  void endOld(unsigned id);
  void marked(Object* target);
  void burst(QZGameObj& target);

  int weaponType_ = 0;  // kSabre, or any other value for a spade
};
