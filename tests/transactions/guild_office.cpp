#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/office.h"
#include "Classes/lib/item_ids.h"
#include "tests/net/play.h"
#include "tests/transactions/guild_board.h"
#include "tests/transactions/transaction_case.h"

namespace {

/// Returns whether the player has a guild. Asks the server if the game doesn't know it, as after a restart.
bool hasGuild() {
  if (!guilds().getGuild()) guilds().requestGuildInfo(), OwnServer::runFrames(3);
  return guilds().getGuild();
}

const Transactions transactions = {{"another name for the guild",
                                    {{ID_GUILD_RENAME_ITEM_, 2}},
                                    [](server::GameServer& server) {
                                      server.give(json(R"({"guild": {"gname": "青云盟"}})"));
                                      hasGuild();
                                    },
                                    [](Node&) {
                                      const bool asked = hasGuild() && guildOffice().changeGuliddName(ownName());
                                      return std::string(asked ? "" : "not asked for");
                                    }}};

}  // namespace
