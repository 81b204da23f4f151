/*
 * Lists transactions on equipment: taking pieces apart, enhancing them, raising their degree,
 * filling and improving aura holes, and extracting karma. A case names the items it needs, an
 * optional step that prepares the player, and an act that sends the request and returns an empty
 * string, or else the reason why it couldn't. Items are looked up by ID whenever a step runs, so
 * preparation and act share no pointers.
 */
#include "Classes/items/craft/aura_boost_manager.h"
#include "Classes/items/craft/cross_disaster_manager.h"
#include "Classes/items/craft/decompose_manager.h"
#include "Classes/items/craft/enhance_manager.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/craft/magic_upgrade.h"
#include "Classes/items/craft/raise_degree_manager.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/lib/json.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr unsigned kCoat = 511104, kBetterCoat = 511106, kBall = 514001, kBreakableBall = 514004, kMagicWeapon = 500002,
                   kKarma = 512101, kStone = 502123, kDisasterStone = 503076;

// Finds the coat anew at each call, so that a case can be acted out again after a restart. The
// hole is the one at index 0.
AuraHole hole() { return {thing<QZEquipItem>(kCoat), 0}; }
// Fills the hole beforehand, for the cases that improve a ball which has to be in place already.
void inlay(unsigned ball) { QZAuraBoostManager::inlayAuraBall(hole(), thing(ball)); }

const Transactions transactions = {
    {"aura of a coat", {{kCoat, 1}}, nullptr, [](Node&) { return QZDecomposeManager::decompose(thing(kCoat)); }},
    {"what is in a coat",
     {{kCoat, 1}},
     nullptr,
     [](Node& board) { return QZDecomposeManager::sharedManager()->xplode(board, thing(kCoat)); }},
    {"an enhanced coat",
     {{kCoat, 1}, {kStone, 1}},
     nullptr,
     [](Node& board) {
       Enhancing what{.piece = thing<Gear>(kCoat)};
       // Fills only the first slot, so a single stone is at stake; the others keep their defaults.
       what.stones[0] = thing(kStone);
       return QZEnhanceManager::sharedManager()->enhance(board, what, Callback<Enhanced>());
     }},
    {"a degree",
     {{kBetterCoat, 1}, {kCoat, 1}},
     nullptr,
     [](Node&) {
       // `swallow` takes the result of `testSwallow`, so the better coat and the list of pieces to
       // use up are named only there.
       return QZRaiseDegreeManager::swallow(
           QZRaiseDegreeManager::testSwallow(thing<Gear>(kBetterCoat), {thing(kCoat)}));
     }},
    {"a legend",
     {{kBetterCoat, 1}, {kDisasterStone, 1}},
     [](server::GameServer& server) {
       server.give(*parseJson(R"({"disaster": 10000})"));  // makes it succeed
       raiseDegreeWithoutAnyConditionAndConsume(thing(kBetterCoat), 7);
     },
     [](Node& board) {
       return QZCrossDisasterManager::sharedManager()->requestCrossDisaster(board, thing(kBetterCoat),
                                                                            thing(kDisasterStone), {});
     }},
    {"a ball in its hole",
     {{kCoat, 1}, {kBall, 1}},
     nullptr,
     [](Node&) { return QZAuraBoostManager::inlayAuraBall(hole(), thing(kBall)); }},
    {"a ball's level",
     {{kCoat, 1}, {kBall, 1}},
     [](server::GameServer&) { inlay(kBall); },
     [](Node&) { return QZAuraBoostManager::upgradeAuraBall(hole()); }},
    {"a ball's limit",
     {{kCoat, 1}, {kBreakableBall, 1}, {static_cast<unsigned>(getLimitBreakNeedItemID()), 99}},
     [](server::GameServer&) { inlay(kBreakableBall); },
     [](Node& board) { return QZAuraBoostManager::sharedManager()->limitBreakAuraBall(board, hole(), {}); }},
    {"a magic weapon's level",
     {{kMagicWeapon, 1}, {503012, 9}},
     nullptr,
     [](Node&) { return _UPGRADE_MAGIC_ITEM_(thing<QZEquipItem>(kMagicWeapon)); }},
    {"extracted karma",
     {{kKarma, 1}, {kKarma + 1, 1}, {kKarma + 2, 1}},
     nullptr,
     [](Node&) {
       // The three karmas have IDs in a row, 512101 to 512103, so each lookup by ID finds a
       // different item: the first is passed as the target, the others as the list.
       return QZKarmaManager::extractItem(thing(kKarma), {thing(kKarma + 1), thing(kKarma + 2)});
     }},
};

}  // namespace
