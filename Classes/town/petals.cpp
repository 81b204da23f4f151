/*
 * Lets twelve petals drift down to the left in endless loops. Size, path, speed and spin are
 * derived from each petal's index, not from chance.
 */
#include "Classes/town/petals.h"

#include <cmath>

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

bool Petals::init() {
  constexpr int kCount = 12;
  const Size window = director().getWinSize();
  // Keeps the fraction of a multiple: for .618 the first values are .618 and .236.
  const auto spread = [](int i, float step) { return std::fmod(static_cast<float>(i + 1) * step, 1.f); };
  for (int i = 0; i < kCount; ++i) {
    QZSprite* petal = ui::picture("town_petal.png");
    petal->setScale(.6f + .6f * spread(i, .37f));
    const Point top{window.width * 1.3f * spread(i, .618f), window.height + 10}, way{-window.width * .35f, -top.y - 10};
    const float seconds = 10 + 7 * spread(i, .53f), fallen = spread(i, .71f);  // `fallen`: position at the start
    petal->setPosition(top + way * fallen);
    // The first move covers only the rest of the way, in proportionally less time, so the speed
    // matches that of the later full rounds.
    petal->runAction(act::sequence({act::moveTo(seconds * (1 - fallen), top + way),
                                    act::forever(act::sequence({act::place(top), act::moveTo(seconds, top + way)}))}));
    petal->runAction(act::forever(act::rotateBy(4 + 3 * spread(i, .29f), i % 2 ? 360 : -360)));
    addChild(petal);
  }
  return true;
}
