// A player who has two phones: newer progress is never replaced by older progress, whatever the phones have kept.
#include "tests/transactions/failing_disk.h"
#include "tests/transactions/traveller.h"

namespace {

constexpr const char *kFirst = "first phone", *kSecond = "second phone";
constexpr long long kBefore = 1000;  // spirit of a new role

struct TwoPhonesTest : Traveller {
  ~TwoPhonesTest() override { FailingDisk::get() = {}; }

  static void gain(long long spirit, int changes) {
    for (int i = 0; i < changes; ++i) bag().addSpirit(spirit / changes);
  }
  void gainWithoutConnection(long long spirit, int changes) {
    server.injectFault("", {.reply = json("{}"), .status = 500});
    gain(spirit, changes);
    saves().keepUnsentUserData();
  }
  /// Starts the game on a phone, with or without free space on its disk.
  void startOn(const char* phone, bool hasRoom = true) {
    FailingDisk::get() = {};
    if (!hasRoom) FailingDisk::get().fullFrom = 1;
    server.clearFaults();
    restartOn(phone);
  }
  void save() {
    saves().sendUserDataToServer({});
    runFrames(3);
    EXPECT_EQ(saves().getSaveFlag(), 0);
  }
  void newRole() {
    startOn(kFirst);
    login().createNewRole(1, "青云");
    runFrames(5);
    save();
  }
};

TEST_F(TwoPhonesTest, NewerProgressCountsEvenIfOldFilesCannotBeDeleted) {
  const struct {
    int first, second;  // number of changes on each phone
  } cases[] = {{1, 40}, {40, 1}, {3, 3}};
  for (const auto& [first, second] : cases) {
    SCOPED_TRACE(std::to_string(first) + " and " + std::to_string(second));
    newRole();
    gainWithoutConnection(120, first);
    startOn(kSecond);
    EXPECT_EQ(bag().getSpirit(), kBefore);
    gain(4800, second);
    save();
    for (int start = 0; start < 3; ++start) {
      startOn(kFirst, false);
      EXPECT_EQ(bag().getSpirit(), kBefore + 4800 + start);
      gain(1, 1);
      save();
    }
  }
}

TEST_F(TwoPhonesTest, UnsentProgressIsUploadedIfTheSecondPhoneHasChangedNothing) {
  newRole();
  gainWithoutConnection(120, 3);
  startOn(kSecond);
  EXPECT_EQ(bag().getSpirit(), kBefore);
  for (const char* phone : {kFirst, kSecond, kFirst}) {
    startOn(phone, false);
    EXPECT_EQ(bag().getSpirit(), kBefore + 120) << phone;
  }
}

TEST_F(TwoPhonesTest, IfBothPhonesHaveUnsentProgressTheFirstUploadCounts) {
  newRole();
  startOn(kSecond);
  gainWithoutConnection(30, 9);
  startOn(kFirst);
  gainWithoutConnection(120, 2);
  startOn(kFirst);
  EXPECT_EQ(bag().getSpirit(), kBefore + 120);
  for (const char* phone : {kSecond, kFirst}) {
    startOn(phone);
    EXPECT_EQ(bag().getSpirit(), kBefore + 120) << phone;
  }
}

}  // namespace
