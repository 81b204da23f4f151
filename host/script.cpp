/*
 * Plays a text script against the game. readScript turns the whole file, together with the files
 * it includes, into a flat list of steps before anything runs, so a wrong last line stops a script
 * before its first action. Each step points to its row in kCommands, and playScript calls that
 * row's function with the player and the step. Errors travel as Failure exceptions: those from
 * reading are caught line by line, those from playing end the script. A row without a function
 * hands control back to the caller, with the line at which to go on.
 */
#include "host/script.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <sstream>
#include <vector>

#include "engine/core/log.h"
#include "host/player.h"

namespace host {
namespace {

struct Command;

/// A parsed line of a script.
struct Step {
  int line = 0;
  std::string source;
  // Points into kCommands, which lives as long as the program, so copies of a step stay valid.
  const Command* command = nullptr;
  // Numbers before the text in their order, then those after it from the last one backwards.
  // `until state 3 10` gives {3, 10}.
  std::vector<double> numbers;
  std::string text;

  engine::Point place() const { return {static_cast<float>(numbers[0]), static_cast<float>(numbers[1])}; }
  int number() const { return static_cast<int>(numbers[0]); }
  // If the text is a single word, find gives npos and the whole text is returned. lastWord does
  // the same, since npos + 1 is 0.
  std::string firstWord() const { return text.substr(0, text.find(' ')); }
  std::string lastWord() const { return text.substr(text.rfind(' ') + 1); }
};

/// A command of the script language. In `arguments`, SECONDS, X, Y and N are numbers. Anything else is a text, which
/// may contain spaces.
struct Command {
  std::string_view name, arguments;
  void (*run)(Player&, const Step&);  // null: the command ends this process
};

// Declared before the table, which refers to it. Its body needs readStep, which in turn searches
// the table.
void repeat(Player& player, const Step& every);

using P = Player&;
using S = const Step&;

// `./play -h` explains the commands. If one name begins with another one, the longer name comes first.
constexpr Command kCommands[] = {
    {"wait", "SECONDS", [](P p, S s) { p.wait(s.numbers[0]); }},
    {"tap text", "WORDS", [](P p, S s) { p.tapText(s.text); }},
    {"tap picture", "FRAME.png", [](P p, S s) { p.tapPicture(s.text); }},
    {"tap", "X Y", [](P p, S s) { p.tap(s.place()); }},
    {"press", "X Y", [](P p, S s) { p.press(s.place()); }},
    {"move", "X Y", [](P p, S s) { p.move(s.place()); }},
    {"release", "", [](P p, S) { p.release(); }},
    {"key", "CONTROL down|up", [](P p, S s) { p.key(s.firstWord(), s.lastWord()); }},
    {"type", "WORDS", [](P p, S s) { p.type(s.text); }},
    {"every", "SECONDS COMMAND", repeat},
    {"stop", "", [](P p, S) { p.stopRepeating(); }},
    {"until state", "N SECONDS", [](P p, S s) { p.waitUntil(s.numbers[1], [&] { p.expectState(s.number()); }); }},
    {"until text", "WORDS SECONDS", [](P p, S s) { p.waitUntil(s.numbers[0], [&] { p.expectText(s.text); }); }},
    {"until picture", "FRAME.png SECONDS",
     [](P p, S s) { p.waitUntil(s.numbers[0], [&] { p.expectPicture(s.text); }); }},
    {"expect state", "N", [](P p, S s) { p.expectState(s.number()); }},
    {"expect text", "WORDS", [](P p, S s) { p.expectText(s.text); }},
    {"expect picture", "FRAME.png", [](P p, S s) { p.expectPicture(s.text); }},
    {"expect no text", "WORDS", [](P p, S s) { p.expectNoText(s.text); }},
    {"expect no picture", "FRAME.png", [](P p, S s) { p.expectNoPicture(s.text); }},
    {"shot", "FILE.png", [](P p, S s) { p.shoot(s.text); }},
    {"background", "", [](P p, S) { p.leaveGame(); }},
    {"foreground", "", [](P p, S) { p.comeBack(); }},
    {"shell", "login|payment|copy OUTCOME", [](P p, S s) { p.setOutcome(s.firstWord(), s.lastWord()); }},
    {"server", "ACTION JSON",
     [](P p, S s) { p.tellServer("fault/" + s.firstWord(), s.text.substr(s.firstWord().size())); }},
    {"role", "JSON", [](P p, S s) { p.tellServer("role", s.text); }},
    {"another", "FILE", [](P p, S s) { p.startAnother(s.text); }},
    {"gone", "", [](P p, S) { p.killAnother(); }},
    {"seed", "N", [](P p, S s) { p.seed(s.number()); }},
    {"restart", "", nullptr},
    {"quit", "", nullptr},
};

// --- Reading

std::vector<std::string> split(std::string_view text) {
  std::istringstream words{std::string(text)};
  return {std::istream_iterator<std::string>(words), {}};
}

bool isNumber(std::string_view argument) {
  return argument == "SECONDS" || argument == "X" || argument == "Y" || argument == "N";
}

double toNumber(const std::string& word) {
  char* end = nullptr;
  const double number = std::strtod(word.c_str(), &end);
  // strtod stops at the first character it can't use, so `5s` is refused instead of being read as
  // 5.
  if (*end) throw Failure(word + " is no number");
  return number;
}

/// Splits the words into numbers and text. Numbers stand before or after the text.
void readArguments(Step& step, std::vector<std::string> given) {
  auto wanted = split(step.command->arguments);
  // Takes numbers from one end for as long as the wanted list has a number at that end. For `until
  // text 3 lives 5` the wanted list is WORDS SECONDS: the pass from the front takes nothing, the
  // pass from the back takes 5, and `3 lives` remains as the text.
  const auto takeNumbers = [&](auto next) {
    while (!given.empty() && !wanted.empty() && isNumber(*next(wanted))) {
      step.numbers.push_back(toNumber(*next(given)));
      given.erase(next(given));
      wanted.erase(next(wanted));
    }
  };
  takeNumbers([](auto& words) { return words.begin(); });
  takeNumbers([](auto& words) { return words.end() - 1; });
  if (given.size() < wanted.size() || (wanted.empty() && !given.empty()))
    throw Failure("takes " + std::string(step.command->arguments));
  // Joins the words with single spaces, however many the line had.
  for (const auto& word : given) step.text += (step.text.empty() ? "" : " ") + word;
}

Step readStep(int line, const std::string& source) {
  Step step{line, source};
  // The added spaces make a name match whole words: `stop` is found without arguments, and
  // `tapping` isn't taken for `tap`.
  for (const Command& command : kCommands)
    if ((source + ' ').starts_with(std::string(command.name) + ' ')) {
      step.command = &command;
      readArguments(step, split(source.substr(command.name.size())));
      // Parses the repeated command now, so that its mistakes are logged before the script starts.
      // `every 2 quit` is refused, because there is no function to call.
      if (command.run == repeat && !readStep(line, step.text).command->run) throw Failure("can't be repeated");
      return step;
    }
  throw Failure("is no command; ./play -h shows them");
}

void report(const std::string& file, int line, const std::string& source, const Failure& failure) {
  engine::logError(file + ":" + std::to_string(line) + ": " + source + ": " + failure.what());
}

/// Returns `nullopt` if the file can't be read or has a wrong line. `with FILE` stands for the lines of a file in the
/// same folder. `outer` names the files that include this one.
std::optional<std::vector<Step>> readScript(const std::string& file, std::vector<std::string> outer = {}) {
  std::ifstream in(file);
  if (!in) {
    engine::logError("script " + file + ": can't be read");
    return std::nullopt;
  }
  // Each call has its own copy of the list, so two lines may include the same file, while a circle
  // of files is detected. The normalised form makes `./a` and `a` equal.
  outer.push_back(std::filesystem::path(file).lexically_normal().string());
  std::vector<Step> steps;
  // Reading goes on after a wrong line, so that one run logs all of them.
  bool good = true;
  int number = 0;
  for (std::string line; std::getline(in, line);) {
    ++number;
    // The space in front lets a # at the start of the line count, too, and makes the index found
    // that of the # itself: 8 in `tap 1 2 # x`. A # inside a word stays.
    line.erase(std::min((' ' + line).find(" #"), line.size()));
    line.erase(0, line.find_first_not_of(" \t"));
    // Also drops the \r of Windows line ends.
    line.erase(line.find_last_not_of(" \t\r") + 1);
    if (line.empty()) continue;
    try {
      if (constexpr std::string_view kWith = "with "; line.starts_with(kWith)) {
        const std::string name =
            std::filesystem::path(file).replace_filename(line.substr(kWith.size())).lexically_normal().string();
        if (std::ranges::find(outer, name) != outer.end()) throw Failure("the file includes itself");
        const auto part = readScript(name, outer);
        // Steps of the included file get the number of the `with` line, so fromLine and the
        // reports count in the outer file.
        for (Step step : part.value_or(std::vector<Step>{})) step.line = number, steps.push_back(std::move(step));
        // The inner call has already logged its errors with the name and the lines of that file.
        good &= part.has_value();
        continue;
      }
      steps.push_back(readStep(number, line));
      // The path counts from the folder of the script, not from the working folder.
      if (steps.back().command->name == "another")
        steps.back().text = std::filesystem::path(file).replace_filename(steps.back().text);
    } catch (const Failure& failure) {
      report(file, number, line, failure);
      good = false;
    }
  }
  return good ? std::optional(std::move(steps)) : std::nullopt;
}

// --- Playing

void repeat(Player& player, const Step& every) {
  // The function keeps its own parsed step, but refers to the player, which must outlive it.
  player.repeat(every.numbers[0], [&player, step = readStep(every.line, every.text)] {
    try {
      step.command->run(player, step);
    } catch (const Failure& failure) {
      // report() prints the line that is being played at that moment, so the message has to name
      // the repeated command.
      throw Failure("(repeated: " + step.source + ") " + failure.what());
    }
  });
}

/// Saves a picture of the screen after a line has failed.
void leavePicture(Player& player, const std::string& script, int line) {
  const std::string file =
      "build/failed/" + std::filesystem::path(script).stem().string() + "-" + std::to_string(line) + ".png";
  try {
    player.savePicture(file);
    engine::logError("picture: " + file);
  } catch (const Failure& failure) {
    // Swallowed, so that a picture that can't be saved doesn't keep playScript from reaching
    // killOthers.
    engine::logError(failure.what());
  }
}

}  // namespace

ScriptEnd playScript(const std::string& file, int fromLine, Game& game, Screen* screen, bool inRealTime) {
  const auto steps = readScript(file);
  if (!steps) return {false};
  Player player(game, screen);
  if (inRealTime) player.keepPace();
  for (const Step& step : *steps) {
    if (step.line < fromLine) continue;
    if (!step.command->run) return {true, step.command->name == "restart" ? step.line + 1 : 0};
    try {
      step.command->run(player, step);
    } catch (const Failure& failure) {
      report(file, step.line, step.source, failure);
      leavePicture(player, file, step.line);
      player.killOthers();
      return {false};
    }
  }
  try {
    player.waitForOthers();
  } catch (const Failure& failure) {
    // No line of the script belongs to this failure, hence the 0.
    report(file, 0, "another", failure);
    player.killOthers();
    return {false};
  }
  return {};
}

}  // namespace host
