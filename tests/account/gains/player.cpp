/*
 * Enters what a player gains for himself, his pets, his bag and his levels. Each entry pairs an
 * action with a number that can be read before and after it, so the two must concern the same
 * thing. Entries that end in `true` depend on an answer from the server, the others change the
 * game at once. Some actions first put the things that they need into the bag.
 */
#include "Classes/account/player.h"

#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/craft/decompose_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/pets/pet_manager.h"
#include "tests/account/gains/gain.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kPouch = 503101, kLevel = 700001;  // a new hero has one
// Yes-or-no gains such as this one count as 0 before and 1 after.
constexpr unsigned kLesson = 900000;

// The functions are plain pointers, so the lambdas can't capture anything; what both of them need
// is a constant above.
const Gains gains = {
    {"something found", [] { bag().addItemToBag(kPouch, 3u); },
     [] { return static_cast<long long>(bag().anyItemByDataID(kPouch)->getAmount()); }},
    {"spirit", [] { bag().addSpirit(70); }, [] { return static_cast<long long>(bag().getSpirit()); }},
    {"experience", [] { player().getHero()->increaseEXP(40); },
     [] { return static_cast<long long>(player().getHero()->getEXP()); }},
    {"a caught pet", [] { pets().catchPet(Pet::createPerfectPet(210, 1)); },
     [] { return static_cast<long long>(pets().getPets().size()); }},
    {"his pet's experience", [] { pets().getOnFightPet()->increaseEXP(40); },
     [] { return static_cast<long long>(pets().getOnFightPet()->getEXP()); }},
    {"what his pet has eaten",
     [] {
       // The pet eats from the bag, so the food has to be there first.
       bag().addItemToBag(504005, 1u);
       pets().feed(*Node::create(), pets().getPets().front(), 504005, {});
     },
     [] { return static_cast<long long>(pets().getPets().front()->getLevel()); }},
    {"a slot for its pills", [] { pets().requireToOpenTrionesSlot(pets().getPets().front(), 2); },
     [] { return static_cast<long long>(pets().getPets().front()->getTrionesSlotState(2)); }, true},
    {"his artifact to ride", [] { player().getHero()->setUseArtifact(true); },
     [] { return static_cast<long long>(player().getHero()->getUseArtifact()); }},
    {"a lesson", [] { player().markGuideSequenceComplete(kLesson); },
     [] { return static_cast<long long>(player().isGuideSequenceComplete(kLesson)); }},
    {"a gift pack's spirit", [] { QZBagManager::sharedManager()->openGiftPacks(502400, 1); },
     [] { return static_cast<long long>(bag().getSpirit()); }, true},
    {"cells for the bag", [] { QZBagManager::sharedManager()->requestToOpenBag(8); },
     [] { return static_cast<long long>(bag().getBagSize()); }, true},
    {"what was in an exploded piece",
     [] {
       // Makes sure that there is a piece to explode.
       bag().addItemToBag(511002, 1u);
       QZDecomposeManager::sharedManager()->xplode(*Node::create(), bag().anyItemByDataID(511002));
     },
     [] {
       // The finds may be any of three items, so their amounts are added up. One that isn't in the
       // bag adds nothing.
       long long finds = 0;
       for (const unsigned id : {503062, 503104, 502123})
         if (const QZItem* some = bag().anyItemByDataID(id)) finds += some->getAmount();
       return finds;
     },
     true},
    {"a won level",
     [] { levels().passSubLevel(kLevel, 2), levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON}); },
     [] { return static_cast<long long>(levels().getSubLevelStarsCount(kLevel)); }, true},
    {"a level's prize",
     [] {
       // The level has to be won before its card can be asked for, and the two frames give the
       // server time to answer that.
       levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON, .entryTime = 7});
       ServerTest::runFrames(2);
       levels().requestToLotteryLevelPassedCard(kLevel);
     },
     [] { return static_cast<long long>(bag().getSpirit() + bag().getAura()); }, true},
};

}  // namespace
