#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Before somebody mighty appears, the hero's face sweeps across the screen. The fight rests meanwhile. Its content is
/// the whole window.
class QZCutInAnimation : public Node {
 public:
  static QZCutInAnimation* create(unsigned roleId) { return make<QZCutInAnimation>(roleId); }
  static void preload();  ///< what isn't in its sheet
  using Node::init;
  bool init(unsigned roleId);

  void setAutoRemoveWhenStopped(bool remove) { removes_ = remove; }
  void showRound(unsigned round);  ///< of the fight with him; most have only one
  void play(Callback<> ended);

 private:
  void stop();

  Ref<Node> shade_, band_, face_;
  Callback<> ended_;
  bool removes_ = false;
};
