// The places of the world: levels are built from pieces, and the rewards of enemies follow from what a hero needs.
#include "tools/contentpack/world/world.h"

#include <gtest/gtest.h>

#include "Classes/data/fighters/floor_strength.h"
#include "Classes/lib/json.h"
#include "tests/folder.h"

namespace contentpack {
namespace {

const std::string kGround(Piece::kColumns, '#');

// Writes a complete small world that loads without problems: one place with one level, two
// outfits, one piece and two enemies. A test overwrites the file it is about, then builds Tables
// and World anew. Tables must come first, since World works its results into them; the tests read
// levels, drops and gear from there afterwards.
struct WorldTest : testing::Test, Folder {
  WorldTest() {
    write("world/yardstick.json", R"({"worn": {"str": [7, 6], "hp": [45, 45], "def": [3, 2]},
        "foes": {"hp": 0.5, "def": 0.5, "str": [6, 1]}, "runs": {"1": 1, "11": 2}, "spirit": {"1": 900}})");
    // Steel comes after straw by level, 5 against 1, so its pieces are the ones that this level's
    // manuals teach. Capital letters tell its names from straw's.
    write("outfits/straw.json",
          R"({"level": 1, "grade": 1, "introductions": ["", "", ""], "weapons": ["a", "b", "c", "d", "e"],
        "armours": ["a", "b", "c", "d", "e"], "charm": "f", "materials": [502000, 502000], "ore": 502000})");
    write("outfits/steel.json",
          R"({"level": 5, "grade": 2, "introductions": ["", "", ""], "weapons": ["A", "B", "C", "D", "E"],
        "armours": ["A", "B", "C", "D", "E"], "charm": "F", "materials": [502000, 502000], "ore": 502000})");
    // Rows run from top to bottom. The terrace lies three rows above the ground, and mark 1 stands
    // right on it in column 4, counted from 0.
    write("pieces/common.txt", "bridge\n    1\n  =====\n\n\n" + kGround + "\n");
    write("tables/role.json", R"({"1": {"id": 1, "type": 1, "name": "猴", "base_exp": [1, 600, 0]}})");
    write("tables/stone.json",
          R"({"ore": {"id": 502000, "type": 19, "name": "矿", "type_info": "", "introduction": ""}})");
    write("tables/enemy.json",
          R"({"301": {"id": 301, "type": 2, "name": "", "base_hp": 100, "base_str": 18, "skills": [0]},
        "310": {"id": 310, "type": 2, "name": "", "base_hp": 400, "base_str": 28, "skills": [0]}})");
    write("tables/karma.json",
          R"({"512803": {"id": 512803, "type": 12, "name": "业", "type_info": "", "introduction": ""}})");
    write("tables/item_illustrated.json",
          R"({"912803": {"id": 912803, "type": 37, "item_id": 512803, "origins": [4, 0]}})");
    place(R"({"on": "bridge", "wave": [[{"id": 301, "num": 3}]]},
             {"on": "bridge mirrored", "wave": [[{"id": 301, "at": "1"}], [{"id": 310, "main": true}]]})");
  }
  // Overwrites the valley, so a second call replaces the constructor's. Under "leaves", the things
  // of "all" show up in the drops of the small enemies and those of "end" in the drops of the main
  // one.
  void place(const std::string& sections) {
    write("world/valley.json",
          R"({"place": {"id": 100001, "name": "谷", "land": "blossom", "bgm": 1, "introduction": ""},
        "leaves": {"all": {"502000": 0.25, "karma 8": 0.06}, "end": {"outfit": 0.5, "manual": 0.25}},
        "levels": [{"id": 700001, "name": "一", "lv": [1, 3], "sec": [)" +
              sections + "]}]}");
  }
  /// Returns the first problem, without the folder's name.
  std::string trouble() {
    // Tables and World report into one list, in this order; a world without faults gives an empty
    // text. The cut takes one character more than the folder's name.
    Problems problems;
    Tables tables(folder, problems);
    const World world(folder, tables, problems);
    return problems.empty() ? "" : problems[0].substr(folder.size() + 1);
  }
};

TEST_F(WorldTest, PiecesBecomeALevel) {
  Problems problems;
  Tables tables(folder, problems);
  const World world(folder, tables, problems);
  ASSERT_EQ(problems, Problems{});
  const Json::Value& level = tables["sublevel"]["100001"][0];
  ASSERT_EQ(level["sec"].size(), 2u);
  const Json::Value& last = level["sec"][1];
  // The second section starts at 720, the width of 45 signs of 16. Mark 1 is in column 4, whose
  // middle is 4.5 * 16 = 72; mirrored, it lies 72 before the section's right end, at 1368.
  EXPECT_EQ(last["wave"][0][0]["x"], 720 + 720 - 72);
  // 8 is the height on the ground row, and three rows up add 48.
  EXPECT_EQ(last["wave"][0][0]["y"], 3 * 16 + 8);
  EXPECT_EQ(last["wave"][0][0]["lv"], 3);
  EXPECT_EQ(world.mapSize(700001), (engine::Size{(2 * 45 + 7) * 16.f, 23 * 16.f}));
  EXPECT_THROW(world.paint(100009), std::runtime_error) << "there is no such place";
}

TEST_F(WorldTest, EnemiesGiveWhatTheHeroNeeds) {
  Problems problems;
  Tables tables(folder, problems);
  const World world(folder, tables, problems);
  const Json::Value &small = tables["enemy"]["301"], &boss = tables["enemy"]["310"];
  EXPECT_EQ(small["base_str_factor"].asInt(), 6 + 18 - 8);
  // "foes" has 0.5 for hp, and half of the base_hp of 400 is 200.
  EXPECT_EQ(boss["base_hp_factor"].asInt(), 200);
  // A run gives the 600 points that this level needs, and as many for the pet. The boss gives a third.
  EXPECT_EQ(small["contributed_exp"][1], 200);
  // The total is 2 * 600 = 1200: a third, 400, goes to the boss, and the other 800 to four small
  // enemies at 200 each. The 900 spirit are split the same way, with 300 for the boss.
  EXPECT_EQ(boss["contributed_exp"][1], 400);
  EXPECT_EQ(boss["drop_spirit_counts"][1], 300);
  // The list is the level, the things, then a chance for each thing in the same order: [700001,
  // 502000, 512803, .25, .01]. "karma 8" has .06 for six pieces, so .06 / 6 = .01 goes to the one
  // that has a row.
  const Json::Value& leaves = small["drop_info"];
  EXPECT_EQ(leaves[1].asInt(), 502000);
  EXPECT_EQ(leaves[2].asInt(), 512803) << "of that path's six pieces the one that there is";
  EXPECT_FLOAT_EQ(leaves[4].asFloat(), .01f);
  EXPECT_EQ(tables["karma"]["512803"]["introduction"], "产自谷。");
  const Json::Value& entry = tables["item_illustrated"]["912803"]["origins"];
  EXPECT_EQ(entry[1], 700001) << "the handbook leads there";
  EXPECT_EQ(entry[2], 4) << "or to the guild's store";
  const Json::Value& weapon = tables["equip"]["1300"];
  EXPECT_EQ(weapon["name"], "a");
  EXPECT_EQ(weapon["role_id_restricted"], 1);
  EXPECT_EQ(tables["item_illustrated"]["401300"]["origins"][1], 700001);
  // One level, then 14 things and 14 chances, 29 in all. The seven pieces of gear come first, so
  // the manuals begin at index 1 + 7.
  EXPECT_EQ(boss["drop_info"].size(), 1 + 2 * 2 * 7u)
      << "a weapon, five armours, a charm, and forge manuals for others";
  EXPECT_EQ(boss["drop_info"][1 + 7].asInt(), 515020) << "a manual for the next outfit";
  const Json::Value& manuals = tables["forge"];
  EXPECT_EQ(manuals["515022"]["introduction"], "记载着C的打造方法。产自谷。") << "another hero finds it there, too";
  EXPECT_EQ(tables["stone"]["ore"]["introduction"], "产自谷。");
  EXPECT_EQ(manuals["515020"]["source_id_1"], manuals["515021"]["source_id_1"]) << "no hero waits longer";
}

TEST_F(WorldTest, TowerPicksEnemiesFromListsAndStrengthensThem) {
  write("world/valley.json",
        R"({"place": {"id": 100001, "name": "塔", "land": "blossom", "bgm": 1, "introduction": ""}, "leaves": {},
        "levels": [{"id": 700001, "name": "一", "lv": [1, 1], "gap": 0.3, "sublevel_type": 1, "floor_count": 10,
          "floor_offset": [0, 0], "normal_enemy_list": [301], "boss_list": [310],
          "sec": [{"on": "bridge", "wave": [[{"num": 2}]]}]}]})");
  Problems problems;
  Tables tables(folder, problems);
  const World world(folder, tables, problems);
  ASSERT_EQ(problems, Problems{});
  const Json::Value& gang = tables["sublevel"]["100001"][0]["sec"][0]["wave"][0][0];
  EXPECT_FALSE(gang.isMember("id")) << "the tower picks the enemies";
  EXPECT_FLOAT_EQ(gang["invasion_gap_secs"].asFloat(), .3f);
  const Json::Value &small = tables["enemy"]["301"], &boss = tables["enemy"]["310"];
  // Three floors with one gang of two give six small enemies, and 800 / 6 is 133 in whole numbers.
  EXPECT_EQ(small["contributed_exp"][1], 133) << "three floors are a run";
  EXPECT_EQ(boss["contributed_exp"][1], 400);
  EXPECT_FLOAT_EQ(small["base_hp_in_endless_level"].asFloat(), 100 + 50 * (strengthOfFloor(1) - 1));
  EXPECT_FLOAT_EQ(small["base_hp_factor_in_endless_level"].asFloat(), 25);
  EXPECT_EQ(small["game_obj_type"], 0);
  EXPECT_TRUE(tables["item_illustrated"]["401300"]["origins"].empty()) << "nobody drops gear in this tower";
}

