/*
 * Checks the way from the packer's lists and tables to the files that the game loads. Most tests
 * write a few rows into the fixture's folder, pack them, and read the result back with the code of
 * the game or the engine, such as the cipher, the settings, the sprite frames and the bitmap
 * fonts. Others make a mistake on purpose and compare the problem that `check` returns or the
 * exception that packing throws. Sprite frames are shared, so tests that add a sheet remove it
 * when they are done.
 */
#include "tools/contentpack/pack.h"

#include <gtest/gtest.h>
#include <json/reader.h>

#include <cstdlib>
#include <filesystem>

#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "engine/core/make.h"
#include "engine/draw/sprite_frame.h"
#include "engine/text/bitmap_font.h"
#include "tests/folder.h"
#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/icons.h"
#include "tools/contentpack/makers/music.h"
#include "tools/contentpack/makers/number_fonts.h"
#include "tools/contentpack/makers/pictures.h"
#include "tools/contentpack/makers/sheet.h"
#include "tools/contentpack/makers/sounds.h"
#include "tools/contentpack/tables.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

/// Content in which all lists are empty.
struct PackTest : testing::Test, Folder {
  PackTest() {
    // The tests decrypt the packed tables with this same key, so both must be changed together.
    write("config.json", R"({"data_key": "12345678"})");
    fs::create_directories(folder + "/tables");
    for (const char* list : {"ui/frames.tsv", "ui/sizes.tsv", "ui/captions.tsv", "fonts/numbers.tsv",
                             "figures/poses.tsv", "figures/animations.tsv", "sounds.tsv"})
      write(list, "");
  }
  ~PackTest() override { engine::endFrame(); }
  std::string packed(const std::string& name) { return readFile(folder + "/out/" + name); }
  /// Generates only the files that `add` adds, since generating everything takes several seconds.
  void make(const std::function<void(Work&)>& add) {
    Work work;
    add(work);
    work.finish(folder + "/out");
  }
};

/// Creates a picture of one colour with a transparent border. The first visible pixel is white.
engine::Image patch(int width, int height, int left, int top, int right, int bottom, uint8_t grey) {
  // The bytes start as zeroes, which is transparent, so the border needs no drawing. Borders that
  // meet leave nothing visible: 8 by 8 pixels with 4 on each side stay empty.
  engine::Image image{width, height, std::vector<uint8_t>(static_cast<size_t>(width * height * 4))};
  // All four channels get the same value, alpha included, so a grey of 77 is also partly
  // transparent.
  for (int y = top; y < height - bottom; ++y)
    for (int x = left; x < width - right; ++x)
      std::fill_n(&image.pixels[static_cast<size_t>((y * width + x) * 4)], 4, x == left && y == top ? 255 : grey);
  return image;
}

TEST_F(PackTest, TablesAreEncryptedAndKeepTheirNumbers) {
  write("tables/item.json", R"(// items for the bag
{ "a": {"id": 503031, "type": 11, "name": "灵魂 // \"x\"", "rates": [ 0.0, 1 ] } })");  // 0.0 must not become 0
  packTables(folder, folder + "/out");
  // The comment is gone, but the two slashes inside the name must stay. The keys come out in
  // alphabetical order, whatever their order in the source.
  EXPECT_EQ(qzDesDecrypt("12345678", packed("database/item.sdb"), DES_TEXT),
            R"({"a":{"id":503031,"name":"灵魂 // \"x\"","rates":[0.0,1],"type":11}})");
  // Nobody wrote this table, and it is still packed, as an object without rows.
  EXPECT_EQ(qzDesDecrypt("12345678", packed("database/role.sdb"), DES_TEXT), "{}");
  EXPECT_EQ(AppConfig(folder + "/out/config.json").get("data_key"), "12345678");
}

TEST_F(PackTest, RowsOnlyNeedValuesOfTheirOwn) {
  // The row `usual` holds defaults and isn't packed itself. The row 1001 takes `zOrder` -1 from
  // it, but keeps its own `effectValue` 2 instead of 1. The packer adds the rest: `id` from the
  // row's name, `type` from the table, and `boudingCount` 2 from the length of the list. The null
  // becomes a box at -9999.
  write("tables/bullet.json", R"({"usual": {"zOrder": -1, "effectValue": 1},
                                  "1001": {"effectValue": 2, "boudings": [null, [1, 2, 3, 4]]}})");
  packTables(folder, folder + "/out");
  EXPECT_EQ(qzDesDecrypt("12345678", packed("database/bullet.sdb"), DES_TEXT),
            R"({"1001":{"boudingCount":2,"boudings":[[0,-9999,0,0],[1,2,3,4]],)"
            R"("effectValue":2,"id":1001,"type":4,"zOrder":-1}})");
}

