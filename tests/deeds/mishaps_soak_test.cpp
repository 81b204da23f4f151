// Whatever the player does, and whatever goes wrong meanwhile: he has paid and got it, once, or neither.
#include "Classes/app/requests/feature.h"
#include "tests/deeds/traveller.h"
#include "tests/soak.h"

namespace {

using server::Twist;

constexpr int kHeld = 9;  // seconds

const struct Mishap {
  const char* what;
  Twist twist;  // of all that he asks while he does it
  void (*meanwhile)(Traveller& he) = [](Traveller&) {};
  int frames = 5;  // until then
} kMishaps[] = {
    {"the answer gets lost", {.manners = server::Reply::Manners::cut}},
    {"the request gets lost", {.reply = json("{}"), .status = 500}},
    {"it is refused", {.reply = json(R"({"code":1001,"errorMsg":"不行"})")}},
    {"the server is busy", {.reply = json(R"({"code":1002,"errorMsg":"服务器繁忙"})")}},
    {"the answer is empty", {.spoil = [](Json::Value& reply) { reply = json(R"({"code":1000})"); }}},
    {"the answer is damaged", {.body = "?"}},
    {"the answer is late", {.hold = std::to_string(kHeld)}, [](Traveller& he) { he.stage.play(kHeld + 1); }},
    {"the answer comes after he has asked again",
     {.hold = std::to_string(kHeld)},
     [](Traveller& he) {
       he.server.behave();
       he.enterTown();
       he.stage.play(kHeld + 1);
     }},
    {"he saves meanwhile",
     {.hold = "1"},
     [](Traveller& he) {
       saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
       saves().sendUserDataToServer({});
       he.stage.play(2);
     }},
    {"he looks at something else",
     {.hold = "1"},
     [](Traveller& he) {
       game().pause();
       game().resume();
       he.stage.play(2);
     }},
    {"the system ends the game",
     {.hold = "forever"},
     [](Traveller& he) {
       game().pause();
       he.goOnWith(he.phone);
     }},
    {"the phone dies", {.hold = "forever"}, [](Traveller& he) { he.goOnWith(he.phone); }},
    {"the phone dies at once", {}, [](Traveller& he) { he.goOnWith(he.phone); }, 0},
    {"the phone dies in the next frame", {}, [](Traveller& he) { he.goOnWith(he.phone); }, 1},
    {"the phone dies when it has just been done", {}, [](Traveller& he) { he.goOnWith(he.phone); }},
    {"he goes on with another phone",
     {.hold = "forever"},
     [](Traveller& he) {
       he.server.behave();
       he.goOnWith("second phone");
       he.enterTown();
       he.goOnWith("first phone");
     }},
};

struct DeedsSoakTest : Traveller {
  DeedsSoakTest() {
    constexpr double kPatience = 60;  // a busy machine is no mishap
    httpClient().followFrames(kPatience);
  }
  void tryWith(const Mishap& mishap, const PlayersDeed& deed, const Lines& once) {
    SCOPED_TRACE(mishap.what);
    prepare(deed);
    const Lines before = all();
    server.twist("", mishap.twist);
    act(deed, mishap.frames);
    mishap.meanwhile(*this);
    server.behave();
    expectOnceOrNeither(deed, before, once);
  }

  /// The answer agrees, and says no more: then that was all, or he is still owed it.
  void tryWithEmptyAnswer(const PlayersDeed& deed, const Lines& once) {
    prepare(deed);
    server.twist("", {.spoil = [](Json::Value& reply) { reply = json(R"({"code":1000})"); }});
    const Json::Value last = openDeeds().write()["last"];
    act(deed);
    server.behave();
    const bool isAsked = openDeeds().write()["last"] != last;  // else it has only looked at what there is
    if (isAsked && openDeeds().empty()) expect(once, "an empty answer has ended it");
  }

  /// The rows that cost him something or give him something, and that he has asked for lately.
  std::set<const Ask*> asked() const {
    std::set<const Ask*> rows;
    for (const Json::Value& request : server.heard()) {
      for (const Json::Value& open : request["savedata"]["deeds"]["open"])
        rows.insert(Asker::findRow(open["tag"].asString(), open["action"].asInt()).row);
      if (request.isMember("deed")) addChatsRow(request["action"], rows);
    }
    return rows;
  }
  /// That server hears of no other deeds.
  static void addChatsRow(const Json::Value& action, std::set<const Ask*>& rows) {
    for (const auto& [all, asker] : Asker::tables())
      for (const Ask& row : *all)
        if (row.isDeed() && row.action.server == ACTION::chatServer && action == row.action.name) rows.insert(&row);
  }
};

/// In `./test soak` each deed with each mishap, or that one alone: SOAK_DEED="a skill". Else one mishap for each deed
/// of which the server must hear.
TEST_F(DeedsSoakTest, PaidAndGivenOnceOrNeither) {
  std::set<const Ask*> tried;
  size_t next = 0;
  const char* only = std::getenv("SOAK_DEED");
  for (const PlayersDeed& deed : Deeds::all()) {
    if (only && deed.what != std::string_view(only)) continue;
    SCOPED_TRACE(deed.what);
    prepare(deed);
    const Lines before = all();
    EXPECT_EQ(act(deed), "");
    const Lines once = all();
    EXPECT_TRUE(once != before);
    const size_t known = tried.size();
    tried.merge(asked());
    if (tried.size() > known) tryWithEmptyAnswer(deed, once);
    if (Soak::isWanted())
      for (const Mishap& mishap : kMishaps) tryWith(mishap, deed, once);
    else if (tried.size() > known)
      tryWith(kMishaps[next++ % std::size(kMishaps)], deed, once);
  }
  for (const auto& [rows, asker] : Asker::tables())
    for (const Ask& row : *rows)
      EXPECT_TRUE(only || !row.isDeed() || tried.contains(&row)) << "no deed in tests/deeds/ asks for " << row.tag;
}

}  // namespace
