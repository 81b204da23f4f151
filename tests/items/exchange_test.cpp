// An exchange is carried out completely or not at all, after any failure of the server, the device or the player.
#include "Classes/items/bag/exchange.h"

#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/lib/item_ids.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kOre = 502000, kStaff = 511001, kLegend = 511007, kBall = 514003, kStone = 502122;

// The fixture holds the pieces that an exchange moves. Tests call getReady() first, then
// exchange(), and either take() alone or carryOut(), which also improves a piece and commits.
struct ItemExchangeTest : RoleAtPlay {
  ItemExchangeTest() {
    saves().sendUserDataToServer({});
    runFrames(3);
  }

  static QZEquipItem* piece(int id) {
    auto* made = static_cast<QZEquipItem*>(createItemByID(id));
    EXPECT_TRUE(bag().addItemToBagForcely(made));
    return made;
  }
  static QZItem* things(int id, unsigned amount) {
    EXPECT_TRUE(bag().addItemToBag(static_cast<unsigned>(id), amount, false, true));
    return bag().anyItemByDataID(static_cast<unsigned>(id));
  }
  /// Returns all items in their order, then the currencies: "511007#5007 x1 +3 worn ball 12, spirit 70 aura 0".
  static std::string inWords(const Json::Value& items) {
    // Numbers that are zero or absent are left out, so a plain piece reads "511002#5001 x1, ". The
    // currencies come from the live bag even when saved() passes uploaded items.
    std::string words;
    for (const Json::Value& item : items) {
      words += item["A2"].asString() + '#' + item["A5"].asString() + " x" + item["A4"].asString();
      if (item["AQ"].asInt()) words += " +" + item["AQ"].asString();
      if (item["A6"].asInt()) words += " worn";
      if (item["BG"][0]["BI"].asInt()) words += " ball " + item["BG"][0]["BI"].asString();
      words += ", ";
    }
    return words + "spirit " + std::to_string(bag().getSpirit()) + " aura " + std::to_string(bag().getAura());
  }
  static std::string all() { return inWords(QZBagManager::sharedManager()->serializedJsonValue()["item"]); }
  std::string saved() { return inWords(server.receivedRequests("savedata").back()["savedata"]["bag"]["item"]); }