TEST_F(PackTest, SplittingTablesDoesntChangeTheResult) {
  const std::string levels = R"({"id": 7, "name": "a"})", more = R"({"id": 8})",
                    bat = R"("300": {"id": 300, "pace": 1.0})", wolf = R"("302": {"id": 302 /* x */, "name": "狼"})",
                    frog = R"("301": {"id": 301})";
  // Removes the tables after packing, so the second call sees only the files written after the
  // first one. Otherwise the whole tables would still lie beside their parts.
  const auto pack = [&] {
    packTables(folder, folder + "/out");
    fs::remove_all(folder + "/tables");
    return packed("database/enemy.sdb") + packed("database/sublevel.sdb");
  };
  write("tables/enemy.json", "{" + bat + "," + frog + "," + wolf + "}");
  write("tables/sublevel.json", R"({"1": [)" + levels + "," + more + "]}");
  const std::string whole = pack();
  // The three enemies now come from three places: the table's own file, a file in the folder of
  // the table's name, and a file of fighters. They are also read in another order than before,
  // which must not show in the result.
  write("tables/enemy.json", "{" + wolf + "}");
  write("tables/enemy/flies.json", "// of the air\n{" + bat + "}");
  // A file of fighters can hold rows of more than one table, so their tables' names form the
  // outermost level.
  write("fighters/jumps.json", R"({"enemy": {)" + frog + R"(}, "bullet": {"usual": {"zOrder": 1}}})");
  // Both files use the key "1". Their lists must be joined to 7, 8, and neither may replace the
  // other.
  write("tables/sublevel/a.json", R"({"1": [)" + levels + "]}");
  write("tables/sublevel/b.json", R"({"1": [)" + more + "]}");
  EXPECT_EQ(pack(), whole);
}

TEST_F(PackTest, MistakesInTablesAreReportedWithRowAndKey) {
  const std::string texts = R"("name": "", "type_info": "", "introduction": "")";
  const std::string good = R"({"a": {"id": 1, "type": 12, )" + texts + "}}";
  // These two tables stay in place during all cases. That is why the id 1 counts as taken by
  // equip, and why the illustration has an item to point to.
  write("tables/equip.json", good);
  write("tables/item_illustrated.json", R"({"a": {"id": 9, "type": 37, "item_id": 1, "origins": [1, 0]}})");
  EXPECT_EQ(check(folder), Problems{});
  // `problem` is a string and not a pointer, because one of the expected messages contains the
  // folder.
  const struct {
    const char *table, *text;
    std::string problem;
  } cases[] = {
      {"item", "{\"a\": {}\n \"b\": {}}", "item.json: * Line 2, Column 2"},
      {"item", R"({"a": {"id": 2, "type": 11}, "a": {"id": 3, "type": 11}})", "Duplicate key: 'a'"},
      {"item", "[]", "item.json: must be an object of rows"},
      {"item", R"({"a": {"id": "2", "type": 11}})", "item.json: a: id: must be a whole number"},
      {"item", R"({"a": {"id": 2, "type": 12}})", "item.json: a: type: must be 11"},
      {"stone", R"({"b": {"id": 1, "type": 19}})", "stone.json: b: id: 1 is taken in equip"},
      {"sublevel", R"({"100001": [{"id": 7}, {"id": 7}]})", "sublevel.json: 7: id: 7 is taken"},
      {"../fighters/frogs", R"({"enemy": {}, "pets": {}})", "fighters/frogs.json: pets: the game has no such table"},
      {"../fighters/frogs", R"({"equip": {"b": {"id": 1}}})", "fighters/frogs.json: b: id: 1 is taken in equip"},
      {"item/more", R"({"a": {"id": 2, "type": 12}})", "item/more.json: a: type: must be 11"},
      {"equip/more", good.c_str(), "equip/more.json: a: is taken in " + folder + "/tables/equip.json"},
      {"items", "{}", "items.json: the game has no such table"}};
  for (const auto& [table, text, problem] : cases) {
    // The names may contain a path: "item/more" is a part of the table item, and
    // "../fighters/frogs" leaves the folder of the tables.
    const std::string file = std::string("tables/") + table + ".json";
    write(file, text);
    const Problems problems = check(folder);
    // Exactly one problem is allowed, so a mistake must not cause further messages about the same
    // row.
    ASSERT_EQ(problems.size(), 1u) << text;
    EXPECT_NE(problems[0].find(problem), std::string::npos) << problems[0];
    // The next case must start from the correct tables again.
    fs::remove(folder + "/" + file);
  }
}

