// The special skills of hero 5: orbs, the stance, the cat at the edge of the screen, and more strength with fewer HP.
#include "Classes/world/bullets/bullet_obj.h"
#include "tests/world/heroic_fight.h"

namespace {

// Starts hero 5 at x 600, facing right, and finds orbs, cat and bullets by the ids of their data.
// Distances in the tests are counted from that 600.
struct KittyTest : HeroicFight {
  KittyTest() : HeroicFight(5, {600, 8}) { hero->setOrientation(1); }
  Ref<Boxer> boxer(float x) {
    Ref<Boxer> one(foe({x, 8}));
    one->setHP(kWholeHP);
    return one;
  }
  std::vector<Ref<QZMovableObj>> orbs() const {
    std::vector<Ref<QZMovableObj>> found;
    for (const auto& one : hero->getControllableObjs())
      if (one->getData()->id == 52302u) found.push_back(one);
    return found;
  }
  // Null while there is no cat, which the tests use to see whether it is still waiting.
  QZMovableObj* cat() const { return hero->controllableObjByID(5211); }
  /// Returns how many bullets with this id are on the map.
  size_t bullets(unsigned id) {
    size_t found = 0;
    for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS))
      found += static_cast<const QZMovableObj&>(*one).getData()->id == id;
    return found;
  }

  static constexpr float kWholeHP = 1e6f;
};

TEST_F(KittyTest, OrbsStayBehindTheHeroThenFlyAtTheFarthestEnemy) {
  // The two steps of 30 below bring the hero to about 660, turned to the left. The far enemy is
  // then 290 away and the near one 260, so distance must decide, not the direction in which the
  // hero looks.
  const Ref<Boxer> far = boxer(950), near = boxer(400);
  const float mp = hero->getMP();
  // With 1000 more strength, three orbs that all hit take more than 3000 HP, which is the limit
  // checked below.
  hero->getRoleInfoDesc()->updateSkillEffectPlus(*parseJson(R"({"skillid": 5230, "strplus": 1000})"));
  ASSERT_TRUE(hero->castSkill(5230));
  run(1.8f);
  ASSERT_EQ(orbs().size(), 3u);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
  EXPECT_EQ(far->getHP() + near->getHP(), 2 * kWholeHP) << "they only wait";
  for (const int looks : {1, 0}) {
    hero->setOrientation(looks);
    hero->setPosition({hero->getPosition().x + 30, 8});
    run(.1f);
    for (const auto& orb : orbs())
      EXPECT_NEAR(orb->getPosition().x - hero->getPosition().x, looks == 1 ? -12 : 12, 1)
          << "behind the hero, together";
  }
  // Without MP, the second press can only release the waiting orbs. Once they are gone, the same
  // press is a new cast and must be refused until the MP are back.
  hero->setMP(0);
  ASSERT_TRUE(hero->castSkill(5230)) << "for nothing";
  EXPECT_TRUE(orbs().empty());
  run(2);
  EXPECT_LT(far->getHP(), kWholeHP - 3000) << "with all that has strengthened their skill";
  EXPECT_EQ(near->getHP(), kWholeHP);
  EXPECT_EQ(bullets(52303), 0u);
  EXPECT_FALSE(hero->castSkill(5230)) << "the next ones have their price";
  hero->setMP(mp);
  EXPECT_TRUE(hero->castSkill(5230));
}

TEST_F(KittyTest, InterruptedCastKeepsItsOrbs) {
  ASSERT_TRUE(hero->castSkill(5230));
  run(.5f);
  hero->setState(QZGameObj::HURT);
  EXPECT_TRUE(orbs().empty() || !hero->controllableObjByID(52302));
  run(1);
  // The first half second counts: this cast is over after .65 seconds, while the test above gives
  // a whole one 1.8 seconds.
  ASSERT_TRUE(hero->castSkill(5230));
  run(.05f);
  EXPECT_EQ(bullets(52301), 2u) << "the first comes without a flash";
  run(.6f);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE) << "half of it was chanted";
  EXPECT_EQ(orbs().size(), 3u);
}

TEST_F(KittyTest, DiveCanOnlyBeCastInTheAir) {
  const Ref<Boxer> target = boxer(640);
  EXPECT_FALSE(hero->castSkill(5120));
  EXPECT_FALSE(hero->isSkillAvailable(5120)) << "its button says so";
  hero->jump(QZRoleObj::JUMP_UP);
  run(.3f);
  EXPECT_FALSE(hero->isSkillAvailable(5210)) << "that one needs the ground";
  ASSERT_TRUE(hero->castSkill(5120));
  // A refused change of state returns false, so the dive goes on in spite of the blow.
  EXPECT_FALSE(hero->setState(QZGameObj::HURT)) << "nothing stops the hero";
  // At most 30 frames, one second, so a hero who never lands fails the checks below instead of
  // hanging the test.
  for (int i = 0; i < 30 && !hero->getIsOnTerra(); ++i) run(1 / 30.f);
  run(.1f);
  EXPECT_EQ(hero->getCurrSkillPhase(), 1) << "the ground ends it";
  run(.4f);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
  EXPECT_LT(target->getHP(), kWholeHP - 2 * hero->getAttackValue());
}

