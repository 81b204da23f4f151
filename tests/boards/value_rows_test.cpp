// Tables of attributes. PICTURES=/tmp ./test valuerows  saves pictures.
#include "Classes/boards/items/value_rows.h"

#include "tests/boards/stage.h"

namespace {

using namespace ui;

struct ValueRowsTest : BoardsTest {
  // This body runs before the base class's destructor, so the rows leave the scene while the rest
  // of the fixture still exists.
  ~ValueRowsTest() override { scene->removeAllChildren(); }
  static QZItem* piece(float hp, float str, float dodge) {
    QZItem* item = createItemByID(511101);
    // Zeroes come first, so that nothing the item brings along can add a row. Only the three given
    // values are left to show.
    for (const std::string_view key : getReadableAttributes()) item->setAttribute(key, 0);
    item->setAttribute(HP, hp), item->setAttribute(STR, str), item->setAttribute(DODGE, dodge);
    return item;
  }
  /// Returns the text row by row, without the arrows.
  static std::string read(const Node& table) {
    std::string all;
    for (const auto& row : table.getChildren()) {
      for (const auto& part : row->getChildren())
        if (const auto* label = dynamic_cast<const Label*>(part.get())) all += label->getString() + ' ';
      all += '\n';
    }
    return all;
  }
};

TEST_F(ValueRowsTest, ShowsComparesAndPredictsAttributes) {
  const QZItem *now = piece(200, 50, .05f), *then = piece(200, 64, .02f);
  ValueRows* all = ValueRows::create(
      now, {{.caption = "名称", .words = "藤甲", .color = Color{125, 160, 230}}, {HP}, {STR}, {DEF}, {DODGE}});
  EXPECT_EQ(read(*all), "名称 藤甲 \n生命 200 \n攻击 50.0 \n闪避 5.0% \n");
  // DEF is 0 in both pieces, so its row is left out although it was asked for. HP is 200 in both
  // and keeps its row: equal values aren't dropped. The suffix follows only the later value, and
  // the rows keep the order of the request.
  ValueRows* after = ValueRows::compare(now, then, {{STR, "力量"}, {DEF}, {HP, {}, " ( 最大 )"}, {DODGE}});
  EXPECT_EQ(read(*after), "力量 50.0 升级后  64.0 \n生命 200 升级后  200 ( 最大 ) \n闪避 5.0% 升级后  2.0% \n");
  // The values of the first argument stand first, so here 64 of `then` comes before 50 of `now`.
  ValueRows* others = ValueRows::beside(then, now);
  EXPECT_EQ(read(*others), "生命 200 200 \n攻击 64.0 50.0 \n闪避 2.0% 5.0% \n");

  // Pets have attributes, too, although they aren't items.
  const auto pet = [](std::string_view key) { return key == MAG_DEF ? .3f : 12; };
  // The lambda returns .3 or 12, never 0, so each readable attribute gets a row. Two columns of 90
  // make the width of 180 expected below.
  ValueRows* pets = ValueRows::create(pet, {}, {.row = {90, 20}, .columns = 2});
  EXPECT_EQ(pets->getRowCount(), static_cast<int>(getReadableAttributes().size()));
  EXPECT_EQ(pets->getContentSize().width, 180);

  Node* paper = patch("frm_board_bg_sec.png", {480, 320}, {16, 16});
  lay(*scene, {{paper, at(kCentre)},
               {all, at(kTopLeft, 20, -20).by(kTopLeft)},
               {after, at(kTopRight, -20, -20).by(kTopRight)},
               {others, at(kBottomRight, -20, 80).by(kBottomRight)},
               {pets, at(kBottomLeft, 20, 60).by(kBottomLeft)}});
  frame();
}

}  // namespace