TEST_F(PackTest, PicturesAreDrawnFromTheLists) {
  // The braces stand for three names, with a, 1 and 2, all on the sheet x. The picture with a lies
  // on a second sheet as well, and the word `file` asks for a picture outside of any sheet.
  write("ui/frames.tsv", "btn_text_{a,1-2}.png\tx\nbtn_text_a.png\tsome/sheet\nb/loose.png\tfile\n");
  // With `-` the width follows from the caption, so the two characters of `btn_text_a` need more
  // room than the single one of `btn_text_2`. The height is 16 for both.
  write("ui/sizes.tsv", "btn_text_*\t-\t16\n*\t20\t10\n");
  write("ui/captions.tsv", "btn_text_*\t好\n");
  // The pattern in the main list fits this name, too, but the row with the exact name decides.
  write("ui/captions/mine.tsv", "btn_text_a.png\t确定\n");
  // The drawn picture replaces the generated one. Its 6 by 4 pixels are 3 by 2 in the engine's
  // units, which are two pixels wide.
  write("ui/drawn/btn_text_1.png", patch(6, 4, 0, 0, 0, 0, 77).toPng());
  write("tables/item.json", R"({"a": {"id": 503031, "type": 11, "resource_id": 5, "name": "灵魂", "grade": 2,
                               "type_info": "", "introduction": ""}})");
  EXPECT_EQ(check(folder), Problems{});
  Problems none;
  std::vector<PictureEntry> wanted = readPictureEntries(folder + "/ui", none);
  // Icons aren't in the lists. They follow from the tables: the item's `resource_id` 5 becomes
  // `interface/items/5.png`.
  std::ranges::copy(icons(Tables(folder, none)), std::back_inserter(wanted));
  make([&](Work& work) { addPictures(wanted, folder + "/ui/drawn", work); });
  auto& frames = engine::spriteFrames();
  ASSERT_TRUE(frames.addSheet(folder + "/out/interface/x/x.plist"));
  EXPECT_GT(frames.find("btn_text_a.png")->getOriginalSize().width,
            frames.find("btn_text_2.png")->getOriginalSize().width);
  EXPECT_EQ(frames.find("btn_text_2.png")->getOriginalSize().height, 16);
  EXPECT_EQ(frames.find("btn_text_1.png")->getOriginalSize(), (engine::Size{3, 2})) << "a drawn one comes first";
  EXPECT_TRUE(fs::exists(folder + "/out/some/sheet.plist"));
  EXPECT_TRUE(fs::exists(folder + "/out/b/loose.png"));
  EXPECT_TRUE(fs::exists(folder + "/out/interface/items/5.png"));
  frames.removeAll();
}

TEST_F(PackTest, MistakesInListsAreReported) {
  write("ui/frames.tsv", "a.png\tx\na.png\tx\nb.png\nc.png\tx\n");
  // The pattern fits a.png and b.png, so c.png is left without a size. The only caption belongs to
  // b.png, so a.png is left without one. For c.png just the size is reported and not the caption.
  write("ui/sizes.tsv", "[ab].png\t-\t16\n");
  write("ui/captions.tsv", "b.png\tB\n");
  EXPECT_EQ(check(folder),
            (Problems{folder + "/ui/frames.tsv:2: a.png: must name a sheet, and each only once",
                      folder + "/ui/frames.tsv:3: b.png: must name a sheet, and each only once",
                      folder + "/ui/captions.tsv: no row fits a.png", folder + "/ui/sizes.tsv: no row fits c.png"}));
}

TEST_F(PackTest, TwoRowsWithTheSameNameAreReported) {
  write("sounds.tsv", "hit\t.1\t0\n");
  write("sounds/more.tsv", "# louder\n\nhit\t.2\t0\n");
  try {
    make([&](Work& work) { addSounds(folder + "/sounds.tsv", work); });
    // Reached only if nothing was thrown. `FAIL` leaves the test by returning, so the handler
    // below doesn't catch it.
    FAIL();
  } catch (const std::runtime_error& problem) {
    EXPECT_EQ(problem.what(), folder + "/sounds/more.tsv:3: hit: is taken in " + folder + "/sounds.tsv:1");
  }
}

TEST_F(PackTest, AnimationWithoutKeysIsReported) {
  // The row ends after the name of the motion, where its keys should follow. Packing throws here,
  // and doesn't collect problems as `check` does.
  write("figures/animations.tsv", "1\twalk\n");
  try {
    packPictures(folder, folder + "/out");
    FAIL();
  } catch (const std::runtime_error& problem) {
    EXPECT_EQ(problem.what(), folder + "/figures/animations.tsv:1: walk: no keys");
  }
}

