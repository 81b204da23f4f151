/*
 * Registers changes of the player's own data: bag, hero, pets, lessons and the progress of a
 * mission. None of them can be refused, so each `act` returns an empty text. Only the fed pet
 * needs an item before, and only the beaten foe needs a `prepare`.
 */
#include "Classes/account/player.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/json.h"
#include "Classes/pets/pet_manager.h"
#include "tests/transactions/transaction_case.h"

// Gains that need no request to the server.

namespace {

// `kFoe` must equal the first number of the target in `hasMission`, or the kill would not count.
constexpr int kPouch = 503101, kFoe = 301;
constexpr unsigned kLesson = 900000;

// The target asks for 500, so the single kill of the case changes the progress without completing
// the mission.
void hasMission(server::GameServer&) {
  missions().deserializeFromJsonValue(*parseJson(R"({"dali": [{"tid": 801, "state": 2, "target": [301, 500]}]})"));
}

/// Returns null if a damaged save has no pet.
Pet* pet() { return pets().getPets().empty() ? nullptr : pets().getPets().front().get(); }

// The comma operator makes the call and then yields the empty text. Without a pet, `void()` does
// nothing.
const Transactions transactions = {
    {"something found", {}, nullptr, [](Node&) { return bag().addItemToBag(kPouch, 3u), std::string(); }},
    {"spirit", {}, nullptr, [](Node&) { return bag().addSpirit(70), std::string(); }},
    {"experience", {}, nullptr, [](Node&) { return player().getHero()->increaseEXP(40), std::string(); }},
    {"a caught pet", {}, nullptr, [](Node&) { return pets().catchPet(Pet::createPerfectPet(210, 1)), std::string(); }},
    {"a pet's experience", {}, nullptr, [](Node&) { return pet() ? pet()->increaseEXP(40) : void(), std::string(); }},
    {"a fed pet",
     {{504005, 1}},
     nullptr,
     [](Node& board) { return pet() ? pets().feed(board, pet(), 504005, {}) : void(), std::string(); }},
    {"an artifact to ride", {}, nullptr, [](Node&) { return player().getHero()->setUseArtifact(true), std::string(); }},
    {"a lesson", {}, nullptr, [](Node&) { return player().markGuideSequenceComplete(kLesson), std::string(); }},
    {"a beaten foe whom a mission wants",
     {},
     hasMission,
     [](Node&) { return missions().updateMissionsProgresses(MissionTarget::KILLS, kFoe, 1), std::string(); }},
};

}  // namespace
