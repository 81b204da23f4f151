// Files come from updates and may be damaged on the phone. Whatever they contain, reading them must not crash.
#include <gtest/gtest.h>
#include <zip.h>
#include <zlib.h>

#include <filesystem>
#include <thread>

#include "engine/draw/image.h"
#include "engine/draw/sprite_frame.h"
#include "engine/figures/particle_system.h"
#include "engine/figures/skeleton_node.h"
#include "engine/figures/tile_map.h"
#include "engine/files/archive.h"
#include "engine/files/files.h"
#include "engine/files/gzip.h"
#include "engine/stage/director.h"
#include "engine/text/bitmap_label.h"
#include "engine/text/font.h"
#include "tests/folder.h"
#include "tests/soak.h"

namespace engine {
namespace {

/// Copies valid files, and damages one of them at random in each round.
struct ReadersSoakTest : testing::Test, Folder {
  // Works on copies, so that the damage never reaches the test data itself.
  ReadersSoakTest() { std::filesystem::copy("tests/data/figures", folder); }
  ~ReadersSoakTest() override { forget(); }

  // Empties the caches before the frame ends, so that objects held by them can go as well. If they
  // stayed, the next round could get the result of an earlier file instead of reading the damaged
  // one.
  static void forget() {
    spriteFrames().removeAll();
    textures().removeAll();
    endFrame();
    said.clear();
  }
  /// `read` reads the file and uses the result.
  template <class Read>
  void soak(const std::string& file, int rounds, Read read) {
    const std::string whole = *files().read(folder + file);
    // The undamaged file must be read successfully first. Otherwise `read` might give up early
    // each time, and the rounds would prove nothing.
    ASSERT_TRUE(read(folder + file)) << said;
    for (Soak soak(file, rounds); soak.goesOn();) {
      forget();
      write(file, soak.damaged(whole));
      // The result is ignored, because a damaged file may be refused or may still be readable. It
      // only matters that the call returns.
      read(folder + file);
    }
    // Restores the file, since a test may go on to damage another file that is read together with
    // it.
    write(file, whole);
  }
};

bool play(Node* node) {
  // Null means that the file was refused, which is a valid answer for a damaged one.
  if (!node) return false;
  // Holds the node while it is used and lets go of it on return.
  const Ref<Node> held(node);
  node->getBoundingBox();
  return true;
}

TEST_F(ReadersSoakTest, DamagedSkeletonsDontCrash) {
  // Ignores the name it is given: skeleton and atlas are always read together, with one of them
  // damaged and the other whole.
  const auto read = [&](const std::string&) {
    SkeletonData* data = SkeletonData::create(folder + "walker.json", folder + "walker.atlas", 1);
    if (!data) return false;
    auto* node = SkeletonNode::create(data);
    // Plays each animation for 1.5 seconds, because wrong numbers in the data may only matter once
    // bones are moved.
    for (auto& [name, animation] : data->animations)
      if (node->setAnimation(name, true))
        for (int frame = 0; frame < 5; ++frame) node->update(.3f), node->getBoundingBox();
    return true;
  };
  soak("walker.json", 100, read);
  soak("walker.atlas", 50, read);
}

TEST_F(ReadersSoakTest, DamagedParticlesDontCrash) {
  soak("spark.plist", 100, [](const std::string& file) {
    auto* sparks = ParticleSystem::create(file);
    if (sparks)
      for (int frame = 0; frame < 5; ++frame) sparks->update(.3f);
    return play(sparks);
  });
}

TEST_F(ReadersSoakTest, DamagedTileMapsDontCrash) {
  soak("hill.tmx", 100, [](const std::string& file) { return play(TileMap::create(file)); });
}

TEST_F(ReadersSoakTest, DamagedSheetsDontCrash) {
  // A sheet with a single turned frame. It names a picture that the constructor has copied to the
  // folder.
  write("sheet.plist",
        "<plist><dict><key>metadata</key><dict><key>textureFileName</key><string>ground.png</string></dict>"
        "<key>frames</key><dict><key>a.png</key><dict><key>rect</key><string>2 2 10 16</string><key>offset</key>"
        "<string>2 -4</string><key>size</key><string>30 "
        "20</string><key>rotated</key><true/></dict></dict></dict></plist>");
  soak("sheet.plist", 100, [](const std::string& file) {
    if (!spriteFrames().addSheet(file)) return false;
    // Computes with the numbers from the file, which may be nonsense by now. The frame may also be
    // missing, if its name was damaged.
    if (SpriteFrame* frame = spriteFrames().find("a.png")) frame->getPlaceInTexture()(Point{1, 1});
    return true;
  });
}

TEST_F(ReadersSoakTest, DamagedPicturesDontCrash) {
  soak("walker.png", 200,
       [](const std::string& file) { return Image::fromPng(*files().read(file), "a picture").has_value(); });
}

TEST_F(ReadersSoakTest, DamagedBitmapFontsDontCrash) {
  // The ids 48 and 49 are the codes of the digits 0 and 1, so the text "0110" uses both letters of
  // this font.
  write("digits.fnt", R"(common lineHeight=20
page id=0 file="ground.png"
char id=48 x=0 y=0 width=10 height=16 xoffset=0 yoffset=2 xadvance=11
char id=49 x=12 y=0 width=10 height=16 xoffset=0 yoffset=2 xadvance=11
)");
  soak("digits.fnt", 100, [](const std::string& file) { return play(BitmapLabel::create("0110", file)); });
}

TEST_F(ReadersSoakTest, DamagedFontFilesDontCrash) {
  // Takes the smallest TrueType font installed on the machine, to keep the rounds short. Without
  // such a font the test fails at the check below.
  std::string file;
  for (const auto& entry : std::filesystem::recursive_directory_iterator("/usr/share/fonts"))
    if (entry.path().extension() == ".ttf" && (file.empty() || entry.file_size() < std::filesystem::file_size(file)))
      file = entry.path();
  ASSERT_NE(file, "");
  std::filesystem::copy(file, folder + "letters.ttf");
  soak("letters.ttf", 20, [](const std::string& name) {
    const Ref<Font> font(make<Font>(name, std::make_shared<const std::string>(*files().read(name)), 20, false));
    if (!font) return false;
    // The loop runs over the whole array, including the zero at its end. So the font is also asked
    // for a character without a picture, and perhaps for 龙, which a small font may lack.
    for (const char32_t letter : U"Aj龙") font->getAdvance(letter), font->draw(letter, 1);
    return true;
  });
}

TEST_F(ReadersSoakTest, DamagedArchivesDontCrash) {
  zip_t* archive = zip_open((folder + "news.zip").c_str(), ZIP_CREATE, nullptr);
  // libzip doesn't copy this buffer and reads it only in `zip_close`, so the text must live until
  // then.
  const std::string text(3000, 'x');
  for (const char* name : {"a.txt", "b/c.txt"})
    zip_file_add(archive, name, zip_source_buffer(archive, text.data(), text.size(), 0), 0);
  ASSERT_EQ(zip_close(archive), 0);
  soak("news.zip", 50, [&](const std::string& file) {
    // Stays empty until the extraction reports its end, so the loop runs frames in which no game
    // time passes. An extraction that never calls `onEnd` would keep the test waiting for ever.
    std::optional<std::string> end;
    const Ref<Extraction> extraction(make<Extraction>(file, folder + "out"));
    extraction->onEnd = [&](const std::string& problem) { end = problem; };
    while (!end) director().runFrame(0), std::this_thread::yield();
    // An empty message means success.
    return end->empty();
  });
}

TEST_F(ReadersSoakTest, DamagedGzipDataDoesntCrash) {
  // Goes in as the room in `packed` and comes out as the length of the compressed data, to which
  // the string is cut before it is written.
  uLongf size = 5000;
  std::string packed(size, '\0'), text(3000, 'x');
  ASSERT_EQ(compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()), 3000),
            Z_OK);
  write("reply.gz", packed.substr(0, size));
  // `compress` writes the zlib format, not that of gzip files, so `gunzip` has to accept it too.
  soak("reply.gz", 100, [](const std::string& file) { return gunzip(*files().read(file), file).has_value(); });
}

}  // namespace
}  // namespace engine
