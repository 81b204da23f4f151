/*
 * Exercises the chat from sending and polling to the preview strip and the items shown in
 * messages. Starting a schedule makes the global chat manager poll the server until that schedule
 * is stopped; the tests run frames to let requests and replies happen, then read the channels.
 * Some tests replace replies to get exact dates, faults or senders, and the last ones build
 * messages directly from JSON without the server. Logs and previews are separate schedules with
 * requests of their own.
 */
#include "Classes/account/player.h"
#include "Classes/features/chat/chat_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/artifact/artifact_item.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/server_time.h"
#include "Classes/pets/pet_item.h"
#include "Classes/pets/pet_manager.h"
#include "tests/account/role_at_play.h"

namespace {

// Six seconds at 30 frames a second, enough for another poll to be sent.
constexpr int kBetweenPolls = 6 * 30;  // frames

struct ChatTest : RoleAtPlay {
  void open() { chats().startRecieveChatlogsSchedule(QZChatManager::LOGS), runFrames(3); }
  bool say(CHAT_CHANNEL_TYPE channel, const std::string& words) {
    const bool sent = chats().sendChatMsg(channel, words);
    runFrames(3);
    return sent;
  }
  // Joins a channel into "name:message|" for each entry. The name is that of the person talked to,
  // which in a private talk is the other one for both directions.
  static std::string read(CHAT_CHANNEL_TYPE channel) {
    std::string all;
    for (const auto& message : chats().getSubChatLogsByType(channel))
      all += message->getPersonChatTo().getName() + ":" + message->getMessage() + "|";
    return all;
  }
};

TEST_F(ChatTest, ShowsOwnMessagesAndAnswers) {
  open(), open();
  const std::string before = read(CHAT_CHANNEL_WORLD);
  chats().startRecieveChatlogsSchedule(QZChatManager::LOGS);  // the reply arrives after the message below was sent
  EXPECT_TRUE(say(CHAT_CHANNEL_WORLD, "<style=\"size:99\">在吗</style>"));
  // The message shows up at once and exactly once, and the late reply, which doesn't contain it,
  // must not remove it. Its markup is kept as typed.
  EXPECT_EQ(read(CHAT_CHANNEL_WORLD), before + "青云:<style=\"size:99\">在吗</style>|");
  EXPECT_TRUE(chats().getChangedBySendMessage());
  runFrames(kBetweenPolls);
  // The poll brings the server's copy of the own message along with an answer. Three entries in
  // all mean that the copy wasn't added a second time.
  EXPECT_EQ(chats().getSubChatLogsByType(CHAT_CHANNEL_WORLD).size(), 3u);
  EXPECT_FALSE(chats().getChangedBySendMessage());

  EXPECT_FALSE(say(CHAT_CHANNEL_PRIVATE, "你好")) << "without a receiver";
  chats().setChatTarget(Person::create(900010, "小满"));
  EXPECT_TRUE(say(CHAT_CHANNEL_PRIVATE, "你好"));
  runFrames(kBetweenPolls);
  const auto talk = chats().getSubChatLogsByType(CHAT_CHANNEL_PRIVATE);
  ASSERT_EQ(talk.size(), 2u);
  EXPECT_EQ(read(CHAT_CHANNEL_PRIVATE).find("小满:你好|小满:"), 0u) << "both name the other one";
  EXPECT_TRUE(talk[0]->isMine());
  EXPECT_FALSE(talk[1]->isMine());
}

TEST_F(ChatTest, KeepsPollingAfterAnyFault) {
  // The five ways to fail: no answer at all, an answer that isn't JSON, an error status, a refusal
  // by the server, and a successful reply whose fields have the wrong types. Each happens once, so
  // the request after it gets a proper answer.
  const server::Fault silence{.hold = "forever", .times = 1}, noise{.body = "<html>502</html>", .times = 1},
      broken{.status = 500, .times = 1}, refusal{.reply = json(R"({"code": 1002, "errorMsg": "?"})"), .times = 1},
      nonsense{.reply = json(R"({"code": 1000, "worldmsgs": [7, [], {"cc": 99}, {"cc": 1, "goodsdata": "????",
          "gname": {}, "dateline": []}], "sysmsgs": "", "message": 3, "topmsg": [[]], "unread": {}})"),
               .times = 1};
  // A little over a minute, so that the request without an answer can time out before polling has
  // to go on.
  constexpr int kAMinute = 61 * 30;
  for (const char* action : {"chatreceive", "chatpreview"}) {
    // Comparing two plain character pointers would compare addresses, hence the string_view.
    const auto watch = action == std::string_view("chatreceive") ? QZChatManager::LOGS : QZChatManager::PREVIEW;
    for (const server::Fault* fault : {&silence, &noise, &broken, &refusal, &nonsense}) {
      const auto before = server.receivedRequests(action).size();
      server.injectFault(action, *fault);
      chats().startRecieveChatlogsSchedule(watch);
      runFrames(kAMinute + kBetweenPolls);
      // At least two more requests: the one that met the fault and one that followed it.
      EXPECT_GE(server.receivedRequests(action).size(), before + 2) << action;
      chats().stopRecieveChatlogsSchedule(watch);
      runFrames(kBetweenPolls);
    }
  }
  EXPECT_FALSE(game().isGoingToBeKickedOut());
  const auto asked = server.receivedRequests().size();
  runFrames(kBetweenPolls);
  EXPECT_EQ(server.receivedRequests().size(), asked) << "the chat is closed";
}

