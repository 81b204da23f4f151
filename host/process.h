#pragma once
#include <string>
#include <vector>

namespace host {

using Words = std::vector<std::string>;

/// Runs a program to its end and returns its exit code.
int runProgram(const Words& command);

/// Lets this process be killed when its parent dies.
void endWithParent();

/// A child process. The destructor closes the process's standard input, and waits until it has ended. Kill a process
/// that neither ends by itself nor watches its input.
class Helper {
 public:
  enum Says { toMe, toAll };  ///< target of the output: `readLine`, or the parent's standard output
  explicit Helper(const Words& command, Says says = toMe);
  ~Helper() { finish(); }

  std::string readLine();  ///< returns a line of its output, or "" at the end
  void kill();
  bool isRunning();
  int finish();  ///< waits for its end, and returns its exit code; -1 if it never ran, or was killed

 private:
  int process_ = -1, input_ = -1, output_ = -1;
};

}  // namespace host
