/*
 * Checks and packs the JSON files of a folder, in two separate passes that each parse them anew.
 * checkTrees() has to come first, as only it reports problems to the caller.
 */
#include "tools/contentpack/trees.h"

#include <filesystem>

#include "Classes/lib/json.h"
#include "tools/contentpack/files/parts.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

template <class Visit>
void forEachTree(const std::string& folder, Problems& problems, Visit visit) {
  for (const fs::path& file : filesIn(folder, ".json")) visit(file, parse(readFile(file), file, problems));
}

}  // namespace

void checkTrees(const std::string& folder, const Tables& tables, Problems& problems) {
  forEachTree(folder, problems, [&](const fs::path& file, const Json::Value&) {
    // Trees and tables both become database/NAME.sdb, so a shared name would make them the same
    // output file.
    if (tables.has(file.stem())) problems.push_back(file.string() + ": a table has that name");
  });
}

void packTrees(const std::string& folder, const Output& output, const std::string& key) {
  Problems none;
  forEachTree(folder, none, [&](const fs::path& file, const Json::Value& tree) {
    writeEnciphered(output, file.stem(), jsonText(tree), key);
  });
}

}  // namespace contentpack
