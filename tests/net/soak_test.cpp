/*
 * Sends random requests through the game's network code to a local server that spoils many of its
 * replies. Each round sends a few at once, sometimes with an upload of the saved game, and runs
 * frames until none is waiting. Then every request must have ended, and each upload reported as
 * successful must have brought the current value to the server. The random numbers are seeded anew
 * for each batch, from the seed that Soak supplies.
 */
#include "tests/soak.h"

#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/requests/feature.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/game_events.h"
#include "engine/files/files.h"
#include "tests/folder.h"
#include "tests/net/play.h"

namespace {

using server::Fault;
using server::Reply;

/// A manager that counts the letters in all replies.
class Reader final : public Feature<Reader> {
 public:
  static const std::vector<RequestType> kRequests;
  using RequestSender::sendRequest;
  // The size of a number is 0 in JsonCpp, so the spoiled "mails":7 adds nothing.
  void mailReceived(const Json::Value& reply) { letters += reply["mails"].size(); }
  size_t letters = 0;
};
const std::vector<RequestType> Reader::kRequests = {
    {QZ_ACTION_MAIL, "mail", 0, &Reader::mailReceived},
    {QZ_ACTION_HIRE, "hire", 0, &Reader::mailReceived},
    {QZ_ACTION_EVENT, "event", Reader::UserData | Reader::Saves, &Reader::mailReceived},
};

struct SoakTest : ServerTest {
  // Returns 0 to limit - 1. The limit must be above 0, as it is the divisor.
  int below(int limit) { return static_cast<int>(dice() % static_cast<unsigned>(limit)); }

  /// Returns a random fault for a reply, or none.
  Fault mishap() {
    // Encrypted with the key that OwnServer sets, so the cases that cut or change it damage a
    // reply that would otherwise be readable.
    const std::string good = *qzDesEncrypt("12345678", R"({"code":1000,"mails":[{"id":1}]})", DES_TEXT);
    std::string bytes = good;
    switch (below(10)) {
      case 0:
        // Gives 300 to 599, so no status of success.
        return {.status = 300 + below(300)};
      case 1:
        return {.connectionFault = Reply::ConnectionFault::cut};
      case 2:
        return {.connectionFault = Reply::ConnectionFault::nonsense};
      case 3:
        return {.hold = below(4) ? std::to_string(below(30)) : "forever"};
      case 4:
        // The length is at most size - 1: the text always loses at least one byte, and may be
        // empty.
        return {.body = good.substr(0, static_cast<size_t>(below(static_cast<int>(good.size()))))};
      case 5:
        bytes[static_cast<size_t>(below(static_cast<int>(bytes.size())))] = static_cast<char>(dice());
        return {.body = bytes};
      case 6:
        // The start of a gzip header before data that isn't compressed. The length 5 is needed
        // because the text contains zero bytes, where a plain C string would end.
        return {.body = std::string("\x1f\x8b\x08\0\0", 5) + good, .gzip = below(2) == 0};
      case 7:
        return {.reply = Json::Value(below(2) ? Json::arrayValue : Json::nullValue)};
      case 8:
        return {.reply = json(R"({"code":[],"errorMsg":{},"servicetime":"x","mails":7})")};
      default:
        return {.gzip = below(2) == 0};
    }
  }

  std::minstd_rand dice;
};

/// The player's progress. After each successful upload, the server must have the same value.
int coins = 0;
// Reading leaves `coins` alone, so loading a role with 0 coins doesn't set the counter back.
const RoleMember purse({.key = "coins",
                        .flag = SavedGame::SAVE_BAG,
                        .read = [](const Json::Value&) { return true; },
                        .write = [] { return Json::Value(coins); }});

TEST_F(SoakTest, WaitingIndicatorsEndAndSavedDataIsOnTheServer) {
  constexpr int kRequests = 200, kFramesOfAMinute = 60 * 30;

  const Folder folder;
  files().setWritablePath(folder.folder);
  const Ref<Object> waiting = box(0);
  int sent = 0, ended = 0, saved = 0;
  events().observe(waiting, QZ_EVENT_GO_ON, [&](Object*) { ++ended; });
  events().observe(waiting, "UPLOADED", [&](Object* error) {
    if (error) return;
    ++saved;
    // `coins` still has the uploaded value here, since a round raises it once and waits for the
    // replies before the next begins.
    EXPECT_EQ(server.receivedRequests("savedata").back()["savedata"]["coins"], coins) << "request " << sent;
  });
  Soak soak("exchanges", 1);
  // `enough` starts at 0, so the first pass asks goesOn() and then sets it to 200. The soak is
  // asked again only when that many more requests are sent, so a batch is never cut short.
  for (int enough = 0; sent < enough || soak.goesOn();) {
    if (sent >= enough) enough = sent + kRequests, dice.seed(soak.seed());
    for (const auto& row : Reader::kRequests) {  // sends several at once, each with its own fault
      if (below(3)) continue;
      server.injectFault(row.action.name, mishap());
      Reader::sharedManager()->sendRequest(row.tag);
      ++sent;
    }
    if (below(3) == 0) {
      if (!saves().getCurrentNumRid()) saves().analyzeAndApplyDataToGame(1001, json(R"({"savedata":{"coins":0}})"));
      server.injectFault("savedata", mishap());
      ++coins;
      saves().setSaveFlag(SavedGame::SAVE_BAG);
      saves().sendUserDataToServer("UPLOADED");
    }
    // 1800 frames of 1/30 s are a minute of game time, which has to be enough even for a reply
    // held forever.
    for (int frame = 0; frame <= kFramesOfAMinute && game().getRequestWaitingResponeCnt() > 0; ++frame) runFrames(1);
    ASSERT_EQ(game().getRequestWaitingResponeCnt(), 0) << "request " << sent;
    // Not an equality, because uploads aren't counted in `sent`.
    ASSERT_GE(ended, sent);
    ASSERT_EQ(saves().getUIWaitingEvent(), "");
  }
  EXPECT_GT(Reader::sharedManager()->letters, static_cast<size_t>(kRequests / 50)) << "good replies are read";
  EXPECT_GT(saved, kRequests / 50);
  // Purged while the folder and the counters captured by the observers still exist.
  Reader::purgeSharedManager();
  QZSaveLoadManager::purgeSharedManager();
}

}  // namespace
