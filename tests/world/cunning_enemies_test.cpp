// Enemies of the packed game that fight with shadows, clouds, webs, plumes or their own bodies.
#include "tests/world/meeting.h"

namespace {

constexpr float kFrame = 1.f / 30;

struct CunningEnemiesTest : Meeting {
  // The camera has a fixed place because some tests compare positions with the middle of the
  // picture, which is at x = 800.
  CunningEnemiesTest() { field.getCurGameLayer()->setCameraPosition({800, 160}, 0); }

  std::vector<Ref<QZBulletObj>> flying(unsigned number) {
    std::vector<Ref<QZBulletObj>> found;
    for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS))
      if (one->getData()->id == number) found.emplace_back(static_cast<QZBulletObj*>(one.get()));
    return found;
  }
  // Returns null if the master has no living minion. If it has several, the last one visited wins,
  // since the loop doesn't stop at the first.
  Ref<QZGameObj> minionOf(const QZGameObj& master) const {
    Ref<QZGameObj> found;
    field.forEachFoe(POOL_ENEMIES, [&](QZGameObj& foe) {
      if (foe.getMaster() == &master && !foe.isDead()) found = &foe;
    });
    return found;
  }
};

TEST_F(CunningEnemiesTest, LordTakesTheDamageOfItsShadowAndAvengesIt) {
  constexpr unsigned kCastShadow = 428020, kRevenge = 428070;
  const auto lord = meet(428, 700);
  lord->castSkill(kCastShadow, 0);
  run(2);
  const auto shadow = minionOf(*lord);
  ASSERT_TRUE(shadow);
  const float before = lord->getHP();
  EXPECT_NEAR(shadow->getHP(), before * .2f, 1);
  // The lord itself is invincible here, so the 10 HP that it loses can only have come through its
  // shadow.
  lord->setInvincibleEnabled(true, 2);
  shadow->takeDamage(QZGameObj::UNREDUCED, 10, false, true);
  EXPECT_EQ(lord->getHP(), before - 10);
  lord->setInvincibleEnabled(false, 2);

  // The cooldown is practically over at once, so only the living shadow can keep the lord from
  // casting the skill again during these two seconds.
  lord->setSkillCD(kCastShadow, .01f);
  run(2);
  EXPECT_NE(lord->getCurrSkillID(), kCastShadow) << "there is only one shadow at a time";

  // The lord is casting when the shadow dies.
  shadow->takeDamage(QZGameObj::UNREDUCED, shadow->getHP() + 1, false, true);
  run(1.3f);
  lord->castSkill(428050, 0);
  run(1);
  EXPECT_NE(lord->getCurrSkillID(), kRevenge);
  bool avenges = false;
  // The revenge may begin and end between two checks of the test, so every frame is examined and
  // `|=` remembers a single sighting. It has to wait until the skill cast above is over.
  for (float time = 0; time < 6; time += kFrame) run(kFrame), avenges |= lord->getCurrSkillID() == kRevenge;
  EXPECT_TRUE(avenges);
}

TEST_F(CunningEnemiesTest, HeroIsSafeBetweenTwoClouds) {
  // `way` is the distance from the lord to the hero. With 90 the lord stands at 710, with -90 at
  // 890, and the hero is hit on both sides. At 38 the hero is nearer to the lord, but between the
  // clouds.
  for (const auto& [way, isHit] : {std::pair{90.f, true}, {38.f, false}, {-90.f, true}}) {
    const auto lord = meet(428, 800 - way);
    lord->castSkill(428040, 0);
    while (lord->getCurrSkillPhase() == 0) run(kFrame);
    // The distance is set anew from the place where the lord stands once its first phase is over.
    hero->setPosition({lord->getPosition().x + way, 8});
    hero->setInvincibleEnabled(false, 1);
    const float before = hero->getHP();
    run(1.5f);
    EXPECT_EQ(hero->getHP() < before, isHit) << way;
    hero->setInvincibleEnabled(true, 1);
    lord->cleanup();
    hero->setPosition({800, 8});
  }
}