TEST(Art, StretchedFramesKeepTheirCornersInTheOuterThirds) {
  Problems problems;
  // This is the real content and not the fixture's folder, so the test must run in the directory
  // that contains `content`.
  const auto all = readPictureEntries("content/ui", problems);
  EXPECT_EQ(problems, Problems{});
  int seen = 0;
  for (const PictureEntry& wanted : all) {
    const bool stretched = wanted.has("btn_common") || wanted.has("btn_list_item") || wanted.has("substrate") ||
                           wanted.has("capsule") || wanted.has("lab_common") || wanted.has("frm_board_bg_") ||
                           wanted.has("wnd_common") || wanted.has("item_info_bg");
    // Pictures of a single corner or edge are passed over, as only whole frames have all their
    // corners in the outer thirds.
    if (!stretched || wanted.has("corner") || wanted.has("edge")) continue;
    ++seen;
    const engine::Image image = art::paint(wanted);
    const auto at = [&](int x, int y, int k) {
      return image.pixels[static_cast<size_t>((y * image.width + x) * 4 + k)];
    };
    // The first column and row behind the outer third. In a picture 30 wide this is column 11, and
    // its mirror image is column 18. Whatever lies between them is stretched, so both must look
    // alike in each row.
    const int x = image.width / 3 + 1, y = image.height / 3 + 1;
    for (int row = 0; row < image.height; ++row)
      for (int k = 0; k < 4; ++k)
        ASSERT_NEAR(at(x, row, k), at(image.width - 1 - x, row, k), 4) << wanted.name << " changes along row " << row;
    // From top to bottom only the alpha channel is compared, so the colour may change on the way
    // down.
    for (int column = 0; column < image.width; ++column)
      ASSERT_NEAR(at(column, y, 3), at(column, image.height - 1 - y, 3), 4) << wanted.name << ", column " << column;
  }
  // If the names in the lists change, the loop could pass without looking at a single frame. This
  // number prevents that.
  EXPECT_GT(seen, 25);
}

TEST_F(PackTest, GameReadsNumberFonts) {
  write("fonts/numbers.tsv", "# name\theight\tcolour\tcharacters\nfont_x\t20\tgold\t万 \n");
  const auto draw = [&] { make([&](Work& work) { addNumberFonts(folder + "/fonts/numbers.tsv", work); }); };
  draw();
  const auto* font = engine::BitmapFont::load(folder + "/out/fonts/font_x.fnt");
  ASSERT_TRUE(font);
  EXPECT_EQ(font->getLineHeight(), 20);
  // The row names only two further characters, yet the font must contain the digits as well.
  for (const char32_t character : U"0123456789万") {
    // The range of a string literal includes the zero at its end, for which there is no glyph.
    if (!character) break;
    const auto* glyph = font->find(character);
    ASSERT_TRUE(glyph) << static_cast<int>(character);
    EXPECT_GT(glyph->place.size.height, 14);
    EXPECT_GE(glyph->place.minY(), 0);
    EXPECT_LE(glyph->place.maxY(), 20);
    // The visible part must be in the middle of the space that the character takes up, with a
    // tolerance of 2.
    EXPECT_NEAR(glyph->place.center().x, glyph->advance / 2, 2);
  }
  EXPECT_GT(font->find(U' ')->advance, 2);

  // The same list must give the same bytes after the output has been deleted, so drawing may not
  // depend on chance or on earlier files.
  const std::string before = packed("fonts/font_x.png");
  fs::remove_all(folder + "/out");
  draw();
  EXPECT_EQ(packed("fonts/font_x.png"), before);
}

TEST_F(PackTest, MusicIsGeneratedFromText) {
  // At 60 beats a minute a beat lasts one second. Each sign is half a beat: `00` is one second of
  // silence, and `1---` is a note of two seconds.
  write("music/a.txt", "# a beat of silence, and two of one note\nbeats 60\npitch 440\nflute 00 | 1---\ndrum 0\n");
  write("music/.#a.txt", "not a tune, but a hidden file of an editor");
  const auto play = [&] { make([&](Work& work) { addMusic(folder + "/music", work); }); };
  play();
  const std::string sound = packed("sounds/bgm/a.mp3").substr(44);  // the samples after the file header
  const auto heard = reinterpret_cast<const int16_t*>(sound.data());
  const auto second = static_cast<size_t>(kSoundRate);
  // Three seconds of samples with two bytes each, so there is a single channel.
  ASSERT_EQ(sound.size(), 3 * second * sizeof *heard);
  // Counts in one second how often the wave rises through zero. This happens once in each period,
  // so a note of 440 Hz gives about 440.
  const auto waves = [&](size_t from) {
    int count = 0;
    for (size_t i = from + 1; i < from + second; ++i) count += heard[i - 1] < 0 && heard[i] >= 0;
    return count;
  };
  EXPECT_NEAR(waves(second), 440, 3);
  // The first second isn't quite silent, since the fading note goes on from the end of the piece
  // to its start. It must stay below 110 waves.
  EXPECT_LT(waves(0), 440 / 4) << "only the end of the last round";

  // The wrong tunes are a note 8, an instrument viola, a flute without notes, a harp without beats
  // and pitch, and an empty file.
  for (const char* wrong : {"beats 60\npitch 440\nharp 8", "beats 60\npitch 440\nviola 1",
                            "beats 60\npitch 440\nharp 1\nflute", "harp 1", ""}) {
    write("music/a.txt", wrong);
    EXPECT_THROW(play(), std::runtime_error) << wrong;
  }
}

