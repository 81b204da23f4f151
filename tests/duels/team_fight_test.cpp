// Up to four heroes controlled by a server: all games see what the referee sees.
#include "Classes/battle/teams/team_fight.h"

#include "tests/duels/team_run.h"

namespace {

using team::Frame;

/// A game that is offline from one frame to another, and receives the referee's messages of that time late.
struct Ear {
  const char* name;
  // Half open, counted in frames of the recorded course: {60, 160} is deaf from frame 60 to 159,
  // and {0, 0} at no time.
  size_t deafFrom, deafUntil;
};

struct TeamFightTest : testing::Test {
  Ring tables;
};

TEST_F(TeamFightTest, AllGamesSeeTheSameFight) {
  constexpr Ear kEars[] = {{"at once", 0, 0}, {"catches up", 100, 140}, {"leaps ahead", 60, 160}, {"late", 0, 30}};
  constexpr float kApart = 1, kOften = 10;  // in points, and in frames between two complete states
  constexpr float kMPApart = 2;             // a game that has skipped frames restores MP at other times
  TeamRun run(1);
  struct Seen {
    Point place;
    float mp;
  };
  std::vector<std::vector<Seen>> seen;
  // Nobody is absent (-1). lead() calls this just before it adds a moment to the course, so
  // seen[i] and course[i] belong to the same frame.
  const auto course = run.lead(-1, [&](const Team& team) {
    std::vector<Seen> now;
    for (const QZGameObj* one : team.getAll()) now.push_back({one->getPosition(), one->getMP()});
    seen.push_back(now);
  });
  EXPECT_GT(course.size(), 200u);
  for (int seat = 0; seat < team::kSeats; ++seat) {
    const Ear& ear = kEars[seat];
    FollowingGame game(run, seat);
    // Collects what is told while the game is deaf. The exchange below empties it, so the missed
    // messages arrive in one burst, in their order and only once.
    std::vector<Frame> waiting;
    float apart = 0, mpApart = 0;
    int compared = 0;
    for (size_t i = 0; i < course.size(); ++i) {
      waiting.insert(waiting.end(), course[i].told.begin(), course[i].told.end());
      const bool isDeaf = ear.deafFrom <= i && i < ear.deafUntil;
      if (!isDeaf)
        for (const Frame& frame : std::exchange(waiting, {})) game.fight.heard(frame);
      // Runs while deaf, too: the game has to get along without news and then find its way back to
      // the referee's fight.
      game.goOn();
      // After the silence the game may be off until the next complete state, so seat 1, deaf until
      // 140, is compared from frame 150 on.
      if (isDeaf || i < static_cast<float>(ear.deafUntil) + kOften) continue;
      // 0 also stands for a frame without news of the boss, so such frames can't be compared. The
      // defeat itself is checked after the loop.
      if (course[i].bossHP > 0) EXPECT_EQ(game.bossHP(), course[i].bossHP) << ear.name << ", frame " << i;
      const auto all = game.fight.getTeam().getAll();
      ASSERT_EQ(all.size(), seen[i].size());
      for (size_t one = 0; one < all.size(); ++one) {
        if (all[one]->isDead()) continue;
        // Counts living objects, not frames, so that both averages below are per object.
        apart += all[one]->getPosition().distance(seen[i][one].place), ++compared;
        mpApart += std::abs(all[one]->getMP() - seen[i][one].mp);
      }
    }
    EXPECT_LT(apart / static_cast<float>(compared), kApart) << ear.name;
    EXPECT_LT(mpApart / static_cast<float>(compared), kMPApart) << ear.name;
    EXPECT_EQ(game.bossHP(), 0) << ear.name;
  }
}

TEST_F(TeamFightTest, GameWaitsIfTheServerIsFarBehind) {
  TeamRun run(2);
  const auto course = run.lead();
  FollowingGame game(run, 0);
  size_t told = 0;
  // Tells the game the course up to, but not including, `until`. `told` remembers the place, so no
  // message is repeated by the next call.
  const auto hear = [&](size_t until) {
    for (; told < until; ++told)
      for (const Frame& frame : course[told].told) game.fight.heard(frame);
  };
  hear(50);
  // Only 50 frames of news for 200 steps: the game has to stop on the way.
  for (int i = 0; i < 200; ++i) game.goOn();
  constexpr uint32_t kFarAhead = 46, kNearAgain = 10;
  // If the game had run on to frame 200, `newest` would be 154 and the next check would fail. With
  // an index below 46 the unsigned difference would wrap to a huge number and fail as well.
  const uint32_t rests = game.fight.getIndex(), newest = rests - kFarAhead;
  EXPECT_LE(newest, 50u);
  // The lead shrinks from 46 to about 26 frames, which isn't yet near enough to go on.
  hear(newest + 20);
  game.goOn();
  EXPECT_EQ(game.fight.getIndex(), rests) << "still too far ahead";
  // The two tens cancel out: the game hears everything up to its own index, and one step must then
  // move it by exactly one frame.
  hear(rests - kNearAgain + 10);
  game.goOn();
  EXPECT_EQ(game.fight.getIndex(), rests + 1);
  // Without further news the game must end by itself, within a little more than 20 seconds of 30
  // frames.
  for (int i = 0; i < 610 && !game.fight.isOver(); ++i) game.goOn();
  EXPECT_TRUE(game.fight.isOver()) << "nobody leads it any more";
}

TEST_F(TeamFightTest, FightBeginsWithoutMissingPlayers) {
  TeamRun run(3);
  // Seat 3 doesn't enter, so the referee has to begin with three heroes.
  const auto course = run.lead(3);
  FollowingGame there(run, 0);
  for (const Frame& frame : course[0].told) there.fight.heard(frame);
  there.goOn();
  EXPECT_FALSE(there.fight.isOver());
  EXPECT_TRUE(there.fight.getTeam().getHero(2));
  EXPECT_FALSE(there.fight.getTeam().getHero(3));
  // FollowingGame enters the fight when it is built. The frame since then must not add a second
  // message.
  ASSERT_EQ(there.said.size(), 1u);
  EXPECT_EQ(there.said[0].kind, Frame::ENTERED);
  there.fight.wants(JOYSTICK_ATTACK);
  EXPECT_EQ(there.said.back().event, JOYSTICK_ATTACK);
}

TEST_F(TeamFightTest, FightEndsForAPlayerWhoIsLeftOut) {
  TeamRun run(3);
  const auto course = run.lead(3);
  {
    FollowingGame late(run, 3);
    // The first messages already leave seat 3 out, so one step is enough to end the fight for it.
    for (const Frame& frame : course[0].told) late.fight.heard(frame);
    late.goOn();
    EXPECT_TRUE(late.fight.isOver());
  }
  FollowingGame unheard(run, 0);
  // 20 seconds of 30 frames. The checks stand ten frames before and ten after it, at 590 and 610.
  constexpr int kTimeout = 20 * 30;
  for (int i = 0; i < kTimeout - 10; ++i) unheard.goOn();
  EXPECT_FALSE(unheard.fight.isOver());
  for (int i = 0; i < 20; ++i) unheard.goOn();
  EXPECT_TRUE(unheard.fight.isOver()) << "nobody has begun it";
}

/// Neither players nor fake server messages can crash a game.
TEST_F(TeamFightTest, DamagedFramesDoNoHarm) {
  constexpr uint16_t kKinds[] = {Frame::BEGINS,
                                 Frame::ALIVE,
                                 Frame::COMES,
                                 Frame::MOVES,
                                 Frame::STOPS,
                                 Frame::GOES_TO,
                                 Frame::JUMPS,
                                 Frame::RUNS,
                                 Frame::CASTS,
                                 Frame::WANTS,
                                 77};
  std::mt19937 dice(3);
  const auto chance = [&] { return static_cast<uint32_t>(dice()); };
  const auto odd = [&](uint16_t kind, uint32_t index) {
    Frame frame{.kind = kind, .index = index, .object = 10 + chance() % 25, .target = chance() % 40};
    // The first 16 bytes keep what was set above. Of the rest, up to eight bytes change, fewer if
    // one is hit twice.
    for (int changed = 0; changed < 8; ++changed)
      reinterpret_cast<unsigned char*>(&frame)[16 + chance() % (sizeof frame - 16)] =
          static_cast<unsigned char>(chance());
    constexpr unsigned kRecords[] = {424, 321, 1100, 1110, 2100, 424010, 7};
    // Set after the damage, so about half of the frames carry a number from the list instead of
    // random bytes. The event below gets the same treatment, with values from -2 to 27.
    if (chance() % 2) frame.skill = kRecords[chance() % std::size(kRecords)];
    if (chance() % 2) frame.event = static_cast<int16_t>(chance() % 30) - 2;
    return frame;
  };
  TeamRun run(4);
  {
    RefereedField field;
    run.enter(field);
    Referee referee(field, run.heroes());
    for (uint32_t seat = 0; seat < team::kSeats; ++seat) referee.heard({.kind = Frame::ENTERED, .object = seat});
    // First the referee hears one damaged wish per frame. The fight must still come to its end, or
    // this loop wouldn't finish.
    while (!referee.isOver()) {
      referee.heard(odd(Frame::WANTS, 0));
      referee.advance(), endFrame();
    }
    field.clear();
  }
  const auto course = run.lead();
  FollowingGame game(run, 1);
  for (const auto& moment : course) {
    for (const Frame& frame : moment.told) game.fight.heard(frame);
    // Now a game hears damaged messages among the genuine ones, dated at its own frame or up to
    // two later. Nothing is compared: getting through the course is the test.
    game.fight.heard(odd(kKinds[chance() % std::size(kKinds)], game.fight.getIndex() + chance() % 3));
    game.goOn();
  }
}

}  // namespace
