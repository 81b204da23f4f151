// Lets the phone die or its disk fill up after each write of a transaction. The player must have paid and received
// everything once, or neither.
#include "tests/soak.h"
#include "tests/transactions/failing_disk.h"
#include "tests/transactions/traveller.h"

namespace {

struct EachWriteSoakTest : Traveller {
  ~EachWriteSoakTest() override { FailingDisk::get() = {}; }

  int countWrites(const TransactionCase& transaction) {
    FailingDisk::get() = {};
    EXPECT_EQ(act(transaction), "");
    return FailingDisk::get().written;
  }
  /// Performs a transaction on a phone that dies during it. From then on, its requests don't reach the server.
  void dieDuring(const TransactionCase& transaction, int fullFrom, int diesAfter) {
    const auto die = [this] { server.injectFault("", {.reply = json("{}"), .status = 500}); };
    FailingDisk::get() = {.fullFrom = fullFrom, .diesAfter = diesAfter, .dies = die};
    if (!diesAfter) die();
    act(transaction);
    restartOn(phone);  // the disk still fails
    FailingDisk::get() = {};
    server.clearFaults();
    restartOn(phone);
  }
};

/// `./test soak` tries all transactions. Otherwise, there are two: one that costs something, and one that only gives
/// something.
TEST_F(EachWriteSoakTest, TransactionHappensOnceOrNotAtAll) {
  for (const TransactionCase& transaction : Transactions::all()) {
    const std::string_view name = transaction.what;
    if (!Soak::isWanted() && name != "cells for the bag" && name != "what lies in a letter") continue;
    prepare(transaction);
    const Lines before = all();
    const int writes = countWrites(transaction);
    const Lines once = all();
    EXPECT_TRUE(writes > 1 || Soak::isWanted()) << name;  // some transactions write nothing before the next save
    for (int last = 0; last <= writes; ++last)
      for (const int fullFrom : {FailingDisk::kNever, last, last - 1}) {
        if (fullFrom < 1) continue;
        SCOPED_TRACE(std::string(name) + ": dies after write " + std::to_string(last) + ", the disk is full from " +
                     std::to_string(fullFrom));
        prepare(transaction);
        dieDuring(transaction, fullFrom, last);
        expectOnceOrNeither(transaction, before, once);
      }
  }
}

}  // namespace