TEST_F(WorldTest, DroppingAPetDoesntChangeTheProbabilityOfItems) {
  write("tables/pet.json", R"({"210": {"id": 210, "name": "狐"}, "211": {"id": 211, "name": "狼"}})");
  write("world/yardstick.json", R"({"worn": {"str": [7, 6], "hp": [45, 45], "def": [3, 2]},
        "foes": {"hp": 0.5, "def": 0.5, "str": [6, 1]}, "runs": {"1": 1}, "spirit": {"1": 900},
        "pet_food": {"1": 502000, "9": 503000}})");
  write("world/valley.json",
        R"({"place": {"id": 100001, "name": "谷", "land": "blossom", "bgm": 1, "introduction": ""},
        "leaves": {"all": {"211": 0.25}, "301": {"210": 0.5}, "310": {"502000": 1, "512803": 0.5}},
        "levels": [{"id": 700001, "name": "一", "lv": [1, 3], "sec": [
          {"on": "bridge", "wave": [[{"id": 301, "num": 3}], [{"id": 310, "main": true}]]}]}]})");
  Problems problems;
  Tables tables(folder, problems);
  const World world(folder, tables, problems);
  ASSERT_EQ(problems, Problems{});
  // Four enemies share one piece of food a run, .25 each. A second list with its own level number
  // holds the pets, 210 with .5 and 211 with .25, so their chances don't touch the food's.
  EXPECT_EQ(jsonText(tables["enemy"]["301"]["drop_info"]), "[700001,502000,0.25,700001,210,211,0.5,0.25]")
      << "food is left once a run, and the pet has a list of its own";
  // The certain 1 and the .25 of food add up to 1.25. The 512803 at .5 is left out beside it.
  EXPECT_EQ(jsonText(tables["enemy"]["310"]["drop_info"]), "[700001,502000,1.25]") << "what is certain comes alone";
  EXPECT_EQ(tables["sublevel"]["100001"][0]["drop"].size(), 1u) << "the level's window shows things, not pets";
}

