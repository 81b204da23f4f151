// ARCHITECTURE.md lists the rooms of the house and says who may use whom. Here the code is held to it.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

namespace {

std::vector<std::string> linesOf(const std::filesystem::path& file) {
  std::ifstream in(file);
  std::vector<std::string> lines;
  for (std::string line; std::getline(in, line);) lines.push_back(line);
  return lines;
}

/// As the folder's table has them, the lowest first.
std::vector<std::string> roomsOf(const std::string& folder) {
  std::vector<std::string> rooms;
  bool inside = false;
  for (const std::string& line : linesOf("ARCHITECTURE.md")) {
    if (line.starts_with("Inside `") || line.starts_with("#")) inside = line.starts_with("Inside `" + folder + "`");
    if (inside && line.starts_with("| `")) rooms.push_back(line.substr(3, line.find('/') - 3));
  }
  return rooms;
}

/// What files include of ours.
std::vector<std::string> usedBy(const std::filesystem::path& file) {
  const std::string start = "#include \"";
  std::vector<std::string> used;
  for (const std::string& line : linesOf(file))
    if (line.starts_with(start)) used.push_back(line.substr(start.size(), line.rfind('"') - start.size()));
  return used;
}

/// "draw" for "engine/draw/gl/gl_device.h".
std::string roomIn(const std::string& folder, const std::string& file) {
  return file.substr(folder.size(), file.find('/', folder.size()) - folder.size());
}

TEST(RoomsTest, EachKnowsOnlyThoseAboveIt) {
  const struct {
    std::string folder;
    std::set<std::string> friends;  // know each other
    std::string open;               // this file may know, and be known by, anybody
  } houses[] = {{"engine/", {"draw", "stage", "motion", "touch"}, "engine/stage/director.h"},
                {"Classes/", {}, ""}};
  for (const auto& [folder, friends, open] : houses) {
    const auto rooms = roomsOf(folder);
    const auto floorOf = [&](const std::string& room) { return std::find(rooms.begin(), rooms.end(), room); };
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      const std::string file = entry.path().string(), room = roomIn(folder, file);
      if (!entry.is_regular_file()) continue;
      ASSERT_NE(floorOf(room), rooms.end()) << file << " lies in a room that ARCHITECTURE.md doesn't have";
      for (const std::string& used : usedBy(file)) {
        if (!used.starts_with(folder)) continue;
        const std::string other = roomIn(folder, used);
        const bool known = floorOf(other) <= floorOf(room) || (friends.contains(room) && friends.contains(other));
        EXPECT_TRUE(known || file == open || used == open) << file << " uses " << used;
      }
    }
  }
}

/// The first table there: folder, what lives in it, and what it may use.
TEST(RoomsTest, EachFolderUsesWhatItMay) {
  int folders = 0;
  for (const std::string& line : linesOf("ARCHITECTURE.md")) {
    if (line.starts_with("Inside ")) break;
    std::vector<std::string> allowed;  // the folder itself first
    const size_t last = line.rfind('|', line.size() - 2);
    for (size_t from = line.find('`'), to; from != line.npos; from = line.find('`', to + 1)) {
      to = line.find('`', from + 1);
      if (allowed.empty() || from > last) allowed.push_back(line.substr(from + 1, to - from - 1));
    }
    if (allowed.size() < 2) continue;  // "everything"
    ++folders;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(allowed[0]))
      for (const std::string& used : entry.is_regular_file() ? usedBy(entry) : std::vector<std::string>())
        EXPECT_TRUE(std::ranges::any_of(allowed, [&](const auto& one) { return used.starts_with(one); }))
            << entry.path() << " uses " << used;
  }
  EXPECT_EQ(folders, 3);
}

}  // namespace
