// Finds gear of the grade below legends that can't become one, and gear that gains too little by it.
#include "tools/contentpack/world/legends.h"

#include "Classes/items/gear/enhancing.h"
#include "tools/contentpack/checks/checks.h"

namespace contentpack {

// Follows legend_id from each piece to its legend and reports every value that grows by less than
// the factor kBetter.
void checkLegends(const Tables& tables, Problems& problems) {
  // legend_id holds an id, while forEachRow gives names, so the pieces are sorted by id first.
  std::map<unsigned, Json::Value> pieces;
  for (const Json::Value& piece : tables["equip"]) pieces[piece["id"].asUInt()] = piece;
  tables.forEachRow("equip", [&](const std::string& name, const Json::Value& piece) {
    const unsigned id = piece["legend_id"].asUInt();
    if (!id && piece["degree_raisable"].asBool() && piece["grade"].asInt() == kLegendGrade - 1)
      problems.push_back(tables.problem("equip", name, "legend_id: it can't cross a disaster"));
    // A legend_id that no row has ends here without a report.
    if (!pieces.contains(id)) return;
    const Crossing crossing{piece, pieces.at(id)};
    for (const std::string& value : Crossing::values()) {
      const float before = crossing.before(value), after = crossing.after(value);
      // Reaching the factor exactly is enough, and a value that is 0 both before and after passes.
      if (after < Crossing::kBetter * before)
        problems.push_back(tables.problem("equip", crossing.legend["id"].asString(),
                                          value + ": " + std::to_string(after) +
                                              " when it is enhanced five times; as " + name + " it had " +
                                              std::to_string(before)));
    }
  });
}

}  // namespace contentpack
