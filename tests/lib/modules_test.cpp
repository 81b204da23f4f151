// Checks the code against ARCHITECTURE.md, which lists the modules and says which of them may include which.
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

/// Returns the modules in a folder, in the order of its table: each may include those before it.
std::vector<std::string> modulesOf(const std::string& folder) {
  std::vector<std::string> modules;
  bool inside = false;
  for (const std::string& line : linesOf("ARCHITECTURE.md")) {
    if (line.starts_with("Inside `") || line.starts_with("#")) inside = line.starts_with("Inside `" + folder + "`");
    if (inside && line.starts_with("| `")) modules.push_back(line.substr(3, line.find('/') - 3));
  }
  return modules;
}

/// Returns the project's headers that a file includes.
std::vector<std::string> includesOf(const std::filesystem::path& file) {
  const std::string start = "#include \"";
  std::vector<std::string> included;
  for (const std::string& line : linesOf(file))
    if (line.starts_with(start)) included.push_back(line.substr(start.size(), line.rfind('"') - start.size()));
  return included;
}

/// Returns a file's module: "draw" for "engine/draw/gl/gl_device.h".
std::string moduleIn(const std::string& folder, const std::string& file) {
  return file.substr(folder.size(), file.find('/', folder.size()) - folder.size());
}

TEST(ModulesTest, AModuleIncludesOnlyModulesAboveIt) {
  const struct {
    std::string folder;
    std::set<std::string> mutual;  // these modules may include each other
    std::string exempt;            // this file may include all modules, and be included by them
  } folders[] = {{"engine/", {"draw", "stage", "motion", "touch"}, "engine/stage/director.h"}, {"Classes/", {}, ""}};
  for (const auto& [folder, mutual, exempt] : folders) {
    const auto modules = modulesOf(folder);
    const auto rankOf = [&](const std::string& module) { return std::find(modules.begin(), modules.end(), module); };
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      const std::string file = entry.path().string(), module = moduleIn(folder, file);
      if (!entry.is_regular_file()) continue;
      ASSERT_NE(rankOf(module), modules.end()) << "ARCHITECTURE.md doesn't list the module of " << file;
      for (const std::string& included : includesOf(file)) {
        if (!included.starts_with(folder)) continue;
        const std::string other = moduleIn(folder, included);
        const bool allowed = rankOf(other) <= rankOf(module) || (mutual.contains(module) && mutual.contains(other));
        EXPECT_TRUE(allowed || file == exempt || included == exempt) << file << " includes " << included;
      }
    }
  }
}

/// Reads the first table of ARCHITECTURE.md: folder, contents, and what the folder may use.
TEST(ModulesTest, EachFolderIncludesOnlyWhatItMay) {
  int folders = 0;
  for (const std::string& line : linesOf("ARCHITECTURE.md")) {
    if (line.starts_with("Inside ")) break;
    std::vector<std::string> allowed;  // the folder itself first
    const size_t last = line.rfind('|', line.size() - 2);
    for (size_t from = line.find('`'), to; from != line.npos; from = line.find('`', to + 1)) {
      to = line.find('`', from + 1);
      if (allowed.empty() || from > last) allowed.push_back(line.substr(from + 1, to - from - 1));
    }
    if (allowed.size() < 2) continue;  // the last column names no folder
    ++folders;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(allowed[0]))
      for (const std::string& included : entry.is_regular_file() ? includesOf(entry) : std::vector<std::string>())
        EXPECT_TRUE(std::ranges::any_of(allowed, [&](const auto& one) { return included.starts_with(one); }))
            << entry.path() << " includes " << included;
  }
  EXPECT_EQ(folders, 3);
}

}  // namespace
