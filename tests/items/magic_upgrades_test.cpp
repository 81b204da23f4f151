/*
 * Raises magic weapons by a level and resets their growth rate, checking the price, the refusals
 * and the resulting attributes. A test makes a weapon of a given level, puts spirit or tears into
 * the bag and calls the upgrade, which returns an empty text on success and a message otherwise.
 * For resets, the random number is dictated through an external list.
 */
#include "Classes/items/craft/magic_upgrade.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/magic_growth.h"
#include "Classes/lib/random.h"
#include "tests/items/things.h"

namespace {

struct MagicUpgradesTest : ItemsTest {
  static constexpr int kPrecious = 500302;
  MagicUpgradesTest() {
    add("magic", R"({"id": 500302, "type": 12, "name": "宝葫芦", "grade": 6, "equip_type": 3})");
    add("item", R"({"id": 503012, "type": 11, "name": "龙女的眼泪", "stackable": true})");
    qzSetExternalRandListEnabled(true);
  }
  // The switch is global and would otherwise stay on for the tests that follow.
  ~MagicUpgradesTest() override { qzSetExternalRandListEnabled(false); }
  static QZEquipItem* weapon(int id, int level) {
    auto* made = static_cast<QZEquipItem*>(get(id));
    // A new weapon has level 1 and _enhance_impl adds levels, so level 3 takes 2 more.
    _enhance_impl(made, level - 1);
    return made;
  }
  static int levelOf(const QZEquipItem& weapon) { return static_cast<int>(weapon.getAttribute(ENHANCEMENT)); }
};

TEST_F(MagicUpgradesTest, LevelsCostSpiritThenTears) {
  // Up to level 9 the price is spirit: 1000 times the square of the level, so 81000 at level 9.
  // From level 10 it is tears. The precious weapon costs five times the spirit at level 1 and
  // twice the tears at level 14.
  const struct {
    int id, level, spirit, tears;
    const char* lack;
  } cases[] = {{magic, 1, 1000, 0, "灵魂不足！ "},       {magic, 9, 81000, 0, "灵魂不足！ "},
               {magic, 10, 0, 2, "龙女的眼泪数量不足!"}, {magic, 14, 0, 50, "龙女的眼泪数量不足!"},
               {kPrecious, 1, 5000, 0, "灵魂不足！ "},   {kPrecious, 14, 0, 100, "龙女的眼泪数量不足!"}};
  for (const auto& [id, level, spirit, tears, lack] : cases) {
    SCOPED_TRACE(std::to_string(id) + " " + std::to_string(level));
    QZEquipItem* piece = weapon(id, level);
    // Starts one unit short of the price. The max keeps the levels paid in tears from turning -1
    // into a huge unsigned number.
    bag().setSpirit(static_cast<unsigned>(std::max(spirit - 1, 0)));
    if (tears > 1) get(ID_DRAGON_GIRL_TEARS_, static_cast<unsigned>(tears - 1));
    EXPECT_EQ(_UPGRADE_MAGIC_ITEM_(piece), lack);
    EXPECT_EQ(levelOf(*piece), level);

    // Adding the one missing unit makes the upgrade succeed and leaves nothing, so the refusal
    // before took nothing and the price is exact.
    spirit ? (void)bag().addSpirit(1) : (void)get(ID_DRAGON_GIRL_TEARS_);
    EXPECT_EQ(_UPGRADE_MAGIC_ITEM_(piece), "");
    EXPECT_EQ(levelOf(*piece), level + 1);
    EXPECT_EQ(bag().getSpirit(), 0);
    EXPECT_FALSE(bag().anyItemByDataID(ID_DRAGON_GIRL_TEARS_));
  }
  bag().setSpirit(1 << 20);
  EXPECT_EQ(_UPGRADE_MAGIC_ITEM_(weapon(magic, 15)), "法宝最多只能升级到15级！");
  EXPECT_EQ(bag().getSpirit(), 1 << 20);
}

TEST_F(MagicUpgradesTest, TheHeroGetsTheBonusAtOnce) {
  const Hero& hero = *player().getHero();
  QZEquipItem* piece = weapon(magic, 3);
  EXPECT_TRUE(bag().equipItem(piece, false));
  bag().setSpirit(9000);
  const float before = hero.getSumHPBase();
  EXPECT_EQ(_UPGRADE_MAGIC_ITEM_(piece), "");
  // A level gives growth 1.5 times hp_improve 10, which is 15. A fire weapon gets more, so this is
  // a lower bound.
  EXPECT_GE(hero.getSumHPBase(), before + 15);
}

/// A random number from 0 to 99 changes the growth rate by tenths.
TEST_F(MagicUpgradesTest, AResetChangesAllButTheLevel) {
  constexpr float kLowest = .8f, kHighest = 2.5f;
  // 0 to 5 takes off 0.3, while 99 adds 0.3. The last two rows would reach 0.7 and 2.7 and are
  // held at the limits.
  const struct {
    unsigned chance;
    float before, after;
  } cases[] = {{0, 1.5f, 1.2f},  {5, 1.5f, 1.2f},  {6, 1.5f, 1.3f},    {25, 1.5f, 1.4f},    {26, 1.5f, 1.6f},
               {71, 1.5f, 1.7f}, {99, 1.5f, 1.8f}, {0, 1.0f, kLowest}, {99, 2.4f, kHighest}};
  QZEquipItem* piece = weapon(magic, 3);
  for (const auto& [chance, before, after] : cases) {
    qzSetExternalRandList({chance}, 0, 99);
    piece->setAttribute(GROWTH, before);
    _RESET_MAGIC_ITEM(piece);
    EXPECT_FLOAT_EQ(piece->getAttribute(GROWTH), after) << chance;
    EXPECT_EQ(levelOf(*piece), 3);
    // The element isn't dictated here, so it is read back. Fire counts as 1 more growth.
    const bool fire = piece->getAttribute(FIVE_ELEMENT_1) == 4;
    // Level 3 has two levels above the first. Growth 1.2 gives 2 * 12 = 24, or 2 * 22 = 44 with
    // fire.
    EXPECT_FLOAT_EQ(piece->getAttribute(HP), 2 * std::trunc((after + static_cast<float>(fire)) * 10)) << chance;
  }
}

}  // namespace
