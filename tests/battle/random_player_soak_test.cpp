// Can anything that a player, a phone or a server does end in a crash, in a screen without a way out, or with less
// than the server was told?
#include <gtest/gtest.h>

#include <iostream>

#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/battle/game_scene.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/ui/boards/board_kinds.h"
#include "engine/files/files.h"
#include "engine/net/http_client.h"
#include "host/process.h"
#include "tests/battle/random_player.h"
#include "tests/folder.h"

namespace {

using G = QZGlobalManager;

constexpr const char *kFolder = "RANDOM_PLAYERS_FOLDER", *kSeed = "RANDOM_PLAYERS_SEED",
                     *kSeconds = "RANDOM_PLAYERS_SECONDS";

int number(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

constexpr BOARD_ENUM kBoards[] = {BOARD_BAG,    BOARD_OPTIONS,       BOARD_ROLE,    BOARD_ALCHEMY,
                                  BOARD_SKILLS, BOARD_MAGIC_WEAPONS, BOARD_ARTIFACT};

/// So that there is something to do on all boards: coats and staffs of each grade, what improves them, what they are
/// made of, a magic weapon, karma and fragments.
constexpr const char* kThings = R"({"point": 50000, "savedata": {"bag":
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
    {"A2": 508901, "A4": 30}]}}})";

/// So old are the heroes to whom they are given: a beginner, one to whom karma opens, and the oldest.
constexpr int kAges[] = {1, 35, 60, 90};

/// Any of the ways through the world, but for the second half of the time one of the first three.
int anyLevel(unsigned seed) {
  constexpr int kFirst = 700001, kFirstThree = 3, kOrdinary = 47, kPurgatory = 700053, kAll = 51;
  const int nth = static_cast<int>(seed * 7 % (seed % 2 ? kAll : kFirstThree));
  return nth < kOrdinary ? kFirst + nth : kPurgatory + nth - kOrdinary;
}

/// What only grows, of each role that the server knows.
struct Progress {
  int level = 0, coins = 0;
  size_t places = 0;
};

/// One life of the process: from the title to wherever he is when it is killed.
class Session {
 public:
  Session(const std::string& folder, unsigned seed)
      : file_(folder + "server.json"), server_(file_), game_(folder), player_(game_, server_, seed), seed_(seed) {
    unsetenv("GAME_DATA_KEY");
    setenv("GAME_SERVER", server_.getUrl().c_str(), 1);
    setenv("GAME_UPDATES", (server_.getUrl() + "/manifest").c_str(), 1);
    files().setWritablePath(folder);
    srand48(seed);
    setLogSink([](bool, std::string_view line) {
      std::cout << line << std::endl;
      if (line.find("missing picture") != line.npos) complaint_ = line;
    });
  }
  ~Session() { setLogSink(nullptr); }

  void begin() {
    const unsigned start = seed_ % 10;
    const int hero = static_cast<int>(seed_ / 10 % 5) + 1;
    setenv("GAME_HERO", std::to_string(hero).c_str(), 1);
    if (start < 3) setenv("GAME_LEVEL", std::to_string(anyLevel(seed_)).c_str(), 1);
    constexpr double kMondayMorning = 1433120400;
    game_.followFrames(kMondayMorning + seed_ * 3600.);
    game_.launch(engine::Application::create());
    if (!files().exists(file_)) {
      Json::Value things = *parseJson(kThings);
      things["savedata"]["role"]["rolelv"] = kAges[seed_ % std::size(kAges)];
      give(jsonText(things));
    }
    if (start < 3) return until(G::STATE_BATTLE);
    if (start == 3) return;  // at the title, or before
    until(G::STATE_LOGIN);
    QZLoginManager& login = *QZLoginManager::sharedManager();
    while (!login.getServer()) frame();
    login.signInAsGuest();
    while (game_.getState() == G::STATE_LOGIN) frame();
    if (game_.getState() == G::STATE_CREATE_ROLE) login.createNewRole(hero, "石头");
    until(G::STATE_TOWN);
    player_.frames(60);
    if (start == 5 || start == 6) openAnyBoard();
    if (start == 9)
      G::sharedManager()->showGameResult({.subLevelId = 700001, .nextLevelId = 700002, .won = true, .levelFlag = true});
    if (start == 7 || start == 8) {
      G::sharedManager()->setState(G::STATE_TO_WORLD_MAP);
      until(G::STATE_WORLD_MAP);
    }
    player_.frames(60);
  }

