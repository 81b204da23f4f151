#include "server/fights/fight_server.h"

// Whoever gets his own message back knows that the line holds, and how long it takes.

namespace server {
namespace {

void sendBack(Guest& who, const std::string& message, const Hears::Guests&) { who.send(message); }

const Hears ofDuels(Guest::kDuels, {{3021, sendBack}});
const Hears ofTeams(Guest::kTeams, {{9999, sendBack}});

}  // namespace
}  // namespace server
