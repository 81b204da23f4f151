/*
 * Covers the guild's altar: raising a skill, and praying over a staff for aura or for
 * contribution. Each act opens the altar's board first, and gives up if that fails.
 */
#include "Classes/features/guild/altar.h"
#include "Classes/features/guild/buildings/altar.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/attributes.h"
#include "tests/transactions/guild_board.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr unsigned kStaff = 511007;

void haveAltar(server::GameServer& server) {
  server.give(json(R"({"guild": {"gname": "青云盟", "contribution": 3000, "levels": {"601006": 3}}})"));
  openBoard(GUILD_ALTAR);
  // The case of the skill shares this preparation but brings no staff, hence the test for null.
  if (auto* staff = thing<QZEquipItem>(kStaff)) staff->setAttribute(DEGREE, 2);
}

// The currency is a template argument, so that each instance has the plain signature of an act.
template <GuildAltar::PrayFor currency>
std::string pray(Node&) {
  return whyNot(openBoard(GUILD_ALTAR) && guildAltar().requestToPrayEquip(thing<QZEquipItem>(kStaff), currency));
}

const Transactions transactions = {
    {"a harder skill",
     {},
     haveAltar,
     [](Node&) {
       if (!openBoard(GUILD_ALTAR)) return whyNot(false);
       // Picks the first skill listed. Without the return above, this could go through a guild
       // that isn't loaded.
       const int skill = guilds().getGuild()->getGuildAltarBuilding()->getSkills().at(0).skillID;
       return whyNot(guildAltar().requestToUpgradeSkill(skill, GuildAltar::POINTS));
     }},
    {"a prayer for aura", {{kStaff, 1}}, haveAltar, pray<GuildAltar::PRAY_FOR_AURA>},
    {"a prayer for contribution", {{kStaff, 1}}, haveAltar, pray<GuildAltar::PRAY_FOR_CONTRIBUTION>}};

}  // namespace
