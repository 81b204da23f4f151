/*
 * Takes a hero's artifact through its life: fragments are swallowed into its balls, full balls
 * allow a higher level, and a worn core adds its own bonus. The fixture holds the hero's own
 * artifact, so what a test sets there shows in the hero's bonuses. Manager calls report a refusal
 * as text and success as an empty string, and a refusal must cost no fragments.
 */
#include "Classes/app/global_manager.h"
#include "Classes/items/artifact/artifact_item.h"
#include "Classes/items/artifact/artifact_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/lib/item_ids.h"
#include "tests/items/things.h"

namespace {

using A = QZArtifactObj;
using Manager = QZArtifactManager;
constexpr int kPlainCore = ID_DEFAULT_ARTIFACT_CORE_, kCore = 500601;

struct ArtifactTest : ItemsTest {
  ArtifactTest() {
    // A pair [a, b] gives a + b * level, so an HP ball holds 150 at level 1 and 200 at level 2.
    add("artifactinfo", R"({"id": 509100, "type": 44, "limit_attr": {"HP": [100, 50], "MP": [0, 10], "STR": [0, 10],
        "DEF": [0, 10], "THOUGHT": [0, 10]}, "extra_attr": {"HP_RECOVER": [2, 1]}})");
    add("equip", R"({"id": 500600, "type": 12, "equip_type": 12, "name": "玉核", "grade": 1, "level_prefix": "初灵"})");
    add("equip", R"({"id": 500601, "type": 12, "equip_type": 12, "name": "霞核", "grade": 4, "level_prefix": "化神",
        "introduction": "晚霞", "hp_min": 200, "hp_max": 200})");
    for (const char* ball : A::BALLS)
      for (int level = 1; level <= 4; ++level) {
        Json::Value row = parse(R"({"type": 11, "name": "碎片", "stackable": true, "effect_for_split": 4})");
        row["id"] = chip(ball, level);
        add("item", jsonText(row));
      }
    artifact = &player().getHero()->getRoleInfoDesc().getArtifact();
  }
  static int chip(std::string_view key, int level) { return Bag::getArtifactChipID(key, level); }
  // A million is far above the limits in the row, so the balls count as full at each level.
  // Gaining a level empties them, so call it again after that.
  void fill() {
    for (const char* ball : A::BALLS) artifact->setExp(ball, 1e6f);
  }
  Ref<A> artifact;
};

TEST_F(ArtifactTest, AHeroGetsOnlyOneCore) {
  // Counts both places, because unloading moves the core from its slot into the bag.
  const auto cores = [] {
    return bag().allItemsByDataID(kPlainCore).size() + (bag().equipedItem(QZEquipItem::ARTIFACT_CORE) ? 1 : 0);
  };
  const auto signIn = [] {
    EXPECT_TRUE(
        QZBagManager::sharedManager()->deserializeFromJsonValue(QZBagManager::sharedManager()->serializedJsonValue()));
  };
  signIn();
  EXPECT_EQ(cores(), 1u);
  bag().unloadEquipedItemByType(QZEquipItem::ARTIFACT_CORE);
  signIn();
  EXPECT_EQ(cores(), 1u);
}

TEST_F(ArtifactTest, TheBonusGrowsWithTheLevel) {
  // past adds up the limits of the levels already left, and extra does so for its own pair: 150 +
  // 200 and 3 + 4 at level 3. Level 99 is cut to 10, with levels 1 to 9 behind it, and -5 is
  // raised to 1, with none.
  const struct {
    int level;
    float limit, past, extra;
  } cases[] = {{1, 150, 0, 0}, {3, 250, 150 + 200, 3 + 4}, {99, 600, 3375 - 225, 63}, {-5, 150, 0, 0}};
  for (const auto& [level, limit, past, extra] : cases) {
    artifact->setArtifactLevel(level);
    EXPECT_EQ(artifact->getAttribute(HP, A::ARTIFACT_ATTR_LIMIT), limit) << level;
    EXPECT_EQ(artifact->getAttribute(HP, A::ARTIFACT_ATTR_PAST_LIMITS), past) << level;
    EXPECT_EQ(artifact->getAttribute(HP_RECOVER, A::ARTIFACT_ATTR_EXTRA), extra) << level;
    EXPECT_EQ(artifact->getAttribute(DODGE, A::ARTIFACT_ATTR_EXTRA), 0) << level;
  }
}

