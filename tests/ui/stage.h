#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/sheets.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/ui/buttons/single_button.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/touch/touch_dispatcher.h"
#include "tests/picture.h"

/// A fixture with a scene, the game's pictures, and touches. Fails if a picture is missing.
struct UiTest : PictureTest {
  UiTest() : PictureTest(2) {
    setLogSink([](bool, std::string_view line) { log += std::string(line) + '\n'; });
    files().setSearchPaths({"build/assets/images/hd"});
    qzLoadCustomShaders();
    static const bool loaded = [] {  // loads the sheets that all scenes with boards need
      for (const char* sheet : {"interface/components/components.plist", "interface/window_com/window_com.plist",
                                "interface/ui_texts/ui_texts.plist"})
        qz_preload_plist_img_res(sheet, true);
      return true;
    }();
    (void)loaded;
  }
  ~UiTest() override {
    EXPECT_EQ(log.find("missing picture"), std::string::npos) << log;
    setLogSink(nullptr);
    log.clear();
  }

  /// Runs frames, but only draws the last one.
  void play(float seconds) {
    screen().setWatched(false);
    for (int frames = static_cast<int>(seconds * 30 + .5f); frames > 1; --frames) director().runFrame(1.f / 30);
    screen().setWatched(true);
    frame();
  }
  void press(Point place) { director().touches().began(1, place); }
  void move(Point place) { director().touches().moved(1, place); }
  void release(Point place) { director().touches().ended(1, place); }
  void tap(Point place) { press(place), release(place); }
  /// Taps the node's centre.
  void tap(const Node* node) { tap(middleOf(node)); }
  void tap(const QZSingleButton* button) { tap(middleOf(button->getCore())); }
  /// Returns the button with this tag in a window.
  static QZSingleButton* buttonIn(const Node* window, int tag) {
    for (const auto& child : window->getChildren()) {
      auto* button = dynamic_cast<QZSingleButton*>(child.get());
      if (button && button->getTag() == tag) return button;
      if ((button = buttonIn(child, tag))) return button;
    }
    return nullptr;
  }
  static Point middleOf(const Node* node) {
    return node->toWorld({node->getContentSize().width / 2, node->getContentSize().height / 2});
  }

  static inline std::string log;
};
