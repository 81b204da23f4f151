// Whole levels in the scene that the player sees, with his own hero. Around it all screens are fakes.
#include "Classes/account/login_manager.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/battle/game_scene.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/game_obj_data.h"
#include "Classes/data/level_data.h"
#include "Classes/heroes/role_obj.h"
#include "Classes/ui/windows/alert_layer.h"
#include "engine/files/files.h"
#include "engine/platform/keys.h"
#include "tests/app/stage.h"
#include "tests/folder.h"
#include "tests/net/play.h"

// Part of the sanitizers, which the tests run with.
extern "C" {
int __sanitizer_install_malloc_and_free_hooks(void (*malloc)(const volatile void*, size_t),
                                              void (*free)(const volatile void*));
void __sanitizer_print_stack_trace();
}

namespace {

using G = QZGlobalManager;

struct LevelFight : ServerTest {
  LevelFight() {
    files().setWritablePath(folder.folder);
    files().setSearchPaths({"build/assets/images/hd"});
    unsetenv("GAME_DATA_KEY");  // the tables have one of their own
    EXPECT_TRUE(QZDataManager::sharedManager()->loadDataBases()) << Folder::said;
    setenv("GAME_DATA_KEY", "12345678", 1);
    QZSaveLoadManager::sharedManager()->loadBaseData();
    Creator<Scene>(G::SCENE_BATTLE, []() -> Scene* {
      return QZGameScene::createWithLevelID(G::sharedManager()->getCurrentLevelId());
    });
    game().observeEvents();
    game().setState(G::STATE_LOGIN);
    QZLoginManager::sharedManager()->signInAsGuest();
    runFrames(5);
    QZLoginManager::sharedManager()->createNewRole(1, "青云");
    runFrames(5);
    EXPECT_EQ(game().getState(), G::STATE_TO_TOWN) << Folder::said;
    srand48(1);
  }
  ~LevelFight() override {
    files().setWatcher(nullptr);
    scene = nullptr;
    G::purgeSharedManager();
    director().clear();
    QZSaveLoadManager::purgeSharedManager();
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
  }

  G& game() { return stage.game(); }
  void enter(unsigned level) {
    game().gotoPlayLevel(level);
    scene = dynamic_cast<QZGameScene*>(game().getNextScene());
    ASSERT_TRUE(scene);
    scene->startLoading();
    for (int i = 0; i < 100 && game().getState() != G::STATE_BATTLE; ++i) runFrames(1);
    ASSERT_EQ(game().getState(), G::STATE_BATTLE) << Folder::said;
  }
  static void key(const char* name, bool down) { events().post(down ? kKeyDown : kKeyUp, box(std::string(name))); }
  static void strike(const char* name) { key(name, true), key(name, false); }

  /// Goes for the nearest enemy with all that he can, else to the right, until the fight is over.
  void fight(float seconds) {
    QZRoleObj& hero = *scene->getCurRole();
    const char* way = "right";
    for (int frame = 0; frame < static_cast<int>(seconds * 30) && game().getState() == G::STATE_BATTLE; ++frame) {
      const QZGameObj* foe = scene->seekNearestTarget(hero.getPosition(), QZGameSceneProtocol::FOES_ALIVE, nullptr);
      const char* wanted = foe && foe->getPosition().x < hero.getPosition().x ? "left" : "right";
      if (wanted != way || frame == 0) key(way, false), key(way = wanted, true);
      if (foe && frame % 10 == 0) strike("attack");
      if (foe && frame % 100 == 5) hero.increaseMP(1000), hero.castSkill(kSkills[frame / 100 % std::size(kSkills)]);
      runFrames(1);
    }
    key(way, false);
  }
  static constexpr unsigned kSkills[] = {1100, 1110, 1130, 1140, 1200, 1210, 1220, 1230, 1240};

