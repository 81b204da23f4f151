/*
 * Fetches the duel data, starts a duel with rival 900003 and reports it as won, with three frames
 * after each of the first two steps so that the server's answers are there before the next.
 */
#include "Classes/features/duels/pk_manager.h"
#include "Classes/items/bag/bag.h"
#include "tests/account/gains/gain.h"
#include "tests/net/play.h"

namespace {

const Gains gains = {{"a duel's aura",
                      [] {
                        pks().fetchPKInformationFromServer(false);
                        OwnServer::runFrames(3);
                        pks().startPKGameWithRival(900003, false);
                        OwnServer::runFrames(3);
                        pks().getBout().report(true);
                      },
                      [] { return static_cast<long long>(bag().getAura()); }, true}};

}  // namespace
