// Wherever and however the game ends: after a restart, the player has everything that they have gained, once.
#include "Classes/app/application.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/ui/windows/blue_alert_layer.h"
#include "tests/soak.h"
#include "tests/transactions/traveller.h"

namespace {

using G = QZGlobalManager;

/// Places where the game may end.
const struct {
  const char* where;
  G::GLOBAL_STATE way;
  bool arrives = true;
} kPlaces[] = {{"in town", G::STATE_TO_TOWN},
               {"on the world map", G::STATE_TO_WORLD_MAP},
               {"on the way to a fight", G::STATE_TO_BATTLE, false},
               {"in a fight", G::STATE_TO_BATTLE},
               {"after a fight", G::STATE_BATTLE_RESULT, false},
               {"in the guild's town", G::STATE_TO_GUILD_TOWN},
               {"in purgatory", G::STATE_TO_PURGATORY},
               {"in a duel", G::STATE_TO_PK},
               {"after a duel", G::STATE_PK_RESULT, false},
               {"in a duel between two devices", G::STATE_TO_ONLINE_PK_HOST},
               {"back at the title after an error", G::STATE_LOGIN, false}};

struct EndsSoakTest : Traveller {
  void goTo(G::GLOBAL_STATE way, bool arrives) {
    game().setStateForcely(way);
    if (arrives) stage.next()->tell(100);
    stage.play(.1f);
  }
  /// Performs a transaction, ends the game, and signs in again. Returns false if the transaction was impossible, as
  /// some are in a fight, or where no window can ask the player.
  bool check(const TransactionCase& transaction, const std::function<void()>& end) {
    SCOPED_TRACE(transaction.what);
    const Lines before = all();
    const std::string why = act(transaction);
    const Lines after = all();
    EXPECT_EQ(after != before, why.empty()) << why;
    end();
    restartOn(phone);
    expect(after, "after the restart");
    return why.empty();
  }
};

/// `./test soak` tries each transaction in each place, otherwise in one or two of them.
TEST_F(EndsSoakTest, KeepsGainsWhereverTheSystemEndsTheGame) {
  constexpr size_t kSome = 8;
  size_t next = 0, tried = 0, done = 0;
  for (const TransactionCase& transaction : Transactions::all())
    for (const auto& place : kPlaces) {
      if (next++ % kSome && !Soak::isWanted()) continue;
      SCOPED_TRACE(place.where);
      prepare(transaction);
      goTo(place.way, place.arrives);
      ++tried, done += check(transaction, [] { game().pause(); });
    }
  EXPECT_GT(10 * done, 9 * tried);
}

TEST_F(EndsSoakTest, KeepsGainsWhenAReplyEndsTheSession) {
  auto transaction = Transactions::all().begin();
  for (const char* why : {R"({"code":1101})", R"({"code":1010})", R"({"code":1105})"})
    for (const auto& place : kPlaces) {
      SCOPED_TRACE(std::string(why) + ", " + place.where);
      prepare(*transaction);
      goTo(place.way, place.arrives);
      check(*transaction, [&] {
        stage.play(1.5f);  // until the scene accepts taps
        server.injectFault("", {.reply = json(why)});
        saves().commitUserDataByTag(SavedGame::SAVE_ROLE);
        runFrames(2);
        const bool atTitle = game().isInLogin();
        EXPECT_TRUE(stage.tapButton(atTitle ? QZBlueAlertLayer::kConfirmTag : QZAlertLayer::TAG_OK));
        runFrames(3);
        server.clearFaults();
      });
      if (++transaction == Transactions::all().end()) transaction = Transactions::all().begin();
    }
}

TEST_F(EndsSoakTest, KeepsGainsAfterClosingTheGame) {
  constexpr size_t kSome = 3;
  size_t next = 0;
  for (const TransactionCase& transaction : Transactions::all()) {
    if (next++ % kSome && !Soak::isWanted()) continue;
    prepare(transaction);
    check(transaction, [] { GameApplication(); });
  }
}

}  // namespace
