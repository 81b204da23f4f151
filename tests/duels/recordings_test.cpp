// Replays of recorded fights on the stage.
#include <gtest/gtest.h>

#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/lib/json.h"
#include "host/find.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"
#include "tests/soak.h"

namespace {

// Plays recorded guild fights through the map, as a player would, and compares what is shown with
// the server's list or with a second showing. A test first fetches a battle, whose list of videos
// is filled by a request, and then asks for one of them by its recording ID. Watching collects the
// fighters' state in each frame until a winner's name appears, then waits for the return to the
// map, so several replays can follow each other in one test.
struct RecordingsTest : testing::Test {
  /// Returns the battle with its list of fights, as sent by the server.
  Ref<QZGuildSnatchRecordInfo> battle(int id) {
    Json::Value json;
    json["battleid"] = id;
    // Both sides are present but empty; the list of fights comes with the reply to the request
    // below.
    for (int side = 0; side < 2; ++side) json["players"].append(Json::objectValue);
    const Ref<QZGuildSnatchRecordInfo> battle = QZGuildSnatchRecordInfo::create(json);
    guildMap().requestGuildSnatchVideoList(battle);
    run.wait(1);
    return battle;
  }

  /// The displayed winner, and the positions and HP of both heroes in each frame.
  struct Seen {
    // The frames are the raw bytes of the floats, so two showings are equal only if each value is
    // the same to the last bit.
    std::string winner, frames;
  };
  // The video is taken by value, because the battle's own list may be replaced while the replay
  // runs.
  Seen watch(QZGuildSnatchRecordInfo& battle, QZGuildSnatchRecordVideoInfo video) {
    constexpr float kLongest = 90;
    Seen seen;
    EXPECT_TRUE(guildMap().requestGuildPlaySnatchRecordingInfo(&battle, video.recordingID));
    for (float waited = 0; seen.winner.empty() && waited < kLongest; waited += LevelRun::kFrame) {
      run.wait();
      // Frames before the stage is reached are not recorded, as loading may take a different
      // number of them each time.
      if (game().getState() != GameStates::STATE_GUILD_SNATCH_WAR) continue;
      // The fixed order of pools keeps the bytes comparable: 12 for each fighter, so 24 in a frame
      // with two.
      for (const auto pool : {POOL_PLAYER_SIDE_STATIC, POOL_ENEMIES})
        for (const auto& one : run.getScene().getCurElementPoolCluster().getStagedPoolByType(pool)) {
          const auto& fighter = static_cast<const QZGameObj&>(*one);
          for (const float value : {fighter.getPosition().x, fighter.getPosition().y, fighter.getHP()})
            seen.frames.append(reinterpret_cast<const char*>(&value), sizeof value);
        }
      // The winner is read from the text on the screen, not from the recording. If none appears in
      // time, the name stays empty and the caller's comparison fails.
      for (const auto& player : video.players)
        if (!host::findText(player->getPerson().getName() + "获胜！").empty())
          seen.winner = player->getPerson().getName();
    }
    constexpr float kHome = 9;
    run.wait(kHome);
    EXPECT_EQ(game().getState(), GameStates::STATE_GUILD_SNATCH_MAP);
    return seen;
  }

