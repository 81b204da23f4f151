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
                {"Classes/", {"net", "app", "ui"}, ""}};
  for (const auto& [folder, friends, open] : houses) {
    const auto rooms = roomsOf(folder);
    const auto floorOf = [&](const std::string& room) { return std::find(rooms.begin(), rooms.end(), room); };
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      const std::string file = entry.path().string(), room = roomIn(folder, file);
      if (!entry.is_regular_file()) continue;
      ASSERT_NE(floorOf(room), rooms.end()) << file << " lies in a room that ARCHITECTURE.md doesn't have";
      for (const std::string& line : linesOf(file)) {
        const std::string start = "#include \"";
        if (!line.starts_with(start + folder)) continue;
        const std::string used = line.substr(start.size(), line.rfind('"') - start.size()),
                          other = roomIn(folder, used);
        const bool known = floorOf(other) <= floorOf(room) || (friends.contains(room) && friends.contains(other));
        EXPECT_TRUE(known || file == open || used == open) << file << " uses " << used;
      }
    }
  }
}

}  // namespace
