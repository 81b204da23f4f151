#include <benchmark/benchmark.h>

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <optional>
#include <regex>
#include <set>

#include "benchmarks/bars.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"
#include "host/screen.h"

namespace {

constexpr int kMaxRounds = 6;

/// Keeps the shortest time of each benchmark, which other load on the machine has affected least.
class Best final : public benchmark::BenchmarkReporter {
 public:
  bool ReportContext(const Context&) override { return true; }
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.error_occurred) errors_.insert(run.run_name.function_name + ": " + run.error_message);
      if (run.run_type != Run::RT_Iteration || run.error_occurred) continue;
      const double time = run.real_accumulated_time / static_cast<double>(run.iterations);
      const auto at = times_.emplace(run.run_name.function_name, time).first;
      at->second = std::min(at->second, time);
      for (const auto& [name, counter] : run.counters) counts_[name] = counter;
    }
  }

  void print() const {
    for (const auto& error : errors_) std::printf("%s\n", error.c_str());
    for (const auto& [name, seconds] : times_) std::printf("%-50s %12.3f us\n", name.c_str(), seconds * 1e6);
  }

  /// Returns the measured value for a limit, or `nullopt` if it wasn't measured.
  std::optional<double> figure(const Bar& bar) const {
    const auto found = [](const auto& map, const std::string& key) {
      const auto at = map.find(key);
      return at == map.end() ? std::nullopt : std::optional(at->second);
    };
    if (bar.against.empty()) return found(counts_, bar.name);
    const auto one = found(times_, bar.measured), other = found(times_, bar.against);
    return one && other ? std::optional(*one / *other) : std::nullopt;
  }

 private:
  std::map<std::string, double> times_, counts_;
  std::set<std::string> errors_;
};

/// Returns a regular expression for names that contain the word, in any case.
std::string patternFor(const std::string& word) {
  std::string pattern;
  for (unsigned char letter : word)
    pattern += std::string{'[', static_cast<char>(std::tolower(letter)), static_cast<char>(std::toupper(letter)), ']'};
  return pattern.empty() ? "." : pattern;
}

bool isAskedFor(const Bar& bar, const std::string& word) {
  return std::regex_search(bar.measured, std::regex(patternFor(word)));
}

}  // namespace

std::vector<const Bar*>& allBars() {
  static std::vector<const Bar*> all;
  return all;
}

Bar::Bar(std::string n, std::string m, std::string a, double l)
    : name(std::move(n)), measured(std::move(m)), against(std::move(a)), limit(l) {
  allBars().push_back(this);
}

int main(int count, char** words) {
  // Interleaves the benchmarks to compare, so that other load on the machine affects them equally.
  const char* flags[] = {"bench",
                         "--benchmark_min_time=0.01",
                         "--benchmark_min_warmup_time=0.01",
                         "--benchmark_repetitions=30",
                         "--benchmark_enable_random_interleaving=true",
                         nullptr};
  int flagCount = 5;
  benchmark::Initialize(&flagCount, const_cast<char**>(flags));

  setenv("LP_NUM_THREADS", "0",
         0);  // Mesa then draws in this thread: its own threads would compete with other programs
  const auto screen = host::Screen::openHidden(480, 320);
  engine::director().setFrameSize({480, 320});
  engine::files().setWritablePath("build/fast/");
  engine::files().setSearchPaths({kGameFiles});

  Best best;
  const std::string word = count > 1 ? words[1] : "";
  std::string pattern = patternFor(word);
  for (int round = 0; round < kMaxRounds && !pattern.empty(); ++round) {
    if (benchmark::RunSpecifiedBenchmarks(&best, pattern) == 0) return 1;
    pattern.clear();  // measures missed limits again: other programs may have needed the machine
    for (const Bar* bar : allBars())
      if (best.figure(*bar).value_or(0) > bar->limit)
        for (const auto& name : {bar->measured, bar->against})
          if (!name.empty()) pattern += (pattern.empty() ? "^" : "|^") + name + "(/|$)";
  }

  engine::director().clear();
  best.print();
  bool held = true;
  for (const Bar* bar : allBars()) {
    if (!isAskedFor(*bar, word)) continue;
    const auto figure = best.figure(*bar);
    const char* verdict = !figure ? "  NOT MEASURED" : *figure > bar->limit ? "  MISSED" : "";
    held &= !*verdict;
    std::printf("%-50s ratio %6.2f  limit %g%s\n", bar->name.c_str(), figure.value_or(0), bar->limit, verdict);
  }
  return held ? 0 : 1;
}
