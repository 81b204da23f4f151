#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

inline constexpr std::string_view kTitleSheet = "interface/scenes/scene_login/scene_login_7/scene_login_7.plist";

/// The background of the start-up, update and login scenes: mountains in the morning, with drifting clouds.
class TitleView : public Node {
 public:
  static TitleView* create() { return make<TitleView>(); }
  bool init() override;
};
