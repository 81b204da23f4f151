// Finds recipes whose ingredients can't be obtained.
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/checks/supply.h"

namespace contentpack {

// Each source is a set of alternatives, so it is reported only if none of them can be had; the
// message then names the smallest id of the set.
void checkRecipes(const Tables& tables, const Supply& supply, Problems& problems) {
  for (const Making& making : makings(tables))
    for (const auto& [column, things] : making.sources)
      if (!supply.hasAny(things))
        problems.push_back(
            tables.problem(making.table, making.row, column + ": nobody gives " + std::to_string(*things.begin())));
}

}  // namespace contentpack
