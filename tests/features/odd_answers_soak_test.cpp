// Damaged or empty replies to requests about duels and islands: the game must not crash, and each wait must end.
#include "Classes/features/duels/online/olpk_manager.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/heroes/hero.h"
#include "tests/account/odd_answers.h"

namespace {

constexpr int kRival = 900003;

// Null if the list is empty or the player holds all the shown islands. The requests for a fight
// pass the result on as it is, so that null reaches requestStartSnatchFairyIsland after an empty
// reply.
QZFairyIslandInfo* anyIsland() {
  for (const auto& island : snatchWars().getShownList())
    if (island->getOccupantType() != QZFairyIslandInfo::HELD_BY_PLAYER) return island;
  return nullptr;
}

/// The player has the lists of rivals and islands, holds an island, and has just begun a fight for another one.
constexpr Request kRequests[] = {
    {"pklist", [] { return pks().fetchPKInformationFromServer(false); }},
    {"others of pklist", [] { return pks().fetchPKInformationFromServer(true); }},
    {"pkenemy", [] { return pks().startPKGameWithRival(kRival, false); }},
    {"revenge", [] { return pks().startPKGameWithRival(kRival, true); }},
    {"friend", [] { return pks().requestToPKFriend(kRival); }},
    {"pkwin", [] { return pks().getDuelSetup().report(true); }},
    {"olpkinfo", [] { return olpks().fetchPKInformationFromServer(); }},
    {"olpkresult", [] { return olpks().sendPKResultToServer(QZOLPKManager::WIN, kRival); }},
    {"islandlist", [] { return snatchWars().requestFairyIslandList(false); }},
    {"on the way there", [] { return snatchWars().transferToSnatchWarMap(); }},
    {"search", [] { return snatchWars().requestFairyIslandList(true); }},
    {"islandinfo", [] { return snatchWars().requestFairyIslandInfoByIslandNumber(1); }},
    {"islandinfo of an attacker", [] { return snatchWars().requestFairyIslandInfoByOccupantID(kRival); }},
    {"snatchisland", [] { return snatchWars().requestStartSnatchFairyIsland(anyIsland()); }},
    {"snatchend", [] { return snatchWars().requestEndSnatchFairyIsland(true); }},
    {"defenselog", [] { return snatchWars().requestDefenseLogList(); }},
    {"receivereward", [] { return snatchWars().requestReceiveRewardAndQuitIsland(); }}};

// The order in begin matters, because later steps use what earlier replies brought: anyIsland
// needs the list of islands, and the report of a duel exists only after a duel has begun. The
// frames after a request give its reply time to arrive.
struct OddRivalAnswersSoakTest : OddAnswers<> {
  void begin() override {
    // The server and the game keep their own balance, so both get the same number of points.
    server.give(json(R"({"point": 50000, "duels": {"day": 0}, "snatching": {"day": 0}})"));
    player().setPoints(50000);
    player().getHero()->setLevel(80);
    bag().setSpirit(9'000'000);
    stage.go(QZGlobalManager::STATE_TO_TOWN);
    pks().fetchPKInformationFromServer(false), runFrames(3);
    pks().startPKGameWithRival(kRival, true), runFrames(3);
    // "pkwin" calls this function without a check. If the duel had not begun, that request would
    // test nothing but an empty function.
    ASSERT_TRUE(pks().getDuelSetup().report) << Folder::said;
    snatchWars().requestFairyIslandList(false), runFrames(3);
    // The first pass wins, so the player then holds an island. The second pass picks another one,
    // since anyIsland skips those of the player, and leaves that fight open for "snatchend" to
    // finish.
    for (const bool wins : {true, false}) {
      snatchWars().requestStartSnatchFairyIsland(anyIsland()), runFrames(3);
      if (wins) snatchWars().requestEndSnatchFairyIsland(true), runFrames(3);
    }
    stage.go(QZGlobalManager::STATE_TO_TOWN);
  }
};

TEST_F(OddRivalAnswersSoakTest, EmptyRepliesEndTheWait) { askAll(kRequests); }
TEST_F(OddRivalAnswersSoakTest, DamagedRepliesEndTheWait) { askAny(kRequests, "odd_rivals", 60); }

}  // namespace
