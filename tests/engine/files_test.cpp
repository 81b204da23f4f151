/*
 * Tests file search, property lists, settings, background writes, gzip and archives on real files
 * in a folder of the test's own. To check crashes, it defines `fsync` and `rename` itself: both
 * report to `step`, which runs the test's hook and logs the name, and then make the real system
 * call. The hook, the search paths and the disk's write mode are shared state, so tests have to
 * put them back.
 */
#include "engine/files/files.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <unistd.h>
#include <zip.h>
#include <zlib.h>

#include <climits>
#include <cmath>
#include <filesystem>
#include <future>
#include <thread>

#include "engine/core/make.h"
#include "engine/files/archive.h"
#include "engine/files/disk.h"
#include "engine/files/gzip.h"
#include "engine/files/property_list.h"
#include "engine/files/settings.h"
#include "engine/stage/director.h"
#include "tests/folder.h"

namespace fs = std::filesystem;
using namespace std::string_literals;

namespace {

/// Records the disk operations in order. Before each one a test can check what a crash would leave.
std::vector<std::string> steps;
std::function<void()> beforeStep;

// Does nothing unless a test has set the hook. The hook runs before the name is added, so inside
// it `steps.size()` is the number of operations already done.
void step(const std::string& what) {
  if (!beforeStep) return;
  beforeStep();
  steps.push_back(what);
}

}  // namespace

// These functions replace those of the C library.
extern "C" int fsync(int file) {
  char path[PATH_MAX] = {};
  // The link in /proc gives the name of an open file. `readlink` adds no final zero, so one byte
  // of the cleared buffer is kept for it.
  if (readlink(("/proc/self/fd/" + std::to_string(file)).c_str(), path, sizeof path - 1) > 0)
    step("sync " + fs::path(path).filename().string());
  // Calls the kernel directly, because `fsync` would lead back into this function.
  return static_cast<int>(syscall(SYS_fsync, file));
}
extern "C" int rename(const char* from, const char* to) noexcept {
  step("rename to " + fs::path(to).filename().string());
  return static_cast<int>(syscall(SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0));
}

