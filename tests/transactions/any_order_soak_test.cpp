// Uploads, transactions, crashes, full disks, restored files and changes of phone in random order: the player never
// loses progress that the server has. After a crash, the progress that was saved on the phone remains, too.
#include <algorithm>
#include <filesystem>

#include "Classes/items/bag/take_rewards.h"
#include "server/action.h"
#include "tests/soak.h"
#include "tests/transactions/failing_disk.h"
#include "tests/transactions/traveller.h"

namespace {

/// A raffle for this test: a draw costs 10 points and gives 100 spirit.
constexpr int kPrice = 10, kSpirit = 100;
// The server's half of the raffle. The amount in the reward must equal kSpirit, since comeBack()
// compares what was paid with what was received.
const server::Actions draws{{"raffle", R"({"reward": [{"A2": 503031, "A4": 100}]})",
                             [](server::RequestContext& context) { context.pay(kPrice); }}};
// The game's half: draw() sends the request with its price, and drawn() takes the rewards from the
// reply.
class Raffle final : public Feature<Raffle> {
 public:
  static const std::vector<RequestType> kRequests;
  void draw(int number) { buy("RAFFLE", {kPrice}, {{"number", number}}); }
  Outcome drawn(const Json::Value& reply) { return takeRewards(reply["reward"]); }
};
const std::vector<RequestType> Raffle::kRequests = {
    {{9101, "raffle"}, "RAFFLE", Raffle::Spends | Raffle::Grants, &Raffle::drawn}};

// With kLost, the server counts as not having got the request; with kUnheard, it has acted, but
// the answer is cut off. tell() compares addresses, so pass these objects themselves, not copies.
const server::Fault kWell, kLost{.reply = json("{}"), .status = 500},
    kUnheard{.connectionFault = server::Reply::ConnectionFault::cut};

// Adds the raffle to the list that the tests of all transactions go through. The empty string
// means that nothing prevented the draw.
const Transactions transactions = {{"a draw at the raffle", {}, nullptr, [](Node&) {
                                      Raffle::sharedManager()->draw(0);
                                      return std::string();
                                    }}};

// Keeps a model of the player's coins beside the real game, with `sent` <= `lasts` <= `has`. Each
// step changes both, and comeBack() checks that the game's coins lie within what the model allows.
struct AnyOrderSoakTest : Traveller {
  ~AnyOrderSoakTest() override { FailingDisk::get() = {}; }

  // --- Steps
  void gain() { bag().addGhostCoin(1), ++has; }
  // On a full disk the older file stays, so `lasts` doesn't move.
  void keep() {
    saves().keepUnsentUserData();
    if (!isFull()) lasts = has;
  }
  void save(const server::Fault& fault) {
    tell(fault, [] { saves().sendUserDataToServer({}); });
  }
  void draw(const server::Fault& fault) {
    tell(fault, [this] { Raffle::sharedManager()->draw(++drawn); });
  }
  // Switches between a disk that fails from the first write on and one that never does.
  void fillDisk() { FailingDisk::get() = {.fullFrom = isFull() ? FailingDisk::kNever : 1}; }
  void die() { restartOn(phone), comeBack(lasts, has); }
  // The old file has no coins, so only what the server has is certain to return: the lower limit
  // is `sent`, not `lasts`.
  void findOldFiles() {
    std::filesystem::copy(backup(), folder.folder + phone + "/savedata.dat", kOver);
    restartOn(phone), comeBack(sent, has);
  }
  /// Plays on another phone, and comes back. Progress that the server doesn't have is lost.
  void playElsewhere() {
    restartOn("second phone"), comeBack(sent, has);
    gain(), save(kWell);
    restartOn("first phone"), comeBack(has, has);
  }
  /// Phones may keep progress that the server never gets.
  void drawElsewhere(const server::Fault& fault) {
    // comeBack() overwrites `has`, but the first phone may still hold the old number. With 5 coins
    // there and 3 on the server, the second phone may go from 3 to 4; if its draw gets lost, the
    // first may show 3 to 5.
    const int before = has;
    restartOn("second phone"), comeBack(sent, has);
    gain(), draw(fault);
    restartOn("first phone"), comeBack(sent, std::max(before, has));
  }

