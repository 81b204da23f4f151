// Tests the settings of steps and bullets (step.h) with a pet.
#include "tests/world/step_fight.h"

namespace {

using StepTest = StepFight;

TEST_F(StepTest, StepLastsForItsTimeItsBulletOrItsDash) {
  const struct {
    const char* what;
    Step step;
    // The margins surround the expected end: a step of .5 s must still run at .4 s and be over at
    // .6 s. A missing bullet can't hold its step, which ends like an empty one.
    float before, after;  // the step still runs after `before` seconds, and is over after `after` seconds
  } cases[] = {
      {"a time", {.lasts = .5f}, .4f, .6f},
      {"a bullet", {.fires = {{.bullet = 2, .flies = true, .holds = true}}}, .8f, 1.3f},
      {"a bullet that doesn't exist", {.fires = {{.bullet = 9, .holds = true}}}, 0, .1f},
      {"a dash", {.dash = {30, 0}, .dashes = .5f}, .4f, .6f},
      {"nothing", {}, 0, .1f},
  };
  for (const auto& [what, first, before, after] : cases) {
    prey->setInvincibleEnabled(true, 1);
    // The long second step keeps the skill running, so the step number can be read as 1 instead of
    // being lost with the end of the skill.
    cast({first, {.lasts = 100}});
    run(before);
    EXPECT_EQ(step(), 0) << what;
    // Only the difference is run, since `before` has already passed.
    run(after - before);
    EXPECT_EQ(step(), 1) << what;
  }
  // No time passes between the cast and the check, so the first step has to be over within the
  // cast itself.
  cast({{.lasts = kAtOnce}, {.lasts = 100}});
  EXPECT_EQ(step(), 1);
}

TEST_F(StepTest, StepMovesTheFighterUntilItsEnd) {
  cast({{.lasts = .5f, .dash = {60, 0}, .dashes = .5f}, {.lasts = 1}});
  run(1);
  // The pet starts at 350 and dashes 60 points, so it arrives at 410.
  EXPECT_NEAR(pet->getPosition().x, 410, 3);
  EXPECT_FALSE(pet->hasDestination());

  cast({{.lasts = .4f, .dash = {0, 80}, .dashes = .4f, .floats = true}, {.lasts = 1}});
  run(.4f);
  // The dash leads from 8 up to 88. The limit of 70 leaves room for the last frames, but a pet
  // pulled down by gravity wouldn't reach it.
  EXPECT_GT(pet->getPosition().y, 70);
  run(1);
  EXPECT_EQ(pet->getPosition().y, 8) << "gravity works again";

  cast({{.lasts = 1, .appears = {TARGETS_BACK, FEET, {30, 0}}}, {.lasts = 1, .turnsToTarget = true}});
  prey->setOrientation(1);
  EXPECT_EQ(pet->getPosition().x, 430) << "behind the enemy, which faces left";
  run(1.1f);
  // The pet was cast facing right. Now it stands to the right of the enemy, so the second step has
  // to turn it around.
  EXPECT_EQ(pet->getOrientation(), 0);

  field.getCurGameLayer()->setCameraPosition({400, 160}, 0);
  const Rect view = field.getCurGameLayer()->cameraRegionToMapSpace();
  // Ten seconds are enough for the pet to reach both edges of the picture. The extremes start at
  // the wrong ends, so the first frame replaces both.
  cast({{.lasts = 10, .runs = 12}});
  float least = 1600, most = 0;
  for (int i = 0; i < 300; ++i) {
    run(1.f / 30);
    least = std::min(least, pet->getPosition().x), most = std::max(most, pet->getPosition().x);
  }
  // The picture may reach beyond the map, whose left edge is at 0, so the greater of the two is
  // the pet's limit.
  EXPECT_NEAR(least, std::max(view.minX(), 0.f), 30);
  EXPECT_NEAR(most, view.maxX(), 30);
}

TEST_F(StepTest, ProtectionAndHidingEndWithTheSkill) {
  // Puts the pet's present state back into the form of the guard flags, so one comparison covers
  // all three and also notices a flag too many.
  const auto guards = [&] {
    return (pet->getSuperArmorEnabled() ? ARMOUR : 0) + (pet->getInvincibleEnabled() ? SAFE : 0) +
           (pet->isUndragable() ? FIRM : 0);
  };
  // The skill ends by itself, by a hurt or by death. For the first, doing nothing is enough: .5 s
  // have passed, and .2 s more go beyond the .6 s of the three steps.
  void (*ends[])(TamePet&) = {[](TamePet&) {}, [](TamePet& one) { one.setState(QZGameObj::HURT, true); },
                              [](TamePet& one) { one.setState(QZGameObj::DYING); }};
  for (const auto end : ends) {
    // The first step names no guard and takes the one of the skill. The others replace it, and
    // even NONE does so: at .3 s the armour is gone, and at .5 s only SAFE is left.
    cast({{.lasts = .2f}, {.lasts = .2f, .guard = NONE}, {.lasts = .2f, .guard = SAFE, .hides = true, .floats = true}},
         ARMOUR | FIRM);
    EXPECT_EQ(guards(), ARMOUR | FIRM);
    run(.3f);
    EXPECT_EQ(guards(), NONE);
    run(.2f);
    EXPECT_EQ(guards(), SAFE);
    EXPECT_FALSE(pet->getVisible());
    EXPECT_TRUE(pet->getCanNotHatred());
    EXPECT_FALSE(pet->isCollisionEnabled()) << "hidden and SAFE: can't be touched";
    end(*pet);
    run(.2f);
    EXPECT_EQ(guards(), NONE);
    EXPECT_TRUE(pet->getVisible());
    EXPECT_FALSE(pet->getCanNotHatred());
    EXPECT_TRUE(pet->getGravityEffectEnabled());
    // The dead pet is the exception: it must stay untouchable, while the other two can be hit
    // again.
    EXPECT_EQ(pet->isCollisionEnabled(), !pet->isDead());
  }
}

TEST_F(StepTest, StepShowsItsPoseAndAppliesBuffsSoundAndShake) {
  constexpr unsigned kArmour = 200007;
  // The shake is an action of the layer. With the fight's action manager it advances when the test
  // runs the fight.
  field.getCurGameLayer()->setActionManager(field.getFightActionManager());
  // A node on the map serves as a marker: the stone itself never moves, so a change of its place
  // in the world comes from the shake.
  const Ref<Node> stone = Node::create();
  field.getCurGameLayer()->addGameNodeToMap(stone, 100);
  const float rest = stone->toWorld({}).y;
  kind.poses = {{kSkill}, {kSkill}, {kSkill}};
  cast(
      {{.lasts = .2f, .buffs = {kArmour}, .sound = 7, .shake = {.times = 1, .amplitude = 9}}, {.lasts = 1, .pose = 2}});
  constexpr int kFirstPose = 6;
  EXPECT_EQ(pet->getCurrentAnimationKey(), kFirstPose);
  EXPECT_EQ(pet->getBuffArray().size(), 1u);
  EXPECT_EQ(pet->heard, std::vector{7u});
  float moved = 0;
  // Nine frames are .3 s. They cover the shake and go past the first step of .2 s, so the pose of
  // the second step shows afterwards. Pose 2 is counted from the first key, 6, which makes 8.
  for (int i = 0; i < 9; ++i) run(1.f / 30), moved = std::max(moved, std::abs(stone->toWorld({}).y - rest));
  EXPECT_GT(moved, 0);
  EXPECT_EQ(pet->getCurrentAnimationKey(), kFirstPose + 2);

  prey->setState(QZGameObj::DYING);
  // The enemy is dying and is no target any more. The check comes without running the fight, so
  // the step must be skipped during the cast.
  cast({{.lasts = 1, .needsTarget = true}, {.lasts = 1}});
  EXPECT_EQ(step(), 1) << "the first step is skipped";
}

TEST_F(StepTest, PowerDeterminesTheDamage) {
  prey->setHP(60);
  // The first number in a row of TARGET_HP depends on the enemy's HP, so the blows of earlier
  // cases must not lower the 60 points.
  prey->setInvincibleEnabled(true, 1);
  // The pet has a strength of 20. Twice that plus 50 makes 90, and half of the enemy's 60 HP makes
  // 30. Without settings the strength counts once, and `wild` multiplies it by 3 to 60.
  const struct {
    Power power;
    float coefficient;
  } cases[] = {{{}, 20},         {{ATTACK, 2, 50}, 90},  {{LEVEL, 1.5f}, 1.5f},
               {{RECORD}, 1},    {{TARGET_HP, .5f}, 30}, {{TARGET_HP_BASE, .5f}, 50},
               {{.wild = 3}, 60}};
  for (const auto& [power, coefficient] : cases) {
    cast({{.lasts = 1, .fires = {{.power = power}}}});
    EXPECT_FLOAT_EQ(bullets().back()->getDamageCoefficient(), coefficient);
    EXPECT_EQ(bullets().back()->getCriticalRate(), .25f) << "all bullets of the family have this rate";
  }
  // With a master the pet isn't wild, so the factor 3 no longer applies and the plain 20 is left.
  // `arm` returns the bullet directly, without another cast.
  pet->setMaster(hero);
  EXPECT_FLOAT_EQ(pet->arm(kSkill + 1, {.power = {.wild = 3}})->getDamageCoefficient(), 20);
}

TEST_F(StepTest, SpotDeterminesTheStartOfABullet) {
  field.getCurGameLayer()->setCameraPosition({600, 170}, 0);
  const Point camera = field.getCurGameLayer()->getCameraPosition();
  // Without gravity the enemy stays at height 28, above the pet's 8. This tells the heights apart:
  // the enemy's feet give 28, the pet's own feet plus 3 give 11, and the floor gives 0.
  prey->setGravityEffectEnabled(false);
  prey->setPosition({400, 28});
  constexpr float up = 35;  // height of the pet's centre
  const struct {
    Spot from;
    Point place;
  } cases[] = {{{}, {350, 8 + up}},
               {{.plus = {10, 5}}, {360, 13 + up}},
               {{SELF, FEET}, {350, 8}},
               {{TARGET}, {400, 28}},
               {{TARGET, OWN_FEET, {0, 3}}, {400, 11}},
               {{TARGET, FLOOR}, {400, 0}},
               {{TARGETS_BACK, FEET, {20, 0}}, {420, 28}},
               {{CAMERA}, camera}};
  for (const auto& [from, place] : cases) {
    // The second bullet starts from the last one, so each case also checks that this place follows
    // wherever the first was put.
    cast({{.lasts = 1, .fires = {{.from = from}, {.bullet = 2, .flies = true, .from = {LAST, CENTRE, {5, 0}}}}}});
    const auto all = bullets();
    ASSERT_GE(all.size(), 2u);
    // The bullets are in the order of firing, so the last but one is the bullet from the tested
    // spot.
    EXPECT_EQ(all[all.size() - 2]->getPosition(), place);
    EXPECT_EQ(all.back()->getPosition(), (place + Point{5, 0})) << "5 points from the previous bullet";
  }
}

TEST_F(StepTest, FiresVolleys) {
  cast(
      {{.lasts = 2,
        .fires = {{.bullet = 2, .flies = true, .times = 3, .apart = .2f, .way = {10, 20}, .turn = 15, .delay = .1f}}}});
  const auto volley = bullets();
  ASSERT_EQ(volley.size(), 3u);
  // Place, delay and angle grow with the number. For the third bullet, number 2, this gives the
  // place 370 and 83, a delay of .5 s and an angle of 30.
  for (int i = 0; i < 3; ++i) {
    const auto number = static_cast<float>(i);
    const auto& one = *volley[static_cast<size_t>(i)];
    EXPECT_EQ(one.getPosition(), (Point{350 + 10 * number, 43 + 20 * number}));
    EXPECT_FLOAT_EQ(one.getLaunchDelay(), .1f + .2f * number);
    EXPECT_FLOAT_EQ(one.getLaunchAngle(), 15 * number);
  }
  // The delays are .1, .3 and .5 s. After .4 s the second bullet is flying and the third still
  // waits, so death must cancel just the waiting one.
  run(.4f);
  EXPECT_EQ(volley[1]->getState(), QZBulletObj::LAUNCHED);
  pet->setState(QZGameObj::DYING);
  EXPECT_EQ(volley[1]->getState(), QZBulletObj::LAUNCHED);
  EXPECT_EQ(volley[2]->getState(), QZBulletObj::VANISHED) << "dead fighters fire nothing";

  cast({{.lasts = 2, .fires = {{.bullet = 2, .flies = true, .times = 20, .scatter = {30, 0}}}}});
  float least = 1000, most = 0;
  for (const auto& one : bullets())
    least = std::min(least, one->getPosition().x), most = std::max(most, one->getPosition().x);
  // The scatter goes up to 30 points to either side, so no two bullets are more than 60 apart.
  // Twenty random places make a spread under 20 very unlikely.
  EXPECT_GT(most - least, 20);
  EXPECT_LE(most - least, 60);
}

/// Tests the settings of a single bullet.
TEST_F(StepTest, BulletFollowsTheSettingsOfItsRow) {
  // Casts a skill with one bullet and returns it. The second step keeps the skill running for
  // another second, which matters for bullets that end with the skill and not with their step.
  const auto fire = [&](Fire one, float lasts = 2) {
    cast({{.lasts = lasts, .fires = {std::move(one)}}, {.lasts = 1}});
    return bullets().back();
  };
  EXPECT_EQ(fire({.bullet = kSkill + 2, .flies = true})->getData()->id, kSkill + 2) << "a complete id";
  EXPECT_EQ(fire({.aimed = true})->getTarget(), prey);
  EXPECT_TRUE(fire({.bullet = 2, .flies = true, .turns = true})->getAutoRotation());

  prey->setPosition({450, 8});
  prey->setGravityEffectEnabled(false);
  prey->setPosition({450, 108});
  auto one = fire({.bullet = 2, .flies = true, .straight = true});
  // The arrow keeps its speed of 5 but turns towards the target, up at about 45 degrees. That
  // leaves some 3.5 for each direction.
  EXPECT_NEAR(one->getVelocity().x, 5 * std::sqrt(.5f), 1) << "up to the target";
  EXPECT_GT(one->getVelocity().y, 2);
  // The enemy goes back to its usual place, or the blows below would miss it.
  prey->setGravityEffectEnabled(true);
  prey->setPosition({400, 8});

  const float hp = prey->getHP();
  one = fire({.delay = .5f});
  EXPECT_FALSE(one->getVisible());
  // The blow is due at .5 s: at .4 s the HP must be untouched, and at .7 s some must be missing.
  run(.4f);
  EXPECT_EQ(prey->getHP(), hp) << "melee hits can have a delay, too";
  run(.3f);
  EXPECT_LT(prey->getHP(), hp);

  one = fire({.hidden = true, .harmless = true});
  const float left = prey->getHP();
  EXPECT_FALSE(one->getVisible());
  run(.3f);
  EXPECT_EQ(prey->getHP(), left);

  for (const bool outlives : {false, true}) {
    one = fire({.survivesInterrupt = outlives});
    // The hurt comes while the step of the bullet still runs, so without the setting the bullet
    // vanishes along with it.
    pet->setState(QZGameObj::HURT);
    EXPECT_EQ(one->getState() != QZBulletObj::VANISHED, outlives);
  }
  for (const bool ends : {false, true}) {
    one = fire({.bullet = 2, .flies = true, .endsWithSkill = ends}, .2f);
    // At .3 s the step of the arrow is over, but the skill is in its second step. Both arrows must
    // still fly here; the hurt then ends the skill and takes along just the one that is tied to
    // it.
    run(.3f);
    EXPECT_NE(one->getState(), QZBulletObj::VANISHED);
    pet->setState(QZGameObj::HURT);
    EXPECT_EQ(one->getState() == QZBulletObj::VANISHED, ends);
  }

  one = fire({.bullet = 2, .flies = true, .rides = true});
  run(.5f);
  // The pet has no dash in this step, so it can only get from 350 to beyond 400 by being carried.
  // It must also stay close to the arrow.
  EXPECT_GT(pet->getPosition().x, 400);
  EXPECT_NEAR(pet->getPosition().x, one->getPosition().x, 10);
}

TEST_F(StepTest, SeeksItsFoes) {
  using Field = QZGameFieldDetectionDelegate;
  EXPECT_EQ(cast({}).foesToSeek(), Field::FOES_ALIVE);
  // The pet belongs to group 1 itself. Aiming at that group makes it look for fighters on the
  // player's side.
  pet->setGroupIndexOfTarget(1);
  EXPECT_EQ(pet->foesToSeek(), Field::PLAYER_SIDE | Field::ALIVE);
}

}  // namespace
