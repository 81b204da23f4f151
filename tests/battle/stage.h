/*
 * Extends the UI test stage by loading the sprite sheets of the battle interface before a test's
 * body runs.
 */
#pragma once
#include "tests/ui/stage.h"

/// The stage with the pictures that the HUD needs.
struct FightStage : UiTest {
  FightStage() {
    // A static is initialized only once, so the first fixture loads the sheets and later ones in
    // the same process skip it.
    static const bool loaded = [] {
      for (const char* sheet : {"interface/role_avatar/role_avatar.plist", "interface/pet_avatar/pet_avatar.plist",
                                "interface/scenes/scene_game/layer_hud/layer_hud.plist", "battle_element/tip/tip.plist",
                                "interface/scenes/scene_game/layer_joystick/layer_joystick.plist",
                                "interface/scenes/scene_game/layer_cut_in/layer_cut_in.plist"})
        qz_preload_plist_img_res(sheet, true);
      return true;
    }();
    (void)loaded;
  }
};
