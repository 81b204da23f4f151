#include "host/process.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <utility>

#include "engine/core/log.h"

namespace host {
namespace {

/// Starts a process with these files as standard input and output. Returns its id, or -1.
int start(Words command, int input, int output) {
  std::vector<char*> words;
  for (auto& word : command) words.push_back(word.data());
  words.push_back(nullptr);
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, input, STDIN_FILENO);
  posix_spawn_file_actions_adddup2(&files, output, STDOUT_FILENO);
  // Without this call, a connection that this process closes would stay open in the new one.
  posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
  pid_t process = -1;
  if (posix_spawn(&process, words[0], &files, nullptr, words.data(), environ) != 0) {
    engine::logError("can't run " + command[0]);
    process = -1;
  }
  posix_spawn_file_actions_destroy(&files);
  return process;
}

int waitFor(int process) {
  int status = 0;
  if (process < 0 || waitpid(process, &status, 0) != process) return -1;
  return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

}  // namespace

int runProgram(const Words& command) { return waitFor(start(command, STDIN_FILENO, STDOUT_FILENO)); }

void endWithParent() { prctl(PR_SET_PDEATHSIG, SIGKILL); }

Helper::Helper(const Words& command, Says says) {
  int in[2], out[2];
  if (pipe2(in, O_CLOEXEC) != 0) return;
  if (pipe2(out, O_CLOEXEC) != 0) return;
  process_ = start(command, in[0], says == toAll ? STDOUT_FILENO : out[1]);
  close(in[0]);
  close(out[1]);
  input_ = in[1];
  output_ = out[0];
}

std::string Helper::readLine() {
  std::string line;
  for (char letter = 0; read(output_, &letter, 1) == 1 && letter != '\n';) line += letter;
  return line;
}

void Helper::kill() {
  if (process_ > 0) ::kill(process_, SIGKILL);
}

/// Doesn't reap the process, so that `finish` still gets its exit code.
bool Helper::isRunning() {
  siginfo_t ended{};
  return process_ > 0 && waitid(P_PID, static_cast<id_t>(process_), &ended, WEXITED | WNOHANG | WNOWAIT) == 0 &&
         ended.si_pid == 0;
}

int Helper::finish() {
  for (int* file : {&input_, &output_})
    if (*file >= 0) close(std::exchange(*file, -1));
  return waitFor(std::exchange(process_, -1));
}

}  // namespace host
