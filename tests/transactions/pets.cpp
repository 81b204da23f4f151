/*
 * Registers what a player can do with the first pet of the role: rebirth, opening a slot,
 * evolution, swallowing a pill and learning from a book. The functions for `prepare` bring the pet
 * to the stage that a case needs.
 */
#include "Classes/pets/pet_manager.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kPill = 504101, kOtherPill = 504104, kBook = 505524, kRebirth = 504004;

/// Returns null if a damaged save has no pet.
Pet* pet() { return pets().getPets().empty() ? nullptr : pets().getPets().front().get(); }
void grow(server::GameServer&) {
  if (pet()) pet()->setLevel(Pet::LEVEL_OF_LAST_STAGE);
}
// The pet evolves with the other pill here, so that a later `kPill` has something to replace. The
// level comes first.
void growToTheLastStage(server::GameServer& server) {
  grow(server);
  if (pet()) pet()->superEvolution({kOtherPill});
}

const Transactions transactions = {
    {"a pet's rebirth",
     {{kRebirth, 1}},
     grow,
     [](Node& board) {
       // Stays empty if the check passes, and then it also reports success.
       std::string why;
       if (pets().isItemCanBeFeedToPet(pet(), kRebirth, &why)) pets().feed(board, pet(), kRebirth, {});
       return why;
     }},
    {"a pet's third star",
     {},
     nullptr,
     [](Node&) { return std::string(pets().requireToOpenTrionesSlot(pet(), 2) ? "" : "it is open"); }},
    {"a pet's last step",
     {{kPill, 1}, {kOtherPill, 1}},
     grow,
     [](Node& board) {
       return pets().superEvolve(board, pet(), {kPill, kOtherPill}, {});
     }},
    {"a pill in place of another",
     {{kPill, 1}},
     growToTheLastStage,
     [](Node&) { return pets().eatPill(pet(), kPill, 0); }},
    {"a pet's skill book",
     {{kBook, 1}},
     growToTheLastStage,
     [](Node& board) { return pets().learnFrom(board, pet(), kBook, {}); }},
};

}  // namespace
