// Random play must never end in a crash, in a screen without a way out, or in lost progress.
#include <gtest/gtest.h>

#include <filesystem>
#include <iostream>
#include <memory>

#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/app/global_manager.h"
#include "Classes/battle/game_scene.h"
#include "Classes/features/duels/online/olpk_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/features/people/hire_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/ui/boards/board.h"
#include "engine/files/files.h"
#include "engine/net/http_client.h"
#include "host/process.h"
#include "host/script.h"
#include "tests/battle/random_player.h"
#include "tests/folder.h"
#include "tests/soak.h"

namespace {

using G = QZGlobalManager;

// The arguments of a session. It runs in a process of its own, started by a test filter, so they
// are passed through the environment.
constexpr const char *kFolder = "RANDOM_PLAYERS_FOLDER", *kSeed = "RANDOM_PLAYERS_SEED",
                     *kPlace = "RANDOM_PLAYERS_PLACE", *kSeconds = "RANDOM_PLAYERS_SECONDS";

// The default applies only if the variable is unset; text that isn't a number gives 0.
int number(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

/// Items for all boards: coats and staffs of several grades, materials to improve them, a magic weapon, karma and
/// fragments, a second pet with food, and a guild whose town has all houses.
constexpr const char* kThings =
    R"({"point": 50000, "guild": {"gname": "青云盟", "contribution": 900, "levels": {"601001": 3,
    "601002": 3, "601003": 3, "601004": 3, "601005": 3, "601006": 3}, "invasion": 120}, "savedata": {"bag":
    {"spiritcount": 4000000, "auracount": 60000, "item": [
    {"A2": 511104, "A5": 6001, "A7": 280, "AA": 24, "AQ": 3}, {"A2": 511106, "A5": 6002, "A7": 500, "AA": 46, "AQ": 9,
    "AV": 8}, {"A2": 511107, "A5": 6003, "A7": 900}, {"A2": 511006, "A5": 6004, "A9": 90, "AV": 7}, {"A2": 511002, "A5": 6005},
    {"A2": 511005, "A5": 6006}, {"A2": 511204, "A5": 6007}, {"A2": 511201, "A5": 6008}, {"A2": 500002, "A5": 6009, "A9": 5,
    "AN": 4, "AP": 9}, {"A2": 501020, "A5": 6010}, {"A2": 512101, "A5": 6011, "A7": 70, "BE": 2}, {"A2": 512102, "A5": 6012,
    "BE": 2}, {"A2": 512101, "A5": 6013, "BE": 3}, {"A2": 512102, "A5": 6014, "BE": 2},
    {"A2": 502122, "A4": 40}, {"A2": 502123, "A4": 40}, {"A2": 502125, "A4": 9}, {"A2": 502130, "A4": 20}, {"A2": 503000, "A4": 9},
    {"A2": 503001, "A4": 9}, {"A2": 503002, "A4": 3}, {"A2": 513001, "A4": 5}, {"A2": 513004, "A4": 5}, {"A2": 503105, "A4": 90},
    {"A2": 503106, "A4": 90}, {"A2": 503107, "A4": 90}, {"A2": 502001, "A4": 30}, {"A2": 502120, "A4": 9}, {"A2": 503012, "A4": 60},
    {"A2": 503062, "A4": 40}, {"A2": 503076, "A4": 9}, {"A2": 503077, "A4": 20}, {"A2": 514001, "A4": 3}, {"A2": 514004, "A4": 3},
    {"A2": 508501, "A4": 30}, {"A2": 508601, "A4": 30}, {"A2": 508701, "A4": 30}, {"A2": 508801, "A4": 30},
    {"A2": 508901, "A4": 30}, {"A2": 504000, "A4": 9}, {"A2": 504001, "A4": 9}, {"A2": 504002, "A4": 9}, {"A2": 504003, "A4": 9},
    {"A2": 504005, "A4": 9}, {"A2": 504008, "A4": 9}]}, "pet": [{"dataid": 217, "level": 60, "basehp": 220, "basemp": 120,
    "basestr": 14, "basedef": 2, "hpimprove": 60, "mpimprove": 60, "strimprove": 60, "defimprove": 60, "comprehension": 4,
    "spiritpower": 2, "bonelevel": 2, "lifetime": 2, "tamestate": 2, "skill": [214000]}]}})";