TEST_F(ArtifactTest, WorksFromLevel40On) {
  Hero& hero = *player().getHero();
  QZRoleInfoDesc& desc = hero.getRoleInfoDesc();
  artifact->setArtifactLevel(2);
  artifact->setExp(HP, 70);
  hero.setLevel(39);
  EXPECT_EQ(desc.getArtifactPropPlus().hpBase, 0);
  EXPECT_FALSE(bag().equipItem(get(kCore), false)) << "a better core can't be worn either";
  hero.setLevel(40);
  // 150 is the limit of level 1, already left behind, and 70 is what the ball of level 2 holds.
  EXPECT_EQ(desc.getArtifactPropPlus().hpBase, 150 + 70);
  EXPECT_EQ(desc.getArtifactPropPlus().hpRecover, 3);
  EXPECT_EQ(artifact->getLevelName(), "初灵二式");

  ASSERT_TRUE(bag().equipItem(bag().anyItemByDataID(kCore), false));
  EXPECT_EQ(desc.getArtifactPropPlus().hpBase, 200 + 150 + 70);
  EXPECT_EQ(desc.getEquipPropPlus().hpBase, 0) << "once, not twice";
  EXPECT_EQ(artifact->getLevelName(), "化神二式");
  hero.setUseArtifact(true);
  EXPECT_EQ(desc.getRideID(), kCore);
  bag().unloadEquipedItemByType(QZEquipItem::ARTIFACT_CORE);
  EXPECT_EQ(desc.getArtifactPropPlus().hpBase, 150 + 70);
  EXPECT_EQ(desc.getRideID(), kPlainCore);
}

TEST_F(ArtifactTest, SavedArtifactsAreRestored) {
  artifact->setArtifactLevel(3);
  artifact->setExp(HP, 70);
  artifact->setCore(createItemByID(kCore));
  // The item keeps the state of this moment, so emptying the ball afterwards must not reach it:
  // 200 from the core, 150 + 200 from levels 1 and 2, and 70 in the ball.
  const Ref<QZItem> shown = QZArtifactItem::create(artifact);
  artifact->setExp(HP, 0);
  EXPECT_EQ(shown->getAttribute(HP), 200 + 350 + 70) << "as it was then";
  artifact->setExp(HP, 70);

  const Ref<QZItem> seen = createItemByJson(shown->serializedJsonValue());
  ASSERT_TRUE(dynamic_cast<QZArtifactItem*>(seen.get()));
  EXPECT_EQ(seen->getName(), "霞核");
  EXPECT_EQ(seen->getGrade(), 4);
  EXPECT_EQ(seen->getAttribute(HP), 620);
  EXPECT_EQ(seen->serializedJsonValue(), shown->serializedJsonValue());
  EXPECT_FALSE(artifact->serializedJsonValue().isMember("core")) << "it lies in the bag";
}

TEST_F(ArtifactTest, DamagedJsonDoesNoHarm) {
  // A missing "exphp" means a full ball, here 100 + 50 * 2, while an unreadable or negative one
  // means an empty ball. The huge level becomes 10 and its ball is cut to 600. An artifact is not
  // accepted as a core, so the last row has the plain core's name too.
  const struct {
    const char* json;
    int level;
    float hp;
  } cases[] = {{R"({"dataid": 509100, "level": 2})", 2, 200},  // a full ball
               {R"({"dataid": 509100, "level": 2000000000, "exphp": 1e30})", 10, 600},
               {R"({"dataid": 509100, "level": "nan", "exphp": "nan"})", 1, 0},
               {R"({"dataid": 509100, "exphp": -3, "core": {"dataid": 509100, "core": {}}})", 1, 0}};
  for (const auto& [json, level, hp] : cases) {
    const Ref<A> one = A::create(parse(json));
    ASSERT_TRUE(one) << json;
    EXPECT_EQ(one->getArtifactLevel(), level) << json;
    EXPECT_EQ(one->getAttribute(HP, A::ARTIFACT_ATTR_EXP), hp) << json;
    EXPECT_EQ(one->getName(), "玉核") << json;
  }
  for (const char* none : {"null", "[]", "{}", R"({"dataid": 509999})", R"({"dataid": 500600})", R"({"dataid": -1})"})
    EXPECT_FALSE(A::create(parse(none))) << none;
}

