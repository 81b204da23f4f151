// PICTURES=/tmp ./test ArtifactBoard  saves pictures.
#include "Classes/boards/artifact/artifact_board.h"

#include "Classes/boards/artifact/compound_page.h"
#include "Classes/boards/artifact/split_info_window.h"
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/items/artifact/artifact_item.h"
#include "tests/boards/stage.h"

namespace {

struct ArtifactBoardTest : BoardTest<QZArtifactInfoBoardLayer> {
  // There is no artifact to show below level 40.
  ArtifactBoardTest() { hero().setLevel(40); }
  static Hero& hero() { return *player().getHero(); }
  static QZArtifactObj& artifact() { return hero().getRoleInfoDesc().getArtifact(); }
  static int chip(std::string_view key, int level) { return Bag::getArtifactChipID(key, level); }
};

TEST_F(ArtifactBoardTest, ArtifactCanBeRiddenFromLevelThree) {
  constexpr Point kRide{129, 37};
  artifact().setArtifactLevel(2);
  open();
  tap(kRide);
  EXPECT_EQ(told(), "达到三式才可御剑 ");
  artifact().setArtifactLevel(3);
  board->updateContent();
  play(3);
  // Each tap switches between riding and walking.
  for (const bool rides : {true, false, true}) {
    tap(kRide);
    play(1);
    EXPECT_EQ(hero().getUseArtifact(), rides);
  }
}

// Three chips of one level make one of the next. The first mix turns six of the seven chips of
// level 1 into two of level 2; with the one already there they make one of level 3, and one of
// level 1 is left over. Later 1 + 5 chips of level 1 make two of level 2.
TEST_F(ArtifactBoardTest, FragmentsAreMergedUpToTheArtifactsLevel) {
  constexpr Point kLower{285, 141}, kHigher{405, 141}, kThumb{351, 65}, kEnd{435, 65}, kMix{345, 33};
  get(chip(HP, 1), 7);
  get(chip(HP, 2), 1);
  artifact().setArtifactLevel(3);
  open();
  board->setCurrentTab(1);
  play(1);
  // The target level starts at 3, the artifact's own, and can't go higher.
  tap(kHigher);
  EXPECT_EQ(told(), "已经到达当前的最高阶了~ ");
  play(3);
  tap(kMix);
  EXPECT_EQ(told(), "请选择合成数量~ ");
  play(3);
  // Drags the slider to its end to choose the largest amount, mixes, and closes the window with
  // the result so that it doesn't cover the next taps.
  const auto mixAll = [&] {
    press(kThumb), move(kEnd), release(kEnd);
    play(.2f);
    tap(kMix);
    play(1);
    auto* result = opened<QZArtifactSplitInfoLayer>();
    ASSERT_TRUE(result);
    result->removeFromParent();
    play(.2f);
  };
  mixAll();
  EXPECT_EQ(bag().getArtifactChipItem(HP, 3)->getAmount(), 1u);
  EXPECT_EQ(bag().getArtifactChipItem(HP, 1)->getAmount(), 1u);
  tap(kMix);
  EXPECT_EQ(told(), "合成材料不足~ ");
  play(3);
  // Lowers the target to level 2, for which chips of level 1 are enough.
  tap(kLower);
  play(1);
  get(chip(HP, 1), 5);
  board->updateContent();
  mixAll();
  EXPECT_EQ(bag().getArtifactChipItem(HP, 2)->getAmount(), 2u);
}

TEST_F(ArtifactBoardTest, OtherArtifactsAreShownBesideThePlayersOwn) {
  const Ref<QZArtifactObj> other = QZArtifactObj::create(&artifact().getData());
  other->setArtifactLevel(4);
  other->setCore(createItemByID(500601));
  artifact().setArtifactLevel(2);
  // Measures the item's window. It becomes wider when the player's own artifact is shown next to
  // the item, so the width tells whether there is a comparison.
  const auto width = [&](QZArtifactObj& shown) {
    auto* window = CreateItemInfoLayer({100, 200}, QZArtifactItem::create(&shown));
    window->setShowMode(QZItemInfoLayer::SHOW_EQUIP_ACTIONS | QZItemInfoLayer::SHOW_BAG_ACTIONS);
    window->renderBlocks();
    scene->addChild(window);
    play(.5f);
    return window->getViewRegion().size.width;
  };
  const float alone = width(artifact()), compared = width(*other);
  EXPECT_GT(compared, alone);
  // With the player's own artifact gone, the window is as wide as for a single one.
  hero().setLevel(39);
  EXPECT_EQ(width(*other), alone) << "below level 40 there is no artifact to compare with";
  hero().setLevel(40);
  width(*other);
}

}  // namespace
