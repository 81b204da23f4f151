/*
 * Presses, greys out, disables, scales and places buttons, and checks their colours, their
 * positions and the taps that they report. `add` puts a button into the scene and runs a frame
 * before it is touched, and `write` collects the tags of the buttons that were tapped. Several
 * checks are made between `press` and `release`, because the pressed look exists only then.
 */
#include "Classes/ui/buttons/single_button.h"

#include "Classes/ui/layout/layout.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

struct SingleButtonTest : UiTest {
  QZSingleButton* add(QZSingleButton* button, Point place = {100, 100}) {
    lay(*scene, {{button, at(place.x, place.y)}});
    frame();
    return button;
  }
  // The tag is read at the moment of the tap, so a tag changed during the touch is the one
  // recorded.
  QZSingleButton::Handler write = [this](Object* sender) {
    taps += std::to_string(dynamic_cast<Node*>(sender)->getTag());
  };
  std::string taps;
};

TEST_F(SingleButtonTest, EverythingOnAPressedButtonIsDarker) {
  Node* card = Node::create();  // has several parts, some of which don't inherit the colour
  Label *name = text("金箍棒", {12}), *badge = text("3", {12, kWhite});
  card->setContentSize({120, 40});
  // The badge hangs on the name, which hangs on the card, so the darkening has to reach two levels
  // down.
  lay(*name, {{badge, at(kRight)}});
  lay(*card, {{patch("btn_common_green_m.png", {120, 40}), at(kCentre)}, {name, at(kCentre)}});
  QZSingleButton* button =
      add(QZSingleButton::createWithDarkenSelectedEffect(3, card, ui::picture("btn_text_confirm.png"), write));
  // The title is centred on the card at (60, 20), and the offset lifts it to (60, 23).
  button->setLabelOffset({0, 3});
  EXPECT_EQ(button->getTitle()->getPosition(), (Point{60, 23}));
  press({150, 100});
  // A text that changes during the touch must be dark as well, and still get its own colour back
  // on release.
  badge->setString("2");  // changed while the button is pressed
  frame();
  EXPECT_EQ(button->getTitle()->getDisplayedColor(), QZSingleButton::kPressed);
  EXPECT_EQ(badge->getDisplayedColor(), QZSingleButton::kPressed);
  EXPECT_NE(name->getDisplayedColor(), kBrown);
  button->setTag(5);
  release({150, 100});
  EXPECT_EQ(taps, "5");
  EXPECT_EQ(badge->getDisplayedColor(), kWhite);
  EXPECT_EQ(name->getDisplayedColor(), kBrown);

  button->setLabel(ui::picture("btn_text_cancel.png"));
  // A new title starts without the offset of the former one.
  EXPECT_EQ(button->getTitle()->getPosition(), (Point{60, 20}));
  // The three are the background, the name and the new title.
  EXPECT_EQ(card->getChildren().size(), 3u) << "the former title has gone";
  // Without a picture there is no button, and the log names the tag so that the caller can be
  // found.
  EXPECT_FALSE(QZSingleButton::createWithDarkenSelectedEffect(7, nullptr, nullptr));
  EXPECT_NE(log.find("button 7"), log.npos);
}

TEST_F(SingleButtonTest, TheTitleIsInFrontOfBothPictures) {
  QZSingleButton* button = add(QZSingleButton::create(1, ui::picture("btn_common_green_m.png"),
                                                      ui::picture("btn_common_orange_m.png"), text("3", {12}), write));
  const Node* title = button->getTitle();
  press({100, 100});
  // The title moves to whichever picture is in view; on the hidden one it would vanish with it.
  EXPECT_EQ(title->getParent(), button->getSelectedImage());
  EXPECT_TRUE(title->isOnShow());
  release({100, 100});
  EXPECT_EQ(title->getParent(), button->getNormalImage());
}

