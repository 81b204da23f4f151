/*
 * Checks that the altar's skill upgrades and prayers take two requests: the first draws a value
 * that is kept beside the one in force, and the second confirms it. The fixture founds a guild and
 * loads the altar, since the tests read skills from the building's data and not from a reply.
 * Replies arrive while frames run, so runFrames() stands between a request and the checks of its
 * result. Whether a value counts is measured from outside, by the damage of a staged fight or by
 * the role's power.
 */
#include "Classes/features/guild/altar.h"

#include "Classes/account/player.h"
#include "Classes/battle/battle_field.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/guild/buildings/altar.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/power.h"
#include "tests/guild/guild.h"

namespace {

constexpr int kStaff = 511007;

struct AltarTest : GuildAtPlay {
  AltarTest() : GuildAtPlay(R"({"levels": {"601006": 3}, "contribution": 1000})") { look(); }

  void look() {
    guilds().requestGuildBuildingInfo(GUILD_ALTAR);
    runFrames(3);
  }
  // Signs in again and reloads the altar, so that the values checked afterwards come from the
  // server and not from the old session.
  void comeBackToAltar() { leave(), comeBack(), look(); }
  const QZGuildAltarSkillUpgradeInfo& skill() const {
    return guilds().getGuild()->getGuildAltarBuilding()->getSkills().at(0);
  }

  /// Returns how much damage a skill of the hero does to an enemy in front of it.
  static float blow(int skill) {
    // The foe must outlast the blows, because the damage is read as the HP it has lost. At this
    // size a float still resolves sixteenths, so small differences in damage are not rounded away.
    constexpr float kWhole = 1e6f;
    // The same seed for each call repeats the random draws, which lets the tests compare two blows
    // for equality.
    srand48(1);
    BattleField field;
    field.setGameLayer(QZGameLayer::createFlat(1600));
    const Ref<QZRoleObj> hero =
        createRole(player().getHero(), field.getFightScheduler(), field.getFightActionManager());
    field.setRole(hero, {300, 8});
    hero->setOrientation(1);
    // The foe is made from a bare pointer to this data, so the reference here keeps the data alive
    // during the fight.
    const Ref<QZEnemyData> data(new QZEnemyData);
    data->base_hp = kWhole;
    const Ref<QZGameObj> foe = make<QZGameObj>(data.get(), field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(foe, {340, 8});
    EXPECT_TRUE(hero->castSkill(skill));
    // 60 steps of 1/30 make two seconds of battle, in which the skill has to land.
    for (int frame = 0; frame < 60; ++frame) field.advance(1.f / 30), endFrame();
    const float lost = kWhole - foe->getHP();
    field.clear();
    hero->cleanup();
    return lost;
  }

  // Returns a plain pointer to the item in the bag. A test that keeps the staff over several
  // requests takes a Ref to it.
  static QZEquipItem* wearStaff() {
    player().getHero()->setLevel(80);
    bag().addItemToBag(kStaff, 1);
    auto* staff = static_cast<QZEquipItem*>(bag().anyItemByDataID(kStaff));
    staff->setAttribute(DEGREE, 2);
    EXPECT_TRUE(bag().equipItem(staff, false));
    return staff;
  }
};

TEST_F(AltarTest, SkillDamageRisesOnlyAfterSaving) {
  const int id = skill().skillID;
  const float before = blow(id);
  EXPECT_GT(before, 0);
  ASSERT_TRUE(guildAltar().requestToUpgradeSkill(id, GuildAltar::POINTS));
  runFrames(3);
  const int drawn = skill().skillNextDamagePlus;
  EXPECT_GT(drawn, 0);
  // The player began with 500 points, so the draw has cost 20. Confirming is a separate request.
  EXPECT_EQ(player().getPoints(), 480);
  EXPECT_EQ(blow(id), before);
  comeBackToAltar();
  EXPECT_EQ(blow(id), before);
  EXPECT_EQ(skill().skillDamagePlus, 0);
  EXPECT_EQ(skill().skillNextDamagePlus, drawn) << "it still waits to be saved";

  ASSERT_TRUE(guildAltar().requestToConfirmUpgradeSkill(id));
  runFrames(3);
  EXPECT_EQ(server.receivedRequests("gskillsave").back()["damage"], drawn);
  EXPECT_EQ(skill().skillCurrLevel, 1);
  EXPECT_EQ(skill().skillDamagePlus, drawn);
  EXPECT_GE(blow(id), before + static_cast<float>(drawn));
  // The altar isn't looked at this time: the saved bonus must work from sign-in alone.
  leave(), comeBack();
  EXPECT_GE(blow(id), before + static_cast<float>(drawn)) << "from the start";
}

TEST_F(AltarTest, SendsNoRequestWithoutTheRequiredCurrency) {
  guilds().getSelfInGuild()->syncContribution(99);
  EXPECT_FALSE(guildAltar().requestToUpgradeSkill(skill().skillID, GuildAltar::CONTRIBUTION));
  bag().setAura(99);
  EXPECT_FALSE(guildAltar().requestToPrayEquip(wearStaff(), GuildAltar::PRAY_FOR_AURA));
  // The contribution is still the 99 set above, which is too little here as well.
  EXPECT_FALSE(guildAltar().requestToPrayEquip(wearStaff(), GuildAltar::PRAY_FOR_CONTRIBUTION));
  EXPECT_FALSE(guildAltar().requestToConfirmPrayEquip(nullptr));
}

TEST_F(AltarTest, PrayerCountsOnlyAfterSaving) {
  // Unlike the 99 above, this much aura is accepted, and the prayer takes all of it.
  constexpr unsigned kSomewhatLess = 150;
  const Ref<QZEquipItem> staff(wearStaff());
  const int power = GET_CURRENT_ROLE_POWER();
  const auto rates = [&](bool unsaved) {
    return staff->getAttributeByPray(DODGE, unsaved) + staff->getAttributeByPray(MAG_DEF, unsaved);
  };
  // A prayer may also lower the values, and saving such a one could not raise the power below. The
  // aura is refilled in each round because a prayer leaves none, and a failed ASSERT leaves the
  // loop.
  do {  // until a prayer has improved the values
    bag().setAura(kSomewhatLess);
    ASSERT_TRUE(guildAltar().requestToPrayEquip(staff, GuildAltar::PRAY_FOR_AURA));
    runFrames(3);
    ASSERT_EQ(bag().getAura(), 0) << "the price is all that the player has";
  } while (rates(true) <= 0);
  EXPECT_TRUE(staff->hasUnsavedAttributeByPray());
  EXPECT_EQ(GET_CURRENT_ROLE_POWER(), power);

  ASSERT_TRUE(guildAltar().requestToConfirmPrayEquip(staff));
  runFrames(3);
  EXPECT_FALSE(staff->hasUnsavedAttributeByPray());
  EXPECT_GT(rates(false), 0);
  EXPECT_GT(GET_CURRENT_ROLE_POWER(), power);
}

}  // namespace
