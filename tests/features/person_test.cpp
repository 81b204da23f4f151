/*
 * Checks how JSON from different lists becomes a Person: several field names lead to the same
 * value, unknown heroes and weapons are replaced, and names are cut to a short single line. A
 * Person can also be filled in steps, where a later read changes only what its data contains.
 */
#include "Classes/features/people/person.h"

#include "server/people.h"
#include "tests/account/role_at_play.h"

namespace {

struct PersonTest : RoleAtPlay {};

/// Friends, rankings and heroes for hire have different field names for the same data.
TEST_F(PersonTest, ReadsTheFieldNamesOfAllLists) {
  // Of the five entries the last two are dropped: one has a name but no id, the other isn't an
  // object. An id may also be a text, as the "8" that is read as 8.
  const auto people = Person::readAll(json(R"([
      {"frid": 7, "froleid": 2, "fusername": "白莲", "flevel": 54, "fpower": 900, "fpopularity": 3, "lastlogin": 99},
      {"rid": "8", "username": "晚钟", "popularity": 5, "gname": "试炼盟"},
      {"rid": 9, "roleid": 99, "username": "石敢当", "price": 100, "weaponid": 1}, {"username": "?"}, 3])"));
  ASSERT_EQ(people.size(), 3u);
  EXPECT_EQ(people[0]->getName(), "白莲");
  EXPECT_EQ(people[0]->getDesc().getRoleLevel(), 54);
  EXPECT_EQ(people[0]->getLastLoginTime(), 99);
  EXPECT_EQ(people[1]->getRid(), 8);
  EXPECT_EQ(people[1]->getGuildName(), "试炼盟");
  EXPECT_EQ(people[2]->getPrice(), 100);
  EXPECT_EQ(people[2]->getDesc().getRoleID(), 1) << "an unknown hero is replaced by a known one";
  // The unknown weapon 1 becomes 0, so no later code looks for an item that doesn't exist.
  EXPECT_EQ(people[2]->getDesc().getWeaponID(), 0);
}

/// Texts with several lines contain names. A name with a line break could add a false line.
TEST_F(PersonTest, ShortensNamesToOneLine) {
  // One space replaces one control character, so "\r\n" leaves two spaces at the end of the
  // guild's name.
  const Ref<Person> one = Person::create(json(R"({"rid": 7, "username": "甲\n等　级：99", "gname": "乙\r\n"})"));
  EXPECT_EQ(one->getName(), "甲 等　级：99");
  EXPECT_EQ(one->getGuildName(), "乙  ");
  // The limit is in bytes, as size() counts them, not in characters.
  EXPECT_LT(Person::create(8, std::string(3000, 'x'))->getName().size(), 30u);
}

TEST_F(PersonTest, LaterDataCompletesAPerson) {
  const Ref<Person> one = Person::create(900001, "孤峰");
  one->read(json(R"({"popularity": 12})"));
  Json::Value looks;
  // The equipment comes from the server's own data, so the test fails if the server and the game
  // stop agreeing on its format.
  looks["equips"] = server::profileValue(server::people()[0], "equips");
  one->read(looks);
  EXPECT_EQ(one->getName(), "孤峰");
  EXPECT_EQ(one->getDesc().getPopularity(), 12);
  EXPECT_EQ(one->getDesc().getEquipedItems().size(), 3u);
  EXPECT_EQ(one->getTaoismType(), 0);
}

}  // namespace
