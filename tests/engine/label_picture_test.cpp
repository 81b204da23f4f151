/*
 * Draws labels and reads the pixels back, to check outlines, shadows and the glyph atlas that the
 * labels share. Most tests put a red symbol in the middle of the stage and then disturb the atlas
 * with a crowd of other characters placed far outside the picture. getAge() tells whether the
 * atlas was rebuilt in between. The last test swaps the device for one that counts uploads, so it
 * looks at the cost and not at pixels.
 */
#include "engine/text/glyph_atlas.h"
#include "engine/text/label.h"
#include "engine/text/utf8.h"
#include "tests/picture.h"

namespace engine {
namespace {

const ColorA kRed{255, 0, 0}, kBlue{0, 0, 255}, kGreen{0, 255, 0}, kDark{0, 0, 0};

struct LabelPictureTest : PictureTest {
  /// Returns a text that shows a solid red square in the middle of the stage, about 43 points wide.
  static Label* square() {
    Label* label = Label::create("■", "Helvetica", 100);
    label->setPosition(240, 160);
    label->setColor({255, 0, 0});
    return label;
  }
  /// Returns the different colours from the middle to the right edge, in order. Blended pixels are left out.
  std::vector<ColorA> coloursToTheRight() const {
    std::vector<ColorA> met;
    for (int x = 240; x < 480; ++x) {
      const ColorA here = pixel(x, 160);
      const bool pure = here == kRed || here == kBlue || here == kGreen || here == kDark;
      // Blended pixels between two equal colours don't split them into two entries, but a colour
      // that returns after another one is listed again.
      if (pure && (met.empty() || !(met.back() == here))) met.push_back(here);
    }
    return met;
  }
  using Colors = std::vector<ColorA>;
};

// The shadow is shifted by 6 and the outline reaches 3, so green remains visible to the right of
// the blue. Each change needs a frame before the pixels are read.
TEST_F(LabelPictureTest, OutlineAndShadowCanBeAddedAndRemoved) {
  Label* label = square();
  show(label);
  EXPECT_EQ(coloursToTheRight(), (Colors{kRed, kDark}));
  label->setOutline(TextOutline{{0, 0, 255}, 3});
  frame();
  EXPECT_EQ(coloursToTheRight(), (Colors{kRed, kBlue, kDark}));
  label->setShadow(TextShadow{{6, 0}, 255, 0, {0, 255, 0}});
  frame();
  EXPECT_EQ(coloursToTheRight(), (Colors{kRed, kBlue, kGreen, kDark}));
  label->setOutline(std::nullopt);
  label->setShadow(std::nullopt);
  frame();
  EXPECT_EQ(coloursToTheRight(), (Colors{kRed, kDark}));
}

TEST_F(LabelPictureTest, TextIsRestoredAfterAContextLossAndAnAtlasRebuild) {
  show(square());
  screen().loseContext();
  frame();
  EXPECT_EQ(pixel(240, 160), kRed);

  // 90 different characters of size 64 are more than the atlas can take in without a rebuild. The
  // text is about 90 × 64 = 5760 points wide, so at -20000 it stays outside the picture while its
  // characters are still needed.
  const uint32_t before = glyphAtlas().getAge();
  std::u32string many;
  for (char32_t c = U'一'; c < U'一' + 90; ++c) many += c;
  Label* crowd = Label::create(toUtf8(many), "Helvetica", 64);
  crowd->setPosition(-20000, 0);
  show(crowd);
  EXPECT_NE(glyphAtlas().getAge(), before);
  EXPECT_EQ(pixel(240, 160), kRed);  // drawn before the atlas was rebuilt
  frame();
  EXPECT_EQ(pixel(240, 160), kRed);  // drawn after the rebuild
}

/// A faulty server may send such texts.
TEST_F(LabelPictureTest, CharactersThatDontFitIntoTheAtlasAreLeftOutUntilThereIsRoom) {
  std::u32string many;
  for (char32_t c = U'一'; c < U'一' + 600; ++c) many += c;
  // About 600 × 150 = 90,000 points wide and centred on -50000, so it ends near -5000, left of the
  // stage. This reference keeps the label alive after its removal below: room is made because it
  // is no longer drawn, not because it is gone.
  const Ref<Label> crowd = Label::create(toUtf8(many), "Helvetica", 150);
  crowd->setPosition(-50000, 0);
  show(crowd);
  Label* late = Label::create("◆", "Helvetica", 400);
  late->setPosition(240, 160);
  late->setColor({255, 0, 0});
  show(late);
  const uint32_t age = glyphAtlas().getAge();
  for (int i = 0; i < 25; ++i) frame();
  EXPECT_EQ(glyphAtlas().getAge(), age) << "drawn anew all the time";
  EXPECT_EQ(pixel(240, 160), kDark) << "left out";
  crowd->removeFromParent();
  for (int i = 0; i < 120; ++i) frame();
  EXPECT_EQ(pixel(240, 160), kRed) << "once there is room again";
}

/// The edges of scaled letters also show neighbouring pixels of the atlas.
TEST_F(LabelPictureTest, RebuiltAtlasHasClearBorders) {
  // Returns a copy of the pixels, so later frames don't change the first result. The scale of 5
  // enlarges the edges, where neighbours in the atlas would show.
  const auto draw = [this] {
    Label* label = Label::create("二", "Helvetica", 14);
    label->setPosition(240, 160);
    label->setScale(5);
    show(label);
    label->removeFromParent();
    return getImage().pixels;
  };
  const std::vector<uint8_t> before = draw();
  const Ref<Node> crowd = Node::create();
  // These 380 solid squares of different sizes crowd the atlas, so that leftovers beside the
  // letter would be bright.
  for (int size = 20; size < 400; ++size) crowd->addChild(Label::create("■", "Helvetica", static_cast<float>(size)));
  show(crowd);
  crowd->removeFromParent();
  for (int i = 0; i < 120; ++i) frame();
  const std::vector<uint8_t> after = draw();
  // A pixel has 4 bytes and a row 480 pixels, so the message gives column and row: byte 2000 is
  // pixel 500, at "20, 1".
  for (size_t i = 0; i < before.size(); ++i) ASSERT_NEAR(before[i], after[i], 9) << i / 4 % 480 << ", " << i / 4 / 480;
}

/// Counts texture uploads.
struct CountingDevice : Device {
  void writeTexture(uint32_t, int, int, int, int, const uint8_t*) override { ++writes; }
  int writes = 0;
};

// Two fonts, seven sizes from 8 to 14 and an outline on every third label must not split the
// batch.
TEST_F(LabelPictureTest, LabelsShareADrawCallAndCachedCharactersNeedNoUpload) {
  for (int i = 0; i < 300; ++i) {
    Label* label = Label::create("战力 " + std::to_string(i), i % 2 ? "Arial" : "Helvetica-Bold", 8.f + i % 7);
    if (i % 3 == 0) label->setOutline(TextOutline{});
    scene->addChild(label);
  }
  frame();
  EXPECT_EQ(director().getDrawCalls(), 1u);

  CountingDevice device;
  // Kept to be restored below, as `device` ends with this test.
  Device& real = Device::current();
  Device::use(&device);
  auto* label = static_cast<Label*>(scene->getChildren().at(1).get());
  for (int i = 0; i < 50; ++i) {
    label->setString("战力 " + std::to_string(1234 + i * 97));
    director().runFrame(1.f / 30);
  }
  Device::use(&real);
  // The label keeps its font and size, and "战力 " was drawn before. Only the ten digits can be new,
  // which allows one upload each in 50 frames.
  EXPECT_LE(device.writes, 10);
}

}  // namespace
}  // namespace engine
