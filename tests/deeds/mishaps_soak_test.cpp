// Whatever the player does, and whatever goes wrong meanwhile: he has paid and got it, once, or neither.
#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/app/requests/feature.h"
#include "Classes/app/requests/owed.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/item_ids.h"
#include "engine/platform/shell.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"
#include "tests/deeds/deed.h"
#include "tests/soak.h"

namespace {

using server::Twist;

/// A player who may go on with another phone, since his account is of the channel's platform.
struct Traveller : RoleAtPlay, Shell {
  Traveller() {
    setWallClock([] { return 1433120400.; });  // so that chance, too, is the same each time
    Shell::use(this);
    goOnWith("first phone");
  }
  ~Traveller() override {
    Shell::use(nullptr);
    setWallClock(nullptr);
  }
  std::optional<ShellValue> call(const ShellMethod& method, const ShellValues&) override {
    if (method.name == "getCorpUDID") return phone;
    if (method.name == "getSDKUserID") return "traveller";
    return ShellValue();
  }

  /// The phone in his hand dies: nothing is written any more, and nobody hears the answers.
  void goOnWith(const std::string& other) {
    httpClient().close();
    QZSaveLoadManager::purgeSharedManager();
    stage.game().setStateForcely(QZGlobalManager::STATE_LOGIN);
    phone = other;
    files().setWritablePath(folder.folder + phone + "/");
    leave();
    login().signInWithPlatform();
    events().post("QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL");
    runFrames(9);
  }
  void enterTown() {
    openDeeds().fetch();
    runFrames(9);
  }

  /// A new hero who has all that it takes.
  void prepare(const PlayersDeed& deed) {
    login().createNewRole(1, "青云");
    runFrames(5);
    constexpr int kPoints = 50'000;
    server.give(json(R"({"point": 50000})"));
    player().setPoints(kPoints);
    player().getHero()->setLevel(60);
    bag().setSpirit(3'000'000), bag().setAura(100'000), bag().addExploits(100'000);
    srand48(1);
    for (const auto& [id, amount] : deed.takes) bag().addItemToBag(id, amount, false, true);
    if (deed.prepare) deed.prepare(server);
    saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
    saves().sendUserDataToServer({});
    runFrames(5);
  }
  std::string act(const PlayersDeed& deed, int frames = 5) {
    srand48(2);
    const Ref<Node> board = Node::create();
    director().getRunningScene()->addChild(board);
    std::string why = deed.act(*board);
    runFrames(frames);
    board->removeFromParent();
    return why;
  }

  /// All that he has, a line for each thing and each number.
  using Lines = std::multiset<std::string>;
  static Lines all() {
    Json::Value has;
    RoleData().write(-1, has);
    for (const char* changes : {"deeds", "revision"}) has["savedata"].removeMember(changes);
    has.removeMember("lvdata");  // of which only news are sent
    has["savedata"]["bag"].removeMember("maxglobalitemid");
    has["points"] = Json::Int64(player().getPoints());
    has["contribution"] = Json::Int64(bag().getCurrency(ID_GUILD_CONTRIBUTION_));
    has["name"] = login().getCurrentRoleName();
    for (const GuildBuildingKind& kind : guildBuildingKinds())
      if (const auto* building = guilds().getGuildBuildingInfo(kind.id))
        has["guild"][kind.name] =
            10 * building->getBuildingLevel() + (building->getBuildingState() == QZGuildBuildingInfo::UPGRADING);
    Lines lines;
    write(has, "", lines);
    return lines;
  }
  static void write(const Json::Value& value, const std::string& place, Lines& lines) {
    if (value.isObject() && !value.isMember("A2"))
      for (const std::string& name : value.getMemberNames()) write(value[name], place + "." + name, lines);
    else if (value.isArray())
      for (const Json::Value& one : value) write(one, place, lines);
    else
      lines.insert(place + " " + withoutNumber(value));
  }
  static std::string withoutNumber(Json::Value thing) {
    if (thing.isObject()) thing.removeMember("A5");
    return jsonText(thing);
  }
  static void expect(const Lines& wanted, const char* when) {
    const Lines now = all();
    std::string words;
    const auto add = [&](const char* sign, const Lines& all, const Lines& others) {
      Lines more;
      std::ranges::set_difference(all, others, std::inserter(more, more.end()));
      for (const std::string& line : more) words += "\n" + std::string(sign) + line;
    };
    add("-", wanted, now);
    add("+", now, wanted);
    if (!words.empty()) ADD_FAILURE() << when << words;
  }

  std::string phone;
};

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
       RoleAtPlay::saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
       RoleAtPlay::saves().sendUserDataToServer({});
       he.stage.play(2);
     }},
    {"he looks at something else",
     {.hold = "1"},
     [](Traveller& he) {
       he.stage.game().pause();
       he.stage.game().resume();
       he.stage.play(2);
     }},
    {"the system ends the game",
     {.hold = "forever"},
     [](Traveller& he) {
       he.stage.game().pause();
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
    enterTown();
    goOnWith(phone);
    enterTown();
    if (openDeeds().empty() && all() != before) expect(once, "in the next town");
    if (all() != once) EXPECT_EQ(act(deed), "") << "he tries again";
    expect(once, "after all");
    stage.game().pause();
    goOnWith(phone);
    expect(once, "when he comes back");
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
