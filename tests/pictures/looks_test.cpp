/*
 * Draws the game's special nodes to a screen and reads single pixels back, so each look is checked
 * by its result and not by its calls. Most pictures are made of coloured squares, ten points wide
 * by default, which squares turns into one letter each; a test can then compare a whole picture
 * with a string such as "ggk bkk". Nodes are placed by their centre through at, and a frame has to
 * be drawn before pixels are read. Losing the screen's context in between checks that pictures
 * come back.
 */
#include <cmath>

#include "Classes/pictures/custom_shaders.h"
#include "Classes/pictures/debug_rect_spr.h"
#include "Classes/pictures/mask_sprite.h"
#include "Classes/pictures/progress_sprite.h"
#include "Classes/pictures/scale9_sprite.h"
#include "Classes/pictures/scale9_with_shading_sprite.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/pictures/sprite.h"
#include "Classes/pictures/stroked_label_ttf.h"
#include "Classes/pictures/transition_slide_in.h"
#include "engine/stage/layer.h"
#include "tests/folder.h"
#include "tests/picture.h"

namespace {

// The shaders are loaded before each test, and the shared frames and textures dropped after it, so
// names like "shape.png" can be used again with other contents.
struct LooksTest : PictureTest, Folder {
  LooksTest() { qzLoadCustomShaders(); }
  ~LooksTest() override {
    spriteFrames().removeAll();
    textures().removeAll();
  }

