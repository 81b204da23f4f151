/*
 * Lets a hero with two keys ask for the list of copies and enter the first one. One function
 * prepares the state, with a level passed and a record of today's copies; the other acts and
 * returns an empty text on success, or else what went wrong.
 */
#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/relay/relay_copies.h"
#include "tests/deeds/deed.h"
#include "tests/net/play.h"

namespace {

constexpr unsigned kKey = 503131;
constexpr int kOpensThem = 700025;

const Deeds deeds = {{"a key into a copy",
                      {{kKey, 2}},
                      [](server::GameServer& server) {
                        levels().passSubLevel(kOpensThem, 1);
                        Json::Value hasBeenThere;
                        hasBeenThere["copies"]["day"] = today();
                        hasBeenThere["copies"]["left"] = 4;  // the first time is free
                        server.give(hasBeenThere);
                      },
                      [](Node&) -> std::string {
                        relayCopies().requestReceiveGameCopylist();
                        // The list is read after three frames, which give the request time to be
                        // answered.
                        OwnServer::runFrames(3);
                        const auto& copies = relayCopies().getCopies();
                        if (copies.empty()) return "there are none";
                        return relayCopies().enter(copies.front(), 0) ? "" : "he isn't let in";
                      }}};

}  // namespace
