/*
 * A deed that draws a card after a won level. The preparation marks the level as passed; the
 * action leaves it as won, lets three frames pass and then asks for the card, in that order.
 */
#include "Classes/levels/level_manager.h"
#include "tests/deeds/deed.h"
#include "tests/net/play.h"

namespace {

constexpr int kLevel = 700001;
QZLevelManager& levels() { return *QZLevelManager::sharedManager(); }

const Deeds deeds = {{"a victory's prize",
                      {},
                      [](server::GameServer&) { levels().passSubLevel(kLevel, 2); },
                      [](Node&) {
                        levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON, .entryTime = 7});
                        OwnServer::runFrames(3);
                        return std::string(levels().requestToLotteryLevelPassedCard(kLevel) ? "" : "no card");
                      }}};

}  // namespace
