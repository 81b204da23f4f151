#include "Classes/ui/lists/title_list.h"

#include "tests/ui/stage.h"

namespace {

struct TitleListTest : UiTest {
  TitleListTest() {
    list->onChoice([this](int index) { shown = index; });
    scene->addChild(list);
  }
  Ref<TitleList> list = TitleList::create({115, 200});
  int shown = -2;
};

TEST_F(TitleListTest, TheSameTitleStaysSelectedAfterAChange) {
  list->show({});
  EXPECT_EQ(shown, -1);
  list->show({{7, "除妖"}, {8, "采药"}, {9, "护送", nullptr, true}});
  EXPECT_EQ(shown, 0) << "there is one now";
  play(.2f);
  tap({60, 105});
  EXPECT_EQ(shown, 2);
  list->show({{9, "护送"}, {7, "除妖"}});
  EXPECT_EQ(shown, 0);
  list->show({{5, "巡山"}, {7, "除妖"}});
  EXPECT_EQ(shown, 0) << "who has its place now";
}

}  // namespace
