#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/time/clock.h"
#include "host/data_folder.h"
#include "host/game.h"
#include "host/pace.h"
#include "host/process.h"
#include "host/screen.h"
#include "host/script.h"
#include "host/window.h"

namespace host {
namespace {

constexpr char kThisProgram[] = "/proc/self/exe";
constexpr double kMondayMorning = 1433120400;  // 1 June 2015, 9:00 in China

struct Options {
  std::string script, data, level, hero, referee;
  std::string window = "960x640";
  // The script's first line, and the time at its start. A restart passes them to the new process.
  std::string line = "1";
  std::string time;
  // rival: starts an opponent for online duels, a second game that runs a script in real time. isRival: this is it.
  bool rival = false, isRival = false;
};

bool readOptions(int count, char** words, Options& options) {
  const std::map<std::string, std::string*> known = {{"--script", &options.script}, {"--data", &options.data},
                                                     {"--line", &options.line},     {"--time", &options.time},
                                                     {"--level", &options.level},   {"--hero", &options.hero},
                                                     {"--window", &options.window}, {"--referee", &options.referee}};
  for (int i = 1; i < count; i += 2) {
    if (bool* const flag = words[i] == std::string_view("--rival")      ? &options.rival
                           : words[i] == std::string_view("--is-rival") ? &options.isRival
                                                                        : nullptr) {
      *flag = true, --i;
      continue;
    }
    const auto option = known.find(words[i]);
    if (option == known.end() || i + 1 == count) return false;
    *option->second = words[i + 1];
  }
  return true;
}

/// Runs the game in a window, or a script without one. Stores in the options where a new process must continue.
ScriptEnd play(Options& options, const std::string& folder) {
  const bool alone = !options.script.empty();
  if (alone) setenv("SDL_AUDIODRIVER", "dummy", 0);  // no sound in scripted runs
  int width = 960, height = 640;
  std::sscanf(options.window.c_str(), "%dx%d", &width, &height);
  const auto screen = alone ? Screen::openHidden(width, height) : Screen::open("Game", width, height);
  if (screen) engine::director().setFrameSize(screen->getSize());
  Game game(folder);
  if (alone && !options.isRival) game.followFrames(options.time.empty() ? kMondayMorning : std::stod(options.time));
  if (!game.launch(engine::Application::create())) {
    engine::logError("the game can't start");
    return {false};
  }
  if (!alone) {
    if (screen) playInWindow(game, *screen);
    return {screen != nullptr};
  }
  const ScriptEnd end = playScript(options.script, std::stoi(options.line), game, screen.get(), options.isRival);
  options.line = std::to_string(end.restartLine);
  options.time = std::to_string(engine::wallClock());
  return end;
}

/// Runs a team's fight on the server's side, until it ends. With a time in the options, the players' games are
/// scripted, and all games end each frame together.
int beReferee(const Options& options, const std::string& folder) {
  setenv("GAME_REFEREE", options.referee.c_str(), 1);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  Game game(folder);
  const bool byScript = !options.time.empty();
  if (byScript) game.followFrames(std::stod(options.time));
  if (!game.launch(engine::Application::create())) return 1;
  Pace pace;
  while (!engine::director().hasEnded()) {
    if (!byScript) pace.wait();
    game.runFrame(static_cast<float>(engine::director().getFrameInterval()));
  }
  return 0;
}

/// Starts the stand-in server, which keeps its accounts in the folder. Returns null if the environment names a server.
std::unique_ptr<Helper> startServer(const std::string& folder) {
  if (std::getenv("GAME_SERVER")) return nullptr;
  const auto program = std::filesystem::read_symlink(kThisProgram).replace_filename("game_server");
  auto server = std::make_unique<Helper>(Words{program, folder + "server.json"});
  const std::string address = server->readLine();
  setenv("GAME_SERVER", address.c_str(), 1);
  setenv("GAME_UPDATES", (address + "/manifest").c_str(), 1);
  return server;
}

/// Starts an opponent: a second, scripted game with its own saved account, which opens a room for a duel.
std::unique_ptr<Helper> startRival(const std::string& folder) {
  const std::string data = folder + "rival/";
  const bool hasAccount = std::filesystem::exists(data);
  setenv("GAME_SPARRING", "1", 1);
  auto rival =
      std::make_unique<Helper>(Words{kThisProgram, "--is-rival", "--data", data, "--script",
                                     hasAccount ? "tests/play/sparring_again.steps" : "tests/play/sparring.steps"},
                               Helper::toAll);
  unsetenv("GAME_SPARRING");
  return rival;
}

int run(Options options) {
  if (options.isRival) endWithParent();
  // Referees save nothing and are killed when the fight ends, so they share one folder.
  if (!options.referee.empty()) options.data = std::filesystem::temp_directory_path() / "game-referees";
  // Without a script, the game keeps its data for the next start.
  if (options.script.empty() && options.data.empty()) options.data = "build/saved";
  if (!options.level.empty()) setenv("GAME_LEVEL", options.level.c_str(), 1);
  if (!options.hero.empty()) setenv("GAME_HERO", options.hero.c_str(), 1);
  DataFolder data(options.data);
  engine::files().setWritablePath(data.getPath());
  if (!options.referee.empty()) return beReferee(options, data.getPath());
  // The server keeps all accounts in memory and writes them as a whole. A second one would replace what this one saves.
  if (options.script.empty() && !data.lock()) {
    std::fprintf(stderr, "A game is already open with the data in %s\nTo open another one, use: --data DIR\n",
                 data.getPath().c_str());
    return 1;
  }
  const auto server = startServer(data.getPath());
  const auto rival = options.rival ? startRival(data.getPath()) : nullptr;
  const ScriptEnd end = play(options, data.getPath());
  if (rival) rival->kill();
  bool good = end.held;
  if (end.restartLine)
    good = runProgram({kThisProgram, "--script", options.script, "--data", data.getPath(), "--line", options.line,
                       "--time", options.time, "--window", options.window}) == 0;
  if (server) good &= server->finish() == 0;
  return good ? 0 : 1;
}

}  // namespace
}  // namespace host

int main(int count, char** words) {
  host::Options options;
  if (host::readOptions(count, words, options)) return host::run(options);
  std::fputs("Unknown option. ./play -h lists all options.\n", stderr);
  return 2;
}
