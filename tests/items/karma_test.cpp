/*
 * Checks the rules for karma gear: which pieces form a path, how materials and spirit turn into
 * grades, and what poured spirit gives the hero. The fixture defines gear with fixed values, so
 * results can be worked out exactly. Tests put pieces in the shared bag, and those that spend
 * spirit set its amount first. Extracting and pouring return an empty text on success, else the
 * reason for the refusal.
 */
#include "Classes/items/craft/karma_manager.h"
#include "tests/items/things.h"

namespace {

using K = QZKarmaManager;

struct KarmaTest : ItemsTest {
  KarmaTest() {
    // Defines 54 pieces, nine paths with six slots. Lowest and highest values are equal, so they
    // don't depend on chance. Path 1, slot 0 has the ID 512101 and equip_type 6.
    for (int path = 1; path <= 9; ++path)
      for (int slot = 0; slot < 6; ++slot)
        add("karma", R"({"type": 12, "name": "业力", "grade": 2, "grade_changeable": true, "hp_min": 100, "hp_max": 100,
            "grade_min": 2, "grade_max": 2, "grade_generate_rate": [-1, 1], "hp_raise_grade_improve_min": 10,
            "hp_raise_grade_improve_max": 10, "hp_raise_grade_improve_generate_rate": [-1, 1], "id": )" +
                         std::to_string(idOf(path, slot)) + R"(, "equip_type": )" + std::to_string(6 + slot) +
                         R"(, "taoism_type": )" + std::to_string(path) + "}");
  }
  static int idOf(int path, int slot) { return 512000 + path * 100 + slot + 1; }
  /// Adds pieces of these paths to the bag.
  static K::Items pieces(std::initializer_list<int> paths) {
    // The slot follows from the number of pieces so far: six in a row fill slots 0 to 5, and a
    // seventh would start again at 0.
    K::Items all;
    for (const int path : paths) all.emplace_back(get(idOf(path, static_cast<int>(all.size()) % 6)));
    return all;
  }
};

TEST_F(KarmaTest, SixMatchingPiecesMakeAPath) {
  const K::Items karma = pieces({1, 1, 1, 1, 1, 1});
  EXPECT_EQ(K::calculateTaoismType(karma), 1);
  EXPECT_EQ(K::calculateTaoismType({karma.begin(), karma.end() - 1}), 0);
  EXPECT_EQ(K::calculateTaoismType(pieces({1, 1, 1, 2, 1, 1})), 0);
  EXPECT_EQ(K::calculateTaoismType(pieces({9, 9, 9, 9, 9, 9})), 0) << "nobody knows that path";
  karma[3]->setGrade(1);
  EXPECT_EQ(K::calculateTaoismGrade(karma, 1), 1) << "the poorest counts";
  EXPECT_FLOAT_EQ(K::calculateTaoismExtraPlus(3, 8), .11f);
  EXPECT_FLOAT_EQ(K::calculateTaoismExtraMinus(3, 1), .04f);
}

TEST_F(KarmaTest, ExtractingRaisesTheGrade) {
  const K::Items karma = pieces({1, 1, 1, 1});
  const K::Items materials{karma.begin() + 1, karma.end()};
  QZItem* piece = karma[0];
  // Three materials give 400 each: 39000 + 1200 = 40200, which passes 40000 and leaves 200.
  piece->setAttribute(GRADE_EXP, 39000);  // the third grade needs 40000
  const float hp = piece->getAttribute(HP);
  bag().setSpirit(2999);
  EXPECT_EQ(K::extractItem(piece, materials), "所需灵魂不足！");
  EXPECT_EQ(K::extractItem(piece, {piece}), "请选择用于萃取的材料装备") << "it can't eat itself";
  EXPECT_EQ(bag().itemsCount(), 4u);

  bag().setSpirit(3000);
  EXPECT_EQ(K::extractItem(piece, materials), "");
  EXPECT_EQ(bag().itemsCount(), 1u);
  EXPECT_EQ(bag().getSpirit(), 0);
  EXPECT_EQ(piece->getGrade(), 3);
  EXPECT_EQ(piece->getAttribute(GRADE_EXP), 200) << "400 each";
  EXPECT_EQ(piece->getAttribute(HP), hp + 10);
}

TEST_F(KarmaTest, ADamagedGradeDoesntBlockTheGame) {
  bag().setSpirit(10000);
  for (const char* grade : {"2147483647", "-2147483648"}) {
    const K::Items karma = pieces({1, 1});
    // The grade sits at a limit of int and the experience close to one. Raising the grade must
    // still come to an end and leave small values.
    EXPECT_TRUE(karma[0]->deserializeFromJsonValue(
        parse(R"({"A2": 512101, "BT": 2147483000, "BE": )" + std::string(grade) + "}")));
    EXPECT_EQ(K::extractItem(karma[0], {karma[1]}), "");
    EXPECT_LT(karma[0]->getGrade(), 1000);
    EXPECT_LT(karma[0]->getAttribute(HP), 10000);
  }
}

TEST_F(KarmaTest, ExperienceOfMaterials) {
  const K::Items karma = pieces({7, 1, 7});
  EXPECT_EQ(K::calculateOfferedExpForExtract(karma[0], karma[2]), 400);
  EXPECT_EQ(K::calculateOfferedExpForExtract(karma[0], karma[1]), 80) << "another kind of path";
  EXPECT_EQ(K::calculateOfferedExpForExtract(karma[1], karma[0]), 400);
  EXPECT_EQ(K::calculateOfferedExpForExtract(karma[0], get(stone)), 20);
  karma[0]->setGrade(20);
  EXPECT_EQ(K::calculateOfferedExpForExtract(karma[0], karma[2]), 0) << "never less";
}

TEST_F(KarmaTest, PouringSpiritRaisesTheBonuses) {
  Hero& hero = *player().getHero();
  for (const auto& piece : pieces({1, 1, 1, 1, 1, 1})) EXPECT_TRUE(bag().equipItem(piece, false));
  bag().setSpirit(10'000);
  EXPECT_EQ(K::poulSpirit(), "");
  // The six pieces give 600 HP. One poured level adds 3 HP, a twentieth of the 60 that 20 levels
  // give, and 10 HP more.
  EXPECT_FLOAT_EQ(hero.getSumHPBase(), 600 + 3 + 10) << "at once";

  bag().setSpirit(699'999);
  // The step from 69 to 70 costs exactly 700,000, so one spirit less is refused.
  hero.setSpiritPourGrade(69);
  EXPECT_EQ(K::poulSpirit(), "灵魂不足!无法完成灌注噢!");
  bag().setSpirit(700'000);
  EXPECT_EQ(K::poulSpirit(), "");
  EXPECT_EQ(hero.getSpiritPourGrade(), 70);
  EXPECT_EQ(bag().getSpirit(), 0);
  EXPECT_EQ(K::poulSpirit(), "灵魂灌注等级已达上限");

  // Pieces of the second grade count 20 of the hero's 70 levels: a tenth of 600 HP, and 10 HP for each of these levels.
  EXPECT_FLOAT_EQ(hero.getSumHPBase(), 600 + 60 + 200);
}

}  // namespace
