#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <map>

#include "engine/files/disk.h"
#include "engine/files/files.h"

namespace {

/// A temporary folder for the data that the game saves during the tests. A test may set another one.
struct OwnFolder : testing::Environment {
  void SetUp() override {
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);  // Ctrl+C ends programs with a screen, too
    char name[] = "/tmp/kept.XXXXXX";
    folder = mkdtemp(name);
    engine::files().setWritablePath(folder);
    engine::disk().writeAtOnce(true);
  }
  void TearDown() override { std::filesystem::remove_all(folder); }
  std::string folder;
};

/// Restores the environment variables GAME_…, the search paths and the writable folder after each test.
struct OwnSettings : testing::EmptyTestEventListener {
  static std::map<std::string, std::string> read() {
    std::map<std::string, std::string> all;
    for (char** line = environ; *line; ++line)
      if (const std::string_view one = *line; one.starts_with("GAME_"))
        all.emplace(one.substr(0, one.find('=')), one.substr(one.find('=') + 1));
    return all;
  }
  void OnTestStart(const testing::TestInfo&) override {
    settings = read();
    paths = engine::files().getSearchPaths();
    writable = engine::files().getWritablePath();
  }
  void OnTestEnd(const testing::TestInfo&) override {
    for (const auto& [name, value] : read()) unsetenv(name.c_str());
    for (const auto& [name, value] : settings) setenv(name.c_str(), value.c_str(), 1);
    engine::files().setSearchPaths(paths);
    engine::files().setWritablePath(writable);
  }
  std::map<std::string, std::string> settings;
  std::vector<std::string> paths;
  std::string writable;
};

[[maybe_unused]] const bool registration = [] {
  testing::AddGlobalTestEnvironment(new OwnFolder);
  testing::UnitTest::GetInstance()->listeners().Append(new OwnSettings);
  return true;
}();

}  // namespace
