/*
 * Covers renaming a guild. The act loads the guild again if a restart has dropped it, and takes
 * the new name from the role, so a repeated attempt asks for the same name.
 */
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/office.h"
#include "Classes/lib/item_ids.h"
#include "tests/transactions/guild_board.h"
#include "tests/transactions/transaction_case.h"

namespace {

const Transactions transactions = {
    {"another name for the guild",
     {{ID_GUILD_RENAME_ITEM_, 2}},
     [](server::GameServer& server) {
       server.give(json(R"({"guild": {"gname": "青云盟"}})"));
       loadGuild();
     },
     [](Node&) { return whyNot(loadGuild() && guildOffice().changeGuliddName(ownName())); }}};

}  // namespace
