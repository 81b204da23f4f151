/*
 * Follows requirelv from each sublevel and reports those whose chain leads back to themselves.
 */
#include "tools/contentpack/checks/checks.h"

namespace contentpack {

void checkOrder(const Tables& tables, Problems& problems) {
  std::map<unsigned, unsigned> before;
  tables.forEachRow("sublevel", [&](const std::string&, const Json::Value& level) {
    before[level["id"].asUInt()] = level["requirelv"].asUInt();
  });
  tables.forEachRow("sublevel", [&](const std::string& row, const Json::Value& level) {
    const unsigned id = level["id"].asUInt();
    unsigned first = before[id];
    // The limit ends walks into a loop without the start: if 1 requires 2, and 2 and 3 require
    // each other, 2 and 3 are reported, but not 1.
    for (size_t steps = before.size(); first && first != id && steps > 0; --steps) first = before[first];
    if (first == id) problems.push_back(tables.problem("sublevel", row, "requirelv: only who has won it may enter it"));
  });
}

}  // namespace contentpack