/// Levels of the heroes at the start: a beginner, one that has just unlocked karma, and two of a high level.
constexpr int kAges[] = {1, 35, 60, 90};

/// Levels with special rules.
constexpr int kSpecial[] = {700049, 700050, 700051, 700052, 700074, 700075, 700076, 700097, 700098, 700099,
                            700105, 700106, 700114, 700115, 700120, 700121, 700133, 700135, 700136};
// The first is the number of consecutive levels from 700001, the second of those from 700053.
constexpr int kOrdinary = 47, kPurgatory = 4;

/// The start of a session: one of the levels, or another scene.
enum Place : int {
  // 47 + 4 + 19 = 70, so places 0 to 69 are levels and title is 70. The other scenes follow up to
  // result with 78. A draw below places, which is 79, therefore never yields duels; only the duel
  // test asks for it.
  levels = kOrdinary + kPurgatory + std::size(kSpecial),
  title = levels,
  town,
  guildTown,
  board,
  worldMap,
  stars,
  mapOfGuilds,
  mapOfTheirWars,
  result,
  places,
  duels = places  ///< another player is the opponent
};
// Maps a place below levels to its level id. Place 48 is 1 in the second range and gives 700054;
// place 51 is 0 in the third and gives kSpecial[0], 700049. Larger places would read past the end
// of the array.
int levelAt(int place) {
  constexpr int kFirst = 700001, kFirstOfPurgatory = 700053;
  if (place < kOrdinary) return kFirst + place;
  place -= kOrdinary;
  return place < kPurgatory ? kFirstOfPurgatory + place : kSpecial[place - kPurgatory];
}

/// Saves the bag's contents as text with each save, and compares it after loading.
struct Witness {
  // Adds up stacks of the same item and sorts by id, so two bags that differ only in order or in
  // how stacks are split give the same text. Stacks of 40 and 5 of item 502122 become "502122
  // x45".
  static std::string inBag() {
    std::map<unsigned, unsigned long long> amounts;
    for (const auto& item : bag().getOwnedItems()) amounts[item->getData()->id] += item->getAmount();
    std::string words = std::to_string(bag().getSpirit()) + " " + std::to_string(bag().getAura());
    for (const auto& [id, amount] : amounts) words += ", " + std::to_string(id) + " x" + std::to_string(amount);
    return words;
  }
  static Json::Value say() {
    const bool isNew = !saves().getCurrentNumRid();  // the server still changes the bag of a new role
    return looks && !isNew ? Json::Value(inBag()) : Json::Value();
  }
  // Only notes the difference, as it is called in the middle of loading; Session::look throws it
  // later. Once a reply has been spoiled, differences prove nothing and are ignored.
  static void look(const Json::Value& said) {
    if (said != inBag() && !RandomPlayer::hasSpoiled()) complaint = "saved: " + said.asString() + "\nread: " + inBag();
  }
  // Stays off until a session is created, because the member below is registered for the whole
  // test program and other tests save roles too.
  static inline bool looks = false;
  static inline std::string complaint;
};
// The comparison uses the live bag, so the bag must have been read before this member is.
const RoleMember witness({.key = "witness",
                          .order = 1000,
                          .flag = -1,
                          .read = [](const Json::Value& said) { return Witness::look(said), true; },
                          .write = Witness::say});

/// Counts the ghost coins spent, so that they aren't reported as lost.
struct Purse {
  // Adds the drop since the last call and remembers the new amount. From 100 to 70 coins, spent
  // grows by 30 and the sum stays 100; a rise to 90 adds nothing to spent, and the sum becomes
  // 120. If coins are earned and spent between two calls, only the net drop counts, which still
  // keeps the sum from falling.
  static Json::Value say() {
    const long long left = bag().getGhostCoin();
    spent += std::max(0LL, std::exchange(had, left) - left);
    return Json::Int64(spent);
  }
  // Starts again from the coins just loaded; with an old value in had, the next save would count a
  // difference between two sessions as spending. The bag must be loaded first here too.
  static bool open(const Json::Value& said) {
    spent = getLongValueFromJson(said, 0), had = bag().getGhostCoin();
    return true;
  }
  static inline long long spent = 0, had = 0;
};
const RoleMember purse({.key = "purse", .order = 1000, .flag = -1, .read = Purse::open, .write = Purse::say});

