// Texts and buttons on the boards of a guild don't overlap, neither on a narrow screen nor on a wide one.
#include "Classes/lib/sheets.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/board_frame_layer.h"
#include "engine/lists/scroll_view.h"
#include "tests/guild/guild.h"

namespace {

/// The visible area of a text or button.
struct Spot {
  std::string what;
  Rect place;
};

/// Returns the visible area of a node without its margin, since lines of text may touch each other.
Rect coreOf(const Node& node, const Rect& window) {
  // Trimmed above and below, while the sides lose 1 each. A text of 100 x 20 counts as 98 x 14, so
  // two lines may overlap by up to 6 in height before they clash. A text lower than 6 gets the
  // height 0 and can't clash at all.
  constexpr float kRim = 3;
  const Rect place = node.getWorldTransform()(Rect({}, node.getContentSize())).intersection(window);
  return {place.origin + Point{1, kRim},
          {std::max(place.size.width - 2, 0.f), std::max(place.size.height - 2 * kRim, 0.f)}};
}

/// Collects the texts and buttons in a node. Texts on a button are part of it.
void collect(const Node& node, Rect window, std::vector<Spot>& spots) {
  // A hidden node hides its children too, so the whole branch is skipped.
  if (!node.isVisible()) return;
  // The window is passed by value: the narrower one holds for this view's children, while its
  // siblings keep the old one.
  if (const auto* view = dynamic_cast<const ScrollView*>(&node); view && view->isClippingToBounds())
    window = window.intersection(view->getWorldTransform()(Rect({}, view->getViewSize())));
  // Returning here leaves out the button's children, so its caption can't clash with the button
  // itself.
  if (const auto* button = dynamic_cast<const QZSingleButton*>(&node))
    return spots.push_back({"button " + std::to_string(button->getTag()), coreOf(*button->getCore(), window)});
  if (const auto* label = dynamic_cast<const Label*>(&node); label && !label->getString().empty())
    spots.push_back({label->getString(), coreOf(*label, window)});
  for (const auto& child : node.getChildren()) collect(*child, window, spots);
}

// Gives access to a protected method. A pointer to an inherited member, named through the derived
// class, has the base class's type, so it can be applied to any board and no Tabs object is
// needed.
struct Tabs : QZBoardFrameLayer {
  static int countOf(const QZBoardFrameLayer& board) {
    return static_cast<int>((board.*&Tabs::getTabNavigation)().getTabCounts());
  }
};

struct GuildBoardsTest : GuildAtPlay {
  GuildBoardsTest()
      : GuildAtPlay(R"({"contribution": 12345, "prosperity": 1234567, "stock": {"502000": 9, "503066": 25},
                        "joined": [900001, 900003, 900006],
                        "levels": {"601000": 5, "601001": 1, "601002": 3, "601003": 3, "601004": 3, "601005": 1,
                                   "601006": 3}})") {
    for (const char* sheet : {"interface/components/components.plist", "interface/window_com/window_com.plist",
                              "interface/ui_texts/ui_texts.plist"})
      qz_preload_plist_img_res(sheet, true);
  }

  // Returns a line for each pair that overlaps, or an empty string if the board is in order.
  static std::string clashesOn(const Node& board) {
    std::vector<Spot> spots;
    // Starting from the screen's area cuts off whatever lies outside. Such a spot keeps no area
    // and can't clash, but is still counted.
    collect(board, Rect({}, director().getWinSize()), spots);
    std::string clashes;
    for (size_t i = 0; i < spots.size(); ++i)
      for (size_t j = i + 1; j < spots.size(); ++j) {
        const Rect both = spots[i].place.intersection(spots[j].place);
        // Both sides must be positive, so spots that merely share an edge pass.
        if (both.size.width > 0 && both.size.height > 0) clashes += spots[i].what + " / " + spots[j].what + "\n";
      }
    // A board that failed to fill would have no clashes either. With fewer than 5 spots the result
    // is not empty, and the test fails.
    return clashes + (spots.size() < 5 ? "it is empty" : "");
  }
};

TEST_F(GuildBoardsTest, TextsAndButtonsDoNotOverlap) {
  std::vector<BOARD_ENUM> boards{BOARD_GUILD};
  for (const GuildBuildingKind& kind : guildBuildingKinds()) {
    // The building's data is loaded before its board is created below.
    guilds().requestGuildBuildingInfo(kind.id), runFrames(3);
    boards.push_back(kind.board);
  }
  for (const float width : {480.f, 568.f}) {
    director().setFrameSize({width, 320});
    // The height stays 320 and the width follows the frame: 480 for the narrow screen, 568 for the
    // wide one.
    director().setDesignSize({480, 320}, Director::Keep::height);
    for (const BOARD_ENUM kind : boards) {
      // This reference keeps the board alive after removeFromParent() has taken it off the stage.
      const Ref<Node> node(Board::create(kind));
      auto* board = dynamic_cast<QZBoardFrameLayer*>(node.get());
      ASSERT_TRUE(board) << kind;
      FakeStage::running()->addChild(board);
      // What the opening sets in motion gets time to settle before places are measured. A change
      // of page gets 10 frames below.
      runFrames(30);
      for (int tab = 0; tab < Tabs::countOf(*board); ++tab) {
        board->setCurrentTab(tab);
        runFrames(10);
        EXPECT_EQ(clashesOn(*board), "") << "board " << kind << ", page " << tab << ", " << width;
      }
      board->removeFromParent();
    }
  }
}

}  // namespace