  void begin() {
    FailingDisk::get() = {};
    login().createNewRole(1, "青云");
    runFrames(5);
    has = lasts = sent = 0;
    // Copied while the role has no coins yet, for findOldFiles().
    std::filesystem::copy(folder.folder + phone + "/savedata.dat", backup(), kOver);
  }

 private:
  static constexpr auto kOver = std::filesystem::copy_options::overwrite_existing;
  std::string backup() const { return folder.folder + "backup"; }
  static bool isFull() { return FailingDisk::get().fullFrom == 1; }

  template <class RequestType>
  void tell(const server::Fault& fault, const RequestType& ask) {
    server.injectFault("", fault);
    ask();
    runFrames(3);
    server.clearFaults();
    // Draws carry the progress along as uploads do, so whatever reached the server is saved there,
    // even if the answer was lost or the disk is full.
    if (&fault != &kLost) sent = lasts = has;
    if (&fault == &kLost && !isFull()) lasts = has;
  }
  void comeBack(int least, int most) {
    enterTown();
    const int coins = static_cast<int>(bag().getGhostCoin());
    EXPECT_GE(coins, least);
    EXPECT_LE(coins, most);
    // Both sides count the draws: after three, 30 points are gone and 300 spirit has come, which
    // gives 3 = 3. A draw paid for but not received, or received twice, breaks this.
    EXPECT_EQ((1000 - player().getPoints()) / kPrice, (bag().getSpirit() - 1000) / kSpirit) << "paid and got";
    EXPECT_TRUE(pendingTransactions().empty());
    // Where a range was allowed, the model goes on with what the game really has.
    has = lasts = coins;
  }

  int has = 0;    // current number of coins
  int lasts = 0;  // coins that remain if the phone dies now
  int sent = 0;   // coins that the server has saved
  // begin() doesn't reset it, so no number is used twice, even across rounds.
  int drawn = 0;
};

const struct {
  const char* what;
  void (*happens)(AnyOrderSoakTest& test);
} kSteps[] = {{"the player gains a coin", [](auto& test) { test.gain(); }},
              {"the player opens another app", [](auto& test) { test.keep(); }},
              {"the game saves", [](auto& test) { test.save(kWell); }},
              {"an upload gets lost", [](auto& test) { test.save(kLost); }},
              {"an upload's answer gets lost", [](auto& test) { test.save(kUnheard); }},
              {"a draw at the raffle", [](auto& test) { test.draw(kWell); }},
              {"a draw gets lost", [](auto& test) { test.draw(kLost); }},
              {"a draw's answer gets lost", [](auto& test) { test.draw(kUnheard); }},
              {"the disk is full, or no longer", [](auto& test) { test.fillDisk(); }},
              {"the phone dies", [](auto& test) { test.die(); }},
              {"a backup brings old files back", [](auto& test) { test.findOldFiles(); }},
              {"the player uses another phone", [](auto& test) { test.playElsewhere(); }},
              {"a draw on another phone", [](auto& test) { test.drawElsewhere(kWell); }},
              {"a draw on another phone gets lost", [](auto& test) { test.drawElsewhere(kLost); }},
              {"the answer to a draw on another phone gets lost", [](auto& test) { test.drawElsewhere(kUnheard); }}};

TEST_F(AnyOrderSoakTest, KeepsConfirmedProgressInAnyOrder) {
  constexpr int kLength = 7;
  for (Soak soak("any_order", 12); soak.goesOn();) {
    std::string story;
    begin();
    // Stops at the first failure, so the story ends with the step that caused it.
    for (int step = 0; step < kLength && !HasFailure(); ++step) {
      const auto& [what, happens] = kSteps[soak.dice() % std::size(kSteps)];
      // Kept before the step happens, so that a crash leaves the story behind.
      soak.keep(story += std::string(what) + "\n");
      SCOPED_TRACE(story);
      // Gives each step a coin that isn't saved yet, and so something to lose.
      gain();
      happens(*this);
    }
    SCOPED_TRACE(story + "at last the phone dies");
    die();
  }
}

}  // namespace