namespace engine {
namespace {

struct FilesTest : testing::Test, Folder {
  ~FilesTest() override {
    // The next test would otherwise search this test's folder, and the hook would refer to
    // variables that are gone.
    files().setSearchPaths({});
    beforeStep = nullptr;
    endFrame();
  }
  std::string read(const std::string& name) { return files().read(folder + name).value_or("none"); }
};

TEST_F(FilesTest, SearchesTheFoldersInOrder) {
  Files::write(folder + "new/a", "new");
  Files::write(folder + "old/a", "old");
  Files::write(folder + "old/b", std::string("\0\r\n", 3));
  // The paths work with or without a slash at the end.
  files().setSearchPaths({folder + "new", folder + "old/"});
  EXPECT_EQ(files().read("a"), "new");
  EXPECT_EQ(files().read("b"), std::string("\0\r\n", 3));
  EXPECT_EQ(files().fullPath("b"), folder + "old/b");
  // A name that isn't found comes back unchanged.
  EXPECT_EQ(files().fullPath("c"), "c");
  // A full path is taken as it is, without a search, and a folder doesn't count as a file.
  struct {
    std::string name;
    bool exists;
  } cases[] = {{"a", true},           {"c", false},   {"", false}, {folder + "old/a", true},
               {folder + "a", false}, {folder, false}};
  for (auto& [name, exists] : cases) {
    EXPECT_EQ(files().exists(name), exists) << name;
    EXPECT_EQ(files().read(name).has_value(), exists) << name;
  }
  Files::write(folder + "new/b", "an update");
  // Found paths are remembered. Without this call "b" could still lead to the old folder, although
  // the new one comes first.
  files().forgetFoundPaths();
  EXPECT_EQ(files().read("b"), "an update");
}

TEST_F(FilesTest, ReadsPropertyLists) {
  Files::write(
      folder + "sheet.plist",
      "<?xml version='1.0'?><!DOCTYPE plist><plist version='1.0'><dict><key>frames</key><dict><key>a.png</key>"
      "<array><integer>-3</integer><real>0.5</real><true/><string>{1,2}</string></array></dict></dict></plist>");
  const auto list = readPropertyList(folder + "sheet.plist");
  ASSERT_TRUE(list);
  const Json::Value& frame = (*list)["frames"]["a.png"];
  EXPECT_EQ(frame[0].asInt(), -3);
  EXPECT_EQ(frame[1].asDouble(), .5);
  EXPECT_TRUE(frame[2].asBool());
  EXPECT_EQ(frame[3].asString(), "{1,2}");

  // `<plist/>` is well-formed XML but holds no value, so it must be refused like the broken ones.
  for (const char* damaged : {"", "<plist>", "<plist/>", "<plist><dict><key>a</key></plist>", "{}"}) {
    said.clear();
    EXPECT_FALSE(parsePropertyList(damaged, "bad.plist")) << damaged;
    EXPECT_NE(said.find("bad.plist"), said.npos) << damaged;
  }
}

TEST_F(FilesTest, SettingsKeepTheirTypes) {
  // The length is given because the text contains a zero byte, where a plain literal would end:
  // six single bytes and three for the last character in UTF-8.
  const std::string odd("\"\\\n\0\xff 音", 9);
  const std::string path = folder + "new/settings.json";
  Settings written;
  written.open(path);
  EXPECT_TRUE(written.getBool("Music", true));
  written.setBool("Music", false);
  written.setInt("time", 1'700'000'000'000);
  written.setFloat("volume", .1);
  // JSON has no number for infinity, yet the value must come back as it was.
  written.setFloat("never", INFINITY);
  written.setText("name", odd);

  // A second object reads the file while the first still exists, so each value must have been
  // written when it was set.
  Settings kept;
  kept.open(path);
  EXPECT_FALSE(kept.getBool("Music", true));
  EXPECT_EQ(kept.getInt("time"), 1'700'000'000'000);
  EXPECT_EQ(kept.getFloat("volume"), .1);
  EXPECT_EQ(kept.getFloat("never"), INFINITY);
  EXPECT_EQ(kept.getText("name"), odd);
  // A value of another type counts as missing and gives the fallback.
  EXPECT_EQ(kept.getInt("name", 7), 7);
  EXPECT_EQ(kept.getText("time", "none"), "none");
}

TEST_F(FilesTest, SettingsSurviveACrashAtEachStep) {
  Settings settings;
  settings.open(folder + "settings.json");
  settings.setInt("level", 1);
  int crashes = 0;
  beforeStep = [&] {
    Settings found;
    // The hook acts as a restart after a crash: a new object reads whatever is on the disk at this
    // moment. Before the first sync and before the rename that is level 1; with two steps done,
    // before the folder is synced, it is 2.
    found.open(folder + "./settings.json");
    // The file is only replaced when the new bytes are on the disk.
    EXPECT_EQ(found.getInt("level"), steps.size() < 2 ? 1 : 2);
    ++crashes;
  };
  settings.setInt("level", 2);
  // `folder` ends in a slash, so `parent_path` only removes that slash. The folder is synced last
  // because the rename itself is an entry in it.
  const std::string itself = fs::path(folder).parent_path().filename();
  EXPECT_EQ(steps, (std::vector<std::string>{"sync settings.json.new", "rename to settings.json", "sync " + itself}));
  EXPECT_EQ(crashes, 3);
  settings.setInt("level", 2);
  EXPECT_EQ(crashes, 3) << "nothing changed, nothing written";
}

TEST_F(FilesTest, DamagedSettingsAreKeptInAnotherFile) {
  // Some of these are valid at first sight: "[1]" is JSON but not an object, and "{} {}" has more
  // text after its end. The 5000 brackets must not exhaust the stack.
  for (const std::string& damaged :
       {""s, std::string(100, '\0'), "{\"level\": 1"s, "[1]"s, std::string(5000, '['), "{} {}"s}) {
    Files::write(folder + "settings.json", damaged);
    Settings settings;
    settings.open(folder + "settings.json");
    EXPECT_EQ(settings.getInt("level", 5), 5);
    settings.setInt("level", 6);
    // The first write after the damage must not destroy the old bytes, which may be all that is
    // left of the settings.
    EXPECT_EQ(read("settings.json.damaged"), damaged);
    EXPECT_NE(said.find("settings.json.damaged"), said.npos);
  }
}

TEST_F(FilesTest, WritesInTheBackgroundAndSkipsReplacedOnes) {
  disk().writeAtOnce(false);
  std::promise<void> diskIsReady;
  std::string written;
  // Holds up the queue until the promise is set, so both writes of "b" are certain to be waiting
  // together.
  disk().write("a", [&] { diskIsReady.get_future().wait(), written += "a"; });
  disk().write("b", [&] { written += "b"; });
  disk().write("b", [&] { written += "B"; });  // replaces the queued write
  disk().afterwards([&] { written += "!"; });
  // Frames go on while the disk is busy, and the `afterwards` callback must not run before the
  // writes are done.
  for (int frame = 0; frame < 3; ++frame) director().runFrame(0);
  EXPECT_EQ(written, "");
  diskIsReady.set_value();
  disk().finish();
  EXPECT_EQ(written, "aB");
  // `finish` waits for the writes only; the callback runs in the next frame.
  director().runFrame(0);
  EXPECT_EQ(written, "aB!");
  disk().writeAtOnce(true);
}

// With zlib, a `wrapping` of 15 makes a zlib stream, and 16 more makes gzip. `deflateBound`
// reserves enough room for a single `deflate` call to finish.
std::string deflated(const std::string& text, int wrapping) {
  z_stream stream{};
  deflateInit2(&stream, 9, Z_DEFLATED, wrapping, 8, Z_DEFAULT_STRATEGY);
  std::string out(deflateBound(&stream, text.size()), '\0');
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
  stream.avail_in = text.size();
  stream.next_out = reinterpret_cast<Bytef*>(out.data());
  stream.avail_out = out.size();
  deflate(&stream, Z_FINISH);
  out.resize(stream.total_out);
  deflateEnd(&stream);
  return out;
}

TEST_F(FilesTest, ReadsGzip) {
  std::string text = "{\"code\":1000}";
  // Each round doubles the text and adds a digit, so 13 characters grow to 7167.
  for (int i = 0; i < 9; ++i) text += text + std::to_string(i);
  const std::string gzip = deflated(text, 15 + 16);
  EXPECT_EQ(gunzip(gzip, "reply"), text);
  EXPECT_EQ(gunzip(deflated(text, 15), "map"), text);
  EXPECT_EQ(gunzip(deflated("", 15 + 16), "empty"), "");
  EXPECT_EQ(said, "");

  std::string turned = gzip;
  // Gzip ends with four bytes of checksum and four of length, so the sixth byte from the end
  // belongs to the checksum.
  turned[turned.size() - 6] ^= 1;  // changes the checksum
  struct {
    const char* what;
    std::string bytes;
  } cases[] = {{"nothing", ""},
               {"text", text},
               {"cut", gzip.substr(0, gzip.size() / 2)},
               {"cut sum", gzip.substr(0, gzip.size() - 1)},
               {"turned bit", turned},
               {"endless", deflated(std::string(1 << 20, 'a'), 15 + 16)}};
  for (auto& [what, bytes] : cases) {
    said.clear();
    // The last argument limits the unpacked size. The "endless" text is exactly as long as the
    // limit, which is already too much.
    EXPECT_FALSE(gunzip(bytes, what, 1 << 20));
    EXPECT_NE(said.find(what), said.npos) << what;
  }
}

struct ArchiveTest : FilesTest {
  /// Creates an archive. An entry whose name ends in " ->" is a link to its text.
  void pack(const std::vector<std::pair<std::string, std::string>>& entries) {
    // `ZIP_CREATE` would open an existing archive and add to it.
    fs::remove(folder + "a.zip");
    zip_t* archive = zip_open((folder + "a.zip").c_str(), ZIP_CREATE, nullptr);
    for (auto& [name, text] : entries) {
      const auto arrow = name.find(" ->");
      // The 0 leaves the bytes with the caller, and libzip reads them only in `zip_close`;
      // `entries` lives until then.
      zip_source_t* source = zip_source_buffer(archive, text.data(), text.size(), 0);
      const auto at = zip_file_add(archive, name.substr(0, arrow).c_str(), source, 0);
      // Stored without compression, so that a test can change a byte of the contents in the
      // archive.
      zip_set_file_compression(archive, at, ZIP_CM_STORE, 0);
      if (arrow != name.npos) zip_file_set_external_attributes(archive, at, 0, ZIP_OPSYS_UNIX, 0120777u << 16);
    }
    ASSERT_EQ(zip_close(archive), 0);
  }

