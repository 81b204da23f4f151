/*
 * Covers a won fight in a guild war and two ways to declare a war, plain and forced. Preparation
 * creates the guild on the server and loads it; the fight also needs a war with teams, and the
 * forced war a list of letters. Since a restart may come between preparation and act, the acts
 * restore what they need before they send the request.
 */
#include "Classes/features/guild/wars/guild_wars.h"

#include "Classes/features/duels/pk_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/item_ids.h"
#include "tests/net/play.h"
#include "tests/transactions/guild_board.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kOtherGuild = 3, kRival = 900003;

void haveGuild(server::GameServer& server) {
  server.give(json(R"({"guild": {"gname": "青云盟"}})"));
  loadGuild();
}
// Describes the opponent by its ID and the war's ID alone. The latter comes from the player's own
// guild, which therefore has to be loaded before this is called.
Ref<QZGuildInfo> otherGuild() {
  Json::Value guild;
  guild["gid"] = kOtherGuild;
  guild["warid"] = guilds().getGuild()->getWarID();
  return QZGuildInfo::create(guild);
}

/// Begins the player's fight in a war. It is the last one, since the members of the other two teams fight on their own.
void beginFight(server::GameServer& server) {
  haveGuild(server);
  Json::Value role = json(R"({"guild": {"war": {"against": 3}, "joined": [900001, 900004],
                                        "deployment": {"teams": [[], [900001], [900004]]}}})");
  // The role's ID is known only at run time, so the first team is empty in the text above and
  // filled here. The teams become [[own ID], [900001], [900004]].
  role["guild"]["deployment"]["teams"][0].append(savedGame().getCurrentNumRid());
  server.give(role);
  // Asks directly, because `loadGuild` would do nothing for a guild that the game knows already,
  // and `otherGuild` would then read the war ID from before the war.
  guilds().requestGuildInfo();
  OwnServer::runFrames(3);
  guildWars().requestEnterDeclareWar(otherGuild(), kRival, 1);
  OwnServer::runFrames(3);
}
std::string winFight(Node&) {
  loadGuild();
  // The report belongs to a fight that has begun. If it is gone, the fight is entered again to get
  // another.
  if (!pks().getDuelSetup().report)
    guildWars().requestEnterDeclareWar(otherGuild(), kRival, 1), OwnServer::runFrames(3);
  // Tests the report once more, as entering the fight may have failed, and calls it only if it is
  // there.
  return pks().getDuelSetup().report && pks().getDuelSetup().report(true) ? "" : "no report";
}

const Transactions transactions = {{"what a won war gives", {}, beginFight, winFight},
                                   {"a war",
                                    {{ID_GUILD_DECLARE_, 30}},
                                    haveGuild,
                                    [](Node&) {
                                      // Has to come before `otherGuild`, which reads the war ID
                                      // from the loaded guild.
                                      loadGuild();
                                      const Ref<QZGuildInfo> other = otherGuild();
                                      return whyNot(guildWars().requestGuildDeclareWar(other, true));
                                    }},
                                   {"a forced war",
                                    {{ID_GUILD_DECLARE_, 30}},
                                    [](server::GameServer& server) {
                                      haveGuild(server);
                                      guildWars().requestGuildLetterList();
                                      OwnServer::runFrames(3);
                                    },
                                    [](Node&) {
                                      loadGuild();
                                      // Requests the letters again, so that the search below
                                      // doesn't depend on a list from before a restart.
                                      guildWars().requestGuildLetterList();
                                      OwnServer::runFrames(3);
                                      // Stays 0 if no letter can be forced. If several can, the
                                      // last one counts.
                                      int gid = 0;
                                      if (const QZGuildLetter* all = GuildWars::getLetter())
                                        for (const auto& letter : all->letters)
                                          if (letter.letterState == QZGuildLetterInfo::CAN_BE_FORCED) gid = letter.GID;
                                      return whyNot(guildWars().requestGuildForceDeclareWar(gid));
                                    }}};

}  // namespace
