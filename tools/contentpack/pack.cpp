#include "tools/contentpack/pack.h"

#include <filesystem>

#include "Classes/lib/app_config.h"
#include "tools/contentpack/art/brushes/lettering.h"
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/contact_sheet.h"
#include "tools/contentpack/creatures/creatures.h"
#include "tools/contentpack/figures.h"
#include "tools/contentpack/maps.h"
#include "tools/contentpack/music.h"
#include "tools/contentpack/number_fonts.h"
#include "tools/contentpack/pictures.h"
#include "tools/contentpack/sounds.h"
#include "tools/contentpack/tables.h"

namespace contentpack {

Problems check(const std::string& from) {
  Problems problems;
  const Tables tables(from + "/tables", problems);
  if (problems.empty()) checkValues(tables, problems);
  if (problems.empty()) {
    checkIds(tables, problems);
    checkPlay(tables, from + "/maps", problems);
    readWanted(from + "/ui", tables, problems);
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
  Tables(from + "/tables", none).write(output, AppConfig(from + "/config.json").get("data_key"));
}

void packPictures(const std::string& from, const std::string& to) {
  Problems none;
  const Output output(to);
  output.write("plugin_fonts/text.ttc", readFile(art::kTextFontFile));
  writeNumberFonts(from + "/fonts/numbers.tsv", output);
  const Tables tables(from + "/tables", none);
  writeFigures(from + "/figures", tables["equip"], output);
  writeSounds(from + "/sounds.tsv", output);
  writeMusic(from + "/music", output);
  writeCreatures(from + "/creatures", output);
  writeMaps(from + "/maps", output);
  std::error_code noParticles;
  for (const auto& file : std::filesystem::directory_iterator(from + "/particles", noParticles))
    output.write("particles/" + file.path().filename().string(), readFile(file.path()));
  const auto wanted = readWanted(from + "/ui", tables, none);
  writePictures(wanted, drawAll(wanted, from + "/ui/drawn"), output);
}

void drawContactSheet(const std::string& from, const std::string& file) {
  Problems none;
  const auto wanted = readWanted(from + "/ui", Tables(from + "/tables", none), none);
  Output(".").write(file, contactSheet(wanted, drawAll(wanted, from + "/ui/drawn")).toPng());
}

}  // namespace contentpack
