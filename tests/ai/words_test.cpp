// Runs the conditions and actions of behaviour trees in a fight.
#include "Classes/world/bullets/enemy_bullet.h"
#include "tests/ai/duelist.h"
#include "tests/battle/allocations.h"

using namespace BehaviorTree;

namespace {

// Two fighters of opposite sides stand 100 apart, and each is the other's rival. Neither has a
// tree until a test sets one, and `other` has the longer pace, 3 instead of 2.
struct WordsTest : Fight {
  Ref<Duelist> one = duelist(field, {300, 8}, 1), other = duelist(field, {400, 8}, 2, 3);
  WordsTest() {
    one->rival = other, other->rival = one;
    run(.1f);
  }
  // Measures only the horizontal distance. Inside the fixture this name hides the condition of the
  // same name, which therefore needs its namespace.
  float between() const { return std::abs(one->getPosition().x - other->getPosition().x); }
  // Tells whether a question succeeds in a single run. The check behind it is reached only then,
  // so a question that fails or is still running leaves `answer` false.
  bool holds(const Branch& question) {
    answer = false;
    one->setTree(all({question, check([this](Thinker&) { return answer = true; })}));
    one->think(*one, .1f);
    return answer;
  }
  bool answer = false;
};

TEST_F(WordsTest, OneKeepsItsDistanceWhileTheOtherFollows) {
  // `one` wants to come within 50 and strike, while `other` wants to stay 150 to 250 away. The
  // second is faster, so no blow is possible as long as it has its tree.
  one->setTree(all({keep(0, 50), face(), attack()}));
  other->setTree(keep(150, 250));
  for (int i = 0; i < 20; ++i) {
    run(.25f);
    EXPECT_LT(between(), 260) << i;
    // They start 100 apart, less than `other` wants, so the first eight steps of a quarter second
    // only have to keep them above 90.
    EXPECT_GT(between(), i > 7 ? 130 : 90) << i;
  }
  // `one` started at 300, so the distance was kept by a real chase and not by standing still.
  EXPECT_GT(one->getPosition().x, 500);
  EXPECT_EQ(one->blows, 0);
  other->setTree({});  // removes its tree
  EXPECT_FALSE(other->hasTree());
  // `other` now stands still. Three seconds are enough to catch up and strike more than five
  // times, and the pursuer must stop once it is in reach.
  run(3);
  EXPECT_LE(between(), 50);
  EXPECT_GT(one->blows, 5);
  EXPECT_EQ(one->getVelocity(), Point{});
}

TEST_F(WordsTest, CorneredFighterMovesToTheOtherSide) {
  one->setTree(keep(200, 300));
  // With the rival at 100, a distance of 200 to the left would end at -100. The fighter has to
  // pass the rival and stop at 100 + 200 = 300.
  other->setPosition({100, 8});
  one->setPosition({50, 8});
  run(5);
  EXPECT_NEAR(one->getPosition().x, 300, 12);
  EXPECT_EQ(one->getOrientation(), 0) << "the fighter turns round";
  // At the same place neither side is the nearer one, yet the fighter must still choose a
  // direction.
  other->setPosition(one->getPosition());
  run(5);
  EXPECT_GE(between(), 190) << "also when they stood at the same place";
}

TEST_F(WordsTest, ConditionsCompareBothFighters) {
  // The rival is 90 across and 50 higher, so the straight distance is the root of 8100 + 2500 =
  // 10600, about 102.96. That lies between the limits 102 and 103, and its square lies between
  // 10000 and 11000.
  one->setPosition({300, 8}), other->setPosition({390, 58});
  // Both look to the right and the rival stands on the right, so `one` faces it and is also behind
  // it.
  one->setOrientation(1), other->setOrientation(1);
  // The fighters have a base of 100, so these are fractions of 0.2 and 0.5. The threshold .3
  // separates them.
  one->setHP(20), other->setHP(50);
  other->skill = 1110;
  // The last argument of velocity() selects what is compared: 1 takes x, 2 takes y and 0 needs
  // both. The fighter stands still, so {0, 1} matches in x only.
  const struct {
    const char* what;
    Branch question;
    bool answer;
  } cases[] = {{"103 away", within(103), true},
               {"", within(102), false},
               {"90 of it across", within(90, ACROSS), true},
               {"", beyond(91, ACROSS), false},
               {"the rival is higher", distance(AT_LEAST, 50, HIGHER), true},
               {"", distance(AT_LEAST, 0, LOWER), false},
               {"", BehaviorTree::between(100, 110), true},
               {"", BehaviorTree::between(10000, 11000, STRAIGHT, true), true},
               {"", BehaviorTree::between(80, 90, ACROSS), true},
               {"", BehaviorTree::between(110, 50), false},
               {"a fifth", hp(SELF, LESS, .3f), true},
               {"", hp(RIVAL, LESS, .3f), false},
               {"", hp(RIVAL, EQUAL, 50, false), true},
               {"no threshold", hp(SELF, GREATER, -1, false), false},
               {"", hpAgainstRival(LESS), true},
               {"no such comparison", hp(SELF, static_cast<CHECK_POLICY>(7), .2f), false},
               {"", casts(1110), true},
               {"in another phase", casts(1110, 2), false},
               {"own skill", casts(1110, -1, SELF), false},
               {"", facing(), true},
               {"", behind(), true},
               {"", inState(RIVAL, QZGameObj::IDLE), true},
               {"stands: x", velocity(SELF, {0, 1}, EQUAL, 1), true},
               {"y", velocity(SELF, {0, 1}, EQUAL, 2), false},
               {"", velocity(SELF, {1, 0}, EQUAL, 2), true},
               {"both", velocity(SELF, {1, 0}, EQUAL, 0), false},
               {"", exists(MASTER), false},
               {"", exists(THREAT), false}};
  // The row's index is printed as well, because many rows have no description.
  for (const auto& row : cases) EXPECT_EQ(holds(row.question), row.answer) << &row - cases << " " << row.what;
  // Without a rival, each question must fail, even with limits that would suit nearly anyone, such
  // as at least 0 hit points.
  other->cleanup();
  one->rival = nullptr;
  for (const Branch& question : {within(1000), casts(0), hp(RIVAL, AT_LEAST, 0), keep(0, 1000), face(), turnBack()})
    EXPECT_FALSE(holds(question)) << "nobody is there";
}

TEST_F(WordsTest, DetectsThreateningBullets) {
  // Launches a bullet of `other` at height 30 and lets the fight run for a moment. The sign of
  // `speed` gives its direction: negative flies towards `one`, who stands at 300, and 0 leaves it
  // in the air.
  const auto arrow = [&](float x, float speed) {
    const auto data = record<QZBulletData>(R"({"bulletType": [8], "boudingCount": 1, "boudings": [-5, -5, 10, 10],
        "collisionDuration": 60, "movingDuration": 60, "aniRepeatTimes": -1})",
                                           77);
    data->movingVec = {speed, 0};
    const Ref<QZEnemyBulletProjectile> made(
        make<QZEnemyBulletProjectile>(data.get(), field.getFightScheduler(), field.getFightActionManager()));
    made->setLauncher(other);
    made->setGroupIndex(one->getGroupIndex());
    made->launch({x, 30});
    run(.1f);
    return made;
  };
  const auto flying = arrow(420, -1);
  EXPECT_TRUE(holds(alert()));
  EXPECT_EQ(one->getThreatBullet(), flying);
  EXPECT_TRUE(holds(all({alert(), exists({THREAT, 77}), no(exists({THREAT, 78}))})));
  EXPECT_FALSE(holds(alert({.bullets = {78}})));
  // The region is relative to the fighter and ends at its own position, while the arrow is over
  // 100 in front.
  EXPECT_FALSE(holds(alert({.region = {-200, -100, 200, 150}}))) << "behind the fighter";
  EXPECT_FALSE(holds(all({alert(), dodge(0, true)}))) << "the fighter can't dodge, and the bullet moves";
  // Finds the arrow again, because the questions before this one failed. Otherwise the check after
  // vanish() could pass without a threat ever having been set.
  ASSERT_TRUE(holds(alert()));
  flying->vanish();
  EXPECT_FALSE(one->getThreatBullet()) << "it threatens nobody any more";

  // This arrow starts in front of the fighter but flies away, so it counts only if `threatening`
  // is switched off.
  const auto leaving = arrow(420, 1);
  EXPECT_FALSE(holds(alert()));
  EXPECT_TRUE(holds(alert({.threatening = false})));
  leaving->vanish();

  const auto standing = arrow(420, 0);
  EXPECT_FALSE(holds(alert())) << "a resting bullet is no threat while the fighter stands still";
  // Walking to 800 leads the fighter towards the resting arrow at 420, which makes it a threat.
  // The dodge is then a jump to the right, recorded as 1 instead of kNever.
  one->moveToDestinationNaturally({800, 8});
  EXPECT_TRUE(holds(all({alert(), dodge(0, true)})));
  EXPECT_EQ(one->jumped, 1);
}

/// A tree of realistic size.
Branch large() {
  // The rival has no tree in the test that uses this, so its skill stays 0 and none of the thirty
  // conditions matches. The first run therefore asks them all before it comes to keep().
  Branches answers;
  for (unsigned skill = 1; skill <= 30; ++skill)
    answers.push_back(all({casts(skill), within(90), hp(SELF, AT_LEAST, .3f), castSkill(static_cast<int>(skill))}));
  answers.push_back(tries(keep(20, 80), 10));
  return together({repeat(any(std::move(answers))), repeat(all({alert(), any({dodge(), jump()}), pause(.6f)})),
                   repeat(byChance({{1, enterHyper()}, {2, useMagicWeapon()}})), succeed()});
}

TEST_F(WordsTest, RunningATreeAllocatesNoMemory) {
  one->setTree(large());
  // Growing the tree and its first run may allocate, so both happen before the count is taken.
  // Only the hundred runs after it must need no memory.
  one->think(*one, .1f);
  const size_t before = countAllocations();
  for (int i = 0; i < 100; ++i) one->think(*one, .1f);
  EXPECT_EQ(countAllocations(), before);
}

}  // namespace
