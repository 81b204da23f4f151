// Recipes and their filters. PICTURES=/tmp ./test recipe  saves pictures.
#include "Classes/boards/slots/recipe_gallery.h"

#include "Classes/lib/sheets.h"
#include "Classes/ui/layout/layout.h"
#include "tests/boards/stage.h"

namespace {

// Checks which recipe the gallery reports as it glides, stops and is tapped, and how a column of
// filters replaces its content. Every callback appends a word to one string, so a single
// comparison covers both what was reported and in which order. The constructor shows three
// recipes, and each test starts from there.
struct RecipeGalleryTest : BoardsTest {
  RecipeGalleryTest() {
    qz_preload_plist_img_res("interface/layers/layer_alchemy_board/layer_alchemy_board.plist", true);
    gallery->onChoice([this](int recipe) { heard += std::to_string(recipe) + ' '; });
    gallery->onGlide([this](bool glides) { heard += glides ? "glides " : "rests "; });
    gallery->onTap([this](QZItemBallCell* ball) { heard += ball->getData()->getName() + ' '; });
    ui::lay(*scene, {{gallery, ui::at(202, 186)}, {filters, ui::at(40, 40)}});
    show({511003, 511103, 511203});
  }
  void show(const std::vector<int>& ids) {
    std::vector<Ref<QZItem>> outputs;
    for (const int id : ids) outputs.emplace_back(createItemByID(id));
    gallery->show(outputs);
    play(1);
  }
  // Hands out the record and empties it, so each call returns what came since the last one.
  std::string said() { return std::exchange(heard, {}); }

  // Declared before the gallery and the filters, whose callbacks write to it, so it is built
  // before them and destroyed after them.
  std::string heard;
  Ref<RecipeGallery> gallery{RecipeGallery::create({180, 92})};
  Ref<FilterColumn> filters{FilterColumn::create({"全 部", "优 秀", "精 良"}, [this](int filter) {
    heard += "filter " + std::to_string(filter) + ' ';
    show({511102});
  })};
};

TEST_F(RecipeGalleryTest, SelectsTheCentredRecipe) {
  EXPECT_EQ(gallery->getChosen(), 0);
  EXPECT_EQ(said(), "glides 0 rests ");
  const Point middle{292, 235}, next{394, 240}, before{190, 240};
  tap(next);
  play(1);
  EXPECT_EQ(said(), "1 glides rests ");
  // A tap on the centred recipe moves nothing: it reports the ball under the finger, here that of
  // recipe 1, 511103.
  tap(middle);
  EXPECT_EQ(said(), "锁子甲 ");
  tap(next), play(1), tap(next), play(1);
  EXPECT_EQ(gallery->getChosen(), 2) << "the blank end never comes there";
  press(middle);
  // Drags 290 to the right in steps of 10 with time in between, so the gallery sees a moving
  // finger and not a jump.
  for (int i = 0; i < 30; ++i) move(middle + Point{10.f * static_cast<float>(i), 0}), play(.04f);
  release(middle + Point{290, 0});
  play(3);
  EXPECT_EQ(gallery->getChosen(), 0) << "thrown past the first one";
  said();
  // Recipe 0 has no neighbour before it, so the tap there is silent.
  tap(before);
  play(1);
  EXPECT_EQ(said(), "");
}

TEST_F(RecipeGalleryTest, FiltersChangeTheRecipes) {
  said();
  tap({77, 233});
  play(1);
  EXPECT_EQ(filters->getChosen(), 1);
  // The filter reports first; its callback then shows one recipe, which the gallery centres as
  // number 0.
  EXPECT_EQ(said(), "filter 1 glides 0 rests ");
  show({});
  EXPECT_TRUE(said().ends_with("-1 "));
  EXPECT_EQ(gallery->getChosen(), -1);
}

}  // namespace
