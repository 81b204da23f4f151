// Enhancing gear: chances, results and prices.
#include "Classes/items/gear/enhancing.h"

#include "Classes/items/craft/enhance_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/lib/random.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kStaff = 511001, kLegend = 511007, kLucky = 503001, kGrace = 503000;
// The ids follow each other by grade: stone(5) is 502126. glaze(0) would be the same id as
// stone(8), so grades of glaze begin at 1.
constexpr int stone(int grade) { return 502121 + grade; }
constexpr int glaze(int grade) { return 502129 + grade; }

// Replaces the random numbers by a fixed list while a test runs, beginning with bad luck. The
// destructor must switch this off again, or later tests would go on drawing from the list.
struct EnhancingTest : RoleAtPlay {
  EnhancingTest() {
    qzSetExternalRandListEnabled(true);
    lucky(false);
    bag().setSpirit(100'000);
  }
  ~EnhancingTest() override { qzSetExternalRandListEnabled(false); }
  /// Lets attempts succeed or fail whenever the chance allows it.
  static void lucky(bool is) { qzSetExternalRandList({is ? 0u : 99u}, 0, 100); }

  static Gear* piece(int id, int level, float rp = 0) {
    auto* made = static_cast<Gear*>(createItemByID(id));
    bag().addItemToBagForcely(made);
    _enhance_impl(made, level);
    made->setRp(rp);
    return made;
  }
  static QZItem* get(int id) {
    // Lets a row of a table leave out a rune by writing 0.
    if (!id) return nullptr;
    bag().addItemToBag(static_cast<unsigned>(id), 1, false, true);
    return bag().anyItemByDataID(static_cast<unsigned>(id));
  }
  std::string enhance(const Enhancing& what) {
    // Stays empty if the callback doesn't come, which tells a failed request from an attempt
    // without luck.
    said.reset();
    const Ref<Node> board = Node::create();
    director().getRunningScene()->addChild(board);
    const std::string refusal =
        QZEnhanceManager::sharedManager()->enhance(*board, what, [this](const Enhanced& result) { said = result; });
    runFrames(5);
    board->removeFromParent();
    return refusal;
  }
  std::optional<Enhanced> said;
};

TEST_F(EnhancingTest, BetterStonesAddMore) {
  const struct {
    int stone, level;
    float percent;
  } cases[] = {{stone(5), 3, 100},  {stone(5), 4, 37.5f}, {stone(5), 5, 9.37f}, {stone(5), 6, 2.34f},
               {stone(5), 7, .58f}, {stone(5), 8, 0},     {glaze(8), 8, 10},    {glaze(8), 5, 40},
               {glaze(8), 9, 0},    {kLucky, 0, 0}};
  // From level 4 on, each further level leaves a quarter, cut after two decimals: 37.5, 9.37,
  // 2.34, .58, and then nothing. The lucky rune isn't a stone and adds 0.
  for (const auto& [id, level, percent] : cases)
    EXPECT_FLOAT_EQ(getStoneProbability(createItemByID(id), level), percent) << id << " at " << level;
}

/// Each row is an attempt.
TEST_F(EnhancingTest, ResultsDependOnChanceAndRunes) {
  // A staff needs a chance of at least 10 to succeed at all: 9.37 + .62 = 9.99 fails even with
  // luck, 9.37 + .64 = 10.01 doesn't. A legend needs 50, which glaze(8) with its 40 reaches
  // through the 10 of the lucky rune. A failure adds a part of the stone's percentage to the rp:
  // 30% for the staff (20 + .3 * 37.5 = 31.25), 10% for the legend (.1 * 40 = 4). Success sets it
  // to 0.
  const struct {
    const char* what;
    int piece, level;
    float rp;
    int stone, lucky, grace;
    bool isLucky;
    int levelAfter;
    float rpAfter;
    // For the staff this is 100 * (level + 1), but after a demotion the lower level counts:
    // falling from 5 to 4 costs 500, while reaching 6 costs 600.
    int spirit;
  } cases[] = {
      {"certain", kStaff, 0, 0, stone(2), 0, 0, false, 1, 0, 100},
      {"10 are too few", kStaff, 5, .62f, stone(5), 0, 0, true, 4, .62f + 2.811f, 500},
      {"a bit more isn't", kStaff, 5, .64f, stone(5), 0, 0, true, 6, 0, 600},
      {"so is it with a lucky rune", kStaff, 5, 0, stone(5), kLucky, 0, true, 6, 0, 600},
      {"bad luck", kStaff, 4, 20, stone(5), 0, 0, false, 3, 31.25f, 400},
      {"a grace rune keeps the level", kStaff, 4, 20, stone(5), 0, kGrace, false, 4, 31.25f, 500},
      {"low levels are safe", kStaff, 2, 0, stone(2), 0, 0, false, 2, 2.811f, 300},
      {"40 are too few for a legend", kLegend, 5, 0, glaze(8), 0, kGrace, true, 5, 4, 4200},
      {"50 aren't", kLegend, 5, 0, glaze(8), kLucky, 0, true, 6, 0, 4200},
  };
  for (const auto& row : cases) {
    SCOPED_TRACE(row.what);
    // Needs `this->`, since the new variable already hides the method of the same name.
    const Ref<Gear> piece = this->piece(row.piece, row.level, row.rp);
    const int spirit = bag().getSpirit();
    lucky(row.isLucky);
    EXPECT_EQ(
        enhance({.piece = piece, .stones = {get(row.stone)}, .luckyRune = get(row.lucky), .graceRune = get(row.grace)}),
        "");
    ASSERT_TRUE(said);
    EXPECT_EQ(said->succeeded, row.levelAfter > row.level);
    EXPECT_EQ(said->demoted, row.levelAfter < row.level);
    EXPECT_EQ(getItemEnhanceLevel(piece), row.levelAfter);
    EXPECT_NEAR(piece->getRp(), row.rpAfter, .001f);
    EXPECT_EQ(spirit - bag().getSpirit(), row.spirit);
    // Stones and runes are used up whether the attempt succeeds or not.
    for (const int id : {row.stone, row.lucky, row.grace}) EXPECT_FALSE(id && bag().containsItem(id));
  }
}

TEST_F(EnhancingTest, ARefusalTakesNothing) {
  const Ref<Gear> staff = piece(kStaff, 3), legend = piece(kLegend, 0), best = piece(kStaff, 12);
  const Ref<QZItem> plain = get(stone(1)), colored = get(glaze(1));
  // The row for the legend has its stone in the third place after two empty ones, which must be
  // skipped. At level 3 the price is 400, so 399 is one too few.
  const struct {
    const char* why;
    Enhancing what;
    int spirit = 10'000;
  } cases[] = {{"请选择装备 ", {.stones = {plain}}},
               {"还没有添加强化石,不能强化！ ", {.piece = staff}},
               {"该装备使用琉璃石有些浪费噢！", {.piece = staff, .stones = {plain, colored}}},
               {"传说装备只能使用琉璃石进行强化！", {.piece = legend, .stones = {nullptr, nullptr, plain}}},
               {"强化等级达到上限！ ", {.piece = best, .stones = {plain}}},
               {"灵魂不足！ ", {.piece = staff, .stones = {plain}}, 399}};
  for (const auto& [why, what, spirit] : cases) {
    bag().setSpirit(spirit);
    EXPECT_EQ(enhance(what), why);
    EXPECT_EQ(bag().getSpirit(), spirit);
    EXPECT_FALSE(said);
  }
  EXPECT_TRUE(bag().containsItem(plain) && bag().containsItem(colored));
  EXPECT_TRUE(server.receivedRequests("enhanceitem").empty());
}

TEST_F(EnhancingTest, TheServerGetsTheResultAndCanRaiseTheChance) {
  // Builds a successful reply that also carries news of an activity.
  const auto reply = [](const char* activity) {
    return json((std::string(R"({"code": 1000, "enhanceactivity": )") + activity + "}").c_str());
  };
  server.injectFault("enhanceitem", {.reply = reply(R"({"enhanceversion": 3, "probability": [0, 250]})"), .times = 1});
  const Ref<Gear> staff = piece(kStaff, 0);
  enhance({.piece = staff, .stones = {get(stone(2))}});
  const QZEnhanceManager& manager = *QZEnhanceManager::sharedManager();
  // The list is indexed by level and counts in hundredths of a percent: 250 gives 2.5 for level 1.
  // Level 2 is beyond its end and gets 0.
  EXPECT_EQ(manager.getEnhanceActicityAddition(1), 2.5f);
  EXPECT_EQ(manager.getEnhanceActicityAddition(2), 0);

  server.injectFault("enhanceitem", {.reply = json(R"({"code":1004,"errorMsg":"失败"})"), .times = 1});
  const int spirit = bag().getSpirit();
  enhance({.piece = staff, .stones = {get(stone(3))}});
  EXPECT_FALSE(said);
  // The 1 comes from the first attempt. The second one was turned down by the server, so it must
  // change neither the level nor the spirit, and the stone stays in the bag.
  EXPECT_EQ(getItemEnhanceLevel(staff), 1);
  EXPECT_EQ(bag().getSpirit(), spirit);
  EXPECT_TRUE(bag().containsItem(stone(3)));
  const Json::Value asked = server.receivedRequests("enhanceitem").back();
  // The version from the first reply is sent back with the next request, together with the saved
  // bag and role.
  EXPECT_EQ(asked["enhanceversion"], 3);
  EXPECT_TRUE(asked["savedata"].isMember("bag") && asked["savedata"].isMember("role"));
}

}  // namespace
