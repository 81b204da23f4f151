// PICTURES=/tmp ./test HandbookWindow  saves pictures.
#include "Classes/boards/item_window/item_info_layer.h"
#include "tests/boards/stage.h"

namespace {

struct HandbookWindowTest : BoardsTest {
  /// Returns the width of the handbook's page about a piece of gear.
  float width(int entry) {
    QZItemInfoLayer* page = CreateItemInfoLayer({40, 160}, createItemByID(entry));
    page->renderBlocks();
    scene->addChild(page);
    play(1);
    const float width = page->viewSize().width;
    page->removeFromParent();
    return width;
  }
};

TEST_F(HandbookWindowTest, PreviewIsShownForWearableGear) {
  constexpr int kOwnStaff = 911005, kAnothersStaff = 911021;
  EXPECT_EQ(width(kOwnStaff), width(kAnothersStaff) + 128);
}

}  // namespace
