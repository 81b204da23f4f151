#pragma once
#include <string>
#include <vector>

namespace host {

using Words = std::vector<std::string>;

/// Runs a program to its end and answers its exit code.
int runProgram(const Words& command);

/// For a program that would go on for ever: it ends when the one dies that has started it.
void endWithParent();

/// A program that works for this one as long as the object lives: it must end when its standard input
/// does, so that it never outlives us.
class Helper {
 public:
  enum Says { toMe, toAll };  ///< what it prints: for `readLine`, or beside what this one prints
  explicit Helper(const Words& command, Says says = toMe);
  ~Helper() { finish(); }

  std::string readLine();  ///< what it prints; empty when it says no more
  void kill();             ///< at once, whatever it is doing
  bool isRunning();
  int finish();  ///< its exit code; -1 when it never ran, or was killed

 private:
  int process_ = -1, input_ = -1, output_ = -1;
};

}  // namespace host
