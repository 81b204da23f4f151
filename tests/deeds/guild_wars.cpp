/*
 * Two deeds of guild wars: a report of a won fight followed by the next declaration, and a war
 * forced on a guild that has refused. The preparations give the player a guild and do what must
 * come before. The actions fetch the guild again if the game doesn't know it, since they may also
 * run in a game that has just been started.
 */
#include "Classes/features/guild/wars/guild_wars.h"

#include "Classes/features/duels/pk_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/item_ids.h"
#include "tests/deeds/deed.h"
#include "tests/net/play.h"

namespace {

constexpr int kOtherGuild = 3, kRival = 900003;

void knowGuild() {
  // A known guild is kept, so that calling this again costs neither a request nor frames.
  if (guilds().getGuild()) return;
  guilds().requestGuildInfo();
  OwnServer::runFrames(3);
}
void haveGuild(server::GameServer& server) {
  server.give(json(R"({"guild": {"gname": "青云盟"}})"));
  knowGuild();
}
// A guild with nothing but its number, built here instead of being fetched.
Ref<QZGuildInfo> otherGuild() {
  Json::Value guild;
  guild["gid"] = kOtherGuild;
  return QZGuildInfo::create(guild);
}
std::string said(bool asked) { return asked ? "" : "not asked for"; }

/// That report gives nothing by itself.
void fights(server::GameServer& server) {
  haveGuild(server);
  guildWars().requestEnterDeclareWar(otherGuild(), kRival, 0);
  OwnServer::runFrames(3);
}

const Deeds deeds = {{"a fight in a war, and the next war",
                      {{ID_GUILD_DECLARE_, 30}},
                      fights,
                      [](Node&) {
                        knowGuild();
                        // The report exists only while a bout is open. In a game without one the
                        // empty function is skipped, and the declaration still follows.
                        if (pks().getBout().report) pks().getBout().report(true);
                        const Ref<QZGuildInfo> other = otherGuild();
                        return said(guildWars().requestGuildDeclareWar(other, true));
                      }},
                     {"a war that they didn't want",
                      {{ID_GUILD_DECLARE_, 30}},
                      [](server::GameServer& server) {
                        haveGuild(server);
                        guildWars().requestGuildLetterList();
                        OwnServer::runFrames(3);
                      },
                      [](Node&) {
                        knowGuild();
                        guildWars().requestGuildLetterList();
                        OwnServer::runFrames(3);
                        // The last letter that can be forced wins. Without letters, or without
                        // such a one, 0 goes into the request.
                        int gid = 0;
                        if (const QZGuildLetter* all = GuildWars::getLetter())
                          for (const auto& letter : all->letters)
                            if (letter.letterState == QZGuildLetterInfo::CAN_BE_FORCED) gid = letter.GID;
                        return said(guildWars().requestGuildForceDeclareWar(gid));
                      }}};

}  // namespace
