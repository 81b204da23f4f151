/*
 * Checks handbook entries, which are items of their own that borrow name, grade and picture from
 * the item they describe. The tests define entries, then ask the manager for filtered and sorted
 * lists; a last one asks for the places where items come from. The lists depend on the hero in
 * battle, so one test swaps the shared provider of hired heroes and puts the old one back.
 */
#include "Classes/account/hiring.h"
#include "Classes/items/handbook/illustrated_item.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "tests/items/things.h"

namespace {

struct HandbookTest : ItemsTest {
  static void describe(int entry, int item) {
    add("item_illustrated", R"({"type": 37, "origins": [1, 0], "id": )" + std::to_string(entry) + R"(, "item_id": )" +
                                std::to_string(item) + "}");
  }
  static std::string names(const std::vector<Ref<QZItem>>& entries) {
    std::string all;
    for (const auto& entry : entries) all += entry->getName() + " ";
    return all;
  }
};

TEST_F(HandbookTest, AnEntryLooksLikeItsItem) {
  describe(900001, greatSword);
  // No item has the ID 123, so this entry has nothing to borrow: it still exists, but without a
  // name and with grade 0.
  describe(900002, 123);
  const Ref<QZItem> entry = createItemByID(900001), blank = createItemByID(900002);
  EXPECT_EQ(entry->getName(), "铁棒");
  EXPECT_EQ(entry->getGrade(), 5);
  EXPECT_EQ(entry->getItemImgID(), greatSword);
  EXPECT_EQ(entry->getAmount(), 1u);
  EXPECT_FALSE(entry->getItemData()) << "nobody can wear or sell it";
  ASSERT_TRUE(blank);
  EXPECT_EQ(blank->getName() + std::to_string(blank->getGrade()), "0");
}

TEST_F(HandbookTest, ListsTheHerosGearByGrade) {
  add("equip", R"({"id": 500009, "type": 12, "name": "禅杖", "role_id_restricted": 9})");
  add("equip", R"({"id": 500008, "type": 12, "name": "竹棍", "grade": 1})");
  int entry = 900001;
  // The entries are added out of order, and the lists sort them by grade. The staff restricted to
  // role 9 and the entry for the missing item 123 appear in none of them.
  for (const int item : {int(legend), int(sword), 500009, int(armor), 500008, int(greatSword), int(petCollar), 123})
    describe(entry++, item);
  EXPECT_EQ(names(QZItemIllustratedManager::getRoleEquipItemIllustrateds(0)), "木棍 竹棍 铁棒 定海神针 ");
  EXPECT_EQ(names(QZItemIllustratedManager::getRoleEquipItemIllustrateds(1)), "布衣 ");
  EXPECT_EQ(names(QZItemIllustratedManager::getPetEquipItemIllustrateds(1)), "项圈 ");
  EXPECT_EQ(names(QZItemIllustratedManager::getPetEquipItemIllustrateds(2)), "");
}

TEST_F(HandbookTest, ListsTheGearOfAHiredHero) {
  struct Hirer : Hiring {
    bool getIsUsingHireRole() const override { return true; }
    int getBattleRoleId() const override { return 9; }
  };
  // The old provider is kept and put back below, or later tests would see the hired hero. The
  // hirer is static because the provider hands out its address.
  const auto before = Provider<Hiring>::exchange([]() -> Hiring* {
    static Hirer hirer;
    return &hirer;
  });
  add("equip", R"({"id": 500009, "type": 12, "name": "禅杖", "role_id_restricted": 9})");
  describe(900001, 500009);
  EXPECT_EQ(names(QZItemIllustratedManager::getRoleEquipItemIllustrateds(0)), "禅杖 ");
  Provider<Hiring>::exchange(before);
  EXPECT_EQ(names(QZItemIllustratedManager::getRoleEquipItemIllustrateds(0)), "");
}

TEST_F(HandbookTest, UnreachableOriginsAreLocked) {
  EXPECT_EQ(QZItemIllustratedManager::getOriginName(ItemOrigin::GUILD_STORE, 0), "仙盟商店");
  EXPECT_EQ(QZItemIllustratedManager::getOriginName(ItemOrigin::LEVEL, 123), "");
  // -1 and TYPE_COUNT lie just outside the valid types and count as locked, too.
  for (const int type : {-1, int(ItemOrigin::LEVEL), int(ItemOrigin::GUILD_STORE), int(ItemOrigin::TYPE_COUNT)}) {
    EXPECT_TRUE(QZItemIllustratedManager::isOriginLocked(type, 0)) << type;
    EXPECT_FALSE(QZItemIllustratedManager::gotoOrigin(type, 0)) << type;
  }
  EXPECT_FALSE(QZItemIllustratedManager::isOriginLocked(ItemOrigin::PASSED_DISASTER, 0));
  EXPECT_FALSE(QZItemIllustratedManager::gotoOrigin(ItemOrigin::PASSED_DISASTER, 0)) << "it only explains";
}

}  // namespace
