/*
 * Lets a test write a skill as a list of steps and watch a pet cast it at an enemy 50 points away.
 * The fixture first enters two rows of bullets, a blow that stands still and an arrow that flies.
 * Each `cast` then replaces the pet, so the cases of a test don't inherit its state, while the
 * enemy stays the same; `step` and `bullets` show how far the skill is and what it has fired.
 */
#pragma once
#include "Classes/data/data_manager.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/fighters/skilled_obj.h"
#include "tests/world/heroic_fight.h"

using namespace rows;
// The rows of the two bullets follow this number: 210011 is the blow and 210012 the arrow.
inline constexpr unsigned kSkill = 210010;

/// A test fighter with its own states and poses. Its bullets have a critical rate.
class TamePet final : public QZSkilledObj {
 public:
  // The family's six common poses take the keys 0 to 5, so the poses of skills begin at 6.
  static constexpr int kCasting = 6;
  TamePet() : QZSkilledObj(kFamily) {}
  using QZSkilledObj::arm, QZSkilledObj::foesToSeek, QZSkilledObj::foes, QZSkilledObj::friends, QZSkilledObj::give,
      QZSkilledObj::hideAway, QZSkilledObj::slay, QZSkilledObj::comeBack, QZSkilledObj::companion, QZSkilledObj::goTo,
      QZSkilledObj::endSkill, QZSkilledObj::getDestinationOfTarget_impl;
  std::vector<unsigned> heard;

 private:
  // Notes the sounds that are asked for by number, and plays none.
  void playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) override {
    if (type == SFX_BY_ID) heard.push_back(sound);
  }
  static const Family kFamily;
  std::string sheetOf(const std::string&) const override { return {}; }
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
  void strengthen(QZEnemyBullet& bullet) const override { bullet.setCriticalRate(.25f); }
};
inline const QZSkilledObj::Family TamePet::kFamily{
    .casting = kCasting,
    .approaching = 8,
    .poses = {{"rest"}, {"walk"}, {"hurt"}, {"jump", false}, {"fall"}, {"die", false}}};

/// A pet on the player's side, in front of an enemy that it fights.
struct StepFight : HeroicFight {
  StepFight() {
    enter<QZBulletData>(kSkill + 1, kBlow);
    enter<QZBulletData>(kSkill + 2, kArrow);
    prey = foe({400, 8});
    prey->setHP(1000);
  }
  ~StepFight() override {
    if (pet) pet->cleanup();
  }
  static constexpr const char* kBlow =
      R"({"bulletType": [6, 8, 11], "effectValue": 1, "aniInterval": 0.1, "boudingCount": 5,
      "boudings": [[-60, -30, 60, 40]], "maxHurtCount": 1, "aniRepeatTimes": 1, "scale_x": 1, "scale_y": 1})";
  static constexpr const char* kArrow =
      R"({"bulletType": [6, 8], "effectValue": 1, "boudingCount": 1, "aniRepeatTimes": -1,
      "boudings": [[-5, -5, 10, 10]], "movingVec": [-5, 0], "movingDuration": 1, "maxHurtCount": 1, "scale_x": 1, "scale_y": 1})";

  // The returned pet is valid until the next call, which cleans it up. Bullets of the previous
  // skill vanish first, so they can't hit during the new one.
  TamePet& cast(std::vector<Step> steps, int guard = NONE) {
    for (const auto& one : bullets()) one->vanish();
    if (pet) pet->cleanup();
    kind.skills = {{.id = kSkill, .cd = 100, .guard = guard, .steps = std::move(steps)}};
    const auto data = record<QZEnemyData>(R"({"base_hp": 100, "base_str": 20, "gravity_effect": -0.6, "pace_len": 2})");
    pet = fresh<TamePet>();
    pet->setKind(kind);
    EXPECT_TRUE(pet->init(data, field.getFightScheduler(), field.getFightActionManager()));
    pet->setGroupIndex(1);
    pet->setGroupIndexOfTarget(2);
    pet->setCollisionDelegate(&field);
    pet->setDelegate(&field);
    pet->addSpriteToMap(field.getCurGameLayer(), {350, 8});
    pet->awake();
    pet->setOrientation(1);
    pet->setTargetOfHatred(prey);
    run(.1f);
    pet->castSkill(kSkill, 0);
    return *pet;
  }
  std::vector<Ref<QZEnemyBullet>> bullets() {
    std::vector<Ref<QZEnemyBullet>> all;
    // Bullets fired since the last frame may still wait to enter the pool. This lets a test see
    // them right after the cast.
    field.getCurElementPoolCluster().applyChanges();
    for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS))
      all.emplace_back(static_cast<QZEnemyBullet*>(one.get()));
    return all;
  }
  unsigned short step() const { return pet->getCurrSkillPhase(); }

  // `cast` replaces just the skills, so poses that a test sets here remain for its later casts.
  FighterKind kind;
  Ref<TamePet> pet;
  Ref<Boxer> prey;
};
