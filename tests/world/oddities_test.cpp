// Abilities of some enemies in the packed game, such as walking bombs, runners, imitators and the stealer of hearts.
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "tests/world/meeting.h"

namespace {

struct OdditiesTest : Meeting {
  // Returns raw pointers that keep no bullet alive, so read them before the fight runs on. Hidden
  // bullets are included.
  std::vector<QZEnemyBullet*> flying(unsigned number) {
    std::vector<QZEnemyBullet*> found;
    for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS))
      if (one->getData()->id == number) found.push_back(static_cast<QZEnemyBullet*>(one.get()));
    return found;
  }
  // Counts visible bullets only: one that is in the pool but hidden is part of `flying` and not of
  // this number.
  long seen(unsigned number) {
    const auto all = flying(number);
    return std::count_if(all.begin(), all.end(), [](const auto* one) { return one->getVisible(); });
  }
};

TEST_F(OdditiesTest, HitOnABurningBombCountsAsKill) {
  struct : QZGameObjDelegate {
    void objKilledByAttacker(QZGameObj*, QZGameObj*) override { ++killed; }
    int killed = 0;
  } witness;
  // A blow of 0 means that nobody hits the bomb. It then burns out by itself, and that must not
  // count as a kill, while even a blow of 1 must.
  const struct {
    float blow;
    int killed;
  } cases[] = {{1, 1}, {1e6, 1}, {0, 0}};
  for (const auto& [blow, killed] : cases) {
    const auto one = meet(465, 740);
    run(.1f);
    one->setDelegate(&witness);
    one->castSkill(465000, 0);
    run(.3f);
    // Reset after the cast, so the witness counts just what the blow or the explosion brings.
    witness.killed = 0;
    if (blow > 0) {
      one->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, blow, false, true);
      one->setState(QZGameObj::HURT);
      EXPECT_TRUE(one->isDead()) << blow;
    }
    run(3);
    EXPECT_TRUE(one->getSleep()) << blow;
    EXPECT_EQ(witness.killed, killed) << blow;
  }
}

TEST_F(OdditiesTest, BombFarFromTheHeroExplodesAfterFifteenSeconds) {
  // Made without `meet`, which would put the bomb's skill on a long cooldown. Here the bomb has to
  // cast it unasked.
  const Ref<QZEnemyObj> one(
      QZEnemyFactory::sharedFactory()->createEnemy(465, field.getFightScheduler(), field.getFightActionManager()));
  field.placeEnemy(one, {400, 8});
  // Without a pace the bomb stays at 400, half a map picture away from the hero at 800, and can't
  // come close enough to go off early.
  one->setPaceLength(0);
  watch(14.8f);
  EXPECT_EQ(times(465001), 0);
  // The two periods bracket the explosion: none after 14.8 s, exactly one after 17.3 s.
  watch(2.5f);
  EXPECT_EQ(times(465001), 1);
  EXPECT_TRUE(one->getSleep());
}

TEST_F(OdditiesTest, RunnersCrossThePictureAndDisappear) {
  field.getCurGameLayer()->setCameraPosition({800, 160}, 0);
  const Rect view = field.getCurGameLayer()->cameraRegionToMapSpace();
  for (const unsigned kind : {454u, 455u}) {
    const auto one = meet(kind, 700);
    // A tiny cooldown lets the runner start by itself. Its skill has the number of the kind times
    // 1000, such as 454000.
    one->setSkillCDWithRandomCD(kind * 1000, .01f, false);
    // The extremes start at the wrong ends, so the first position replaces both. Frames in which
    // the runner has no position are left out.
    float least = 1600, most = 0;
    for (int frame = 0; frame < 600 && !one->getSleep(); ++frame) {
      run(1.f / 30);
      if (one->hasPosition())
        least = std::min(least, one->getPosition().x), most = std::max(most, one->getPosition().x);
    }
    EXPECT_TRUE(one->getSleep()) << kind;
    EXPECT_EQ(count(POOL_ENEMIES), 0u) << kind;
    // The runner has to get beyond the left edge, while its rightmost place lies just inside the
    // right edge.
    EXPECT_LT(least, view.minX()) << kind;
    EXPECT_NEAR(most, view.maxX() - 18, 20) << kind;
  }
}

