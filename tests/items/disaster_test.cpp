// Gear that becomes a legend, and decomposing that costs points.
#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/craft/cross_disaster_manager.h"
#include "Classes/items/craft/decompose_manager.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/items/gear/bonuses.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kCoat = 511106, kStone = 503076, kBall = 514004;

// A role of level 80 with enough aura for several attempts. The board stays in the running scene
// during the whole test, since the requests are made on it.
struct DisasterTest : RoleAtPlay {
  DisasterTest() {
    director().getRunningScene()->addChild(board);
    bag().setAura(20'000);
    player().getHero()->setLevel(80);
  }
  ~DisasterTest() override { board->removeFromParent(); }

  // Makes a piece at the given level and degree directly, at no cost, and puts it in the bag even
  // if that is full.
  static QZEquipItem* piece(int id, int level = 0, int degree = 0) {
    auto* made = static_cast<QZEquipItem*>(createItemByID(id));
    bag().addItemToBagForcely(made);
    _enhance_impl(made, level);
    raiseDegreeWithoutAnyConditionAndConsume(made, degree);
    return made;
  }
  static QZItem* get(int id, unsigned amount) {
    bag().addItemToBag(static_cast<unsigned>(id), amount, false, true);
    return bag().anyItemByDataID(static_cast<unsigned>(id));
  }
  static QZCrossDisasterManager& disasters() { return *QZCrossDisasterManager::sharedManager(); }
  // Leaves one of three outcomes: "legend", "survived" if the callback came without a piece, or an
  // empty text if it never came. Clearing it first keeps the last attempt's outcome from being
  // taken for this one's.
  std::string cross(QZItem* target, QZItem* material) {
    outcome.clear();
    const std::string refusal = disasters().requestCrossDisaster(*board, target, material, [this](QZEquipItem* legend) {
      outcome = legend ? "legend" : "survived";
      made = legend;
    });
    runFrames(5);
    return refusal;
  }
  Ref<Node> board{Node::create()};
  Ref<QZEquipItem> made;
  std::string outcome;
};

TEST_F(DisasterTest, EachFailureRaisesTheChance) {
  const Ref<QZEquipItem> coat = piece(kCoat, 6, 9);
  coat->getAuraSlots()[0] = {kBall, 12};
  coat->getAuraSlots()[3] = {QZEquipItem::AuraBallInfo::Open};
  bag().equipItem(coat, false);
  // The slots were filled by hand, so the bonus from the ball has to be worked out here before the
  // preview is taken.
  refreshAuraBoostValueToEquip(coat);
  get(kStone, 20);
  disasters().requestCrossDisasterInfo();
  runFrames(5);
  EXPECT_EQ(disasters().getSumOfCrossDisasterProbability(nullptr), 10);
  // The stone adds 25 to the 10 that the piece has without any material.
  EXPECT_EQ(disasters().getSumOfCrossDisasterProbability(bag().anyItemByDataID(kStone)), 35);
  // Taken before the first attempt, while the original still exists. The server's legend is
  // compared with it at the end.
  const Ref<QZEquipItem> preview = QZCrossDisasterManager::generatePreviewLegendEquip(coat);

  // Forces one failure. The attempt still costs 1800 aura and one stone, but the piece stays worn
  // and the chance rises from 10 to 20.
  server.injectFault("crossdisaster",
                     {.reply = json(R"({"code": 1000, "isthrough": false, "probability": 1000})"), .times = 1});
  EXPECT_EQ(cross(coat, bag().anyItemByDataID(kStone)), "");
  EXPECT_EQ(outcome, "survived");
  EXPECT_EQ(bag().equipedItem(QZEquipItem::ARMOR), coat);
  EXPECT_EQ(bag().getAura(), 18'200);
  EXPECT_EQ(bag().anyItemByDataID(kStone)->getAmount(), 19u);
  EXPECT_EQ(disasters().getSumOfCrossDisasterProbability(nullptr), 20);

  // From here on the test server decides. With the stone the chance is now 45, and if further
  // failures add 10 as the first did, it passes 100 at the seventh try. The limit of 9 ends the
  // loop if that doesn't happen.
  for (int tries = 0; outcome == "survived" && tries < 9; ++tries) cross(coat, bag().anyItemByDataID(kStone));
  ASSERT_EQ(outcome, "legend") << "at last it is certain";
  EXPECT_EQ(bag().equipedItem(QZEquipItem::ARMOR), made) << "the new piece is worn at once";
  EXPECT_FALSE(bag().containsItem(kCoat));
  EXPECT_FALSE(bag().containsItem(kBall)) << "it is in the legend";
  EXPECT_EQ(made->getAuraSlots()[0].level, 12);
  for (const char* key : {HP, DEF, MAG_DEF, STR})
    EXPECT_NEAR(made->getAttribute(key), preview->getAttribute(key), 1) << key;
  // Success sets the chance back to where it began.
  EXPECT_EQ(disasters().getSumOfCrossDisasterProbability(nullptr), 10);
}

TEST_F(DisasterTest, ARefusalTakesNothing) {
  // Degree 7 is just enough and 6 is one too low, so `young` differs from `coat` in that alone.
  QZEquipItem *coat = piece(kCoat, 0, 7), *young = piece(kCoat, 0, 6);
  QZItem* stones = get(kStone, 1);
  const struct {
    const char* why;
    QZItem *target, *material;
    unsigned aura = 20'000;
  } cases[] = {{"请选择需要渡劫的装备", nullptr, stones}, {"请选择需要渡劫的装备", stones, coat},
               {"请选择渡劫需要的材料", coat, nullptr},   {"请选择渡劫需要的材料", coat, coat},
               {"装备阶数不足，无法渡劫", young, stones}, {"仙气不足！", coat, stones, 3149}};
  for (const auto& [why, target, material, aura] : cases) {
    bag().setAura(aura);
    EXPECT_EQ(cross(target, material), why);
  }
  // All refusals are decided before a request is sent.
  EXPECT_TRUE(server.receivedRequests("crossdisaster").empty());
}

/// After any kind of failed reply, the player has everything as before, and can try again.
TEST_F(DisasterTest, AFailedRequestChangesNothing) {
  QZEquipItem* coat = piece(kCoat, 0, 7);
  const Ref<QZItem> stones = get(kStone, 2);
  // In order: success with an unknown item, success without an item, a reply that doesn't say how
  // it went, an error from the server, and no proper reply at all.
  const server::Fault ways[] = {{.reply = json(R"({"code": 1000, "isthrough": true, "target": {"A2": 1}})")},
                                {.reply = json(R"({"code": 1000, "isthrough": true})")},
                                {.reply = json(R"({"code": 1000})")},
                                {.reply = json(R"({"code": 1004, "errorMsg": "服务器繁忙"})")},
                                {.status = 500}};
  for (const auto& way : ways) {
    server.injectFault("crossdisaster", way);
    // The request was sent, so there is no refusal, and the callback must not report any outcome.
    // The same coat and stones go into the next round, so a loss would show there as well.
    EXPECT_EQ(cross(coat, stones), "");
    EXPECT_EQ(outcome, "");
    EXPECT_TRUE(bag().containsItem(coat));
    EXPECT_EQ(stones->getAmount(), 2u);
    EXPECT_EQ(bag().getAura(), 20'000);
  }
}

TEST_F(DisasterTest, ThePriceIsNeverNegative) {
  QZEquipItem* coat = piece(kCoat, 0, 10);
  EXPECT_EQ(disasters().getAuraCost(coat, nullptr), 4500);
  server.injectFault("crossdisasterinfo",
                     {.reply = json(R"({"code": 1000, "probability": 500, "probbaseequip": 5000})")});
  // The price takes these values into account once they have arrived. With a second piece as
  // material the deduction would be greater than the price, which then stops at 0.
  disasters().requestCrossDisasterInfo();
  runFrames(5);
  EXPECT_EQ(disasters().getAuraCost(coat, coat), 0);
}

// --- Decomposing that costs points

TEST_F(DisasterTest, DecomposingIsPaidOnce) {
  const Ref<QZEquipItem> staff = piece(511003);
  staff->setItemID(6001);
  staff->getAuraSlots()[0] = {kBall, 1};
  const long long before = player().getPoints();
  const auto explode = [&](QZItem* what) {
    const std::string refusal = QZDecomposeManager::sharedManager()->xplode(*board, what);
    runFrames(5);
    return refusal;
  };
  EXPECT_EQ(explode(nullptr), "请选择装备 ");
  EXPECT_EQ(QZDecomposeManager::getXplodePrice(staff).now, 150);

  // The server has taken the points, but the reply is damaged.
  for (const char* reward : {"[]", R"([{"A2": 503062, "A4": 1}, {"A2": 1}])", "null"}) {
    // The server handles the request as usual and just the reward in its reply is replaced: by an
    // empty list, by a list with an unknown item after a good one, or by null. The player must
    // then keep the piece, and the points shown must not change.
    server.injectFault("receivereward",
                       {.spoil = [=](Json::Value& reply) { reply["reward"] = json(reward); }, .times = 1});
    EXPECT_EQ(explode(staff), "");
    EXPECT_TRUE(bag().containsItem(staff));
    EXPECT_EQ(player().getPoints(), before);
  }
  // With so few points a new request wouldn't be sent, as the end of this test shows. This one
  // must go through all the same.
  player().setPoints(0);  // the repeated request is already paid for
  EXPECT_EQ(explode(staff), "");
  EXPECT_FALSE(bag().containsItem(staff));
  // The balance was 0 here, so this number comes from the server. It also shows that four requests
  // have cost 150 once.
  EXPECT_EQ(player().getPoints(), before - 150);
  EXPECT_TRUE(bag().containsItem(503104));
  EXPECT_TRUE(bag().containsItem(kBall)) << "the player keeps the ball from the piece";
  EXPECT_EQ(explode(staff), "装备不存在");

  // One point less than the price. The returned text is empty in this case too, so the number of
  // requests has to show that nothing was sent.
  player().setPoints(149);
  const size_t asked = server.receivedRequests("receivereward").size();
  EXPECT_EQ(explode(piece(511003)), "");
  EXPECT_EQ(server.receivedRequests("receivereward").size(), asked) << "the player has too few points";
}

}  // namespace
