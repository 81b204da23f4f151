/*
 * Draws small scenes and compares the pixels on the screen with the expected colours, mostly
 * written as letters. Tests build textures from rows of letters, ten points to a letter, place
 * nodes with `at`, and put them on stage with `show`, which also runs a first frame. After a later
 * change a test has to call `frame` before it reads pixels again. Some tests lose the graphics
 * context in between to check that shaders and textures come back in the same objects.
 */
#include <string>

#include "engine/draw/clipping_node.h"
#include "engine/draw/nine_patch.h"
#include "engine/draw/progress_bar.h"
#include "engine/draw/render_texture.h"
#include "engine/draw/shader.h"
#include "engine/draw/shapes.h"
#include "engine/draw/sprite.h"
#include "engine/draw/sprite_batch.h"
#include "engine/stage/layer.h"
#include "tests/picture.h"

namespace engine {
namespace {

struct DrawTest : PictureTest {
  /// Places the node with its lower left corner at (x, y), and returns it.
  template <class T>
  T* at(float x, float y, T* node) {
    node->setAnchorPoint({0, 0});
    node->setPosition(x, y);
    return node;
  }
  ColorLayer* area(const char* color, Size size) { return ColorLayer::create(kLetters.at(*color), size); }
  /// Reads the colours of a grid of ten-point squares as letters, row by row from the top. The lower left square is at
  /// (x, y).
  std::string squares(int x, int y, int columns, int rows) {
    // The row is decremented before the body runs, so rows go from the top one down to 0, and a
    // space follows each except the last. The 5 added to each coordinate hits the middle of a
    // square: the one at (0, 0) is read at (5, 5), away from blended edges.
    std::string seen;
    for (int row = rows; row-- > 0; seen += row ? " " : "")
      for (int column = 0; column < columns; ++column)
        seen += look({{static_cast<float>(x + column * 10 + 5), static_cast<float>(y + row * 10 + 5)}});
    return seen;
  }
};

TEST_F(DrawTest, DrawsPremultipliedPictures) {
  scene->addChild(area("r", {40, 10}));
  scene->addChild(at(0, 0, Sprite::createWithTexture(texture({"g."}))));
  auto* light = at(20, 0, Sprite::createWithTexture(texture({"g."})));
  light->setBlendFunc(kAdditive);
  scene->addChild(light);
  // White tinted red at opacity 128 over the black background must give a red of 128. Applying the
  // opacity twice would make it about 64.
  auto* half = at(0, 10, Sprite::createWithTexture(texture({"w"})));
  half->setOpacity(128);
  half->setColor({255, 0, 0});
  show(half);
  EXPECT_EQ(pixel(5, 5), ColorA(0, 255, 0));
  EXPECT_EQ(pixel(15, 5), ColorA(255, 0, 0));
  EXPECT_EQ(pixel(25, 5), ColorA(255, 255, 0));
  EXPECT_EQ(pixel(35, 5), ColorA(255, 0, 0));  // transparent pixels add nothing
  EXPECT_EQ(pixel(5, 15), ColorA(128, 0, 0));
}

TEST_F(DrawTest, PackedFramesAreShownLikeTheOriginalPictures) {
  // The picture "rg / bw" is in the texture twice: upright, and rotated clockwise ("br / wg").
  Texture* sheet = texture({"rgbr", "bwwg"});
  const Rect upright(0, 0, 20, 20), turned(20, 0, 20, 20);
  scene->addChild(
      at(0, 0, Sprite::createWithSpriteFrame(make<SpriteFrame>(sheet, upright, false, Point{}, Size{20, 20}))));
  auto* packed = make<SpriteFrame>(sheet, turned, true, Point{}, Size{20, 20});
  scene->addChild(at(20, 0, Sprite::createWithSpriteFrame(packed)));
  // The flip applies to the picture as shown, not to the rotated pixels in the sheet: "rg / bw"
  // becomes "gr / wb".
  auto* flipped = at(40, 0, Sprite::createWithSpriteFrame(packed));
  flipped->setFlipX(true);
  scene->addChild(flipped);
  // The transparent border of the picture was trimmed by 10 points at the left and 20 at the top.
  auto* trimmed = make<SpriteFrame>(sheet, turned, true, Point{5, -10}, Size{30, 40});
  // The offset runs from the centre of the whole picture to the centre of the kept part, with y
  // up. The kept part covers x 10 to 30 and y 0 to 20, so its centre is (20, 10); the picture's
  // centre is (15, 20), and the difference is (5, -10).
  scene->addChild(at(60, 0, Sprite::createWithSpriteFrame(trimmed)));
  auto* mirrored = at(90, 0, Sprite::createWithSpriteFrame(trimmed));
  // Flipping mirrors the trimmed border too, so the visible part moves from the lower right of the
  // 30 by 40 picture to its upper left.
  mirrored->setFlipX(true);
  mirrored->setFlipY(true);
  show(mirrored);
  EXPECT_EQ(squares(0, 0, 6, 2), "rgrggr bwbwwb");
  EXPECT_EQ(squares(60, 0, 6, 4), "kkkwbk kkkgrk krgkkk kbwkkk");
}

TEST_F(DrawTest, ContentSizeDoesntStretchASprite) {
  auto* sprite = at(0, 0, Sprite::createWithTexture(texture({"r"})));
  sprite->setContentSize({40, 40});
  show(sprite);
  EXPECT_EQ(squares(0, 0, 2, 2), "kk rk");
}

TEST_F(DrawTest, NinePatchStretchesOnlyItsMiddle) {
  // Held in a Ref because all cases use this frame while several screen frames are run.
  Ref<SpriteFrame> frame(SpriteFrame::create(texture({"rgb", "wkw", "bgr"}), {0, 0, 30, 30}));
  // `insets` is the part that stretches. In the third case it covers x 0 to 20 and y 10 to 30,
  // which leaves a border of 10 at the right and at the top only. At a width of 50 the two left
  // columns share 40 points, so the top row reads "rrggb". Empty insets give the same borders as
  // {10, 10, 10, 10}.
  struct {
    Rect insets;
    Size size;
    const char* seen;
  } cases[] = {
      {{}, {50, 40}, "rgggb wkkkw wkkkw bgggr"},
      {{10, 10, 10, 10}, {30, 30}, "rgb wkw bgr"},
      {{0, 10, 20, 20}, {50, 30}, "rrggb wwkkw bbggr"},  // y down, as in the frame
      {{10, 10, 10, 10}, {20, 40}, "rb ww ww br"},       // only borders, no middle
  };
  for (auto& [insets, size, seen] : cases) {
    auto* patch = at(0, 0, NinePatch::createWithSpriteFrame(frame, insets));
    patch->setPreferredSize(size);
    show(patch);
    EXPECT_EQ(squares(0, 0, static_cast<int>(size.width / 10), static_cast<int>(size.height / 10)), seen);
    patch->removeFromParent();
  }
  EXPECT_FALSE(NinePatch::create("missing.png"));
  EXPECT_FALSE(NinePatch::createWithSpriteFrameName("missing.png"));
}

TEST_F(DrawTest, ProgressBarShowsAPart) {
  // The bar grows from `midpoint`, and `rate` selects the axis that changes. At 50 percent with a
  // midpoint of .5 and the rate {1, 0}, 20 of the 40 points are visible, from x 10 to 30, so the
  // two middle letters of each row remain. 130 percent shows no more than the full picture.
  struct {
    float percentage;
    Point midpoint, rate;
    const char* seen;
  } cases[] = {
      {0, {0, 0}, {1, 0}, "kkkk kkkk"},    {50, {0, 1}, {1, 0}, "rgkk wbkk"}, {50, {1, 0}, {1, 0}, "kkbw kkgr"},
      {50, {.5f, 0}, {1, 0}, "kgbk kbgk"}, {50, {0, 0}, {0, 1}, "kkkk wbgr"}, {130, {0, 0}, {1, 0}, "rgbw wbgr"},
  };
  for (auto& [percentage, midpoint, rate, seen] : cases) {
    auto* bar = at(0, 0, ProgressBar::create(Sprite::createWithTexture(texture({"rgbw", "wbgr"}))));
    bar->setMidpoint(midpoint);
    bar->setBarChangeRate(rate);
    bar->setPercentage(percentage);
    show(bar);
    EXPECT_EQ(squares(0, 0, 4, 2), seen);
    // The hidden part of the next bar reads as "k" only if this bar no longer stands behind it.
    bar->removeFromParent();
  }
}

TEST_F(DrawTest, StencilsCanBeNested) {
  auto* outer = ClippingNode::create(at(0, 0, Sprite::createWithTexture(texture({"w.", "ww"}))));
  outer->addChild(area("r", {100, 100}));
  auto* inner = ClippingNode::create(area("k", {10, 100}));
  inner->getStencil()->setOpacity(0);  // the opacity of the stencil node doesn't matter
  inner->addChild(area("g", {100, 100}));
  // The inner green is limited by both stencils: its own allows x 0 to 10, and the outer one cuts
  // it off at y 20.
  outer->addChild(inner);
  scene->addChild(outer);
  auto* own = ClippingNode::create();
  auto* figure = at(30, 0, Sprite::createWithTexture(texture({"b."})));
  own->addChild(figure);
  own->setStencil(figure);  // the stencil is also a child
  scene->addChild(own);
  show(at(50, 0, area("w", {10, 10})));
  EXPECT_EQ(squares(0, 0, 6, 3), "kkkkkk gkkkkk grkbkw");
  // A clipping node without a stencil shows nothing, so the blue square disappears although
  // `figure` was added as a child.
  own->setStencil(nullptr);
  frame();
  EXPECT_EQ(squares(0, 0, 6, 1), "grkkkw");
}

TEST_F(DrawTest, StencilRunsItsTimersOnStage) {
  struct Clock : Node {
    void onEnter() override { Node::onEnter(), scheduleUpdate(); }
    void update(float) override { ++ticks; }
    int ticks = 0;
  };
  // The Refs keep both clocks readable after the clipping node has let go of them.
  Ref<Clock> first(make<Clock>()), second(make<Clock>());
  auto* clip = ClippingNode::create(first);
  show(clip);
  frame();
  clip->setStencil(second);
  frame();
  // `first` ticks in `show` and in the next frame, then is replaced; `second` ticks in the last
  // frame only.
  EXPECT_EQ(first->ticks, 2);
  EXPECT_EQ(second->ticks, 1);
  clip->removeFromParent();
  EXPECT_FALSE(second->isRunning());
}

TEST_F(DrawTest, RenderTextureIsDrawnAtAnyTime) {
  Ref<Sprite> figure(at(0, 0, Sprite::createWithTexture(texture({"rg", "bw"}))));
  // The callback captures this variable by reference, so assigning another node changes what the
  // next redraw shows.
  Node* drawn = figure;
  Ref<RenderTexture> target(RenderTexture::create({20, 20}, [&](Canvas& canvas) { drawn->visit(canvas); }));
  auto* shown = at(0, 0, Sprite::createWithTexture(target->getTexture()));
  scene->addChild(at(0, 0, area("g", {20, 20})));
  show(shown);
  EXPECT_EQ(squares(0, 0, 2, 2), "bw rg");  // the texture is upside down

  // Draws a clipped figure in the middle of a frame, from a node with another position.
  struct Painter : Node {
    void draw(Canvas&) override { target->redraw(); }
    RenderTexture* target;
  };
  auto* painter = make<Painter>();
  painter->target = target;
  // This position must not shift what is drawn into the texture, although the redraw happens
  // inside the painter's own `draw`.
  painter->setPosition(33, 44);
  auto* clip = ClippingNode::create(area("w", {10, 20}));
  clip->addChild(figure);
  drawn = clip;
  // Order -1 draws the painter before `shown`, so the new picture is visible in the same frame.
  scene->addChild(painter, -1);
  shown->setFlipY(true);
  frame();
  // The clip keeps the left column, "r" above "b". On the right the green area shows through, also
  // where the texture held "w" before, so a redraw starts from an empty texture.
  EXPECT_EQ(squares(0, 0, 2, 2), "rg bg");

  // With the painter gone, nothing here calls `redraw`, so the new picture can only come from the
  // texture's own recovery.
  painter->removeFromParent();
  Ref<Node> half(drawn = area("b", {20, 10}));
  screen().loseContext();
  frame();
  EXPECT_EQ(squares(0, 0, 2, 2), "gg bb") << "it draws itself again";
}

TEST_F(DrawTest, LinesHaveTheirWidth) {
  struct Drawing : Node {
    void draw(Canvas& canvas) override {
      drawPolygon(canvas, {{0, 0}, {30, 0}, {30, 30}, {0, 30}}, ColorA(0, 0, 255), 4, ColorA(255, 0, 0));
      drawLine(canvas, {{50, 0}, {70, 0}, {70, 20}}, 10, ColorA(255, 255, 255, 128));
    }
  };
  show(at(10, 10, make<Drawing>()));
  // A border of width 4 lies half on each side of the edge. With the node at 10, the left edge is
  // red from x 8 to 12 and blue begins at 12; the right edge ends at 42.
  EXPECT_EQ(look({{7, 7}, {8, 8}, {11, 20}, {12, 20}, {37, 37}, {41, 41}, {42, 42}}), "krrbbrk");
  // Each of these points must be covered exactly once. Where two pieces of the line overlapped, at
  // the bend for instance, half transparent white would add up to about 192. (84, 6) is the outer
  // corner of the bend, which must be filled.
  for (Point place : {Point{62, 10}, Point{79, 6}, Point{84, 6}, Point{76, 14}, Point{80, 28}})
    EXPECT_EQ(pixel(static_cast<int>(place.x), static_cast<int>(place.y)), ColorA(128, 128, 128)) << place.x;
  EXPECT_EQ(look({{59, 10}, {74, 16}, {80, 31}}), "kkk");
}

TEST_F(DrawTest, GradientsRunInAnyDirection) {
  // The direction points to the lower right, so the upper left is opaque red and the lower right
  // is transparent. Points with equal x and y lie halfway, where red has dropped to about 127.
  auto* mask = GradientLayer::create({255, 0, 0, 255}, {0, 0, 255, 0}, {100, -100});
  mask->setContentSize({100, 100});
  show(mask);
  EXPECT_GT(pixel(1, 98).r, 245);
  EXPECT_LT(pixel(98, 1).b, 10);
  for (int place : {20, 50, 80}) EXPECT_NEAR(pixel(place, place).r, 127, 2);
}

TEST_F(DrawTest, ShadersAreRestoredInTheSameObjects) {
  Ref<Shader> shader(Shader::create("tint", "uniform vec4 u_color; void main() { gl_FragColor = u_color; }"));
  shader->setUniform("u_color", {0, 1, 0, 1});
  auto* sprite = at(0, 0, Sprite::createWithTexture(texture({"w"})));
  sprite->setShaderProgram(shader);
  auto* clip = ClippingNode::create(at(0, 0, area("w", {5, 20})));
  clip->addChild(sprite);
  show(clip);
  // The "g" shows that the uniform has its value, as the picture is white; the "k" shows that the
  // stencil cuts at x 5. Both must hold again after the context is lost and after `recompile`.
  EXPECT_EQ(look({{2, 5}, {7, 5}}), "gk");
  screen().loseContext();
  frame();
  EXPECT_EQ(look({{2, 5}, {7, 5}}), "gk");
  EXPECT_TRUE(shader->recompile());
  frame();
  EXPECT_EQ(look({{2, 5}, {7, 5}}), "gk");
}

/// A mask as boards use it: the shape of one picture, the colours of another.
struct MaskSprite : Sprite {
  // `mask` and `tints` each hold one picture, while `layer` collects the children. The callback
  // may capture `this` because the layer is redrawn as part of this sprite's own `visit`.
  bool init(Sprite* shape, Sprite* colors) {
    mask = alone(shape);
    tints = alone(colors);
    layer = RenderTexture::create(shape->getContentSize(), [this](Canvas& canvas) {
      for (auto& child : getChildren()) child->visit(canvas);
    });
    setFlipY(true);  // all three textures are upside down
    return initWithTexture(layer->getTexture());
  }
  // The zero anchor puts the sprite's lower left corner at the texture's, so the picture fills the
  // texture exactly.
  static RenderTexture* alone(Sprite* sprite) {
    sprite->setAnchorPoint({0, 0});
    return RenderTexture::create(sprite->getContentSize(), [sprite](Canvas& canvas) { sprite->visit(canvas); });
  }
  // Replaces the usual visit, so the children appear only in the layer and never directly on the
  // screen. The layer is redrawn each time because they may have changed. The transform that
  // `enter` returns has to go back to `leave`, or later nodes would be drawn in this sprite's
  // space.
  void visit(Canvas& canvas) override {
    layer->redraw();
    const Transform outer = canvas.enter(getTransform());
    drawPicture(canvas,
                {layer->getTexture(), getShaderProgram(), getBlendFunc(), mask->getTexture(), tints->getTexture()});
    canvas.leave(outer);
  }
  Ref<RenderTexture> mask, tints, layer;
};

TEST_F(DrawTest, ShadersTakeThreeTextures) {
  Shader::keep(Shader::create("mask sprite", R"(
    varying vec4 v_fragmentColor;
    varying vec2 v_texCoord;
    uniform sampler2D u_texture, u_texture1, u_texture2;
    uniform float u_strength;
    void main() {
      float a = texture2D(u_texture, v_texCoord).a * texture2D(u_texture1, v_texCoord).a;
      gl_FragColor = v_fragmentColor * vec4(texture2D(u_texture2, v_texCoord).rgb * a, a) * u_strength;
    })"));
  // `find` returns the shader registered by `keep` above, so the value set here applies to the
  // sprite below as well.
  Shader::find("mask sprite")->setUniform("u_strength", {1});
  auto* sprite = make<MaskSprite>(Sprite::createWithTexture(texture({"w.", "ww", "ww"})),
                                  Sprite::createWithTexture(texture({"rg", "bw", "gr"})));
  sprite->setShaderProgram(Shader::find("mask sprite"));
  sprite->addChild(at(0, 10, area("k", {20, 20})));
  sprite->addChild(area("w", {10, 10}));
  show(at(0, 0, sprite));
  // A square needs both the layer and the mask. The mask is empty at the top right and the layer
  // at the bottom right, so both read "k"; the others take their colour from the third texture.
  EXPECT_EQ(squares(0, 0, 2, 3), "rk bw gk");
  sprite->setShaderProgram(Shader::standard());
  frame();
  // The standard shader ignores the other two textures and shows the layer itself: black children
  // and one white square.
  EXPECT_EQ(squares(0, 0, 2, 3), "kk kk wk");
  // GLSL can't assign a number to a vec4, so this doesn't compile.
  EXPECT_FALSE(Shader::create("broken", "void main() { gl_FragColor = 1; }"));
}

TEST_F(DrawTest, MeshMayBeLargerThanOneDrawCall) {
  struct Mesh : Node {
    void draw(Canvas& canvas) override {
      constexpr size_t count = 50000;  // more corners than 16-bit indices reach
      Vertex* v = canvas.quads({}, count);
      // Corners that are all zero make quads without a size. Only the last of the 50000 is
      // visible, so a red square proves that the end of the 200000 corners is reached.
      std::fill_n(v, count * 4, Vertex{});
      const float x[] = {0, 10, 0, 10}, y[] = {0, 0, 10, 10};
      for (size_t i = 0; i < 4; ++i) v[(count - 1) * 4 + i] = {x[i], y[i], 0, 0, 0xff0000ff};
    }
  };
  show(make<Mesh>());
  EXPECT_EQ(squares(0, 0, 2, 1), "rk");
}

TEST_F(DrawTest, SpritesOfOneSheetUseOneDrawCall) {
  Texture* sheet = texture({"rg"});
  auto* batch = SpriteBatch::createWithTexture(sheet);
  for (int i = 0; i < 1000; ++i) batch->addChild(Sprite::createWithTexture(sheet));
  batch->setBlendFunc(kAdditive);
  show(batch);
  EXPECT_EQ(director().getDrawCalls(), 1u);
  // The blend function was set on the batch after the children were added, and still reaches them.
  EXPECT_EQ(batch->getChildren().back()->getBlendFunc(), kAdditive);
}

}  // namespace
}  // namespace engine
