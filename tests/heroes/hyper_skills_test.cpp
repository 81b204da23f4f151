// The hyper skills of fashions and suits.
#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/game_events.h"
#include "Classes/world/buffs/buff_obj.h"
#include "tests/world/heroic_fight.h"

namespace {

// Enters the hyper state in different clothes and watches what appears in the fight. The random
// seed is fixed to make runs repeatable, and the hero faces right, so a positive x offset lies
// ahead.
struct HyperSkillsTest : HeroicFight {
  static constexpr float kWholeHP = 1e6f;
  HyperSkillsTest() {
    srand48(1);
    hero->setOrientation(1);
  }

  void wear(const std::vector<int>& pieces) {
    for (const int piece : pieces)
      hero->getRoleInfoDesc()->setEquipedItem(static_cast<QZEquipItem*>(createItemByID(piece)));
  }
  // Places an enemy relative to the hero, with so many HP that the damage can be read as a
  // difference. Tests that remove their victims hold them in a Ref, since this returns a plain
  // pointer.
  Boxer* victim(Point ahead) {
    Boxer* one = foe(hero->getPosition() + ahead);
    one->setHP(kWholeHP);
    one->rooted = true;
    run(.1f);
    return one;
  }
  // Fills the energy up to its base first, as the state has to be paid for. A failed ASSERT leaves
  // only this helper; the test that called it goes on.
  void enterHyperState() {
    hero->increaseHyperEnergy(hero->getHyperEnergyBase());
    ASSERT_TRUE(hero->enterHyperState());
  }
  // Objects that sleep stay in the hero's list, so its size alone doesn't tell whether a skill has
  // ended.
  size_t running() {
    size_t count = 0;
    for (const auto& one : hero->getControllableObjs()) count += !one->getSleep();
    return count;
  }
  size_t bullets() { return count(POOL_BULLETS); }
};

TEST_F(HyperSkillsTest, EachSkillHurtsEnemiesAndEnds) {
  // The last number is both the time a skill gets to hurt somebody and its deadline: after it,
  // nothing may still be running and no bullet may be left.
  const struct {
    const char* what;
    std::vector<int> worn;
    float distance, lasting;
  } rows[] = {{"thunder", {501000}, 70, 1},
              {"a cloud of fire", {501020}, 50, 2},
              {"flying swords", {501040}, 60, 2},
              {"many stones", {501150}, 60, 16},
              {"swords of a suit", {511003, 511103, 511203}, 60, 4},
              {"a guardian", {511006, 511106, 511206}, 90, 8},
              {"a fighter", {511007, 511107, 511207}, 80, 13},
              {"one stone", {501150, 511501}, 60, 16}};
  for (const auto& [what, worn, distance, lasting] : rows) {
    SCOPED_TRACE(what);
    hero->getRoleInfoDesc()->clearAllEquipedItem();
    const Ref<Boxer> before(victim({distance, 0})), behind(victim({-distance, 0}));
    wear(worn);
    enterHyperState();
    run(lasting);
    // The lower HP of the two decides, so a skill that strikes on one side only passes as well.
    EXPECT_LT(std::min(before->getHP(), behind->getHP()), kWholeHP - 1);
    EXPECT_EQ(running(), 0u);
    EXPECT_EQ(bullets(), 0u);
    for (const auto& one : {before, behind}) one->cleanup();
    hero->exitHyperStateForcily();
    run(.3f);
  }
}

TEST_F(HyperSkillsTest, BetterFashionsDoMoreDamage) {
  // Each list goes from the weakest fashion to the strongest. Each must do more than 1.2 times the
  // damage of the one before; the first is compared with 0 and only has to do some.
  const std::vector<int> kinds[] = {
      {501080, 501000, 501010}, {501090, 501020, 501030}, {501100, 501040, 501050}, {501150, 501160}};
  for (const auto& kind : kinds)
    for (float before = 0; const int fashion : kind) {
      SCOPED_TRACE(fashion);
      srand48(1);
      hero->getRoleInfoDesc()->clearAllEquipedItem();
      const Ref<Boxer> right(victim({50, 0})), left(victim({-50, 0}));
      wear({fashion});
      enterHyperState();
      // The length of the list picks the time: the only pair holds the stones, which need 16
      // seconds. A third fashion in that list, or another list of two, would get the wrong time.
      run(kind.size() == 2 ? 16 : 2);
      const float lost = 2 * kWholeHP - right->getHP() - left->getHP();
      EXPECT_GT(lost, 1.2f * before);
      before = lost;
      for (const auto& one : {right, left}) one->cleanup();
      hero->exitHyperStateForcily();
      run(.3f);
    }
}

/// Ends the fight while skills are running: they must not hold references to themselves.
TEST_F(HyperSkillsTest, SkillsAreReleasedWithTheFight) {
  // A fashion and a full suit together start two skills at once, which is why two are expected to
  // run below.
  wear({501150, 511007, 511107, 511207});
  victim({80, 0});
  enterHyperState();
  run(2);
  // Weak references don't keep the objects alive, so any that remains after the end of the frame
  // is held by something else, such as itself.
  std::vector<Weak<QZMovableObj>> all;
  for (const auto& one : hero->getControllableObjs()) all.emplace_back(one);
  for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS)) all.emplace_back(one);
  EXPECT_EQ(running(), 2u);
  EXPECT_GT(all.size(), 3u);
  field.clear();
  endFrame();
  for (const auto& one : all) EXPECT_FALSE(one);
}

