// FightScene as the base of new kinds of fights, and QZGameScene as that of levels.
#include "Classes/battle/fight_scene.h"

#include "Classes/account/hiring.h"
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/battle/controls/joystick_button.h"
#include "Classes/battle/game_scene.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/normal_spot_info.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/fighters/ally.h"
#include "Classes/world/loot/loot.h"
#include "engine/draw/progress_bar.h"
#include "engine/time/clock.h"
#include "engine/time/steady_clock.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"
#include "tests/world/fight.h"

namespace {

/// Two heroes in an arena, until one is defeated.
class Duel : public FightScene {
 public:
  // The Ref lets the tests read the rival's HP whatever the scene does with it after its defeat.
  Ref<QZRoleObj> rival;
  // Stays empty until a fighter falls.
  std::string end;

 protected:
  QZGameLayer* makeMap() override { return QZGameLayer::createFlat(800); }
  // The fighters stand 40 apart, near enough for one tap on the attack key to wound the rival.
  void makeFighters() override {
    setRole(createRoleByID(1, getFightScheduler(), getFightActionManager()), {320, 8});
    getCurRole()->setOrientation(1);
    placeEnemy(rival = createRoleByID(1, getFightScheduler(), getFightActionManager()), {360, 8});
    limit(getCurGameLayer()->getLevelTotalRegion());
  }
  void heroFell() override { end = "lost"; }
  void objIsDead(QZGameObj* fighter) override {
    // The base class deals with every death first; of these, the rival's decides the duel.
    FightScene::objIsDead(fighter);
    if (fighter == rival) end = "won";
  }
  // Switches to the requested state at once, as a duel has no result to settle before that.
  void giveUp(GameStates::GLOBAL_STATE destination) override { game().setState(destination); }
};

/// A fight between two heroes, which the player only watches.
class Watched : public Duel {
  void makeFighters() override {
    auto* hero = createRoleByID(1, getFightScheduler(), getFightActionManager());
    // The hero joins as a friend and setRole() isn't called, so getCurRole() stays null and the
    // player's keys move nobody.
    placeFriend(hero, {320, 8});
    placeEnemy(rival = createRoleByID(1, getFightScheduler(), getFightActionManager()), {360, 8});
  }
  bool avoidRandomIfPossible() const override { return true; }
};

// Read when the PK scene is created, so a test has to set it before it asks for STATE_TO_PK.
bool g_watched = false;

/// A level that is lost after a minute.
class Hurried : public QZGameScene {
  void fightGoesOn(float seconds) override {
    constexpr float kMinute = 60;
    // The level's normal step comes first; once the fight's time reaches 60 seconds, the level
    // ends as lost.
    QZGameScene::fightGoesOn(seconds);
    if (getGameTimeInSecs() >= kMinute) handleLevelPassed(false);
  }
};
constexpr unsigned kHurried = 799002;
// Registers the class under this level's id, so entering level 799002 creates a Hurried instead of
// the usual scene.
const Creator<QZGameScene> hurried(kHurried, fresh<Hurried>);

/// Starts a level, and goes to these scenes from there.
struct FightSceneTest : testing::Test {
  void waitFor(GameStates::GLOBAL_STATE state) {
    run.waitFor(state);
    // The wait may end without reaching the state. A failed ASSERT leaves just this helper, and
    // the calling test goes on.
    ASSERT_EQ(game().getState(), state);
    run.wait(2);  // until it has faded in
  }
  /// Enters a level with a single enemy and without revivals.
  QZGameScene& enterShortLevel(unsigned id) {
    // The enemy stands at 1500 and the hero starts at 100, so they don't meet before a test has
    // done its work. Without revivals, a fallen hero leads to the result.
    const auto level = Fight::record<QZSubLevelData>(
        R"({"init_role_pos": [100, 8], "staticb": 6, "can_revive": false, "sec": [{"x": 50, "max": 1600,
        "wave": [[{"id": 301, "lv": 1, "num": 1, "x": 1500, "y": 8}]]}]})",
        id);
    level->type = QZSubLevelData::TABLE;
    // The record has to be registered before gotoPlayLevel(), which gets nothing but the id.
    gameData().addNewData(level);
    game().gotoPlayLevel(id);
    waitFor(GameStates::STATE_BATTLE);
    return run.getFight();
  }
  // Copies the enemies into a list of Refs, so a caller can kill them without changing a pool that
  // is being walked through, and each stays valid until the list is gone.
  std::vector<Ref<QZGameObj>> enemiesHere() {
    std::vector<Ref<QZGameObj>> enemies;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run.getFight().forEachFoe(pool, [&](QZGameObj& enemy) { enemies.emplace_back(&enemy); });
    return enemies;
  }
  void beatAll() {
    const auto enemies = enemiesHere();
    // Without this check, a test could pass because nobody was there to be beaten.
    EXPECT_FALSE(enemies.empty());
    for (const auto& enemy : enemies) enemy->takeDamage(QZGameObj::UNREDUCED, 1e6, false);
  }
  // Declared before run, which uses the folder, and therefore destroyed after it.
  const Folder folder;
  // Each test begins inside the fight of this level, and may use run.getFight() at once.
  LevelRun run{700001, folder.folder};
  // The function runs anew for each PK scene, so one test can have a played and a watched duel in
  // turn.
  const Creator<Scene> registration{GameStates::SCENE_PK, [] { return g_watched ? make<Watched>() : make<Duel>(); }};
};