  /// Adds a node to the stage, with its centre at this position.
  template <class T>
  T* at(float x, float y, T* node) {
    node->setPosition(x, y);
    scene->addChild(node);
    return node;
  }
  /// Creates a frame of squares with this name, as `texture` does.
  void frameOf(const char* name, const std::vector<std::string>& rows) {
    Texture* picture = texture(rows);
    spriteFrames().add(SpriteFrame::create(picture, Rect({}, picture->getContentSize())), name);
  }
  std::string file(const char* name, const std::vector<std::string>& rows) {
    return write(name, picture(rows).toPng());
  }
  /// Returns the colours of ten-point squares, row by row from the top. The position is their lower left corner.
  std::string squares(float x, float y, int columns, int rows) {
    std::string seen;
    // The condition already lowers the row, so the body sees rows - 1 down to 0, and the space is
    // left out after row 0. Adding 5 to each position reads the middle of a square, away from
    // blended edges.
    for (int row = rows; row-- > 0; seen += row ? " " : "")
      for (int column = 0; column < columns; ++column)
        seen += look({{x + static_cast<float>(column) * 10 + 5, y + static_cast<float>(row) * 10 + 5}});
    return seen;
  }
  void frames(int count) {
    while (count-- > 0) frame();
  }
};

TEST_F(LooksTest, MissingPicturesAreVisibleAndLoggedOnce) {
  scene->addChild(ColorLayer::create({0, 0, 255, 255}));
  for (int i : {0, 1}) at(50 + 30.f * static_cast<float>(i), 50, QZSprite::createWithSpriteFrameName("no_icon.png"));
  at(50, 80, QZSprite::create("no/file.png"));
  // The box is centred at (200, 100) and measures 100 by 60, so its lower left corner is at (150,
  // 70). The point (155, 75) below lies just inside that corner.
  auto* frame9 = at(200, 100, QZScale9Sprite::createWithSpriteFrameName("no_frame.png", {1, 2, 3, 4}));
  frame9->setPreferredSize({100, 60});
  at(300, 100, QZScale9Sprite::create("no/file9.png"));
  at(400, 100, QZScale9Sprite::create());
  // The second round draws after the context was lost, so the substitutes must be made again as
  // well.
  for (int turn : {0, 1}) {
    frame();
    // The last two points lie beside the narrowing upper part of the first triangle, where the
    // blue background shows.
    EXPECT_EQ(look({{50, 48}, {80, 48}, {50, 78}, {42, 53}, {58, 53}}), "kkkbb") << "triangles, their point up";
    // Red at half strength over the blue layer gives about 128 red and 127 blue.
    for (Point inside : {Point{200, 100}, Point{155, 75}, Point{300, 100}, Point{400, 100}})
      EXPECT_EQ(pixel(static_cast<int>(inside.x), static_cast<int>(inside.y)), ColorA(128, 0, 127)) << inside.x;
    if (turn == 0) screen().loseContext();
  }
  EXPECT_FALSE(QZSprite::create(false)->getTexture());
  // When the first and the last place of a name are the same, it was logged exactly once.
  // "no_icon.png" was asked for twice.
  for (const char* name : {"no_icon.png", "no/file.png", "no_frame.png", "no/file9.png"}) {
    EXPECT_NE(said.find(name), said.npos) << name;
    EXPECT_EQ(said.find(name), said.rfind(name)) << name;
  }
}

TEST_F(LooksTest, ShadersChangeColours) {
  const auto show = [&](float x, Shader* shader) {
    auto* sprite = at(x, 20, QZSprite::createWithTexture(texture({"rgb", "w.k"})));
    sprite->setShaderProgram(shader);
    return sprite;
  };
  scene->addChild(ColorLayer::create({255, 255, 255, 255}));
  show(20, Shader::find(QZShaderDesaturation));
  show(60, Shader::find(QZShaderSpecifyColor))->setColor({0, 0, 255});
  show(100, Shader::find(QZShaderAlphaColorMask));  // on a sprite without masks, the picture is unchanged
  // Four pixels with premultiplied alpha: a dark and a light opaque grey, then the dark grey at
  // half opacity (32 of 128 is 64 of 255), then an empty one.
  const std::vector<uint8_t> greys{64, 64, 64, 255, 191, 191, 191, 255, 32, 32, 32, 128, 0, 0, 0, 0};
  Texture* grey = Texture::create({2, 2, greys});
  // Without smoothing, each pixel becomes a flat square of ten points when scaled, so a sample
  // isn't a mixture of neighbours.
  grey->setSmooth(false);
  auto* tinted = at(140, 20, QZSprite::createWithTexture(grey));
  tinted->setScale(20);
  tinted->setShaderProgram(getColorOverlayShader({0, 255, 0}, 255));
  // The walkers stand at x = 150, 240 and 330, clear of the samples below. They check that a
  // skeleton can be drawn with each of these shaders.
  float x = 60;
  for (Shader* shader : {Shader::standard(), Shader::find(QZShaderDesaturation), Shader::find(QZShaderSpecifyColor)}) {
    auto* walker = at(x += 90, 100, QZSkeletonAnimation::create("tests/data/figures/walker.json"));
    walker->setAnimation("strike", true);
    walker->setColor({255, 255, 160});
    walker->setShaderProgram(shader);
  }
  frame();
  // The greys are weighted by brightness: 0.299, 0.587 and 0.114 of 255 are 76, 150 and 29.
  EXPECT_EQ(pixel(10, 25), ColorA(76, 76, 76));
  EXPECT_EQ(pixel(20, 25), ColorA(150, 150, 150));
  EXPECT_EQ(pixel(30, 25), ColorA(29, 29, 29));
  // The fifth square is transparent in the picture. It stays white like the background, so the
  // colour replaces only what the picture covers.
  EXPECT_EQ(squares(45, 10, 3, 2), "bbb bwb");
  EXPECT_EQ(squares(85, 10, 3, 2), "rgb wwk");
  // Overlay doubles dark values and multiplies them with the colour: 2 × 64 gives 128 for green
  // and 0 for red. Light values are mirrored: 255 - 2 × (255 - 191) gives 127 for red, while green
  // stays full.
  EXPECT_EQ(pixel(135, 25), ColorA(0, 128, 0));
  EXPECT_EQ(pixel(145, 25), ColorA(127, 255, 127));
  // The overlay gives green 128, which half opacity makes 64; the white behind adds 127 to each
  // channel, hence (127, 191, 127).
  EXPECT_EQ(pixel(135, 15), ColorA(127, 191, 127));  // half transparent on white
}

TEST_F(LooksTest, AMaskClipsItsChildren) {
  frameOf("shape.png", {"ww.", "w.."});
  frameOf("colors.png", {"rgb", "bgr"});
  const std::string shape = file("shape.png", {"ww.", "w.."}), colors = file("colors.png", {"rgb", "bgr"});
  // Fills the mask's whole area, blue below and green above, so black squares in the result come
  // from the clipping alone.
  const auto fill = [&](QZMaskSprite* mask) {
    mask->addChild(ColorLayer::create({0, 0, 255, 255}, {30, 10}));
    auto* top = ColorLayer::create({0, 255, 0, 255}, {30, 10});
    top->setPosition(0, 10);
    mask->addChild(top);
  };
  fill(at(15, 10, QZMaskSprite::create(shape)));
  fill(at(55, 10, QZMaskSprite::create(shape, colors)));
  fill(at(95, 10, QZMaskSprite::createWithSpriteFrameName("shape.png")));
  fill(at(135, 10, QZMaskSprite::createWithSpriteFrameName("shape.png", "colors.png")));
  frame();
  // The plain masks show the children's green and blue where the shape is white. Those with a
  // second picture show its colours instead: "rgb" cut by "ww." is "rgk".
  for (float x : {0, 80}) EXPECT_EQ(squares(x, 0, 3, 2), "ggk bkk") << x;
  for (float x : {40, 120}) EXPECT_EQ(squares(x, 0, 3, 2), "rgk bkk") << x;
  screen().loseContext();
  frame();
  EXPECT_EQ(squares(0, 0, 3, 2), "ggk bkk");
  EXPECT_EQ(squares(40, 0, 3, 2), "rgk bkk");
  // Unlike QZSprite, a mask has no substitute for a missing picture, and callers get null.
  EXPECT_FALSE(QZMaskSprite::create("no/file.png"));
  EXPECT_FALSE(QZMaskSprite::createWithSpriteFrameName("none.png"));
  EXPECT_FALSE(QZMaskSprite::createWithSpriteFrameName("shape.png", "none.png"));
}

/// Returns a picture of a light ball on a transparent background.
Image ball(int size, Color color) {
  Image image{size, size, {}};
  const float middle = static_cast<float>(size) / 2;
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      // Half a pixel is added to measure from the pixel's centre, which keeps the ball
      // symmetrical.
      const float away = std::hypot(static_cast<float>(x) + .5f - middle, static_cast<float>(y) + .5f - middle);
      // Opacity fades over the last pixel before the rim. Brightness falls from full in the middle
      // to half at the rim and is multiplied by the opacity, since the colours are premultiplied.
      // With a size of 160, a pixel 40 away from the middle has 0.75 of the colour.
      const float alpha = std::clamp(middle - away, 0.f, 1.f), light = alpha * (1 - away / middle / 2);
      for (uint8_t part : {color.r, color.g, color.b})
        image.pixels.push_back(static_cast<uint8_t>(static_cast<float>(part) * light));
      image.pixels.push_back(static_cast<uint8_t>(255 * alpha));
    }
  return image;
}

