#include "Classes/features/islands/snatch_war_manager.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

void askForIslands() { snatchWars().requestFairyIslandList(false), OwnServer::runFrames(3); }
void search() { snatchWars().requestFairyIslandList(true), OwnServer::runFrames(3); }

/// Begins a fight for an island that a search has found.
void fight() {
  askForIslands(), search();
  if (snatchWars().getShownList().empty()) return;
  snatchWars().requestStartSnatchFairyIsland(snatchWars().getShownList().front()), OwnServer::runFrames(3);
}

/// Searches for islands. A restarted game has to load the first list before, which names the price.
std::string searchAgain(Node&) {
  if (!snatchWars().getSearchCost()) askForIslands();
  return whyNot(snatchWars().requestFairyIslandList(true));
}
/// Reports a defeat. A restarted game has to begin another fight first, and gets back the price of the search for it.
std::string reportDefeat(Node&) {
  if (snatchWars().requestEndSnatchFairyIsland(false)) return "";
  const auto before = static_cast<unsigned>(bag().getSpirit());
  fight();
  bag().setSpirit(before);
  return whyNot(snatchWars().requestEndSnatchFairyIsland(false));
}

const Transactions transactions = {
    {"a search for islands", {}, [](server::GameServer&) { askForIslands(); }, searchAgain},
    {"a defeat, followed by another search", {}, [](server::GameServer&) { fight(); }, reportDefeat},
};

}  // namespace
