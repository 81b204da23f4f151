#pragma once
#include <map>
#include <set>

#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "tests/world/heroic_fight.h"

/// A fight between an invincible hero and the enemies that a test adds.
struct Meeting : HeroicFight {
  Meeting() : HeroicFight(1, {800, 8}) { hero->setInvincibleEnabled(true, 1); }

  /// Adds an enemy. All its skills are on cooldown, so it only casts what the test says.
  Ref<QZEnemyObj> meet(unsigned kind, float x, bool isBoss = false) {
    const Ref<QZEnemyObj> one(
        QZEnemyFactory::sharedFactory()->createEnemy(kind, field.getFightScheduler(), field.getFightActionManager()));
    field.placeEnemy(one, {x, 8}, isBoss);
    one->setOrientation(x < 800 ? 1 : 0);
    for (const FighterSkill& skill : one->kind().skills) one->setSkillCD(skill.id, 1000);
    return one;
  }

  /// Runs the fight, and notes each bullet when it appears.
  void watch(float seconds) {
    for (float time = 0; time < seconds; time += 1.f / 30) {
      run(1.f / 30);
      for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS))
        if (std::find(seen_.begin(), seen_.end(), one) == seen_.end()) seen_.emplace_back(one), note(*one);
    }
  }
  void note(const QZObject& one) {
    const auto& bullet = dynamic_cast<const QZBulletObj&>(one);
    numbers.push_back(bullet.getData()->id);
    strengths[numbers.back()] = bullet.getDamageCoefficient();
    places[numbers.back()].insert(std::lround(bullet.getPosition().x));
  }
  long times(unsigned bullet) const { return std::count(numbers.begin(), numbers.end(), bullet); }

  std::vector<unsigned> numbers;
  std::map<unsigned, float> strengths;
  std::map<unsigned, std::set<long>> places;

 private:
  std::vector<Ref<QZObject>> seen_;
};