TEST_F(ArtifactTest, ThreeFragmentsBecomeAHigherOne) {
  get(chip(HP, 1), 9);
  get(chip(HP, 2), 2);
  // Lower levels count too, three for one: nine of level 1 make three of level 2. With the two
  // already there that is five, enough for one of level 3 but not for level 4.
  EXPECT_EQ(Manager::preCalCompoundNum(HP, 2), 3);
  EXPECT_EQ(Manager::preCalCompoundNum(HP, 3), 1);
  EXPECT_EQ(Manager::preCalCompoundNum(HP, 4), 0);
  EXPECT_EQ(Manager::preCalCompoundNum("", 3), 0);

  Manager::Splits used;
  EXPECT_EQ(Manager::compoundSplitEx(HP, 3, 2, &used), "合成材料不足~");
  EXPECT_EQ(Manager::compoundSplitEx(HP, 3, 0, &used), "请选择合成数量~");
  EXPECT_TRUE(used.empty());
  // The two stacks take both cells. The new fragment fits only because the level 2 stack is used
  // up, its two joined by a third made from three of level 1.
  bag().setBagSize(2);
  EXPECT_EQ(Manager::compoundSplitEx(HP, 3, 1, &used), "");
  EXPECT_EQ(used, (Manager::Splits{{chip(HP, 1), 3}, {chip(HP, 2), 2}}));
  EXPECT_EQ(amountOf(chip(HP, 1)), 6u);
  EXPECT_EQ(amountOf(chip(HP, 2)), 0u);
  EXPECT_EQ(amountOf(chip(HP, 3)), 1u);

  EXPECT_EQ(Manager::compoundSplitEx(HP, 2, 1), "背包已满，无法进行合成");
  EXPECT_EQ(amountOf(chip(HP, 1)), 6u);
}

TEST_F(ArtifactTest, SwallowsAsMuchAsFits) {
  EXPECT_EQ(Manager::swallowSplit(*artifact), "碎片数量不足，请补充");
  artifact->setArtifactLevel(2);
  // This leaves room for 10. Fragments worth 4 bring the ball to 194, 198 and then 200, so three
  // are used and the last one is cut.
  artifact->setExp(HP, 190);
  get(chip(HP, 1), 5);
  EXPECT_EQ(Manager::swallowSplit(*artifact), "碎片数量不足，请补充") << "only those of its level";
  get(chip(HP, 2), 10);
  get(chip(MP, 2), 1);
  EXPECT_EQ(Manager::swallowSplit(*artifact), "");
  EXPECT_EQ(artifact->getAttribute(HP, A::ARTIFACT_ATTR_EXP), 200);
  EXPECT_EQ(amountOf(chip(HP, 2)), 7u) << "the third one was worth more than there was room for";
  EXPECT_EQ(artifact->getAttribute(MP, A::ARTIFACT_ATTR_EXP), 4);
  EXPECT_EQ(Manager::swallowSplit(*artifact), "没有可吞噬的能量球噢~");
  fill();
  EXPECT_EQ(Manager::swallowSplit(*artifact), "能量球已满~");
  EXPECT_EQ(amountOf(chip(HP, 2)), 7u);
}

TEST_F(ArtifactTest, FullBallsAllowTheNextLevel) {
  fill();
  artifact->setExp(THOUGHT, 9);
  EXPECT_EQ(Manager::breakOut(*artifact), "需要五个能量球填充到满才能突破~");
  for (int level = 1; level < A::MAX_LEVEL; ++level) {
    // Gaining a level empties the ball, but its limit moves into the past limits: the full 10 of
    // level 1 still counts as 10 afterwards.
    const float had = artifact->getSumAttribute(MP);
    fill();
    EXPECT_EQ(Manager::breakOut(*artifact), "") << level;
    EXPECT_EQ(artifact->getArtifactLevel(), level + 1);
    EXPECT_EQ(artifact->getAttribute(MP, A::ARTIFACT_ATTR_EXP), 0);
    EXPECT_GE(artifact->getSumAttribute(MP), had) << "nothing is lost";
  }
  fill();
  EXPECT_EQ(Manager::breakOut(*artifact), "您的灵物已强大到无法突破");
}

TEST_F(ArtifactTest, CantBeImprovedDuringALevel) {
  get(chip(HP, 1), 9);
  // The fragments suffice and the balls are filled before breakOut(), so only the state can cause
  // these refusals. It belongs to the game and not to the test, so it is put back at the end.
  game().assumeState(GameStates::STATE_BATTLE);
  EXPECT_EQ(Manager::compoundSplitEx(HP, 2, 1), "关卡中不能合成碎片");
  EXPECT_EQ(Manager::swallowSplit(*artifact), "关卡中不能吞噬");
  fill();
  EXPECT_EQ(Manager::breakOut(*artifact), "关卡中不能突破");
  EXPECT_EQ(amountOf(chip(HP, 1)), 9u);
  game().assumeState(GameStates::STATE_NONE);
}

}  // namespace
