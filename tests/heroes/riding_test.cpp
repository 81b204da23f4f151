// The hero rides its artifact until it fights, and can fly with a strong one.
#include "Classes/account/player.h"
#include "Classes/heroes/body/hero_input.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "tests/world/heroic_fight.h"

namespace {

using Role = QZRoleObj;

// Each test begins with the hero on a level 3 artifact. The second that passes in the constructor
// gives it time to mount, so the first animation to expect is FLY.
struct RidingTest : HeroicFight {
  RidingTest() {
    mount(3);
    run(1);
  }
  void mount(int level) {
    hero->getRoleInfoDesc()->getArtifact().setArtifactLevel(level);
    EXPECT_TRUE(hero->getHero().setUseArtifact(true));
  }
  // Advances the world and then the input in steps of 1/30 second, so a held button acts in each
  // frame. Half a second is 15 steps.
  void runWith(HeroInput& input, float seconds) {
    for (int i = 0; i < static_cast<int>(std::lround(seconds * 30)); ++i) run(1.f / 30), input.update(1.f / 30);
  }
  int shown() const { return hero->getCurrentAnimationKey(); }
};

TEST_F(RidingTest, ArtifactCarriesTheHeroUntilItFights) {
  EXPECT_EQ(shown(), Role::FLY);
  hero->runWithoutDestination(Role::WALK_RIGHT);
  EXPECT_EQ(shown(), Role::FLY_RUN);
  hero->jump(Role::JUMP_UP);
  EXPECT_EQ(shown(), Role::JUMP) << "it doesn't fly yet";
  run(2);
  hero->stopPacing();
  EXPECT_EQ(shown(), Role::FLY);

  // Each case must end the ride and let it resume by itself, so every round starts and ends with
  // the hero riding.
  const struct {
    const char* what;
    std::function<void()> happens;
  } cases[] = {{"an attack of the hero", [&] { hero->attack(); }},
               {"an attack that hits the hero", [&] { hero->setState(Role::HURT); }},
               {"the hyper state", [&] { hero->increaseHyperEnergy(100), hero->enterHyperState(); }}};
  for (const auto& [what, happens] : cases) {
    SCOPED_TRACE(what);
    happens();
    EXPECT_FALSE(hero->getIsArtifactTakeEffect());
    EXPECT_FALSE(hero->getHero().setUseArtifact(false)) << "the player has to wait first";
    // The hero is still on foot after 4.5 seconds and rides again after 6.5, so the pause has to
    // end in between.
    run(4.5f);
    EXPECT_EQ(shown(), Role::REST);
    run(2);
    EXPECT_EQ(shown(), Role::FLY);
  }
  // Once the pause is over, the player may dismount, which works at once.
  EXPECT_TRUE(hero->getHero().setUseArtifact(false));
  EXPECT_EQ(shown(), Role::REST);
}

TEST_F(RidingTest, StrongArtifactFliesWhileTheJumpButtonIsHeld) {
  mount(6);
  run(1);
  HeroInput input;
  input.setRole(hero);
  input.press(JOYSTICK_JUMP);
  // No frame has passed since the press, so this is still the height of the ground.
  const float ground = hero->getPosition().y;
  runWith(input, 1);
  const float high = hero->getPosition().y;
  EXPECT_GT(high, ground + 30);
  EXPECT_EQ(shown(), Role::FLY_RUN);
  runWith(input, 1);
  EXPECT_GT(hero->getPosition().y, high + 30) << "a flying hero has no gravity";
  // The stick has to move the hero sideways while the jump button keeps it in the air.
  const float x = hero->getPosition().x;
  input.press(JOYSTICK_RUN_RIGHT);
  runWith(input, .5f);
  EXPECT_GT(hero->getPosition().x, x + 20);
  input.releaseAll();
  runWith(input, 3);
  EXPECT_EQ(hero->getPosition().y, ground);
  EXPECT_EQ(shown(), Role::FLY);

  input.press(JOYSTICK_JUMP);
  runWith(input, 1);
  // An attack ends the ride in the air too. The jump button is still held, but can't keep the hero
  // up any longer.
  hero->attack();
  runWith(input, 3);
  EXPECT_EQ(hero->getPosition().y, ground) << "who fights falls";
}

TEST_F(RidingTest, NoRidingWhereItIsForbidden) {
  hero->setRidingAllowed(false);
  // The hero leaves the map and enters it again, so that the ban holds for a fresh arrival. In the
  // fixture one second was enough to mount.
  hero->removeSpriteFromMap(false);
  field.setRole(hero, {300, 8});
  run(1);
  EXPECT_EQ(shown(), Role::REST);
}

}  // namespace
