#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/stage/layer.h"

/// A story in pictures as large as the window, which lie one over the other. A touch turns the page; else it turns by
/// itself after a while.
class QZCGLayer : public Layer {
 public:
  /// Pages "cg_1.png", "cg_2.png" and so on. `ended` hears each wish for a page after the last one.
  static QZCGLayer* create(int first, int count, Callback<> ended) {
    return make<QZCGLayer>(first, count, std::move(ended));
  }
  using Layer::init;
  bool init(int first, int count, Callback<> ended);

  void startAutoCGPlaying();
  void stopAutoCGPlaying();
  /// False while a page is being turned, and when there is none.
  bool playNextPage();

  bool touchBegan(Touch*) override { return true; }
  void touchEnded(Touch*) override { playNextPage(); }

 private:
  void _autoPage(float);
  void pageTurned();

  std::vector<Ref<Node>> pages_;  // those that haven't been turned yet
  bool turning_ = false;
  Callback<> ended_;
};
