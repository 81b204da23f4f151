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

/// The rounds of a randomised test: usually a few, with the same seed each time. `./test soak` runs the tests with
/// "soak" in their names, each with new rounds for a minute. The input of a failed round is saved in build/damaged/.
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

  /// Returns a seed for a round of many steps, and saves it. To repeat a failed round, set SOAK_SEED to the number in
  /// the saved file.
  unsigned seed() {
    const char* wanted = std::getenv("SOAK_SEED");
    const unsigned seed = wanted ? static_cast<unsigned>(std::atoi(wanted)) : dice();
    keep("SOAK_SEED=" + std::to_string(seed) + "\n");
    return seed;
  }

  /// Returns the text with one or more faults: in its JSON, or in its bytes.
  std::string damaged(const std::string& whole) {
    const auto json = dice() % 4 ? readJson(whole) : std::nullopt;
    std::string bad = json ? ::damaged(*json, dice).toStyledString() : whole;
    while (!json || dice() % 4 == 0) {
      damageBytes(bad, dice);
      if (dice() % 2) break;
    }
    return keep(std::move(bad));
  }
  /// Saves the input of this round, and returns it.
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