TEST_F(FightSceneTest, SubclassIsToldWhoWasDefeated) {
  for (const bool watched : {false, true}) {
    SCOPED_TRACE(watched);
    g_watched = watched;
    game().setState(GameStates::STATE_TO_PK);
    waitFor(GameStates::STATE_PK);
    // The Ref keeps the scene alive after it has been left, as its pools are examined at the end.
    const Ref<Duel> duel(dynamic_cast<Duel*>(QZGameSceneProtocol::running()));
    ASSERT_TRUE(duel);
    EXPECT_EQ(duel->getCurRole() == nullptr, watched);
    run.getGame().key("attack", true);
    run.wait();
    run.getGame().key("attack", false);
    run.wait(1);
    // One tap on the attack key must wound the rival in the played duel and leave its HP full in
    // the watched one.
    EXPECT_EQ(duel->rival->getHP() < duel->rival->getSumHPBase(), !watched) << "the player's attacks count";
    const float before = duel->getGameTimeInSecs();
    duel->rival->takeDamage(QZGameObj::UNREDUCED, 1e6, false);
    run.wait(1);
    constexpr float kHitStop = .03f;
    // The fatal blow slows the played duel: in one second its time advances by .97 seconds at
    // most. In the watched duel it must advance by more than that.
    EXPECT_EQ(duel->getGameTimeInSecs() - before > 1 - kHitStop, watched)
        << "where all must see the same, nothing slows";
    run.wait(3);
    EXPECT_EQ(duel->end, "won");
    duel->willReturnToWorldMap(nullptr);
    waitFor(GameStates::STATE_WORLD_MAP);
    // Leaving has to empty the pools even though the test still holds the scene; waiting for the
    // scene's destruction would be too late.
    for (int pool = 0; pool < POOL_COUNT; ++pool)
      EXPECT_TRUE(duel->getCurElementPoolCluster().getStagedPoolByType(GAME_ELEMENT_POOL_TYPE(pool)).empty()) << pool;
  }
}

