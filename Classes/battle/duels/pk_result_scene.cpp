#include "Classes/app/global_manager.h"
#include "Classes/battle/game_result_scene.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

/// The result of a duel that the player has given up. There are no cards to draw here.
class QZPKResultScene final : public QZGameResultScene {
  void report() override {
    ask(
        *this, [this] { return Sent(pks().getBout().report && pks().getBout().report(result_.won)); },
        [this](const QZError* error) { readOut(error), showWays(); }, IfNothingSent::callNow);
  }

  void showWays() override {
    lay(*ways_, {{button(0, "btn_common_green_l.png", "btn_text_confirm.png", [](Object*) { pks().getBout().goHome(); },
                         {.titleOffset = {0, 3}}),
                  at(0, 0)}});
  }
};

const Creator<Scene> entered(GameStates::SCENE_PK_RESULT,
                             []() -> Scene* { return make<QZPKResultScene>(game().getGameResultInfo()); });

}  // namespace
