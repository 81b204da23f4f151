// Checks for content that can be packed, but would still break the game.
#include <gtest/gtest.h>

#include "tests/folder.h"
#include "tools/contentpack/pack.h"

namespace contentpack {
namespace {

// The least content in which `check` finds no problem. The rows depend on each other: the level
// 700001 sends the enemy 302 and drops the stone 502000, the enemy's skill 302000 needs the
// description 3020001 and the bullet 302001, and the gourd's illustration points to the magic item
// 500002. Whoever changes a number here must change it wherever it is used, and also in the cases
// below, which search for these texts.
constexpr const char* kTables[][2] = {
    {"sublevel", R"({"100001": [{"id": 700001, "name": "", "fore": 1, "tx": 300, "ty": 40,
      "init_role_pos": [24, 8], "drop": [502000], "sec": [
      {"x": 20, "max": 320, "wave": [[{"id": 302, "lv": 1, "num": 2, "x": 200, "y": 8}]]}]}]})"},
    {"level", R"({"100001": {"id": 100001, "type": 6, "name": "", "introduction": "", "items_info": ""}})"},
    {"enemy", R"({"302": {"id": 302, "type": 2, "name": "", "gravity_effect": -0.6, "drop_info": [0, 502000, 0.5],
      "skills": [302000, 0]}})"},
    {"enemy_skill_desc", R"({"3020001": {"id": 3020001, "type": 22}})"},
    {"bullet",
     R"({"302001": {"id": 302001, "type": 4, "bulletType": [6], "boudingCount": 1, "boudings": [[0, 0, 9, 9]]}})"},
    {"map_element", R"({"raft": {"id": 6100001, "type": 40, "resource_category": 1, "map_element_type": 1,
      "bounding": [0, 0, 9, 9]}})"},
    {"mohist_organ", R"({"step": {"id": 1010005, "type": 39, "resource_category": 2, "mohist_organ_type": 2}})"},
    {"trap", R"({"spikes": {"id": 401, "type": 9, "resource_id": 3, "bullet_id": 302001}})"},
    {"loot", R"({"health": {"id": 510000, "type": 5, "category": 16}})"},
    {"magic",
     R"({"gourd": {"id": 500002, "type": 12, "equip_type": 3, "name": "", "type_info": "", "introduction": "",
      "skill_name": "", "skill_introduction": ""}})"},
    {"item_illustrated", R"({"gourd": {"id": 900002, "type": 37, "item_id": 500002, "origins": [1, 0]}})"},
    {"stone", R"({"ore": {"id": 502000, "type": 19, "name": "", "type_info": "", "introduction": ""}})"}};

struct ChecksTest : testing::Test, Folder {
  ChecksTest() {
    for (const char* list : {"ui/frames.tsv", "ui/sizes.tsv", "ui/captions.tsv", "fonts/numbers.tsv", "sounds.tsv",
                             "figures/poses.tsv", "figures/animations.tsv", "creatures/frames.tsv"})
      write(list, "");
    // Twenty columns of 16 make the map 320 wide. So `tx` 300 lies inside it, while 330 in a case
    // below lies outside.
    write("maps/1.txt", "\n\n\n" + std::string(20, '#') + "\n");
    write("creatures/kinds/wolves.tsv", "# on all fours\n302\tbeast\t\t302000:slash\n");
    write("creatures/kinds.tsv", "");
    write("creatures/motions.tsv",
          "all\trest\t0 | 1\nall\twalk\t0 | 1\nall\thurt\t0 | 1\nall\tdie\t0 | 1\n302\t302000\t0 | 1\n");
    for (const auto& [table, text] : kTables) write(std::string("tables/") + table + ".json", text);
  }

  // Replaces only the first place where `from` stands in the table. Swapping `from` and `to`
  // undoes a change, as long as the new text doesn't occur earlier in the file. If `from` is
  // missing, the test fails and the file stays as it was.
  void change(const std::string& table, const std::string& from, const std::string& to) {
    const std::string file = "tables/" + table + ".json";
    std::string text = readFile(folder + "/" + file);
    ASSERT_NE(text.find(from), text.npos) << from;
    write(file, text.replace(text.find(from), from.size(), to));
  }
  // Cuts off what depends on the folder, so that messages can be compared as constants. A path in
  // `tables/` loses everything up to and including that word: "tables/enemy.json: 302" becomes
  // "enemy.json: 302". Other paths lose only the folder and the slash after it, and so keep
  // "creatures/kinds/".
  Problems shortened(Problems problems) const {
    for (std::string& problem : problems) {
      const size_t table = problem.rfind("tables/");
      problem.erase(0, table == problem.npos ? folder.size() + 1 : table + 7);
    }
    return problems;
  }
};

