#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

struct RoleInfo;

/// A window over the title screen with the player's roles. Each of the five heroes has a slot. A slot with a role
/// enters the game, a free one opens the scene that creates a role.
class QZSaveLoadLayer : public Layer {
 public:
  enum SAVE_LOAD_STYLE { NEW_SAVE_DATA = 0, LOAD_SAVE_DATA = 1 };

  static QZSaveLoadLayer* create(SAVE_LOAD_STYLE style) { return make<QZSaveLoadLayer>(style); }
  using Layer::init;
  bool init(SAVE_LOAD_STYLE style);

  bool touchBegan(Touch*) override { return true; }  ///< blocks all touches below

 private:
  Node* createSlot(int hero);
  void onSlotItemSelected(Object* slot);
};
