/*
 * Checks by comparing screen pixels that a hero's figure changes with its gear and returns to its
 * bare look without it. The director is paused before the first picture, since seen() lets time
 * pass, and the destructor resumes it for later tests.
 */
#include "Classes/heroes/body/hero_figure.h"

#include "Classes/ui/layout/layout.h"
#include "tests/boards/stage.h"

namespace {

struct HeroFigureTest : BoardsTest {
  ~HeroFigureTest() override { director().resume(); }
  /// Returns what is visible.
  std::string seen() {
    play(.1f);
    std::string colours;
    // Takes the red part of every fourth pixel in both directions, 50 × 50 samples around the
    // figure.
    for (int y = 60; y < 260; y += 4)
      for (int x = 140; x < 340; x += 4) colours += std::to_string(pixel(x, y).r) + ' ';
    return colours;
  }
};

TEST_F(HeroFigureTest, FigureWearsItsGearAndPreviews) {
  const QZRoleInfoDesc& hero = shownHero().getRoleInfoDesc();
  const Ref<HeroFigure> figure = HeroFigure::create(hero);
  ASSERT_TRUE(figure);
  figure->setScale(1.8f);
  ui::lay(*scene, {{figure, ui::at(240, 100)}});
  play(.1f);
  director().pause();  // otherwise the breathing animation changes the picture
  const std::string naked = seen();
  for (const int piece : {511501, 511003}) {  // wings, a staff
    // The second argument previews a piece that isn't worn. Showing the hero without it drops the
    // preview.
    figure->show(hero, static_cast<QZEquipItem*>(get(piece)));
    EXPECT_NE(seen(), naked) << piece;
    figure->show(hero);
    EXPECT_EQ(seen(), naked) << piece;
  }
  player().getHero()->setLevel(50);
  // This time the staff is really worn, so the figure must show it without a preview.
  bag().equipItem(bag().anyItemByDataID(511003), false);
  figure->show(hero);
  EXPECT_NE(seen(), naked);
}

}  // namespace