/// Values of each role on the server that must never decrease.
struct Progress {
  // Coins are those in the bag plus those the purse has counted as spent, so that shopping doesn't
  // look like a loss. Places is the number of entries in the role's level data.
  int level = 0, coins = 0;
  size_t places = 0;
};

/// A session from the title screen until the process is killed.
class Session {
 public:
  Session(const std::string& folder, unsigned seed, int place)
      : file_(folder + "server.json"),
        server_(file_),
        game_(folder),
        player_(game_, server_, seed),
        seed_(seed),
        place_(place) {
    Witness::looks = true;
    unsetenv("GAME_DATA_KEY");
    // The addresses must be set before begin launches the app. A rival's process inherits them and
    // so meets this player on the same server.
    setenv("GAME_SERVER", server_.getUrl().c_str(), 1);
    setenv("GAME_UPDATES", (server_.getUrl() + "/manifest").c_str(), 1);
    files().setWritablePath(folder);
    srand48(seed);
    // The sink only stores the message, and look throws it, so that no exception passes through
    // the code that writes the log. The lambda captures nothing, which is why complaint_ is
    // static.
    setLogSink([](bool, std::string_view line) {
      std::cout << line << std::endl;
      if (line.find("missing picture") != line.npos && !RandomPlayer::hasSpoiled()) complaint_ = line;
    });
  }
  ~Session() { setLogSink(nullptr); }

  void begin() {
    const int hero = static_cast<int>(seed_ % 5) + 1;
    setenv("GAME_HERO", std::to_string(hero).c_str(), 1);
    if (place_ < levels) setenv("GAME_LEVEL", std::to_string(levelAt(place_)).c_str(), 1);
    constexpr double kMondayMorning = 1433120400;
    constexpr unsigned kHoursOfAWeek = 7 * 24;
    // Spreads the sessions over all hours of a week, so that features bound to a day or an hour
    // get their turn. Seed 200 starts 200 % 168 = 32 hours after the base time.
    game_.followFrames(kMondayMorning + seed_ % kHoursOfAWeek * 3600.);
    game_.launch(engine::Application::create());
    // The server's file outlives a killed process. Only the first session in a folder gives the
    // items; later ones go on with the role they find.
    if (!files().exists(file_)) {
      Json::Value things = *parseJson(kThings);
      // The level is added to the items before they are sent. Seed 6 gives kAges[6 % 4], which is
      // 60.
      things["savedata"]["role"]["rolelv"] = kAges[seed_ % std::size(kAges)];
      give(jsonText(things));
    }
    // Takes the state left by the previous session as the baseline before anybody logs in, so that
    // a loss caused by the login itself is noticed.
    compareWithWhatTheServerKnew();
    if (place_ < levels) return until(G::STATE_BATTLE);
    if (place_ == title) return;
    until(G::STATE_LOGIN);
    while (!login().getServer()) frame();
    // A server must have been chosen before the sign-in. What follows depends on the account: a
    // new one has to create its hero, while one with a role goes on without that step.
    login().signInAsGuest();
    while (game_.getState() == G::STATE_LOGIN) frame();
    if (game_.getState() == G::STATE_CREATE_ROLE) login().createNewRole(hero, "石头");
    until(G::STATE_TOWN);
    player_.frames(60);
    if (place_ == guildTown) enterGuildTown();
    // These scenes can refuse the hero. Then the session simply goes on from the town instead of
    // waiting for a state that never comes.
    if (place_ == stars && snatchWars().transferToSnatchWarMap()) until(G::STATE_SNATCH_WORLD);
    if (place_ == mapOfGuilds && guildMap().enterGuildMap()) until(G::STATE_GUILD_MAP);
    if (place_ == mapOfTheirWars && guildMap().enterGuildSnatchWarMap()) until(G::STATE_GUILD_SNATCH_MAP);
    if (place_ == board) openAnyBoard();
    if (place_ == duels) meetSomebody();
    if (place_ == result)
      game().showGameResult({.subLevelId = 700001, .nextLevelId = 700002, .won = true, .levelFlag = true});
    if (place_ == worldMap) {
      game().setState(G::STATE_TO_WORLD_MAP);
      until(G::STATE_WORLD_MAP);
    }
    player_.frames(60);
  }

