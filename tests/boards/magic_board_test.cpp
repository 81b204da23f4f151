// PICTURES=/tmp ./test MagicBoard  saves pictures.
#include "Classes/boards/magic_weapons/magic_board.h"

#include "Classes/account/hiring.h"
#include "Classes/boards/magic_weapons/magic_list_board.h"
#include "tests/boards/stage.h"

namespace {

// Reports a hired role throughout. The one object outlives the tests, so a test that sets hired
// also clears it.
struct Hirer : Hiring {
  bool getIsUsingHireRole() const override { return true; }
  HeroStats* getHiredHero() const override { return hired; }
  Ref<Hero> hired;
} hirer;

struct MagicBoardTest : BoardTest<QZMagicListBoardLayer> {
  // Rows are 100 points apart, so wear - Point{0, 100} is the same button in the second row.
  const Point wear{396, 266}, magnifier{325, 266};  // buttons in the first row
};

TEST_F(MagicBoardTest, HeroCanUseOneMagicWeapon) {
  QZItem *gourd = get(500002), *shield = get(500003);
  EXPECT_TRUE(bag().equipItem(gourd, false));
  open();  // the used one comes last
  tap(wear);
  play(.5f);
  EXPECT_EQ(bag().equipedItem(QZEquipItem::MAGIC_WEAPON), shield);
  EXPECT_EQ(gourd->getState(), QZItem::InBag);
  // The shield is now the used one and has moved to the second row, so this tap takes it off and
  // leaves the slot empty.
  tap(wear - Point{0, 100});
  play(.5f);
  EXPECT_FALSE(bag().equipedItem(QZEquipItem::MAGIC_WEAPON));
}

TEST_F(MagicBoardTest, WeaponOnCooldownCantBeChanged) {
  QZItem *gourd = get(500002), *shield = get(500003);
  bag().equipItem(gourd, false);
  gourd->setIsCoolingDown(true);
  open();
  // Discards what was said up to here, so that the loop reads just the answers to its own taps.
  told();
  // The first row would replace the gourd by the shield and the second would take the gourd off.
  // Both must be refused.
  for (const Point button : {wear, wear - Point{0, 100}}) {
    tap(button);
    play(3);  // until the message has disappeared
    EXPECT_EQ(told(), "法宝技能冷却中，不可出售或更换. ");
    EXPECT_EQ(bag().equipedItem(QZEquipItem::MAGIC_WEAPON), gourd);
  }
  EXPECT_EQ(shield->getState(), QZItem::InBag);
}

TEST_F(MagicBoardTest, WeaponOfAHiredHeroCantBeChanged) {
  // The earlier provider is kept and put back at the end, since other tests ask the same one.
  const auto before = Provider<Hiring>::exchange([]() -> Hiring* { return &hirer; });
  hirer.hired = Hero::create(2);
  hirer.hired->getRoleInfoDesc().setEquipedItem(static_cast<QZEquipItem*>(createItemByID(500003)));
  get(500002);
  open();
  EXPECT_EQ(read(*board).find(createItemByID(500002)->getName()), std::string::npos) << "that is the player's";
  // In the list's row these buttons exist and are hidden. In the window opened by the magnifier
  // they must not exist at all, so there the pointer itself is checked.
  for (const int change : {0, 1, 6})
    EXPECT_FALSE(buttonIn(find<QZMagicListCell>(*board), change)->isVisible()) << change;
  tap(magnifier);
  play(1);
  ASSERT_TRUE(opened<QZMagicBoardLayer>());
  for (const int change : {1, 2}) EXPECT_FALSE(buttonIn(opened<QZMagicBoardLayer>(), change)) << change;
  hirer.hired = nullptr;
  Provider<Hiring>::exchange(before);
}

}  // namespace
