#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

inline constexpr std::string_view kTitleSheet = "interface/scenes/scene_login/scene_login_7/scene_login_7.plist";

/// The mountains of the immortals in the morning, over the whole window: behind all that comes before the game.
class TitleView : public Node {
 public:
  static TitleView* create() { return make<TitleView>(); }
  bool init() override;
};