TEST_F(ChecksTest, ProblemsNameFileRowAndKey) {
  // Without this check, a problem found below could come from the common content instead of the
  // change under test.
  EXPECT_EQ(check(folder), Problems{});
  // The comma in `"x": 20,` matters, since without it the text would be a part of `"x": 200` as
  // well.
  const struct {
    const char *table, *from, *to, *problem;
  } cases[] = {
      {"sublevel", R"("id": 302)", R"("id": 399)", "sublevel.json: 700001: sec.0.wave.0.0.id: there is no enemy 399"},
      {"sublevel", R"("num": 2)", R"("num": [2])", "sublevel.json: 700001: sec.0.wave.0.0.num: must be a number"},
      {"sublevel", R"("max")", R"("mux")", "sublevel.json: 700001: sec.0.mux: is no key of this record"},
      {"sublevel", R"("x": 200)", R"("x": 2000)",
       "sublevel.json: 700001: sec.0.wave.0.0: nobody reaches them outside the map"},
      {"sublevel", R"("num": 2)", R"("num": 0)", "sublevel.json: 700001: sec.0.wave.0.0: nobody comes"},
      {"sublevel", R"("x": 20,)", R"("x": 400,)", "sublevel.json: 700001: sec.0.x: the map ends before"},
      {"sublevel", R"("x": 20,)", R"("x": -1,)",
       "sublevel.json: 700001: sec.0.x: no hero comes here, so nobody meets its enemies"},
      {"sublevel", R"("fore": 1)", R"("fore": 1, "requirelv": 700001)",
       "sublevel.json: 700001: requirelv: only who has won it may enter it"},
      {"sublevel", R"("tx": 300)", R"("tx": 330)", "sublevel.json: 700001: tx: the way out lies outside the map"},
      {"enemy", "502000", "502009", "enemy.json: 302: drop_info.1: there is no loot 502009"},
      {"enemy", R"("gravity_effect": -0.6)", R"("base_def": 0)",
       "enemy.json: 302: gravity_effect: is missing, so the enemy floats: copy the row \"usual\" of enemy.json"},
      {"enemy_skill_desc", R"("id": 3020001)", R"("id": 3020002)",
       "enemy.json: 302: skills.0: there is no enemy_skill_desc 3020001"},
      {"map_element", "[0, 0, 9, 9]", "[0, 0, 9]", "map_element.json: raft: bounding: must have four sides"},
      {"map_element", R"("map_element_type": 1)", R"("map_element_type": 7)",
       "map_element.json: raft: map_element_type: there is no kind 7"},
      {"bullet", R"("boudingCount")", R"("aniRepeatTimes": -1, "movingVec": [1, 0], "boudingCount")",
       "bullet.json: 302001: it never ends"},
      {"bullet", R"("id": 302001)", R"("id": 302010)",
       "creatures/kinds/wolves.tsv:2: 302: its blow 302000 has no bullet 302001"}};
  // Each change is undone before the next one, so mistakes don't add up. One change may cause more
  // than one problem, and therefore the loop only asks whether the expected one is among them.
  for (const auto& [table, from, to, problem] : cases) {
    change(table, from, to);
    const Problems problems = shortened(check(folder));
    EXPECT_NE(std::find(problems.begin(), problems.end(), problem), problems.end()) << problem;
    change(table, to, from);
  }
}

TEST_F(ChecksTest, UnknownCreaturesAreReported) {
  // Both rows must be reported, so the check may not stop at the first. The messages also show
  // that 230 is looked up among the pets and 303 among the enemies.
  write("creatures/kinds/birds.tsv", "230\tflier\n303\tflier\n");
  EXPECT_EQ(shortened(check(folder)),
            (Problems{"creatures/kinds/birds.tsv:1: 230: no row of the table pet has this number",
                      "creatures/kinds/birds.tsv:2: 303: no row of the table enemy has this number"}));
}

TEST_F(ChecksTest, MissingFilesInThePackedContentAreReported) {
  change("sublevel", R"("fore": 1)", R"("fore": 1, "bgm": 4)");
  // A bullet that moves needs a sheet of its own, here `bul_302001`. The duration gives its flight
  // an end.
  change("bullet", R"("bulletType")", R"("movingVec": [1, 0], "movingDuration": 1, "bulletType")");
  // The same motions as in the fixture except `hurt`, which is the one the enemy is then said to
  // lack.
  write("creatures/motions.tsv", "all\trest\t0 | 1\nall\twalk\t0 | 1\nall\tdie\t0 | 1\n302\t302000\t0 | 1\n");
  // `checkPacked` looks for files in the output folder, so the pictures must be packed before it
  // runs.
  packPictures(folder, folder + "/out");
  Problems problems = shortened(checkPacked(folder, folder + "/out"));
  // The order in which the problems are found doesn't matter here. Sorting makes the lists
  // comparable, so the expected ones must be in alphabetical order, too.
  std::sort(problems.begin(), problems.end());
  EXPECT_EQ(
      problems,
      (Problems{
          "bullet.json: 302001: it flies, and there is no sheet bul_302001",
          "enemy.json: 302: enemy 302 has no motion hurt",
          "loot.json: health: id: there is no battle_element/common_loot/common_loot.plist",
          "magic.json: gourd: id: there is no magic_weapons/magic_500002/magic_500002.plist",
          "map_element.json: raft: there is no picture map_elements_6100001_0.png in levels/map_elements/map_elements",
          "mohist_organ.json: step: there is no picture mohist_organs_1010005_0.png in "
          "levels/mohist_organs/mohist_organs",
          "sublevel.json: 700001: bgm: there is no sounds/bgm/bgm_level_4.mp3",
          "trap.json: spikes: resource_id: there is no levels/map_traps/trap_3/trap_3.plist"}));
}

}  // namespace
}  // namespace contentpack
