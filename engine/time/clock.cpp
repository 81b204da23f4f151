#include "engine/time/clock.h"

#include <chrono>

namespace engine {
namespace {

std::function<double()>& another() {
  static auto* clock = new std::function<double()>;
  return *clock;
}

}  // namespace

double wallClock() {
  if (another()) return another()();
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void setWallClock(std::function<double()> clock) { another() = std::move(clock); }

}  // namespace engine
