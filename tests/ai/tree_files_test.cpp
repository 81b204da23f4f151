// Files with faulty nodes: the player is told, the log names the place, and the rest of the tree works.
#include "Classes/ai/tree_factory.h"
#include "Classes/data/fighters/pet_data.h"
#include "tests/ai/duelist.h"
#include "tests/tables/tables.h"

namespace {

// Trees are read from tables that a test passes to load() as pairs of name and text. `tip` holds
// what the player was told and `said` what was logged.
struct TreeFilesTest : TablesTest {
  TreeFilesTest() { load({}); }

  /// Returns the tree's result, S, F or R; "-" if there is no tree.
  std::string play(const std::string& file) {
    // Both are cleared first, so that a test sees only the messages of this file.
    tip.clear(), said.clear();
    Thinker nobody;
    const auto tree = BehaviorTree::grow(factory().createBTNodeFromFile(file), nobody);
    return tree ? std::string(1, "SFR"[tree->execute(nobody)]) : "-";
  }
  static QZBehaviorTreeNodeFactory& factory() { return *QZBehaviorTreeNodeFactory::sharedFactory(); }
};

TEST_F(TreeFilesTest, ErrorsAreReportedAndTheRestWorks) {
  const std::string good = R"({"BTNType": "AlwaysSuccess"})", bad = R"({"BTNType": "AlwaysFailure"})";
  // The faulty child stands before a working one, so the answer of the second shows that the
  // priority node goes on without the first.
  const auto any = [](const std::string& children) {
    return R"({"BTNType": "PriorityNode", "children": [)" + children + "]}";
  };
  // An empty `problem` demands that there is neither a tip nor a log entry; otherwise the text
  // must occur somewhere in the log. The row with "File": "tree" is a file that includes itself,
  // because the loop below stores each text under the name "tree". The negation with three
  // children answers F, the opposite of its first child, and reports the others.
  const struct {
    std::string text, answer, problem;
  } cases[] = {
      {any(bad + "," + good), "S", ""},
      {any(R"({"BTNType": "Fly"}, )" + good), "S", R"({"BTNType":"Fly"}: nothing comes of it)"},
      {any(R"({"Repeat": 2}, )" + bad), "F", R"({"Repeat":2}: nothing comes of it)"},
      {any(R"({"BTNType": "JsonFileBTNCreator", "File": "tree"}, )" + good), "S", R"("File":"tree"}: nothing)"},
      {any(R"({"BTNType": "JsonFileBTNCreator", "File": "../tree"}, )" + good), "S", "trees lie nowhere else"},
      {any(R"({"BTNType": "JsonFileBTNCreator", "File": "none"}, )" + good), "S", R"("File":"none"}: nothing)"},
      {any(R"({"BTNType": "QZBTNPetTryCastSkillCreator", "File": "tree", "SkillID": 5}, )" + good), "S", "nothing"},
      {R"({"BTNType": "QZBTNLogicNegation", "children": [)" + good + "," + bad + "," + bad + "]}", "F", "one child"},
      {R"({"BTNType": "RepeatNode", "Repeat": 1, "children": [)" + good + "," + bad + "]}", "S", ""},
      {R"({"BTNType": "AlwaysSuccess", "children": [{"BTNType": "Fly"}, 7]})", "S", ""},
      {R"({"BTNType": "ProbabilityNode"})", "F", ""},
      {"{}", "-", ""},
      {"[]", "-", ""}};
  for (const auto& [text, answer, problem] : cases) {
    load({{"tree", text}});
    EXPECT_EQ(play("tree"), answer) << text;
    EXPECT_EQ(tip, problem.empty() ? "" : "BT数据文件出现异常，将返回大地图") << text;
    EXPECT_TRUE(problem.empty() ? said.empty() : said.find(problem) != said.npos) << text << said;
  }
  // Text that isn't JSON is logged with the path of its table, but the player gets no tip, unlike
  // with a faulty node.
  load({{"tree", "{]"}});
  EXPECT_EQ(play("tree"), "-");
  EXPECT_EQ(tip, "");
  EXPECT_NE(said.find("database/tree.sdb: is damaged"), said.npos);
  // A missing file at the top level gives no tree and no message. Only a node that refers to such
  // a file is reported.
  EXPECT_EQ(play("none"), "-");
  EXPECT_EQ(tip + said, "");
}

struct PetTreesTest : TreeFilesTest {
  /// Returns the skills that a pet casts in `times` runs, with a rival at this distance.
  std::vector<unsigned> cast(const BehaviorTree::Branch& tree, float way, int times = 1) {
    // Both fighters are made without a scheduler or an action manager, so nothing moves them, and
    // the distance stays as it is set here.
    const auto data = Fight::record<QZEnemyData>("{}", 999999);
    const Ref<Duelist> pet(make<Duelist>(data.get(), nullptr, nullptr)),
        foe(make<Duelist>(data.get(), nullptr, nullptr));
    endFrame();
    pet->setPosition({0, 0}), foe->setPosition({way, 0});
    // `rival` is a weak reference, so the local `foe` has to keep the other fighter alive during
    // the runs.
    pet->rival = foe;
    pet->setTree(tree);
    EXPECT_TRUE(pet->hasTree()) << said;
    std::vector<unsigned> skills;
    // This records the last skill cast so far, 0 if there was none. A run that casts nothing
    // repeats the number of the run before.
    for (int i = 0; i < times; ++i) pet->think(*pet, .1f), skills.push_back(pet->skill);
    return skills;
  }
};

// A key that ends in _slotPetSkillData names a column of the skill's row, and the value in that
// column becomes the property. For skill 7 the distance is its max_dist.
TEST_F(PetTreesTest, TemplateIsFilledInForASkill) {
  const auto begin = [&](const std::string& reach) {
    load({{"cast", R"({"BTNType": "SequentialNode", "children": [
             {"BTNType": "QZBTNHatredDisCheck", "Policy": 4, "Distance_slotPetSkillData": "max_dist"},
             {"BTNType": "QZBTNCastSkill", "SkillID_slotPetSkillData": "SkillID"}]})"},
          {"pet_skill", R"({"a": {"id": 7, "type": 18, "name": "", "introduction": "", "max_dist": )" + reach +
                            R"(}, "b": {"id": 9, "type": 18, "name": "", "introduction": "", "max_dist": 100}})"}});
  };
  // A new tree is made for each call and runs once, so 0 means that the distance check stopped the
  // cast.
  const auto castAt = [&](float way, unsigned skill) {
    return cast(factory().createPetSkillTree("cast", skill), way).front();
  };
  // max_dist is the square of the distance: 50 * 50 = 2500 is still in reach for skill 7, while 51
  // * 51 = 2601 is not. Skill 9 has 100, so it reaches 10 but not 11.
  begin("2500");
  EXPECT_EQ(castAt(50, 7), 7u);
  EXPECT_EQ(castAt(51, 7), 0u);
  EXPECT_EQ(castAt(10, 9), 9u);
  EXPECT_EQ(castAt(11, 9), 0u);
  // After a reload the template must use the new row and not a value kept from the old one: 80 *
  // 80 = 6400.
  begin("6400");
  EXPECT_EQ(castAt(80, 7), 7u) << "the tables are new";
}

// The only child in the template is repeated for each skill of the list, with that skill's number
// in place of the 0.
TEST_F(PetTreesTest, TemplateIsFilledInForAListOfSkills) {
  load({{"attack", R"({"BTNType": "PriorityNode", "children_slotPetSkillList": [
           {"BTNType": "SequentialNode", "children": [
             {"BTNType": "QZBTNLogicNegation", "children": [{"BTNType": "QZBTNSkillCheck", "SkillID_slotPetSkillList": 0}]},
             {"BTNType": "QZBTNCastSkill", "SkillID_slotPetSkillList": 0}]}]})"},
        {"pet", R"({"BTNType": "QZBTNPetTryAttackCreator", "File": "attack", "SkillIDList": [7, 9]})"}});
  // A branch refuses to cast the current skill again. Run 1 casts 7. Run 2 starts at the branch
  // for 7, which fails, and goes on to 9. Run 3 starts at 9, which fails with nothing after it, so
  // the skill stays 9. Run 4 starts from the front and casts 7.
  EXPECT_EQ(cast(factory().createBTNodeFromFile("pet"), 10, 4), (std::vector<unsigned>{7, 9, 9, 7}));
}

}  // namespace
