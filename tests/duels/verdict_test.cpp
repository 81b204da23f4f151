// The server's decision about a duel between two games.
#include "server/fights/verdict.h"

#include <gtest/gtest.h>

#include <functional>

namespace {

using duel::DEPUTY, duel::HOST, duel::NOBODY, duel::Side;

/// The messages of a fight, in order.
struct Course {
  // Both sides have met after this, so a test about sides that haven't must replace the verdict.
  Course() { say(DEPUTY, 0, duel::ENTERED, duel::Seed{}), say(HOST, 0, duel::SEED, duel::Seed{7}); }

  template <class Data>
  bool say(Side side, float clock, duel::Kind kind, const Data& data, Side inTheNameOf = NOBODY) {
    std::string frame;
    const Side name = inTheNameOf ? inTheNameOf : side;
    // From the first moment of the fight on, a frame also carries the side it speaks for.
    // `inTheNameOf` puts the other side there, while the frame still arrives on the sender's own
    // seat.
    put(frame, duel::Frame{clock, static_cast<uint8_t>(kind | (clock > 0 ? name : 0)), 0, 0});
    put(frame, data);
    const int seat = side == HOST ? 0 : 1;
    if (verdict.heard(seat, frame, now, latency)) return true;
    verdict.gone(seat);  // the server closes the connection
    return false;
  }
  void hp(Side side, float clock, int hp) {
    // The server's clock is 100 when the fight's is 0, and it doesn't run back: HP dated 10 after
    // HP dated 20 still arrive at 120. say() alone leaves it untouched.
    now = std::max(now, 100. + clock);
    say(side, clock, duel::HP_LEFT, duel::HP{hp});
  }
  void bothBegin() {
    // The full HP that the verdict below expects of the host and the deputy.
    hp(HOST, .1f, 1000), hp(DEPUTY, .1f, 3000);
    say(DEPUTY, .2f, duel::PLACE, duel::Place{230, 8, 0, 0});
  }
  void blows(Side side, int count, float from) {
    for (int i = 0; i < count; ++i) {
      // 35 blows from second 1 on end at 1 + 34 * .3 = 11.2 seconds.
      now = 100 + from + .3 * i;
      say(side, from + .3f * static_cast<float>(i), duel::DEED, duel::Deed{200, 8, 1, 0, 0});
    }
  }

