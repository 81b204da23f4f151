/*
 * Checks particle systems and streaks, first by counting particles and then by looking at single
 * pixels of the drawn picture. Time is passed by calling `update` or by drawing frames. In the
 * picture tests, a pixel that differs from `kDark` shows that something was drawn there.
 */
#include <cstdlib>

#include "engine/figures/motion_streak.h"
#include "engine/figures/particle_system.h"
#include "tests/picture.h"

namespace engine {
namespace {

const ColorA kDark{0, 0, 0};

TEST(ParticlesTest, ParticlesAppearAndDisappear) {
  // Gives the C library's generator a known start, for the check at the end of the test.
  srand48(7);
  Ref<ParticleSystem> sparks = ParticleSystem::create("tests/data/figures/spark.plist");
  ASSERT_TRUE(sparks);
  EXPECT_EQ(sparks->values().gravity.y, -120);
  EXPECT_EQ(sparks->values().life.variance, .3f);
  const auto after = [&](float seconds) {
    // Time passes in steps of .05 seconds, as it would in a game, not in one leap.
    for (; seconds > 0; seconds -= .05f) sparks->update(.05f);
    return sparks->getParticleCount();
  };
  EXPECT_NEAR(static_cast<double>(after(.5f)), 30, 1);
  EXPECT_NEAR(static_cast<double>(after(3)), 58, 3);  // limited by the maximum number
  // Ends only the emission. Particles that are already there live on until their time is over.
  sparks->stop();
  EXPECT_GT(after(.2f), 20u);
  EXPECT_EQ(after(1.2f), 0u);
  sparks->values().duration = .2f;
  sparks->start();
  EXPECT_GT(after(.2f), 10u);
  // The system has turned itself off after its duration of .2 seconds.
  EXPECT_FALSE(sparks->isOn());
  // Removes the living particles at once and begins again.
  sparks->restart();
  EXPECT_EQ(sparks->getParticleCount(), 0u);
  EXPECT_TRUE(sparks->isOn());

  const long chance = lrand48();
  srand48(7);
  // With the same seed, the first number must be the one drawn after the whole test. It would
  // differ if the particles had drawn from this generator in between.
  EXPECT_EQ(chance, lrand48()) << "the game's own chance was used";
  endFrame();
}

struct ParticlePictureTest : PictureTest {};

TEST_F(ParticlePictureTest, ParticlesMoveWithTheirReference) {
  using Position = ParticleValues::Position;
  struct {
    Position position;
    int x;  // position of a particle from (100, 100), after the parent has moved by 50 and the system by 20
  } cases[] = {{Position::free, 100}, {Position::relative, 150}, {Position::grouped, 170}};
  for (auto& [position, x] : cases) {
    auto* parent = Node::create();
    auto* system = make<ParticleSystem>();
    // A single particle without speed stays where it was emitted, so any shift in the picture
    // comes from the parent or the system. Its life of 5 seconds makes one update of 5 enough to
    // emit it.
    system->values() = {.position = position, .count = 1, .life = {5}, .endColor = {{255, 255, 255, 255}}, .speed = {}};
    system->setPosition(100, 100);
    parent->addChild(system);
    show(parent);
    system->update(5);  // emits the only particle
    system->stop();
    parent->setPositionX(50);
    system->setPositionX(120);
    frame();
    // Looks at all three places, so the particle must be at the expected one and missing from the
    // others.
    for (int place : {100, 150, 170}) EXPECT_EQ(pixel(place, 100) != kDark, place == x) << x << " at " << place;
    parent->removeFromParent();
  }
}

TEST_F(ParticlePictureTest, GravityAndRadiusModeMoveParticles) {
  using Mode = ParticleValues::Mode;
  // Gravity of -100 leads to -100 / 2 = -50 after a second, and a radial acceleration of 40 adds
  // 20 to the 20 from the speed. In the last case the radius grows from 0 to 100 over a life of 2
  // seconds, so it is 50 at half time.
  struct {
    ParticleValues values;
    Point after;  // after a second, relative to the start
  } cases[] = {
      {{.angle = {90}, .speed = {40}}, {0, 40}},
      {{.gravity = {0, -100}, .speed = {}}, {0, -50}},
      {{.angle = {0}, .speed = {20}, .radialAcceleration = {40}}, {40, 0}},
      {{.mode = Mode::radius, .angle = {0}, .startRadius = {40}, .endRadius = {40}, .turn = {90}}, {0, 40}},
      {{.mode = Mode::radius, .angle = {180}, .startRadius = {0}, .endRadius = {100}}, {-50, 0}},
  };
  for (auto& [values, after] : cases) {
    auto* system = make<ParticleSystem>();
    system->values() = values;
    system->values().count = 1;
    system->values().life = {2};
    system->setPosition(200, 160);
    system->update(2);
    system->stop();
    // 99 small steps come close to the second for which the places were worked out.
    for (int i = 0; i < 99; ++i) system->update(.01f);
    show(system);
    const int x = static_cast<int>(200 + after.x), y = static_cast<int>(160 + after.y);
    EXPECT_NE(pixel(x, y), kDark) << after.x << ' ' << after.y;
    // The start must be empty, which proves that the particle has moved and not just left a trace.
    EXPECT_EQ(pixel(200, 160), kDark);
    system->removeFromParent();
  }
}

TEST_F(ParticlePictureTest, StreakFollowsItsNodeAndFades) {
  auto* streak = MotionStreak::create(.5f, 3, 16, {255, 0, 0}, "tests/data/figures/streak.png");
  ASSERT_TRUE(streak);
  // Without its texture there is no streak, and null is returned.
  EXPECT_FALSE(MotionStreak::create(1, 0, 16, kWhite, "tests/data/figures/none.png"));
  scene->addChild(streak);
  // The node moves 10 points per frame, which leaves a trail from 100 to 200.
  for (int x = 100; x <= 200; x += 10) {
    streak->setPosition(static_cast<float>(x), 100);
    frame();
  }
  EXPECT_GT(pixel(190, 100).r, 150);
  // The part left behind earlier has faded further.
  EXPECT_GT(pixel(190, 100).r, pixel(140, 100).r);
  EXPECT_GT(pixel(140, 100).r, 20);
  EXPECT_EQ(pixel(190, 110), kDark);
  // Nothing may be drawn ahead of the node, which stands at 200.
  EXPECT_EQ(pixel(205, 100), kDark);
  // The node stands still now, so no new trail is added and the old one fades away.
  for (int i = 0; i < 16; ++i) frame();
  EXPECT_EQ(pixel(190, 100), kDark);
}

}  // namespace
}  // namespace engine