/// The weapon is upgraded on a board during the fight. Changes apply at once.
TEST_F(FightSceneTest, UpgradedMagicWeaponDoesMoreDamage) {
  constexpr int kGourd = 500002;
  // The same object is equipped now and upgraded later, so the test keeps hold of it.
  Ref<QZItem> gourd = createItemByID(kGourd);
  EXPECT_TRUE(bag().addItemToBagForcely(gourd) && bag().equipItem(gourd, false));
  g_watched = false;
  game().setState(GameStates::STATE_TO_PK);
  waitFor(GameStates::STATE_PK);
  const Ref<Duel> duel(dynamic_cast<Duel*>(QZGameSceneProtocol::running()));
  // Returns the HP that one use of the magic weapon costs the rival. The rival is healed first, so
  // earlier wounds don't count. The weapon gets 2 seconds to hit, and 16 more pass before the next
  // call can cast again.
  const auto cast = [&] {
    constexpr float kUntilReady = 16;
    duel->rival->setHP(duel->rival->getSumHPBase());
    run.getGame().key("magic", true);
    run.wait();
    run.getGame().key("magic", false);
    run.wait(2);
    const float lost = duel->rival->getSumHPBase() - duel->rival->getHP();
    run.wait(kUntilReady);
    return lost;
  };
  const float before = cast();
  EXPECT_GT(before, 0);
  Ref<Node> board;
  EXPECT_TRUE(duel->switchToBoard(BOARD_MAGIC_WEAPONS, [&](Node* opened) { board = opened; }));
  // Upgrades the equipped item directly while the board is open, without touching the board's
  // buttons.
  _enhance_impl(static_cast<Gear*>(gourd.get()), 10);
  board->removeFromParent();
  run.wait(1);
  // If the first cast took 100 HP, the second must take more than 150, which is well beyond an
  // accidental difference.
  EXPECT_GT(cast(), before * 1.5f);
}

/// Counts buttons that show a cooldown.
int countDark(const Node& node, bool isButton = false) {
  // A bar counts if it is above zero and lies anywhere below a joystick button. The flag is handed
  // down to all descendants, so the bar needn't be a direct child, and other progress bars on the
  // screen are ignored.
  const auto* shade = dynamic_cast<const ProgressBar*>(&node);
  int count = isButton && shade && shade->getPercentage() > 0;
  for (const auto& child : node.getChildren())
    count += countDark(*child, isButton || dynamic_cast<const QZJoystickButton*>(&node));
  return count;
}

/// A hired hero that fights in place of the player's own.
struct Hirer : Hiring {
  // Hiring is in force exactly as long as a hero is set, so clearing that field ends it.
  bool getIsUsingHireRole() const override { return hero; }
  HeroStats* getHiredHero() const override { return hero; }
  QZSkillManager* getSkillManager() const override { return skills; }
  Ref<Hero> hero;
  Ref<QZSkillManager> skills;
} hirer;

TEST_F(FightSceneTest, HiredHeroHasItsOwnSkillsAndWeapon) {
  constexpr int kTang = 2, kPalm = 2120, kGourd = 500002;
  // Returns the provider in use so far, which is put back at the end; later tests would otherwise
  // still ask hirer.
  const auto before = Provider<Hiring>::exchange([]() -> Hiring* { return &hirer; });
  // Hero, weapon and skills must be complete before the level is entered, since the fighter is
  // built from them.
  hirer.hero = Hero::create(kTang);
  hirer.hero->getRoleInfoDesc().setEquipedItem(static_cast<QZEquipItem*>(createItemByID(kGourd)));
  hirer.skills = fresh<QZSkillManager>();
  hirer.skills->init(kTang);
  bag().setSpirit(100'000);
  ASSERT_TRUE(hirer.skills->learnSkill(kPalm));
  game().gotoPlayLevel(700001);
  // The fixture is already in a fight, so waitFor() alone could return at once with the old scene.
  // This second lets the change of level begin.
  run.wait(1);
  waitFor(GameStates::STATE_BATTLE);
  QZRoleObj& hero = *run.getFight().getCurRole();
  EXPECT_EQ(&hero.getHero(), hirer.hero);
  // Holds a key for one step and releases it for another, so that two presses in a row are told
  // apart.
  const auto press = [&](const char* key) {
    run.getGame().key(key, true);
    run.wait();
    run.getGame().key(key, false);
    run.wait();
  };
  press("skill1");
  EXPECT_EQ(hero.getCurrSkillID(), unsigned{kPalm});
  // Only the skill just cast may show a cooldown.
  EXPECT_EQ(countDark(run.getFight()), 1);
  // Being hurt interrupts the cast, which must clear the cooldown again.
  hero.setState(QZGameObj::HURT, true);
  run.wait(.1f);
  EXPECT_EQ(countDark(run.getFight()), 0) << "after an interruption, the skill can be cast again";
  run.wait(3);
  const auto bullets = [&] {
    return run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).size();
  };
  // Makes sure that nothing from the skill is still flying, so that the bullets counted next come
  // from the magic weapon.
  EXPECT_EQ(bullets(), 0u);
  press("magic");
  EXPECT_GT(bullets(), 0u);
  // With full HP, healing couldn't be seen.
  const float wounded = hero.getSumHPBase() / 2;
  hero.setHP(wounded);
  // Putting the potion into the bag is enough: it must take effect without being used separately.
  bag().addItemToBag(createItemByID(ID_HP_INCREASE_ITEM_));
  EXPECT_GT(hero.getHP(), wounded) << "a potion is for who fights";
  const unsigned own = player().getHero()->getEXP();
  // Fights on until the hired hero earns its first experience, for at most 900 frames.
  for (int frames = 0; hirer.hero->getEXP() == 0 && frames < 900; ++frames) run.fight();
  EXPECT_GT(hirer.hero->getEXP(), 0u);
  EXPECT_EQ(player().getHero()->getEXP(), own);
  // hirer is static and would otherwise hold these objects until the program ends.
  hirer.hero = nullptr, hirer.skills = nullptr;
  Provider<Hiring>::exchange(before);
}

