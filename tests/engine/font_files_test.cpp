/*
 * Feeds hand-written and damaged font files to the label code and checks what comes out.
 * FontFolder puts the page picture where the tests write their font descriptions, since a
 * description names its page by a bare file name. One test compares drawn pixels with the numbers
 * in kGood. The others damage a file and expect a refusal or the default font, and also an entry
 * in `said` that names the file.
 */
#include "engine/files/files.h"
#include "engine/text/bitmap_label.h"
#include "engine/text/label.h"
#include "tests/folder.h"
#include "tests/picture.h"

namespace engine {
namespace {

/// The page has 8 × 4 white pixels: the left half is "1", the right half "2".
struct FontFolder : Folder {
  FontFolder() { write("page.png", Image{8, 4, std::vector<uint8_t>(8 * 4 * 4, 255)}.toPng()); }
};

struct BitmapLabelTest : PictureTest, FontFolder {};

constexpr const char* kGood =
    "info face=\"x y\" size=4\n"
    "common lineHeight=20 base=4 scaleW=8 scaleH=4 pages=1\n"
    "page id=0 file=\"page.png\"\n"
    "chars count=2\n"
    "char id=49 x=0 y=0 width=4 height=4 xoffset=0 yoffset=0 xadvance=40 page=0\n"
    "char id=50 x=4 y=0 width=4 height=4 xoffset=2 yoffset=16 xadvance=6 page=0\n";

// The advances of 40 and 6 pixels add up to 46, which is 23 points, and the line height of 20
// pixels is 10 points. Each character covers 2 × 2 points.
TEST_F(BitmapLabelTest, DrawsCharactersWithColorAndOffset) {
  BitmapLabel* label = BitmapLabel::create("1?2", write("good.fnt", kGood));
  ASSERT_TRUE(label);
  EXPECT_EQ(label->getContentSize(), (Size{23, 10}));  // two pixels are a point; "?" is missing in the font
  const ColorA red{255, 0, 0}, dark{0, 0, 0};
  label->setAnchorPoint({0, 0});
  label->setColor({255, 0, 0});
  show(label);
  EXPECT_EQ(pixel(0, 9), red);  // "1" is aligned to the top of the line
  EXPECT_EQ(pixel(0, 7), dark);
  EXPECT_EQ(pixel(21, 0), red);  // "2" is aligned to the bottom, one point after the pen
  EXPECT_EQ(pixel(20, 0), dark);
}

struct FontFilesTest : testing::Test, FontFolder {
  ~FontFilesTest() override { endFrame(); }
};

TEST_F(FontFilesTest, DamagedBitmapFontsAreRejectedAndLogged) {
  EXPECT_FALSE(BitmapLabel::create("1", folder + "missing.fnt"));
  const std::string good = kGood;
  // Changes the first match only. `from` must occur in kGood, because replace() throws when find()
  // returns npos.
  const auto with = [&](std::string from, std::string to) {
    return std::string(good).replace(good.find(from), from.size(), to);
  };
  // The cut at 60 ends just before scaleH. With x=5 the right edge of "2" is at 5 + 4 = 9, beyond
  // the page width of 8.
  const std::string cases[] = {"",
                               "\x42\x4d\x46\x03binary",
                               good.substr(0, 60),
                               good.substr(0, good.find("xadvance")),
                               with("x=4", "x=5"),
                               with("height=4", "height=99999999999"),
                               with("y=0", "y=-1"),
                               with("page.png", "none.png"),
                               with("lineHeight=20", "lineHeight=x")};
  for (size_t i = 0; i < std::size(cases); ++i) {
    // Cleared so that each case has to log its own failure.
    said.clear();
    const std::string name = "bad" + std::to_string(i) + ".fnt";
    EXPECT_FALSE(BitmapLabel::create("1", write(name, cases[i]))) << i;
    EXPECT_NE(said.find(name), said.npos) << i;
  }
}

TEST_F(FontFilesTest, DamagedFontFileIsLoggedAndReplacedByTheDefault) {
  // This font has to be installed on the machine that runs the test.
  const auto whole = files().read("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc");
  for (const auto& bytes : {std::string("no font"), whole.value().substr(0, 5000)}) {
    // The sizes give two names, cut7.ttf and cut5000.ttf. `said` isn't cleared in this loop, so
    // with a shared name the first message would also satisfy the second check.
    const std::string file = write("cut" + std::to_string(bytes.size()) + ".ttf", bytes);
    EXPECT_EQ(Label::create("说", file, 12)->getContentSize(), measureText("说", "Helvetica", 12));
    EXPECT_NE(said.find(file), said.npos);
  }
}

}  // namespace
}  // namespace engine
