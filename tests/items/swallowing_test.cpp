// Gear that swallows other pieces to raise its degree.
#include "Classes/items/gear/swallowing.h"

#include "Classes/items/craft/raise_degree_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kCoat = 511104, kBetter = 511106, kLegend = 511107, kDust = 503077;

struct SwallowingTest : RoleAtPlay {
  // The bag holds the new piece. Swallowing takes materials out of it, so tests that look at a
  // piece afterwards keep a Ref.
  static Gear* piece(int id, int degree, int level = 0) {
    auto* made = static_cast<Gear*>(createItemByID(id));
    bag().addItemToBagForcely(made);
    raiseDegreeWithoutAnyConditionAndConsume(made, degree);
    _enhance_impl(made, level);
    return made;
  }
  // testSwallow works out the plan and swallow carries it out, returning an empty text on success
  // or the reason for a refusal.
  static std::string swallow(Gear* target, const QZItemDataSource::Items& materials) {
    return QZRaiseDegreeManager::swallow(QZRaiseDegreeManager::testSwallow(target, materials));
  }
};

TEST_F(SwallowingTest, LowerMaterialsGiveLessExperience) {
  // The same plain coat gives 8 to a coat of degree 0 and 80 to one of degree 2. A material of a
  // higher degree than its target gives nothing.
  const struct {
    int material, degree, target, targetDegree, exp;
  } cases[] = {{kCoat, 0, kCoat, 0, 8},    {kCoat, 0, kCoat, 2, 80}, {kCoat, 1, kCoat, 3, 152},
               {kCoat, 6, kCoat, 9, 2880}, {kCoat, 3, kCoat, 1, 0},  {kBetter, 1, kLegend, 3, 30},
               {kDust, 0, kLegend, 3, 500}};
  for (const auto& row : cases) {
    // Dust isn't gear and has no degree, so it can't go through piece.
    QZItem* material = row.material == kDust ? createItemByID(kDust) : piece(row.material, row.degree);
    EXPECT_EQ(getContributeExpAsMatrial(material, piece(row.target, row.targetDegree)), row.exp)
        << row.material << " of degree " << row.degree;
  }
  EXPECT_FALSE(isAbleSwallowed(createItemByID(kDust), piece(kCoat, 0)));
  EXPECT_TRUE(isAbleSwallowed(createItemByID(kDust), piece(kLegend, 0)));
}

TEST_F(SwallowingTest, TheBetterPieceStaysAndSetsThePrice) {
  const Ref<Gear> coat = piece(kCoat, 0, 3), trained = piece(kCoat, 2);
  bag().setSpirit(700);
  const Swallowing meal = QZRaiseDegreeManager::testSwallow(coat, {trained});
  // The trained coat has the higher degree, so the two change places although the other one was
  // chosen as target. That one has levels, which sets the enhanced flag.
  EXPECT_EQ(meal.target, trained);
  EXPECT_TRUE(meal.swapped && meal.enhanced);
  // Leaves 80 missing to the next degree, exactly what a coat of degree 0 gives to one of degree
  // 2.
  trained->increaseDegreeExp(getBaseDegreeExp(trained) - 80);
  EXPECT_EQ(QZRaiseDegreeManager::swallow(meal), "");
  EXPECT_EQ(degreeOf(*trained), 3);
  EXPECT_FALSE(bag().containsItem(coat));
  // The 700 spirit is the price for the piece that stays, not for the one chosen at first.
  EXPECT_EQ(bag().getSpirit(), 0);
}

TEST_F(SwallowingTest, RefusedMaterialsStay) {
  // The Refs let the checks at the end use these pieces whatever happened to them.
  const Ref<Gear> coat = piece(kCoat, 0), other = piece(kCoat, 0), better = piece(kBetter, 0), best = piece(kCoat, 10);
  bag().setSpirit(10'000);
  EXPECT_EQ(swallow(coat, {}), "请至少选择一个被吞噬的装备 ");
  EXPECT_EQ(swallow(nullptr, {other}), "请选择要进行吞噬的装备 ");
  EXPECT_EQ(swallow(best, {other}), "当前装备阶级已达到最顶级");
  EXPECT_EQ(swallow(coat, {coat}), "被吞噬的装备只能来自背包");
  EXPECT_EQ(swallow(coat, {better}), "低品质装备不可吞噬高品质装备");
  // The pieces are listed twice but can be taken from the bag once, so the whole meal is refused.
  EXPECT_NE(swallow(coat, {other, other}), "") << "it is there only once";
  // Too little for even the cheapest degree. A refused payment leaves both the spirit and the
  // materials.
  bag().setSpirit(499);
  EXPECT_EQ(swallow(coat, {other}), "所需要的货币不足");
  EXPECT_EQ(bag().getSpirit(), 499);
  EXPECT_TRUE(bag().containsItem(other) && bag().containsItem(better));
}

}  // namespace
