/*
 * Drives the world map as a player would, by taps, drags and passing frames, and checks the
 * windows, messages and signs that follow. The fixture plays the part of the scene around the map:
 * the map hands its windows to `showAlert()` and blocks input through `setEnable()`, and the tests
 * read `window`, `enabled` and `log`. Progress, hero and tables live in shared managers, which the
 * fixture purges at the end. Tests of the buttons above the map and of the tutorials load the
 * complete scene with `loadWorld()` instead.
 */
#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/guide_data.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/level_obj.h"
#include "Classes/levels/time_limits.h"
#include "Classes/lib/json.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/marks/mission_mark_spr.h"
#include "Classes/worldmap/main_level_alert.h"
#include "Classes/worldmap/sub_level_list_cell.h"
#include "Classes/worldmap/world_map_scene.h"
#include "engine/figures/tile_map.h"
#include "tests/ui/stage.h"

namespace {

/// The world map of a new player. `PICTURES=/tmp ./test worldmap` saves pictures.
struct WorldMapTest : UiTest, WorldMapStage {
  // The tables are loaded before the hero and the map are created. The map isn't on the scene yet,
  // so that a test can change records or progress before it's shown.
  WorldMapTest() {
    QZDataManager::keepLoadedTables(false);  // since some tests change records
    unsetenv("GAME_DATA_KEY");               // uses the key in config.json instead
    EXPECT_TRUE(gameData().loadDataBases());
    player().setHero(Hero::create(1));
    qz_preload_plist_img_res("interface/scenes/scene_world_map/scene_world_map.plist", false);
    map = QZWorldMapLayer::createWithDesc(qzGetWorldMapDesc(WORLD_MAP_MAIN), 0, this);
  }
  // Purged so that no progress reaches the next test. The data manager goes last, after the
  // managers that work with its records.
  ~WorldMapTest() override {
    QZLevelManager::purgeSharedManager();
    QZPlayer::purgePlayer();
    QZGlobalManager::purgeSharedManager();
    QZDataManager::purgeSharedManager();
  }
  void showAlert(Node* one) override { scene->addChild(window = one); }
  void setEnable(bool enable) override { enabled = enable, map->setEnabled(enable); }
  Point placeOf(int id) const { return map->getLevelBoxInWorld(id).center(); }

