// PICTURES=/tmp ./test Alchemy  saves pictures.
#include "Classes/boards/alchemy/enhance_page.h"
#include "Classes/boards/alchemy/enhancement_window.h"
#include "Classes/boards/help/help_layer.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/boards/stage.h"

namespace {

struct AlchemyTest : BoardTest<QZAlchemyBoardLayer> {
  void open() {
    board = QZAlchemyBoardLayer::create();
    board->show(ALCHEMY_DECOMPOSE);
    scene->addChild(board);
    play(1);
  }
  /// Chooses the first item in the list.
  void chooseFirst(Point slot = {165, 160}) {
    tap(slot);
    play(1);
    // The slot opens no list if nothing in the bag fits. The message shown instead is left for the
    // test to check.
    if (!opened<QZItemsWindow>()) return;
    tap({165, 235});
    play(.2f);
    tap(buttonIn(opened<QZItemInfoLayer>(), 11));
    play(1);
  }
  void decompose() {
    tap(buttonIn(board->getPage(ALCHEMY_DECOMPOSE), 0));
    play(3);  // until the message has disappeared
  }
  // Searches the node and everything below it for a label with exactly these words; part of a text
  // isn't enough.
  static bool findLabel(const Node& node, std::string_view words) {
    if (const auto* label = dynamic_cast<const Label*>(&node); label && label->getString() == words) return true;
    const auto& children = node.getChildren();
    return std::any_of(children.begin(), children.end(), [&](const auto& child) { return findLabel(*child, words); });
  }
  // Puts a new coat in the bag and improves it directly, without cost, chance or server.
  static Gear* coat(int level, int degree) {
    auto* coat = static_cast<Gear*>(get(511104));
    _enhance_impl(coat, level);
    raiseDegreeWithoutAnyConditionAndConsume(coat, degree);
    return coat;
  }
};

TEST_F(AlchemyTest, ItemWindowOpensThePageForImprovingTheItem) {
  const Ref<QZItem> coat = get(511104);
  const auto* act = ItemAction::find(QZItemInfoLayer::BUTTON_ENHANCE);
  ASSERT_TRUE(act);
  // The action only reports that the window stays open, so the test opens the board itself, as the
  // next lines do.
  EXPECT_EQ((*act)(coat, *scene), ItemAction::stays) << "no board opens here, so the window can still be used";

  board = QZAlchemyBoardLayer::create();
  board->show(ALCHEMY_ENHANCE, coat);
  scene->addChild(board);
  play(1);
  ASSERT_TRUE(board->getPage(ALCHEMY_ENHANCE)->isRunning());
  EXPECT_TRUE(findLabel(*board, "400")) << "what the coat's next level costs";
}

/// Tutorials show a tab on the open board. The tab for taking gear apart has no help.
TEST_F(AlchemyTest, HelpButtonBelongsToTheShownTab) {
  constexpr Point kHelp{22, 255};
  open();
  tap(kHelp);
  EXPECT_FALSE(opened<QZHelpLayer>());
  board->show(ALCHEMY_COMPOSE);
  tap(kHelp);
  EXPECT_TRUE(opened<QZHelpLayer>());
}

TEST_F(AlchemyTest, PieceWithTooLowADegreeShowsWhenItCanBecomeALegend) {
  auto* piece = get(511106);
  const auto* act = ItemAction::find(QZItemInfoLayer::BUTTON_CROSS_DISASTER);
  ASSERT_TRUE(act);
  raiseDegreeWithoutAnyConditionAndConsume(piece, 6);
  EXPECT_EQ((*act)(piece, *scene), ItemAction::stays);
  // At degree 6 the player is told that 7 is needed. At 7 the action goes ahead and the item's
  // window closes.
  EXPECT_EQ(told(), "7阶可渡劫 ");
  raiseDegreeWithoutAnyConditionAndConsume(piece, 7);
  EXPECT_EQ((*act)(piece, *scene), ItemAction::closes);
}

TEST_F(AlchemyTest, FillsRuneSlotsAutomaticallyIfEnabled) {
  constexpr int kLucky = 503001;
  Gear* piece = coat(2, 0);
  get(kLucky);
  get(502123);
  // Must be set before the page is shown, so that the charm is placed along with the gear.
  player().setAutoPlaceLuckyWhenEnhance(true);
  board = QZAlchemyBoardLayer::create();
  board->show(ALCHEMY_ENHANCE, piece);
  scene->addChild(board);
  play(1);
  chooseFirst({138, 115});
  EXPECT_TRUE(findLabel(*board, "成功率 11.24%"));
  tap({138, 205});  // the rune can't be taken out
  EXPECT_TRUE(findLabel(*board, "成功率 11.24%"));

  EXPECT_EQ(read(*board).find("才可能成功"), std::string::npos);

  // The charm raises the chance by a fifth: 9.37% times 1.2 is 11.24%. Losing it from the bag must
  // also empty its slot, which takes the chance below the 10% that the page demands.
  bag().removeItemFromBag(kLucky, 1);
  play(.1f);
  EXPECT_TRUE(findLabel(*board, "成功率 9.37%"));
  EXPECT_NE(read(*board).find("须高于10%才可能成功"), std::string::npos) << "so little never comes true";
  tap(buttonIn(board->getPage(ALCHEMY_ENHANCE), 0));
  play(1);
  EXPECT_TRUE(findLabel(*scene, "当前没有幸运符，是否进行购买？")) << "the player expects the charm to be there";
  // Declining to buy a charm switches the automatic placing off. The attempt itself doesn't take
  // place, so the other stone isn't spent.
  tap(buttonIn(scene, QZAlertLayer::TAG_CANCEL));
  play(1);
  EXPECT_FALSE(player().getAutoPlaceLuckyWhenEnhance());
  EXPECT_EQ(bag().anyItemByDataID(502123)->getAmount(), 1u);

  // Now both options are on while the bag holds neither item. Tapping the box of the charm has to
  // switch off that option alone, without an offer to buy the other item.
  player().setAutoPlaceLuckyWhenEnhance(true), player().setAutoPlaceGraceWhenEnhance(true);
  board->getPage(ALCHEMY_ENHANCE)->updateContent();
  tap({120, 162});
  play(.1f);
  EXPECT_FALSE(player().getAutoPlaceLuckyWhenEnhance());
  EXPECT_EQ(read(*scene).find("是否进行购买"), std::string::npos) << "the other box wasn't touched";
}

TEST_F(AlchemyTest, TutorialAttemptSucceedsWithoutTheServer) {
  Gear* piece = coat(4, 0);
  QZItem* stones = get(502122, 2);  // have no effect at this level
  bag().setSpirit(5000);
  board = QZAlchemyBoardLayer::create();
  board->show(ALCHEMY_ENHANCE, piece);
  scene->addChild(board);
  play(1);
  auto* page = static_cast<QZEnhanceLayer*>(board->getPage(ALCHEMY_ENHANCE));
  // Puts a stone in the first slot, starts an attempt and returns the level the coat has
  // afterwards.
  const auto attempt = [&] {
    EXPECT_TRUE(page->addStoneToEnhanceSlotManually(1, stones));
    tap(buttonIn(page, 0));
    play(1);
    return static_cast<int>(piece->getAttribute(ENHANCEMENT));
  };
  // Holds for a single attempt. The first one raises the coat from 4 to 5 without a request; the
  // next is a normal one again.
  page->simulateLocallyOnce();
  EXPECT_EQ(attempt(), 5);
  EXPECT_TRUE(server.receivedRequests("enhanceitem").empty());
  tap(buttonIn(opened<QZEnhancementWindow>(), 0));
  play(1);
  EXPECT_EQ(attempt(), 5) << "the player is asked first, since it can't succeed";
  // The question was added to the scene last, so it is the last child.
  tap(buttonIn(scene->getChildren().back(), QZAlertLayer::TAG_CANCEL));
  play(1);
  EXPECT_TRUE(server.receivedRequests("enhanceitem").empty());
  // The cancelled attempt left the stone in its slot, so the button is enough this time. The
  // player accepts, the server decides, and the failure costs a level: 5 becomes 4.
  tap(buttonIn(page, 0));
  play(1);
  tap(buttonIn(scene->getChildren().back(), QZAlertLayer::TAG_OK));
  play(1);
  EXPECT_EQ(piece->getAttribute(ENHANCEMENT), 4);
  EXPECT_EQ(server.receivedRequests("enhanceitem").size(), 1u);
}

TEST_F(AlchemyTest, ShowsTheGainOfTheNextDegree) {
  // This name hides the inherited read(), which is why that one is called with its class below.
  // The board is removed again so that each call sees only its own.
  const auto read = [this](int degree) {
    Gear* piece = coat(2, degree);
    board = QZAlchemyBoardLayer::create();
    board->show(ALCHEMY_DEGREE, piece);
    scene->addChild(board);
    play(1);
    const std::string all = OwnTables::read(*board);
    board->removeFromParent();
    return all;
  };
  const auto& record = *static_cast<const QZEquipData*>(coat(0, 0)->getData());
  // The gain has a fixed part and a part for each enhancement level, and the coat is at level 2.
  // With 10 and 3 in the record it would be 10 + 2 * 3 = 16.
  const float hp = record.hp_raise_degree_improve + 2 * record.hp_improve_raise_degree_improve;
  EXPECT_NE(read(3).find("升至4阶：生命+" + getAttributeValueInStr(HP, hp)), std::string::npos);
  EXPECT_NE(read(Gear::DEGREE_MAX_LIMIT).find("已达最高阶"), std::string::npos);
}

TEST_F(AlchemyTest, ShowsWhyNothingCanBeTakenApart) {
  get(511101);  // a piece of gear whose grade is too low
  open();
  // Only the slot is tapped here: no list opens, and chooseFirst() returns early.
  chooseFirst();
  EXPECT_EQ(told(), "目前没有可分解的装备.  ");
  play(2);
  decompose();
  EXPECT_EQ(told(), "请选择装备  ");
}

TEST_F(AlchemyTest, ReopenedBoardUpdatesTheCurrencies) {
  coat(6, 2);
  open();
  board->removeFromParent();  // the town keeps the closed board
  scene->addChild(board);
  play(1);
  // Changed after the board is back in the scene, so the new amount is shown only if the board
  // listens for changes again.
  bag().setSpirit(5000);
  chooseFirst();
  EXPECT_TRUE(findLabel(*board, "5000"));
}

TEST_F(AlchemyTest, TakesAPieceApart) {
  Gear* piece = coat(6, 2);
  // Taking this coat apart costs 2000, so 1999 is just too little. Later 2500 leaves 500.
  bag().setSpirit(1999);
  open();
  chooseFirst();
  decompose();
  EXPECT_EQ(told(), "灵魂不足 ");
  EXPECT_TRUE(bag().containsItem(piece));

  bag().setSpirit(2500);
  decompose();
  EXPECT_TRUE(bag().containsItem(piece)) << "the player is asked first, since the piece was improved";
  tap(buttonIn(scene->getChildren().back(), QZAlertLayer::TAG_OK));
  play(4);
  EXPECT_EQ(told(), "分解获得120仙气  ");
  EXPECT_FALSE(bag().containsItem(piece));
  EXPECT_EQ(bag().getAura(), 120);
  EXPECT_EQ(bag().getSpirit(), 500);
  // The slot was emptied together with the piece, so a second tap finds nothing to take apart.
  decompose();
  EXPECT_EQ(told(), "请选择装备  ") << "only once";
}

TEST_F(AlchemyTest, ALegendIsOnlyTakenApartAfterAQuestion) {
  // Nothing on this piece was improved; its being a legend is enough for the question.
  Gear* legend = static_cast<Gear*>(get(511007));
  bag().setSpirit(1'000'000);
  open();
  chooseFirst();
  decompose();
  EXPECT_TRUE(bag().containsItem(legend));
  tap(buttonIn(scene->getChildren().back(), QZAlertLayer::TAG_OK));
  play(1);
  EXPECT_FALSE(bag().containsItem(legend));
}

}  // namespace