  /// Extracts the archive. Returns the error message.
  std::string unpack() {
    Ref<Extraction> extraction(make<Extraction>(folder + "a.zip", folder + "out"));
    std::optional<std::string> end;
    progress.clear();
    extraction->onProgress = [this](float done) { progress.push_back(done); };
    // Releases the extraction from inside its own callback, which it has to survive.
    extraction->onEnd = [&](const std::string& problem) {
      end = problem;
      extraction = nullptr;
    };
    // The end is reported only from a later frame, never while the extraction is being created.
    EXPECT_FALSE(end);
    while (!end) {
      director().runFrame(0);
      std::this_thread::yield();
    }
    return *end;
  }

  std::vector<float> progress;
};

TEST_F(ArchiveTest, ExtractsAllFiles) {
  const std::string large(300'000, 'x');
  Files::write(folder + "out/old", "old");
  // "..a/b.." contains dots but no step to a parent folder, so it must be accepted.
  pack({{"images/", ""}, {"images/hd/a.png", large}, {"empty", ""}, {"old", "new"}, {"..a/b..", "dots"}});
  EXPECT_EQ(unpack(), "");
  EXPECT_EQ(read("out/images/hd/a.png"), large);
  EXPECT_EQ(read("out/empty"), "");
  EXPECT_EQ(read("out/old"), "new");
  EXPECT_EQ(read("out/..a/b.."), "dots");
  ASSERT_FALSE(progress.empty());
  EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end()));
  EXPECT_EQ(progress.back(), 1);
}

TEST_F(ArchiveTest, RefusesPathsOutsideTheFolder) {
  fs::create_directories(folder + "out");
  // "door" leads back to the folder around "out", and "window" to a file there that doesn't exist
  // yet. Writing through either would create "prey".
  fs::create_directory_symlink(folder, folder + "out/door");
  fs::create_symlink(folder + "prey", folder + "out/window");
  // A parent step at the start or further in, a full path, a path through a linked folder, and an
  // entry that is itself a link.
  for (const std::string& name : {"../prey"s, "a/../../prey"s, folder + "prey", "door/prey"s, "link ->"s}) {
    pack({{"good", "good"}, {name, "bad"}});
    EXPECT_NE(unpack().find("leads out"), std::string::npos) << name;
    EXPECT_EQ(read("out/good"), "none") << "refused before the first file";
    EXPECT_EQ(read("prey"), "none") << name;
    EXPECT_NE(said.find("a.zip"), said.npos);
  }
  // This entry has the name of an existing link. Whatever `unpack` reports, the file behind the
  // link must not appear.
  pack({{"window", "good"}});
  unpack();
  EXPECT_EQ(read("prey"), "none");
}

TEST_F(ArchiveTest, ReportsDamagedArchives) {
  pack({{"first", "good"}, {"second", std::string(100'000, 'x')}});
  const std::string good = *files().read(folder + "a.zip");
  std::string turned = good;
  // The middle of the archive lies in the 100,000 letters of "second", so its checksum no longer
  // fits. "first" comes earlier and is already extracted by then.
  turned[good.size() / 2] = 'y';
  struct {
    const char* what;
    std::string bytes, first;
  } cases[] = {{"turned byte", turned, "good"},
               {"cut", good.substr(0, good.size() / 2), "none"},
               {"text", "<html>404</html>", "none"},
               {"nothing", "", "none"}};
  for (auto& [what, bytes, first] : cases) {
    fs::remove_all(folder + "out");
    Files::write(folder + "a.zip", bytes);
    EXPECT_NE(unpack(), "") << what;
    EXPECT_EQ(read("out/first"), first) << what;
    EXPECT_EQ(read("out/second"), "none") << what;
  }
  fs::remove(folder + "a.zip");
  EXPECT_NE(unpack(), "");
}

TEST_F(ArchiveTest, ReleasingItStopsTheExtraction) {
  const std::string large(3'000'000, 'x');
  pack({{"large", large}});
  // No Ref holds the extraction, so `endFrame` destroys it right after it has started; its
  // callback must not be called any more.
  make<Extraction>(folder + "a.zip", folder + "out")->onEnd = [](const std::string&) { FAIL(); };
  endFrame();
  director().runFrame(0);
  // Either nothing or the complete file may remain under the final name, depending on how far the
  // work had come.
  const std::string left = read("out/large");
  EXPECT_TRUE(left == "none" || left == large) << "half a file";
  EXPECT_EQ(said, "");
}

}  // namespace
}  // namespace engine
