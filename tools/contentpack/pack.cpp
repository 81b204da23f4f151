/*
 * Runs the packer: reads a content folder, checks it, writes tables and pictures, and checks the
 * result. Content holds what was read, and the steps take it as const, so pack reads the folder
 * once and shares it. The public steps of the same names each read the folder anew and can run
 * alone. Problems are gathered in lists and returned, and pack stops before the first write if
 * check returns any.
 */
#include "tools/contentpack/pack.h"

#include <filesystem>

#include "Classes/lib/app_config.h"
#include "tools/contentpack/art/brushes/lettering.h"
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/checks/supply.h"
#include "tools/contentpack/files/parts.h"
#include "tools/contentpack/icons.h"
#include "tools/contentpack/makers/artifact.h"
#include "tools/contentpack/makers/contact_sheet.h"
#include "tools/contentpack/makers/creatures/creatures.h"
#include "tools/contentpack/makers/creatures/kinds.h"
#include "tools/contentpack/makers/figures.h"
#include "tools/contentpack/makers/guild_map.h"
#include "tools/contentpack/makers/maps.h"
#include "tools/contentpack/makers/music.h"
#include "tools/contentpack/makers/number_fonts.h"
#include "tools/contentpack/makers/pictures.h"
#include "tools/contentpack/makers/sounds.h"
#include "tools/contentpack/tables.h"
#include "tools/contentpack/trees.h"
#include "tools/contentpack/world/guild_town.h"
#include "tools/contentpack/world/world.h"

namespace contentpack {
namespace {

/// All tables, including the rows generated from the places of the world.
struct Content {
  // The order of the members matters, as they are initialized in it: `tables` uses `from` and
  // `problems`, and `world` uses all three.
  std::string from;
  Problems problems;  // errors while reading
  Tables tables;
  World world;

  explicit Content(const std::string& folder) : from(folder), tables(from, problems), world(from, tables, problems) {
    furnishGuildTown(tables);
  }
};

// Joins the entries from the ui folder with the icons derived from the tables. Icons of pets also
// get their looks, by number; a number without looks gets an empty text.
std::vector<PictureEntry> allPictureEntries(const std::string& from, const Tables& tables, Problems& problems) {
  std::vector<PictureEntry> all = readPictureEntries(from + "/ui", problems);
  std::map<unsigned, std::string> looks;
  for (PictureEntry& icon : icons(tables)) {
    if (icon.name.starts_with("pet_avatar_")) {
      // Read when the first such icon appears, so that content without them doesn't need the list.
      if (looks.empty()) looks = readLooks(from + "/creatures");
      icon.looks = looks[static_cast<unsigned>(icon.number())];
    }
    all.push_back(std::move(icon));
  }
  return all;
}

/// Returns a map's size, or `nullopt` if there is no such map. The game then uses flat ground.
std::optional<engine::Size> sizeOf(int map, const std::string& maps, const World& world) {
  // A text file takes precedence over a map of the world with the same number.
  const std::string file = maps + "/" + std::to_string(map) + ".txt";
  return std::filesystem::exists(file) ? mapSize(file) : world.mapSize(map);
}

Problems check(const Content& content) {
  const auto& [from, unread, tables, world] = content;
  // A copy, since the content stays as it was read for the other steps.
  Problems problems = unread;
  // Each stage relies on the one before: values are checked only if reading gave no problem, and
  // the rest only if the values gave none either.
  if (problems.empty()) checkValues(tables, problems);
  if (!problems.empty()) return problems;
  checkIds(tables, problems);
  checkOrder(tables, problems);
  checkPlay(
      tables, [&](int map) { return sizeOf(map, content.from + "/maps", content.world); }, problems);
  checkBlows(tables, from + "/creatures", problems);
  const Supply supply(tables);
  checkObtainable(tables, supply, problems);
  checkRecipes(tables, supply, problems);
  checkLegends(tables, problems);
  checkPets(tables, problems);
  checkTexts(tables, problems);
  checkTrees(from + "/ai", tables, problems);
  // Called for the problems it adds; the entries aren't needed here.
  allPictureEntries(from, tables, problems);
  return problems;
}

Problems checkPacked(const Content& content, const std::string& packed) {
  Problems problems = content.problems;
  checkFiles(content.tables, packed, problems);
  checkLooks(content.tables, packed, problems);
  return problems;
}

void packTables(const Content& content, const std::string& to) {
  const std::string& from = content.from;
  const Output output(to);
  output.write("config.json", readFile(from + "/config.json"));
  // Tables and trees are written with the same key, taken from the config file that is packed
  // beside them.
  const std::string key = AppConfig(from + "/config.json").get("data_key");
  content.tables.write(output, key);
  packTrees(from + "/ai", output, key);
}

void packPictures(const Content& content, const std::string& to) {
  // Problems with picture entries aren't reported here; check gathers them from the same call.
  Problems none;
  const auto& [from, problems, tables, world] = content;
  Work work;
  world.addMaps(work);  // the slowest parts come first
  addMaps(from + "/maps", work);
  addGuildMap(work);
  addPictures(allPictureEntries(from, tables, none), from + "/ui/drawn", work);
  addFigures(from + "/figures", tables["equip"], work);
  addArtifact(tables["equip"], work);
  addCreatures(from + "/creatures", work);
  addNumberFonts(from + "/fonts/numbers.tsv", work);
  addMusic(from + "/music", work);
  addSounds(from + "/sounds.tsv", work);
  work.add("text font", "",
           [](const Output& output) { output.write("plugin_fonts/text.ttc", readFile(art::kTextFontFile)); });
  for (const std::filesystem::path& file : filesIn(from + "/particles", ".plist")) {
    // The function below keeps its own copies of both, so it doesn't depend on the loop.
    const std::string text = readFile(file), name = file.filename();
    work.add(file, text, [=](const Output& output) { output.write("particles/" + name, text); });
  }
  work.finish(to);
}

}  // namespace

Problems pack(const std::string& from, const std::string& to) {
  const Content content(from);
  Problems problems = check(content);
  if (!problems.empty()) return problems;
  packTables(content, to);
  packPictures(content, to);
  return checkPacked(content, to);
}

Problems check(const std::string& from) { return check(Content(from)); }
Problems checkPacked(const std::string& from, const std::string& packed) { return checkPacked(Content(from), packed); }
void packTables(const std::string& from, const std::string& to) { packTables(Content(from), to); }
void packPictures(const std::string& from, const std::string& to) { packPictures(Content(from), to); }

void drawPlace(const std::string& from, unsigned place, const std::string& file) {
  const Content content(from);
  // There is no list to return here, so problems from reading are passed to throwAll before
  // anything is painted.
  throwAll(content.problems);
  Output(".").write(file, content.world.paint(place).toPng());
}

void drawContactSheet(const std::string& from, const std::string& file) {
  Problems none;
  const auto wanted = allPictureEntries(from, Content(from).tables, none);
  Output(".").write(file, contactSheet(wanted, drawAll(wanted, from + "/ui/drawn")).toPng());
}

}  // namespace contentpack