  void play(double seconds) {
    // Time is the game's own, which advances with the frames, so a slow machine plays as much as a
    // fast one.
    for (const double end = game_.getSeconds() + seconds; game_.getSeconds() < end && !director().hasEnded();) {
      player_.act();
      const bool isTown = game_.getState() == G::STATE_TOWN || game_.getState() == G::STATE_GUILD_TOWN;
      // Tried after each action: 1 in 20 in a town, 1 in 100 elsewhere, since random taps rarely
      // open a particular board.
      if (player_.below(isTown ? 20 : 100) == 0) openAnyBoard();
      if (place_ == duels && player_.below(4) == 0) lookForDuels();
      look();
    }
  }

 private:
  void frame() { player_.frames(1); }
  void openAnyBoard() {
    // Opens nothing while a role is loaded and its guide is at some step.
    if (saves().getCurrentNumRid() && player().getCurrentGuideStepID()) return;
    const auto all = Board::all();
    game().switchToBoard(all[static_cast<size_t>(player_.below(static_cast<int>(all.size())))]->kind);
  }
  void meetSomebody() {
    // Starts this same program again with only the rival's test. It inherits the environment,
    // including the folder and the server's address.
    rival_ = std::make_unique<host::Helper>(
        host::Words{"/proc/self/exe", "--gtest_filter=RandomPlayerSoakTest.DISABLED_Rival",
                    "--gtest_also_run_disabled_tests", "--gtest_brief=1", "--gtest_catch_exceptions=0"},
        host::Helper::toAll);
    lookForDuels();
    until(G::STATE_ONLINE_PK_LOBBY);
    constexpr int kMaxLooks = 3000;  // the other process has only just started
    // Asks once per 30 frames, so it waits for at most 3000 seconds of game time. If no room
    // appears, play carries on from the lobby.
    for (int looks = 0; olpks().getRooms().empty() && looks < kMaxLooks; ++looks) {
      olpks().sendPKLobbyRefreshMsg();
      player_.frames(30);
    }
  }
  /// Takes the next step to an online duel, which random taps hardly ever find.
  static void lookForDuels() {
    // Each call takes one step from the current state: town to lobby, lobby to room, room to
    // ready. In other states it does nothing, so play can call it at any time, and it leads back
    // to a new duel after one has ended.
    switch (game().getState()) {
      case G::STATE_TOWN:
      case G::STATE_GUILD_TOWN:
        return olpks().enterPKLobbySceneFromTown();
      case G::STATE_ONLINE_PK_LOBBY:
        return void(olpks().sendQuicklyEnterRoomMsg());
      case G::STATE_ONLINE_PK_ROOM:
        return void(olpks().sendPKPrepareMsg());
      default:
        return;
    }
  }
  /// Enters the guild town, if the hero has a guild.
  void enterGuildTown() {
    // Gives the reply a second to arrive, since the request to enter depends on knowing the guild.
    guilds().requestGuildInfo();
    player_.frames(30);
    if (guilds().requestToEnterMyGuildTown()) until(G::STATE_GUILD_TOWN);
  }
  /// Gives items to the next role that is created.
  void give(std::string things) {
    // Doesn't wait for the reply. The items have to reach the server before the hero is created.
    auto* request = make<HttpRequest>(server_.getUrl() + "/role");
    request->method = HttpRequest::Method::post;
    request->body = std::move(things);
    httpClient().send(request);
  }
  void until(int state) {
    constexpr double kLongest = 60;
    for (const double end = game_.getSeconds() + kLongest; game_.getState() != state;) {
      hires().setIsHireRoleExist(false);  // otherwise the game would ask which hero fights
      frame();
      // Exceptions are how a session fails. Its process runs with --gtest_catch_exceptions=0, so a
      // throw ends it abnormally and the parent sees a result other than 0.
      if (game_.getSeconds() > end) throw std::runtime_error("no way to state " + std::to_string(state));
    }
  }