/// A checkpoint that records the hero's HP and MP during the fight.
struct Remembers : QZLevelNormalSpotInfo {
  // The comma operator stores the HP first and then returns false.
  bool handleFightingRoleHPChanged(const QZGameObj* hero) override { return hp = hero->getHP(), false; }
  bool handleFightingRoleMPChanged(const QZGameObj* hero) override { return mp = hero->getMP(), false; }
  float hp = 0, mp = 0;
};

TEST_F(FightSceneTest, LevelIsToldTheHerosHP) {
  const Ref<Remembers> spot(make<Remembers>(700001));
  // The checkpoint is replaced while the level is being played, so the changes must reach the one
  // that is set now, not the one the fight began with.
  levels().setLevelSpotInfo(spot);
  QZRoleObj& hero = *run.getFight().getCurRole();
  hero.increaseHP(-5, false), hero.increaseMP(-5);
  EXPECT_EQ(spot->hp, hero.getHP());
  EXPECT_EQ(spot->mp, hero.getMP());
  // The field starts at 0, so the comparison above would prove nothing if the hero had no MP
  // either.
  EXPECT_GT(spot->mp, 0);
}

TEST_F(FightSceneTest, OnlyEnemiesGiveExperience) {
  QZGameScene& fight = run.getFight();
  // Taken once for both rounds, so the ally has to come first: after the foe's death the
  // experience is higher for good.
  const unsigned before = player().getHero()->getEXP();
  for (const bool isFoe : {false, true}) {
    // Both rounds use the same kind of enemy, 301, and just the side on which it fights differs.
    const Ref<QZGameObj> one(
        QZEnemyFactory::sharedFactory()->createEnemy(301, fight.getFightScheduler(), fight.getFightActionManager()));
    // The cast to void gives both branches of the conditional the same type.
    isFoe ? fight.placeEnemy(one, {300, 60}) : void(placeAlly(*one, *fight.getCurRole(), 50));
    run.wait(.1f);
    one->takeDamage(QZGameObj::UNREDUCED, 1e6, false);
    run.wait(2);
    EXPECT_EQ(player().getHero()->getEXP() > before, isFoe);
  }
}

