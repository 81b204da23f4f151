#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

struct RoleInfo;

/// The player's roles over the title, a slot for each of the five heroes. One that he has leads into the world, a free
/// one to where he makes it.
class QZSaveLoadLayer : public Layer {
 public:
  enum SAVE_LOAD_STYLE { NEW_SAVE_DATA = 0, LOAD_SAVE_DATA = 1 };

  static QZSaveLoadLayer* create(SAVE_LOAD_STYLE style) { return make<QZSaveLoadLayer>(style); }
  using Layer::init;
  bool init(SAVE_LOAD_STYLE style);

  bool touchBegan(Touch*) override { return true; }  ///< what lies below waits

 private:
  Node* createSlot(int hero);
  void onSlotItemSelected(Object* slot);
};
