#pragma once
#include <algorithm>

#include "Classes/lib/json_values.h"
#include "Classes/lib/texts.h"

// Readers for rows of `Fields` whose values come from other players: {"remaintimes", &B::remainTimes, readCount}.

/// Reads a number that the game calculates with: limits it to 0 and above, and to values that can't overflow.
template <class M>
void readCount(const Json::Value& from, M& into, Problems& problems) {
  using Number = json_values::Number<M>;
  constexpr int64_t kMax = sizeof(Number) > 4 ? 1'000'000'000'000 : 1'000'000'000;
  int64_t number = 0;
  const size_t before = problems.size();
  readValue(from, number, problems);
  if (problems.size() == before) into = static_cast<Number>(std::clamp<int64_t>(number, 0, kMax));
}

/// Reads the name of another player or of a guild.
inline void readForeignName(const Json::Value& from, std::string& into, Problems& problems) {
  readValue(from, into, problems);
  into = qzForeignName(std::move(into));
}