TEST_F(OdditiesTest, ThrownWheelsAndOrbsAreMissingUntilTheyReturn) {
  constexpr unsigned kWheel = 389002, kOrb = 390001;
  const auto boss = meet(389, 600);
  run(.1f);
  // A wheel that the boss carries is a visible bullet, so a thrown one shows up as a gap: five,
  // then four, then five again.
  EXPECT_EQ(seen(kWheel), 5);
  boss->castSkill(389000, 0);
  run(.2f);
  EXPECT_EQ(seen(kWheel), 4);
  run(.8f);
  // Keeps the boss from throwing again during the wait, which would leave a gap when the wheels
  // are counted.
  boss->setSkillCD(389000, 1000);
  run(1.2f);
  EXPECT_EQ(seen(kWheel), 5) << "the thrown wheel has come back";
  boss->cleanup();

  const auto crystal = meet(390, 600);
  for (const unsigned skill : {390000u, 390010u}) crystal->setSkillCDWithRandomCD(skill, .01f, false);
  // Polls every tenth of a second and gives up after about 30 s. That is above both limits below,
  // so orbs that never reach the number fail the test instead of hanging it.
  const auto secondsUntil = [&](long orbs) {
    float time = 0;
    while (seen(kOrb) != orbs && time < 30) run(.1f), time += .1f;
    return time;
  };
  run(.1f);
  EXPECT_EQ(seen(kOrb), 8);
  EXPECT_LT(secondsUntil(0), 25) << "it throws all orbs one after the other";
  // The thrown orbs are bullets with another number, so eight of these are in the air when no
  // carried orb is visible.
  EXPECT_EQ(flying(390002).size(), 8u);
  EXPECT_LT(secondsUntil(8), 6) << "four orbs return at a time";
  EXPECT_TRUE(flying(390002).empty());
}

TEST_F(OdditiesTest, SomeBossesKeepSuperArmorLonger) {
  // `left` is the share of the base HP. At .9 no buff is expected, which counts as 0 seconds. At
  // .7 the buff lasts 5 s, and at .4 it lasts 10 s.
  const struct { float left, seconds; } cases[] = {{.9f, 0}, {.7f, 5}, {.4f, 10}};
  for (const auto& [left, seconds] : cases) {
    const auto boss = meet(389, 700);
    boss->setIsMainBattleTarget(true);
    boss->setHP(left * boss->getSumHPBase());
    // Eight hurts with pauses take 3.2 s, less than the shortest buff of 5 s, so a buff caused by
    // them is still there to be read.
    for (int hurts = 0; hurts < 8; ++hurts) boss->setState(QZGameObj::HURT), run(.4f);
    const auto& buffs = boss->getBuffArray();
    EXPECT_EQ(buffs.empty() ? 0 : buffs.front()->getDuration(), seconds);
    boss->cleanup();
  }
}

TEST_F(OdditiesTest, ImitatorsFlowerHealsNearbyEnemies) {
  // One enemy stands 100 points from the healer and the other 400. With equal HP at the start, a
  // difference at the end comes from the distance.
  const auto healer = meet(403, 600), near = meet(322, 500), far = meet(322, 200);
  for (const auto& one : {healer, near, far}) one->setHP(50);
  healer->castSkill(403010, 0);
  run(3);
  EXPECT_GT(healer->getHP(), 60);
  EXPECT_GT(near->getHP(), 55);
  EXPECT_EQ(far->getHP(), 50);
}

TEST_F(OdditiesTest, WeakenedTotemGetsSuperArmor) {
  const auto totem = meet(468, 600);
  totem->setSkillCDWithRandomCD(468000, .01f, false);
  run(.3f);
  // The skill may be cast almost at once, yet it gives no armour at full HP. The same totem gets
  // it after its HP falls to .7 of the base.
  EXPECT_FALSE(totem->getSuperArmorEnabled());
  totem->setHP(.7f * totem->getSumHPBase());
  run(3);
  EXPECT_TRUE(totem->getSuperArmorEnabled());
}

TEST_F(OdditiesTest, BurstsHaveTheRotationAndSizeOfTheirSigns) {
  meet(478, 600)->castSkill(478010, 0);
  run(.7f);
  const auto bursts = flying(478092);
  ASSERT_EQ(bursts.size(), 2u);
  EXPECT_FLOAT_EQ(bursts[0]->getSprite()->getRotation(), -20);
  // The sign of the horizontal scale may only tell which way the burst is mirrored, so the size is
  // compared without it.
  EXPECT_FLOAT_EQ(std::abs(bursts[0]->getScaleX()), .7f);
  EXPECT_FLOAT_EQ(bursts[1]->getSprite()->getRotation(), 20);
  EXPECT_FLOAT_EQ(std::abs(bursts[1]->getScaleX()), 1);
}

TEST_F(OdditiesTest, SummonedPetCastsItsUltimateAndLeaves) {
  auto& pets = *QZPetFactory::sharedFactory();
  // The factory is shared, so it needs this fight's scheduler and action manager before the
  // summoning, or the pet wouldn't run on the fight's time.
  pets.setScheduler(field.getFightScheduler()), pets.setActionManager(field.getFightActionManager());
  meet(478, 600)->castSkill(478030, 0);
  std::set<unsigned> cast;
  // Besides looking for the pet, each call notes the skill that it is casting. Clones don't count,
  // neither as the pet nor for the skills.
  const auto isThere = [&] {
    for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES))
      if (auto* pet = dynamic_cast<QZPetObject*>(one.get()); pet && !pet->getIsClone())
        return cast.insert(pet->getCurrSkillID()), true;
    return false;
  };
  for (int i = 0; i < 60 && !isThere(); ++i) run(.1f);
  EXPECT_TRUE(isThere());
  for (int i = 0; i < 200 && isThere(); ++i) run(.1f);
  EXPECT_FALSE(isThere());
  // The number 0 is noted whenever the pet casts nothing. Without it a single skill must remain,
  // one whose number ends in 040.
  cast.erase(0);
  ASSERT_EQ(cast.size(), 1u);
  EXPECT_EQ(*cast.begin() % 1000, 40u);
  pets.setScheduler(nullptr), pets.setActionManager(nullptr);
}

