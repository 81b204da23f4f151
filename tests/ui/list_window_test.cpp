/*
 * Tests a window built from a description of its columns, records and callbacks, and the record
 * list inside it. The description's functions work on the static ranks, and a change there reaches
 * the screen when update() asks for the records again. The other two tests use a RecordList
 * directly and hand it their records with show().
 */
#include "Classes/ui/windows/list_window.h"

#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/values/grade_colors.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

struct Rank {
  std::string name;
  int popularity;
};

/// A player's row in a ranking, with a button to praise the player.
struct RankCell : ColumnCell<Rank> {
  // The same number tags the button, arrives as element in tapped and finds the button in
  // buttonIn.
  enum { PRAISE = 2 };
  void build() override {
    ColumnCell::build();
    lay(*this, {{element(button(PRAISE, "btn_common_green_s_2.png", "btn_text_confirm.png", {})), at(kRight, -40)}});
  }
  // Indexes count from 0 and ranks from 1, hence the + 1. OneRowIsSelected recognises the chosen
  // row by kWhite, so the first four ranks need other colours.
  Color color() const override { return isChosen() ? kWhite : rankColor(getIndex() + 1); }
};

struct ListWindowTest : UiTest {
  // Static, because the functions of kRanks capture nothing. The values outlive a test, so a test
  // that uses them resets them first.
  static inline std::vector<Rank> ranks;
  static inline int asked = 0;
  static const ListWindow<RankCell> kRanks;
};

const ListWindow<RankCell> ListWindowTest::kRanks{
    .title = "title_popularity_rank.png",
    .columns = {{"昵称", 80, [](const Rank& rank) { return rank.name; }},
                {"人气", 230, [](const Rank& rank) { return std::to_string(rank.popularity); }}},
    .records = [] { return ranks; },
    .asks = [] { return ++asked, false; },
    .tapped =
        [](RecordWindow<RankCell>& window, RankCell& row, int element) {
          // Row i must show ranks[i], as the index goes straight into the vector. The update below
          // runs whichever element was touched.
          if (element == RankCell::PRAISE) ++ranks[static_cast<size_t>(row.getIndex())].popularity;
          window.update();
        },
    .none = "暂无排名",
    .footer = "每一小时更新排行榜",
    .sheet = "interface/layers/layer_friends/layer_friends.plist"};

TEST_F(ListWindowTest, ShowsTheColumnsOfItsDescription) {
  ranks.clear();
  asked = 0;
  auto* window = RecordWindow<RankCell>::create(kRanks);
  showOver(*scene, window);
  play(1);
  EXPECT_EQ(asked, 1);
  // Joins the visible labels depth first, with a space after each.
  const auto texts = [&] {
    std::string all;
    const std::function<void(const Node&)> read = [&](const Node& node) {
      if (auto* label = dynamic_cast<const Label*>(&node); label && label->isOnShow()) all += label->getString() + ' ';
      for (const auto& child : node.getChildren()) read(*child);
    };
    read(window->getList());
    return all;
  };
  EXPECT_EQ(texts(), "暂无排名 ");

  for (int i = 0; i < 100; ++i) ranks.push_back({"云" + std::to_string(i), 1000 - i});
  window->update();
  play(.1f);
  // Compares just the beginning, since how many of the 100 rows follow depends on the height of
  // the list.
  EXPECT_EQ(texts().find("云0 1000 云1 999 "), 0u) << texts();
  tap(buttonIn(window->getList().cellAt(1), RankCell::PRAISE));
  // Row 1 began with 1000 - 1 = 999, and one tap adds 1. It now ties with row 0 and the order
  // stays.
  EXPECT_EQ(ranks[1].popularity, 1000);
  EXPECT_EQ(texts().find("云0 1000 云1 1000 "), 0u) << texts();

  window->getList().showRow(50);
  window->update();
  play(.1f);
  EXPECT_TRUE(window->getList().cellAt(50)) << "the player's place stays";
  EXPECT_FALSE(window->getList().cellAt(0));
}

TEST_F(ListWindowTest, OneRowIsSelected) {
  auto* list = RecordList<RankCell>::create({300, 200});
  lay(*scene, {{list, at(50, 50)}});
  std::vector<Rank> some(4, {"清风", 1});
  list->show(some);
  play(.1f);
  const auto chosen = [&] {
    std::string rows;
    for (int i = 0; i < 4; ++i)
      if (list->cellAt(i)) rows += list->cellAt(i)->color() == kWhite ? 'x' : '-';
    return rows;
  };
  EXPECT_EQ(chosen(), "----");
  list->choose(1);
  list->choose(3);
  EXPECT_EQ(chosen(), "---x");
  // Row 3 was chosen and rows 0 and 1 remain, so the choice moves to row 1. Rows without a cell
  // add no character, hence two.
  some.resize(2);
  list->show(some);
  EXPECT_EQ(chosen(), "-x") << "the last one that is left";
}

TEST_F(ListWindowTest, TheLastRowLoadsMoreWithoutScrolling) {
  auto* list = RecordList<RankCell>::create({300, 100});
  lay(*scene, {{list, at(50, 50)}});
  std::vector<Rank> some(4, {"清风", 1});
  const auto more = [&] {
    some.resize(8, {"明月", 2});
    list->show(some);
  };
  list->setLastRow("查 看 更 多", more);
  list->show(some);
  // The four records are rows 0 to 3, so the extra row has index 4.
  list->showRow(4);
  play(.1f);
  EXPECT_TRUE(list->cellAt(3));
  // The list begins at y = 50, so this is 10 points above its lower edge, on the extra row.
  tap({200, 60});
  play(.1f);
  EXPECT_TRUE(list->cellAt(3) && list->cellAt(4));
  EXPECT_FALSE(list->cellAt(0));
}

}  // namespace
