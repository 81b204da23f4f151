// A pet in a real level: it may evolve there, be defeated, and return.
#include <gtest/gtest.h>

#include "Classes/account/player.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/pet_manager.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

// Plays a real level with the player's first pet in it. The pet's data, `pet()`, stays the same
// object while its figure on the map, `body()`, is replaced when it evolves or returns after a
// defeat. The tests therefore keep the old figure in a `Ref` and ask for `body()` again after each
// wait.
struct PetInLevelTest : testing::Test {
  QZPetObject* body() { return dynamic_cast<QZPetObject*>(run.getFight().getCurPet()); }
  Pet& pet() { return *pets().getPets().front(); }

  const Folder folder;
  LevelRun run{700001, folder.folder};
};

TEST_F(PetInLevelTest, EvolvesOnTheMap) {
  run.wait(2);
  // The reference keeps the old figure alive, so the new one can't get the same address and the
  // comparison below is reliable.
  const Ref<QZPetObject> before(body());
  ASSERT_EQ(before->getPetData().id, 210u);
  const Point place = before->getPosition();
  std::string read;
  // Collects the name of each file read during the evolution. The watcher refers to the local
  // `read`, so it has to be removed before the test ends.
  files().setWatcher([&](std::string_view file) { (read += file) += ' '; });
  pet().setLevel(16);
  run.wait(.1f);
  files().setWatcher(nullptr);
  ASSERT_NE(body(), before);
  EXPECT_EQ(body()->getPetData().id, 211u);
  EXPECT_EQ(&body()->getPet(), &pet());
  EXPECT_LT(body()->getPosition().distance(place), 20);
  EXPECT_EQ(read, "") << "its looks were there";
}

TEST_F(PetInLevelTest, PetAtItsHighestLevelLeavesAllExperienceToTheHero) {
  constexpr unsigned kEnemy = 301;
  // Places an enemy, defeats it with one hit and returns the experience that the hero gained from
  // it.
  const auto gain = [&] {
    QZGameScene& fight = run.getFight();
    const Ref<QZGameObj> enemy(
        QZEnemyFactory::sharedFactory()->createEnemy(kEnemy, fight.getFightScheduler(), fight.getFightActionManager()));
    fight.placeEnemy(enemy, {300, 60});
    run.wait(.1f);
    const unsigned before = player().getHero()->getEXP();
    enemy->takeDamage(QZGameObj::UNREDUCED, 1e6, false);
    return player().getHero()->getEXP() - before;
  };
  run.wait(1);
  const unsigned shared = gain();
  EXPECT_GT(shared, 0u);
  pet().setLevel(Pet::MAX_LEVEL);
  run.wait(.5f);
  // The pet must still be fighting, or the larger gain could come from its absence instead of its
  // level.
  ASSERT_TRUE(QZGameObj::isFightable(body()));
  EXPECT_GE(gain(), 2 * shared);
}

/// Cures the pet as a pill does.
TEST_F(PetInLevelTest, DefeatedPetReturnsWhenItIsCured) {
  const int life = pet().getLifeTime();
  // Each round costs the pet one life, hence the two fewer at the end.
  for (const float after : {.5f, 3.f}) {  // while it is falling, and after it has disappeared
    run.wait(1);
    const Ref<QZPetObject> fallen(body());
    fallen->takeDamageFromAttacker(nullptr, QZGameObj::UNREDUCED, 1e6f, false, true);
    run.wait(after);
    EXPECT_EQ(pet().getTameState(), Pet::BADLY_HURT);
    pets().cureHurt(&pet());
    // The cure only makes the pet fit to fight; it must be sent out again to get a new figure.
    EXPECT_TRUE(pets().setOnFightPet(&pet()));
    run.wait(.2f);
    ASSERT_NE(body(), fallen) << after;
    EXPECT_TRUE(QZGameObj::isFightable(body()));
    EXPECT_EQ(body()->getHP(), body()->getSumHPBase());
    EXPECT_LT(std::abs(body()->getPosition().x - run.getFight().getCurRole()->getPosition().x), 60);
  }
  EXPECT_EQ(pet().getLifeTime(), life - 2);
}

}  // namespace