TEST_F(LooksTest, ProgressSpritesFillFromBelow) {
  const std::string shape = write("shape.png", ball(160, kWhite).toPng());
  const std::string shine = write("shine.png", ball(160, {255, 90, 60}).toPng());
  const auto orb = [&](float x, const std::string& colors) {
    auto* surface = Sprite::createWithTexture(texture({"wwww"}, 20));
    surface->setScaleY(.1f);
    auto* water = Sprite::createWithTexture(texture({"bb", "bb"}, 40));
    return at(x, 160, QZProgressSprite::create(QZMaskSprite::create(shape, colors), water, surface));
  };
  auto* plain = orb(60, "");
  auto* shining = orb(160, shine);
  // Measures the water in the middle of the plain orb, which is 80 points high and starts at y =
  // 120. It climbs while the pixels are pure blue; if the very first one isn't, the orb counts as
  // empty.
  const auto level = [&] {
    int y = 122;  // above the soft edge
    while (pixel(60, y) == ColorA(0, 0, 255)) ++y;
    return y == 122 ? 0 : y - 120;
  };
  frame();
  EXPECT_EQ(level(), 0);
  plain->setProgress(50);
  shining->setProgress(75);
  frame();
  // Half of 80 points is 40. The tolerance covers the surface strip and rounding.
  EXPECT_NEAR(level(), 40, 2);
  // The first point is about 46 points from the centre and outside the radius of 40; the second is
  // about 36 away and in the water. The third meets the surface and the fourth is above it.
  EXPECT_EQ(look({{30, 125}, {30, 140}, {60, 160}, {60, 180}}), "kbwk") << "round, with a bright surface";

  plain->updateProgressTo(100, 50);
  // The getter returns the goal at once, while the picture is still on its way.
  EXPECT_EQ(plain->getProgress(), 100);
  frames(15);
  // Fifteen frames cover half of the way from 50 to 100, so 75 percent of 80 points are filled.
  EXPECT_NEAR(level(), 60, 2);
  plain->updateProgressTo(50, 0);  // changes its direction: two seconds
  frames(30);
  // Thirty of the sixty frames bring the level from 75 halfway to 50, and 62.5 percent of 80 is
  // 50.
  EXPECT_NEAR(level(), 50, 2);
  plain->setProgress(25);
  frames(10);
  EXPECT_NEAR(level(), 20, 2) << "the old move goes on";
  EXPECT_FALSE(QZProgressSprite::create(nullptr, nullptr, nullptr));
}