TEST_F(FightSceneTest, LootIsCollectedHoweverTheFightEnds) {
  constexpr int kCharm = 503000, kHealth = 510000, kSpirit = 510002, kMuch = 5000;
  const struct {
    const char* how;
    bool heroFalls, enemyFalls;
  } endings[] = {
      {"left by the menu", false, false}, {"fallen", true, false}, {"fallen with the last enemy", true, true}};
  for (const auto& [how, heroFalls, enemyFalls] : endings) {
    SCOPED_TRACE(how);
    QZGameScene& fight = enterShortLevel(799005);
    const Ref<QZRoleObj> hero = fight.getCurRole();
    // Gives the amount of the stack that is found, or 0 if the bag has none.
    const auto charms = [] {
      const QZItem* item = bag().anyItemByDataID(kCharm);
      return item ? item->getAmount() : 0;
    };
    const unsigned before = charms();
    const long long spirit = bag().getSpirit();
    for (const unsigned id : {kHealth, kSpirit}) {
      auto* orb = QZFloatLoot::create(gameData().getData<QZLootData>(id), fight.getFightScheduler(),
                                      fight.getFightActionManager());
      // Both orbs carry 5000. One must arrive as spirit, while the other must not revive a hero
      // who has fallen.
      orb->setSpirit(kMuch);
      orb->enterFight(hero->getPosition() + Point{250, 60});
    }
    // Lies 200 away from a hero who doesn't walk there, so the end of the fight has to collect it.
    battles().dropLoot(createItemByID(kCharm), hero->getPosition() + Point{200, 0});
    run.wait(.2f);
    // The enemies fall before the hero. The level is then already won, and the result must say so
    // although the hero dies right after.
    if (enemyFalls) beatAll();
    if (heroFalls) {
      hero->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, 1e6, false);
      waitFor(GameStates::STATE_BATTLE_RESULT);
      EXPECT_EQ(game().getGameResultInfo()->won, enemyFalls);
      EXPECT_EQ(game().getGameResultInfo()->hpPercent, 0) << "an orb has healed the fallen hero";
    } else {
      fight.willReturnToWorldMap(nullptr);
      waitFor(GameStates::STATE_WORLD_MAP);
    }
    // At least this much, since a beaten enemy may leave spirit too. The charm is counted exactly,
    // so collecting it twice would fail.
    EXPECT_GE(bag().getSpirit(), spirit + kMuch);
    EXPECT_EQ(charms(), before + 1);
  }
}

/// After the fight the player can't pick the item up any more.
TEST_F(FightSceneTest, ItemIsPutIntoAFullBagWhenTheFightEnds) {
  // Each of these must take a place of its own; if they were stacked, the loop below would never
  // fill the bag.
  constexpr int kSword = 511001;
  // Counts entries, not amounts.
  const auto count = [] { return bag().getOwnedItems().size(); };
  QZGameScene& fight = enterShortLevel(799007);
  while (!bag().isFull()) bag().addItemToBag(createItemByID(kSword));
  const size_t before = count();
  const Point place = fight.getCurRole()->getPosition();
  battles().dropLoot(createItemByID(kSword), place);
  // The sword lies at the hero's feet for a second, and must stay there because the bag is full.
  run.wait(1);
  EXPECT_EQ(count(), before) << "the player can still make room";
  fight.willReturnToWorldMap(nullptr);
  waitFor(GameStates::STATE_WORLD_MAP);
  // The bag may exceed its limit by this item, as it would otherwise be lost with the fight.
  EXPECT_EQ(count(), before + 1);
}

TEST_F(FightSceneTest, WonLevelCountsIfThePlayerLeavesByTheMenu) {
  constexpr int kAlwaysNew = 799008, kCanGoOn = 799009;
  // Level 799008 gets a checkpoint that is always new and 799009 one that isn't, while 799006 has
  // no kind of its own here. A victory has to count for all three.
  const SpotKind alwaysNew(
      {.firstLevel = kAlwaysNew, .create = createSpot<QZLevelNormalSpotInfo>, .isAlwaysNew = true});
  const SpotKind canGoOn({.firstLevel = kCanGoOn, .create = createSpot<QZLevelNormalSpotInfo>});
  for (const int level : {799006, kAlwaysNew, kCanGoOn}) {
    SCOPED_TRACE(level);
    QZGameScene& fight = enterShortLevel(level);
    beatAll();
    // Leaves shortly after the last enemy has fallen, while the fight is still the running scene.
    run.wait(1);
    fight.willReturnToWorldMap(nullptr);
    waitFor(GameStates::STATE_WORLD_MAP);
    EXPECT_TRUE(levels().isSubLevelPassed(level));
    const auto reports = run.getServer().receivedRequests("lvvictory");
    ASSERT_FALSE(reports.empty());
    // Reports of all rounds pile up at the server, so the last one belongs to this level.
    EXPECT_EQ(reports.back()["levelid"], level);
    EXPECT_EQ(reports.back()["battleresult"], LEAVE_WON);
  }
}

