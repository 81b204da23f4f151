/*
 * Turns the folder of places into table rows and map texts, and answers questions about those
 * maps. The constructor does all the calculating: it reads and sorts the places, links their
 * levels, builds the maps, and only then hands the level rows to `Foes`. Later steps rely on
 * earlier ones, so it returns at several points if there are problems. `places_` gets no new
 * elements after reading, which keeps pointers into it valid. `maps_` holds level maps and distant
 * landscapes under one set of numbers; `addMaps`, `paint` and `mapSize` only read it.
 */
#include "tools/contentpack/world/world.h"

#include <algorithm>
#include <stdexcept>

#include "tools/contentpack/art/lands/land.h"
#include "tools/contentpack/files/parts.h"
#include "tools/contentpack/makers/maps.h"
#include "tools/contentpack/world/legends.h"

namespace contentpack {
namespace {

constexpr unsigned kFirstPlace = 100000, kFirstSwirl = 100001;

/// Returns the dropped items that are given by id instead of a word. Pets aren't items.
std::vector<std::string> thingsIn(const Json::Value& leaves, const std::set<unsigned>& pets) {
  std::vector<std::string> things;
  // The first character tells an id from a word. A missing "all" or "end" is null and has no
  // member names, so it adds nothing.
  for (const char* who : {"all", "end"})
    for (const std::string& what : leaves[who].getMemberNames())
      if (std::isdigit(static_cast<unsigned char>(what[0])) && !pets.contains(std::stoul(what))) things.push_back(what);
  return things;
}

/// Returns the items shown on the world map as possible rewards: those that few places have come first.
Json::Value shown(std::vector<std::string> things, const Outfit& outfit, const std::map<std::string, int>& places) {
  constexpr Json::ArrayIndex kMax = 4;
  // The sort is stable, so items with equally many places keep their order from `thingsIn`. `at`
  // throws for an item without a count; the constructor therefore counts the items of all places
  // before it calls this.
  std::stable_sort(things.begin(), things.end(),
                   [&](auto& one, auto& other) { return places.at(one) < places.at(other); });
  Json::Value ids = Json::arrayValue;
  for (const std::string& thing : things)
    if (ids.size() < kMax) ids.append(std::stoi(thing));
  // The armour only fills a free position: two items give three ids, but four or more items leave
  // no room for it.
  if (ids.size() < kMax) ids.append(outfit.piece(OutfitIds::armour(1)));
  return ids;
}

/// Creates the distant landscape, which scrolls at half the speed: an irregular row of objects.
std::string farMap(const std::string& land, size_t columns) {
  constexpr size_t kFarthest = 21, kApart = 6;
  const std::string& signs = art::landOf(land).far;
  // While the level scrolls by its columns minus one screen, this map scrolls by half of that, so
  // it needs half the sum of both widths. One more column covers the rounding: 135 columns give
  // (135 + 45) / 2 + 1 = 91.
  std::vector<std::string> rows(Piece::kRows, std::string((columns + Piece::kColumns) / 2 + 1, ' '));
  size_t i = 0;
  // The gaps are 6, 7, 7 and then repeat, because i * i % 3 is 0, 1, 1. This puts objects at
  // columns 3, 9, 16, 23, 29 and so on, alternating between the last two rows.
  for (size_t at = 3; at < rows[0].size(); at += kApart + i * i % 3, ++i)
    rows[kFarthest + i % 2][at] = signs[i % signs.size()];
  std::string text;
  for (const std::string& row : rows) text += row + '\n';
  return text;
}

// Joins the names in the order of the tables, not of `ids`. An id that none of the three tables
// contains adds no name.
std::string namesOf(const Json::Value& ids, const Tables& tables) {
  std::string names;
  for (const char* table : {"item", "stone", "aura_ball"})
    for (const Json::Value& row : tables[table])
      if (std::find(ids.begin(), ids.end(), row["id"]) != ids.end())
        names += (names.empty() ? "" : "、") + row["name"].asString();
  return names;
}

}  // namespace

bool World::Place::hasLevel(unsigned id) const {
  return std::any_of(levels.begin(), levels.end(),
                     [&](const Json::Value& level) { return level["id"].asUInt() == id; });
}

Hour World::Place::hourOf(const Json::Value& level) const {
  // This compares contents, not addresses. It works because `readPlaces` rejects repeated level
  // numbers, so no other level can equal the last one.
  const bool isLast = level == levels[levels.size() - 1];
  return level["dark"].asBool() ? isLast ? Hour::LAST_DARK : Hour::DARK : isLast ? Hour::LAST : Hour::USUAL;
}

std::set<Hour> World::Place::hours() const {
  // The usual light is included even if no level has it, because `addPlace` uses its background
  // for the place itself.
  std::set<Hour> all{Hour::USUAL};
  for (const Json::Value& level : levels) all.insert(hourOf(level));
  return all;
}

/// Returns the number of the background for this light. The map of the distant landscape has the same number.
int World::Place::sky(Hour hour) const {
  static const std::map<Hour, int> kFirst{
      {Hour::USUAL, 1000}, {Hour::LAST, 1001}, {Hour::DARK, 2000}, {Hour::LAST_DARK, 2001}};
  // Each place takes two neighbouring numbers in each of two ranges. Place 100003 gets 1006 and
  // 1007, and 2006 and 2007 for the dark. Place 100500 would get 2000, which already belongs to
  // the dark of place 100000.
  return 2 * static_cast<int>(id() - kFirstPlace) + kFirst.at(hour);
}

std::string World::Place::header(Hour hour) const {
  static const std::map<Hour, std::string> kLines{
      {Hour::USUAL, ""}, {Hour::LAST, "@last\n"}, {Hour::DARK, "@dark\n"}, {Hour::LAST_DARK, "@last\n@dark\n"}};
  return "@land " + land + "\n" + kLines.at(hour);
}

World::World(const std::string& content, Tables& tables, Problems& problems) {
  const std::string yardstickFile = content + "/world/yardstick.json";
  // Without a yardstick the tables stay as they are and there are no maps.
  if (!std::filesystem::exists(yardstickFile)) return;
  const Yardstick yardstick(yardstickFile, problems);
  const Pieces pieces(content + "/pieces", problems);
  const Outfits outfits(content + "/outfits", problems);
  readPlaces(content + "/world", problems);
  // `readPlaces` leaves the places unsorted after a problem, and the steps below need both their
  // order and valid levels. Problems that the caller had already collected stop the work here too.
  if (!problems.empty()) return;
  const LevelBuilder builder(pieces, tables);
  std::map<std::string, int> placesOf;  // number of places that drop each item
  const std::set<unsigned> pets = tables.idsOf("pet");
  // The counts must be complete before the first call of `shown`, since an item's rank depends on
  // all places.
  for (const Place& place : places_)
    readFrom(place.file + ": leaves", problems, [&] {
      for (const std::string& thing : thingsIn(place.leaves, pets)) ++placesOf[thing];
    });
  if (!problems.empty()) return;
  const auto readPlace = [&](Place& place) {
    const Place* before = placeBefore(place);
    if (before) fill(place.row, "required_level_id", before->id());  // shown to the player
    for (Json::Value& level : place.levels) {
      const int hero = level["lv"][0].asInt();
      if (hero > Foes::kHighestLevel)
        problems.push_back(place.file + ": " + level["id"].asString() + ": lv: no hero gets beyond level " +
                           std::to_string(Foes::kHighestLevel) + "; \"foes\" says how strong they are");
      fill(level, "required_role_level", hero);
      fill(level, "drop", shown(thingsIn(place.leaves, pets), outfits.at(hero), placesOf));
    }
    // The work goes on after this report, so that one run can also find problems in the place's
    // levels.
    if (place.after && !before) problems.push_back(place.file + ": no place has its \"after\"");
    addLevels(place,
              place.after ? place.after
              : before    ? before->lastLevel()
                          : 0,
              levelBehind(place), builder, tables, problems);
    // This has to follow `addLevels`, which appends the portals to the place's row; `addPlace`
    // copies that row into the tables. It also uses the reward and hero level that the loop above
    // gave to the first level.
    addPlace(place, tables);
  };
  for (Place& place : places_) readFrom(place.file, problems, [&] { readPlace(place); });
  if (!problems.empty()) return;
  outfits.addRows(yardstick, tables);
  strengthenLegends(tables);
  Foes foes(yardstick, outfits, tables, problems);
  for (const Place& place : places_) foes.check(place.leaves, place.file, problems);
  if (!problems.empty()) return;
  // The loop takes the rows from the tables instead of `place.levels`, so it sees them as
  // `addLevel` and `completeRow` left them.
  for (const Place& place : places_)
    for (const Json::Value& level : tables["sublevel"][std::to_string(place.id())])
      readFrom(tables.placeOf("sublevel", level["id"].asString()), problems,
               [&] { foes.giveFor(level, place.leaves); });
  foes.writeTo(tables);
  tellWhereThingsLie(foes, tables);
  listLevelsOfGear(foes, tables);
}

/// Returns the place that leads to this one: the previous one on the road, or the one that contains the level `after`.
const World::Place* World::placeBefore(const Place& place) const {
  // For a place on the road, the search stops at the place itself and keeps the last road place
  // before it. For a place beside the road it covers all places. With road places A and C and a
  // side place B between them, C follows A. The first place on the road gets null. `place` must be
  // an element of `places_`, as its address is compared.
  const Place* before = nullptr;
  for (const Place& other : places_) {
    if (&other == &place && !place.after) break;
    const bool leadsHere = place.after ? other.hasLevel(place.after) : !other.after;
    if (leadsHere) before = &other;
  }
  return before;
}

/// Returns the first level of the next place on the road; 0 at its end, and for places beside the road.
unsigned World::levelBehind(const Place& place) const {
  if (place.after) return 0;
  // Starts from the place's own address, so a copy of a place must not be passed. Side places are
  // skipped.
  for (const Place* next = &place + 1; next != places_.data() + places_.size(); ++next)
    if (!next->after) return next->levels[0]["id"].asUInt();
  return 0;
}

/// Puts these origins first in the item's handbook entry, if it has an entry.
void World::enterInHandbook(unsigned thing, Json::Value origins, Tables& tables) {
  const std::string name = std::to_string(thing + kHandbook);
  Json::Value entry = tables["item_illustrated"][name];
  if (entry.isNull()) return;
  // Existing origins move behind the new ones: [0, 5] added to an entry with [0, 7] gives [0, 5,
  // 0, 7].
  for (const Json::Value& other : entry["origins"]) origins.append(other);
  entry["origins"] = origins;
  tables.replace("item_illustrated", name, entry);
}

/// Adds the places that drop an item to the item's description.
void World::tellWhereThingsLie(const Foes& foes, Tables& tables) const {
  constexpr size_t kMax = 3;
  for (const char* table : {"item", "stone", "forge", "karma", "aura_ball"}) {
    // This is a copy, because the loop replaces rows of the same table.
    const Json::Value rows = tables[table];
    for (const std::string& name : rows.getMemberNames()) {
      const auto& levels = foes.levelsOf(rows[name]["id"].asUInt());
      std::vector<std::string> found;
      Json::Value origins = Json::arrayValue;
      for (const Place& place : places_) {
        // Only the first matching level of a place is taken, so each place appears once, even if
        // several of its levels drop the item.
        const auto level = std::find_if(place.levels.begin(), place.levels.end(),
                                        [&](const Json::Value& one) { return levels.contains(one["id"].asUInt()); });
        if (level == place.levels.end()) continue;
        found.push_back(place.row["name"].asString());
        origins.append(0), origins.append((*level)["id"]);
      }
      if (found.empty()) continue;
      enterInHandbook(rows[name]["id"].asUInt(), origins, tables);
      std::string words;
      // The limit applies to the text alone; the handbook gets all places. Two places give "A、B。",
      // and five give "A、B、C等地。".
      for (size_t i = 0; i < std::min(found.size(), kMax); ++i) words += (i ? "、" : "") + found[i];
      Json::Value row = rows[name];
      row["introduction"] = row["introduction"].asString() + "产自" + words + (found.size() > kMax ? "等地。" : "。");
      tables.replace(table, name, row);
    }
  }
}

/// Adds all levels that drop a piece of gear to its handbook entry.
void World::listLevelsOfGear(const Foes& foes, Tables& tables) const {
  for (const unsigned piece : tables.idsOf("equip")) {
    const std::set<unsigned>& levels = foes.levelsOf(piece);
    // Unlike for items, each level counts here, not just the first in a place. Each origin is a
    // pair of 0 and the level's number.
    Json::Value origins = Json::arrayValue;
    for (const Place& place : places_)
      for (const Json::Value& level : place.levels)
        if (levels.contains(level["id"].asUInt())) origins.append(0), origins.append(level["id"]);
    enterInHandbook(piece, origins, tables);
  }
}

void World::addPlace(const Place& place, Tables& tables) {
  // The row is a copy, so removing keys below doesn't affect the place. "bgm" must be read before
  // it is removed.
  Json::Value row = place.row;
  const Json::Value& first = place.levels[0];
  fill(row, "suggest_role_level", first["required_role_level"]);
  fill(row, "items_info", namesOf(first["drop"], tables));
  fill(row, "static_bg_id", place.sky(Hour::USUAL));
  fill(row, "bgm_id", row["bgm"]);
  fill(row, "guide_id", place.id());  // the place's page in the guide on the web
  for (const char* own : {"land", "bgm", "after"}) row.removeMember(own);
  tables.put("level", std::to_string(place.id()), row, place.file);
}

void World::readPlaces(const std::string& folder, Problems& problems) {
  // The set spans all files, because level numbers must be unique in the whole world: they are
  // also the keys of `maps_`.
  std::set<unsigned> levels;
  for (const std::filesystem::path& file : filesIn(folder, ".json")) {
    if (file.stem() == "yardstick") continue;
    const Json::Value all = parse(readFile(file), file, problems);
    readFrom(file, problems, [&] {
      for (const Json::Value& level : all["levels"])
        readFrom(file.string() + ": " + level["id"].asString(), problems, [&] {
          if (!levels.insert(level["id"].asUInt()).second) throw std::runtime_error("another level has this number");
          for (const char* range : {"lv", "foes"})
            if (level.isMember(range) && (!level[range].isArray() || level[range].size() != 2))
              throw std::runtime_error(std::string(range) + ": must be two levels, as [3, 4]");
        });
      // The values follow the order of the fields in `Place`. A missing "after" is null and
      // becomes 0, which puts the place on the road.
      places_.push_back({file, all["place"]["land"].asString(), all["place"]["after"].asUInt(), all["place"],
                         all["leaves"], all["levels"]});
    });
  }
  if (!problems.empty()) return;  // the next steps need valid levels in all places
  // The hero level of the first level decides the order of the road, and the id decides between
  // equal levels, so the order doesn't depend on the files.
  const auto begins = [](const Place& place) { return std::pair(place.levels[0]["lv"][0].asInt(), place.id()); };
  std::sort(places_.begin(), places_.end(), [&](auto& a, auto& b) { return begins(a) < begins(b); });
}

void World::addLevels(Place& place, unsigned before, unsigned next, const LevelBuilder& builder, Tables& tables,
                      Problems& problems) {
  size_t widest = 0;
  for (Json::ArrayIndex i = 0; i < place.levels.size(); ++i) {
    Json::Value& level = place.levels[i];
    const bool isLast = i + 1 == place.levels.size();
    // The levels form a chain. With levels 11, 12 and 13, `before` 8 and `next` 21, the required
    // levels are 8, 11 and 12, and the next ones are 12, 13 and 21.
    fill(level, "requirelv", i > 0 ? place.levels[i - 1]["id"] : before);
    fill(level, "nextlevelid", isLast ? Json::Value(next) : place.levels[i + 1]["id"]);
    // A level without "sec" isn't built from pieces. Its row is already expected in the tables,
    // and it gets no map.
    if (!level.isMember("sec")) {
      completeRow(std::to_string(place.id()), level, tables);
      continue;
    }
    const std::string file = place.file + ": " + level["id"].asString();
    readFrom(file, problems, [&] {
      const auto built = builder.build(level, [&](const std::string& what) { problems.push_back(file + ": " + what); });
      // The position of the first line break is the number of columns.
      widest = std::max(widest, built.map.find('\n'));
      addLevel(place, level, built, tables);
    });
  }
  // Levels with the same light share a distant landscape, so it is made after the loop, for the
  // widest of them. If no level was built, it is 23 columns wide.
  for (const Hour hour : place.hours()) maps_[place.sky(hour)] = place.header(hour) + farMap(place.land, widest);
}

void World::addLevel(Place& place, const Json::Value& level, const LevelBuilder::Built& built, Tables& tables) {
  const Hour hour = place.hourOf(level);
  const int sky = place.sky(hour);
  Json::Value row = built.row;
  // The foreground is the level's own map, while the middle and the background share the number of
  // the sky.
  fill(row, "fore", level["id"]);
  fill(row, "mid", sky);
  fill(row, "staticb", sky);
  fill(row, "bgm", place.row["bgm"]);
  maps_[level["id"].asInt()] = place.header(hour) + built.map;
  for (const Json::Value& swirl : built.swirls) {
    // The count of portals grows with each one, so numbers continue across the levels of a place.
    // Place 100002 starts at 102001 and has room for 1000 before the numbers of the next place
    // begin.
    const unsigned id = kFirstSwirl + (place.id() - kFirstPlace) * 1000 + place.row["portals"].size();
    place.row["portals"].append(id);
    tables.put("portal", std::to_string(id), swirl, place.file);
  }
  // A place has a list of level rows in this table, so even a single row is put in as an array.
  Json::Value rows;
  rows.append(row);
  tables.put("sublevel", std::to_string(place.id()), rows, place.file);
}

/// Completes the row of a level in the tables with its position in the world.
void World::completeRow(const std::string& place, const Json::Value& level, Tables& tables) {
  // Changes a copy of the place's list and then replaces the whole list. If no row has the level's
  // id, the list stays the same.
  Json::Value rows = tables["sublevel"][place];
  for (Json::Value& row : rows)
    if (row["id"] == level["id"])
      for (const char* key : {"requirelv", "nextlevelid", "required_role_level", "drop"}) fill(row, key, level[key]);
  tables.replace("sublevel", place, rows);
}

void World::addMaps(Work& work) const {
  for (const auto& [number, text] : maps_) addMap(std::to_string(number), text, work);
  for (const Place& place : places_)
    for (const Hour hour : place.hours()) addSky(place.land, hour, place.sky(hour), work);
}

engine::Image World::paint(unsigned place) const {
  std::vector<engine::Image> strips;
  // Other places yield an empty value, so the loop skips them. Levels that aren't in `maps_` are
  // left out of the image.
  for (const Place& one : places_)
    for (const Json::Value& level : one.id() == place ? one.levels : Json::Value())
      if (const auto map = maps_.find(level["id"].asInt()); map != maps_.end()) strips.push_back(paintMap(map->second));
  if (strips.empty())
    throw std::runtime_error(std::to_string(place) + ": no place with levels to draw has this number");
  engine::Image all;
  for (const engine::Image& strip : strips) all.width = std::max(all.width, strip.width), all.height += strip.height;
  for (const engine::Image& strip : strips)
    for (int y = 0; y < strip.height; ++y) {
      const auto line = strip.pixels.begin() + static_cast<long>(y) * strip.width * 4;
      all.pixels.insert(all.pixels.end(), line, line + strip.width * 4L);
      // Narrower strips are filled up with zeros on the right, four values per pixel, so that all
      // lines have the same length.
      all.pixels.resize(all.pixels.size() + static_cast<size_t>(all.width - strip.width) * 4);
    }
  return all;
}

std::optional<engine::Size> World::mapSize(int map) const {
  const auto at = maps_.find(map);
  if (at == maps_.end()) return {};
  // The width comes from the last row, since the text starts with header lines. The search begins
  // before the final line break: in "@land a\nabc\n", 12 characters long, it finds position 7, and
  // 12 - 7 - 2 = 3 columns, or 48 points.
  const size_t ground = at->second.rfind('\n', at->second.size() - 2);
  return engine::Size{static_cast<float>(at->second.size() - ground - 2), Piece::kRows} * Piece::kPoints;
}

}  // namespace contentpack