  /// Returns an exchange that takes a legend, ores and spirit, improves another piece, and adds a staff.
  Exchange exchange() {
    // Needs getReady() first, which sets the three pieces. The price of 700,001 leaves 49,999 of
    // the 750,000 spirit. Each call makes a new Exchange, but the pieces are shared.
    Exchange exchange;
    exchange.improves(better).gives(given).gives(kOre, 5).pays(ID_REWARD_SPIRIT_, 700'001).brings(made);
    return exchange;
  }
  void getReady() {
    bag().setSpirit(750'000);
    better = piece(511002);
    given = piece(kLegend);
    given->getAuraSlots()[0] = {kBall, 12};
    things(kOre, 5);
    made = static_cast<QZEquipItem*>(createItemByID(511003));
    // Comes last, when the two pieces and the ores are in: the bag is then full, and `made`, still
    // outside, fits only if something leaves.
    bag().setBagSize(bag().itemsCount());
  }
  void carryOut(Exchange& exchange) {
    // Improvements come between take() and commit(), and improves(better) lets a failed exchange
    // take back the level given here. If take() fails, the ASSERT leaves only this method, and the
    // test goes on with `heard` empty.
    ASSERT_TRUE(exchange.take()) << exchange.lack();
    _enhance_impl(better, 3);
    better->setRp(0);
    bag().itemImproved(better);
    exchange.commit(*board, [this](bool held) { heard = held ? "holds" : "undone"; });
  }

  Ref<Node> board{Node::create()};
  Ref<QZEquipItem> better, given, made;
  std::string heard;
};

TEST_F(ItemExchangeTest, IsCarriedOutCompletelyOrNotAtAll) {
  getReady();
  const std::string before = all();
  // Each case asks for more than getReady() provides: 5 + 1 ores of 5, 700,001 + 50,000 = 750,001
  // spirit of 750,000, a staff that isn't in the bag, or room for two more staffs. Demands for the
  // same thing add up.
  const struct {
    const char* lack;
    std::function<void(Exchange&)> more;
  } cases[] = {{"青铜矿不足", [](Exchange& exchange) { exchange.gives(kOre, 1); }},
               {"灵魂不足", [](Exchange& exchange) { exchange.pays(ID_REWARD_SPIRIT_, 50'000); }},
               {"枣木棍不足", [](Exchange& exchange) { exchange.gives(createItemByID(kStaff)); }},
               {"背包已满", [](Exchange& exchange) {
                  for (int i = 0; i < 2; ++i) exchange.brings(createItemByID(kStaff));
                }}};
  for (const auto& [lack, more] : cases) {
    Exchange exchange = this->exchange();
    more(exchange);
    EXPECT_FALSE(exchange.take()) << lack;
    EXPECT_EQ(exchange.lack(), lack);
    EXPECT_EQ(all(), before) << lack;
  }
  // This temporary ends with the statement, without commit(). The lines below still find its
  // changes, so dropping a taken exchange doesn't undo it.
  EXPECT_TRUE(exchange().take()) << "what goes makes room for what comes";
  EXPECT_EQ(bag().getSpirit(), 49'999);
  EXPECT_FALSE(bag().containsItem(given));
  EXPECT_FALSE(bag().containsItem(kOre));
  EXPECT_TRUE(bag().containsItem(made));
}

TEST_F(ItemExchangeTest, AuraBallsInAPieceReturnToTheBag) {
  getReady();
  EXPECT_TRUE(exchange().take());
  EXPECT_TRUE(bag().containsItem(kBall));
  EXPECT_EQ(bag().getAura(), 2000) << "half of what was spent on it";
  Exchange inherited;
  // Puts the legend back with an amount of one for a second exchange. With goAlong no further ball
  // comes to the bag, so the count stays at the one from the first exchange.
  given->setAmount(1);
  bag().addItemToBagForcely(given);
  EXPECT_TRUE(inherited.gives(given, 1, Exchange::goAlong).take());
  EXPECT_EQ(bag().anyItemByDataID(kBall)->getAmount(), 1u);
}

/// Different failures of the request.
TEST_F(ItemExchangeTest, FailedExchangeChangesNothing) {
  const struct {
    const char* way;
    server::Fault fault;
    bool closes = false;
  } ways[] = {{"refused", {.reply = json(R"({"code":1004,"errorMsg":"存档失败"})"), .times = 1}},
              {"the answer is lost", {.status = 500, .times = 1}},
              {"the board has gone", {.reply = json(R"({"code":1004,"errorMsg":"存档失败"})"), .times = 1}, true}};
  for (const auto& [way, fault, closes] : ways) {
    SCOPED_TRACE(way);
    getReady();
    // The legend takes the place of the worn weapon. The exchange then gives away worn gear, and
    // undoing it has to fill the weapon slot again, not just the bag.
    bag().unloadEquipedItemByType(QZEquipItem::WEAPON);
    given->setState(QZItem::IsWorn);
    bag().itemImproved(given);
    const std::string before = all();
    server.injectFault("savedata", fault);
    director().getRunningScene()->addChild(board);
    Exchange exchange = this->exchange();
    carryOut(exchange);
    EXPECT_NE(all(), before);
    // The board goes before the frames that bring the reply. The exchange is still undone, but the
    // callback stays silent.
    if (closes) board->removeFromParent();
    runFrames(5);
    EXPECT_EQ(all(), before);
    EXPECT_EQ(bag().equipedItem(QZEquipItem::WEAPON), given);
    // The legend is back, so it mustn't stay in the list of removed gear.
    EXPECT_EQ(jsonText(QZBagManager::sharedManager()->serializedRemovedCriticalEquipsJsonValue()), "[]");
    EXPECT_EQ(std::exchange(heard, {}), closes ? "" : "undone");
    if (!closes) board->removeFromParent();

    // The next upload replaces the server's data in all cases.
    saves().sendUserDataToServer({});
    runFrames(5);
    EXPECT_EQ(saved(), before);
    login().createNewRole(1, "青云");
    runFrames(5);
  }
}

/// Enhancing uses a request of its own. The test takes any request.
TEST_F(ItemExchangeTest, ARequestOfItsOwnConfirmsItToo) {
  // The comma operator yields true after the query, so the exchange waits for the reply. The third
  // case returns false and is undone without a failure of the server.
  const auto ask = [] { return QZBagManager::sharedManager()->queryOpenBagPrice(0), true; };
  const struct {
    const char* end;
    server::Fault fault;
    std::function<bool()> request;
  } ways[] = {{"holds", {}, ask},
              {"undone", {.reply = json(R"({"code":1004,"errorMsg":"失败"})"), .times = 1}, ask},
              {"undone", {}, [] { return false; }}};
  director().getRunningScene()->addChild(board);
  for (const auto& [end, fault, request] : ways) {
    getReady();
    const std::string before = all();
    server.injectFault("buybagprice", fault);
    Exchange exchange = this->exchange();
    EXPECT_TRUE(exchange.take());
    exchange.commit(
        *board, [this](bool held) { heard = held ? "holds" : "undone"; }, request);
    runFrames(5);
    EXPECT_EQ(std::exchange(heard, {}), end);
    EXPECT_EQ(all() == before, std::string_view(end) != "holds");
  }
}

TEST_F(ItemExchangeTest, IsFinalAfterTheReply) {
  getReady();
  director().getRunningScene()->addChild(board);
  Exchange exchange = this->exchange();
  carryOut(exchange);
  const std::string after = all();
  runFrames(5);
  EXPECT_EQ(heard, "holds");
  EXPECT_EQ(all(), after);
  EXPECT_EQ(saved(), after);
}

/// The game ends before the reply or right after it. After a restart, all of the exchange has happened, or nothing.
TEST_F(ItemExchangeTest, ACrashLeavesNoHalfExchange) {
  for (const bool arrives : {false, true}) {
    SCOPED_TRACE(arrives);
    getReady();
    // The server has to know the state `before`, or a restart after a lost exchange could bring
    // back something older.
    saves().sendUserDataToServer({});
    runFrames(5);
    const std::string before = all();
    if (!arrives) server.injectFault("savedata", {.reply = json("{}"), .hold = "forever", .times = 1});
    Exchange exchange = this->exchange();
    carryOut(exchange);
    const std::string after = all();
    runFrames(1);
    // Imitates the end of the process: the manager goes with what it holds in memory, so the role
    // that comes back depends on what was stored elsewhere.
    QZSaveLoadManager::purgeSharedManager();
    game().setStateForcely(QZGlobalManager::STATE_LOGIN);
    leave();
    server.clearFaults();
    comeBack();
    runFrames(5);
    EXPECT_TRUE(all() == after || all() == before) << all() << "\n" << after;
    login().createNewRole(1, "青云");
    runFrames(5);
  }
}

TEST_F(ItemExchangeTest, ALateReplyDoesntChangeTheNextRole) {
  getReady();
  // The refusal is held back until another role plays. Undoing the exchange then would put the
  // first role's legend and ores in the wrong bag.
  server.injectFault("savedata", {.reply = json(R"({"code":1004,"errorMsg":"存档失败"})"), .hold = "1", .times = 1});
  Exchange exchange = this->exchange();
  carryOut(exchange);
  login().createNewRole(1, "白云");
  runFrames(5);
  const std::string before = all();
  runFrames(60);
  EXPECT_EQ(all(), before);
}

TEST_F(ItemExchangeTest, StaysIfThePlayerHasUsedTheResult) {
  things(kOre, 3);
  server.injectFault("savedata", {.reply = json(R"({"code":1004,"errorMsg":"存档失败"})"), .times = 1});
  QZItem* stone = createItemByID(kStone);
  Exchange exchange;
  EXPECT_TRUE(exchange.gives(kOre, 3).brings(stone).take());
  exchange.commit(*board, {});
  // The sale happens before the refusal is handled, so there is no stone left to trade back for
  // the three ores.
  bag().sellItemFromBag(bag().anyItemByDataID(kStone));
  runFrames(5);
  EXPECT_FALSE(bag().containsItem(kOre)) << "the player would have both the ore and the money";
}

/// The server has decided: the exchange takes what is still there, and adds its items in any case.
TEST_F(ItemExchangeTest, TakesWhatIsAvailableAfterTheServersDecision) {
  getReady();
  // Leaves 10 spirit for a price of 700,001, and the next line three ores for the five asked.
  // takeWhatIsThere() uses up both and doesn't go below zero.
  bag().setSpirit(10);
  bag().removeItemFromBag(kOre, 2);
  exchange().takeWhatIsThere();
  EXPECT_EQ(bag().getSpirit(), 0);
  EXPECT_FALSE(bag().containsItem(kOre));
  EXPECT_TRUE(bag().containsItem(made));
}

}  // namespace