TEST_F(PackTest, GameReadsSheets) {
  const Page page = packPage({{"tall.png", patch(10, 300, 0, 0, 0, 0, 200)},
                              {"rim.png", patch(40, 20, 10, 2, 20, 8, 201)},
                              {"empty.png", patch(8, 8, 4, 4, 4, 4, 0)}});
  write("x/sheet.plist", sheetList(page, "sheet.png"));
  write("x/sheet.png", page.picture.toPng());
  ASSERT_TRUE(engine::spriteFrames().addSheet(folder + "/x/sheet.plist"));

  const auto* tall = engine::spriteFrames().find("tall.png");
  EXPECT_EQ(tall->getRect().size, (engine::Size{5, 150}));
  EXPECT_EQ(tall->getOffset(), engine::Point{});
  const auto* rim = engine::spriteFrames().find("rim.png");
  // Only the visible part is packed: 40 - 10 - 20 = 10 pixels in width and 20 - 2 - 8 = 10 in
  // height, which is 5 by 5 in the engine's units. The original size still includes the border.
  EXPECT_EQ(rim->getRect().size, (engine::Size{5, 5}));
  EXPECT_EQ(rim->getOriginalSize(), (engine::Size{20, 10}));
  // The centre of the visible part is 15 and 7 pixels from the top left.
  EXPECT_EQ(rim->getOffset(), (engine::Point{-2.5f, 1.5f}));
  // Nothing of this picture is visible, but it must keep its place and size on the sheet's list.
  EXPECT_EQ(engine::spriteFrames().find("empty.png")->getOriginalSize(), (engine::Size{4, 4}));

  const auto pixel = [&](const engine::SpriteFrame* frame, int x, int y) {
    // The frame's place is in the engine's units, so it is doubled to find the pixel on the page.
    const int column = static_cast<int>(frame->getRect().minX() * 2) + x,
              row = static_cast<int>(frame->getRect().minY() * 2) + y;
    return page.picture.pixels[static_cast<size_t>((row * page.picture.width + column) * 4)];
  };
  // The white pixel marks the upper left corner, so a frame that is shifted or turned would be
  // noticed.
  EXPECT_EQ(pixel(rim, 0, 0), 255);
  EXPECT_EQ(pixel(rim, 9, 9), 201);
  EXPECT_EQ(pixel(rim, 10, 9), 201) << "the outermost pixels must go on around the frame";
  EXPECT_EQ(pixel(tall, 9, 299), 200);
  engine::spriteFrames().removeAll();
}

TEST_F(PackTest, TooLargeSheetIsRefused) {
  // Side by side the pictures would need 4000 pixels in width, and one above the other 2200 in
  // height. Neither is accepted as one page.
  EXPECT_THROW(packPage({{"a.png", patch(2000, 1100, 0, 0, 0, 0, 1)}, {"b.png", patch(2000, 1100, 0, 0, 0, 0, 1)}}),
               std::runtime_error);
}

TEST_F(PackTest, EnvironmentOverridesTheSettingsFile) {
  const AppConfig config(folder + "/config.json");
  EXPECT_EQ(config.get("data_key"), "12345678");
  // The settings were opened before the variable is set, so `get` must ask the environment on each
  // call. The variable's name is the key in capitals with a prefix.
  setenv("GAME_DATA_KEY", "abcdefgh", 1);
  EXPECT_EQ(config.get("data_key"), "abcdefgh");
  // The environment belongs to the whole process, so the variable would otherwise also change the
  // key for later tests.
  unsetenv("GAME_DATA_KEY");
  EXPECT_EQ(config.get("no_such"), "");
}

}  // namespace
}  // namespace contentpack