  double now = 100, latency = 0;
  server::Verdict verdict{{1000, 3000}};
};

TEST(VerdictTest, NamesTheWinner) {
  using std::nullopt;
  const struct {
    const char* what;
    std::function<void(Course&)> happens;
    std::optional<Side> winner;
  } cases[] = {
      {"somebody falls", [](Course& c) { c.hp(DEPUTY, 20, 0); }, HOST},
      {"a hero falls, and its game reports full HP", [](Course& c) { c.hp(DEPUTY, 20, 0), c.hp(DEPUTY, 21, 3000); },
       HOST},
      {"both fall", [](Course& c) { c.hp(DEPUTY, 20, 0), c.hp(HOST, 20.2f, 0); }, NOBODY},
      {"it goes on", [](Course& c) { c.hp(DEPUTY, 20, 10); }, nullopt},
      {"time is up, and the larger share counts", [](Course& c) { c.hp(HOST, 30, 500), c.hp(DEPUTY, 59.9f, 1400); },
       HOST},
      {"a hero that heals itself again and again",
       [](Course& c) {
         // Ten times from 1000 back to 3000 makes 20000 HP healed, more than six times the full
         // HP, which is too much.
         for (int i = 0; i < 20; ++i) c.hp(DEPUTY, 10 + static_cast<float>(i), i % 2 ? 3000 : 1000);
       },
       HOST},
      {"a hero that has healed 1.4 times its full HP is ahead",
       [](Course& c) {
         // Two recoveries from 900 to 3000 are 4200 HP, 1.4 times the full 3000, and are accepted.
         // At the end 900 of 3000 beats the host's 200 of 1000.
         for (int i = 0; i < 5; ++i) c.hp(DEPUTY, 10 + static_cast<float>(i), i % 2 ? 3000 : 900);
         c.hp(HOST, 59.9f, 200);
       },
       DEPUTY},
      {"time is up, and both have the same", [](Course& c) { c.hp(HOST, 59.9f, 500), c.hp(DEPUTY, 59.9f, 1500); },
       NOBODY},
      {"who is ahead hangs up", [](Course& c) { c.hp(HOST, 30, 1), c.verdict.gone(1); }, HOST},
      {"who has won hangs up", [](Course& c) { c.hp(DEPUTY, 30, 0), c.verdict.gone(0), c.verdict.gone(1); }, HOST},
      {"a claim about the other one's HP", [](Course& c) { c.say(HOST, 5, duel::HP_LEFT, duel::HP{0}, DEPUTY); },
       nullopt},
      {"a clock that is ahead", [](Course& c) { c.now = 105, c.say(HOST, 7, duel::HP_LEFT, duel::HP{1000}); }, DEPUTY},
      {"a hero claims ten times its HP, and has lost its real ones",
       [](Course& c) {
         // Drops what bothBegin() has told, so that the false claim is the first the verdict hears
         // of the deputy's HP.
         c = {};
         // 27000 of 30000 looks like a small loss, but the 3000 lost are all that the deputy
         // really has.
         c.hp(HOST, .1f, 1000), c.hp(DEPUTY, .1f, 30000), c.hp(HOST, 19, 10), c.hp(DEPUTY, 20, 27000);
       },
       HOST},
      {"a hero tells its real HP first, and claims ten times as many from then on",
       [](Course& c) { c.hp(DEPUTY, 5, 30000), c.hp(DEPUTY, 20, 27000), c.hp(HOST, 59.9f, 500); }, HOST},
      {"a clock that runs back", [](Course& c) { c.hp(HOST, 20, 900), c.hp(HOST, 10, 0); }, nullopt},
      {"who loses nothing by thirty blows, says the other one",
       [](Course& c) { c.blows(HOST, 35, 1), c.hp(HOST, 20, 500), c.verdict.reported(0, true), c.verdict.gone(0); },
       NOBODY},
      {"the accusation comes at the end, after the other game has reported",
       [](Course& c) {
         // The host falls after landing 35 blows that cost the deputy nothing. The deputy's report
         // alone must not settle this, as the host's accusation may still come.
         c.blows(HOST, 35, 1), c.hp(HOST, 20, 0), c.verdict.reported(1, false);
         EXPECT_EQ(c.verdict.decided(), nullopt);
         c.verdict.gone(1), c.verdict.reported(0, true);
       },
       NOBODY},
      {"a flawless victory", [](Course& c) { c.blows(HOST, 35, 1), c.hp(HOST, 20, 0), c.verdict.reported(0, false); },
       DEPUTY},
      {"a flawless victory over somebody whose phone dies",
       [](Course& c) { c.blows(HOST, 35, 1), c.hp(HOST, 20, 0), c.verdict.gone(1), c.verdict.gone(0); }, DEPUTY},
      {"who calls somebody a cheat that has lost a lot",
       [](Course& c) { c.blows(HOST, 35, 1), c.hp(DEPUTY, 19, 2000), c.hp(HOST, 20, 0), c.verdict.reported(0, true); },
       DEPUTY},
      {"who loses little by ten",
       [](Course& c) { c.blows(HOST, 10, 1), c.verdict.reported(0, true), c.verdict.gone(0); }, DEPUTY},
  };
  for (const auto& [what, happens, winner] : cases) {
    SCOPED_TRACE(what);
    // A fresh course for each case, since a verdict keeps what it has heard.
    Course course;
    course.bothBegin();
    happens(course);
    EXPECT_EQ(course.verdict.decided(), winner);
    // Once there is a decision, the host's defeat and departure must not change it. Undecided
    // cases skip this, because it would decide them.
    if (winner) course.hp(HOST, 59, 0), course.verdict.gone(0);
    EXPECT_EQ(course.verdict.decided(), winner) << "it stays";
  }
  for (const Side liar : {HOST, DEPUTY}) {
    Course early;
    // Takes back the greetings of the constructor, so that only one side has spoken when the other
    // leaves.
    early.verdict = {};
    early.say(liar, 0, duel::SEED, duel::Seed{7});
    early.verdict.gone(liar == HOST ? 1 : 0);
    EXPECT_EQ(early.verdict.decided(), std::nullopt) << "they haven't met, whatever one of them says";
  }
}

/// The winner's own defeat may still be on its way. Disconnecting before it arrives doesn't help.
TEST(VerdictTest, LateDefeatOfTheWinnerMakesADraw) {
  for (const bool hangsUp : {false, true}) {
    Course course;
    // A message may take this long, so a defeat can't be final at once: the other side's own
    // defeat could be on its way.
    course.latency = .4;
    course.bothBegin();
    course.hp(DEPUTY, 20, 0);
    EXPECT_EQ(course.verdict.decided(), std::nullopt);
    // The host falls within the waiting time, or has 1 HP left and is about to hang up.
    course.hp(HOST, 20.3f, hangsUp ? 1 : 0);
    EXPECT_EQ(course.verdict.decided(), std::nullopt);
    // Either the host leaves before the wait is over, or the clock passes 20.4 and ends it. Both
    // must give a draw.
    hangsUp ? course.verdict.gone(0) : course.hp(DEPUTY, 20.5f, 0);
    EXPECT_EQ(course.verdict.decided(), NOBODY);
  }
}

TEST(VerdictTest, RefusesTooManyFrames) {
  Course course;
  course.bothBegin();
  // The server's clock stands still during the loop, so all frames fall into one moment. The limit
  // of 1000 ends the loop if none is refused.
  int frames = 0;
  while (course.say(DEPUTY, 1, duel::PLACE, duel::Place{}) && frames < 1000) ++frames;
  EXPECT_GT(frames, 100);
  EXPECT_LT(frames, 250);
}

}  // namespace