TEST_F(ChatTest, PreviewShowsUnreadMessages) {
  server.injectFault("bulletin", {.reply = json(R"({"code": 1000, "message": "今晚维护"})")});
  // Keeps one kind of polling running for twelve seconds and stops it again, like a player who
  // opens a view and leaves it.
  const auto look = [](QZChatManager::Watch watch) {
    chats().startRecieveChatlogsSchedule(watch);
    runFrames(2 * kBetweenPolls);
    chats().stopRecieveChatlogsSchedule(watch);
  };
  look(QZChatManager::PREVIEW);
  EXPECT_FALSE(chats().getHasAnyMsgUnread());
  EXPECT_EQ(chats().getChatTopPreview()->getChannelType(), CHAT_CHANNEL_TOP);
  chats().setChatTarget(Person::create(900010, "小满"));
  say(CHAT_CHANNEL_PRIVATE, "你好");
  look(QZChatManager::PREVIEW);
  // The answer came while only the preview was polled, so it counts as unread. Polling the logs,
  // as the open chat does, is what marks it as read below.
  EXPECT_TRUE(chats().getHasAnyMsgUnread());
  EXPECT_FALSE(chats().getChatPreview()->isMine());
  look(QZChatManager::LOGS), look(QZChatManager::PREVIEW);
  EXPECT_FALSE(chats().getHasAnyMsgUnread());
  EXPECT_EQ(server.receivedRequests("bulletin").size(), 1u) << "at most one in 24 minutes";

  // At this level the preview sends nothing at all, which is why requests of all kinds are
  // counted.
  chats().setChatRequestControlLevel(1);
  const auto asked = server.receivedRequests().size();
  look(QZChatManager::PREVIEW);
  EXPECT_EQ(server.receivedRequests().size(), asked);
}

TEST_F(ChatTest, ReceivesMessagesAfterOneFromTheFuture) {
  server.injectFault("chatreceive",
                     {.reply = json(R"({"code": 1000, "worldmsgs": [{"cc": 1, "frid": 5, "fusername": "多",
      "message": "明天见", "dateline": 99999999999}]})"),
                      .times = 1});
  open();
  EXPECT_EQ(read(CHAT_CHANNEL_WORLD), "多:明天见|");
  runFrames(kBetweenPolls);
  // The next poll asks for messages after the last known time. If it used the date from the
  // future, ordinary messages would all seem older and never arrive.
  EXPECT_LE(server.receivedRequests("chatreceive").back()["lasttimestamp"].asInt64(), qzGetServerNow());
}

TEST_F(ChatTest, KeepsTheLatestFiftyMessages) {
  std::string all;
  // Sixty messages dated 60 down to 1, so the reply lists the newest first and the log has to sort
  // them.
  for (int i = 60; i > 0; --i)
    all += R"({"cc": 1, "frid": 5, "fusername": "多", "message": ")" + std::to_string(i) + R"(", "dateline": )" +
           std::to_string(i) + "},";
  // Replaces the comma after the last entry with the bracket that closes the array.
  all.back() = ']';
  server.injectFault("chatreceive",
                     {.reply = json((R"({"code": 1000, "topmsgs": [{"cc": 5, "dateline": 70, "message": "!"}],
                                                  "worldmsgs": [)" +
                                     all + R"(, "sysmsgs": [{"cc": 4, "dateline": 30, "message": "!"}]})")
                                        .c_str())});
  open();
  const auto log = chats().getSubChatLogsByType(CHAT_CHANNEL_INTEGRATED);
  ASSERT_EQ(log.size(), 50u);
  // With the system message there are 61 entries, as the pinned one isn't among them. Dropping the
  // 11 oldest leaves "12" in front. The messages 12 to 30 take places 0 to 18, and the system
  // message, also dated 30, follows at 19.
  EXPECT_EQ(log.front()->getMessage(), "12");
  EXPECT_EQ(log[19]->getChannelType(), CHAT_CHANNEL_SYSTEM) << "by time, whichever channel it is";
  EXPECT_EQ(log.back()->getMessage(), "60");
  chats().addLatestMessageToPreviewArray();
  EXPECT_EQ(chats().getChatPreview(), log.back().get()) << "the strip has a line of its own for what is pinned";
}