TEST_F(SingleButtonTest, AButtonGrowsAroundItsCentre) {
  QZSingleButton* button =
      add(QZSingleButton::createWithScalingSelectedEffect(0, ui::picture("btn_red_bg.png"), nullptr, write, 1.5f));
  const Rect normal = button->getNormalImage()->getBoundingBox();
  press({100, 100});
  const Rect pressed = button->getNormalImage()->getBoundingBox();
  // Growing from a corner would shift the middle, so the centre is compared as well as the height.
  EXPECT_NEAR(pressed.center().x, normal.center().x, 1e-3f);
  EXPECT_NEAR(pressed.size.height, 1.5f * normal.size.height, 1e-3f);
  release({100, 100});
  EXPECT_EQ(button->getNormalImage()->getBoundingBox(), normal);
  EXPECT_EQ(button->buttonBox().center(), (Point{100, 100}));
}

/// A button is a layer as large as the window, but `lay` places its visible part.
TEST_F(SingleButtonTest, RowsPlaceTheVisiblePart) {
  QZSingleButton* button = ui::button(1, "btn_common_green_m.png", "btn_text_confirm.png", write);
  QZSingleButton* next = ui::button(2, "btn_common_green_m.png", "btn_text_confirm.png", write);
  Label* words = text("…", {12});
  lay(*scene, {{button, at(100, 100).by(kBottomLeft)}, {next, rightOf(button, 4)}, {words, rightOf(next, 4)}});
  // The row adds up from the left: the second button starts at 100 + width + 4, and the words
  // after another width and another 4.
  const Size size = button->getBtnContentSize();
  EXPECT_EQ(boxOf(*button), Rect({100, 100}, size));
  EXPECT_EQ(boxOf(*next), Rect({104 + size.width, 100}, size));
  EXPECT_EQ(boxOf(*words).minX(), 108 + 2 * size.width);

  lay(*scene, {{button, at(100, 100).by(kCentre)}});
  // The button is scaled after it was placed, and its visible part must keep its middle at (100,
  // 100).
  button->setScale(.5f);
  EXPECT_EQ(middleOf(button->getCore()), (Point{100, 100}));
  EXPECT_EQ(boxOf(*button).size, size * .5f);
}

TEST_F(SingleButtonTest, AGreyButtonStillWorksADisabledOneDoesnt) {
  QZSingleButton* button = add(ui::button(1, "btn_common_green_m.png", "btn_text_confirm.png", write));
  // Each query also checks that the title on the picture has the same shader, so the two can't
  // differ in colour.
  const auto isGrey = [&] {
    const Node* image = button->getNormalImage();
    const Shader* shader = image->getShaderProgram();
    EXPECT_EQ(image->getChildren()[0]->getShaderProgram(), shader);
    return shader == Shader::find(QZShaderDesaturation);
  };
  button->setGray(true);
  EXPECT_TRUE(isGrey());
  tap({100, 100});
  EXPECT_EQ(taps, "1");
  button->setGray(false);

  // Zero seconds means no pause at all, rather than an endless one.
  button->disableForSeconds(0);
  EXPECT_TRUE(button->isEnabled());
  button->disableForSeconds(2);
  tap({100, 100});
  EXPECT_EQ(taps, "1");
  // A disabled button keeps its colours unless the grey effect is asked for. Asking for it during
  // the pause works at once.
  EXPECT_FALSE(isGrey());
  button->useDesaturationDisableEffect(true);
  EXPECT_TRUE(isGrey());
  // Just over the two seconds: the colours and the taps come back without another call.
  play(2.1f);
  EXPECT_FALSE(isGrey());
  tap({100, 100});
  EXPECT_EQ(taps, "11");
}

TEST_F(SingleButtonTest, TheRoundCloseButtonHasALargeTouchArea) {
  QZSingleButton* button = add(closeButton(2, write));
  // The touch area is 40 points wide around (100, 100), while the middle of the picture is only 10
  // points from its corner. The tap at (83, 117) is near a corner of that area and still counts.
  EXPECT_EQ(button->buttonBox(), Rect(80, 80, 40, 40));
  EXPECT_EQ(button->getNormalImage()->toWorld({10, 10}), (Point{100, 100})) << "the picture's own middle";
  tap({83, 117});
  EXPECT_EQ(taps, "2");
}

}  // namespace