  void look() {
    // Reading the server's file and collecting all texts is slow, so this happens at most once per
    // second of game time.
    if (game_.getSeconds() < nextLook_) return;
    nextLook_ = game_.getSeconds() + 1;
    // A steady income makes each save differ from the one before, so an old save that replaces a
    // newer one shows as a drop in coins.
    if (saves().getCurrentNumRid()) bag().addGhostCoin(1);
    for (const std::string& complaint : {complaint_, Witness::complaint})
      if (!complaint.empty()) throw std::runtime_error(complaint);
    compareWithWhatTheServerKnew();
    checkThatSomethingGoesOn();
  }

  void compareWithWhatTheServerKnew() {
    // A missing file counts as an empty world, and text that can't be parsed is left for the next
    // look.
    const auto world = parseJson(files().read(file_).value_or("{}"));
    if (!world) return;
    // The const operator[] returns null for a missing member, while the other one would insert it.
    // Roles without some of the data below thus simply count as 0.
    const Json::Value& roles = std::as_const(*world)["roles"];
    for (const auto& name : roles.getMemberNames()) {
      const Json::Value &role = roles[name], &data = role["savedata"];
      const Progress now{getIntValueFromJson(data["role"]["rolelv"], 0),
                         getIntValueFromJson(data["bag"]["ghostcoincount"], 0) + getIntValueFromJson(data["purse"], 0),
                         role["lvdata"].size()};
      // A role seen for the first time starts from zeros and sets its own baseline. After that
      // each value is compared separately: a gain of a level doesn't make up for a lost coin.
      Progress& before = told_[name];
      if (now.level < before.level || now.coins < before.coins || now.places < before.places)
        throw std::runtime_error("role " + name + " has lost something: " + std::to_string(before.level) + " " +
                                 std::to_string(before.coins) + " " + std::to_string(before.places) + " became " +
                                 std::to_string(now.level) + " " + std::to_string(now.coins) + " " +
                                 std::to_string(now.places));
      before = now;
    }
  }

  static std::string where() {
    const auto* fight = dynamic_cast<QZGameScene*>(game().currentGameScene());
    if (!fight) return {};
    std::string words = " in level " + std::to_string(game().getCurrentLevelId());
    if (fight->isPausedByPlayer()) words += ", which rests";
    return words;
  }

  void checkThatSomethingGoesOn() {
    constexpr double kMinutes = 180;
    // The state, all visible texts and the hero's x and health together describe the moment. A
    // change in any of them restarts the clock, so a fight without new texts still counts as
    // progress while the hero moves or is hurt.
    std::string seen = std::to_string(game_.getState()) + ": " + RandomPlayer::words();
    if (const auto* fight = game().currentGameScene())
      if (const auto* hero = fight->getCurRole())
        seen += std::to_string(hero->getPosition().x) + " " + std::to_string(hero->getHP());
    if (seen != seen_) since_ = game_.getSeconds();
    seen_ = seen;
    // The limit is compared with seconds, so 180 stands for three minutes of game time without any
    // change.
    if (game_.getSeconds() - since_ > kMinutes) throw std::runtime_error("nothing goes on in state " + seen + where());
  }

  // The order of these members matters: the server is built from file_, and the player keeps
  // references to the game and the server, so it must come after them and be destroyed before
  // them.
  const std::string file_;
  server::GameServer server_;
  host::Game game_;
  RandomPlayer player_;
  const unsigned seed_;
  const int place_;
  double nextLook_ = 0, since_ = 0;
  std::string seen_;
  std::unique_ptr<host::Helper> rival_;
  static inline std::string complaint_;  // the message about a missing picture
  std::map<std::string, Progress> told_;
};

