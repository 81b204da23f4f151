// Measures how long the picture stands still on a phone when a window opens, with all its pictures.
#include <benchmark/benchmark.h>

#include "Classes/account/player.h"
#include "Classes/boards/bag/bag_board_layer.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/lists/item_data_source_cache.h"
#include "Classes/lib/sheets.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"
#include "Classes/ui/windows/msg_box.h"
#include "benchmarks/bars.h"
#include "engine/draw/canvas.h"
#include "engine/draw/gl/gl_device.h"
#include "engine/draw/late_pictures.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"

namespace {

using namespace ui;

const Bar kOpening{"milliseconds that a phone takes to open a window", "Windows/open", "", 100};
const Bar kBoards{"milliseconds that a phone takes to open a board, with 400 items", "Windows/boards", "", 100};
const Bar kBag{"opening a bag with 400 items against one with 72", "Windows/bag400", "Windows/bag72", 1.5};

/// A board with the largest possible content: five tabs, and a page of forty rows.
struct FullBoard : QZBoardFrameLayer {
  void composeTabsAndContents_impl() override {
    for (unsigned i = 0; i < 5; ++i) {
      const std::string title = "标签" + std::to_string(i);
      getTabNavigation().setTabContent(i, text(title, {14}), text(title, {14}));
      getTabNavigation().setTabVisible(i, true);
    }
    auto* page = Layer::create();
    for (float y = 0; y < 240; y += 6)
      lay(*page, {{patch("frm_board_substrate.png", {360, 38}), at(200, y)},
                  {text("获得" + std::to_string(y) + "点券", {12}), at(40, y)},
                  {button(0, "btn_common_green_s.png", "btn_text_confirm.png", {}), at(300, y)}});
    getTabContent().addLayer(page, {});
  }
};

Node* board() { return make<FullBoard>(); }

Node* help() {
  auto* window = QZHelpAlertLayer::create();
  std::string words;
  for (int i = 0; i < 100; ++i) words += "每天晚上八点开始，持续三十分钟。<br>";
  window->setHelpContent(words);
  return window;
}

Node* message() { return QZMsgBox::createWithTextAndOKCancelBtn("确定要退出吗？", nullptr, true); }

bool setStage() {
  for (const char* sheet : {"components/components", "window_com/window_com", "ui_texts/ui_texts"})
    qz_preload_plist_img_res("interface/" + std::string(sheet) + ".plist", true);
  if (!director().getRunningScene()) director().replaceScene(Scene::create());
  do director().runFrame(0);
  while (!latePictures().areAllThere());  // in the game, they are loaded since the title screen
  return spriteFrames().find("btn_close_round.png");
}

/// Turns off the calculation of pixels while it exists, since a phone's GPU does that. Everything else is drawn as
/// usual.
struct Unwatched {
  Unwatched() { watch(false); }
  ~Unwatched() { watch(true); }
  static void watch(bool watched) {
    if (auto* screen = dynamic_cast<GlDevice*>(&Device::current())) screen->setWatched(watched);
  }
};

/// Opens a window, draws its first frame, and closes it.
void show(Node* window) {
  const Ref<Node> shown = window;
  director().getRunningScene()->addChild(window);
  Canvas canvas;
  canvas.begin(director().getWinSize());
  window->visit(canvas);
  canvas.end();
  window->removeFromParent();
}

void open(benchmark::State& state) {
  if (!setStage()) return state.SkipWithError("the content isn't packed");
  const Unwatched unwatched;
  static double slowest = 0;  // usually the first one, which also draws the characters of its texts
  for (auto _ : state)
    for (auto create : {board, help, message}) {
      const double start = ownSeconds();
      show(create());
      slowest = std::max(slowest, ownSeconds() - start);
      endFrame();
    }
  state.counters[kOpening.name] = slowest * 1000 * kPhone;
}
BENCHMARK(open)->Name("Windows/open")->Iterations(1);

/// A hero with eight pets and this many items, each in a cell of its own.
struct Owner {
  static constexpr unsigned kPet = 213;
  explicit Owner(int things, int id = 511101) {
    unsetenv("GAME_DATA_KEY");  // the tables have a key of their own
    isReady = setStage() && gameData().loadDataBases();
    if (!isReady) return;
    player().setHero(Hero::create(1));
    QZSkillManager::sharedManager()->init(1);
    for (int i = 0; i < things; ++i) bag().addItemToBagForcely(createItemByID(id));
    for (size_t i = 0; i < QZPetManager::MAX_PETS; ++i) bag().addItemToBag(kPet, 1u);
  }
  ~Owner() {
    purgeBag();
    QZItemDataSourceCache::purgeSharedCache();
    QZSkillManager::purgeSharedManager();
    QZPetManager::purgeSharedManager();
    QZPlayer::purgePlayer();
    QZDataManager::purgeSharedManager();
  }
  const Unwatched unwatched;
  bool isReady = false;
};

void openBag(benchmark::State& state, int things) {
  const Owner owner(things);
  if (!owner.isReady) return state.SkipWithError("no content");
  for (auto _ : state) {
    QZItemDataSourceCache::purgeSharedCache();
    show(QZBagBoardLayer::create());
    endFrame();
  }
}
void bag72(benchmark::State& state) { openBag(state, 72); }
void bag400(benchmark::State& state) { openBag(state, 400); }
BENCHMARK(bag72)->Name("Windows/bag72")->Iterations(20)->Repetitions(5);
BENCHMARK(bag400)->Name("Windows/bag400")->Iterations(20)->Repetitions(5);

/// The game creates most of these boards while a scene loads. Here the time to create them counts, too.
void boards(benchmark::State& state) {
  constexpr int kGourd = 500002;
  const Owner owner(400, kGourd);
  if (!owner.isReady) return state.SkipWithError("no content");
  static double slowest = 0;  // usually the first time, when pictures are still to be loaded
  for (auto _ : state)
    for (const BOARD_ENUM kind :
         {BOARD_SKILLS, BOARD_MAGIC_WEAPONS, BOARD_ROLE, BOARD_ALCHEMY, BOARD_ARTIFACT, BOARD_PETS}) {
      const double start = ownSeconds();
      show(Board::create(kind));
      slowest = std::max(slowest, ownSeconds() - start);
      endFrame();
    }
  state.counters[kBoards.name] = slowest * 1000 * kPhone;
}
BENCHMARK(boards)->Name("Windows/boards")->Iterations(1);

}  // namespace