  // --- Levels of our own
  static QZEnemyGangInfo gang(unsigned id, unsigned count = 1) {
    QZEnemyGangInfo info;
    info.id = id, info.num = count, info.lv = 1;
    info.x = 300, info.y = 8;
    info.invasion_gap_secs = .1f;
    return info;
  }
  /// A section for each wave. Who has beaten the last one has won: there is no portal.
  template <class Change>
  void enterOwn(std::vector<QZEmitterInfo> waves, Change change) {
    constexpr unsigned kOwn = 700901;
    const Ref<QZSubLevelData> level(new QZSubLevelData);
    level->type = SUBLEVEL_DATA, level->id = kOwn, level->fore = 1, level->init_role_pos = {24, 8};
    for (size_t i = 0; i < waves.size(); ++i) {
      const Ref<QZLevelSectionData> section(new QZLevelSectionData);
      section->trigger_position = 10 + 400 * static_cast<float>(i), section->w = section->trigger_position + 600;
      section->next = i + 1 < waves.size();
      section->emitters = {waves[i]};
      level->sections.push_back(section);
    }
    change(*level);
    QZDataManager::sharedManager()->addNewData(level);
    enter(kOwn);
  }
  void enterOwn(std::vector<QZEmitterInfo> waves) {
    enterOwn(std::move(waves), [](QZSubLevelData&) {});
  }
  QZRoleObj& hero() { return *scene->getCurRole(); }
  const auto& pool(GAME_ELEMENT_POOL_TYPE type) { return scene->getCurElementPoolCluster().getStagedPoolByType(type); }
  /// Until the first one is there.
  QZGameObj& foe() {
    for (int i = 0; i < 300 && pool(POOL_ENEMIES).empty(); ++i) runFrames(1);
    return static_cast<QZGameObj&>(*pool(POOL_ENEMIES).at(0));
  }
  static void kill(QZGameObj& fighter) { fighter.takeDamage(QZGameObj::UNREDUCED, 1e6f, false, false); }
  void runUntil(G::GLOBAL_STATE state, float seconds) {
    for (int i = 0; i < static_cast<int>(seconds * 30) && game().getState() != state; ++i) runFrames(1);
    EXPECT_EQ(game().getState(), state);
  }
  bool hasWon() { return game().getGameResultInfo() && game().getGameResultInfo()->won; }
  /// In the window that is open over the fight.
  bool answer(int tag) {
    runFrames(60);
    const QZSingleButton* button = nullptr;
    for (const auto& child : scene->getChildren())
      if (dynamic_cast<QZAlertLayer*>(child.get())) button = FakeStage::findButton(*child, tag);
    if (!button) return false;
    const Node* core = button->getCore();
    const Point middle = core->toWorld({core->getContentSize().width / 2, core->getContentSize().height / 2});
    const bool taken = director().touches().began(1, middle);
    director().touches().ended(1, middle);
    return taken;
  }

  Folder folder;
  FakeStage stage;
  Ref<QZGameScene> scene;
};

/// What this thread asks of the memory while it is switched on.
struct Allocations {
  static inline thread_local bool counting = false;
  static inline int count = 0;
  static void hook(const volatile void*, size_t) {
    if (!std::exchange(counting, false)) return;  // showing the place allocates, too
    if (++count < 20 && std::getenv("SHOW_ALLOCATIONS")) __sanitizer_print_stack_trace();
    counting = true;
  }
  template <class Work>
  static int in(Work work) {
    static const int installed = __sanitizer_install_malloc_and_free_hooks(hook, [](const volatile void*) {});
    EXPECT_TRUE(installed);
    count = 0, counting = true;
    work();
    counting = false;
    return count;
  }
};

TEST_F(LevelFight, AllocatesNothingWhereNothingIsCreated) {
  enter(700001);
  runFrames(60);
  key("right", true);
  EXPECT_EQ(Allocations::in([] { runFrames(20); }), 0) << "he runs";
  while (scene->getCurRole()->getPosition().x < 150) runFrames(1);
  key("right", false);
  runFrames(60);
  EXPECT_EQ(Allocations::in([] { runFrames(60); }), 0) << "they come";
  EXPECT_GE(scene->getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES).size(), 2u);
}

TEST_F(LevelFight, ReadsNothingAfterItsFirstFrame) {
  enter(700001);
  runFrames(1);
  std::string read;
  files().setWatcher([&](std::string_view name) { read += std::string(name) + "\n"; });
  scene->getCurRole()->setInvincibleEnabled(true, 1);
  fight(300);
  files().setWatcher(nullptr);
  EXPECT_EQ(game().getState(), G::STATE_BATTLE_RESULT);
  EXPECT_EQ(read, "");
}

TEST_F(LevelFight, WhoFallsMayStandUpAgain) {
  enterOwn({{gang(301)}});
  foe();
  kill(hero());
  EXPECT_TRUE(answer(QZAlertLayer::TAG_OK));
  runFrames(30);
  EXPECT_EQ(hero().getHP(), hero().getSumHPBase());
  EXPECT_FALSE(scene->isPaused());
  EXPECT_FALSE(hero().isDead());
  key("right", true);
  const float x = hero().getPosition().x;
  runFrames(10);
  EXPECT_GT(hero().getPosition().x, x) << "and he obeys";

  hero().disableInvincibleForcely();
  kill(hero());
  EXPECT_TRUE(answer(QZAlertLayer::TAG_CANCEL));
  runUntil(G::STATE_BATTLE_RESULT, 3);
  EXPECT_FALSE(hasWon());
}

TEST_F(LevelFight, WhereNobodyStandsUpAgainTheLevelIsLost) {
  enterOwn({{gang(301)}}, [](QZSubLevelData& level) { level.can_revive = false; });
  foe();
  kill(hero());
  runUntil(G::STATE_BATTLE_RESULT, 3);
  EXPECT_FALSE(hasWon());
}