TEST_F(FightSceneTest, WonIslandCountsIfThePlayerLeavesByTheMenu) {
  // The fixture starts in a level, which has to be left before an island can be attacked.
  run.getFight().willReturnToWorldMap(nullptr);
  waitFor(GameStates::STATE_WORLD_MAP);
  player().getHero()->setLevel(kOtherWorldMapsLevel);
  snatchWars().requestFairyIslandList(false);
  // The list comes from the server, so its reply needs time to arrive.
  run.wait(1);
  const auto& islands = snatchWars().getShownList();
  const auto island = std::ranges::find(islands, QZFairyIslandInfo::HELD_BY_MONSTER,
                                        [](const auto& one) { return one->getOccupantType(); });
  // Stops here if no island is held by monsters, as the iterator is dereferenced next.
  ASSERT_NE(island, islands.end());
  snatchWars().requestStartSnatchFairyIsland(*island);
  waitFor(GameStates::STATE_BATTLE);
  // The enemies may appear some time after the fight has begun; beatAll() would fail without any.
  for (int frames = 0; enemiesHere().empty() && frames < 900; ++frames) run.fight();
  beatAll();
  run.wait(.5f);
  run.getFight().willReturnToWorldMap(nullptr);
  run.wait(1);
  const auto reports = run.getServer().receivedRequests("snatchend");
  // The victory and the departure must not each send a report.
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_EQ(reports.back()["iswin"], true);
}

TEST_F(FightSceneTest, LevelMayHaveItsOwnRulesAndATimeLimit) {
  constexpr unsigned kWithClock = 799003, kWithSectionClock = 799004;
  constexpr int kMinute = 60;
  for (const unsigned id : {kHurried, kWithClock, kWithSectionClock}) {
    SCOPED_TRACE(id);
    const auto level = Fight::record<QZSubLevelData>(
        R"({"init_role_pos": [100, 8], "staticb": 6, "sec": [{"x": 50, "max": 1600,
        "wave": [[{"id": 301, "lv": 1, "num": 1, "x": 1500, "y": 8}]]}]})",
        id);
    level->type = QZSubLevelData::TABLE;
    // The same minute is set in three ways: by the Hurried class, by a clock for the whole level,
    // and by a clock for its first section.
    if (id == kWithClock) level->count_down_time = kMinute;
    if (id == kWithSectionClock) level->sec_count_down_times = {kMinute};
    gameData().addNewData(level);
    game().gotoPlayLevel(id);
    waitFor(GameStates::STATE_BATTLE);
    // waitFor() has already spent 2 seconds, so this checks the state after about 57 seconds, just
    // before the limit. The next wait leads to about 66.
    run.wait(55);
    EXPECT_EQ(game().getState(), GameStates::STATE_BATTLE);
    run.wait(9);  // the player is told the reason
    EXPECT_EQ(game().getState(), GameStates::STATE_BATTLE_RESULT);
    EXPECT_FALSE(game().getGameResultInfo()->won);
  }
}

/// A player who pauses too long in a relay loses the turn. The phone's clock may be corrected meanwhile.
TEST(RelaySceneTest, CorrectedClockDoesntCountAsAPause) {
  constexpr int kRelay = 700136;
  constexpr double kMinute = 60;
  const Folder folder;
  LevelRun run(kRelay, folder.folder);
  run.wait(5);
  // All three starting values are taken before the clocks are replaced, so the replacements
  // continue from the real readings.
  const double steady = steadyClock(), wall = wallClock(), began = run.getGame().getSeconds();
  setSteadyClock([=, &run] { return steady + run.getGame().getSeconds() - began; });
  // Both clocks follow the game's own time, but this one is also a minute ahead. Two seconds later
  // the steady clock has advanced by 2 and the wall clock by 62, so a pause measured by the wall
  // clock would seem far too long.
  setWallClock([=, &run] { return wall + kMinute + run.getGame().getSeconds() - began; });
  run.wait(2);
  setSteadyClock(nullptr);
  EXPECT_TRUE(run.getServer().receivedRequests("lvvictory").empty()) << "the key would be lost";
}

}  // namespace
