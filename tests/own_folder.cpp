#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/files/files.h"

namespace {

/// What the game keeps while it is tested goes with the program. Tests may name another place.
struct OwnFolder : testing::Environment {
  void SetUp() override {
    char name[] = "/tmp/kept.XXXXXX";
    folder = mkdtemp(name);
    engine::files().setWritablePath(folder);
  }
  void TearDown() override { std::filesystem::remove_all(folder); }
  std::string folder;
};

[[maybe_unused]] const auto* entered = testing::AddGlobalTestEnvironment(new OwnFolder);

}  // namespace
