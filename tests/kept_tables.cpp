#include <gtest/gtest.h>

#include "Classes/data/data_manager.h"
#include "Classes/lib/app_config.h"
#include "engine/files/files.h"

namespace {

/// Lets all tests of a program share the settings and the tables. A table is only read again if its file has changed.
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
