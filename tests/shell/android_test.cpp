/*
 * Starts the game's library inside a real Java program and checks the transcript that comes back.
 * The test prepares a folder with an encrypted config, tables and saved data, then playOnPhone
 * runs Phone.java on it in a child process and gathers both output streams. The expected lines
 * must appear in the given order, and certain warnings must not appear at all.
 */
#include <gtest/gtest.h>

#include <array>
#include <cstdio>

#include "Classes/data/data_table.h"
#include "Classes/lib/ciphers/cipher.h"
#include "tests/folder.h"

namespace {

/// Returns the path of the sanitizer's library if this program uses one. Java must load it before all others.
std::string sanitizer() {
  // The maps list each library in this process, and the path begins at the first slash of a line.
  // An empty result leaves LD_PRELOAD empty.
  std::ifstream maps("/proc/self/maps");
  for (std::string line; std::getline(maps, line);)
    if (line.find("libclang_rt.asan") != std::string::npos) return line.substr(line.find('/'));
  return "";
}

/// Runs the game in Phone.java and returns the output.
std::string playOnPhone(const std::string& folder) {
  // The library is expected beside the test program. Phone.java is given by a relative path, so
  // the test depends on the working directory.
  const auto library = std::filesystem::read_symlink("/proc/self/exe").replace_filename("libgame.so").string();
  // Java handles some segmentation faults itself, so the sanitizer must leave them alone. UTF-8 is
  // needed for the Chinese text and the emoji in the output.
  const std::string command = "LC_ALL=C.UTF-8 ASAN_OPTIONS=handle_segv=0:detect_leaks=0 LD_PRELOAD=" + sanitizer() +
                              " java -Xcheck:jni tests/shell/Phone.java " + library + " " + folder + " 2>&1";
  std::string said;
  FILE* phone = popen(command.c_str(), "r");
  // Longer lines arrive in several pieces and are joined again here.
  for (std::array<char, 512> line; std::fgets(line.data(), line.size(), phone);) said += line.data();
  EXPECT_EQ(pclose(phone), 0);
  return said;
}

TEST(AndroidTest, GameStartsInAJavaApp) {
  Folder phone;
  // Encrypted with the key that config.json names, so each table can be read and is empty.
  const std::string empty = *qzDesEncrypt("12345678", "{}", DES_TEXT), package = "package/images/hd/";
  phone.write(package + "config.json", R"({"data_key": "12345678"})");
  for (const DataTable& table : dataTables()) phone.write(package + "database/" + table.name + ".sdb", empty);
  phone.write("savedata.dat", empty);  // restored from a backup
  const std::string said = playOnPhone(phone.folder);
  size_t at = 0;
  for (const char* line : {
           "isTabletDevice has thrown a java.lang.IllegalStateException",
           "> clearLocalNotification",
           "> copyAssets",
           "> initOrwenSDKPlatform",
           "> initBroltSDK",
           "> multi-touch false",
           "> {\"name\":\"龙🐉\"}",
           "> HC true",
           "> no frame since",
           "the app posts 龙🐉",
           "> goes on: false",
           "> begins anew: true",
       }) {
    const size_t found = said.find(line, at);
    ASSERT_NE(found, std::string::npos) << line << " is missing in\n" << said;
    // Searching on from the last match checks the order as well as the presence.
    at = found;
  }
  EXPECT_EQ(said.find("WARNING"), std::string::npos) << said;
  EXPECT_EQ(said.find("doesn't declare"), std::string::npos) << said;
  EXPECT_EQ(said.find("savedata.dat is damaged"), std::string::npos) << said;
}

}  // namespace
