// The result of a duel, and that it restores the heroes.
#include "Classes/battle/duels/duel.h"

#include "Classes/heroes/body/role_factory.h"
#include "tests/duels/ring.h"

namespace {

struct DuelTest : testing::Test {
  // Takes a share of the hero's full HP, so that heroes of different strength can be compared: .5
  // is half for each of them.
  void setShare(QZRoleObj& hero, float share) { hero.setHP(share * hero.getSumHPBase()); }

  Ring ring;
  Ref<QZRoleObj> left = ring.enter(Ring::person(8), false), right = ring.enter(Ring::person(9), true);
};

TEST_F(DuelTest, ResultIsDecidedOnceByDefeatOrRemainingHP) {
  // Not a share of HP but a mark: the loop below puts such a hero into the state DYING instead of
  // setting HP.
  constexpr float kFalls = 0;
  // `offline` is expected if a tie counts as WON, `online` if it counts as DRAW. After 30 seconds
  // a duel with both standing is open; after 61 the larger share wins, and equal shares give the
  // tie's result. If both have fallen, the first setting gives LOST nevertheless.
  const struct {
    float left, right, seconds;
    Duel::Result offline, online;
  } cases[] = {{1, 1, 30, Duel::OPEN, Duel::OPEN},        {1, kFalls, 30, Duel::WON, Duel::WON},
               {kFalls, .1f, 30, Duel::LOST, Duel::LOST}, {kFalls, kFalls, 30, Duel::LOST, Duel::DRAW},
               {.5f, .4f, 61, Duel::WON, Duel::WON},      {.4f, .5f, 61, Duel::LOST, Duel::LOST},
               {.5f, .5f, 61, Duel::WON, Duel::DRAW}};
  for (const auto& [hpLeft, hpRight, seconds, offline, online] : cases)
    for (const Duel::Result tie : {Duel::WON, Duel::DRAW}) {
      SCOPED_TRACE(testing::Message() << hpLeft << " against " << hpRight << ", tie " << tie);
      const Ref<QZRoleObj> one = ring.enter(Ring::person(8), false), other = ring.enter(Ring::person(9), true);
      Duel duel(*one, *other, 0, {.tie = tie});
      for (const auto& [hero, share] : {std::pair(one, hpLeft), {other, hpRight}})
        share > 0 ? setShare(*hero, share) : void(hero->setState(QZGameObj::DYING, true));
      EXPECT_EQ(duel.advance(seconds), tie == Duel::WON ? offline : online);
      const Duel::Result before = duel.getResult();
      if (before == Duel::OPEN) continue;
      // Turns the HP against the result: a loser gets all of it back, a winner keeps a hundredth.
      // Neither this nor a later `decide` may change what was decided.
      setShare(*one, before == Duel::LOST ? 1 : .01f);
      EXPECT_EQ(duel.advance(1), before);
      duel.decide(Duel::LOST);
      EXPECT_EQ(duel.getResult(), before);
    }
}

TEST_F(DuelTest, AddsHPForTheDuelAndRestoresThem) {
  const struct {
    // Up to 5000 either way nothing is added. Beyond that one side gets half of the whole gap:
    // 5001 gives the left hero 2500.5, and -8000 gives the right one 4000.
    int gap;
    float left, right;  // in addition to ten times the HP
  } cases[] = {{0, 0, 0}, {5000, 0, 0}, {-5000, 0, 0}, {5001, 2500.5f, 0}, {-8000, 0, 4000}};
  const float hp[] = {left->getSumHPBase(), right->getSumHPBase()}, str = left->getSumStr();
  for (const auto& [gap, moreLeft, moreRight] : cases) {
    SCOPED_TRACE(gap);
    {
      // The block ends the duel: its destructor restores the heroes before the checks below.
      const Duel duel(*left, *right, gap);
      EXPECT_NEAR(left->getSumHPBase(), 10 * hp[0] + moreLeft, 1);
      EXPECT_NEAR(right->getSumHPBase(), 10 * hp[1] + moreRight, 1);
      EXPECT_EQ(left->getHP(), left->getSumHPBase());
      // A fifth of the additional HP goes into strength: 2500.5 HP give 500.1.
      EXPECT_NEAR(left->getSumStr(), str + moreLeft / 5, .1f);
      EXPECT_TRUE(left->getIsOnPK() && right->getIsOnPK());
    }
    EXPECT_EQ(left->getSumHPBase(), hp[0]);
    EXPECT_EQ(right->getSumHPBase(), hp[1]);
    EXPECT_EQ(left->getSumStr(), str);
    EXPECT_LE(left->getHP(), hp[0]);
  }
}

TEST_F(DuelTest, HeroesDismountForADuel) {
  const Ref<QZRoleObj> player =
      createRoleByRoleInfoDesc(Rival::read(Ring::person(8)).desc, ring.field.getFightScheduler(), nullptr);
  player->getHero().setUseArtifact(true);
  ring.field.setRole(player, {320, 8});
  ASSERT_TRUE(player->getIsArtifactTakeEffect());
  const Duel duel(*player, *right, 0);
  EXPECT_FALSE(player->getIsArtifactTakeEffect());
}

}  // namespace