TEST_F(OdditiesTest, StolenPointsComeBack) {
  // Pairs each buff with the getter of the points that it steals, so one loop can test HP and MP.
  const struct {
    unsigned buff;
    float (QZRoleObj::*points)() const;
  } cases[] = {{200016, &QZRoleObj::getHP}, {200017, &QZRoleObj::getMP}, {200018, &QZRoleObj::getMP}};
  for (const auto& [number, points] : cases) {
    // Both values start low in each case, so the points from the previous buff can't pass for
    // returned ones.
    hero->setHP(10), hero->setMP(0);
    const auto* record = gameData().getBuffDataByID(number);
    const Ref<QZBuffObj> buff(
        QZBuffFactory::sharedFactory()->createBuff(record, field.getFightScheduler(), field.getFightActionManager()));
    buff->setEffectValue(50);
    buff->applyToTarget(hero, nullptr);
    run(2);
    EXPECT_LT((hero->*points)(), 20) << number;
    run(12);
    EXPECT_GE((hero->*points)(), 50) << number;
    // The effect value is 50, so a second return would lift the points to 100 or more.
    EXPECT_LT((hero->*points)(), 100) << number << " gives the points back only once";
  }
}

TEST_F(OdditiesTest, BatMotherHasAtMostElevenBats) {
  const auto mother = meet(330, 600);
  // Casts once more, gives the bat time to appear and returns the number of bats. The mother is in
  // the same pool, hence the minus one.
  const auto callsAgain = [&] {
    mother->castSkill(330020, 0);
    run(1.5f);
    return count(POOL_ENEMIES) - 1;
  };
  for (size_t bats = 1; bats <= 11; ++bats) EXPECT_EQ(callsAgain(), bats);
  // The twelfth call must add nothing.
  EXPECT_EQ(callsAgain(), 11u);
  // Slays a single bat. `std::exchange` returns the old flag and sets it, so the condition holds
  // just for the first enemy whose master is the mother; the mother herself is passed over.
  field.forEachFoe(POOL_ENEMIES, [&, fallen = false](QZGameObj& one) mutable {
    if (one.getMaster() == mother && !std::exchange(fallen, true)) one.setState(QZGameObj::DYING, true);
  });
  run(2);
  // The mother and ten bats are left. The next call fills the gap, and eleven bats are there
  // again.
  EXPECT_EQ(count(POOL_ENEMIES), 11u);
  EXPECT_EQ(callsAgain(), 11u);
}

// Keeps the witch in a member, so a test can slay her after the hero is caught.
struct HeartTest : OdditiesTest {
  static constexpr unsigned kPiece = 384002;
  /// Returns whether the hero was caught: it hangs in the middle of the picture and can't move.
  bool catchHero() {
    witch = meet(384, 650);
    field.getCurGameLayer()->setCameraPosition({800, 160}, 0);
    witch->castSkill(384000, 0);
    // Stops as soon as the hero is paused, or after about 3 s. It uses `watch` and not `run`,
    // because the bullets of this time must be in the numbers that `times` counts later.
    for (float time = 0; time < 3 && !hero->getIsPaused(); time += .1f) watch(.1f);
    return hero->getIsPaused();
  }
  Ref<QZEnemyObj> witch;
};

TEST_F(HeartTest, BurstingHeartReplacesTheHero) {
  ASSERT_TRUE(catchHero());
  EXPECT_NEAR(hero->getPosition().x, 800, 16);
  EXPECT_NEAR(hero->getPosition().y, 123, 16);
  watch(1);
  EXPECT_EQ(times(kPiece), 11);
  // The hero is still the current role while the pieces appear. Another one takes its place during
  // the next 1.5 s, and 9 s later the hero must be back and movable.
  EXPECT_EQ(field.getCurRole(), hero);
  watch(1.5f);
  EXPECT_EQ(times(384003), 2) << "the heart beats once";
  EXPECT_NE(field.getCurRole(), hero);
  watch(9);
  EXPECT_EQ(field.getCurRole(), hero);
  EXPECT_FALSE(hero->getIsPaused() || hero->getIsOutOfControl());
}

TEST_F(HeartTest, HeroIsReleasedWhenTheWitchDies) {
  ASSERT_TRUE(catchHero());
  // The release must come with the death itself, before another frame runs. The 3 s afterwards
  // show that no heart replaces the hero later.
  witch->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, 1e6, false);
  EXPECT_FALSE(hero->getIsPaused());
  watch(3);
  EXPECT_FALSE(hero->getIsPaused());
  EXPECT_EQ(field.getCurRole(), hero);
}

TEST_F(HeartTest, RevivedHeroCannotBeCaught) {
  // The buff has to be there before the witch casts. `catchHero` then waits its whole time in
  // vain.
  battles().applyBuffToGameObj(200011, hero, nullptr);
  EXPECT_FALSE(catchHero());
}

}  // namespace
