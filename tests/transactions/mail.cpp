/*
 * Covers claiming attachments from two letters, one of them put on the server by the preparation.
 * The claim gives only the letter's number and returns an empty string even if it fails.
 */
#include "Classes/features/gifts/mail_manager.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kWithThings = 2, kWithPoints = 9;

template <int letter>
std::string claim(Node&) {
  mails().requestReciveMailAttachments({.id = letter});
  return "";
}

void sendPoints(server::GameServer& server) {
  // The ID has to equal `kWithPoints`, which the act claims.
  server.give(json(R"({"mails": [{"id": 9, "attachment": [{"A2": 503037, "A4": 72}]}]})"));
}

const Transactions transactions = {{"what lies in a letter", {}, nullptr, claim<kWithThings>},
                                   {"points from a letter", {}, sendPoints, claim<kWithPoints>}};

}  // namespace
