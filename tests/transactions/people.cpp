/*
 * Registers one transaction, a gift of flowers to a friend. The bag gets three flowers before, and
 * `prepare` puts the friend into the role on the server.
 */
#include "Classes/features/people/friend_manager.h"
#include "Classes/lib/json.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr unsigned kFlowers = 503140;
// Must equal the id in the raw string of `prepare`.
constexpr int kFriend = 900003;

const Transactions transactions = {
    {.what = "a friend's gift",
     .takes = {{kFlowers, 3}},
     .prepare = [](server::GameServer& server) { server.give(*parseJson(R"({"friends": [900003]})")); },
     .act =
         [](Node&) {
           const bool gives = friends().requestToGivePopularity(kFriend, kFlowers);
           return std::string(gives ? "" : "can't give");
         }}};

}  // namespace
