// What a frame pays for a request that is kept until its answer has come.
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

#include "Classes/account/local_save.h"
#include "Classes/lib/ciphers/cipher.h"
#include "benchmarks/bars.h"
#include "engine/files/files.h"

namespace {

const Bar kKeeping{"milliseconds to keep a request", "Saving/request", "", 2};

/// As much as a player has after some months.
Json::Value fullBag() {
  Json::Value bag;
  for (int i = 0; i < 300; ++i) {
    Json::Value item;
    for (const char* key : {"A7", "A8", "A9", "AA", "AC", "AD", "AE", "AF", "AG", "AH", "BK", "BL", "id", "lv", "num"})
      item[key] = 1000 + i;
    bag["item"].append(item);
  }
  return bag;
}

void keepRequest(benchmark::State& state) {
  const std::string folder = std::filesystem::absolute("build/bench_saves/");  // a disk, not the memory
  engine::files().setWritablePath(folder);
  static double best = 1e9;
  static int number = 0;
  const std::string body = *qzDesEncrypt("12345678", fullBag().toStyledString(), DES_TEXT);
  LocalSave save;
  save.set("unsent", fullBag());
  for (auto _ : state) {
    Json::Value request;
    request["requestdata"] = body;
    request["requesttag"] = ++number;
    const auto start = std::chrono::steady_clock::now();
    save.set("cache", request);
    save.write();
    best = std::min(best, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  state.counters[kKeeping.name] = best;
  save.finish();
  std::filesystem::remove_all(folder);
}
BENCHMARK(keepRequest)->Name("Saving/request")->Iterations(1);

}  // namespace