TEST_F(LooksTest, PatternsAreClippedToTheirFrame) {
  frameOf("frame.png", {".r.", "rrr", ".r."});
  frameOf("cloud.png", {"w.", "..", ".."});
  auto* parent = at(0, 0, Node::create());
  parent->setCascadeColorEnabled(true);
  auto* window = QZScale9WithShadingSprite::createWithSpriteFrameName("frame.png", "cloud.png");
  window->setPosition(50, 40);
  parent->addChild(window);
  window->setPreferredSize({100, 60});
  frame();
  // The pattern repeats every 20 points across and 30 down, so its white square returns in the
  // first and fourth rows. The frame's transparent corners cut it: the first row begins with k,
  // not w.
  EXPECT_EQ(squares(0, 10, 10, 6), "krwrwrwrwk rrrrrrrrrr rrrrrrrrrr wrwrwrwrwr rrrrrrrrrr krrrrrrrrk");
  parent->setColor({255, 0, 0});
  window->setPreferredSize({40, 40});
  frame();
  // The window now covers 30 to 70 across and 20 to 60 upwards, and the black ring shows that
  // nothing is drawn outside. The parent's red turns the white pattern red as well.
  EXPECT_EQ(squares(20, 10, 6, 6), "kkkkkk kkrrkk krrrrk krrrrk kkrrkk kkkkkk");

  EXPECT_FALSE(QZScale9WithShadingSprite::createWithSpriteFrameName("frame.png", "none.png"));
  // A missing frame has a substitute, but a missing pattern makes the creation fail.
  EXPECT_TRUE(QZScale9WithShadingSprite::createWithSpriteFrameName("none.png", "cloud.png"));
}

