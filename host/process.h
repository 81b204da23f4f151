#pragma once
#include <string>
#include <vector>

namespace host {

using Words = std::vector<std::string>;

/// Runs a program to its end and returns its exit code.
int runProgram(const Words& command);

/// Lets this process be killed when its parent dies.
void endWithParent();

/// A child process that ends with this object. It must end when its standard input is closed, so that it never outlives
/// its parent.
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
