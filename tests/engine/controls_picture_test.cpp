/*
 * Draws buttons, toggles, sliders and edit boxes together in one frame, in their normal, pressed,
 * disabled and open states, and checks a few pixels and values. The helpers build each control
 * from plates generated in memory and add it to the scene at a given centre. Fingers are put down
 * and text is typed before frame(), and the fingers are never lifted, so the picture shows the
 * controls while they are held.
 */
#include <cmath>

#include "engine/controls/edit_box.h"
#include "engine/controls/menu.h"
#include "engine/controls/slider.h"
#include "engine/draw/nine_patch.h"
#include "engine/draw/sprite.h"
#include "engine/text/label.h"
#include "engine/touch/touch_dispatcher.h"
#include "tests/picture.h"

namespace engine {
namespace {

constexpr Color kGreen{90, 170, 60}, kDarkGreen{45, 85, 30}, kGray{128, 128, 128};
constexpr Color kGold{235, 160, 50}, kBrown{80, 37, 5}, kPaper{250, 235, 200};

struct ControlsPictureTest : PictureTest {
  /// A rectangle with round corners.
  static Sprite* plate(Size size, float radius, Color color) {
    // The image has two pixels per point, so size.width is also half of its width in pixels, and
    // subtracting it measures from the centre.
    Image image{static_cast<int>(size.width * 2), static_cast<int>(size.height * 2), {}};
    const Point half{size.width - radius * 2, size.height - radius * 2};  // in pixels, without the corners
    for (int y = 0; y < image.height; ++y)
      for (int x = 0; x < image.width; ++x) {
        const float right = std::abs(static_cast<float>(x) + .5f - size.width) - half.x;
        const float up = std::abs(static_cast<float>(y) + .5f - size.height) - half.y;
        // The distance to the round edge in pixels, negative inside. For an 84 × 26 plate with
        // radius 8, `half` is {68, 10}. The pixel at {167, 25} gets 15.5 - 16 = -.5 and is opaque;
        // the corner pixel at {167, 51} gets about 21.9 - 16 = 5.9 and is empty. In between, the
        // clamp below blends the edge over one pixel.
        const float away = std::hypot(std::max(right, 0.f), std::max(up, 0.f)) - radius * 2;
        // All four channels get the same value: white, already multiplied by its alpha, which
        // setColor can then tint.
        image.pixels.insert(image.pixels.end(), 4, static_cast<uint8_t>(std::clamp(.5f - away, 0.f, 1.f) * 255));
      }
    Sprite* sprite = Sprite::createWithTexture(Texture::create(image));
    sprite->setColor(color);
    return sprite;
  }
  static Sprite* button(const char* text, Color color) {
    // The local variable hides the function of the same name, so the call has to be qualified.
    Sprite* plate = ControlsPictureTest::plate({84, 26}, 8, color);
    Label* label = Label::create(text, "", 14);
    label->setPosition(42, 13);
    plate->addChild(label);
    return plate;
  }
  void menu(Point place, MenuItem* item) {
    Menu* menu = Menu::create({item});
    menu->setPosition(place);
    scene->addChild(menu);
  }
  Slider* slider(Point place, float value) {
    Slider* slider = Slider::create(plate({120, 8}, 4, kBrown), plate({120, 8}, 4, kGold), plate({18, 18}, 9, kPaper));
    slider->setPosition(place);
    slider->setValue(value);
    scene->addChild(slider);
    return slider;
  }
  EditBox* editBox(Point place, std::string_view text, Color color) {
    // The corners of 8 points are larger than the radius of 6, so only the flat middle of 4 × 4 is
    // stretched.
    auto* paper = NinePatch::createWithSpriteFrame(plate({20, 20}, 6, kWhite)->getSpriteFrame(), {8, 8, 4, 4});
    paper->setColor(kPaper);
    EditBox* box = EditBox::create({140, 26}, paper);
    box->setPosition(place);
    box->setFontSize(14);
    box->setFontColor(color);
    box->setString(text);
    scene->addChild(box);
    return box;
  }
  void press(int finger, Point place) { director().touches().began(finger, place); }
};

TEST_F(ControlsPictureTest, DrawsControlsInAllStates) {
  const auto push = [&](Point place) {
    auto* item = MenuItem::create(button("确定", kGreen), button("确定", kDarkGreen), {}, button("确定", kGray));
    menu(place, item);
    return item;
  };
  push({90, 280});
  push({240, 280});
  push({390, 280})->setEnabled(false);
  for (int i = 0; i < 2; ++i) {
    auto* toggle =
        ToggleItem::create({MenuItem::create(button("关闭音乐", kGreen)), MenuItem::create(button("打开音乐", kGold))});
    toggle->setSelectedIndex(i);
    menu({90 + 150.f * static_cast<float>(i), 230}, toggle);
  }
  menu({360, 230}, LabelItem::create(Label::create("[复仇]", "", 14)));
  menu({420, 230}, LabelItem::create(Label::create("[复仇]", "", 14)));

  slider({90, 170}, 0);
  slider({240, 170}, .4f);
  Slider* held = slider({390, 170}, 0);
  held->setMaximumAllowedValue(.75f);

  editBox({90, 110}, "请输入昵称", {155, 95, 50});
  EditBox* full = editBox({240, 110}, "一二三四五六七八九十百千", kBrown);
  EditBox* open = editBox({390, 110}, "一二三四五六七八九十", kBrown);

  // Each press needs a finger of its own, as all three controls are held at once.
  press(1, {240, 280});
  press(2, {420, 230});
  // The track goes from x 330 to 450, so this asks for about .98, and the allowed maximum cuts it
  // to .75.
  press(3, {448, 170});
  open->open();
  // With these the box holds twelve characters of size 14, about 168 points in a box of 140.
  keyboard().type("百千");
  frame();

  // Buttons are 84 wide, so these points lie 4 inside the left edge, clear of the centred text.
  EXPECT_EQ(pixel(52, 280), ColorA(kGreen));
  EXPECT_EQ(pixel(202, 280), ColorA(kDarkGreen));
  EXPECT_EQ(pixel(352, 280), ColorA(kGray));
  // The value .4 puts the thumb at 180 + .4 × 120 = 228, covering 219 to 237. The track shows at
  // 260, its filled part at 210.
  EXPECT_EQ(pixel(260, 170), ColorA(kBrown));
  EXPECT_EQ(pixel(210, 170), ColorA(kGold));
  EXPECT_EQ(held->getValue(), .75f);
  // Long texts are clipped: the margin stays empty, and the caret is at the end.
  EXPECT_GT(full->getString().size(), 12u);
  // The box ends at x 310, so this column lies 3 points inside its right edge.
  for (int y = 100; y < 120; ++y) EXPECT_EQ(pixel(307, y), ColorA(kPaper)) << y;
  EXPECT_EQ(pixel(454, 110), ColorA(kBrown));
}

}  // namespace
}  // namespace engine
