// Damaged data of a rival: it leads to a valid fight, or is refused.
#include "tests/duels/ring.h"
#include "tests/soak.h"

namespace {

TEST(OddRivalsSoakTest, DamagedRivalsFightOrAreRefused) {
  constexpr int kFrames = 150;
  for (Soak soak("odd_rival", 20); soak.goesOn();) {
    std::minstd_rand dice(soak.seed());
    const auto odd = [&] {
      Json::Value who = Ring::person(static_cast<int>(dice() % 15));
      // Up to three faults pile up on the same person. With none, which is one case in four, the
      // duel runs with an intact hero.
      for (unsigned faults = dice() % 4; faults > 0; --faults) who = damaged(who, dice);
      return who;
    };
    Ring ring;
    const Ref<QZRoleObj> left = ring.enter(odd(), false), right = ring.enter(odd(), true);
    // A refused person comes back as null, which is a valid outcome, so the round ends here.
    if (!left || !right) continue;
    Duel duel(*left, *right, 0);
    // The loop ends with the duel, or after 150 frames if nobody wins.
    for (int frame = 0; frame < kFrames && duel.advance(Ring::kFrame) == Duel::OPEN; ++frame) {
      ring.field.advance(Ring::kFrame);
      endFrame();
    }
    if (std::getenv("SOAK_SEED")) break;
  }
}

}  // namespace
