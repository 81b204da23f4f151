// Tests when the enemies of a level appear, and which enemies remain after the level is resumed.
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/battle/battle_field.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/sections/level_section.h"
#include "Classes/levels/spots/normal_spot_info.h"
#include "tests/net/play.h"

namespace {

// Builds a small level from records made in code and lets its sections send enemies into a battle
// field. build creates a section, and run triggers it by the hero's position and advances the
// fight, so a test only has to count the staged pools. Further tests save and read back the
// level's state, choose the loot for the hero and check unusual triggers. The data lies in shared
// managers, which have to be purged after each test.
constexpr int kLevel = 700901, kMob = 9001, kBoss = 9002;

/// The boss uses the record of another enemy, like a hero's copy.
const GangMember registration(kMob, kBoss, [](const GangEnemies& who) -> QZGameObj* {
  // Both IDs get the data of kMob, so no record for kBoss is needed unless a test asks for its
  // drops.
  auto* one = make<QZGameObj>(gameData().getData<QZEnemyData>(kMob), nullptr, nullptr);
  one->setLevel(static_cast<unsigned>(who.level));
  one->setGroupIndex(2);
  return one;
});

// The gap is the time between two members of a gang; the first comes at once. Only the boss's gang
// is marked as main.
QZEnemyGangInfo gang(int id, unsigned count, float gap = .5f) {
  QZEnemyGangInfo info;
  info.id = static_cast<unsigned>(id), info.num = count, info.lv = 1;
  info.x = 400, info.y = 8;
  info.invasion_gap_secs = gap;
  info.main = id == kBoss;
  return info;
}

/// A level with two sections on a flat map: two waves, then a boss.
struct SectionTest : testing::Test {
  SectionTest() {
    const Ref<QZEnemyData> data(new QZEnemyData);
    data->id = kMob, data->type = ENEMY_DATA, data->base_hp = 100;
    gameData().addNewData(data);
    const Ref<QZSubLevelData> level(new QZSubLevelData);
    // This type leads to a QZLevelNormalSpotInfo, to which the test of the resumed level casts.
    level->id = kLevel, level->type = SUBLEVEL_DATA, level->spot_info_type = 1;
    for (unsigned i = 0; i < 2; ++i) {
      const Ref<QZLevelSectionData> section(new QZLevelSectionData);
      // The first section points to section 1 and the second to 0, which makes it the final one.
      section->trigger_position = i ? 900 : 200, section->w = i ? 1600 : 800, section->next = 1 - i;
      // The outer list holds the waves and the inner ones their gangs. The first section sends 2 +
      // 1 enemies and then 1, so 4 in all.
      if (i)
        section->emitters = {{gang(kBoss, 1)}};
      else
        section->emitters = {{gang(kMob, 2), gang(kMob, 1)}, {gang(kMob, 1)}};
      level->sections.push_back(section);
    }
    gameData().addNewData(level);
    game().setCurrentLevelId(kLevel);
    field.setGameLayer(QZGameLayer::createFlat(1600));
  }
  ~SectionTest() override {
    // The sections use the layer and the scheduler of the field, so they are cleaned up before it
    // is cleared.
    for (const auto& section : sections) section->cleanup();
    sections.clear();
    field.clear();
    // The records and the level's state are shared by the whole process and would otherwise reach
    // the next test.
    QZGlobalManager::purgeSharedManager();
    QZLevelManager::purgeSharedManager();
    QZDataManager::purgeSharedManager();
    endFrame();
  }
  const QZSubLevelData& data() { return *gameData().getData<QZSubLevelData>(kLevel); }

  QZLevelSection& build(int index) {
    const QZLevelSectionData* section = data().sections[static_cast<size_t>(index)];
    // Creating a section has to be enclosed by these two calls, which tell the level manager which
    // index is being built.
    levels().startToCreateSection(index, section);
    sections.push_back(QZLevelSection::create(section, field.getCurGameLayer(), field.getFightScheduler()));
    levels().finishCreatingSection();
    // The vector owns the section through a Ref, so the returned reference stays valid when more
    // sections are added.
    return *sections.back();
  }
  size_t fighting(GAME_ELEMENT_POOL_TYPE pool = POOL_ENEMIES) {
    return field.getCurElementPoolCluster().getStagedPoolByType(pool).size();
  }
  /// Runs the fight with the hero at this position, as a scene does.
  void run(QZLevelSection& section, float seconds, Point hero = {300, 8}) {
    // Rounding gives a fixed number of steps, such as 3 for .1f, however the float is stored.
    for (int i = 0; i < static_cast<int>(std::lround(seconds * 30)); ++i) {
      // The trigger is checked before the time advances, so the first enemies can appear in the
      // same step.
      if (section.canTriggerEnemyEmitter(hero)) section.triggerEnemyEmitter();
      field.advance(1.f / 30);
      endFrame();
    }
  }

