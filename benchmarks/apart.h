#pragma once
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <deque>
#include <functional>
#include <thread>
#include <vector>

/// Calls each function in a process of its own, as many at once as there are processors. Otherwise the memory that a
/// game leaves behind would influence the next measurement. The result of a process that failed is empty.
template <class Result>
std::vector<Result> runApart(const std::vector<std::function<Result()>>& runs) {
  static_assert(std::is_trivially_copyable_v<Result>);
  struct Child {
    pid_t process;
    int end;
    size_t run;
  };
  std::deque<Child> children;
  std::vector<Result> results(runs.size());
  const auto receiveOne = [&] {
    const Child child = children.front();
    children.pop_front();
    if (read(child.end, &results[child.run], sizeof(Result)) != sizeof(Result)) results[child.run] = {};
    close(child.end);
    waitpid(child.process, nullptr, 0);
  };
  for (size_t i = 0; i < runs.size(); ++i) {
    if (children.size() == std::thread::hardware_concurrency()) receiveOne();
    int ends[2];
    if (pipe(ends) != 0) break;
    const pid_t child = fork();
    if (child == 0) {
      if (!std::freopen("/dev/null", "w", stdout)) _exit(1);  // hides the game's output
      const Result result = runs[i]();
      _exit(write(ends[1], &result, sizeof result) == sizeof result ? 0 : 1);
    }
    close(ends[1]);
    children.push_back({child, ends[0], i});
  }
  while (!children.empty()) receiveOne();
  return results;
}
