/*
 * Reads tables of pictures and turns them into a list of entries with sheets, caption and size.
 * frames.tsv decides which pictures exist; its names are spelled out first, and one picture used
 * in several sheets becomes one entry. Sizes and captions are then looked up by pattern. Mistakes
 * such as a repeated sheet or an absent size are added to problems and reading goes on, so one run
 * can report many.
 */
#include "tools/contentpack/art/picture_entry.h"

#include <fnmatch.h>

#include <algorithm>
#include <map>
#include <optional>

#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/files/rows.h"

namespace contentpack {
namespace {

/// "a_{1-3,x}.png" → a_1.png, a_2.png, a_3.png, a_x.png
std::vector<std::string> spellOut(const std::string& name) {
  // Without '{', open is npos and the second search finds nothing either, so a plain name comes
  // back unchanged.
  const size_t open = name.find('{'), close = name.find('}', open);
  if (close == name.npos) return {name};
  std::vector<std::string> names;
  // The added comma ends the last part like the others, so the loop needs no special case for it.
  std::string parts = name.substr(open + 1, close - open - 1) + ",";
  for (size_t comma; (comma = parts.find(',')) != parts.npos; parts.erase(0, comma + 1)) {
    const std::string part = parts.substr(0, comma);
    const size_t dash = part.find('-');
    std::vector<std::string> values{part};
    if (dash != part.npos) {
      values.clear();
      // stoi stops at the dash, so "1-3" starts at 1. Leading zeros are lost: "01-03" gives 1, 2,
      // 3. Both ends must begin with a number, or stoi throws.
      for (int i = std::stoi(part); i <= std::stoi(part.substr(dash + 1)); ++i) values.push_back(std::to_string(i));
    }
    // The recursion expands further braces: "a_{1,2}_{x,y}" gives a_1_x, a_1_y, a_2_x and a_2_y.
    for (const auto& value : values)
      for (auto& whole : spellOut(name.substr(0, open) + value + name.substr(close + 1))) names.push_back(whole);
  }
  return names;
}

/// A row of sizes.tsv.
struct SizeRow : Row {
  std::optional<float> width;  // null: that of the caption
  float height;
};

std::vector<SizeRow> readSizes(const std::string& list) {
  std::vector<SizeRow> sizes;
  forEachRow(list, 3, 1, [&](const Row& row) {
    sizes.push_back({row, row[1] == "-" ? std::nullopt : std::optional(std::stof(row[1])), std::stof(row[2])});
  });
  return sizes;
}

// The first fitting row wins, so special patterns must stand above general ones. Without flags,
// fnmatch lets '*' match '/' too, which matters for keys with a sheet's path. The pointer is valid
// as long as the vector isn't changed.
template <class AnyRow>
const AnyRow* findRow(const std::vector<AnyRow>& rows, const std::string& name) {
  const auto fits = [&](const auto& row) { return fnmatch(row[0].c_str(), name.c_str(), 0) == 0; };
  const auto at = std::find_if(rows.begin(), rows.end(), fits);
  return at == rows.end() ? nullptr : &*at;
}

// A bare name such as "shop" becomes "interface/shop/shop"; one with a slash is already a path.
std::string sheetPath(const std::string& sheet) {
  return sheet.find('/') == sheet.npos ? "interface/" + sheet + "/" + sheet : sheet;
}

}  // namespace

// Returns the last number in the name, or 0 if there is none. "_ver2" is cut off first, as its 2
// would count otherwise: "raft_12_ver2" gives 12. If the digits start the name, before is npos and
// wraps to 0.
int PictureEntry::number() const {
  const std::string own = name.substr(0, name.find("_ver2"));
  const size_t end = own.find_last_of("0123456789");
  if (end == own.npos) return 0;
  const size_t before = own.find_last_not_of("0123456789", end);
  return std::stoi(own.substr(before + 1, end - before));
}

std::vector<PictureEntry> readPictureEntries(const std::string& folder, Problems& problems) {
  const std::vector<SizeRow> sizes = readSizes(folder + "/sizes.tsv");
  const Rows captions = readRows(folder + "/captions.tsv", 2, 1);
  std::vector<PictureEntry> all;
  std::map<std::string, size_t> known;
  forEachRow(folder + "/frames.tsv", 2, 0, [&](const Row& row) {
    for (const std::string& name : spellOut(row[0])) {
      const std::string inSheet = sheetPath(row[1]) + ":" + name;
      // A row in sizes.tsv that spells out sheet and name exactly gives the picture in that sheet
      // an entry of its own. Patterns don't count here.
      const bool isOwn = std::any_of(sizes.begin(), sizes.end(), [&](const auto& size) { return size[0] == inSheet; });
      // The map holds indices, since pointers into the vector would break when it grows. emplace
      // keeps the index of a known key.
      const auto [at, fresh] = known.emplace(isOwn ? inSheet : name, all.size());
      if (fresh) all.push_back({name, {}, {}, "", name, ""});
      auto& sheets = all[at->second].sheets;
      if (row[1].empty() || std::find(sheets.begin(), sheets.end(), sheetPath(row[1])) != sheets.end())
        problems.push_back(row.place + ": " + name + ": must name a sheet, and each only once");
      else if (row[1] != "file")
        sheets.push_back(sheetPath(row[1]));
    }
  });
  // The size is looked up by key, which may include the sheet, but the caption by the bare name.
  // The caption has to be set first, because a width of "-" is measured from it.
  for (const auto& [key, at] : known) {
    PictureEntry& wanted = all[at];
    const SizeRow* size = findRow(sizes, key);
    const Row* caption = findRow(captions, wanted.name);
    if (caption) wanted.caption = (*caption)[1];
    if (!size)
      problems.push_back(folder + "/sizes.tsv: no row fits " + wanted.name);
    else if (size->width)
      wanted.size = {*size->width, size->height};
    else if (wanted.caption.empty())
      problems.push_back(folder + "/captions.tsv: no row fits " + wanted.name);
    else
      wanted.size = {art::captionWidth(wanted.caption, size->height), size->height};
  }
  return all;
}

}  // namespace contentpack
