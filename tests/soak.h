#pragma once
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <random>
#include <string>
#include <string_view>

#include "tests/damage.h"

/// The rounds of a test that tries whatever chance brings: some, each time the same ones, or a minute of new ones in
/// `./test soak`. Whoever fails in a round leaves what he was given in build/damaged/.
///   for (Soak soak("skeleton", 100); soak.goesOn();) read(soak.damaged(good));
class Soak {
 public:
  Soak(std::string name, int rounds) : file_("build/damaged/" + std::move(name)), rounds_(rounds) {
    if (!isWanted()) return;
    seed_ = std::random_device()();
    dice.seed(seed_);
    ends_ = std::chrono::steady_clock::now() + std::chrono::minutes(1);
  }
  ~Soak() {
    if (!testing::Test::HasFailure()) std::filesystem::remove(file_);
  }
  static bool isWanted() {
    const char* word = std::getenv("TEST_WORD");
    return word && std::string_view(word) == "soak";
  }

  bool goesOn() {
    if (testing::Test::HasFailure()) return false;
    return seed_ ? std::chrono::steady_clock::now() < ends_ : rounds_-- > 0;
  }

  /// For a round of many steps: what repeats them. The file then says, for example: SOAK_SEED=17
  unsigned seed() {
    const char* wanted = std::getenv("SOAK_SEED");
    const unsigned seed = wanted ? static_cast<unsigned>(std::atoi(wanted)) : dice();
    keep("SOAK_SEED=" + std::to_string(seed) + "\n");
    return seed;
  }

  /// The same with a fault or some: in its JSON, if it is any, or else in its bytes.
  std::string damaged(const std::string& whole) {
    const auto json = dice() % 4 ? readJson(whole) : std::nullopt;
    std::string bad = json ? ::damaged(*json, dice).toStyledString() : whole;
    while (!json || dice() % 4 == 0) {
      damageBytes(bad, dice);
      if (dice() % 2) break;
    }
    return keep(std::move(bad));
  }
  /// What the reader is about to get.
  std::string keep(std::string bytes) const {
    std::filesystem::create_directories("build/damaged");
    std::ofstream(file_, std::ios::binary) << bytes;
    return bytes;
  }

  std::minstd_rand dice{1};

 private:
  std::string file_;
  int rounds_;
  unsigned seed_ = 0;
  std::chrono::steady_clock::time_point ends_;
};
