/*
 * Deeds on the map of islands: a search for others, and a lost fight on one that such a search has
 * found. The fights need a shown list, so the preparations fetch one first and let three frames
 * pass for the answer.
 */
#include "Classes/features/islands/snatch_war_manager.h"
#include "tests/deeds/deed.h"
#include "tests/net/play.h"

namespace {

constexpr size_t kMonsters = 0;  // one holds the first island that he sees

void askForIslands() {
  snatchWars().requestFairyIslandList(false);
  OwnServer::runFrames(3);
}
void seesIslands(server::GameServer&) { askForIslands(); }
void fights(server::GameServer&) {
  // `at` throws if the list is still empty, so a list must have been fetched before this.
  snatchWars().requestStartSnatchFairyIsland(snatchWars().getShownList().at(kMonsters));
  OwnServer::runFrames(3);
}
void fightsFarAway(server::GameServer& server) {
  seesIslands(server);
  snatchWars().requestFairyIslandList(true);
  OwnServer::runFrames(3);
  fights(server);
}
std::string said(bool asked) { return asked ? "" : "not asked for"; }
std::string search() {
  if (snatchWars().getShownList().empty()) askForIslands();  // the map does so, where he searches
  return said(snatchWars().requestFairyIslandList(true));
}

const Deeds deeds = {
    {"a search for islands", {}, seesIslands, [](Node&) { return search(); }},
    {"a defeat far away, after which he searches again", {}, fightsFarAway, [](Node&) {
       return said(snatchWars().requestEndSnatchFairyIsland(false));
     }}};

}  // namespace
