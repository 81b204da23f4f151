// Tries all transactions after loading a damaged save.
#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "tests/account/role_at_play.h"
#include "tests/soak.h"
#include "tests/transactions/transaction_case.h"

namespace {

struct DamagedThingsSoakTest : RoleAtPlay {
  void doAll() {
    // Set anew each time, so that earlier deeds or a damaged save don't leave the player too poor
    // to try.
    bag().setSpirit(3'000'000), bag().setAura(100'000), bag().addExploits(100'000);
    for (const TransactionCase& transaction : Transactions::all()) {
      for (const auto& [id, amount] : transaction.takes) bag().addItemToBag(id, amount, false, true);
      if (transaction.prepare) transaction.prepare(server);
      // The result is ignored: with damaged things a refusal is fine, a crash isn't.
      transaction.act(*director().getRunningScene());
    }
    runFrames(3);
  }
};

TEST_F(DamagedThingsSoakTest, NoTransactionCrashesTheGame) {
  stage.go(QZGlobalManager::STATE_TO_TOWN);
  player().getHero()->setLevel(60);
  doAll();
  // -1 sets all bits, so no part is left unmarked when the JSON is taken.
  saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
  const int rid = saves().getCurrentNumRid();
  const Json::Value good = saves().getUserDataJson();
  for (Soak soak("deeds.json", 30); soak.goesOn();) {
    // Starts from the good save again, so damage doesn't add up over the rounds.
    Json::Value bad = good;
    // The bag stands here twice and is thus picked half of the time.
    constexpr const char* kParts[] = {"bag", "bag", "role", "pet"};
    Json::Value& part = bad["savedata"][kParts[soak.dice() % std::size(kParts)]];
    // One to four faults, each on top of the last.
    for (unsigned faults = 1 + soak.dice() % 4; faults > 0; --faults) part = damaged(part, soak.dice);
    soak.keep(jsonText(bad));
    // A save may be rejected; the deeds follow only if it was applied.
    if (saves().analyzeAndApplyDataToGame(rid, bad)) doAll();
  }
}

}  // namespace
