// The hidden objects and ways in the places of the world work.
#include <gtest/gtest.h>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "tests/battle/level_run.h"
#include "tests/battle/photographer.h"
#include "tests/folder.h"

namespace {

/// Walks through a level in which all enemies are defeated at once.
class Walker {
 public:
  // The members are initialized in the order of their declaration, so folder_ already exists when
  // run_ gets its path, although this list doesn't show it.
  explicit Walker(int level) : run_(level, folder_.folder), level_(level) {}

  QZRoleObj& hero() const { return *run_.getFight().getCurRole(); }
  // The tests compare this number before and after an action: a smaller one means that a barrier
  // is gone or a treasure has been collected.
  size_t count(GAME_ELEMENT_POOL_TYPE pool) const {
    return run_.getFight().getCurElementPoolCluster().getStagedPoolByType(pool).size();
  }
  /// Walks to a position. Returns false if something is in the way.
  bool walkTo(float x) {
    constexpr float kTimeout = 1;
    // Time counts as stuck only while x stays exactly the same from one frame to the next. Any
    // movement sets it back to 0, so a long way can't run into the timeout, but a second of
    // standing still ends the walk.
    for (float last = hero().getPosition().x, stuck = 0; stuck < kTimeout; step()) {
      const float way = x - hero().getPosition().x;
      // Both keys are released before returning, otherwise the hero would run on during the next
      // wait(). Being less than 6 units away is enough, as a frame's movement may not hit x
      // exactly.
      if (std::abs(way) < kNear) return hold(""), true;
      hold(way < 0 ? "left" : "right");
      stuck = hero().getPosition().x == last ? stuck + LevelRun::kFrame : 0;
      last = hero().getPosition().x;
    }
    return hold(""), false;
  }
  /// Makes a double jump to this position.
  void leapTo(float x) {
    // The second jump follows .35 s after the first, and walkTo() then steers in the air. Its
    // result is dropped, so callers check the height, the position or a count afterwards. If the
    // hero is already at x, walkTo() returns at once and the jump goes straight up.
    constexpr float kBoth = .35f, kLands = .9f;
    press("jump"), wait(kBoth), press("jump");
    walkTo(x), wait(kLands);
  }
  void wait(float seconds) {
    for (; seconds > 0; seconds -= LevelRun::kFrame) step();
  }
  bool isWon() const { return levels().isSubLevelPassed(level_); }
  // Runs one frame with the photographer watching before the picture is kept. The name begins with
  // the level, as in "700004-thicket". Watching isn't switched off again.
  void keepPicture(const std::string& name) {
    photographer_.watch(true), step();
    photographer_.keep(std::to_string(level_) + "-" + name);
  }

 private:
  static constexpr float kNear = 6;

  // All time in these tests passes through here, so enemies that appear later are also defeated
  // before the next frame. The check of the HP keeps those that are already dying from starting to
  // die anew in each frame.
  void step() {
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run_.getFight().forEachFoe(pool, [](QZGameObj& foe) {
        if (foe.getHP() > 0) foe.setHP(0), foe.setState(QZGameObj::DYING, true);
      });
    run_.goOn();
  }
  // The key stays down for exactly one frame, so that the game sees it pressed before it is
  // released.
  void press(const char* key) { run_.getGame().key(key, true), step(), run_.getGame().key(key, false); }
  // Sets both keys each time, so left and right are never down together. An empty string matches
  // neither and releases both.
  void hold(std::string_view key) {
    for (const char* one : {"left", "right"}) run_.getGame().key(one, key == one);
  }

