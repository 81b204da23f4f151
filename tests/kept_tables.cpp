#include "Classes/data/data_manager.h"

namespace {

// Each test begins with tables of its own, which hardly ever differ from the last one's.
[[maybe_unused]] const bool kept = (QZDataManager::keepLoadedTables(true), true);

}  // namespace