TEST_F(CunningEnemiesTest, WebsGrowAndAtMostThreeExist) {
  constexpr unsigned kWebs = 431010, kWeb = 431011, kTears = 431012;
  const auto lady = meet(431, 700);
  for (int i = 0; i < 4; ++i) {
    // The four casts aim at 720, 810, 900 and 990. The fourth web replaces the oldest, so the
    // first one left is at 810.
    hero->setPosition({720 + 90.f * static_cast<float>(i), 8});
    lady->castSkill(kWebs, 0);
    run(1.2f);
    hero->setPosition({1500, 8});  // the hero leaves before the web can hit
    run(.5f);
  }
  auto webs = flying(kWeb);
  ASSERT_EQ(webs.size(), 3u);
  EXPECT_NEAR(webs[0]->getPosition().x, 810, 1) << "the first web is gone";
  const float before = webs[0]->getAABB().size.width;
  run(2);
  EXPECT_GT(webs[0]->getAABB().size.width, before * 1.1f);
  hero->setInvincibleEnabled(false, 1);
  const float life = hero->getHP();
  hero->setPosition({810, 8});
  run(.2f);
  // The web that catches the hero is used up: two of three remain, and one bullet `kTears` takes
  // its place.
  EXPECT_LT(hero->getHP(), life);
  EXPECT_EQ(flying(kWeb).size(), 2u);
  EXPECT_EQ(flying(kTears).size(), 1u);
}

TEST_F(CunningEnemiesTest, PeacockPlumesFollowTheHero) {
  constexpr unsigned kHunting = 435023, kAura = 435002;
  const auto peacock = meet(435, 650);
  peacock->castSkill(435020, 0);
  run(.5f);
  EXPECT_FALSE(flying(kAura)[0]->getVisible());
  size_t most = 0;
  // The plumes needn't all fly at the end of the three seconds, so the largest number seen at once
  // counts.
  for (float time = 0; time < 3; time += kFrame) run(kFrame), most = std::max(most, flying(kHunting).size());
  EXPECT_EQ(most, 5u);
  EXPECT_TRUE(flying(kAura)[0]->getVisible());

  // The great eye opens in the middle of the picture, and slows the hero.
  peacock->castSkill(435010, 0);
  while (flying(435011).empty()) run(kFrame);
  while (flying(435012).empty()) run(kFrame);
  EXPECT_NEAR(flying(435012)[0]->getPosition().x, 800, 5);
  EXPECT_EQ(hero->getBuffArray().size(), 1u);
}

TEST_F(CunningEnemiesTest, BurningBirdFliesBetweenCornersAndDiesInItsDive) {
  const auto bird = meet(436, 600);
  const Point middle = field.getCurGameLayer()->cameraRegionToMapSpace().center();
  bird->castSkill(436010, 0);
  std::vector<Point> corners;
  for (float time = 0; time < 12 && bird->getCurrSkillID(); time += kFrame) {
    run(kFrame);
    const Point to = bird->getDestinationPosition();
    // A destination is noted only when it differs from the last one: A, A, B, B, A becomes A, B,
    // A. Two entries therefore prove that the bird changed its course.
    if (bird->hasDestination() && (corners.empty() || corners.back() != to)) corners.push_back(to);
  }
  ASSERT_GE(corners.size(), 2u);
  for (const Point corner : corners) EXPECT_GT(std::abs(corner.x - middle.x), 200);

  bird->castSkill(436000, 0);
  const float from = bird->getPosition().x;
  // Nobody attacks the bird, so the dive itself must kill it, more than 200 points from its start
  // and without loot.
  run(6);
  EXPECT_TRUE(bird->isDead());
  EXPECT_GT(std::abs(bird->getPosition().x - from), 200);
  EXPECT_EQ(count(POOL_LOOT), 0u);
}

TEST_F(CunningEnemiesTest, BoarExplodesAndHurtsAHeroInItsWay) {
  constexpr unsigned kLastRun = 442020;
  for (const bool jumps : {true, false}) {
    const auto boar = meet(442, 650);
    // An invincible hero stands for one who jumps over the boar. The boar must die in both cases,
    // whether or not it hurts anyone.
    hero->setInvincibleEnabled(jumps, 1);
    const float all = hero->getSumHPBase();
    hero->setHP(all);
    boar->castSkill(kLastRun, 0);
    run(1.5f);
    EXPECT_TRUE(boar->isDead());
    EXPECT_NEAR(hero->getHP(), jumps ? all : all * .85f, all * .04f);
  }
}

}  // namespace
