#include "Classes/lib/messages/duel_lobby.h"
#include "Classes/lib/messages/team.h"
#include "server/fights/fight_server.h"

// Heartbeat: echoes the message, so that the client can check the connection and its latency.

namespace server {
namespace {

void sendBack(ClientConnection& client) { client.send(client.received); }

const Hears ofDuels(ClientConnection::kDuels, {{duel_lobby::HEARTBEAT, sendBack}});
const Hears ofTeams(ClientConnection::kTeams, {{team::HEARTBEAT, sendBack}});

}  // namespace
}  // namespace server
