/*
 * Two deeds around duels, each with a preparation and an action that returns an empty string on
 * success or a reason. Both fetch the rivals first; one then starts a bout and reports its
 * victory, the other asks for the rivals anew.
 */
#include "Classes/features/duels/pk_manager.h"
#include "tests/deeds/deed.h"
#include "tests/net/play.h"

namespace {

constexpr int kRival = 900003;

void seesRivals(server::GameServer&) {
  pks().fetchPKInformationFromServer(false);
  OwnServer::runFrames(3);
}
void fights(server::GameServer& server) {
  seesRivals(server);
  pks().startPKGameWithRival(kRival, false);
  OwnServer::runFrames(3);
}

/// The challenge itself costs nothing that he has.
const Deeds deeds = {{"what a duel gives",
                      {},
                      fights,
                      [](Node&) { return std::string(pks().getBout().report(true) ? "" : "nobody hears of it"); }},
                     {"other rivals", {}, seesRivals, [](Node&) {
                        return std::string(pks().fetchPKInformationFromServer(true) ? "" : "no price");
                      }}};

}  // namespace
