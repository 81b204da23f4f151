/*
 * Plays frame animations on a stage and compares what they show, tick by tick, with short strings
 * such as "001122!". The fixture writes plists over one shared picture, act puts an animation on
 * the stage, and film steps the director, noting one letter per tick and a "!" when the delegate
 * is called. As the fixture is itself the delegate, pictures and calls land in the same string,
 * which fixes their order too. Its destructor clears the stage and the shared caches, so that the
 * next test loads its sheets afresh.
 */
#include "Classes/pictures/animation.h"

#include <gtest/gtest.h>

#include "Classes/lib/failure.h"
#include "Classes/lib/sheets.h"
#include "engine/draw/sprite.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "tests/folder.h"

namespace {

/// Creates sheets with a row of frames, each one point wide. A frame's position in the row identifies it.
struct FrameAnimationTest : testing::Test, Folder, QZAnimationDelegate {
  FrameAnimationTest() {
    write("pictures/row.png", Image{32, 8, std::vector<uint8_t>(32 * 8 * 4, 255)}.toPng());
    director().replaceScene(scene);
    director().runFrame(0);
  }
  ~FrameAnimationTest() override {
    scene = nullptr;
    director().clear();
    spriteFrames().removeAll();
    textures().removeAll();
    setFailureHandler(nullptr);
  }

  // Gives frame i the pixel rectangle {2i, 0, 2, 8}. With two pixels to a point, frame 3 begins at
  // pixel 6, which is point 3. The shared row.png is 32 pixels wide and so has room for 16 frames.
  std::string sheet(const std::string& name, const std::vector<std::string>& frames) {
    std::string rows;
    for (size_t i = 0; i < frames.size(); ++i)
      rows += "<key>" + frames[i] + ".png</key><dict><key>rect</key><string>" + std::to_string(i * 2) +
              " 0 2 8</string><key>offset</key><string>6 2</string><key>size</key><string>20 20</string></dict>";
    return write("pictures/" + name,
                 "<plist><dict><key>metadata</key><dict><key>textureFileName</key><string>row.png</string></dict>"
                 "<key>frames</key><dict>" +
                     rows + "</dict></dict></plist>");
  }
  // Turns the left edge of the frame's rectangle, in points, into a digit, so the third frame of a
  // sheet gives '2'. A null frame gives '-'.
  static char letter(const SpriteFrame* frame) {
    return frame ? static_cast<char>('0' + static_cast<int>(frame->getRect().minX())) : '-';
  }

  /// Creates an animation on the stage. Each frame lasts two ticks.
  QZAnimation* act(const QZAnimation::Descriptions& layers) {
    auto* animation = QZAnimation::create(layers, this, 2.f / 30);
    scene->addChild(animation);
    return animation;
  }
  /// Returns the frame of a layer now and after each tick; "!" = the delegate was called.
  std::string film(QZAnimation* animation, int layer, int ticks) {
    seen.clear();
    // The delegate may remove the animation from the stage while the loop below is still reading
    // its sprite.
    Ref<QZAnimation> held(animation);
    auto* sprite = static_cast<Sprite*>(animation->getChildByTag(layer));
    // Round 0 notes the picture before any time has passed, so n ticks give n + 1 letters.
    for (int i = 0; i <= ticks; ++i) {
      if (i > 0) director().runFrame(1.f / 30);
      seen += letter(sprite->getSpriteFrame());
    }
    return seen;
  }
  // The call comes during a director frame, so its "!" stands before the letter of the tick that
  // ended the animation.
  void animationFinishedPlaying(QZAnimation* animation) override {
    seen += '!';
    if (finished) finished(animation);
  }

