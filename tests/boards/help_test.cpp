/*
 * Tests how help pages are opened, turned and closed above a scene or a board. open() fetches the
 * pages from the bag manager by tag and adds the help to a parent, then choose() taps its buttons.
 * The end of the help is told in two ways: a parent that is a QZHelpLayerDelegate is enabled
 * again, while above the plain scene an event is sent, which the observer counts.
 */
#include "Classes/boards/help/help_layer.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/ui/layout/layout.h"
#include "tests/ui/stage.h"

namespace {

/// A board below its help.
struct Alchemy : Node, QZHelpLayerDelegate {
  void showHelpLayer() override {}
  void setEnable(bool on) override { enabled = on; }
  bool enabled = false;
};

struct HelpTest : UiTest {
  HelpTest() {
    observe(observer, QZ_EVENT_GAME_HELP_DID_SHOWED, [this](Object*) { ++closed; });
  }
  // The pages come from the shared bag manager, so it is cleared for the next test.
  ~HelpTest() override { purgeBag(); }
  QZHelpLayer* open(int tag, Node* over) {
    QZHelpLayer* help = QZHelpLayer::create();
    help->setDataSource(QZBagManager::sharedManager()->requireHelpDataSource(tag));
    over->addChild(help);
    play(.1f);
    return help;
  }
  void choose(QZHelpLayer* help, int tag) {
    tap(buttonIn(help, tag));
    play(1);
  }
  /// Returns which arrows are visible.
  static std::string arrows(const QZHelpLayer* help) {
    std::string shown;
    for (const auto& [tag, sign] : {std::pair{QZHelpLayer::TAG_PREVIOUS, '<'}, {QZHelpLayer::TAG_NEXT, '>'}})
      if (const Node* arrow = help->getChildByTag(tag); arrow && arrow->isVisible()) shown += sign;
    return shown;
  }

  Ref<Node> observer{Node::create()};
  int closed = 0;
};

TEST_F(HelpTest, PagesCanBeTurned) {
  int below = 0;
  // This button lies under the help, at the point that is tapped. It must stay untouched while the
  // help is open and work again once it is closed.
  auto* button = ui::button(0, "btn_common_green_m.png", "btn_text_confirm.png", [&](Object*) { ++below; });
  ui::lay(*scene, {{button, ui::at(ui::kCentre)}});
  QZHelpLayer* help = open(1, scene);
  EXPECT_EQ(arrows(help), ">");
  tap({240, 160});
  EXPECT_EQ(below, 0);
  help->setDataSource(QZBagManager::sharedManager()->requireHelpDataSource(4));
  EXPECT_EQ(arrows(help), ">") << "it goes on explaining the same";
  choose(help, QZHelpLayer::TAG_NEXT);
  EXPECT_EQ(arrows(help), "<");
  choose(help, QZHelpLayer::TAG_PREVIOUS);
  EXPECT_EQ(arrows(help), ">");
  choose(help, QZHelpLayer::TAG_CLOSE);
  tap({240, 160});
  EXPECT_EQ(below, 1);
  EXPECT_EQ(closed, 1);
}

TEST_F(HelpTest, BoardContinuesAfterItsHelp) {
  const Ref<Alchemy> board = make<Alchemy>();
  scene->addChild(board);
  QZHelpLayer* help = open(4, board);
  EXPECT_EQ(arrows(help), "") << "there is one page";
  choose(help, QZHelpLayer::TAG_CLOSE);
  EXPECT_TRUE(board->enabled);
  EXPECT_EQ(closed, 0);
}

TEST_F(HelpTest, UnknownPagesAreIgnored) {
  const Ref<QZHelpTableDataSource> pages = QZBagManager::sharedManager()->requireHelpDataSource(2);
  std::string ids;
  // The indices -1 and 2 lie just outside the two pages and give 0; the pages themselves have the
  // ids 3 and 4.
  for (int i = -1; i <= 2; ++i) ids += std::to_string(pages->getHelpCellIdByIdx(i)) + ' ';
  EXPECT_EQ(ids, "0 3 4 0 ");
}

}  // namespace
