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
  QZSingleButton::Handler write = [this](Object* sender) {
    taps += std::to_string(dynamic_cast<Node*>(sender)->getTag());
  };
  std::string taps;
};

TEST_F(SingleButtonTest, ItsTitleDarkensAlong) {
  QZSprite* title = ui::picture("btn_text_confirm.png");
  title->addChild(text("3", {12}));
  QZSingleButton* button =
      add(QZSingleButton::createWithDarkenSelectedEffect(3, patch("btn_common_green_m.png", {120, 40}), title, write));
  button->setLabelOffset({0, 3});
  press({150, 100});
  frame();
  const Node* pressed = button->getSelectedImage();
  EXPECT_TRUE(pressed->isVisible());
  EXPECT_EQ(pressed->getContentSize(), (Size{120, 40}));
  const Node* copy = pressed->getChildByTag(QZSingleButton::kTitleTag);
  EXPECT_EQ(copy->getPosition(), (Point{60, 23}));
  EXPECT_EQ(copy->getDisplayedColor(), QZSingleButton::kPressed);
  EXPECT_EQ(copy->getChildren().size(), 1u);
  button->setTag(5);
  release({150, 100});
  EXPECT_EQ(taps, "5");

  button->setLabel(ui::picture("btn_text_cancel.png"));
  for (const Node* image : {button->getNormalImage(), button->getSelectedImage()}) {
    EXPECT_EQ(image->getChildren().size(), 1u);
    EXPECT_EQ(image->getChildren()[0]->getPosition(), (Point{60, 20}));
  }
}

TEST_F(SingleButtonTest, ALargerPressedPictureStaysInTheMiddle) {
  QZSingleButton* button =
      add(QZSingleButton::createWithScalingSelectedEffect(0, ui::picture("btn_red_bg.png"), nullptr, write, 1.5f));
  const Rect normal = button->getNormalImage()->getBoundingBox(),
             pressed = button->getSelectedImage()->getBoundingBox();
  EXPECT_NEAR(pressed.center().x, normal.center().x, 1e-3f);
  EXPECT_NEAR(pressed.size.height, 1.5f * normal.size.height, 1e-3f);
  EXPECT_EQ(button->buttonBox().center(), (Point{100, 100}));
  EXPECT_FALSE(QZSingleButton::createWithDarkenSelectedEffect(0, Node::create(), nullptr));
}

TEST_F(SingleButtonTest, PlacedByItsCornerAScaledOneStaysThere) {
  QZSingleButton* button = ui::button(1, "btn_common_green_m.png", "btn_text_confirm.png", write);
  lay(*scene, {{button, at(100, 100).by(kBottomLeft)}});
  button->setScale(.5f);
  EXPECT_EQ(middleOf(button->getCore()), (Point{100, 100}));
}

TEST_F(SingleButtonTest, GreyIsALookDisabledIsAState) {
  QZSingleButton* button = add(ui::button(1, "btn_common_green_m.png", "btn_text_confirm.png", write));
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

  button->disableForSeconds(0);
  EXPECT_TRUE(button->isEnabled());
  button->disableForSeconds(2);
  tap({100, 100});
  EXPECT_EQ(taps, "1");
  EXPECT_FALSE(isGrey());
  button->useDesaturationDisableEffect(true);
  EXPECT_TRUE(isGrey());
  play(2.1f);
  EXPECT_FALSE(isGrey());
  tap({100, 100});
  EXPECT_EQ(taps, "11");
}

TEST_F(SingleButtonTest, TheRoundCloseButtonIsEasilyHit) {
  QZSingleButton* button = add(closeButton(2, write));
  EXPECT_EQ(button->buttonBox(), Rect(80, 80, 40, 40));
  for (const Node* image : {button->getNormalImage(), button->getSelectedImage()})
    EXPECT_EQ(image->toWorld({10, 10}), (Point{100, 100})) << "the picture's own middle";
  tap({83, 117});
  EXPECT_EQ(taps, "2");
}

}  // namespace
