/*
 * Checks how sprite sheets are loaded, counted by their users and released, and how a sheet leads
 * to its picture file. The fixture writes two sheets that share one picture into a folder. Sheet
 * counts, frames and textures are global, so its destructor empties them for the next test.
 */
#include "Classes/lib/sheets.h"

#include <gtest/gtest.h>

#include "engine/draw/sprite_frame.h"
#include "tests/folder.h"

using namespace engine;

namespace {

struct SheetUsersTest : testing::Test, Folder {
  SheetUsersTest() {
    // 4 × 4 pixels of four bytes each make the 64 bytes.
    write("ui/a.png", Image{4, 4, std::vector<uint8_t>(64, 255)}.toPng());
    write("ui/b.plist", sheet("a.png"));
  }
  ~SheetUsersTest() override {
    qz_releaseGlobalResStateDict();
    spriteFrames().removeAll();
    textures().removeAll();
    endFrame();
  }
  static std::string sheet(const std::string& picture) {
    return "<plist><dict><key>metadata</key><dict><key>textureFileName</key><string>" + picture +
           "</string></dict><key>frames</key><dict><key>x.png</key><dict><key>rect</key><string>0 0 2 2</string>"
           "</dict></dict></dict></plist>";
  }

  // Names no picture, so the sheet's own name must lead to a.png; b.plist names it outright.
  const std::string a = write("ui/a.plist", sheet("")), missing = folder + "none.plist";
};

TEST_F(SheetUsersTest, SheetStaysLoadedForItsLastUser) {
  const auto loaded = [] { return spriteFrames().find("x.png") != nullptr; };
  qz_preload_plist_img_res(a, true);
  qz_preload_plist_img_res(a, true);
  // Takes the frames away while two users are still counted. The next preload must load them
  // again, not just raise the count.
  spriteFrames().removeAll();
  qz_preload_plist_img_res(a, true);
  EXPECT_TRUE(loaded()) << "whoever comes finds the frames";
  qz_remove_plist_img_res(a);
  qz_remove_plist_img_res(a);
  EXPECT_EQ(qz_get_plist_img_res_retain_cnt(a), 1u);
  EXPECT_TRUE(loaded());
  qz_remove_plist_img_res(a);
  EXPECT_EQ(qz_get_plist_img_res_retain_cnt(a), 0u);
  EXPECT_FALSE(loaded());

  qz_preload_plist_img_res(a, false);
  qz_remove_plist_img_res(a);
  EXPECT_TRUE(loaded()) << "nobody has counted it";
  qz_preload_plist_img_res(a, true);
  // Forgets the count but not that a user is still to leave: the first removal after it is put
  // down to that user, the second to the new one.
  qz_releaseGlobalResStateDict();
  qz_preload_plist_img_res(a, true);
  qz_remove_plist_img_res(a);
  EXPECT_TRUE(loaded()) << "one from before has gone, not the new one";
  qz_remove_plist_img_res(a);
  EXPECT_FALSE(loaded());
  // A sheet without a file must pass through both calls without a crash.
  qz_preload_plist_img_res(missing, true);
  qz_remove_plist_img_res(missing);
}

TEST_F(SheetUsersTest, AChangedSheetIsReadAgain) {
  qz_preload_plist_img_res(a, false);
  write("ui/a.plist", "<plist><dict><key>frames</key><dict/></dict></plist>");
  qz_preload_plist_img_res(a, false);
  EXPECT_FALSE(spriteFrames().find("x.png"));
}

TEST_F(SheetUsersTest, ReturnsTheFileOfItsTexture) {
  EXPECT_EQ(qz_plist_img_name(a), folder + "ui/a.png");
  EXPECT_EQ(qz_plist_img_name(folder + "ui/b.plist"), folder + "ui/a.png");
  EXPECT_EQ(qz_plist_img_name("no/sheet.plist"), "no/sheet.png");
  // Holding the old texture keeps its address taken, so a newly loaded one can't look the same by
  // chance.
  Ref<Texture> old(textures().load(folder + "ui/a.png"));
  qz_remove_plist_img_texture(folder + "ui/b.plist");
  EXPECT_NE(textures().load(folder + "ui/a.png"), old);
}

TEST(FileNames, FileNamesAreTheEndsOfPaths) {
  // A path that ends in a slash has no file name and comes back whole.
  for (auto [path, name] : {std::pair{"dir/", "dir/"}, {"x.png", "x.png"}, {"a/b/x.png", "x.png"}, {"", ""}})
    EXPECT_EQ(_file_name_from_path(path), name);
  EXPECT_FALSE(isFileExist(""));
  EXPECT_FALSE(isFileExist("/no/such/file"));
  EXPECT_TRUE(isFileExist("/proc/self/exe"));
}

}  // namespace