  // The folder has to stay above run_, which is given its path and is destroyed before it.
  const Photographer photographer_;
  const Folder folder_;
  LevelRun run_;
  const int level_;
};

TEST(RiddlesTest, PlateOpensTheThicketInFrontOfThePeaches) {
  Walker walker(700004);
  constexpr float kPiece = 720, kPlate = kPiece + 136, kStep = kPiece + 560, kBrink = kPiece + 480,
                  kPeaches = kPiece + 110;
  ASSERT_TRUE(walker.walkTo(kStep + 60));
  // The brink can't be reached in one go here: the first leap ends on the step, the second starts
  // from there.
  const auto goUp = [&] { walker.leapTo(kStep), walker.leapTo(kBrink); };
  goUp();
  EXPECT_GT(walker.hero().getPosition().y, 180);
  EXPECT_FALSE(walker.walkTo(kPeaches));
  walker.keepPicture("thicket");
  // Counted while the thicket is still closed, as the base for both comparisons below.
  const size_t treasures = walker.count(POOL_LOOT), barriers = walker.count(POOL_MAP_ELEMENTS);
  ASSERT_TRUE(walker.walkTo(kBrink + 40));  // the hero drops over the edge
  walker.walkTo(kStep + 180), walker.wait(1);
  walker.walkTo(kPlate), walker.wait(1);
  // Exactly one barrier may vanish, so a plate that cleared others as well would fail here.
  EXPECT_EQ(walker.count(POOL_MAP_ELEMENTS), barriers - 1);
  ASSERT_TRUE(walker.walkTo(kStep + 60));
  goUp();
  EXPECT_TRUE(walker.walkTo(kPeaches));
  walker.keepPicture("peaches");
  EXPECT_LE(walker.count(POOL_LOOT), treasures - 3);
}

TEST(RiddlesTest, PortalBelowTheLaurelLeadsToTheRoofs) {
  Walker walker(700042);
  constexpr float kPiece = 720, kSwirl = kPiece + 104, kRidge = kPiece + 440, kRoof = 180;
  ASSERT_TRUE(walker.walkTo(kSwirl));
  // Counted before the wait, in which the portal takes the hero away.
  const size_t treasures = walker.count(POOL_LOOT);
  walker.wait(1.5f);
  // No jump has been made, so only the portal can explain this height.
  EXPECT_GT(walker.hero().getPosition().y, kRoof);
  walker.keepPicture("roofs");
  walker.walkTo(kRidge);
  EXPECT_LT(walker.count(POOL_LOOT), treasures);
}

TEST(RiddlesTest, CloudLiftsTheHeroToTheTreasures) {
  Walker walker(700008);
  constexpr float kPiece = 720, kCloud = kPiece + 228, kIsland = kPiece + 460, kAbove = 190, kTimeout = 30;
  ASSERT_TRUE(walker.walkTo(kCloud));
  const size_t treasures = walker.count(POOL_LOOT);
  const auto height = [&] { return walker.hero().getPosition().y; };
  // A hero below 20 has missed the cloud or fallen off and leaps again, otherwise it rides on for
  // .1 s. Each round counts as .1 s even if it was a leap of more than a second, so the limit is
  // about 300 rounds rather than 30 s.
  for (float waited = 0; height() < kAbove && waited < kTimeout; waited += .1f)
    height() < 20 ? walker.leapTo(kCloud) : walker.wait(.1f);
  walker.keepPicture("cloud");
  walker.leapTo(kIsland);
  EXPECT_GT(height(), kAbove);
  EXPECT_LE(walker.count(POOL_LOOT), treasures - 2);
}

TEST(RiddlesTest, TwoPlatesTogetherOpenTheShrine) {
  Walker walker(700035);
  constexpr float kPiece = 720, kSun = kPiece + 104, kMoon = kPiece + 616, kBrink = kPiece + 510,
                  kShrine = kPiece + 360;
  ASSERT_TRUE(walker.walkTo(kMoon));
  const size_t barriers = walker.count(POOL_MAP_ELEMENTS);
  walker.leapTo(kMoon), walker.wait(1);
  // One plate alone must leave all barriers in place.
  EXPECT_EQ(walker.count(POOL_MAP_ELEMENTS), barriers);
  walker.leapTo(kBrink);
  EXPECT_FALSE(walker.walkTo(kShrine));
  walker.keepPicture("shrine");
  ASSERT_TRUE(walker.walkTo(kMoon + 90));  // the hero drops over both edges
  ASSERT_TRUE(walker.walkTo(kSun));
  walker.leapTo(kSun), walker.wait(1);
  // The hero left the other plate long before, so this also expects a plate to keep its effect
  // after the hero has gone.
  EXPECT_EQ(walker.count(POOL_MAP_ELEMENTS), barriers - 1);
  const size_t treasures = walker.count(POOL_LOOT);
  ASSERT_TRUE(walker.walkTo(kMoon));
  walker.leapTo(kMoon), walker.leapTo(kBrink);
  EXPECT_TRUE(walker.walkTo(kShrine));
  walker.keepPicture("treasure");
  EXPECT_LT(walker.count(POOL_LOOT), treasures);
}

TEST(RiddlesTest, GateOpensFromTheGroundAndFromTheStep) {
  constexpr float kPiece = 720, kBelowTheStep = kPiece + 490, kStep = kPiece + 570, kGate = kPiece + 664;
  // Each way gets its own Walker, as a gate opened in the first round would prove nothing in the
  // second.
  for (const bool above : {false, true}) {
    Walker walker(700034);
    ASSERT_TRUE(walker.walkTo(kBelowTheStep));
    const size_t barriers = walker.count(POOL_MAP_ELEMENTS);
    if (above) walker.leapTo(kStep);
    EXPECT_EQ(walker.hero().getPosition().y > 90, above);
    // The gate must still be closed at this point, so that the walk past it shows that it opens.
    EXPECT_EQ(walker.count(POOL_MAP_ELEMENTS), barriers);
    EXPECT_TRUE(walker.walkTo(kGate + 60));
  }
}

TEST(RiddlesTest, LightningStrikesAHeroThatStaysOnItsMark) {
  Walker walker(700023);
  constexpr float kPiece = 720, kSign = kPiece + 152, kBelowTheTower = kPiece + 344, kStrikes = 1.5f;
  // The way to x = 1064 leads over the mark at 872 without a stop there.
  ASSERT_TRUE(walker.walkTo(kBelowTheTower));
  const float unhurt = walker.hero().getHP();
  EXPECT_EQ(unhurt, walker.hero().getSumHPBase()) << "who only runs past it is spared";
  walker.wait(kStrikes);
  EXPECT_EQ(walker.hero().getHP(), unhurt);
  ASSERT_TRUE(walker.walkTo(kSign));
  walker.wait(kStrikes);
  EXPECT_LT(walker.hero().getHP(), unhurt);
}

TEST(RiddlesTest, OnlyAPortalLeadsPastTheRockFace) {
  Walker walker(700021);
  constexpr float kPiece = 720, kFace = kPiece + 168, kFarSide = kPiece + 260;
  EXPECT_TRUE(walker.walkTo(kFarSide)) << "the hero is stopped at the swirl";
  walker.keepPicture("rock-face");
  walker.leapTo(kFace + 30);
  // From the far side, the hero tries to get back to 788. It has to remain to the right of the
  // face at 888.
  walker.leapTo(kFace - 100);
  EXPECT_GT(walker.hero().getPosition().x, kFace) << "it is too high to leap over";
}

TEST(RiddlesTest, FirstManualMakesBetterGear) {
  constexpr int kManual = 515025;
  constexpr float kPiece = 720, kStep = kPiece + 520, kMiddle = kPiece + 390, kRoof = kPiece + 520;
  Walker walker(700005);
  ASSERT_TRUE(walker.walkTo(kStep));
  // The step and the roof have the same x, 1240, but different heights, so the hero climbs in a
  // zigzag by way of 1110.
  walker.leapTo(kStep), walker.leapTo(kMiddle), walker.leapTo(kRoof);
  walker.keepPicture("manual");
  ASSERT_TRUE(bag().containsItem(kManual));

  const auto* manual = gameData().getData<QZForgeManualData>(kManual);
  const Ref<QZItem> made = createItemByID(manual->output_id);
  const float before = bag().attributeSumFromEquips(HP);
  Hero& hero = walker.hero().getHero();
  // Raises the hero to the level that the new gear requires, so that it can be put on.
  hero.setLevel(gameData().getData<QZEquipData>(manual->output_id)->equip_require_level);
  bag().addItemToBagForcely(made);
  bag().equipItem(made, false);
  EXPECT_GT(bag().attributeSumFromEquips(HP), before);
}

/// Unlike drops of enemies, treasures don't fly to the hero when the level is won.
TEST(RiddlesTest, TreasuresMustBeCollected) {
  constexpr int kManual = 515025;  // on the roof
  Walker walker(700005);
  // Walks in stretches of 300 and never jumps, so the hero passes below the roof. The limit is 60
  // rounds, not seconds.
  for (float waited = 0; !walker.isWon() && waited < 60; waited += 1)
    walker.walkTo(walker.hero().getPosition().x + 300), walker.wait(.2f);
  ASSERT_TRUE(walker.isWon());
  EXPECT_FALSE(bag().containsItem(kManual));
}

}  // namespace
