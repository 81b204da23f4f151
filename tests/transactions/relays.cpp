/*
 * Registers one transaction: entering a relay with a key once the day's free entry is gone.
 * `prepare` passes a level and changes the role on the server. `act` then asks for the relays and
 * enters the first one.
 */
#include "Classes/levels/relay/relays.h"

#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr unsigned kKey = 503131;
constexpr int kUnlockingLevel = 700025;

const Transactions transactions = {{"a key into a relay",
                                    {{kKey, 2}},
                                    [](server::GameServer& server) {
                                      levels().passSubLevel(kUnlockingLevel, 1);
                                      Json::Value role;
                                      // The server's own count of days, so that the entries left
                                      // belong to the current game day.
                                      role["relays"]["day"] = today();
                                      role["relays"]["left"] = 4;  // the free entry is used up
                                      server.give(role);
                                    },
                                    [](Node&) -> std::string {
                                      relays().requestReceiveGameCopylist();
                                      // The list comes with a reply, so some frames must run
                                      // before it is read.
                                      OwnServer::runFrames(3);
                                      const auto& all = relays().getRelays();
                                      if (all.empty()) return "there are none";
                                      return relays().enter(all.front(), 0) ? "" : "can't enter";
                                    }}};

}  // namespace
