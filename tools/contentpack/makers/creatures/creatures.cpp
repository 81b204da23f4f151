#include "tools/contentpack/makers/creatures/creatures.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "tools/contentpack/files/rows.h"
#include "tools/contentpack/makers/creatures/puppet.h"
#include "tools/contentpack/makers/creatures/skeleton.h"
#include "tools/contentpack/makers/sheet.h"

namespace contentpack {
namespace {

using engine::Rect;

/// All that a creature may reach; the pictures' empty rims are cut off.
constexpr float kReach = 110;

struct FrameRow {
  unsigned creature;
  std::string motion, sheet, prefix;
  float delay;
};

std::vector<FrameRow> readFrameRows(const std::string& file) {
  std::vector<FrameRow> rows;
  for (const auto& row : readRows(file, 5))
    rows.push_back({static_cast<unsigned>(std::stoul(row[0])), row[1], row[3], row[4], std::stof(row[2])});
  return rows;
}

void writeFrames(const art::Creature& creature, const std::map<std::string, Motion>& motions,
                 const std::vector<FrameRow>& rows, const Output& output) {
  const Puppet puppet(creature);
  const Rect area{-kReach, creature.middle - kReach, 2 * kReach, 2 * kReach};
  std::map<std::string, std::vector<Frame>> sheets;
  for (const FrameRow& row : rows) {
    const auto motion = motions.find(row.motion);
    if (motion == motions.end()) throw std::runtime_error(row.sheet + ": there is no motion " + row.motion);
    const std::string name =
        row.sheet.substr(row.sheet.rfind('/') + 1) + "_" + (row.prefix.empty() ? "" : row.prefix + "_");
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

void writeCreature(const std::string& folder, const art::Creature& creature, const std::vector<FrameRow>& rows,
                   const Output& output) {
  const auto motions = readMotions(folder + "/motions.tsv", creature);
  const bool stands = std::any_of(rows.begin(), rows.end(), [](const FrameRow& row) { return row.motion == "rest"; });
  const bool flies = motions.contains("fly");
  if (!rows.empty()) writeFrames(creature, motions, rows, output);
  if (!stands && !flies && !motions.empty()) writeSkeleton(creature, motions, output);
}

/// Its own rows, and those of all.
std::string rowsOf(const std::string& list, size_t cells, const std::string& number) {
  std::string text;
  for (const auto& row : readRows(list, cells))
    if (row[0] == number || row[0] == "all")
      for (const std::string& cell : row) text += cell + '\t';
  return text;
}

}  // namespace

void addCreatures(const std::string& folder, Work& work) {
  if (!std::filesystem::exists(folder)) return;
  const std::vector<FrameRow> all = readFrameRows(folder + "/frames.tsv");
  for (const art::Creature& creature : art::creatures()) {
    std::vector<FrameRow> rows;
    for (const FrameRow& row : all)
      if (row.creature == creature.number) rows.push_back(row);
    const std::string number = std::to_string(creature.number);
    work.add("creature " + number,
             rowsOf(folder + "/motions.tsv", 3, number) + rowsOf(folder + "/frames.tsv", 5, number),
             [=, &creature](const Output& output) { writeCreature(folder, creature, rows, output); });
  }
}

void drawStrips(const std::string& folder, unsigned number, const std::string& file) {
  constexpr int kPictures = 9;
  const auto& all = art::creatures();
  const auto creature = std::find_if(all.begin(), all.end(), [&](const auto& one) { return one.number == number; });
  if (creature == all.end()) throw std::runtime_error("nobody has drawn " + std::to_string(number));
  const auto motions = readMotions(folder + "/motions.tsv", *creature);
  const Puppet puppet(*creature);
  const float high = std::max(30.f, creature->middle);
  const Rect shown{-30 - 1.6f * high, high == 30 ? -30.f : -6.f, 50 + 2.6f * high, 20 + 2.3f * high};
  engine::Image sheet;
  for (const auto& [name, motion] : motions)
    for (int i = 0; i < kPictures; ++i) {
      const float time = motion.back().time * static_cast<float>(i) / (kPictures - 1);
      const engine::Image picture = puppet.draw(motion, time, shown);
      if (sheet.pixels.empty()) {
        sheet = {picture.width * kPictures, picture.height * static_cast<int>(motions.size()), {}};
        sheet.pixels.assign(static_cast<size_t>(sheet.width * sheet.height * 4), 255);
      }
      const int top = picture.height * static_cast<int>(std::distance(motions.begin(), motions.find(name)));
      for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
          const uint8_t* from = &picture.pixels[static_cast<size_t>((y * picture.width + x) * 4)];
          uint8_t* to = &sheet.pixels[static_cast<size_t>(((top + y) * sheet.width + i * picture.width + x) * 4)];
          const int ground = y > picture.height - 20 ? 120 : i % 2 ? 196 : 186;
          for (int k = 0; k < 3; ++k)
            to[k] = static_cast<uint8_t>((from[k] * from[3] + ground * (255 - from[3])) / 255);
        }
    }
  Output(".").write(file, sheet.toPng());
}

}  // namespace contentpack
