#include "tools/contentpack/pack.h"

#include <filesystem>

#include "Classes/lib/app_config.h"
#include "tools/contentpack/art/brushes/lettering.h"
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/icons.h"
#include "tools/contentpack/makers/contact_sheet.h"
#include "tools/contentpack/makers/creatures/creatures.h"
#include "tools/contentpack/makers/figures.h"
#include "tools/contentpack/makers/maps.h"
#include "tools/contentpack/makers/music.h"
#include "tools/contentpack/makers/number_fonts.h"
#include "tools/contentpack/makers/pictures.h"
#include "tools/contentpack/makers/sounds.h"
#include "tools/contentpack/tables.h"
#include "tools/contentpack/trees.h"

namespace contentpack {
namespace {

std::vector<Wanted> allWanted(const std::string& from, const Tables& tables, Problems& problems) {
  std::vector<Wanted> all = readWanted(from + "/ui", problems);
  for (Wanted& icon : icons(tables)) all.push_back(std::move(icon));
  return all;
}

}  // namespace

Problems check(const std::string& from) {
  Problems problems;
  const Tables tables(from + "/tables", problems);
  if (problems.empty()) checkValues(tables, problems);
  if (problems.empty()) {
    checkIds(tables, problems);
    checkPlay(tables, from + "/maps", problems);
    checkTrees(from + "/ai", tables, problems);
    allWanted(from, tables, problems);
  }
  return problems;
}

Problems checkPacked(const std::string& from, const std::string& packed) {
  Problems problems;
  const Tables tables(from + "/tables", problems);
  checkFiles(tables, packed, problems);
  checkLooks(tables, packed, problems);
  return problems;
}

void packTables(const std::string& from, const std::string& to) {
  Problems none;
  const Output output(to);
  output.write("config.json", readFile(from + "/config.json"));
  const std::string key = AppConfig(from + "/config.json").get("data_key");
  Tables(from + "/tables", none).write(output, key);
  packTrees(from + "/ai", output, key);
}

void packPictures(const std::string& from, const std::string& to) {
  Problems none;
  const Tables tables(from + "/tables", none);
  Work work;
  addMaps(from + "/maps", work);  // what takes longest comes first
  addPictures(allWanted(from, tables, none), from + "/ui/drawn", work);
  addFigures(from + "/figures", tables["equip"], work);
  addCreatures(from + "/creatures", work);
  addNumberFonts(from + "/fonts/numbers.tsv", work);
  addMusic(from + "/music", work);
  addSounds(from + "/sounds.tsv", work);
  work.add("text font", "",
           [](const Output& output) { output.write("plugin_fonts/text.ttc", readFile(art::kTextFontFile)); });
  std::error_code noParticles;
  for (const auto& file : std::filesystem::directory_iterator(from + "/particles", noParticles)) {
    const std::string text = readFile(file.path()), name = file.path().filename();
    work.add(file.path(), text, [=](const Output& output) { output.write("particles/" + name, text); });
  }
  work.finish(to);
}

void drawContactSheet(const std::string& from, const std::string& file) {
  Problems none;
  const auto wanted = allWanted(from, Tables(from + "/tables", none), none);
  Output(".").write(file, contactSheet(wanted, drawAll(wanted, from + "/ui/drawn")).toPng());
}

}  // namespace contentpack
