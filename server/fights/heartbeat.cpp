#include "Classes/lib/messages/duel_lobby.h"
#include "Classes/lib/messages/team.h"
#include "server/fights/fight_server.h"

// Whoever gets his own message back knows that the line holds, and how long it takes.

namespace server {
namespace {

void sendBack(ClientConnection& who) { who.send(who.said); }

const Hears ofDuels(ClientConnection::kDuels, {{duel_lobby::HEARTBEAT, sendBack}});
const Hears ofTeams(ClientConnection::kTeams, {{team::HEARTBEAT, sendBack}});

}  // namespace
}  // namespace server
