/*
 * Runs Work several times over one folder to test which parts it generates again. Each pack call
 * makes a new Work, so what is known of earlier runs must come from the folder. A part is due when
 * its source text changes or its output is gone, and the output of a part no longer added is
 * deleted. If parts fail, finish keeps what the others made and throws one text with a line for
 * each failure.
 */
#include "tools/contentpack/files/work.h"

#include <gtest/gtest.h>

#include <atomic>
#include <filesystem>
#include <set>

#include "tests/folder.h"

namespace contentpack {
namespace {

using Sources = std::map<std::string, std::string>;

TEST(WorkTest, OnlyChangedFilesAreGeneratedAgain) {
  const Folder folder;
  const auto pack = [&](const Sources& sources) {
    Work work;
    std::map<std::string, bool> made;  // each has its own element, since they are generated in parallel
    // The elements exist before the parts run, so at() in a part doesn't change the map's
    // structure while others use it.
    for (const auto& [name, text] : sources) made[name] = false;
    for (const auto& [name, text] : sources)
      work.add(name, text, [&made, name = name, text = text](const Output& output) {
        made.at(name) = true;
        output.write("x/" + name, text);
      });
    work.finish(folder.folder);
    std::set<std::string> names;
    for (const auto& [name, isMade] : made)
      if (isMade) names.insert(name);
    return names;
  };
  using Names = std::set<std::string>;
  const auto exists = [&](const std::string& name) { return std::filesystem::exists(folder.folder + "x/" + name); };

  EXPECT_EQ(pack({{"bat", "1"}, {"frog", "1"}, {"wolf", "1"}}), (Names{"bat", "frog", "wolf"}));
  EXPECT_EQ(pack({{"bat", "1"}, {"frog", "1"}, {"wolf", "1"}}), Names{});
  std::filesystem::remove(folder.folder + "x/bat");
  // bat is due for its missing file, frog for its new text.
  EXPECT_EQ(pack({{"bat", "1"}, {"frog", "2"}}), (Names{"bat", "frog"}));
  EXPECT_TRUE(exists("bat"));
  EXPECT_FALSE(exists("wolf")) << "nothing stays of what is no more";
  EXPECT_EQ(readFile(folder.folder + "x/frog"), "2");
}

TEST(WorkTest, AfterAnErrorOnlyTheFailedPartsAreGeneratedAgain) {
  const Folder folder;
  std::atomic<int> made = 0;
  const auto pack = [&](bool fails) -> std::string {
    made = 0;
    Work work;
    work.add("bat", "1", [&](const Output& output) { ++made, output.write("bat", "1"); });
    for (const std::string name : {"frog", "wolf"})
      work.add(name, "1", [&made, fails](const Output&) {
        ++made;
        if (fails) throw std::runtime_error("no head");
      });
    try {
      work.finish(folder.folder);
      return "";
    } catch (const std::exception& problem) {
      return problem.what();
    }
  };
  EXPECT_EQ(pack(true), "frog: no head\nwolf: no head");
  EXPECT_EQ(pack(false), "");
  // bat succeeded in the failed run, so just frog and wolf run again.
  EXPECT_EQ(made, 2);
}

}  // namespace
}  // namespace contentpack
