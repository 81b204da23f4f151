/*
 * Covers hiring a hero and asking for another list of heroes. Both acts return an empty string in
 * any case, so a failure shows only in what the player has afterwards.
 */
#include "Classes/features/people/hire_manager.h"
#include "Classes/lib/json.h"
#include "tests/transactions/transaction_case.h"

namespace {

/// A built-in character. It can be hired even if it isn't in today's list.
constexpr int kCharacter = 900010;

// Changes the count on the server first and then requests the list, so that the game's list is
// requested with one already counted.
void useFreeRefresh(server::GameServer& server) {
  server.give(*parseJson(R"({"hirings": {"lists": 1}})"));
  hires().requestHireList();
}

const Transactions transactions = {{"a hired hero",
                                    {},
                                    nullptr,
                                    [](Node&) {
                                      const Ref<Person> hero = Person::create(kCharacter);
                                      // This hero is created from an ID instead of being taken
                                      // from a list, so the price has to be set by hand.
                                      hero->setPrice(58);
                                      hires().requstToConfirmHire(*hero);
                                      return std::string();
                                    }},
                                   {"another list of heroes", {}, useFreeRefresh, [](Node&) {
                                      hires().requestToRefreshHireList();
                                      return std::string();
                                    }}};

}  // namespace