  BattleField field;
  Ref<Object> ear = box(0);
  std::vector<Ref<QZLevelSection>> sections;
};

TEST_F(SectionTest, WavesFollowEachOtherAndTheBossComesLast) {
  QZLevelSection& first = build(0);
  // At x = 100 the hero hasn't reached the trigger at 200; the default position of 300 is past it.
  run(first, 1, {100, 8});
  EXPECT_EQ(fighting(), 0u) << "the enemy hasn't appeared yet";
  run(first, .1f);
  EXPECT_EQ(fighting(), 2u) << "one of each gang";
  // After .6 seconds the gap of .5 has passed once. The gang of two sends its second member, and
  // the only enemy of the next wave follows at once: 2 + 1 + 1.
  run(first, .5f);
  EXPECT_EQ(fighting(), 4u) << "the first wave is complete, so the second begins";
  // Clear means that nobody is left to come. The four enemies are still fighting.
  EXPECT_TRUE(first.isClear());
  EXPECT_EQ(first.getNextSectionID(), 1u);

  QZLevelSection& last = build(1);
  EXPECT_TRUE(last.isFinalSection());
  int bosses = 0;
  observe(ear, QZ_EVENT_GAME_BOSS_DID_ENTER_THE_MAP, [&](Object*) { ++bosses; });
  run(last, .1f, {950, 8});
  EXPECT_EQ(fighting(POOL_BOSSES), 1u);
  EXPECT_EQ(bosses, 1);
}

TEST_F(SectionTest, ResumedLevelContinuesWithTheLivingEnemies) {
  auto* spot = QZLevelSpotInfo::create(kLevel);
  ASSERT_TRUE(spot && spot->initLevelSpotInfo());
  // The spot info has to be in place before the sections are built and the kills reported, since
  // it records who is dead.
  levels().setLevelSpotInfo(spot);
  run(build(0), 1);
  run(build(1), 1, {950, 8});
  const auto kill = [&](GAME_ELEMENT_POOL_TYPE pool) {
    // Only the level manager learns of the death; the object stays in its pool.
    levels().gameObjIsKilled(
        static_cast<QZGameObj*>(field.getCurElementPoolCluster().getStagedPoolByType(pool)[0].get()));
  };
  kill(POOL_ENEMIES);
  kill(POOL_BOSSES);

  const Json::Value saved = levels().composeLevelSpotInfoJsonValue();
  // Replaces the spot info by one read from the saved JSON, so what follows rests on the saved
  // state alone.
  levels().readLevelSpotInfos(saved);
  EXPECT_EQ(saved, json(jsonText(saved).c_str()));
  EXPECT_TRUE(levels().canGoOnFightingInLevel(kLevel));
  EXPECT_TRUE(dynamic_cast<QZLevelNormalSpotInfo*>(levels().getLevelSpotInfo(kLevel))->getIfLevelPassed());
  // Empties the field, so that the counts below include only enemies from the rebuilt sections.
  field.getCurElementPoolCluster().releaseAllPools();
  run(build(0), 2);
  run(build(1), 2, {950, 8});
  EXPECT_EQ(fighting(), 3u) << "one of four has been killed";
  EXPECT_EQ(fighting(POOL_BOSSES), 0u);
}

/// The tables contain the first hero's weapons.
TEST_F(SectionTest, BossDropsGearForThePlayersHero) {
  // Gives each hero a weapon of his own, 1300 for the first and 2300 for the second.
  for (const unsigned hero : {1u, 2u}) {
    const Ref<QZEquipData> weapon(new QZEquipData);
    weapon->id = 300 + 1000 * hero, weapon->type = EQUIP_DATA, weapon->role_id_restricted = hero;
    gameData().addNewData(weapon);
  }
  const Ref<QZRoleData> second(new QZRoleData);
  second->id = 2, second->type = ROLE_DATA;
  gameData().addNewData(second);
  const Ref<QZEnemyData> boss(new QZEnemyData);
  // The boss is set to drop 1300, the first hero's weapon. As the player has hero 2, the matching
  // 2300 is expected instead.
  boss->id = kBoss, boss->type = ENEMY_DATA, boss->drop_info = {{0, {1300u}, {1}}};
  gameData().addNewData(boss);
  player().setHero(Hero::create(2));
  auto* spot = QZLevelSpotInfo::create(kLevel);
  ASSERT_TRUE(spot->initLevelSpotInfo());
  levels().setLevelSpotInfo(spot);
  const Ref<QZGameObj> fighter = make<QZGameObj>(boss.get(), nullptr, nullptr);
  const auto left = levels().getDrops(kLevel, fighter, true);
  ASSERT_TRUE(left && left->size() == 1);
  EXPECT_EQ((*left)[0]->getIdentify(), 2300);
  // The fixture's destructor doesn't purge the player, who would keep hero 2 for later tests.
  QZPlayer::purgePlayer();
}

TEST_F(SectionTest, RunawayJoinsTheNextWaveAndCleanupRemovesTheRest) {
  QZLevelSection& section = build(0);
  const Ref<QZGameObj> runaway = GangMember::create({.id = kMob, .level = 1});
  // Accepted because a second wave is still to come. The runaway joins it and raises the total
  // from 4 to 5.
  EXPECT_TRUE(section.pushEnemyInEmitter(runaway));
  run(section, 2);
  EXPECT_EQ(fighting(), 5u);
  EXPECT_FALSE(section.pushEnemyInEmitter(runaway)) << "nobody comes after the last wave";
  const Ref<QZLevelSection> unused(&build(0));
  // This section was never triggered, and cleanup must still leave nobody to come.
  unused->cleanup();
  EXPECT_TRUE(unused->isClear());
}

TEST_F(SectionTest, FightBeginsAtOnceIfTheTriggerCantBeReached) {
  // The hero stands at x = 100, short of each trigger within the map. Its width of 1600 decides,
  // not the section's 800: 1500 can be reached, while -1 and 1600 can't. An unknown orientation
  // such as 7 also begins at once.
  const struct {
    unsigned orientation;
    float position;
    bool begins;
  } cases[] = {{0, 200, false}, {0, 1500, false}, {1, 100, false}, {0, -1, true},
               {0, 1600, true}, {1, 5000, true},  {7, 0, true}};
  for (const auto& [orientation, position, begins] : cases) {
    SCOPED_TRACE(position);
    // Changes the shared record itself, so build sees the new trigger. The destructor discards it
    // together with the data manager.
    auto* section = const_cast<QZLevelSectionData*>(data().sections[0].get());
    section->trigger_orientation = orientation, section->trigger_position = position;
    EXPECT_EQ(build(0).canTriggerEnemyEmitter({100, 8}), begins);
  }
}

TEST(Spots, ReadsAllFormatsAndRejectsOthers) {
  const Ref<QZSubLevelData> level(new QZSubLevelData);
  level->id = kLevel, level->type = SUBLEVEL_DATA, level->spot_info_type = 1;
  gameData().addNewData(level);
  // A level is passed when no listed boss lives. A bare number or an entry without HP is a living
  // boss, while zero HP or bekilled 1 is a dead one. Without an array of sections in the expected
  // form, the whole text is refused.
  const struct {
    const char* emitters;
    bool readable, passed;
  } cases[] = {
      {R"({"sections":[[[{"objid":301,"objcount":2}]]],"unqeidset":{"ut2":[{"unqeid":310,"A2":310,"unqelefthp":0}]}})",
       true, true},
      {R"({"sections":[],"unqeidset":{"ut2":[{"unqeid":310,"A2":310}]}})", true, false},
      {R"({"sections":[],"bossidset":[310,{"gameobjid":311,"bekilled":1}]})", true, false},
      {R"({"sections":[],"bossidset":[{"gameobjid":311,"bekilled":1}]})", true, true},
      {R"({"sections":{"a":1},"bossidset":[]})", false, false},
      {R"({"sections":[[["?"]]],"bossidset":[]})", false, false},
      {R"({"bossidset":[]})", false, false},
  };
  for (const auto& [emitters, readable, passed] : cases) {
    SCOPED_TRACE(emitters);
    Json::Value spot;
    spot["sublevelid"] = kLevel;
    spot["emitterinfo"] = json(emitters);
    QZLevelNormalSpotInfo info;
    EXPECT_EQ(info.deserializeFromJsonValue(spot), readable);
    // After a refusal the info isn't asked, since it may be only partly filled.
    EXPECT_EQ(readable && info.getIfLevelPassed(), passed);
  }
  // An enemy with very few HP must not be read as dead.
  QZLevelEnemyEmitSpotInfo enemies;
  // Half a point would become 0 if it were saved as a whole number, and the boss would be dead
  // after loading.
  enemies.getUniqueEnemySpotInfo(UNIQUE_ENEMY_BOSS, 310, true)->leftHP = .5f;
  EXPECT_FALSE(make<QZLevelEnemyEmitSpotInfo>(enemies.serializedJsonValue())->areAllBossesDead());
  QZDataManager::purgeSharedManager();
  endFrame();
}

}  // namespace
