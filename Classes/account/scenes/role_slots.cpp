/*
 * Lays out one slot for each valid hero over a masked title screen and acts on the slot tapped.
 * createSlot draws the role that login() finds for the hero, or a free place. onSlotItemSelected
 * reads the hero back from the slot's tag, looks the role up again, and either enters the game or
 * goes on to create a role.
 */
#include "Classes/account/scenes/role_slots.h"

#include "Classes/account/login_manager.h"
#include "Classes/app/game_states.h"
#include "Classes/lib/role_ids.h"
#include "Classes/ui/effects/focused_mask_layer.h"
#include "Classes/ui/layout/layout.h"
#include "engine/controls/menu.h"

using namespace ui;

namespace {

// The layer claims every touch, so its menu and close button use a value one lower, -201, to get
// theirs first.
constexpr int kPriority = -200;
constexpr Color kFree{150, 130, 110};

}  // namespace

bool QZSaveLoadLayer::init(SAVE_LOAD_STYLE style) {
  constexpr float kSlotWidth = 160, kSlotHeight = 75;
  setTouchEnabled(true);
  setTouchPriority(kPriority);
  QZSprite* frame = picture("save_frame_bg.png");
  auto* slots = Menu::create();
  slots->setTouchPriority(kPriority - 1);
  // Counts up from 1 and ends at the first invalid id, so the ids must follow each other without
  // gaps.
  for (int hero = 1; isRoleIDValid(hero); ++hero) {
    // Two columns, filled row by row. Hero 4 gets column 1 and row 1, so it sits at (80, 0); hero
    // 5 gets column 0 and row 2, at (-80, -75).
    const int column = (hero - 1) % 2, row = (hero - 1) / 2;
    lay(*slots, {{createSlot(hero),
                  at((static_cast<float>(column) - .5f) * kSlotWidth, (1 - static_cast<float>(row)) * kSlotHeight)}});
  }
  QZSingleButton* close =
      button(0, "btn_common_green_l.png", "btn_text_close.png", [this](Object*) { removeFromParent(); });
  close->setTouchPriority(kPriority - 1);
  QZSprite* title = picture(style == LOAD_SAVE_DATA ? "title_load_savedata.png" : "title_new_savedata.png");
  lay(*frame, {{title, at(kTop, 0, 5)}, {slots, at(kCentre, 0, 8)}, {close, at(kBottom, 0, -6)}});
  lay(*this, {{QZFocusedMaskLayer::createWithMaskOpacity(255), at(0, 0)}, {frame, at(kCentre)}});
  return true;
}

Node* QZSaveLoadLayer::createSlot(int hero) {
  auto* slot = MenuItem::create(picture("save_slot.png"), picture("save_slot_sel.png"),
                                {this, &QZSaveLoadLayer::onSlotItemSelected});
  slot->setTag(hero);
  QZSprite* face = picture("avatar_" + std::to_string(hero) + ".png");
  const RoleInfo* role = login().findRoleOf(hero);
  // Without a role the portrait is tinted, and the texts below fall back to those of a free slot.
  if (!role) face->setColor(kFree);
  lay(*slot, {{face, at(kLeft, 34)},
              {text(role ? role->name : "空位", {14}), at(kLeft, 66, 10).by(kLeft)},
              {text(role ? "Lv." + std::to_string(role->level) : "创建角色", {12}), at(kLeft, 66, -12).by(kLeft)}});
  return slot;
}

void QZSaveLoadLayer::onSlotItemSelected(Object* slot) {
  const int hero = static_cast<Node*>(slot)->getTag();
  if (const RoleInfo* role = login().findRoleOf(hero))
    return login().enterWithRole(role->rid, GameStates::STATE_TO_WORLD_MAP);
  // The hero is set before the state changes, so whatever the change starts can already read it.
  login().setHeroToCreate(hero);
  gameStates().setState(GameStates::STATE_CREATE_ROLE);
}
