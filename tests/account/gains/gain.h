#pragma once
#include <initializer_list>
#include <vector>

/// Something that a player may gain, and how much of it he has. Each feature enters its own, in a file of this folder:
///   const Gains gains = {{"spirit", [] { bag().addSpirit(70); }, [] { return bag().getSpirit(); }}};
/// progress_test.cpp ends the game after each, wherever he is, and looks whether he still has it.
struct Gain {
  const char* what;
  void (*gain)();
  long long (*has)();
  bool answered = false;  ///< the server gives it
};

struct Gains {
  Gains(std::initializer_list<Gain> own) { all().insert(all().end(), own); }
  static std::vector<Gain>& all() {
    static std::vector<Gain> entered;
    return entered;
  }
};