TEST_F(LooksTest, LabelsCanHaveAnOutline) {
  scene->addChild(ColorLayer::create({120, 170, 140, 255}));
  auto* label = at(240, 240, QZStrokedLabelTTF::create("仙剑 Level 12", "Helvetica", 40));
  // Draws a frame and searches the label's surroundings for exactly this colour. One matching
  // pixel is enough, so the test doesn't depend on the shapes of the letters.
  const auto has = [&](ColorA color) {
    frame();
    for (int y = 200; y < 280; ++y)
      for (int x = 60; x < 420; ++x)
        if (pixel(x, y) == color) return true;
    return false;
  };
  EXPECT_FALSE(has({200, 0, 0}));
  label->enableStroke({200, 0, 0}, 1, true);
  EXPECT_TRUE(has({200, 0, 0}));
  label->disableStroke(true);
  label->setString("昆仑 Level 13");
  EXPECT_FALSE(has({200, 0, 0}));
  label->enableStroke({200, 0, 0}, 1, true);
  EXPECT_TRUE(has({200, 0, 0}));
  // The half points put the left edge at x = 100.5, the centre of pixel 100. The second sample
  // lies inside the rectangle and shows the background, as only the outline is drawn.
  auto* area = QZDebugRectSpr::createWithRect({100.5f, 60.5f, 200, 80});
  scene->addChild(area);
  area->setColor({0, 0, 255});
  frame();
  EXPECT_EQ(pixel(100, 100), ColorA(0, 0, 255));
  EXPECT_EQ(pixel(200, 100), ColorA(120, 170, 140));
}

/// Draws its background in the first pass and its foreground in the second one.
struct TwoPassScene : Scene, QZTransitionOrderVisitProtocol {
  void firstVisit(Canvas& canvas) override { ground->visit(canvas); }
  void finalVisit(Canvas& canvas) override { head->visit(canvas); }
  Ref<Node> ground = ColorLayer::create({0, 0, 255, 255}), head = ColorLayer::create({255, 255, 255, 255}, {40, 320});
};

TEST_F(LooksTest, ScenesSlideInFromTheTopOrTheBottom) {
  struct {
    bool fromTop;
    EASE_TYPE ease;
    // The easing is cubic: half of the time gives 0.5³ = 0.125 when easing in, and 1 - 0.125 =
    // 0.875 when easing out.
    float way;  // after half of the time
  } cases[] = {{true, EASE_TYPE_IN, .125f},
               {false, EASE_TYPE_OUT, .875f},
               {true, EASE_TYPE_OUT, .875f},
               {false, EASE_TYPE_IN, .125f}};
  for (auto& [fromTop, ease, way] : cases) {
    scene->removeAllChildren();
    scene->addChild(ColorLayer::create({0, 255, 0, 255}));
    director().replaceScene(scene);
    frames(2);
    Ref<Scene> next(Scene::create());
    next->addChild(ColorLayer::create({255, 0, 0, 255}));
    Transition* slide = fromTop ? static_cast<Transition*>(QZTransitionSlideInT::create(1, ease, next))
                                : QZTransitionSlideInB::create(1, ease, next);
    director().replaceScene(slide);
    frames(16);
    // The height of the border between the scenes. From the top at 0.125, the new scene reaches
    // down to 280, with the old green below it. From the bottom at 0.875 the border is also at
    // 280, but with the new red below.
    const float edge = 320 * (fromTop ? 1 - way : way);
    // Twelve points on either side leave room for a frame more or less.
    EXPECT_EQ(look({{9, edge - 12}, {9, edge + 12}}), fromTop ? "gr" : "rg") << way;
    frames(16);
    EXPECT_EQ(director().getRunningScene(), next);
  }
}

TEST_F(LooksTest, ScenesCanBeDrawnInTwoPasses) {
  scene->addChild(ColorLayer::create({0, 255, 0, 255}, {200, 320}));
  frame();
  director().replaceScene(QZTransitionSlideInT::create(1, EASE_TYPE_IN, make<TwoPassScene>()));
  frames(3);
  // The old scene is drawn between the two passes: it hides the blue ground at x = 100, while the
  // white head at x = 20 lies above it.
  EXPECT_EQ(look({{20, 100}, {100, 100}, {300, 100}}), "wgb");
}

}  // namespace