TEST_F(ChatTest, ClearsTheGuildChatInAnotherGuild) {
  server.injectFault("chatreceive",
                     {.reply = json(R"({"code": 1000, "guildmsgs": [{"cc": 3, "frid": 5, "fusername": "多",
      "message": "在吗", "dateline": 5}]})"),
                      .times = 1});
  const auto join = [](const char* guild) { guilds().readOwnGuild(json(guild)); };
  join(R"({"ginfo": {"gid": 5, "gname": "青云盟"}})");
  open();
  // The guild's data is read again while the player is still a member, which must not empty the
  // channel; only another gid does.
  join(R"({"ginfo": {"gid": 5, "gname": "青云盟"}})");
  EXPECT_EQ(read(CHAT_CHANNEL_GUILD), "多:在吗|");
  join(R"({"ginfo": {"gid": 6, "gname": "白云盟"}})");
  EXPECT_EQ(read(CHAT_CHANNEL_GUILD), "");
}

TEST_F(ChatTest, ShowsACopyOfAnItem) {
  constexpr int kSword = 511201;
  open();
  ASSERT_TRUE(bag().addItemToBag(kSword, 1));
  QZItem* sword = bag().anyItemByDataID(kSword);
  // Equipped, the sword is no longer in the state InBag. The shown copy is expected to be, which
  // tells the two apart.
  bag().equipItem(sword, true);
  const auto points = player().getPoints();
  // Server and game each keep a count of points, so both are set before the price of 20 is taken.
  server.give(json(R"({"point": 500})")), player().setPoints(500);
  ASSERT_TRUE(chats().showItem(sword));
  runFrames(3);
  EXPECT_EQ(player().getPoints(), 480) << points;
  const auto log = chats().getSubChatLogsByType(CHAT_CHANNEL_WORLD);
  const QZItem* shown = log.back()->getItemShowed();
  ASSERT_TRUE(shown);
  EXPECT_NE(shown, sword);
  EXPECT_EQ(shown->getIdentify(), kSword);
  EXPECT_EQ(shown->getState(), QZItem::InBag);

  chats().showItem(QZPetItem::create(pets().getPets().front()));
  runFrames(3);
  chats().showItem(QZArtifactItem::create(&player().getHero()->getRoleInfoDesc().getArtifact()));
  runFrames(3);
  // The pet and the artifact have prices of their own, together 50 points on top of the sword's
  // 20.
  EXPECT_EQ(player().getPoints(), 480 - 30 - 20);
  const auto all = chats().getSubChatLogsByType(CHAT_CHANNEL_WORLD);
  EXPECT_TRUE(dynamic_cast<QZPetItem*>(all[all.size() - 2]->getItemShowed()));
  EXPECT_TRUE(dynamic_cast<QZArtifactItem*>(all.back()->getItemShowed()));

  // Lowers only the game's count, so both refusals come from the game before anything is sent.
  player().setPoints(5);
  EXPECT_FALSE(chats().showItem(sword));
  EXPECT_FALSE(say(CHAT_CHANNEL_TOP, "收剑"));
}

TEST_F(ChatTest, TransmitsEachKindOfItem) {
  for (const DATA_TYPE type : {ITEM_DATA, EQUIP_DATA, PET_EQUIP_DATA, FORGE_DATA, STONE_DATA, AURA_BALL_DATA}) {
    const auto& records = gameData().queryDataListByType(type);
    ASSERT_FALSE(records.empty()) << type;
    const QZItem* item = createItemByData(records.back());
    ASSERT_TRUE(item) << type;
    Json::Value message = json(R"({"cc": 1, "frid": 5, "fusername": "路人"})");
    // Takes the way of a real message: the item becomes JSON, then base64, and the message has to
    // rebuild an item with the same name and grade from it.
    message["goodsdata"] = base64_encode(jsonText(item->serializedJsonValueWithPrayAttributes()));
    const QZItem* shown = QZChatMsg::create(message)->getItemShowed();
    ASSERT_TRUE(shown) << item->getName();
    EXPECT_EQ(shown->getName(), item->getName());
    EXPECT_EQ(shown->getGrade(), item->getGrade());
  }
}

/// Other players may send too much data, or data that is no item. Then the message only shows its text.
TEST_F(ChatTest, IgnoresDamagedItemsInMessages) {
  // Five thousand open brackets would nest a parser just as deeply, and the other text has a value
  // of 9000 characters.
  const std::string deep(5000, '['), large = R"({"A2": 511201, "A4": ")" + std::string(9000, 'a') + "\"}";
  for (const std::string& data : {deep, large, std::string("[]"), std::string(R"({"A2": {}})"), std::string("{}"),
                                  std::string(R"({"A2": 999999999})"), std::string()}) {
    Json::Value message = json(R"({"cc": 1, "frid": 5, "fusername": "路人", "message": "看\n看"})");
    message["goodsdata"] = base64_encode(data);
    const QZChatMsg* read = QZChatMsg::create(message);
    ASSERT_TRUE(read);
    EXPECT_FALSE(read->getItemShowed()) << data.substr(0, 20);
    // A line break in the text becomes a space, so a message stays on one line.
    EXPECT_EQ(read->getMessage(), "看 看");
  }
}

}  // namespace
