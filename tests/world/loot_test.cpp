/*
 * Checks what becomes of loot in a running fight: orbs that fly to a hero, items that lie on the
 * ground, drops of dead enemies, and the pictures they are drawn with. A typical test drops
 * something, lets the fight run for some seconds and then compares the hero's values, the bag and
 * the number of objects in POOL_LOOT. The waiting times matter, because they are chosen to fall
 * before or after a flight or a lifetime ends. Spirit and items go to the bag, while the other
 * orbs change the fighter itself.
 */
#include "Classes/world/loot/loot.h"

#include "Classes/enemies/enemy_drops.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/world/field/battle_manager.h"
#include "engine/draw/sprite_frame.h"
#include "engine/files/files.h"
#include "tests/world/heroic_fight.h"

namespace {

struct LootTest : HeroicFight {
  // Items taken in one test must not be in the bag when the next one counts them.
  ~LootTest() override { purgeBag(); }

  // Builds a record on the fly, so that a test needs no row in the tables. The value is 5 for each
  // category, which is where the gains of about 5 in the tests come from.
  QZFloatLoot* orb(int category, Point place) {
    const std::string row = R"({"value": 5, "category": )" + std::to_string(category) + "}";
    auto* loot =
        QZFloatLoot::create(record<QZLootData>(row.c_str()), field.getFightScheduler(), field.getFightActionManager());
    loot->enterFight(place);
    return loot;
  }
};

TEST_F(LootTest, OrbsFlyToTheHeroAndHelpIt) {
  const struct {
    QZLoot::KIND kind;
    std::function<float()> of;
  } rows[] = {{QZLoot::HEALTH, [&] { return hero->getHP(); }},
              {QZLoot::MANA, [&] { return hero->getMP(); }},
              {QZLoot::SPIRIT, [&] { return static_cast<float>(bag().getSpirit()); }},
              {QZLoot::HYPER_ENERGY, [&] { return hero->getHyperEnergy(); }}};
  // Makes room for the gain: at full HP or MP, 5 more points might not show.
  hero->setHP(10), hero->setMP(10);
  for (const auto& [kind, of] : rows) {
    const float before = of();
    orb(kind, {500, 60});
    run(.4f);
    EXPECT_EQ(count(POOL_LOOT), 1u);  // the orb still rises
    run(1.5f);
    // For example, 10 HP must become at least 14. The orb is worth 5, so the check leaves a
    // tolerance of one point.
    EXPECT_GE(of(), before + 4) << kind;
    EXPECT_EQ(count(POOL_LOOT), 0u);
  }
}

TEST_F(LootTest, SpiritWaitsForARevivalAndOtherOrbsFade) {
  const long long spirit = bag().getSpirit();
  orb(QZLoot::HEALTH, {500, 60});
  orb(QZLoot::SPIRIT, {500, 60});
  // The hero has to die while both orbs are still on their way. Of the two, the spirit orb then
  // remains in the pool.
  hero->takeDamage(QZGameObj::UNREDUCED, 1e9f, false);
  run(3);
  EXPECT_EQ(count(POOL_LOOT), 1u);
  EXPECT_EQ(bag().getSpirit(), spirit);
  field.placeCurRole({300, 8});
  hero->revive();
  run(1);
  EXPECT_EQ(bag().getSpirit(), spirit + 5);
}

TEST_F(LootTest, OrbFliesToTheReplacementHero) {
  ASSERT_TRUE(field.switchToReplacementRole(2));
  // Must be read after the switch, since getCurRole returns the fighter that is active now.
  QZRoleObj& other = *field.getCurRole();
  other.setHP(10);
  orb(QZLoot::HEALTH, {500, 60});
  run(2);
  EXPECT_GE(other.getHP(), 14) << "the orb is for the hero that fights now";
  EXPECT_EQ(count(POOL_LOOT), 0u);
}

TEST_F(LootTest, ItemsStayOnTheGroundUntilTheyAreTaken) {
  constexpr int kCharm = 503000;
  auto& manager = battles();
  // The row gives loot of this ID a lifetime of 4 seconds, which the waiting times below are built
  // around.
  const auto* record = enter<QZLootData>(kCharm, R"({"category": 80, "lifecycle": 4})");
  const Ref<QZItem> item = createItemByID(kCharm);
  item->setAmount(3);

  const Ref<QZDropLoot> far = manager.dropLoot(record, {700, 90});
  run(1);
  EXPECT_EQ(far->getPosition(), (Point{700, 8}));
  const unsigned size = bag().getBagSize();
  // With no room at all, the item within the hero's reach has to stay where it is, next to the one
  // far away.
  bag().setBagSize(0);
  manager.dropLoot(item, {300, 90});
  run(1);
  EXPECT_EQ(count(POOL_LOOT), 2u) << "a full bag takes nothing";
  bag().setBagSize(size);
  // The item is now taken without being dropped again. The far loot is 2.2 seconds old here and
  // still lies there.
  run(.2f);
  EXPECT_EQ(count(POOL_LOOT), 1u);
  EXPECT_EQ(bag().anyItemByDataID(kCharm)->getAmount(), 3u);
  // Brings the age of the far loot to 4.3 seconds, past its lifetime of 4. The amount in the bag
  // stays 3, so it vanished and wasn't taken.
  run(2.1f);
  EXPECT_EQ(count(POOL_LOOT), 0u) << "its lifetime is over";
  EXPECT_EQ(bag().anyItemByDataID(kCharm)->getAmount(), 3u);
}

TEST_F(LootTest, DeadEnemiesDropTheLootOfTheirRow) {
  constexpr unsigned kCharm = 503000;
  enter<QZLootData>(kCharm, R"({"category": 80})");
  const auto* row = enter<QZEnemyData>(399001, R"({"resource_id": 301, "base_hp": 10, "contributed_spirit": 3,
      "drop_spirit_counts": [0, 7], "drop_info": [0, 503000, 1.0]})");
  const Ref<QZEnemyObj> enemy(
      QZEnemyFactory::sharedFactory()->createEnemy(row, field.getFightScheduler(), field.getFightActionManager()));
  field.placeEnemy(enemy, {600, 8});
  // The region ends at x = 500, but the enemy stands at 600. Its loot is expected at 480, which is
  // 20 points inside the edge.
  enemy->setLimitationRegion({0, 0, 500, 300});
  const long long spirit = bag().getSpirit();
  // Called directly, so the enemy needn't be killed. The spirit rises by the 7 of
  // drop_spirit_counts, without the 3 of contributed_spirit.
  dropEnemyLoots(*enemy, enemy->getObjCenter());
  run(3);
  EXPECT_EQ(bag().getSpirit(), spirit + 7);
  bool lies = false;
  for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT))
    lies |= one->getData()->id == kCharm && one->getPosition() == Point{480, 8};
  EXPECT_TRUE(lies) << "it falls where the hero can reach it";
}

