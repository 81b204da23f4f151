// Aura balls in gear: their bonuses, prices and conditions, and that none gets lost.
#include "Classes/items/gear/aura_balls.h"

#include "Classes/account/player.h"
#include "Classes/items/craft/aura_boost_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "tests/account/role_at_play.h"

namespace {

using Boost = QZAuraBoostManager;
using Slot = QZEquipItem::AuraBallInfo;
// Entries without a number go on from the one before, so defence is 514004 and rage 514008. A
// defence ball with a broken limit lies in the bag as brokenDefence.
enum Ball : int {
  life = 514001,
  attack = 514003,
  defence,
  critical,
  dodge,
  againstMagic,
  rage,
  brokenDefence = 514104
};
constexpr int kCoat = 511104, kCharm = 503062;

struct AuraBallsTest : RoleAtPlay {
  AuraBallsTest() {
    bag().setAura(100'000);
    bag().setSpirit(100'000);
    hole.piece = static_cast<QZEquipItem*>(createItemByID(kCoat));
    bag().addItemToBagForcely(hole.piece);
  }
  // Returns some item with this id, which may be an older stack that has just grown.
  static QZItem* get(int id, unsigned amount = 1) {
    bag().addItemToBag(static_cast<unsigned>(id), amount, false, true);
    return bag().anyItemByDataID(static_cast<unsigned>(id));
  }
  static unsigned amountOf(int id) {
    const QZItem* item = bag().anyItemByDataID(static_cast<unsigned>(id));
    return item ? item->getAmount() : 0;
  }
  // Writes the slot directly, past all prices and conditions, so the bonuses of the piece have to
  // be refreshed by hand.
  void fill(Slot slot) {
    hole.get() = slot;
    refreshAuraBoostValueToEquip(hole.piece);
  }
  // Returns the reason for a refusal, or an empty string if the request went out. That alone is no
  // success: the reply arrives during the frames run here, and done tells whether it was accepted.
  std::string breakLimit() {
    done = false;
    const Ref<Node> board = Node::create();
    director().getRunningScene()->addChild(board);
    const std::string refusal =
        Boost::sharedManager()->limitBreakAuraBall(*board, hole, Callback<>([this] { done = true; }));
    runFrames(5);
    board->removeFromParent();
    return refusal;
  }
  static long long points() { return player().getPoints(); }

  AuraHole hole;
  bool done = false;
};

TEST_F(AuraBallsTest, EachLevelGivesMore) {
  // The steps are uneven: life gives 20 at level 1 but 40 more per level between 20 and 22, and
  // rage jumps from .04 to .06 at level 120. The coat is no ball, so its value stays unset.
  const struct {
    int ball, level;
    const char* key;
    float value;
  } cases[] = {{life, 20, HP, 600},
               {life, 22, HP, 680},
               {life, 1, HP, 20},
               {attack, 11, STR, 24},
               {defence, 50, DEF, 130},
               {defence, 52, DEF, 140},
               {critical, 20, CRITICAL, .025f},
               {dodge, 12, DODGE, .013f},
               {againstMagic, 50, MAG_DEF, .1f},
               {rage, 119, CRITICAL, .04f},
               {rage, 120, CRITICAL, .06f},
               {rage, 20, CRITICAL_EXTRA_DAMAGE, 2000},
               {kCoat, 5, HP, ATTRIBUTE_NOT_SET}};
  for (const auto& [ball, level, key, value] : cases)
    EXPECT_NEAR(getAuraBoostValue(ball, level).getAttribute(key), value, .0005f) << ball << " at " << level;
}

TEST_F(AuraBallsTest, PricesDependOnTheBall) {
  const struct {
    int ball;
    long long aura, spirit;
  } cases[] = {{life, 600, 600}, {againstMagic, 1878, 2817}, {rage, 2400, 7200}};
  for (const auto& [ball, aura, spirit] : cases) {
    EXPECT_EQ(getUpgradeAuraNeeded(11, ball), aura);
    EXPECT_EQ(getUpgradeSpiritNeeded(11, ball), spirit);
  }
  EXPECT_EQ(getLimitBreakItemNeeded(1, defence), 12);
  EXPECT_EQ(Boost::getLimitBreakPointNeeded(2, defence).now, 40);
  EXPECT_FALSE(Boost::getLimitBreakPointNeeded(1, kCoat).isKnown());
}

TEST_F(AuraBallsTest, TheMaximumLevelDependsOnThePiece) {
  // A slot is written as ball, level and number of broken limits. An unbroken defence ball stops
  // at 50, and one break lets it go on. At level 45 it needs a piece enhanced to 4, as 3 is
  // refused. At level 10, 599 is too little of either currency.
  const struct {
    const char* why;
    int piece;
    Slot slot;
    unsigned aura = 100'000, spirit = 100'000;
  } cases[] = {{"启灵珠等级已达上限 ", 4, {defence, 50}},
               {"装备强化等级不足", 3, {defence, 45}},
               {nullptr, 4, {defence, 45}},
               {nullptr, 4, {defence, 50, 1}},
               {"仙气不足", 4, {defence, 10}, 599},
               {"灵魂不足", 4, {defence, 10}, 0, 599},
               {"不是启灵珠 ", 4, {Slot::Open}}};
  for (const auto& [why, level, slot, aura, spirit] : cases) {
    SCOPED_TRACE(why ? why : "goes");
    hole.piece->getEnhancePlus()->setAttribute(ENHANCEMENT, static_cast<float>(level));
    fill(slot);
    bag().setAura(aura);
    bag().setSpirit(spirit);
    EXPECT_EQ(Boost::upgradeAuraBall(hole), why ? why : "");
    EXPECT_EQ(hole.get().level, slot.level + (why ? 0 : 1));
    // The sum must be unchanged exactly when the upgrade was refused.
    EXPECT_EQ(bag().getAura() + bag().getSpirit() == aura + spirit, why != nullptr);
  }
}

TEST_F(AuraBallsTest, CanBeInsertedAndRemoved) {
  QZItem* ball = createItemByID(brokenDefence);
  ball->setAttribute(AURA_BALL_LIMIT_BREAK_LEVEL, 2);
  bag().addItemToBagForcely(ball);
  // The ball starts at level 1 in its slot, but its broken limits are taken over from the item's
  // attribute.
  EXPECT_EQ(Boost::inlayAuraBall(hole, ball), "");
  EXPECT_FALSE(bag().containsItem(brokenDefence));
  EXPECT_EQ(hole.get().level, 1);
  EXPECT_EQ(hole.get().limitBroken, 2);
  EXPECT_EQ(hole.piece->getAttributeByAuraBoosted(DEF), 1);

  AuraHole next{hole.piece, 1};
  EXPECT_EQ(Boost::inlayAuraBall(next, get(life)), "当前孔还没未被开启 ");
  // Opened by hand, so that the next refusal is about the type: a broken defence ball still counts
  // as defence.
  next.get().state = Slot::Open;
  EXPECT_EQ(Boost::inlayAuraBall(next, get(defence)), "不能嵌入同种类型的珠子 ");
  EXPECT_EQ(amountOf(defence), 1u);

  hole.get().level = 12;
  // Makes the bag exactly full. The refusal must come before the slot is emptied, or the ball
  // would be lost.
  bag().setBagSize(bag().itemsCount());
  EXPECT_EQ(Boost::unloadAuraBall(hole), "背包已满，无法卸下启灵珠");
  EXPECT_EQ(hole.get().level, 12);
  bag().setBagSize(bag().itemsCount() + 1);
  EXPECT_EQ(Boost::unloadAuraBall(hole), "");
  // Level 12 was written without paying, so the refund shows as 2,000 above the initial 100,000.
  EXPECT_EQ(bag().getAura(), 102'000);
  EXPECT_EQ(hole.get().state, Slot::Open);
  EXPECT_EQ(hole.piece->getAttributeByAuraBoosted(DEF), ATTRIBUTE_NOT_SET);
  ASSERT_TRUE(bag().containsItem(brokenDefence));
  EXPECT_EQ(bag().anyItemByDataID(brokenDefence)->getAttribute(AURA_BALL_LIMIT_BREAK_LEVEL), 2);
}

TEST_F(AuraBallsTest, ASoldPieceReturnsItsBalls) {
  fill({defence, 12, 1});
  const long long aura = bag().getAura();
  // The piece leaves the player for good, so its ball must come back as an item that still knows
  // its broken limit.
  EXPECT_TRUE(bag().sellItemFromBag(hole.piece));
  ASSERT_TRUE(bag().containsItem(brokenDefence));
  EXPECT_EQ(bag().anyItemByDataID(brokenDefence)->getAttribute(AURA_BALL_LIMIT_BREAK_LEVEL), 1);
  EXPECT_GT(bag().getAura(), aura);
}

TEST_F(AuraBallsTest, ALoadedPieceHasTheBonusesOfItsBalls) {
  fill({defence, 12});
  const float def = hole.piece->getAttribute(DEF);
  // No fill() runs for the loaded piece, so loading itself must bring back the bonus of the ball.
  const auto* read = static_cast<QZEquipItem*>(createItemByJson(hole.piece->serializedJsonValue()));
  EXPECT_EQ(read->getAttribute(DEF), def);
  EXPECT_EQ(read->getAttributeByAuraBoosted(DEF), 12);
}

TEST_F(AuraBallsTest, BreakingALimitIsPaidOnce) {
  fill({defence, 50});
  bag().itemImproved(hole.piece);
  EXPECT_EQ(breakLimit(), "破灵符不足，使用高级分解有概率获得 ");
  get(kCharm, 20);
  const long long before = points();

  // The server has taken the payment, but the reply is damaged.
  server.injectFault("receivereward", {.spoil = [](Json::Value& reply) { reply.removeMember("result"); }, .times = 1});
  // The empty string only means that the request was sent. After a damaged reply neither slot,
  // points nor charms may have changed on this side.
  EXPECT_EQ(breakLimit(), "");
  EXPECT_FALSE(done);
  EXPECT_EQ(hole.get().limitBroken, 0);
  EXPECT_EQ(points(), before);
  EXPECT_EQ(amountOf(kCharm), 20u);

  player().setPoints(0);  // the repeated request is already paid for
  EXPECT_EQ(breakLimit(), "");
  EXPECT_TRUE(done);
  EXPECT_EQ(hole.get().limitBroken, 1);
  EXPECT_EQ(hole.get().level, 50);
  // The balance is not counted down from the 0 set above, but ends as if paid once: 20 points less
  // than at the start, and 12 of 20 charms.
  EXPECT_EQ(points(), before - 20);
  EXPECT_EQ(amountOf(kCharm), 8u);
  EXPECT_EQ(Boost::auraBoostUpgradeTestByIndex(hole), nullptr) << "one level more";

  get(kCharm, 4);
  // The same kind of coat, but a new item, so it pays its own 20 points. The 8 + 4 charms cover
  // exactly one more break.
  hole.piece = static_cast<QZEquipItem*>(createItemByID(kCoat));
  bag().addItemToBagForcely(hole.piece);
  fill({defence, 50});
  bag().itemImproved(hole.piece);
  breakLimit();
  EXPECT_EQ(points(), before - 40) << "another piece is another matter";
}

/// Without "point" and "cost" in the reply, the game calculates them itself.
TEST_F(AuraBallsTest, AShortReplyHasTheSamePrice) {
  fill({defence, 50, 1});
  bag().itemImproved(hole.piece);
  get(kCharm, 20);
  // The second break costs 40 points and 15 charms, which leaves 5 of each. The result also comes
  // wrapped in an array, and that form must be understood as well.
  player().setPoints(45);
  server.injectFault("receivereward", {.spoil = [](Json::Value& reply) {
                       reply.removeMember("point");
                       reply.removeMember("cost");
                       const Json::Value piece = reply["result"];
                       reply["result"] = Json::arrayValue;
                       reply["result"].append(piece);
                     }});
  breakLimit();
  EXPECT_EQ(hole.get().limitBroken, 2);
  EXPECT_EQ(points(), 5);
  EXPECT_EQ(amountOf(kCharm), 5u);
}

TEST_F(AuraBallsTest, FirstAndLockedHolesAreNotForSale) {
  const Ref<Node> board = Node::create();
  director().getRunningScene()->addChild(board);
  EXPECT_EQ(Boost::openAuraSlotOnEquip(*board, hole), "当前装备无法开启第1个孔") << "it is never for sale";
  // The index counts from 0, the message from 1.
  hole.index = 3;
  EXPECT_EQ(hole.get().state, Slot::Locked);
  EXPECT_EQ(Boost::openAuraSlotOnEquip(*board, hole), "当前装备无法开启第4个孔");
}

}  // namespace
