/*
 * Sends the result of a duel and leads the player home. `reportDuel` calls itself again for each
 * retry, and hands over to `goHome` after success or when the player declines.
 */
#include "Classes/battle/duels/report.h"

#include "Classes/net/error.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"
#include "engine/motion/actions.h"
#include "engine/stage/node.h"

using namespace engine;

void goHome(Node& scene, const DuelSetup& bout, float seconds) {
  // The action keeps its own copy of the callback, since `bout` may be gone when the wait ends.
  scene.runAction(act::sequence({act::wait(seconds), act::call([home = bout.goHome] { home(); })}));
}

void reportDuel(Node& scene, const DuelSetup& bout, bool won) {
  constexpr float kReadingTime = 3;
  ui::ask(
      scene, [&] { return ui::Sent(bout.report(won)); },
      [&scene, bout, won](const QZError* error) {
        if (!error) return goHome(scene, bout, kReadingTime);
        ui::confirm(
            error->getDesc() + "。" + bout.unreported + "。是否重试?",
            [self = Weak(&scene), bout, won] {
              if (self) reportDuel(*self, bout, won);
            },
            15,
            [self = Weak(&scene), bout] {
              if (self) goHome(*self, bout, kReadingTime);
            });
      },
      ui::IfNothingSent::callNow);
}