TEST_F(LootTest, AllLootHasAPicture) {
  constexpr unsigned kLast = 600000;
  const auto expectPicture = [](const QZLootData* record, int picture) {
    const Ref<QZDropLoot> loot(QZDropLoot::create(record, nullptr, nullptr));
    const auto id = static_cast<int>(record->id.raw());
    // Loot of this category is given an item before its sprite is requested; the others do
    // without.
    if (record->category == QZLoot::ITEM) loot->setItem(createItemByID(id));
    loot->setResourceID(picture);
    const QZAnimation* shown = loot->getSprite(true)->getAnimation();
    EXPECT_TRUE(shown && shown->getSpriteFrameByIndex(0, 0)) << id;
  };
  // IDs have gaps, so each number is tried and those without a row are skipped.
  for (unsigned id = 1; id < kLast; ++id)
    if (const auto* record = gameData().getData<QZLootData>(id)) expectPicture(record, 0);
  constexpr int kUndrawn = 999999;
  expectPicture(gameData().getData<QZLootData>(503000), kUndrawn);
  // Replaces the row used one line above, so it has to come last. Now the record itself names the
  // picture that doesn't exist, and loot must again have something to show.
  expectPicture(enter<QZLootData>(503000, R"({"resource_id": 999999, "category": 80})"), 0);
}

TEST_F(LootTest, LootTipReadsNoFilesDuringTheFight) {
  constexpr int kCharm = 503000;
  textures().removeUnused();  // other tests may have loaded the icon
  // Held until the end of the test, so that what the drop has loaded stays in use while the tip is
  // created.
  const Ref<QZDropLoot> loot = battles().dropLoot(createItemByID(kCharm), {700, 90});
  std::string read;
  files().setWatcher([&](std::string_view file) { read += file; });
  createItemByID(kCharm)->createTip(kWhite, 0, 1);
  // The watcher refers to a local string and has to be removed before that goes out of scope.
  files().setWatcher(nullptr);
  EXPECT_EQ(read, "");
}

TEST_F(LootTest, RemainingLootFliesToTheHero) {
  auto& manager = battles();
  hero->setHP(10);
  // 10 HP and the value of 40 make the 50 expected below, although the loot starts far from the
  // hero.
  manager.dropLoot(record<QZLootData>(R"({"category": 16, "value": 40})"), {1500, 8})->flyToHero();
  run(2);
  EXPECT_GE(hero->getHP(), 50);
  EXPECT_EQ(count(POOL_LOOT), 0u);

  const long long spirit = bag().getSpirit();
  ASSERT_TRUE(field.switchToReplacementRole(2)) << "another hero replaces the player's";
  orb(QZLoot::SPIRIT, {1500, 60});
  // Long enough for the orb to set off, but not to arrive. The hero then changes in mid-flight,
  // and the spirit must still be counted exactly once.
  run(.6f);
  field.switchToNormalRole();
  run(2);
  EXPECT_EQ(bag().getSpirit(), spirit + 5);
}

}  // namespace
