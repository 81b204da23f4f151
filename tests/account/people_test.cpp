// The stand-in server's characters must fit the game's rules, since players see and fight them.
#include "server/people.h"

#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/power.h"
#include "Classes/heroes/role_info_desc.h"
#include "tests/account/role_at_play.h"

namespace {

struct PeopleTest : RoleAtPlay {};

TEST_F(PeopleTest, CharactersOnlyHaveGearForTheirLevel) {
  int stronger = INT_MAX;
  for (const Json::Value& role : server::people()) {
    auto* desc = QZRoleInfoDesc::create();
    ASSERT_TRUE(desc->deserializeFromJsonValueOfLocalPKInfo(server::profileValue(role, "rival")));
    SCOPED_TRACE(desc->getRoleName());
    EXPECT_EQ(desc->getEquipedItems().size(), 3u);
    for (const auto& item : desc->getEquipedItems()) {
      const QZEquipData& piece = *static_cast<const QZEquipItem&>(*item).getEquipData();
      EXPECT_LE(piece.equip_require_level, desc->getRoleLevel());
      const int wearer = static_cast<int>(piece.role_id_restricted);
      EXPECT_TRUE(wearer == 0 || wearer == desc->getRoleID());
    }
    EXPECT_GT(desc->getBonus(&RolePropPlus::str), 0);
    EXPECT_EQ(desc->getInitiativeSkillList().size(), 4u);
    EXPECT_LT(desc->getPower(), stronger);
    stronger = desc->getPower();
  }
}

TEST_F(PeopleTest, ServerAndGameCalculateTheSamePower) {
  bag().equipItem(bag().anyItemByDataID(511005), false);
  saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
  saves().sendUserDataToServer({});
  runFrames(3);
  const double own = GET_CURRENT_ROLE_POWER();
  EXPECT_NEAR(server::profileValue(server.receivedRequests("savedata").back(), "power").asDouble(), own, own / 20);
}

}  // namespace