  const Folder folder;
  LevelRun run{700001, folder.folder};
};

/// Fights of other guilds, and of one with a very weak president.
TEST_F(RecordingsTest, ReplaysEndAsTheListSays) {
  constexpr int kLastWeeks = 1, kOwn = 4;
  run.getServer().give(*parseJson(R"({"guild": {"gname": "青云盟", "joined": [900003, 900011]},
                                           "savedata": {"role": {"rolelv": 30}}})"));
  // The guild must be known to the game before it asks to join, and is requested again after the
  // server's data changes below.
  guilds().requestGuildInfo(), run.wait(1);
  const Ref<QZGuildFairyIslandInfo> island = QZGuildFairyIslandInfo::create(*parseJson(R"({"islandid": 1})"));
  ASSERT_TRUE(guildMap().requestToJoinGuildSnatchWar(island));
  run.wait(1);
  run.getServer().give(*parseJson(R"({"guild": {"battles": 0}})"));
  guilds().requestGuildInfo(), run.wait(1);
  int watched = 0;
  for (const int id : {kLastWeeks, kOwn}) {
    const Ref<QZGuildSnatchRecordInfo> fought = battle(id);
    for (const auto& video : std::vector(fought->videos)) {  // the map requests them again
      if (!video.hasVideos()) continue;
      SCOPED_TRACE(video.recordingID);
      // The first player in the list is the one on the left.
      const bool leftWins = video.isWinner(video.players[0]->getRid());
      EXPECT_EQ(watch(*fought, video).winner, video.players[leftWins ? 0 : 1]->getPerson().getName());
      ++watched;
    }
  }
  // Without this count, empty lists would pass, since the loops would compare nothing.
  EXPECT_EQ(watched, 8);
}

/// The left hero holds the island and has fought before.
TEST_F(RecordingsTest, HeroesBeginWithTheirHPAtThatTime) {
  const Ref<QZGuildSnatchRecordInfo> fought = battle(1);
  ASSERT_GE(fought->videos.size(), 3u);
  guildMap().requestGuildPlaySnatchRecordingInfo(fought, fought->videos[2].recordingID);
  const auto fighters = [](GAME_ELEMENT_POOL_TYPE pool) {
    return QZGameSceneProtocol::running()->getCurElementPoolCluster().getStagedPoolByType(pool);
  };
  // The state is checked first, so the pools are not asked for before the stage is there.
  const auto hasBegun = [&] {
    return game().getState() == GameStates::STATE_GUILD_SNATCH_WAR && !fighters(POOL_ENEMIES).empty();
  };
  for (int frames = 0; !hasBegun() && frames < 600; ++frames) run.wait();
  ASSERT_TRUE(hasBegun());
  const auto fighter = [&](GAME_ELEMENT_POOL_TYPE pool) -> const QZGameObj& {
    return static_cast<const QZGameObj&>(*fighters(pool).at(0));
  };
  const QZGameObj &left = fighter(POOL_PLAYER_SIDE_STATIC), &right = fighter(POOL_ENEMIES);
  // Accepts 50 to 80 percent of the full HP for the left hero, while the right one must begin
  // unhurt.
  EXPECT_NEAR(left.getHP() / left.getSumHPBase(), .65f, .15f);
  EXPECT_EQ(right.getHP(), right.getSumHPBase());
  // The second argument is the one who is hit: 10 damage to the left hero becomes 12, to the right
  // hero it stays 10.
  EXPECT_FLOAT_EQ(run.getScene().calcLevelExtraDamage(&right, &left, 10), 2);
  EXPECT_EQ(run.getScene().calcLevelExtraDamage(&left, &right, 10), 0);
}

/// A damaged recording is either shown, or the player is told why not.
TEST_F(RecordingsTest, DamagedRecordingsDoNoHarm) {
  constexpr float kAWhile = 10;
  const Ref<QZGuildSnatchRecordInfo> fought = battle(1);
  for (Soak soak("odd_recording", 6); soak.goesOn();) {
    // Seeded from the round, so the same seed spoils the reply in the same way again.
    std::minstd_rand dice(soak.seed());
    run.getServer().injectFault("giplayrecording", {.spoil = [&](Json::Value& reply) {
                                  // One to three faults, each applied to the result of the one
                                  // before: a roll of 5 leaves 2, which gives 3.
                                  for (unsigned faults = 1 + dice() % 3; faults > 0; --faults)
                                    reply = damaged(reply, dice);
                                  // Written after the faults, so that none of them can change the
                                  // code. A reply that is no longer an object stays as it is.
                                  if (reply.isObject()) reply["code"] = 1000;
                                }});
    // The result is ignored, since both showing and refusing are allowed. What counts is that the
    // map can be reached afterwards.
    guildMap().requestGuildPlaySnatchRecordingInfo(fought, fought->videos.at(0).recordingID);
    run.wait(kAWhile);
    game().setState(GameStates::STATE_TO_GUILD_SNATCH_MAP);
    run.wait(3);
    EXPECT_EQ(game().getState(), GameStates::STATE_GUILD_SNATCH_MAP);
    if (std::getenv("SOAK_SEED")) break;
  }
}

/// Random numbers used by the display must not affect the fight.
TEST_F(RecordingsTest, ReplayIsTheSameInAnyWindow) {
  const Ref<QZGuildSnatchRecordInfo> fought = battle(1);
  ASSERT_FALSE(fought->videos.empty());
  const Seen narrow = watch(*fought, fought->videos[0]);
  // Moves the common random numbers to another place, so a fight that drew from them would differ
  // in the second showing.
  srand48(7);
  director().setDesignSize({720, 320}, Director::Keep::height);
  const Seen wide = watch(*fought, fought->videos[0]);
  // The director is shared, so later tests need the usual size back.
  director().setDesignSize({480, 320}, Director::Keep::height);
  // Two empty showings would be equal as well.
  EXPECT_FALSE(narrow.frames.empty());
  // Compared inside the macro's condition, so a failure does not print the binary frames.
  EXPECT_TRUE(narrow.frames == wide.frames);
}

}  // namespace