  const Ref<Object> alive = box(0);
  Ref<QZWorldMapLayer> map;
  Ref<Node> window;
  bool enabled = true;
};

// Collects the text of all labels, depth first, with a space after each. A phrase split over two
// labels is therefore found only if it has a space at that point.
std::string wordsIn(const Node& node) {
  const auto* label = dynamic_cast<const Label*>(&node);
  std::string words = label ? label->getString() + ' ' : "";
  for (const auto& child : node.getChildren()) words += wordsIn(*child);
  return words;
}

// Looks at the node itself first, then at its children from first to last, and gives null if
// nothing fits. Classes derived from `T` match as well.
template <class T>
const Node* findFirst(const Node& node) {
  const Node* found = dynamic_cast<const T*>(&node);
  for (size_t i = 0; !found && i < node.getChildren().size(); ++i) found = findFirst<T>(*node.getChildren()[i]);
  return found;
}

TEST_F(WorldMapTest, TapOpensAPlaceAndDragMovesTheMap) {
  scene->addChild(map);
  const Point before = placeOf(100001);
  press(before);
  // Ten steps of 3 units. This touch is a drag, so releasing it must not open the place it began
  // on.
  for (float x = 3; x <= 30; x += 3) move(before + Point{x, 0});  // slowly
  release(before + Point{30, 0});
  EXPECT_FALSE(window);
  EXPECT_GT(placeOf(100001).x, before.x);
  play(2);
  constexpr unsigned kNever = 100999;
  const_cast<QZLevelData*>(gameData().getData<QZLevelData>(100025))->required_level_id = kNever;
  tap(placeOf(100025));
  EXPECT_FALSE(window) << "that place is closed";
  EXPECT_NE(log.find("此地尚未开放"), std::string::npos);
  play(3);
  tap(placeOf(100001));
  ASSERT_TRUE(dynamic_cast<QZMainLevelAlertLayer*>(window.get()));
  EXPECT_EQ(levels().getCurrentActiveSuperLevelID(), 100001);
  play(1);
}

TEST_F(WorldMapTest, MapFillsAWiderPhone) {
  director().setFrameSize({1200, 540});
  director().setDesignSize({480, 320}, Director::Keep::height);
  // The map from the constructor was made for the former screen size, so a new one is needed.
  // Keeping the height of 320 gives a width of 1200 / 540 * 320, about 711, well beyond 480.
  map = QZWorldMapLayer::createWithDesc(qzGetWorldMapDesc(WORLD_MAP_MAIN), 0, this);
  scene->addChild(map);
  play(1);
  const Node* land = findFirst<TileMap>(*map);
  const Rect shown = land->getWorldTransform()(Rect({}, land->getContentSize()));
  EXPECT_LE(shown.minX(), .5f);
  EXPECT_GE(shown.maxX(), director().getWinSize().width - .5f);
  tap(placeOf(100001));
  EXPECT_TRUE(window);
}

TEST_F(WorldMapTest, NextPlaceOpensWithAnAnimation) {
  const auto& places = gameData().getData<QZLevelData>(100001)->sublevels;
  // Passing all levels of the first place leaves the next one waiting to be unlocked. The
  // animation for it starts once the map is on the scene, so the observer has to be registered
  // before that.
  for (const auto& level : places) levels().passSubLevel(static_cast<int>(level->id), 3);
  ASSERT_TRUE(levels().isAnySuperLevelRequierUnlocking());
  int ends = 0;
  observe(alive.get(), QZ_EVENT_UNLOCKING_ANI_END, [&](Object*) { ++ends; });
  scene->addChild(map);
  play(.5f);
  EXPECT_FALSE(enabled);
  play(3);
  EXPECT_TRUE(enabled);
  EXPECT_EQ(ends, 1);
}

/// One level is expanded at a time; the newest is at the top.
TEST_F(WorldMapTest, LevelsInTheListCanBeExpanded) {
  auto* place = const_cast<QZLevelData*>(gameData().getData<QZLevelData>(100001));
  // Held here because the assignment below drops the old list. The same level then stands in it
  // twice, so only the index can tell the rows apart.
  const Ref<const QZSubLevelData> first = place->sublevels[0];
  place->sublevels = {first, first};
  auto* list = QZMainLevelAlertLayer::create(100001, false);
  scene->addChild(list);
  play(1);
  const auto heights = [&] {
    std::string all;
    for (int i = 0; i < list->numberOfCellsInTableView(nullptr); ++i)
      all += std::to_string(static_cast<int>(list->cellSizeForTable(nullptr, i).height)) + ' ';
    return all;
  };
  const auto touch = [&](int index) {
    auto* cell = QZSubLevelListCell::create();
    cell->show({first, nullptr}, false);
    cell->setIndex(index);
    list->onTouchByCellElement(cell, QZSubLevelListCell::BAR);
  };
  // 45 is a closed row and 195 an expanded one. Touching another row closes the first, and
  // touching the expanded one closes it too.
  EXPECT_EQ(heights(), "45 45 ");
  touch(0);
  EXPECT_EQ(heights(), "195 45 ");
  touch(1);
  EXPECT_EQ(heights(), "45 195 ");
  touch(1);
  EXPECT_EQ(heights(), "45 45 ");
}

TEST_F(WorldMapTest, GuideHidesWhenThePlaceIsOpened) {
  player().setCurrentGuideSequenceID(900000);
  int times = 0;
  observe(alive.get(), GUIDE_SEQUENCE_EVENT_STEP_ASIDE, [&](Object*) { ++times; });
  scene->addChild(QZMainLevelAlertLayer::create(100002, false));
  EXPECT_EQ(times, 0);
  scene->addChild(QZMainLevelAlertLayer::create(100001, false));
  EXPECT_EQ(times, 1);
}

TEST_F(WorldMapTest, LevelThatOpensMeanwhileIsListed) {
  auto* list = QZMainLevelAlertLayer::create(100002, false);
  scene->addChild(list);
  play(1);
  EXPECT_EQ(list->numberOfCellsInTableView(nullptr), 0);
  levels().passSubLevel(700001, 3);
  EXPECT_EQ(list->numberOfCellsInTableView(nullptr), 1);
}

TEST_F(WorldMapTest, LevelShowsItsPriceAndRewards) {
  auto* place = const_cast<QZLevelData*>(gameData().getData<QZLevelData>(100001));
  auto* level = const_cast<QZSubLevelData*>(place->sublevels[0].get());
  level->enter_cost_id = 502001, level->enter_cost_num = 2;
  auto* list = QZMainLevelAlertLayer::create(100001, false);
  scene->addChild(list);
  play(1);
  tap(buttonIn(list, QZSubLevelListCell::BAR));
  play(1);
  EXPECT_NE(wordsIn(*list).find("需要寒铁矿×2"), std::string::npos) << wordsIn(*list);
  const Node* reward = findFirst<QZGiftCell>(*list);
  ASSERT_TRUE(reward);
  tap(reward);
  play(.5f);
  // The info window is added on top, so it's the last child of the scene. It must show the reward
  // 502000, not the price item 502001.
  const auto* window = dynamic_cast<QZItemInfoLayer*>(scene->getChildren().back().get());
  ASSERT_TRUE(window);
  EXPECT_EQ(window->getItem()->getIdentify(), 502000);
}

TEST_F(WorldMapTest, LockedPlaceShowsHowToUnlockIt) {
  auto* window = QZMainLevelAlertLayer::create(100002, true);
  scene->addChild(window);
  play(1);
  EXPECT_NE(wordsIn(*window).find("开启条件: 通关桃花谷"), std::string::npos) << wordsIn(*window);
}

TEST_F(WorldMapTest, EveryKindOfPlaceShowsHowToUnlockIt) {
  const_cast<QZLevelData*>(gameData().getData<QZLevelData>(100002))->is_entrance = true;
  scene->addChild(map);
  tap(placeOf(100002));
  EXPECT_TRUE(dynamic_cast<QZMainLevelAlertLayer*>(window.get()));
}

TEST_F(WorldMapTest, CloudsOpenIfALevelCanBeEntered) {
  constexpr int kPool = 100045, kInThePool = 700120;
  // The level's own prerequisite is passed, so that only the time limits keep it closed. The loop
  // then empties the queue of unlocked places, so that no unlocking animation runs when the map
  // appears.
  levels().passSubLevel(static_cast<int>(gameData().getData<QZSubLevelData>(kInThePool)->requirelv.raw()), 1);
  while (levels().popIDOfAnySuperLevelRequireUnlocking()) continue;
  scene->addChild(map);
  map->showSuperLevelBoardLayer(kPool);
  EXPECT_FALSE(window);
  EXPECT_NE(log.find("暂无活动"), std::string::npos);

  // A level is open only if it has days on which it's offered and tries are left; each closed row
  // lacks one of the two. The open row has to be last, because the window is opened after the
  // loops.
  const struct {
    const char* times;
    bool isOpen;
  } cases[] = {
      {R"([{"days": [], "levels": {"700120": {"remaintimes": 3}}}])", false},
      {R"([{"days": [0, 1, 2, 3, 4, 5, 6], "timestr": "每天", "levels": {"700120": {"remaintimes": 0}}}])", false},
      {R"([{"days": [0, 1, 2, 3, 4, 5, 6], "timestr": "每天", "levels": {"700120": {"remaintimes": 2}}}])", true}};
  const Node* clouds = map->getSuperLevelObjById(kPool)->getLeftDistinct();
  // In the second round the clouds begin open, so the first row also checks that they close with
  // an animation.
  for (const bool animate : {false, true})
    for (const auto& [times, isOpen] : cases) {
      timeLimits().refreshTimeLimitLevelInfo(*parseJson(times));
      map->refreshTimeLimitOpenLevelIsland(animate);
      play(animate ? 2.5f : .1f);
      EXPECT_EQ(clouds->isVisible(), !isOpen) << times;
    }
  map->showSuperLevelBoardLayer(kPool);
  ASSERT_TRUE(window);
  play(1);
  EXPECT_NE(wordsIn(*window).find("每天 次数:2次"), std::string::npos) << wordsIn(*window);
  // The fixture doesn't purge this manager, and its open level would otherwise remain for the next
  // test.
  TimeLimits::purgeSharedManager();
}

/// Purgatory is reached through the main map.
TEST_F(WorldMapTest, PlacesInPurgatoryAreHighlighted) {
  constexpr int kPalace = 700047, kPurgatory = 100044;
  levels().passSubLevel(kPalace, 1);
  levels().popIDOfAnySuperLevelRequireUnlocking();
  scene->addChild(map);
  play(.1f);
  map->removeFromParent();
  qz_preload_plist_img_res("interface/scenes/scene_hell_world_map/scene_hell_world_map.plist", false);
  map = QZWorldMapLayer::createWithDesc(qzGetWorldMapDesc(WORLD_MAP_PURGATORY), 0, this);
  scene->addChild(map);
  EXPECT_TRUE(map->getSuperLevelObjById(kPurgatory)->getPiece(QZLevelObj::LIGHT)->isVisible());
}

/// Loads the scene: the map and everything above it.
Ref<QZWorldMapScene> loadWorld() {
  // Thirty frames of 1/30 s give the loading one second. The scene isn't on the stage yet, so the
  // caller has to keep the reference.
  Ref<QZWorldMapScene> world = QZWorldMapScene::createWithDesc(qzGetWorldMapDesc(WORLD_MAP_MAIN));
  world->startLoading();
  for (int frames = 0; frames < 30; ++frames) director().runFrame(1.f / 30);
  return world;
}

TEST_F(WorldMapTest, ButtonToTheTownShowsWaitingRewards) {
  const auto countSigns = [] {
    const Ref<QZWorldMapScene> world = loadWorld();
    return std::ranges::count_if(buttonIn(world, 0)->getCore()->getChildren(),
                                 [](const auto& child) { return dynamic_cast<QZMissionCompleteSpr*>(child.get()); });
  };
  EXPECT_EQ(countSigns(), 0);
  // Target and progress are equal, 1 of 1, so the mission is complete and its reward is waiting.
  missions().deserializeFromJsonValue(
      *parseJson(R"({"dali": [{"tid": 1, "target": [301, 1], "targetprogress": [301, 1]}]})"));
  EXPECT_EQ(countSigns(), 1);
}

void addLesson(unsigned id) {
  const Ref<QZGuideSeqData> record(new QZGuideSeqData);
  record->id = id, record->type = QZGuideSeqData::TABLE, record->steps = {900101};
  gameData().addNewData(record);
}

/// A tutorial about a new weapon needs that weapon.
TEST_F(WorldMapTest, TutorialEndsIfTheHeroCantWearTheWeapon) {
  constexpr unsigned kLesson = 900016;
  addLesson(kLesson);
  player().markGuideSequenceComplete(900000);
  levels().passSubLevel(700002, 3);
  const Ref<QZWorldMapScene> world = loadWorld();
  scene->addChild(world);
  EXPECT_TRUE(player().isGuideSequenceComplete(kLesson));
  EXPECT_EQ(player().getCurrentGuideSequenceID(), 0u);
}

/// The next tutorial is in the town.
TEST_F(WorldMapTest, MapLeadsToTheTownWhenKarmaIsUnlocked) {
  constexpr unsigned kReturn = 900035, kKarma = 900036;
  addLesson(kReturn), addLesson(kKarma);
  player().markGuideSequenceComplete(900000);
  // At level 34 no lesson starts; at 35 it's `kReturn`, and `kKarma` has to wait until later.
  for (const auto& [level, lesson] : {std::pair{34, 0u}, {35, kReturn}}) {
    player().getHero()->setLevel(level);
    const Ref<QZWorldMapScene> world = loadWorld();
    scene->addChild(world);
    world->onEnterTransitionFinished();
    EXPECT_EQ(player().getCurrentGuideSequenceID(), lesson);
    world->removeFromParent();
  }
}

// A minimal board for the test below. Closing it tells the parent with tag 0, so the parent has to
// be a `QZWndLayerDelegate`, as the world map scene is.
struct HireBoard : Layer, QZBoardProtocol {
  static HireBoard* create() { return make<HireBoard>(); }
  void close() override { dynamic_cast<QZWndLayerDelegate*>(getParent())->onComponentTouchedByTag(this, 0); }
};

TEST_F(WorldMapTest, HelpersCanBeHiredFromLevelFifteen) {
  const Board registration({.kind = BOARD_HIRE,
                            .create = HireBoard::create,
                            .isOpen = [](std::string* why) { return player().isHireModuleOpen(why); },
                            .replaces = true});
  player().markGuideSequenceComplete(900000);
  // Otherwise the call board could lie on top, and `hire()` takes the topmost child for the board
  // it opened.
  game().setToShowCallBoardWhenEnterWorldMapOrTown(false);
  const Ref<QZWorldMapScene> world = loadWorld();
  scene->addChild(world);
  play(1);
  const auto hire = [&] {
    tap(buttonIn(world, 1));
    return dynamic_cast<HireBoard*>(world->getChildren().back().get());
  };
  EXPECT_FALSE(hire());
  EXPECT_NE(log.find("雇佣功能将在15级后开放"), std::string::npos) << log;
  // This check refuses without giving a reason, so a general message has to appear. `create` can
  // be null because the refusal comes before a board would be needed.
  const Board wordless(
      {.kind = BOARD_PETS, .create = nullptr, .isOpen = [](std::string*) { return false; }, .replaces = true});
  EXPECT_FALSE(Board::admits(BOARD_PETS));
  EXPECT_NE(log.find("暂未开放"), std::string::npos) << log;
  play(3);
  player().getHero()->setLevel(15);
  HireBoard* board = hire();
  ASSERT_TRUE(board);
  // While the board is open, the button to the town is disabled; `close()` reaches the scene
  // through the delegate, which enables it again.
  EXPECT_FALSE(buttonIn(world, 0)->isEnabled());
  board->close();
  EXPECT_TRUE(buttonIn(world, 0)->isEnabled());
}

}  // namespace
