#include "Classes/account/player.h"

#include <gtest/gtest.h>

#include "Classes/account/save_load_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/guide_data.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"

namespace {

struct PlayerTest : testing::Test {
  PlayerTest() {
    for (const auto& [id, required] : {std::pair{900018u, 0u}, {900029u, 900018u}, {900030u, 900029u}}) {
      const Ref<QZGuideSeqData> lesson = new QZGuideSeqData;
      lesson->id = id;
      lesson->required_seq_id = required;
      lesson->steps = {1};
      lesson->type = GUIDE_SEQUENCE_DATA;
      gameData().addNewData(lesson);
    }
    qzUpdateServerTimeStamp(kNoon);
  }
  ~PlayerTest() override {
    QZPlayer::purgePlayer();
    QZDataManager::purgeSharedManager();
    QZSaveLoadManager::purgeSharedManager();
    qzInitServerTimeStamp();
    endFrame();
  }

  static constexpr time_t kNoon = 1433160000, kHour = 3600;  // Monday, 1 June 2015, in UTC
  QZPlayer& player = ::player();
};

TEST_F(PlayerTest, LessonsRequireEarlierOnes) {
  EXPECT_TRUE(player.isGuideSequenceAvailable(900018));
  EXPECT_FALSE(player.isGuideSequenceAvailable(900029));
  EXPECT_FALSE(player.isGuideSequenceAvailable(1)) << "no such lesson";
  EXPECT_FALSE(player.isPetModuleOpen());
  player.setCurrentGuideSequenceID(900018);
  EXPECT_TRUE(player.isPetModuleOpen()) << "during the lesson";
  player.setCurrentGuideSequenceID(0);
  player.markGuideSequenceComplete(900018);
  EXPECT_TRUE(player.isPetModuleOpen());
  EXPECT_TRUE(player.isGuideSequenceAvailable(900029));
  player.skipGuideSequence(900029);
  EXPECT_TRUE(player.isGuideSequenceComplete(900030));
}

TEST_F(PlayerTest, DailyValuesAreResetOnANewDay) {
  EXPECT_TRUE(player.refreshQuicksandIfNecessary());
  player.setQuicksandDungeonState(700049, 2);
  EXPECT_FALSE(player.refreshQuicksandIfNecessary());
  EXPECT_EQ(player.getQuicksandDungeonState(700049), 2);
  int drops = 0;
  while (player.updateDropLimitNums(3)) ++drops;
  EXPECT_GT(drops, 0);
  qzUpdateServerTimeStamp(kNoon + 24 * kHour);
  EXPECT_TRUE(player.refreshQuicksandIfNecessary());
  EXPECT_EQ(player.getQuicksandDungeonState(700049), 0);
  EXPECT_TRUE(player.updateDropLimitNums(3));

  qzUpdateServerTimeStamp(kNoon + 365 * 24 * kHour);  // the server's clock is wrong for a moment
  EXPECT_TRUE(player.refreshQuicksandIfNecessary());
  qzUpdateServerTimeStamp(kNoon + 24 * kHour);
  EXPECT_TRUE(player.refreshQuicksandIfNecessary()) << "otherwise no new day would begin for a year";
}

TEST_F(PlayerTest, ProgressIsTheSameAfterSavingAndLoading) {
  player.markGuideSequenceComplete(900018);
  player.finishShowHelp(2);
  player.refreshChaosgateIfNecessary();
  player.setChaosgateDungeonState(700001, 1);
  player.setAutoPlaceGraceWhenEnhance(true);
  const Json::Value record = player.serializedJsonValue();
  QZPlayer::purgePlayer();
  QZPlayer& again = ::player();
  ASSERT_TRUE(again.deserializeFromJsonValue(*parseJson(jsonText(record))));
  EXPECT_TRUE(again.isGuideSequenceComplete(900018));
  EXPECT_TRUE(again.isHelpShown(2));
  EXPECT_EQ(again.getChaosgateDungeonState(700001), 1);
  EXPECT_TRUE(again.getAutoPlaceGraceWhenEnhance());
  EXPECT_TRUE(again.deserializeFromJsonValue(Json::objectValue)) << "a new role has no record";
  EXPECT_FALSE(again.isGuideSequenceComplete(900018));
  EXPECT_FALSE(again.deserializeFromJsonValue(*parseJson(R"({"guide":"all"})")));
}

}  // namespace
