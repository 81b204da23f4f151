// The eggs that the server hides in levels.
#include "Classes/battle/level_things.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/levels/eggs/easter_egg_helper.h"
#include "Classes/lib/json.h"
#include "Classes/world/field/killings_info.h"
#include "Classes/world/mechanisms/mohist_organ.h"
#include "tests/world/heroic_fight.h"

namespace {

// Hides an egg in a level, moves the hero near it and checks which objects appear, what is dropped
// and whether the egg counts as broken. hide() hands the egg to the egg manager and then builds
// LevelThings anew, because the objects are placed from what the manager knows at that moment.
// After that, stand() moves the hero and go() gives the objects frames in which to react. prizes()
// and isBroken() read the outcome, and the destructor purges the shared manager so that no egg is
// left for the next test.
constexpr int kLevel = 6, kPrize = 503103;

struct EggTest : HeroicFight {
  EggTest() {
    enter<QZMohistOrganData>(2, R"({"mohist_organ_type": 1, "bounding": [-20, -8, 40, 20]})");
    enter<QZMohistOrganData>(3, R"({"mohist_organ_type": 3})");
    level = record<QZSubLevelData>("{}", kLevel);
    field.level = kLevel;
  }
  ~EggTest() override {
    things = nullptr;
    QZLevelEasterEggHelper::purgeSharedManager();
  }

  /// Adds an egg with these triggers, and places the level's objects again.
  void hide(const std::string& triggers, const std::string& rewards = R"([{"rewardid": 503103}])") {
    const std::string egg =
        R"({"eggid": 7, "eggpos": 400, "rewards": )" + rewards + R"(, "triggers": )" + triggers + "}";
    easterEggs().analyseLevelEasterEggs(*parseJson(R"({"6": [)" + egg + "]}"));
    things = nullptr;
    // At 300 the hero is still too far away for the egg's objects to appear; the tests then go to
    // 450, where they do.
    stand({300, 8});
    things = std::make_unique<LevelThings>(field, *level);
    go(.1f);
  }
  void go(float seconds) {
    // Adding .5 before the cast rounds to the nearest frame: go(.1f) runs 3 frames, go(.5f) 15 and
    // go(1) 30. The level's objects are updated before the fight in each frame.
    for (int frames = static_cast<int>(seconds * 30 + .5f); frames > 0; --frames) things->update(), run(1.f / 30);
  }
  // The cast picks the setPosition that QZMovableObj declares, whatever the hero's own class
  // declares under that name.
  void stand(Point place) { static_cast<QZMovableObj&>(*hero).setPosition(place); }
  QZMovableObj* firstOf(GAME_ELEMENT_POOL_TYPE pool) {
    const auto& all = field.getCurElementPoolCluster().getStagedPoolByType(pool);
    return all.empty() ? nullptr : all.begin()->get();
  }
  void slay(QZGameObj& foe) {
    foe.takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 1e6f, false, true);
    post(QZ_EVENT_GAME_OBJ_KILLED, fresh<QZKillingsInfo>(hero, &foe));  // as the scene of a fight does
    go(.5f);
  }
  /// Counts prizes in the bag and on the ground.
  int prizes() {
    auto count = static_cast<int>(getAmountInBag(kPrize) - before);
    for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT)) {
      const QZItem* item = static_cast<QZLoot&>(*one).getItem();
      // Loot may have no item, so the pointer is checked first. Each matching loot adds one, while
      // the bag adds its whole amount.
      count += item && item->getIdentify() == kPrize;
    }
    return count;
  }
  static bool isBroken() { return !easterEggs().getLastBrokenEggsJson().isNull(); }

  // Read once, before the constructor's body runs, so prizes() counts what was gained since then.
  const unsigned before = getAmountInBag(kPrize);
  Ref<QZSubLevelData> level;
  std::unique_ptr<LevelThings> things;
};

/// The egg has a plate, and an enemy that guards a prize.
TEST_F(EggTest, EggSentTwiceDropsItsPrizeOnceAndDoesntBlockTheLevel) {
  // The triggers form a chain: stepping on the first organ brings the enemy, and the enemy's death
  // releases the prize.
  constexpr const char* kTriggers = R"([{"triggertype": 0, "organid": 2, "xrange": [0.5, 0.6]},
                                        {"triggertype": 1, "organid": 3, "enemyid": 301, "xrange": [0.5, 0.6]}])";
  // Both calls use egg id 7, so the second must not add another guard or prize.
  hide(kTriggers), hide(kTriggers);
  EXPECT_FALSE(firstOf(POOL_ORGANS)) << "the player hasn't come so far yet";
  stand({450, 8});
  go(.1f);
  ASSERT_TRUE(firstOf(POOL_ORGANS));
  EXPECT_FALSE(firstOf(POOL_ENEMIES));
  stand(firstOf(POOL_ORGANS)->getPosition());
  go(.5f);
  auto* guard = dynamic_cast<QZGameObj*>(firstOf(POOL_ENEMIES));
  ASSERT_TRUE(guard);
  EXPECT_EQ(count(POOL_ENEMIES), 1u);
  EXPECT_FALSE(guard->holdsUpLevel());
  EXPECT_EQ(prizes(), 0);
  slay(*guard);
  EXPECT_EQ(prizes(), 1);
  // The key is the level and the list holds the ids of its broken eggs.
  EXPECT_EQ(easterEggs().getLastBrokenEggsJson(), *parseJson(R"({"6": [7]})"));

  hide(kTriggers);
  stand({450, 8});
  go(.1f);
  EXPECT_FALSE(firstOf(POOL_ORGANS)) << "the server hasn't heard of it yet";
}

TEST_F(EggTest, StayingOnThePlateGivesOnePrize) {
  hide(R"([{"triggertype": 0, "organid": 2, "xrange": [0.5, 0.6]}])");
  stand({450, 8});
  go(.1f);
  ASSERT_TRUE(firstOf(POOL_ORGANS));
  stand(firstOf(POOL_ORGANS)->getPosition());
  // The hero stays for 30 frames, but a plate that fired again in each of them would give more
  // than one prize.
  go(1);
  EXPECT_EQ(prizes(), 1);
  EXPECT_TRUE(isBroken());
}

TEST_F(EggTest, EggBreaksByChanceAndOnlyByKnownTriggers) {
  // In turn: a chance of zero, an unknown trigger type, no triggers at all, and a certain trigger
  // without rewards. The case that breaks the egg comes last, so the others begin with an unbroken
  // one.
  const struct {
    const char *triggers, *rewards;
    bool breaks;
    int prizes;
  } cases[] = {
      {R"([{"triggertype": 2, "organid": 3, "probability": 0}])", R"([{"rewardid": 503103}])", false, 0},
      {R"([{"triggertype": 5, "organid": 3, "probability": 1}])", R"([{"rewardid": 503103}])", false, 0},
      {"[]", R"([{"rewardid": 503103}])", false, 0},
      {R"([{"triggertype": 2, "organid": 3, "probability": 1}])", "[]", true, 0},
  };
  for (const auto& [triggers, rewards, breaks, prizes] : cases) {
    SCOPED_TRACE(triggers);
    hide(triggers, rewards);
    stand({450, 8});
    go(.1f);
    slay(*foe({600, 8}));
    EXPECT_EQ(isBroken(), breaks);
    // The name bound by the loop hides the method, hence this->.
    EXPECT_EQ(this->prizes(), prizes);
  }
}

}  // namespace