/// Not a test of its own: runs in the process that is killed.
TEST(RandomPlayerSoakTest, DISABLED_Session) {
  // The folder has to be set, and it has to end with a slash, because file names are appended to
  // it directly.
  Session session(std::getenv(kFolder), static_cast<unsigned>(number(kSeed, 1)), number(kPlace, title));
  session.begin();
  session.play(number(kSeconds, 60));
  // _Exit flushes no streams, so buffered log lines would be lost without this.
  std::cout << std::flush;
  // The status is 0 whatever gtest has recorded, so a failed EXPECT inside a session would go
  // unnoticed. Checks there must throw instead.
  std::_Exit(0);  // simulates a killed process or an empty battery
}

/// The opponent's process: opens a room and starts the duel. An AI controls its hero.
TEST(RandomPlayerSoakTest, DISABLED_Rival) {
  // The session ends with _Exit, which runs no destructors, so its rival_ can't stop this process.
  host::endWithParent();
  setenv("GAME_SPARRING", "1", 1);
  // The environment comes from the session, and a level set there would start a fight instead of
  // leading to the lobby.
  unsetenv("GAME_LEVEL");
  // A folder of its own keeps the rival's saved data apart from the player's.
  const std::string folder = std::getenv(kFolder) + std::string("rival/");
  std::filesystem::create_directories(folder);
  files().setWritablePath(folder);
  host::Game game(folder);
  constexpr double kMondayMorning = 1433120400;
  game.followFrames(kMondayMorning);
  game.launch(engine::Application::create());
  host::playScript("tests/play/sparring.steps", 1, game, nullptr);
}

TEST(RandomPlayerSoakTest, PlaysAnOnlineDuel) {
  setenv(kSeconds, Soak::isWanted() ? "900" : "120", 1);
  Soak soak("random_duels", 1);
  const Folder folder;
  setenv(kFolder, folder.folder.c_str(), 1);
  setenv(kSeed, std::to_string(soak.seed()).c_str(), 1);
  setenv(kPlace, std::to_string(duels).c_str(), 1);
  EXPECT_EQ(host::runProgram({"/proc/self/exe", "--gtest_filter=RandomPlayerSoakTest.DISABLED_Session",
                              "--gtest_also_run_disabled_tests", "--gtest_brief=1", "--gtest_catch_exceptions=0"}),
            0);
}

struct EachLevelSoakTest : testing::TestWithParam<int> {};

/// The player starts in this level, is killed, and returns to other scenes. Without `./test soak` only the first level
/// is tested.
TEST_P(EachLevelSoakTest, PlayerNeverLosesProgressOrGetsStuck) {
  // Returns without a failure or a skip, so an ordinary run reports the other 69 levels as passed.
  if (!Soak::isWanted() && GetParam() > 0) return;
  setenv(kSeconds, Soak::isWanted() ? "240" : "15", 1);
  Soak soak("random_player_" + std::to_string(GetParam()), 1);
  std::minstd_rand dice(soak.seed());
  const Folder folder;
  setenv(kFolder, folder.folder.c_str(), 1);
  // 70 + 0 to 8, which is the title or one of the other scenes, but never a level.
  const int elsewhere = levels + static_cast<int>(dice() % (places - levels));
  // The three sessions share one folder, so each continues with the role and the saved data that
  // the killed one before it left behind. Each gets a new seed, and the last may start anywhere
  // except in a duel.
  for (const int place : {GetParam(), elsewhere, static_cast<int>(dice() % places)}) {
    setenv(kSeed, std::to_string(dice()).c_str(), 1);
    setenv(kPlace, std::to_string(place).c_str(), 1);
    const int result =
        host::runProgram({"/proc/self/exe", "--gtest_filter=RandomPlayerSoakTest.DISABLED_Session",
                          "--gtest_also_run_disabled_tests", "--gtest_brief=1", "--gtest_catch_exceptions=0"});
    // Stops at the first failure, as later sessions would only build on the broken state.
    ASSERT_EQ(result, 0) << "at place " << place;
  }
}
// The braces turn the enum into an int, so that both ends of the range have the same type.
INSTANTIATE_TEST_SUITE_P(All, EachLevelSoakTest, testing::Range(0, int{levels}));

}  // namespace
