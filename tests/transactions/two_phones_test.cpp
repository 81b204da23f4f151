// A player who has two phones: newer progress is never replaced by older progress, whatever the phones have kept.
#include "Classes/features/missions/mission_manager.h"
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

/// The second phone opens the mission board a day later. Then the day's missions begin.
TEST_F(TwoPhonesTest, UnsentProgressIsUploadedAfterALookAtTheMissions) {
  static double now = 0;
  now = 1433120400;
  setWallClock([] { return now; });
  const auto openMissions = [&] {
    missions().checkAllMissionCondition();
    missions().fetchMissionListsFromServer();
    runFrames(3);
    save();
  };
  newRole();
  openMissions();
  gainWithoutConnection(120, 3);
  now += 24 * 3600;
  startOn(kSecond);
  openMissions();
  startOn(kFirst);
  EXPECT_EQ(bag().getSpirit(), kBefore + 120);
}

/// In earlier versions, the revision is the number of the save. After a save of this version, they begin at 1 again. A
/// server restored from a backup has a smaller number, too.
TEST_F(TwoPhonesTest, NewerProgressOfAnEarlierVersionCounts) {
  const struct {
    const char* first;  // data that the first phone reads
    int gains;          // before the phone loses its connection: 1 is saved, 2 follows during that upload
  } cases[] = {{R"({"savedata": {"revision": 1}})", 1},
               {R"({"savedata": {"revision": 1}})", 2},
               {R"({"savedata": {"revision": 3}})", 0}};
  for (const auto& [first, gains] : cases) {
    SCOPED_TRACE(std::string(first) + ", " + std::to_string(gains));
    newRole();
    server.give(json(first));
    startOn(kFirst);
    if (gains > 0) gain(10, 1), saves().sendUserDataToServer({});
    if (gains > 1) gain(10, 1);
    runFrames(3);
    gainWithoutConnection(120, 3);
    server.give(json(R"({"savedata": {"revision": 1, "bag": {"spiritcount": 5000}}})"));  // the second phone's save
    startOn(kFirst);
    EXPECT_EQ(bag().getSpirit(), 5000);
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