TEST_F(LevelFight, WhoFallsWithHisLastEnemyHasWon) {
  enterOwn({{gang(301)}});
  kill(foe());
  kill(hero());
  runUntil(G::STATE_BATTLE_RESULT, 10);
  EXPECT_TRUE(hasWon());
}

TEST_F(LevelFight, NothingHappensWhileItRests) {
  enterOwn({{gang(301)}});
  kill(foe());
  runFrames(30);
  scene->pauseByPlayer();
  const float time = scene->getGameTimeInSecs();
  runFrames(300);
  EXPECT_EQ(scene->getGameTimeInSecs(), time);
  EXPECT_EQ(game().getState(), G::STATE_BATTLE) << "the last enemy has fallen, but the player isn't there";
  scene->pause();
  scene->resumeByPlayer();
  EXPECT_TRUE(scene->isPaused()) << "somebody else still wants it";
  scene->resume();
  runUntil(G::STATE_BATTLE_RESULT, 10);
  EXPECT_TRUE(hasWon());
}

TEST_F(LevelFight, WhoeverLeavesInTheMiddleLeavesNothingBehind) {
  enterOwn({{gang(309, 4), gang(304, 2)}});
  for (int i = 0; i < 900 && pool(POOL_BULLETS).size() < 2; ++i) runFrames(1);
  ASSERT_GE(pool(POOL_BULLETS).size(), 2u);
  std::vector<Weak<QZMovableObj>> all{&hero()};
  for (int type = 0; type < POOL_COUNT; ++type)
    for (const auto& one : pool(static_cast<GAME_ELEMENT_POOL_TYPE>(type))) all.emplace_back(one.get());
  game().setStateForcely(G::STATE_TO_WORLD_MAP);
  runFrames(60);
  for (int type = 0; type < POOL_COUNT; ++type)
    EXPECT_TRUE(pool(static_cast<GAME_ELEMENT_POOL_TYPE>(type)).empty()) << type;
  scene = nullptr;
  endFrame();
  for (const auto& one : all) EXPECT_FALSE(one) << "somebody still holds it";
}

TEST_F(LevelFight, WhoRunsAwayIsMetAgain) {
  QZEnemyGangInfo coward = gang(301);
  coward.run_away_hp_percent = .9f;
  coward.run_away_sec_idx = 1;
  enterOwn({{coward}, {gang(302)}});
  const Ref<QZGameObj> one(&foe());
  one->takeDamage(QZGameObj::UNREDUCED, one->getHP() / 2, false, false);
  runFrames(75);
  EXPECT_TRUE(pool(POOL_ENEMIES).empty());
  hero().setInvincibleEnabled(true, 1);
  key("right", true);
  for (int i = 0; i < 600 && pool(POOL_ENEMIES).size() < 2; ++i) runFrames(1);
  key("right", false);
  EXPECT_EQ(pool(POOL_ENEMIES).size(), 2u);
  const float x = one->getPosition().x;
  runFrames(30);
  EXPECT_NE(one->getPosition().x, x) << "it comes for him";
  one->takeDamage(QZGameObj::UNREDUCED, 1, false, false);
  runFrames(75);
  EXPECT_FALSE(one->getSleep()) << "now it stays";
}

TEST_F(LevelFight, SomeFallOutOfTheSky) {
  QZEnemyGangInfo mighty = gang(306);
  mighty.emit_effect_type = 1, mighty.y = 200, mighty.main = true;
  enterOwn({{mighty}});
  runFrames(10);
  EXPECT_TRUE(scene->isPaused()) << "the player sees who he is";
  for (int i = 0; i < 300 && pool(POOL_BOSSES).empty(); ++i) runFrames(1);
  ASSERT_EQ(pool(POOL_BOSSES).size(), 1u);
  EXPECT_FALSE(scene->isPaused());
  EXPECT_LT(hero().getHP(), hero().getSumHPBase()) << "the ground has trembled";
  const auto& boss = static_cast<QZGameObj&>(*pool(POOL_BOSSES)[0]);
  runFrames(30);
  EXPECT_TRUE(boss.getIsOnTerra());
}

/// Neither souls nor those who come without end hold him up.
TEST_F(LevelFight, OnlyThoseWhoCanBeBeatenHoldUpTheLevel) {
  enterOwn({{gang(301)}}, [](QZSubLevelData& level) {
    level.endless.id = {302};
    level.endless.max_cnt = 2;
    level.endless.emit_info = {{.x = 500, .y = 8, .invasion_gap_secs = .5f}};
  });
  const auto& body = static_cast<const QZEnemyData&>(*foe().getData());
  const_cast<QZEnemyData&>(body).dead_info = 2;  // it leaves its soul
  hero().setInvincibleEnabled(true, 1);
  runFrames(90);
  EXPECT_EQ(pool(POOL_ENDLESS_ENEMIES).size(), 2u);
  kill(foe());
  runUntil(G::STATE_BATTLE_RESULT, 8);
  EXPECT_TRUE(hasWon());
}

}  // namespace
