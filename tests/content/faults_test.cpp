// Puts mistakes into a copy of the game's real content, for checks that need all of it.
#include <gtest/gtest.h>

#include "tests/folder.h"
#include "tools/contentpack/pack.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

struct FaultsTest : testing::Test, Folder {
  // The path is relative, so the tests must be started in the directory that contains `content`.
  // The mistakes go into the copy, and the real content stays unchanged.
  FaultsTest() {
    fs::copy("content", folder, fs::copy_options::recursive);
    for (const auto& part : fs::directory_iterator("content"))  // the packer must ignore the temporary files of editors
      if (part.is_directory())
        for (const char* hidden : {".open.json.swp", ".#open.json", ".#open.txt"})
          write(part.path().filename() / hidden, "no content");
  }
};

TEST_F(FaultsTest, EachMistakeIsReportedWithItsRow) {
  // `problem` is only a part of the message, enough to name the file, row and key. A mistake may
  // show up in another file: once purgatory no longer gives 503126, it is the row of this material
  // that is reported.
  constexpr struct {
    const char *file, *from, *to, *problem;
  } cases[] = {{"tables/forge.json", R"("source_id_1": 503106, "source_need_1": 3, "source_id_2": 503107)",
                R"("source_id_1": 503063, "source_need_1": 3, "source_id_2": 503107)",
                "tables/forge.json: 513001: source_id_1: nobody gives 503063"},
               {"tables/equip.json", R"("name": "擎天神棒",)", R"("name": "擎天神棒", "str_improve": 41,)",
                "tables/equip.json: 511007: str: "},
               {"tables/initiative_skill/tang.json", R"("skill_info": [")", R"("skill_info": ["一二三四五)",
                "tables/initiative_skill/tang.json: 2100: skill_info: "},
               {"fighters/foxes.json", R"("can_be_catched": false)", R"("can_be_catched": true)",
                "fighters/foxes.json: 213: can_be_catched: "},
               {"world/purgatory.json", R"("426": {"503126")", R"("426": {"503121")",
                "tables/item/materials.json: 503126: nobody gives it"},
               {"world/peach_valley.json", R"([{"id": 314}])", R"([{"id": 399}])",
                "world/peach_valley.json: 700004: sec.0.wave.0.0.id: there is no enemy 399"}};
  // Each case changes a different file, so all mistakes can be made first and found by a single
  // check.
  for (const auto& [file, from, to, problem] : cases) {
    std::string text = readFile(folder + file);
    const size_t at = text.find(from);
    ASSERT_NE(at, text.npos) << from;
    write(file, text.replace(at, std::string(from).size(), to));
  }
  const Problems problems = check(folder);
  // The number must be exact: each mistake causes one problem, and nothing else in the content
  // causes any.
  EXPECT_EQ(problems.size(), std::size(cases)) << testing::PrintToString(problems);
  for (const auto& one : cases)
    EXPECT_TRUE(std::any_of(problems.begin(), problems.end(), [&](const std::string& text) {
      return text.find(one.problem) != text.npos;
    })) << one.problem;
}

}  // namespace
}  // namespace contentpack
