// Other players' heroes that walk around in the town.
#include "Classes/town/passers_by.h"

#include <set>

#include "Classes/ai_heroes/townsfolk.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/town/home_town_layer.h"
#include "Classes/town/walker.h"
#include "engine/time/scheduler.h"
#include "tests/game_tables.h"
#include "tests/net/play.h"

namespace {

// Drives PassersBy over a real town layer with a scheduler that moves only when a test advances
// it. Rows of JSON become heroes through createTownsfolk, invite hands them to PassersBy, and run
// lets time pass before getPresent shows who is there. One test leaves PassersBy out and sets a
// Walker on a hero directly. Heroes that a test adds to the town itself must also be cleaned up by
// it.
struct PassersByTest : testing::Test {
  const GameTables tables;

  PassersByTest() {
    srand48(1);
    town = QZHomeTownLayer::createWithLevelData(gameData().getData<QZLevelData>(100901));
    people = new PassersBy(*town, scheduler, actions);
  }
  ~PassersByTest() override {
    // PassersBy was built from *town, so it is emptied and released while the town still exists.
    people->sendAway();
    people = nullptr;
    scheduler->cancelAll();
    town = nullptr;
    endFrame();
  }
  void run(float seconds) {
    // A step begins while the sum is below seconds, so the total may exceed it by up to a
    // thirtieth.
    for (float time = 0; time < seconds; time += 1.f / 30) scheduler->advance(1.f / 30), endFrame();
  }
  std::set<std::string> names() const {
    // Equal names collapse in a set, so its size counts heroes only if their names differ, as "0"
    // to "14" do below.
    std::set<std::string> all;
    for (const auto& one : people->getPresent()) all.insert(one->getRoleInfoDesc()->getRoleName());
    return all;
  }

  Ref<Scheduler> scheduler = make<Scheduler>();
  Ref<ActionManager> actions = make<ActionManager>();
  Ref<QZHomeTownLayer> town;
  Ref<PassersBy> people;
};

TEST_F(PassersByTest, HeroesStandWalkLeaveAndReturn) {
  Json::Value list;
  for (int i = 0; i < 15; ++i)
    list.append(json(
        ("[" + std::to_string(i % 5 + 1) + ", 0, 511005, 0, \"" + std::to_string(i) + R"(", 0, {"equips": []}, 0])")
            .c_str()));
  const Ref<QZRoleObj> player = createTownsfolk(json(R"([[1, 0, 0, 0, "我"]])")).at(0);
  player->addSpriteToTown(town, {600, 60});
  town->setRoleInTown(player);
  // Fifteen are invited but at most twelve may be present, which leaves some waiting for a place.
  people->invite(createTownsfolk(list));
  run(.6f);
  EXPECT_EQ(names().size(), 1u) << "one after the other";
  run(7);
  const auto first = names();
  EXPECT_EQ(first.size(), 12u);

  std::set<std::string> gone, back;
  bool stands = false, walks = false;
  const Rect ground = town->getLevelTotalRegion();
  for (int i = 0; i < 600; ++i) {
    run(.5f);
    const auto now = names();
    EXPECT_LE(now.size(), 12u);
    // A name of the first group goes into gone when it is missing, and into back when it is seen
    // again after that. One that never leaves enters neither set.
    for (const std::string& name : first)
      if (!now.contains(name) || gone.contains(name)) (now.contains(name) ? back : gone).insert(name);
    for (const auto& one : people->getPresent()) {
      (one->getVelocity() == Point{} ? stands : walks) = true;
      EXPECT_TRUE(ground.contains(one->getPosition()));
      // Only standing heroes must keep their distance from the player at x = 600; those who walk
      // may pass.
      if (one->getVelocity() == Point{}) EXPECT_GT(std::abs(one->getPosition().x - 600), 75) << "in the player's way";
    }
  }
  EXPECT_TRUE(stands && walks);
  EXPECT_GT(back.size(), 1u) << "of " << gone.size() << " who have gone";
  player->cleanup();
}

TEST_F(PassersByTest, HeroCanBeSentToACharacter) {
  constexpr int kShop = 32;
  constexpr unsigned kKeeper = 600004;
  const Ref<QZRoleObj> one = createTownsfolk(json(R"([[3, 0, 0, 0, "甲"]])")).at(0);
  // The destination is set before awake, so it is known when the hero starts to move.
  one->getRoleInfoDesc()->setFlagForRandomDestination(kShop);
  one->setMind(fresh<Walker>());
  one->setScheduler(scheduler);
  one->addSpriteToTown(town, {600, 30});
  one->awake();
  run(20);
  EXPECT_NEAR(one->getPosition().distance(town->getNPCPosInMapByID(kKeeper)), 40, 5);
  one->cleanup();
}

TEST_F(PassersByTest, PetsFollowTheirHeroes) {
  // The first row has nonzero fourth and eighth values and the second has neither, so only the
  // first hero gets a pet and an artifact that takes effect.
  people->invite(createTownsfolk(json(R"([[3, 0, 0, 213, "甲", 0, {}, 500600], [2, 0, 0, 0, "乙"]])")));
  run(2);
  ASSERT_EQ(people->getPresent().size(), 2u);
  const Ref<QZRoleObj> rider = people->getPresent()[0], walker = people->getPresent()[1];
  const Ref<QZGameObj> pet(rider->getMind()->getPet());
  ASSERT_TRUE(pet);
  EXPECT_EQ(pet->getTownLayer(), town);
  EXPECT_FALSE(walker->getMind()->getPet());
  EXPECT_TRUE(rider->getIsArtifactTakeEffect());
  EXPECT_FALSE(walker->getIsArtifactTakeEffect());
  for (int i = 0; i < 60; ++i) {
    run(1);
    // The distance counts only while the hero is awake, but the pet has to fall asleep and wake
    // together with him.
    if (!rider->getSleep()) EXPECT_LT(pet->getPosition().distance(rider->getPosition()), 250);
    EXPECT_EQ(pet->getSleep(), rider->getSleep());
  }
}

TEST_F(PassersByTest, UnknownHeroesAreLeftOut) {
  const auto all = createTownsfolk(json(R"([[1, 0, 1, 0, "甲", 0, {"equips": []}, 0], [77, 0, 0, 0, "乙"], "丙", {},
      [3], [-1], [2, "x", {}, [], 5, null, [1], 0]])"));
  // Three of seven entries remain. An unknown number, a bare string or an empty object doesn't
  // spoil the rest of the list.
  ASSERT_EQ(all.size(), 3u);
  EXPECT_EQ(all[0]->getRoleInfoDesc()->getRoleName(), "甲");
  EXPECT_EQ(all[0]->getRoleInfoDesc()->getWeaponID(), 0) << "the hero has no weapon";
  EXPECT_TRUE(createTownsfolk({}).empty());
}

}  // namespace
