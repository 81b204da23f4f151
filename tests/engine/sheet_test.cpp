/*
 * Checks how sprite sheets are read, replaced, removed and rejected, and that damaged pictures
 * yield no sprite. The fixture builds small sheets and PNG files as strings and writes them to its
 * folder; the tests pass the paths to the shared caches and look frames up by name. Messages
 * arrive in `said`, which is cleared before each bad input so that an earlier message can't
 * satisfy a check.
 */
#include <gtest/gtest.h>

#include "engine/core/make.h"
#include "engine/draw/device.h"
#include "engine/draw/sprite.h"
#include "tests/folder.h"

namespace engine {
namespace {

/// A device that counts as real, since pictures are only decoded then.
struct Screen : Device {
  bool isReal() const override { return true; }
};

struct SheetTest : testing::Test, Folder {
  SheetTest() {
    Device::use(&screen);
    write("a/sheet.png", picture());
  }
  // The caches outlive the test, so they are emptied here. That happens while `screen` is still
  // the current device; the former one must be back before `screen` is destroyed, right after this
  // body.
  ~SheetTest() override {
    spriteFrames().removeAll();
    textures().removeAll();
    endFrame();
    Device::use(&before);
  }
  // White, 40 by 20 pixels with four bytes each. The rects in the tests are chosen to fit this
  // size or to miss it.
  static std::string picture() { return Image{40, 20, std::vector<uint8_t>(40 * 20 * 4, 255)}.toPng(); }
  /// Creates a sheet. `frames` consists of results of `frame`.
  static std::string sheet(const std::string& frames, const std::string& pictureName = "sheet.png") {
    return "<plist><dict><key>metadata</key><dict><key>textureFileName</key><string>" + pictureName +
           "</string></dict><key>frames</key><dict>" + frames + "</dict></dict></plist>";
  }
  // Offset and size are the same in each frame; only name, rect and rotation vary.
  static std::string frame(const std::string& name, const std::string& rect, bool rotated = false) {
    return "<key>" + name + "</key><dict><key>rect</key><string>" + rect + "</string><key>offset</key><string>2 -4" +
           "</string><key>size</key><string>30 20</string><key>rotated</key><" + (rotated ? "true" : "false") +
           "/></dict>";
  }

  Screen screen;
  // Initialized before the constructor's body runs, so it still refers to the device that was in
  // use before `screen`.
  Device& before = Device::current();
};

TEST_F(SheetTest, FramesAreRemovedByNameBySheetOrAll) {
  // `y` is 20 by 40 but rotated, so it takes up 40 by 20 in the picture and just fills it.
  const std::string first = write("a/first.plist", sheet(frame("x", "4 2 10 16") + frame("y", "0 0 20 40", true)));
  // uses the picture with the sheet's own name
  const std::string second = write("a/sheet.plist", sheet(frame("x", "0 0 2 2"), ""));
  ASSERT_TRUE(spriteFrames().addSheet(first)) << said;
  Ref<SpriteFrame> x(spriteFrames().find("x"));
  EXPECT_EQ(x->getRect(), Rect(2, 1, 5, 8));  // in points
  // Pixels are halved: the offset 2 -4 becomes 1 -2, and the size 30 20 becomes 15 by 10.
  EXPECT_EQ(x->getOffset(), (Point{1, -2}));
  EXPECT_EQ(x->getOriginalSize(), (Size{15, 10}));
  EXPECT_TRUE(spriteFrames().find("y")->isRotated());

  ASSERT_TRUE(spriteFrames().addSheet(second)) << said;
  EXPECT_EQ(spriteFrames().find("x")->getTexture(), x->getTexture());  // loaded once
  // The second sheet has taken over the name `x`, so only `y` disappears with the first one.
  spriteFrames().removeSheet(first);
  EXPECT_EQ(spriteFrames().find("x")->getRect(), Rect(0, 0, 1, 1));  // from the newer sheet
  EXPECT_FALSE(spriteFrames().find("y"));
  spriteFrames().remove("x");
  // A sheet that has lost a frame no longer counts as loaded, so adding it again brings `x` back.
  EXPECT_FALSE(spriteFrames().isSheetLoaded(second));
  EXPECT_TRUE(spriteFrames().addSheet(second));
  EXPECT_TRUE(spriteFrames().find("x"));

  endFrame();
  Ref<Sprite> shown(Sprite::createWithSpriteFrame(x));
  endFrame();
  // The cached `x` is the second sheet's, which nobody uses. The test and the sprite hold the
  // first sheet's frame, and through it the texture.
  spriteFrames().removeUnused();
  textures().removeUnused();
  EXPECT_FALSE(spriteFrames().find("x"));
  EXPECT_EQ(textures().load(folder + "a/sheet.png"), x->getTexture());  // sprites still hold the texture
}

TEST_F(SheetTest, DamagedSheetsAreRejectedWithAMessage) {
  const std::string good = sheet(frame("x", "0 0 10 10"));
  write("a/cut.png", picture().substr(0, 60));
  struct {
    std::string content, complaint;
  } cases[] = {
      {"", ""},
      {good.substr(0, good.size() / 2), ""},
      {"<plist><string>frames</string></plist>", "no frames"},
      {"<plist><dict><key>frames</key><array/></dict></plist>", "no frames"},
      {sheet("", "missing.png"), "missing.png"},
      {sheet("", "cut.png"), "cut.png"},
      {sheet("", "../a/sheet.png"), "picture"},
      {sheet("", "/etc/passwd"), "picture"},
  };
  // An empty complaint is found in any message, so those cases only check that the file is named.
  for (auto& [content, complaint] : cases) {
    said.clear();
    EXPECT_FALSE(spriteFrames().addSheet(write("a/bad.plist", content))) << content;
    EXPECT_NE(said.find("bad.plist"), said.npos) << content;
    EXPECT_NE(said.find(complaint), said.npos) << said;
  }
  // One bad frame doesn't spoil the sheet: `out` is skipped with a message and `x` is kept. The
  // first rect, for example, is 50 wide in a picture of 40.
  for (const char* rect : {"0 0 50 10", "-2 0 10 10", "0 0 10", "1e99 0 10 10", "nan nan nan nan", "", "x"}) {
    said.clear();
    // Without this, the `x` of the previous round could pass for the one of this sheet.
    spriteFrames().removeAll();
    EXPECT_TRUE(spriteFrames().addSheet(write("a/bad.plist", sheet(frame("out", rect) + frame("x", "0 0 10 10")))));
    EXPECT_FALSE(spriteFrames().find("out")) << rect;
    EXPECT_TRUE(spriteFrames().find("x"));
    EXPECT_NE(said.find("frame out"), said.npos) << rect;
  }
}

TEST_F(SheetTest, DamagedPicturesAreRejected) {
  const std::string good = picture();
  std::string huge = good;
  // These are the highest bytes of the two numbers, so the width of 40 becomes 2130706472.
  huge[16] = huge[20] = 0x7f;  // a huge width and height in the header
  for (const std::string& bytes :
       {std::string(), good.substr(0, 20), good.substr(0, good.size() - 30), huge, std::string(1000, 'x')}) {
    said.clear();
    EXPECT_FALSE(Sprite::create(write("bad.png", bytes)));
    EXPECT_NE(said.find("bad.png"), said.npos);
  }
  EXPECT_FALSE(Sprite::create("missing.png"));
  EXPECT_FALSE(Sprite::createWithSpriteFrameName("missing.png"));
  // The undamaged bytes are accepted, so the rejections above are due to the damage.
  EXPECT_TRUE(Sprite::create(write("good.png", good)));
}

}  // namespace
}  // namespace engine