TEST_F(HyperSkillsTest, BuffLastsAsLongAsTheStateAndTheFashion) {
  const auto has = [&] {
    const unsigned freezing = 200014;
    const auto& buffs = hero->getBuffArray();
    return std::any_of(buffs.begin(), buffs.end(), [&](const auto& buff) { return buff->getData()->id == freezing; });
  };
  wear({501130, 511003});
  const auto& worn = *hero->getRoleInfoDesc();
  // Two ways to lose the buff: the state ends, or the fashion is taken off. Before each, the same
  // event for the weapon must leave the buff alone, so the listener has to look at which item is
  // meant.
  const std::function<void()> ends[] = {
      [&] { hero->exitHyperStateForcily(); },
      [&] { post(QZ_EVENT_EQUIP_UNLOADING, worn.getEquipedItem(QZEquipItem::FASHION)); }};
  for (const auto& end : ends) {
    enterHyperState();
    post(QZ_EVENT_EQUIP_UNLOADING, worn.getEquipedItem(QZEquipItem::WEAPON));
    EXPECT_TRUE(has());
    end();
    run(.3f);
    EXPECT_FALSE(has());
    hero->exitHyperStateForcily();
    run(.3f);
  }
}

TEST_F(HyperSkillsTest, SwordsStrikeOnBothSides) {
  wear({511003, 511103, 511203});
  // Read after dressing, so the difference of 20 comes from the state and not from the items.
  const float str = hero->getSumStr();
  enterHyperState();
  EXPECT_FLOAT_EQ(hero->getSumStr(), str + 20);
  const Point center = hero->getObjCenter();
  // Takes the last bullet of the pool as the latest one; there must be at least one.
  const auto newest = [&] { return field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).back(); };
  run(1.f / 30);
  EXPECT_GT(newest()->getPosition().x, center.x + 80);
  run(.35f);
  EXPECT_LT(newest()->getPosition().x, center.x - 80);
  run(8);
  EXPECT_FLOAT_EQ(hero->getSumStr(), str);
}

TEST_F(HyperSkillsTest, BeastAppearsForOneCharge) {
  // The second suit goes on without clearing the first. Exactly one beast is expected in each
  // round, so the first must be gone by then.
  for (const std::vector<int>& suit : {std::vector{511008, 511104, 511204}, {511004, 511105, 511205}}) {
    wear(suit);
    enterHyperState();
    ASSERT_EQ(count(POOL_PLAYER_SIDE_STATIC), 1u);
    // A weak reference, or the test itself would keep the beast alive and the check for its end
    // would fail.
    const Weak<QZMovableObj> beast(
        field.getCurElementPoolCluster().getStagedPoolByType(POOL_PLAYER_SIDE_STATIC).front().get());
    EXPECT_EQ(beast->getGroupIndex(), hero->getGroupIndex());
    EXPECT_FLOAT_EQ(static_cast<QZGameObj&>(*beast).getSumStr(), 2 * hero->getAttackValue());
    run(1);
    EXPECT_GT(beast->getPosition().x, hero->getPosition().x + 100);
    run(12);
    EXPECT_FALSE(beast);
    EXPECT_EQ(running(), 0u);
  }
}

}  // namespace
