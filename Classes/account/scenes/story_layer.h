#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/stage/layer.h"

/// A story in pictures that fill the window. A touch turns the page. Without a touch, it turns after some seconds.
class QZCGLayer : public Layer {
 public:
  /// Shows `count` pages, such as "cg_1.png" and "cg_2.png". `ended` is called for each attempt to turn the last page.
  static QZCGLayer* create(int first, int count, Callback<> ended) {
    return make<QZCGLayer>(first, count, std::move(ended));
  }
  using Layer::init;
  bool init(int first, int count, Callback<> ended);

  void startAutoCGPlaying();
  void stopAutoCGPlaying();
  /// Turns the page. Returns false on the last one, and while a page is already turning.
  bool playNextPage();

  bool touchBegan(Touch*) override { return true; }
  void touchEnded(Touch*) override { playNextPage(); }

 private:
  void _autoPage(float);
  void pageTurned();

  std::vector<Ref<Node>> pages_;  // the current page and those after it
  bool turning_ = false;
  Callback<> ended_;
};
