// How long a player waits for a window once its sheets are loaded.
#include <benchmark/benchmark.h>

#include "Classes/lib/sheets.h"
#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"
#include "Classes/ui/windows/msg_box.h"
#include "benchmarks/bars.h"
#include "engine/draw/canvas.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"

namespace {

using namespace ui;

const Bar kOpening{"frames that opening a window takes", "Windows/open", "", 1};

/// As full as a board gets: five tabs, and a page of forty rows.
struct Board : QZBoardFrameLayer {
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

Node* board() { return make<Board>(); }

Node* help() {
  auto* window = QZHelpAlertLayer::create();
  std::string words;
  for (int i = 0; i < 100; ++i) words += "每天晚上八点开始，持续三十分钟。<br>";
  window->setHelpContent(words);
  return window;
}

Node* message() { return QZMsgBox::createWithTextAndOKCancelBtn("确定要退出吗？", nullptr, true); }

void open(benchmark::State& state) {
  files().setSearchPaths({"build/assets/images/hd"});
  for (const char* sheet : {"components/components", "window_com/window_com", "ui_texts/ui_texts"})
    qz_preload_plist_img_res("interface/" + std::string(sheet) + ".plist", true);
  if (!spriteFrames().find("btn_close_round.png")) return state.SkipWithError("the content isn't packed");
  if (!director().getRunningScene()) {
    director().replaceScene(Scene::create());
    director().runFrame(0);
  }
  Device& screen = Device::current();
  Device::use(nullptr);
  static double slowest = 0;  // the first one, which draws the letters
  for (auto _ : state)
    for (auto create : {board, help, message}) {
      const double start = ownSeconds();
      const Ref<Node> window = create();
      director().getRunningScene()->addChild(window);
      Canvas canvas;
      canvas.begin(director().getWinSize());
      window->visit(canvas);
      canvas.end();
      slowest = std::max(slowest, ownSeconds() - start);
      window->removeFromParent();
      endFrame();
    }
  Device::use(&screen);
  state.counters[kOpening.name] = slowest / director().getFrameInterval();
}
BENCHMARK(open)->Name("Windows/open")->Iterations(1);

}  // namespace
