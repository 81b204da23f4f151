/*
 * Adds one piece of work per creature, which writes its sheets of frames, its skeleton, or both.
 * The tables of kinds and frames are parsed at once, so a mistake there stops everything, while
 * motions are parsed within the work, so that a bad motion fails only the creatures that use it.
 * The text of all rows that a creature depends on serves as its sources.
 */
#include "tools/contentpack/makers/creatures/creatures.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <stdexcept>

#include "tools/contentpack/files/rows.h"
#include "tools/contentpack/makers/creatures/kinds.h"
#include "tools/contentpack/makers/creatures/puppet.h"
#include "tools/contentpack/makers/creatures/skeleton.h"
#include "tools/contentpack/makers/sheet.h"

namespace contentpack {
namespace {

using engine::Rect;

/// Half of the size of a frame before its empty borders are cut off.
constexpr float kReach = 110;

struct FrameRow {
  unsigned creature;
  std::string motion, sheet, prefix;
  float delay;
};

std::vector<FrameRow> readFrameRows(const std::string& file) {
  std::vector<FrameRow> rows;
  forEachRow(file, 5, 0, [&](const Row& row) {
    // The cells are id, motion, delay, sheet and prefix, but the struct has the delay last.
    rows.push_back({static_cast<unsigned>(std::stoul(row[0])), row[1], row[3], row[4], std::stof(row[2])});
  });
  return rows;
}

void writeFrames(const art::Creature& creature, const std::map<std::string, Motion>& motions,
                 const std::vector<FrameRow>& rows, const Output& output) {
  const Puppet puppet(creature);
  // A square of 220 points around the creature's middle: with a middle of 40, y goes from -70 to
  // 150. What a motion moves beyond it is cut off.
  const Rect area{-kReach, creature.middle - kReach, 2 * kReach, 2 * kReach};
  // Rows that name the same sheet add their frames to one page, in the order of the rows.
  std::map<std::string, std::vector<Frame>> sheets;
  for (const FrameRow& row : rows) {
    const auto motion = motions.find(row.motion);
    if (motion == motions.end()) throw std::runtime_error(row.sheet + ": there is no motion " + row.motion);
    // The sheet "a/b" with the prefix "walk" gives "b_walk_0.png", and without a prefix "b_0.png".
    const std::string name =
        row.sheet.substr(row.sheet.rfind('/') + 1) + "_" + (row.prefix.empty() ? "" : row.prefix + "_");
    // A motion of .6 seconds with a delay of .06 gives 10 frames, at 0 to .54; the end itself
    // isn't drawn. A motion with a single key at 0 still gets one frame.
    const int count = std::max(1, static_cast<int>(motion->second.back().time / row.delay + .5f));
    for (int i = 0; i < count; ++i)
      sheets[row.sheet].push_back(
          {name + std::to_string(i) + ".png", puppet.draw(motion->second, static_cast<float>(i) * row.delay, area)});
  }
  for (auto& [sheet, frames] : sheets) {
    const Page page = packPage(std::move(frames));
    output.write(sheet + ".plist", sheetList(page, sheet.substr(sheet.rfind('/') + 1) + ".png"));
    output.write(sheet + ".png", page.picture.toPng());
  }
}

/// Removes parts that no motion shows, such as trails of attacks that the creature doesn't have.
void forgetUnseen(art::Creature& creature, const std::map<std::string, Motion>& motions) {
  const auto isSeen = [&](const art::Piece& piece) {
    for (const auto& [name, motion] : motions)
      for (const Moment& moment : motion)
        if (moment.shows(piece)) return true;
    return false;
  };
  // Only pieces that are hidden by default can go. The others stay, even if a motion hides them.
  std::erase_if(creature.pieces, [&](const art::Piece& piece) { return piece.hidden && !isSeen(piece); });
}

void writeCreature(const std::string& folder, art::Creature creature, const std::vector<FrameRow>& rows,
                   const Output& output) {
  const auto motions = readMotions(folder + "/motions.tsv", creature);
  forgetUnseen(creature, motions);
  // Frames for "rest" or a motion "fly" rule out a skeleton, but frames for other motions don't: a
  // creature with rows only for "walk" gets both. "fly" can also come from the shared rows, so a
  // row for it under "all" would take the skeleton from every creature.
  const bool stands = std::any_of(rows.begin(), rows.end(), [](const FrameRow& row) { return row.motion == "rest"; });
  const bool flies = motions.contains("fly");
  if (!rows.empty()) writeFrames(creature, motions, rows, output);
  if (!stands && !flies && !motions.empty()) writeSkeleton(creature, motions, output);
}

/// Returns the frames of an enemy's or pet's bullet, which needs no row in frames.tsv: the game expects the sheet at a
/// place that follows from the id.
FrameRow frameRowOfShot(unsigned number) {
  constexpr unsigned kFirstPets = 210000, kFirstEnemies = 300000, kOfAllPets = 507500, kLastOfAllPets = 507506;
  // 210001 becomes pet/pet_210/bullet/pet_210_bul_210001/pet_210_bul_210001. 507501 belongs to all
  // pets, so it has no owner's number and no bullet folder:
  // pet/pet_common/pet_bul_507501/pet_bul_507501.
  const bool isOfAllPets = number >= kOfAllPets && number <= kLastOfAllPets;
  const std::string kind = isOfAllPets || (number >= kFirstPets && number < kFirstEnemies) ? "pet" : "enemy";
  const std::string owner = kind + "_" + (isOfAllPets ? "common" : std::to_string(number / 1000));
  const std::string own = (isOfAllPets ? kind : owner) + "_bul_" + std::to_string(number);
  const std::string folder = (kind == "pet" ? "pet/" : "enemies/") + owner + (isOfAllPets ? "/" : "/bullet/");
  return {number, "fly", folder + own + "/" + own, "", .06f};
}

/// Returns the text of all rows whose first cell is in `whose`.
std::string rowsOf(const std::string& list, size_t cells, const std::set<std::string>& whose) {
  std::string text;
  for (const auto& row : readRows(list, cells))
    if (whose.contains(row[0]))
      for (const std::string& cell : row) text += cell + '\t';
  return text;
}

}  // namespace

void addCreatures(const std::string& folder, Work& work) {
  if (!std::filesystem::exists(folder)) return;
  const std::vector<FrameRow> all = readFrameRows(folder + "/frames.tsv");
  for (const art::Creature& creature : readCreatures(folder)) {
    std::vector<FrameRow> rows;
    for (const FrameRow& row : all)
      if (row.creature == creature.number) rows.push_back(row);
    // Rows in frames.tsv take precedence; the derived place is only for shots that have none.
    if (rows.empty() && creature.plan == "shot") rows.push_back(frameRowOfShot(creature.number));
    const std::string number = std::to_string(creature.number);
    // The motions of the plan and of "all" count as sources too, because a creature can take its
    // motions from there. The lambda copies everything it uses, since these locals are gone by the
    // time it runs.
    work.add("creature " + number,
             rowsOf(folder + "/kinds.tsv", 4, {number}) + rowsOf(folder + "/frames.tsv", 5, {number}) +
                 rowsOf(folder + "/motions.tsv", 3, {number, creature.plan, "all"}),
             [=](const Output& output) { writeCreature(folder, creature, rows, output); });
  }
}

}  // namespace contentpack
