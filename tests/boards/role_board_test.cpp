// PICTURES=/tmp ./test RoleBoard  saves pictures.
#include "Classes/account/hiring.h"
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/item_window/suit_info_layer.h"
#include "Classes/boards/role/extract_window.h"
#include "Classes/boards/role/role_info_board_layer.h"
#include "Classes/items/craft/karma_manager.h"
#include "tests/boards/stage.h"

namespace {

// Tests the board of the hero: the figure and its power, the cards that turn, suits, the window
// for extracting karma, and the view of a hired hero. Most tests give gear to the hero, tap fixed
// points of the board and look at the window or the message that follows. The board is kept
// between openings, so several tests remove and reopen it to check that nothing old stays visible.
struct RoleBoardTest : BoardTest<QZRoleInfoBoardLayer> {
  RoleBoardTest() {
    hero().setLevel(40);
    player().markGuideSequenceComplete(900036);  // unlocks karma
    hero().getRoleInfoDesc().setRoleName("小石头");
  }
  static Hero& hero() { return *player().getHero(); }
  static void wear(int id) { EXPECT_TRUE(bag().equipItem(get(id), false)) << id; }
  /// Opens the board. Later calls open the same one again, since the town keeps it.
  void open() {
    if (!board) return BoardTest::open();
    scene->addChild(board);
    play(1);
  }
  const Point weapon{60, 103}, cardsTurn{43, 161}, magnifier{226, 263};
};

TEST_F(RoleBoardTest, FigureAndPowerAreUpdatedWithTheGear) {
  get(511003);
  const auto seen = [&](bool takesStaff) {
    // The same seed for each opening gives random effects the same course, without which the
    // colours couldn't be compared.
    srand48(1);
    open();
    // The staff is put on while the board is open, so the board has to follow the change by
    // itself.
    if (takesStaff) bag().equipItem(bag().anyItemByDataID(511003), false);
    play(1);
    std::string colours, words = read(*board);
    for (int y = 180; y < 250; y += 3)
      for (int x = 100; x < 175; x += 3) colours += std::to_string(pixel(x, y).r) + ' ';
    board->removeFromParent();
    // The two characters take 6 bytes in UTF-8, so 9 bytes of what follows are compared. If the
    // words were missing, substr would throw.
    return std::pair(colours, words.substr(words.find("战力"), 15));
  };
  const auto before = seen(false);
  // Two openings without a change must look the same; otherwise the differences below would prove
  // nothing.
  EXPECT_EQ(seen(false), before);
  const auto after = seen(true);
  EXPECT_NE(after.first, before.first);
  EXPECT_NE(after.second, before.second);
}

TEST_F(RoleBoardTest, SuitsAreExplained) {
  open();
  tap(magnifier);
  EXPECT_EQ(told(), "当前没有任何套装效果!  ");
  play(3);
  for (const int piece : {511003, 511103, 511203}) wear(piece);
  tap(magnifier);
  play(.5f);
  EXPECT_TRUE(opened<QZSuitInfoLayer>());
}

TEST_F(RoleBoardTest, CardsAreResetWhenTheBoardOpensAgain) {
  wear(511001);
  open();
  tap(cardsTurn);
  tap(cardsTurn);  // no effect while they turn
  play(.1f);
  // Removed a tenth of a second after the tap, while the cards are still turning. The weapon can
  // be tapped after reopening only if they are back on their front.
  board->removeFromParent();  // the town keeps the closed board
  open();
  tap(weapon);
  play(.5f);
  ASSERT_TRUE(opened<QZItemInfoLayer>());
  EXPECT_TRUE(buttonIn(opened<QZItemInfoLayer>(), 11)) << "another in its place";
}

TEST_F(RoleBoardTest, UnneededKarmaPiecesAreKept) {
  constexpr int kPiece = 512101, kOther = 512102;
  const Ref<QZItem> piece = get(kPiece);
  piece->setGrade(6);
  for (int i = 0; i < 5; ++i) get(kOther);
  const int offered = QZKarmaManager::calculateOfferedExpForExtract(piece, bag().anyItemByDataID(kOther));
  // Leaves the piece short of the next grade by exactly what two of the others offer, so three of
  // the five ticked ones are superfluous.
  piece->setAttribute(GRADE_EXP, static_cast<float>(QZKarmaManager::calculateNextGradeExp(piece) - 2 * offered));
  bag().setSpirit(10'000);
  auto* window = QZEquipExtractWindow::create(piece);
  scene->addChild(window);
  play(1);
  constexpr Point kTickSeveral{255, 52}, kTickAll{350, 52}, kExtract{125, 52};
  for (const Point button : {kTickSeveral, kTickAll, kExtract}) tap(button), play(.3f);
  play(1);
  EXPECT_EQ(piece->getGrade(), 7);
  EXPECT_NE(read(*window).find("已达到品质上限"), std::string::npos);
  // Each piece used costs 1,000: 10,000 less two of them.
  EXPECT_EQ(bag().getSpirit(), 8'000) << "two of five were enough";
}

TEST_F(RoleBoardTest, KarmaCanBeSelectedPageByPage) {
  constexpr int kPiece = 512101, kOther = 512102;
  const Ref<QZItem> piece = get(kPiece);
  piece->setGrade(6);  // a piece of this grade accepts all the others
  for (int i = 0; i < 18; ++i) get(kOther);
  auto* window = QZEquipExtractWindow::create(piece);
  scene->addChild(window);
  play(1);
  constexpr Point kTickSeveral{255, 52}, kTickAll{350, 52};
  // read() puts a space after each text, so the space in the pattern makes sure that the number
  // ends there.
  const auto costs = [&](const char* spirit) { return read(*window).find(spirit) != std::string::npos; };
  tap(kTickSeveral), play(.3f), tap(kTickAll), play(.3f);
  // A page holds 16 of the 18 pieces, at 1,000 each. The second page adds the other two, and the
  // second tap on it takes away those two alone.
  EXPECT_TRUE(costs("16000 "));
  find<QZItemTable>(*window)->pageDown(.1f);
  play(1);
  tap(kTickAll), play(.3f);
  EXPECT_TRUE(costs("18000 "));
  tap(kTickAll), play(.3f);
  EXPECT_TRUE(costs("16000 ")) << "those of the first page are still ticked";
}

/// Another hero fights in place of the player's.
struct Hirer : Hiring {
  // The reference decides both answers: a hero is hired exactly as long as it isn't null.
  bool getIsUsingHireRole() const override { return hired; }
  HeroStats* getHiredHero() const override { return hired; }
  Ref<Hero> hired;
} hirer;

TEST_F(RoleBoardTest, HiredHeroCantBeChanged) {
  const auto before = Provider<Hiring>::exchange([]() -> Hiring* { return &hirer; });
  hirer.hired = Hero::create(2);
  // The hired hero wears one piece of the suit while the player's hero wears all three, so a
  // mix-up of the two shows in the texts and in the count.
  hirer.hired->getRoleInfoDesc().setEquipedItem(static_cast<QZEquipItem*>(createItemByID(511103)));
  for (const int piece : {511003, 511103, 511203}) wear(piece);
  open();
  // The hired hero has no weapon, but the empty place must not offer the player's staff.
  tap(weapon);
  EXPECT_EQ(told(), "雇佣角色无法更换装备 ");
  play(3);
  tap(weapon + Point{76, 0});
  play(.5f);
  ASSERT_TRUE(opened<QZItemInfoLayer>());
  for (const int button : {7, 8, 11}) EXPECT_FALSE(buttonIn(opened<QZItemInfoLayer>(), button)) << button;
  EXPECT_NE(read(*opened<QZItemInfoLayer>()).find("未激活"), std::string::npos)
      << "the hired hero doesn't wear the player's suit";
  // Computing the attributes anew must not bring in gear of the player's hero, so the count stays
  // at one.
  hirer.hired->refreshWornAttributes();
  ASSERT_EQ(hirer.hired->getRoleInfoDesc().getEquipedItems().size(), 1u)
      << "the hired hero doesn't carry the player's staff";
  // The global object would otherwise hold the hero beyond this test; the former provider is put
  // back right after.
  hirer.hired = nullptr;
  Provider<Hiring>::exchange(before);
}

}  // namespace
