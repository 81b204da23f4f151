/*
 * Lists ways to get rewards from campaigns: for free, in exchange for things, with a code and for
 * bought points. The first three build their campaign from JSON in claim(), while the last relies
 * on what its `prepare` tells the server.
 */
#include "Classes/features/gifts/campaign_manager.h"
#include "Classes/features/gifts/recharge_campaign_manager.h"
#include "Classes/lib/read_each.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

/// Claims the first reward of a campaign. `campaign` is the list as the server sends it, since a restarted game doesn't
/// know it.
std::string claim(const char* campaign, const char* code = "") {
  const auto all = readEach<QZCampaignInfo>(json(campaign));
  // Refers into `all`, which must outlive it. The list needs at least one campaign with one
  // target.
  const QZCampaignTargetInfo& target = all[0].targets[0];
  // Claims only if nothing stands against it; otherwise the reason becomes the result.
  const std::string why = campaigns().whyNotClaim(target, code);
  if (why.empty()) campaigns().claimTargetRewards(target, code);
  return why;
}

constexpr unsigned kBamboo = 503106;

const Transactions transactions = {
    {"a campaign's reward",
     {},
     nullptr,
     [](Node&) {
       return claim(R"([{"type": 3, "targets": [{"eid": 101, "state": 1, "reward": [503031, 300, 503101, 1]}]}])");
     }},
    {"an exchange in a campaign",
     {{kBamboo, 3}},
     nullptr,
     [](Node&) {
       // The costs name the same thing and amount as the line with kBamboo above, so the player
       // can pay exactly once.
       return claim(R"([{"type": 10, "targets": [{"eid": 201, "costs": [503106, 3], "reward": [503101, 1]}]}])");
     }},
    {"a campaign's code",
     {},
     nullptr,
     [](Node&) {
       return claim(R"([{"type": 1, "targets": [{"eid": 301, "state": 4, "reward": [503103, 2]}]}])", "XIANYOU");
     }},
    {.what = "a reward for buying points",
     .prepare = [](server::GameServer& server) { server.give(json(R"({"recharged": 600})")); },
     .act =
         [](Node&) {
           rechargeCampaigns().acquireRechargeCampaignReward({.eventId = 921, .campaignType = 2});
           return std::string();
         }}};

}  // namespace
