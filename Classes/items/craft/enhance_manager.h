#pragma once
#include <array>
#include <string>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/items/gear/gear.h"
namespace engine {
class Node;
}

/// The ingredients for raising a piece of gear by one level.
struct Enhancing {
  Ref<Gear> piece;
  std::array<Ref<QZItem>, 3> stones;  ///< one stone for each slot; null = none
  Ref<QZItem> luckyRune;              ///< raises the chance of success
  Ref<QZItem> graceRune;              ///< keeps the level after a failure
  bool isRehearsal = false;           ///< for lessons: always succeeds, and sends no request

  /// Returns the chance from stones and rune, in percent.
  float calculateEnhancePercent() const;
};

/// The result of an attempt.
struct Enhanced {
  Ref<Gear> piece;
  bool succeeded = false;
  bool demoted = false;  ///< the piece has lost a level
  float rpGained = 0;    ///< added to the chance of the next attempt
};

/// Enhances gear. The game decides whether it succeeds, and tells the server at once.
class QZEnhanceManager final : public Feature<QZEnhanceManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Returns an empty text if the attempt has begun, otherwise the reason why not. `done` is called after the server
  /// has confirmed the result. If the request fails, nothing changes.
  std::string enhance(Node& board, const Enhancing& what, Callback<Enhanced> done);

  /// Returns whether the level is more than ten above the hero's: then the piece can't be enhanced further.
  static bool isEnhanceLevelExcess(int level);

  // --- Temporary bonuses from the server, by the level of the piece
  float getEnhanceActicityAddition(int level) const;  ///< in percent
  int getEnhanceActivityVersion() const { return activityVersion_; }
  bool handleEnhanceActivityRefresh(const Json::Value& activity);

 private:
  Enhanced attempt(const Enhancing& what) const;
  void enhanced(const Json::Value&) {}

  std::vector<QZCookedNum<int>> activity_;  // in hundredths of a percent
  QZCookedNum<int> activityVersion_;
};
