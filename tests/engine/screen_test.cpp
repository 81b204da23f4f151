/*
 * Draws small scenes and reads pixels back to check that the stage recovers from a lost context,
 * that pictures may be read in the background, and that GL calls of other code leave no trace on
 * it. Each test builds its scene, runs frames, and then compares exact colors with `pixel` or one
 * letter per point with `look`.
 */
#include <GLES2/gl2.h>

#include "engine/core/events.h"
#include "engine/draw/clipping_node.h"
#include "engine/draw/late_pictures.h"
#include "engine/draw/sprite.h"
#include "engine/stage/layer.h"
#include "tests/folder.h"
#include "tests/picture.h"

namespace engine {
namespace {

const ColorA kRed{255, 0, 0}, kDark{0, 0, 0};

struct ScreenTest : PictureTest, Folder {};

TEST_F(ScreenTest, StageIsRestoredAfterAContextLoss) {
  show(ColorLayer::create(kRed, {100, 50}));
  EXPECT_EQ(pixel(99, 49), kRed);
  EXPECT_EQ(pixel(100, 50), kDark);
  int told = 0;
  Ref<Node> observer = Node::create();
  events().observe(observer, "EVENT_RETURNED_TO_FOREGROUND", [&](Object*) { ++told; });
  // One node needs no picture and this one reads it from a file, so both kinds must be back after
  // the loss.
  auto* fromFile = Sprite::create(write("picture.png", picture({"b"}).toPng()));
  fromFile->setPosition(200, 200);
  scene->addChild(fromFile);
  screen().loseContext();
  frame();
  EXPECT_EQ(look({{99, 49}, {200, 200}}), "rb");
  EXPECT_EQ(told, 1);
}

TEST_F(ScreenTest, LargePicturesAreReadInTheBackground) {
  const Image large{400, 200, std::vector<uint8_t>(400 * 200 * 4, 255)};
  auto* sprite = Sprite::create(write("large.png", large.toPng()));
  sprite->setPosition(240, 160);
  show(sprite);
  EXPECT_EQ(look({{240, 160}}), "w") << "the frame waits for it, unless a person plays";
  // From here on frames no longer wait, so the loop below runs them until the picture has been
  // read again.
  latePictures().letComeLate(true);
  screen().loseContext();
  while (!latePictures().areAllThere()) frame();
  latePictures().letComeLate(false);
  frame();
  EXPECT_EQ(look({{240, 160}}), "w");
}

TEST_F(ScreenTest, SmallPicturesAreReadInTheBackgroundOnlyIfAllowed) {
  for (const bool late : {false, true}) {
    latePictures().letSmallComeLate(late);
    auto* sprite = Sprite::create(write(late ? "late.png" : "small.png", picture({"b"}).toPng()));
    // Taken back before the check: what counts is whether it was allowed when the sprite was
    // created.
    latePictures().letSmallComeLate(false);
    EXPECT_EQ(latePictures().areAllThere(), !late);
    sprite->setPosition(late ? 300 : 200, 160);
    scene->addChild(sprite);
  }
  // Coming late isn't allowed here, so this one frame must wait for the picture that is still
  // being read.
  frame();
  EXPECT_EQ(look({{200, 160}, {300, 160}}), "bb");
}

TEST_F(ScreenTest, GlCallsOfOtherCodeDontAffectTheStage) {
  struct Foreign : Node {
    void draw(Canvas&) override { disturb(); }
    static void disturb() {
      for (GLenum what : {GL_CULL_FACE, GL_DEPTH_TEST, GL_SCISSOR_TEST, GL_STENCIL_TEST}) glEnable(what);
      glDisable(GL_BLEND);
      glCullFace(GL_FRONT_AND_BACK);
      glDepthFunc(GL_NEVER);
      glStencilFunc(GL_NEVER, 0, 0);
      glStencilMask(0);
      // If this mask stayed in force, no color would reach the screen, not even from a clear.
      glColorMask(0, 0, 0, 0);
      glBlendEquation(GL_FUNC_REVERSE_SUBTRACT);
      glViewport(0, 0, 1, 1);
      glScissor(0, 0, 1, 1);
      glClearColor(1, 1, 1, 1);
      glUseProgram(0);
      glActiveTexture(GL_TEXTURE2);
      glBindTexture(GL_TEXTURE_2D, 0);
      glBindBuffer(GL_ARRAY_BUFFER, 0);
      glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
      glPixelStorei(GL_UNPACK_ALIGNMENT, 8);
    }
  };
  scene->addChild(make<Foreign>());
  auto* clip = ClippingNode::create(ColorLayer::create(kRed, {50, 50}));
  clip->addChild(Sprite::createWithTexture(texture({"b"}, 200)));
  // Disturbs the state between frames too, while the node in the scene does it in the middle of
  // drawing.
  Foreign::disturb();
  show(clip);
  EXPECT_EQ(look({{49, 49}, {51, 49}}), "bk");
}

}  // namespace
}  // namespace engine
