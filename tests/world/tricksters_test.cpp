// Abilities of some enemies in the packed game, such as assassins and healers.
#include "engine/core/log.h"
#include "tests/world/meeting.h"

namespace {

using TrickstersTest = Meeting;

TEST_F(TrickstersTest, BombExplodesEvenIfItsThrowerIsDead) {
  constexpr unsigned kBomb = 375001, kBlast = 375011, kSlain = 375021, kByItself = 375022;
  const auto one = meet(375, 740);
  const float strength = one->getAttackValue();
  one->castSkill(375000, 0);
  watch(1);
  // The rest makes sense only if the bomb is out before its thrower dies, hence an assertion that
  // ends the test.
  ASSERT_EQ(times(kBomb), 1);
  one->takeDamage(QZGameObj::UNREDUCED, 1e6, false, true);
  watch(3);
  EXPECT_TRUE(one->getSleep());
  EXPECT_EQ(times(kBlast), 1);
  // The blast keeps the attack value which the thrower had while alive, read before the skill was
  // cast.
  EXPECT_EQ(strengths[kBlast], strength);
  EXPECT_EQ(times(kSlain), 1);
  EXPECT_EQ(times(kByItself), 0);

  // Forgets the bullets of the first round, since the comparison below wants exactly one entry: a
  // bomb left alone for 4 seconds ends as kByItself, without a kSlain, and is as strong as the
  // hero's whole base HP.
  numbers.clear();
  meet(375, 740)->castSkill(375010, 0);
  watch(4);
  EXPECT_EQ(numbers, std::vector{kByItself});
  EXPECT_EQ(strengths[kByItself], hero->getSumHPBase());

  numbers.clear();
  meet(375, 740)->castSkill(375000, 0);
  watch(1);
  // One second is enough for the bomb to appear but not to explode, so that clearing the field
  // meets a bomb that is still waiting.
  field.clear();
  EXPECT_EQ(numbers, std::vector{kBomb}) << "the bomb doesn't explode after the end of the fight";
}

TEST_F(TrickstersTest, FourAssassinsSurroundTheirTargetAndTheFifthWaits) {
  constexpr unsigned kFade = 377000, kStrike = 377010;
  std::vector<Ref<QZEnemyObj>> all;
  for (int i = 0; i < 5; ++i) all.push_back(meet(377, 700 + 10 * static_cast<float>(i)));
  for (const auto& one : all) one->castSkill(kFade, 0);
  run(.5f);
  for (const auto& one : all) {
    EXPECT_TRUE(one->getInvincibleEnabled());
    // A cooldown of .01 seconds makes the strike ready almost at once for all five, so they
    // compete for the four places in the same moment.
    one->setSkillCDWithRandomCD(kStrike, .01f, false);
  }
  run(.3f);
  const auto strikes = [&](const auto& one) { return one->getCurrSkillID() == kStrike; };
  EXPECT_EQ(std::count_if(all.begin(), all.end(), strikes), 4);
  const auto fifth = *std::find_if_not(all.begin(), all.end(), strikes);
  run(.6f);
  // A set drops equal values, so four entries also prove that no two assassins share a place. The
  // places lie 60 and 56 to either side of x = 800.
  std::set<long> places;
  for (const auto& one : all)
    if (one != fifth) places.insert(std::lround(one->getPosition().x));
  EXPECT_EQ(places, (std::set<long>{740, 744, 856, 860}));
  EXPECT_TRUE(fifth->getInvincibleEnabled()) << "the fifth one still waits";
  // Frees the place at 744, which the waiting assassin must then take within a second.
  all[1]->takeDamage(QZGameObj::UNREDUCED, 1e6, false, true);
  run(1);
  EXPECT_TRUE(strikes(fifth));
  EXPECT_EQ(std::lround(fifth->getPosition().x), 744) << "it takes the second one's place";

  const auto last = meet(377, 700);
  last->castSkill(kFade, 0);
  // Without a living target the assassin must give up its invincibility, which the five above
  // still had half a second after the same skill.
  hero->setState(QZGameObj::DYING, true);
  run(.7f);
  EXPECT_FALSE(last->getInvincibleEnabled()) << "there is no target";
}

TEST_F(TrickstersTest, FlowerDrainsHPAndMP) {
  hero->setInvincibleEnabled(false, 1);
  const auto one = meet(380, 700);
  // Each case names a skill, the getter of the points it drains, and the share of the flower's
  // attack value that one sip takes.
  const struct {
    unsigned skill;
    float (QZRoleObj::*points)() const;
    float sip;
  } cases[] = {{380000, &QZRoleObj::getHP, .2f}, {380010, &QZRoleObj::getMP, .5f}};
  for (const auto& [skill, points, sip] : cases) {
    hero->setHP(hero->getSumHPBase());
    hero->setMP(hero->getSumMPBase());
    const float before = (hero->*points)();
    one->castSkill(skill, 0);
    run(2.5f);
    // Two sips fit into 2.5 seconds: the first skill takes .4 of the attack value as HP, the
    // second takes all of it as MP.
    EXPECT_NEAR(before - (hero->*points)(), 2 * sip * one->getAttackValue(), 2) << skill;
    // Moves the hero 500 away from the flower. The loss must stay at two sips, measured from the
    // same start; afterwards the hero returns for the next case.
    hero->setPosition({1200, 8});
    run(1.5f);
    EXPECT_NEAR(before - (hero->*points)(), 2 * sip * one->getAttackValue(), 4) << "the hero is out of reach";
    hero->setPosition({800, 8});
  }

  const auto comes = meet(380, 500);
  comes->setSkillCDWithRandomCD(380000, .01f, false);
  bool drinks = false;
  // Looks after every frame, for 6 seconds at most, and stops at the first sight of the skill, as
  // it may be over again later.
  for (int frame = 0; frame < 180 && !drinks; ++frame) run(1.f / 30), drinks = comes->getCurrSkillID() == 380000;
  EXPECT_TRUE(drinks) << "the flower comes near enough to drink";
}

TEST_F(TrickstersTest, TheFoxDashesThreeTimesBeforeItRests) {
  constexpr unsigned kDash = 381030;
  const auto one = meet(381, 700);
  one->setSkillCDWithRandomCD(kDash, .01f, false);
  int dashes = 0;
  for (unsigned before = 0, frame = 0; frame < 360; ++frame) {
    run(1.f / 30);
    // Zero stands for any other skill, so phases count from 1. A dash is counted on entering phase
    // 1 from anything else: the values 0, 1, 1, 2, 1 make two dashes, however many frames each
    // phase lasts.
    const unsigned now = one->getCurrSkillID() == kDash ? one->getCurrSkillPhase() + 1 : 0;
    dashes += now == 1 && before != 1;
    before = now;
  }
  EXPECT_EQ(dashes, 3);
}

TEST_F(TrickstersTest, EachSpringBurstsOnce) {
  constexpr unsigned kSpring = 364021;
  const auto one = meet(364, 700);
  one->castSkill(364020, 0);
  watch(4);
  EXPECT_EQ(times(kSpring), 9);
  EXPECT_EQ(places[kSpring].size(), 9u);
}

TEST_F(TrickstersTest, DoctorHealsNearbyEnemies) {
  const auto one = meet(378, 700), near = meet(322, 600), far = meet(322, 380);
  run(.1f);
  // Puts everybody at 50 HP to make the healing visible. The doctor and the one 100 away gain 10
  // each; the one 320 away gets nothing.
  for (const auto& patient : {one, near, far}) patient->setHP(50);
  one->castSkill(378010, 0);
  run(.2f);
  EXPECT_EQ(one->getHP(), 60);
  EXPECT_EQ(near->getHP(), 60);
  EXPECT_EQ(far->getHP(), 50);
}

TEST_F(TrickstersTest, AnElephantTramplesFromEdgeToEdge) {
  field.getCurGameLayer()->setCameraPosition({800, 160}, 0);
  const Rect view = field.getCurGameLayer()->cameraRegionToMapSpace();
  const Rect narrow{700, 0, 300, 320};
  for (const Rect& room : {view, narrow}) {
    const auto one = meet(411, 800);
    // Without a region of its own the elephant keeps to the camera's view. In the narrow room it
    // has to turn near 780 and 920, which is 80 inside each edge.
    if (room == narrow) one->setLimitationRegion(narrow);
    one->castSkill(411020, 0);
    // Both start at the wrong end, so that the first position replaces them.
    float least = 1600, most = 0;
    for (int i = 0; i < 100; ++i) {
      run(1.f / 30);
      EXPECT_TRUE(one->getInvincibleEnabled());
      least = std::min(least, one->getPosition().x), most = std::max(most, one->getPosition().x);
    }
    EXPECT_NEAR(least, room.minX() + 80, 20);
    EXPECT_NEAR(most, room.maxX() - 80, 20);
    one->cleanup();
  }
}

TEST_F(TrickstersTest, DecoyIsInvisibleAndCannotBeTouched) {
  // Static, because the log sink below captures nothing and can still reach it.
  static int complaints = 0;
  setLogSink([](bool, std::string_view text) { complaints += text.find("enemy_453") != text.npos; });
  const auto one = meet(453, 600);
  run(1.5f);
  setLogSink(nullptr);
  EXPECT_EQ(complaints, 0) << "the decoy needs no picture";
  EXPECT_GT(one->getPosition().x, 620) << "the decoy follows the hero";
  EXPECT_FALSE(one->isCollisionEnabled() || one->holdsUpLevel());
  EXPECT_TRUE(one->getCanNotHatred());
}

TEST_F(TrickstersTest, QuillsReflectDamage) {
  hero->setInvincibleEnabled(false, 1);
  const auto one = meet(475, 700);
  run(.1f);
  const float before = hero->getHP();
  one->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 100, false, true);
  // Of 100 points of damage, 15 come back to the attacker.
  EXPECT_NEAR(before - hero->getHP(), 15, 1);
}

}  // namespace
