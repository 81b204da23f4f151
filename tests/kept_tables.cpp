#include <gtest/gtest.h>

#include "Classes/data/data_manager.h"
#include "Classes/lib/app_config.h"
#include "engine/files/files.h"

namespace {

/// What is read once for all tests: the settings, and tables, since each test begins with its own, which hardly ever
/// differ from the last one's.
struct ReadOnce : testing::Environment {
  void SetUp() override {
    engine::files().setSearchPaths({"build/assets/images/hd"});
    appConfig();
    engine::files().setSearchPaths({});
    QZDataManager::keepLoadedTables(true);
  }
};

[[maybe_unused]] const auto* entered = testing::AddGlobalTestEnvironment(new ReadOnce);

}  // namespace