  void play(double seconds) {
    for (const double end = game_.getSeconds() + seconds; game_.getSeconds() < end && !director().hasEnded();) {
      player_.act();
      if (player_.below(game_.getState() == G::STATE_TOWN ? 20 : 100) == 0) openAnyBoard();
      look();
    }
  }

 private:
  void frame() { player_.frames(1); }
  void openAnyBoard() {
    G::sharedManager()->switchToBoard(kBoards[player_.below(static_cast<int>(std::size(kBoards)))]);
  }
  /// To the first role that is made.
  void give(std::string things) {
    auto* request = make<HttpRequest>(server_.getUrl() + "/role");
    request->method = HttpRequest::Method::post;
    request->body = std::move(things);
    httpClient().send(request);
  }
  void until(int state) {
    constexpr double kLongest = 60;
    for (const double end = game_.getSeconds() + kLongest; game_.getState() != state;) {
      frame();
      if (game_.getSeconds() > end) throw std::runtime_error("no way to state " + std::to_string(state));
    }
  }

  void look() {
    if (game_.getSeconds() < nextLook_) return;
    nextLook_ = game_.getSeconds() + 1;
    if (QZSaveLoadManager::sharedManager()->getCurrentNumRid()) bag().addGhostCoin(1);
    if (!complaint_.empty()) throw std::runtime_error(complaint_);
    compareWithWhatTheServerKnew();
    checkThatSomethingGoesOn();
  }

  void compareWithWhatTheServerKnew() {
    const auto world = parseJson(files().read(file_).value_or("{}"));
    if (!world) return;
    const Json::Value& roles = std::as_const(*world)["roles"];
    for (const auto& name : roles.getMemberNames()) {
      const Json::Value &role = roles[name], &data = role["savedata"];
      const Progress now{getIntValueFromJson(data["role"]["rolelv"], 0),
                         getIntValueFromJson(data["bag"]["ghostcoincount"], 0), role["lvdata"].size()};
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
    const auto* fight = dynamic_cast<QZGameScene*>(G::sharedManager()->currentGameScene());
    if (!fight) return {};
    std::string words = " in level " + std::to_string(G::sharedManager()->getCurrentLevelId());
    if (fight->isPausedByPlayer()) words += ", which rests";
    return words;
  }

  void checkThatSomethingGoesOn() {
    constexpr double kMinutes = 180;
    std::string seen = std::to_string(game_.getState()) + ": " + RandomPlayer::words();
    if (const auto* fight = G::sharedManager()->currentGameScene())
      if (const auto* hero = fight->getCurRole())
        seen += std::to_string(hero->getPosition().x) + " " + std::to_string(hero->getHP());
    if (seen != seen_) since_ = game_.getSeconds();
    seen_ = seen;
    if (game_.getSeconds() - since_ > kMinutes) throw std::runtime_error("nothing goes on in state " + seen + where());
  }

  const std::string file_;
  server::GameServer server_;
  host::Game game_;
  RandomPlayer player_;
  const unsigned seed_;
  double nextLook_ = 0, since_ = 0;
  std::string seen_;
  static inline std::string complaint_;  // of a picture that is missing
  std::map<std::string, Progress> told_;
};

/// Not a test of its own: what the killed process does.
TEST(RandomPlayerSoakTest, DISABLED_Session) {
  Session session(std::getenv(kFolder), static_cast<unsigned>(number(kSeed, 1)));
  session.begin();
  session.play(number(kSeconds, 60));
  std::cout << std::flush;
  std::_Exit(0);  // killed, or the battery is empty
}

/// Each player is killed and comes back, to another place.
TEST(RandomPlayerSoakTest, NothingEndsHisGame) {
  const char* word = std::getenv("TEST_WORD");
  const bool soak = word && std::string_view(word) == "soak";
  const unsigned players = soak ? 20 : 1;
  constexpr unsigned kLives = 3, kPlaces = 10;
  setenv(kSeconds, soak ? "600" : "15", 1);
  for (unsigned player = 0; player < players; ++player) {
    const Folder folder;
    setenv(kFolder, folder.folder.c_str(), 1);
    for (unsigned life = 0; life < kLives; ++life) {
      const std::string seed = std::to_string(player * kPlaces + life * 3 + player % 3);
      setenv(kSeed, seed.c_str(), 1);
      const int result =
          host::runProgram({"/proc/self/exe", "--gtest_filter=RandomPlayerSoakTest.DISABLED_Session",
                            "--gtest_also_run_disabled_tests", "--gtest_brief=1", "--gtest_catch_exceptions=0"});
      ASSERT_EQ(result, 0) << "life " << life << " of player " << player << ", seed " << seed;
    }
  }
}

}  // namespace
