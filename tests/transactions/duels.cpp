#include "Classes/features/duels/pk_manager.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kRival = 900003;

void loadRivals(server::GameServer&) {
  pks().fetchPKInformationFromServer(false);
  OwnServer::runFrames(3);
}
void beginDuel(server::GameServer& server) {
  loadRivals(server);
  pks().startPKGameWithRival(kRival, false);
  OwnServer::runFrames(3);
}

/// Reports a victory. A restarted game doesn't know the duel any more. So the player fights again, as revenge, which
/// costs nothing.
std::string winDuel(Node&) {
  if (!pks().getDuelSetup().report) {
    pks().startPKGameWithRival(kRival, true);
    OwnServer::runFrames(3);
  }
  return pks().getDuelSetup().report(true) ? "" : "no report";
}

const Transactions transactions = {{"what a duel gives", {}, beginDuel, winDuel},
                                   {"other rivals", {}, loadRivals, [](Node&) {
                                      const bool asked = pks().fetchPKInformationFromServer(true);
                                      return std::string(asked ? "" : "no price");
                                    }}};

}  // namespace
