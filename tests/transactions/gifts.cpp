/*
 * Covers the sign-in list and the gift for a first recharge. Both acts return an empty string
 * whatever happens, so only a comparison of the player's belongings can reveal a failure.
 */
#include "Classes/features/gifts/gift_manager.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

const Transactions transactions = {
    {"signing in",
     {},
     nullptr,
     [](Node&) {
       gifts().fetchSignInList(true);
       return std::string();
     }},
    {.what = "the first recharge's gift",
     .prepare = [](server::GameServer& server) { server.give(json(R"({"recharged": 60})")); },
     .act =
         [](Node&) {
           gifts().acquireFirstRecharge();
           return std::string();
         }}};

}  // namespace
