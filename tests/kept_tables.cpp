#include <gtest/gtest.h>

#include "Classes/data/data_manager.h"
#include "Classes/lib/app_config.h"
#include "engine/files/files.h"

namespace {

/// Reads the settings and the tables once for all tests of a program. Each test loads them again, but they hardly ever
/// change.
struct ReadOnce : testing::Environment {
  void SetUp() override {
    engine::files().setSearchPaths({"build/assets/images/hd"});
    appConfig();
    engine::files().setSearchPaths({});
    QZDataManager::keepLoadedTables(true);
  }
};

[[maybe_unused]] const auto* registration = testing::AddGlobalTestEnvironment(new ReadOnce);

}  // namespace
