// Fights with a single enemy, which depend on the level and on the hero's path of karma.
#include <gtest/gtest.h>

#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/pets/pet_manager.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

/// A single enemy of this kind and the hero; neither acts yet.
class Meeting {
 public:
  Meeting(int level, int kind, int path = 0) {
    setenv("GAME_FOE", std::to_string(kind).c_str(), 1);
    setenv("GAME_KARMA", std::to_string(path).c_str(), 1);
    // The level takes its enemy and path from the environment, so both variables are set before it
    // starts.
    run_ = std::make_unique<LevelRun>(level, folder_.folder);
    constexpr float kTimeout = 30;
    // Walks to the right until an enemy appears, for at most 30 seconds.
    while (!foe_ && run_->getSeconds() < kTimeout) {
      run_->getGame().key("right", true);
      run_->goOn();
      for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
        run_->getFight().forEachFoe(pool, [&](QZGameObj& one) { foe_ = &one; });
    }
    run_->getGame().key("right", false);
    // Removed after the walk, so that they are still set when the enemy is created, and don't
    // reach the next level.
    for (const char* setting : {"GAME_FOE", "GAME_KARMA"}) unsetenv(setting);
    // A constructor can't report failure with ASSERT, and foe() would dereference null.
    if (!foe_) throw std::runtime_error("nobody comes");
  }
  QZRoleObj& hero() { return *run_->getFight().getCurRole(); }
  QZGameObj& foe() { return *foe_; }
  void wait(float seconds) { run_->wait(seconds); }

 private:
  // Declared first, so that it outlives the run that uses it.
  const Folder folder_;
  std::unique_ptr<LevelRun> run_;
  Ref<QZGameObj> foe_;
};

/// Returns the damage of a strong attack.
float strike(QZGameObj& attacker, QZGameObj& victim) {
  constexpr float kBlow = 2000;
  // Without this, a victim that is still invincible would take nothing and the comparison would be
  // meaningless.
  victim.disableInvincibleForcely();
  return victim.takeDamageFromAttacker(&attacker, QZGameObj::PHYSICAL, kBlow, false);
}

TEST(FoesInLevelsTest, KarmaPathsAffectDamage) {
  constexpr int kPalace = 700047, kGod = 478;
  // These start values let the first path pass with any damage; each later path must deal more and
  // suffer less than the one before.
  float dealt = 0, taken = INFINITY;
  // A hero without a path is the weakest, and the ethereal path is strong against gods.
  for (const int path : {QZKarmaManager::NONE, QZKarmaManager::FIRST, QZKarmaManager::ETHEREAL}) {
    Meeting in(kPalace, kGod, path);
    // Makes sure that the path has really reached the hero before damage is compared.
    ASSERT_EQ(in.hero().getTaoismType(), path);
    const float blow = strike(in.hero(), in.foe()), wound = strike(in.foe(), in.hero());
    EXPECT_GT(blow, dealt) << path;
    EXPECT_LT(wound, taken) << path;
    dealt = blow, taken = wound;
  }
}

TEST(FoesInLevelsTest, WoundedEnemyHasSuperArmorInTheDarkLevel) {
  constexpr int kWithoutLight = 700054, kElsewhere = 700055, kJudge = 444;
  for (const int level : {kWithoutLight, kElsewhere}) {
    Meeting in(level, kJudge);
    // Sets the enemy's HP to a part of the maximum and gives it .2 seconds to react.
    const auto armouredAt = [&](float part) {
      in.foe().setHP(part * in.foe().getSumHPBase());
      in.wait(.2f);
      return in.foe().getSuperArmorEnabled();
    };
    EXPECT_FALSE(armouredAt(.6f));
    // At 60 % neither level gives armour and at 40 % just the dark one does, so the limit lies
    // between the two.
    EXPECT_EQ(armouredAt(.4f), level == kWithoutLight);
  }
}

TEST(FoesInLevelsTest, PetCanBeSelectedForTheFirstLevel) {
  constexpr int kFirst = 700001, kFrog = 234;
  setenv("GAME_PET", std::to_string(kFrog).c_str(), 1);
  const Folder folder;
  const LevelRun run(kFirst, folder.folder);
  // The pet was chosen while the level started, so the variable is no longer needed.
  unsetenv("GAME_PET");
  ASSERT_TRUE(pets().getOnFightPet());
  EXPECT_EQ(pets().getOnFightPet()->getData().id, kFrog);
}

}  // namespace
