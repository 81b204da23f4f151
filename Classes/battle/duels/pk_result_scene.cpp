#include "Classes/app/global_manager.h"
#include "Classes/battle/game_result_scene.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/tips/tip_layer.h"

using namespace ui;

namespace {

/// The result of a duel that the player has given up. There are no cards to draw.
class QZPKResultScene final : public QZGameResultScene {
  void report() override {
    ask(
        *this, [this] { return Sent(pks().getDuelSetup().report && pks().getDuelSetup().report(result_.won)); },
        [this](const QZError* error) { showError(error), lowerTips(), showWays(); }, IfNothingSent::callNow);
  }

  /// Moves the rewards down, so that they don't cover the result.
  void lowerTips() {
    constexpr float kUnderFigures = -60;
    for (const auto& child : getChildren())
      if (auto* tip = dynamic_cast<QZTipLayer*>(child.get())) tip->setPosition(0, kUnderFigures);
  }

  void showWays() override {
    lay(*ways_, {{button(0, "btn_common_green_l.png", "btn_text_confirm.png",
                         [](Object*) { pks().getDuelSetup().goHome(); }, {.titleOffset = {0, 3}}),
                  at(0, 0)}});
  }
};

const Creator<Scene> registration(GameStates::SCENE_PK_RESULT,
                                  []() -> Scene* { return make<QZPKResultScene>(game().getGameResultInfo()); });

}  // namespace