TEST_F(WorldTest, UnplayableLevelsAreRefused) {
  const struct {
    std::string piece, problem;
  } cases[] = {
      {"bridge\n    1\n\n" + kGround, "pieces/common.txt:4: bridge: the mark 1 hangs in the air"},
      {"bridge\n  ##\n" + kGround, "pieces/common.txt:3: bridge: solid ground above the lowest row stops foes"},
      {"bridge\n  ==\n\n\n\n\n\n\n\n" + kGround,
       "pieces/common.txt:10: bridge: nobody reaches the terrace 8 rows up, at column 2"},
      {"bridge\n  =\n####", "pieces/common.txt:3: bridge: its ground must be 38 to 45 signs wide"}};
  for (const auto& [piece, problem] : cases) {
    write("pieces/common.txt", piece + "\n");
    EXPECT_EQ(trouble(), problem);
  }
  write("pieces/common.txt", "bridge\n" + kGround + "\n");
  place(R"({"on": "moon", "wave": []})");
  EXPECT_EQ(trouble(), R"(world/valley.json: 700001: there is no piece "moon")");
  place(R"({"on": "bridge", "wave": [[{"id": 301, "at": "7"}]]})");
  EXPECT_EQ(trouble(), "world/valley.json: 700001: the piece has no mark 7");
  write("world/valley.json",
        R"({"place": {"id": 100001, "name": "谷", "land": "blossom", "bgm": 1, "introduction": ""},
        "levels": [{"id": 700001, "name": "一", "lv": [91, 92], "sec": [{"on": "bridge"}]}]})");
  EXPECT_EQ(trouble(),
            R"(world/valley.json: 700001: lv: no hero gets beyond level 90; "foes" says how strong they are)");
  // The valley still has its wrong lv, but the hill's fault is reported ahead of it.
  write("world/hill.json", R"({"place": {"id": 100002}, "levels": [{"id": 700002, "lv": [1, 2]}, {"id": 700002}]})");
  EXPECT_EQ(trouble(), "world/hill.json: 700002: another level has this number");
}