  Ref<Scene> scene{Scene::create()};
  std::string seen;
  std::function<void(QZAnimation*)> finished;
  // These initialisers run before the constructor's body, so the sheets are written before row.png
  // exists. That works because a sheet merely names its picture. In the body sheet, walk has the
  // letters 0 to 2 and die has 3 to 5.
  const std::string body = sheet("7.plist", {"7_walk_0", "7_walk_1", "7_walk_2", "7_die_0", "7_die_1", "7_die_3"});
  const std::string weapon = sheet("8.plist", {"8_0", "8_1"});
};

TEST_F(FrameAnimationTest, LayersAreSynchronised) {
  auto* animation = act({QZAnimationDesc::create(weapon), QZAnimationDesc::create(body, "walk")});
  // The body has three frames and the weapon two. Without a loop the weapon waits on its last
  // frame, even while the body repeats; in a loop it wraps after its own two frames. A repeat
  // begins at the start index again, and a start beyond the end becomes the last frame. In a loop,
  // the start index replaces just the first letter: "0011220" becomes "2011220".
  struct {
    const char* what;
    bool loops;
    unsigned repeats;
    float delay;
    unsigned start;
    const char *weapon, *body;
  } cases[] = {
      {"once", false, 1, 0, 0, "001111111", "001122!222"},
      {"three times", false, 3, 0, 0, "0011111111111111111111", "001122001122001122!2222"},
      {"from the middle", false, 0, 0, 1, "1111111", "1122!222"},
      {"again from the middle", false, 2, 0, 1, "11111111111", "11221122!222"},
      {"from beyond the end", false, 1, 0, 9, "11111", "22!222"},
      {"after a while", false, 1, .1f, 0, "000001111111", "000001122!22"},
      {"for ever", true, 1, 0, 0, "0011001100110", "0011220011220"},
      {"for ever, with another picture first", true, 1, 0, 2, "1011001", "2011220"},
  };
  for (auto& c : cases) {
    for (int layer : {0, 1}) {
      const std::string expected = layer ? c.body : c.weapon;
      animation->setIfLoop(c.loops);
      animation->setRepeatTimes(c.repeats);
      animation->play(c.delay, c.start);
      // The "!" marks take no tick: "001122!222" has ten characters, hence nine letters and eight
      // ticks.
      const auto told = std::count(expected.begin(), expected.end(), '!');
      std::string shown = film(animation, layer, static_cast<int>(expected.size() - 1 - told));
      // The delegate is called for the whole animation, and the weapon's strings leave that out.
      if (layer == 0) std::erase(shown, '!');
      EXPECT_EQ(shown, expected) << c.what << ", layer " << layer;
    }
  }
  // With one tick per frame, the new delay holds from the next play on.
  animation->setIfLoop(false);
  animation->setDelayPerUnit(1.f / 30);
  animation->play(0, 0);
  EXPECT_EQ(film(animation, 1, 3), "012!2");
}

TEST_F(FrameAnimationTest, PartsPlayInOrder) {
  // Each part is a first frame, a last frame and a number of rounds. They give 0101, then 2, then
  // 12: a last frame of -1 or 9 ends at the last one there is. A first frame beyond the end, or
  // zero rounds, adds nothing, which leaves seven frames.
  const std::vector<QZAnimationDesc::SubPart> parts{{0, 1, 2}, {2, -1, 1}, {1, 9, 1}, {4, 5, 3}, {0, 0, 0}};
  auto* animation = act({QZAnimationDesc::create(body, "walk", parts)});
  EXPECT_EQ(animation->getFrameCount(), 7u);
  std::string order;
  for (unsigned i = 0; i < 8; ++i) order += letter(animation->getSpriteFrameByIndex(i, 0));
  EXPECT_EQ(order, "0101212-");
  EXPECT_EQ(animation->getSpriteFrameByIndex(0, 1), nullptr);
  // Index 3 is the second 1 of "0101212", so the pictures 1, 2, 1, 2 remain, for two ticks each.
  animation->play(0, 3);
  EXPECT_EQ(film(animation, 0, 8), "11221122!2");
  animation->displayStaticFrame(2);
  EXPECT_EQ(film(animation, 0, 3), "0000");
  EXPECT_EQ(animation->getCurrentFrameIndex(), 0);  // the first frame with the same picture
  // Index 7 is one past the end, and the picture stays as it was.
  animation->displayStaticFrame(7);
  EXPECT_EQ(film(animation, 0, 0), "0");
}

TEST_F(FrameAnimationTest, FindsFramesByTheirNames) {
  const std::string picture = write("face.png", Image{4, 8, std::vector<uint8_t>(4 * 8 * 4, 255)}.toPng());
  // The frame is called a_0 but the sheet a.b, and the lookup finds nothing.
  const std::string dotted = sheet("a.b.plist", {"a_0"});
  write("cut.plist", "<plist><dict>");
  struct {
    std::string path, prefix;
    unsigned frames;
    bool shows;
  } cases[] = {
      {body, "walk", 3, true},
      {body, "die", 2, true},  // up to the first missing one
      {body, "fly", 0, false},
      {weapon, "", 2, true},
      {picture, "", 0, true},
      {dotted, "", 0, false},
      {folder + "cut.plist", "", 0, false},
  };
  for (auto& c : cases) {
    auto* animation = act({QZAnimationDesc::create(c.path, c.prefix)});
    EXPECT_EQ(animation->getFrameCount(), c.frames) << c.path << c.prefix;
    animation->play(0, 0);
    // A plain picture counts no frames but is still shown, with index 0. An index of -1 means that
    // nothing is shown.
    EXPECT_EQ(animation->getCurrentFrameIndex(), c.shows ? 0 : -1) << c.path << c.prefix;
    EXPECT_EQ(film(animation, 0, 9).find('!') != std::string::npos, true) << "nobody waits for ever";
  }
  EXPECT_FALSE(QZAnimationDesc::create(folder + "none.plist"));
  // In points, the offset is (3, 1) and the picture measures 1 by 4. Taking half of that size from
  // the offset gives the corner (2.5, -1), relative to the centre.
  EXPECT_EQ(act({QZAnimationDesc::create(body, "walk")})->getBoundingBoxByFrameIndex(1), Rect(2.5f, -1, 1, 4));
  EXPECT_EQ(act({QZAnimationDesc::create(body, "walk")})->getBoundingBoxByFrameIndex(3), Rect());
}

TEST_F(FrameAnimationTest, AnimationsShareTheirSheets) {
  Ref<QZAnimation> first(act({QZAnimationDesc::create(body, "walk")}));
  Ref<QZAnimation> second(act({QZAnimationDesc::create(body, "die")}));
  // Both the stage and the local reference must let go before endFrame, or the animation would
  // still hold its sheet.
  const auto drop = [&](Ref<QZAnimation>& animation) {
    animation->removeFromParent();
    animation = nullptr;
    endFrame();
  };
  drop(first);
  EXPECT_TRUE(spriteFrames().find("7_walk_0.png"));
  drop(second);
  EXPECT_FALSE(spriteFrames().find("7_walk_0.png"));

  qz_preload_plist_img_res(body, false);
  const SpriteFrame* loaded = spriteFrames().find("7_walk_0.png");
  first = act({QZAnimationDesc::create(body, "walk")});
  drop(first);
  // The same pointer shows that the frames have stayed in the cache and weren't removed and loaded
  // again.
  EXPECT_EQ(spriteFrames().find("7_walk_0.png"), loaded) << "a level had loaded it before";
}

TEST_F(FrameAnimationTest, TheDelegateMayRestartOrReleaseIt) {
  auto* animation = act({QZAnimationDesc::create(body, "die")});
  finished = [](QZAnimation* it) { it->play(0, 0); };
  animation->play(0, 0);
  // The restart happens inside the call, so the 3 after each "!" belongs to the same tick and no
  // tick is lost between rounds.
  EXPECT_EQ(film(animation, 0, 9), "3344!3344!33") << "begins anew at once";
  const Weak<QZAnimation> watched(animation);
  finished = [](QZAnimation* it) { it->removeFromParent(); };
  // The frames are run without film, whose own reference would keep the animation alive until it
  // returns.
  for (int i = 0; i < 9; ++i) director().runFrame(1.f / 30);
  EXPECT_FALSE(watched);
}

TEST_F(FrameAnimationTest, PausesWithItsOwner) {
  auto* animation = act({QZAnimationDesc::create(body, "walk")});
  Ref<ActionManager> battle(make<ActionManager>());
  animation->setAnimationActionManager(battle);
  animation->play(0, 0);
  // Once it has its own action manager, the director's frames no longer move it; battle->update
  // does.
  EXPECT_EQ(film(animation, 0, 4), "00000");
  battle->update(2.f / 30);
  EXPECT_EQ(film(animation, 0, 0), "1");
  // The clip is a copy of the moment: it still shows picture 1 after the animation has gone on to
  // 2.
  Ref<QZAnimationClip> still(animation->displayClip());
  animation->pause();
  battle->update(1);
  EXPECT_EQ(film(animation, 0, 0), "1");
  animation->resume();
  battle->update(1);
  EXPECT_EQ(film(animation, 0, 0), "2");
  EXPECT_EQ(letter(static_cast<Sprite&>(*still->getChildren()[0]).getSpriteFrame()), '1');
}

TEST_F(FrameAnimationTest, AMissingAnimationIsReported) {
  std::string tips;
  setFailureHandler([&](AfterFailure next, std::string_view text) {
    tips += text;
    EXPECT_EQ(next, AfterFailure::gameEnded);
  });
  // The last argument keeps an empty animation from being reported, as the empty tips show; act
  // leaves it out.
  EXPECT_EQ(QZAnimation::create({}, this, 1, true)->getRepeatTimes(), 1u);
  EXPECT_EQ(tips, "");
  auto* animation = act({});
  EXPECT_EQ(tips, "游戏资源已损坏，请重新安装游戏(ERROR_ANI_2)");
  animation->play(0, 0);
  animation->displayStaticFrame(0);
  EXPECT_EQ(animation->getCurrentFrameIndex(), -1);
  EXPECT_EQ(animation->getBoundingBoxByFrameIndex(0), Rect());
}

}  // namespace
