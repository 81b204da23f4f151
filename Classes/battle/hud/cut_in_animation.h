#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Shows the hero's face across the screen before a strong enemy appears. The fight is paused meanwhile. It fills the
/// window.
class QZCutInAnimation : public Node {
 public:
  static QZCutInAnimation* create(unsigned roleId) { return make<QZCutInAnimation>(roleId); }
  static void preload();  ///< loads the font and the sounds
  using Node::init;
  bool init(unsigned roleId);

  void setAutoRemoveWhenStopped(bool remove) { removes_ = remove; }
  void showRound(unsigned round);  ///< shows the round; most bosses have only one
  void play(Callback<> ended);

 private:
  void stop();

  Ref<Node> shade_, band_, face_;
  Callback<> ended_;
  bool removes_ = false;
};