TEST_F(WorldTest, MistakesAreReportedWithFileAndWord) {
  const struct {
    std::string file, from, to, problem;
  } mistakes[] = {
      {"world/valley.json", "[1, 3]", "3", "world/valley.json: 700001: lv: must be two levels, as [3, 4]"},
      {"world/valley.json", "blossom", "blosom", "world/valley.json: there is no land blosom"},
      {"world/valley.json", "karma 8", "kharma 8",
       "world/valley.json: leaves: all: kharma 8: is neither a number nor a known word"},
      {"world/valley.json", R"("outfit": 0.5)", R"("outfit": 15)",
       "world/valley.json: leaves: end: outfit: must be a chance, up to 1"},
      {"outfits/straw.json", R"("grade")", R"("grad")", "outfits/straw.json: grad: is no key of this object"}};
  for (const auto& [file, from, to, problem] : mistakes) {
    // The good text is put back after each case, so that the next one has just its own fault.
    // `from` must occur in the file, as replace throws when find gives npos; the first occurrence
    // is changed.
    const std::string good = readFile(folder + file);
    std::string bad = good;
    write(file, bad.replace(bad.find(from), from.size(), to));
    EXPECT_EQ(trouble(), problem);
    write(file, good);
  }
}

}  // namespace
}  // namespace contentpack