TEST_F(KittyTest, DashAndJumpBackStopAfterLanding) {
  ASSERT_TRUE(hero->castSkill(5220));
  float farthest = 0;
  // The leap goes forward and then back, so the farthest point has to be collected frame by frame:
  // about 200 ahead of the start, at 800. Later the hero must be back before 720 and stand still,
  // without any speed left over.
  for (int i = 0; i < 15; ++i) run(1 / 30.f), farthest = std::max(farthest, hero->getPosition().x);
  EXPECT_NEAR(farthest, 800, 12);
  EXPECT_GT(hero->getPosition().y, 60);
  run(1.5f);
  const float x = hero->getPosition().x;
  EXPECT_LT(x, 720);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
  run(.5f);
  EXPECT_EQ(hero->getPosition().x, x);

  const auto framesInAir = [&] {
    hero->jump(QZRoleObj::JUMP_UP);
    int frames = 0;
    // Runs a frame before it looks, because the hero may still count as standing right after the
    // jump. The limit of 100 frames ends the loop if the hero never lands.
    do run(1 / 30.f);
    while (!hero->getIsOnTerra() && ++frames < 100);
    return frames;
  };
  const int usual = framesInAir();
  run(5);
  ASSERT_TRUE(hero->castSkill(5220));
  run(.3f);
  // The second argument forces the state even where a skill would refuse it. Equal numbers of
  // frames before and after show that the broken leap left neither speed nor gravity changed.
  hero->setState(QZGameObj::HURT, true);
  run(3);
  EXPECT_EQ(framesInAir(), usual) << "an interrupted leap doesn't change the next jump";
}

TEST_F(KittyTest, SickleReturnsToTheHero) {
  const Ref<Boxer> target = boxer(760);
  ASSERT_TRUE(hero->castSkill(5130));
  // The sickle is two bullets in turn: 5131 flies out and 5132 comes back. After 2.2 seconds the
  // first must have given way to the second, and 2 seconds later that one is gone too.
  run(1.4f);
  EXPECT_EQ(hero->getCurrSkillPhase(), 2);
  run(.8f);
  EXPECT_EQ(bullets(5131), 0u);
  EXPECT_EQ(bullets(5132), 1u) << "on its way back";
  run(2);
  EXPECT_EQ(bullets(5132), 0u);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
  EXPECT_LT(target->getHP(), kWholeHP - 2 * hero->getAttackValue());
}

TEST_F(KittyTest, StanceProtectsUntilTheCounterattack) {
  const Ref<Boxer> target = boxer(640);
  // Returns the damage really taken. The first blow shows the full 20 without the stance, so the
  // 14 later, 30 percent less, is due to the stance alone.
  const auto hit = [&] { return hero->takeDamageFromAttacker(target, QZGameObj::UNREDUCED, 20, false); };
  EXPECT_EQ(hit(), 20);
  ASSERT_TRUE(hero->castSkill(5240));
  run(2);
  EXPECT_TRUE(hero->isSkillStillTakingEffect(5240));
  EXPECT_EQ(hit(), 14);
  EXPECT_FALSE(hero->setState(QZGameObj::HURT));
  const float before = target->getHP();
  // Puts the target back within reach, as it may have moved in the meantime. The HP are read
  // before the second press, so only the counterattack is measured.
  target->setPosition({640, 8});
  // The counterattack belongs to the stance already paid for, so it must work without MP.
  hero->setMP(0);
  ASSERT_TRUE(hero->castSkill(5240));
  run(1.2f);
  EXPECT_LT(target->getHP(), before - 4 * hero->getAttackValue());
  EXPECT_FALSE(hero->isSkillStillTakingEffect(5240));
  EXPECT_EQ(hit(), 20);
  EXPECT_TRUE(hero->setState(QZGameObj::HURT));
}

TEST_F(KittyTest, CatWaitsAtTheEdgeAndAttacksWhatComesNear) {
  ASSERT_TRUE(hero->castSkill(5210));
  run(6);
  ASSERT_TRUE(cat());
  EXPECT_FALSE(hero->castSkill(5210)) << "one at a time";
  const Rect seen = hero->view();
  // Either edge will do, so the test finds out which one it is and places the enemies to match.
  // The cat's x is compared with 0 and the width of the view, so it counts from the edge of the
  // screen, while enemies are placed on the map through minX and maxX.
  const bool left = cat()->getPosition().x < seen.size.width / 2;
  EXPECT_NEAR(cat()->getPosition().x, left ? 0 : seen.size.width, 20);
  const Ref<Boxer> far = boxer(left ? seen.maxX() - 60 : seen.minX() + 60);
  run(2);
  EXPECT_TRUE(cat()) << "the enemy is on the other side";
  const Ref<Boxer> near = boxer(left ? seen.minX() + 120 : seen.maxX() - 120);
  run(1.5f);
  EXPECT_FALSE(cat());
  EXPECT_LT(near->getHP(), kWholeHP - 2 * hero->getAttackValue());
  EXPECT_EQ(far->getHP(), kWholeHP);
  EXPECT_TRUE(hero->castSkill(5210));
  // Switches right after the cast, so a cat that has only just been called must go as well.
  field.switchToReplacementRole(1);
  EXPECT_TRUE(hero->getControllableObjs().empty()) << "the cat goes with the hero";
}

TEST_F(KittyTest, LostHpIncreaseTheStrength) {
  const float str = hero->getSumStr();
  // Leaves 40 percent of the HP. The 60 percent lost are worth about 150 strength once the skill
  // is learned, with no further change of HP needed, and nothing at full HP.
  hero->setHP(hero->getSumHPBase() * .4f);
  EXPECT_EQ(hero->getSumStr(), str) << "the hero has to learn the skill";
  hero->getRoleInfoDesc()->setInitialSkillList({{5200, 1}});
  EXPECT_NEAR(hero->getSumStr(), str + 150, 5.1f);
  hero->setHP(hero->getSumHPBase());
  EXPECT_EQ(hero->getSumStr(), str);
}

}  // namespace
