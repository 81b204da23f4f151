/*
 * Plays the office of a guild against the test's server: a request goes through guildOffice(),
 * some frames pass so that the reply can arrive, and the outcome is then read from the guild. What
 * a request returns tells whether the game accepted it, not whether the server did, so both are
 * checked. Late and damaged replies come from faults, which are injected by the name of the action
 * before the request is made.
 */
#include "Classes/features/guild/office.h"

#include "Classes/boards/guild/guild_board.h"
#include "tests/guild/guild.h"

namespace {

struct GuildOfficeTest : GuildAtPlay {
  using GuildAtPlay::GuildAtPlay;
  // Returns 0 if the guild has no member with this id, so a 0 in the tests means that the member
  // is gone.
  static int positionOf(int rid) {
    const QZGuildMember* member = guilds().getGuild()->getMemberByRID(rid);
    return member ? member->getPosition() + 0 : 0;
  }
  /// Accepts the first applicant, and returns their id.
  static int letOneIn() {
    guildOffice().requestApplyList(), runFrames(3);
    const int rid = guilds().getGuild()->getApplyingList().at(0)->getRid();
    guildOffice().allowApply(rid), runFrames(3);
    return rid;
  }
  /// Removes the player from the guild on the server. The game doesn't know it yet.
  void beThrownOut() { server.give(json(R"({"gid": 0})")); }
};

TEST_F(GuildOfficeTest, PromotionsAndRemovalsShowAtOnce) {
  const int rid = letOneIn();
  EXPECT_EQ(positionOf(rid), QZGuildMember::MEMBER);
  // Each round raises the member by one rank. The three rounds end at VICE_PRESIDENT, and the next
  // promotion is refused.
  for (const int position : {QZGuildMember::BUILDER, QZGuildMember::ELDER, QZGuildMember::VICE_PRESIDENT}) {
    EXPECT_TRUE(guildOffice().promote(rid));
    runFrames(3);
    EXPECT_EQ(positionOf(rid), position);
  }
  EXPECT_FALSE(guildOffice().promote(rid)) << "there is one president";
  EXPECT_TRUE(guildOffice().demote(rid));
  runFrames(3);
  EXPECT_EQ(positionOf(rid), QZGuildMember::ELDER);
  EXPECT_TRUE(guildOffice().kickout(rid));
  runFrames(3);
  EXPECT_EQ(positionOf(rid), 0);
  EXPECT_EQ(guilds().getGuild()->getMemberAmount(), 1);
}

TEST_F(GuildOfficeTest, OrdinaryMembersHaveNoPermissions) {
  const int rid = letOneIn();
  // The member must be let in before this, because allowApply() refuses a player in position 3.
  found(R"({"position": 3})");
  const auto before = server.receivedRequests().size();
  EXPECT_FALSE(guildOffice().kickout(rid));
  EXPECT_FALSE(guildOffice().promote(rid));
  EXPECT_FALSE(guildOffice().requestApplyList());
  EXPECT_FALSE(guildOffice().allowApply(rid));
  EXPECT_FALSE(guildOffice().requestToModifyApplySetting({}));
  EXPECT_FALSE(guildOffice().requireToModifyExternalAnnouncement("来"));
  EXPECT_FALSE(guildOffice().requireToModifyInternalAnnouncement("来"));
  EXPECT_FALSE(guildOffice().changeGuliddName("白云"));
  runFrames(3);
  // An equal count proves that the refusals come from the game itself, without a request.
  EXPECT_EQ(server.receivedRequests().size(), before);

  // The reply to ginfo is held back, so it comes when the player has already quit.
  server.injectFault("ginfo", {.hold = "1", .times = 1});
  guilds().requestGuildInfo(), guildOffice().quitGuild();
  stage.play(3);
  EXPECT_FALSE(guilds().getGuild()) << "a late reply must not restore the guild";
}

TEST_F(GuildOfficeTest, NextRefusalTellsARemovedMember) {
  const int rid = letOneIn();
  const Ref<Node> board = QZGuildBoardLayer::create();
  FakeStage::running()->addChild(board);
  runFrames(10);
  beThrownOut();
  EXPECT_TRUE(guildOffice().kickout(rid)) << "the game doesn't know yet";
  runFrames(10);
  EXPECT_FALSE(guilds().getGuild());
  EXPECT_FALSE(guildOffice().kickout(rid));
  EXPECT_FALSE(guildOffice().changeGuliddName("白云")) << "the window for the new name may still be open";
  EXPECT_FALSE(guilds().isAllowed(guild_rights::RENAME));
  EXPECT_TRUE(board->isRunning()) << "the board then lists other guilds";
}

TEST_F(GuildOfficeTest, DamagedRepliesKeepTheGuild) {
  const int rid = letOneIn();
  // These fields have the wrong types: an object as msg, a number and an empty entry in the list,
  // a text as rid. Reading them must not cost the player the guild.
  const char* noise = R"({"code": 1000, "msg": {}, "list": [7, {}, {"rid": "?"}], "members": {"a": []}, "external": [],
      "internal": {}, "timeline": [[], 3, {"msg": []}], "price": -1})";
  for (const char* action :
       {"gapplylist", "gexamine", "gapplysetting", "gpromotion", "gexternal", "ginternal", "gtimeline", "gkickout"})
    server.injectFault(action, {.reply = json(noise)});
  GuildOffice& office = guildOffice();
  // kickout() is last, because the requests before it still refer to the member rid.
  const std::function<bool()> requests[] = {
      [&] { return office.requestApplyList(); },
      [&] { return office.allowApply(rid); },
      [&] { return office.requestToModifyApplySetting({}); },
      [&] { return office.requireToModifyExternalAnnouncement("来"); },
      [&] { return office.requireToModifyInternalAnnouncement("来"); },
      [&] { return office.requireGuildTimeline(); },
      [&] { return office.promote(rid); },
      [&] { return office.kickout(rid); },
  };
  for (const auto& request : requests) {
    EXPECT_TRUE(request());
    runFrames(3);
    EXPECT_TRUE(guilds().getGuild());
  }
}

}  // namespace
