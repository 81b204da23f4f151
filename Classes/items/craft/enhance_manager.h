#pragma once
#include <array>
#include <string>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/items/gear/gear.h"
namespace engine {
class Node;
}

/// What the player puts in to raise a piece of equipment by one level.
struct Enhancing {
  Ref<Gear> piece;
  std::array<Ref<QZItem>, 3> stones;  ///< one of each; null where there is none
  Ref<QZItem> luckyRune;              ///< raises the chance
  Ref<QZItem> graceRune;              ///< keeps the level when it fails
  bool isRehearsal = false;           ///< in a lesson: it succeeds, and the server isn't asked

  /// What stones and rune add to the chance, in percent.
  float calculateEnhancePercent() const;
};

/// How it went.
struct Enhanced {
  Ref<Gear> piece;
  bool succeeded = false;
  bool demoted = false;  ///< one level less
  float rpGained = 0;    ///< the next try is more probable
};

/// Enhances equipment. Whether it succeeds is decided here, and the server hears of it at once.
class QZEnhanceManager final : public Feature<QZEnhanceManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Empty, or why it hasn't begun. `done` hears how it went once the server has it. Otherwise all is as before.
  std::string enhance(Node& board, const Enhancing& what, Callback<Enhanced> done);

  /// No piece gets further above its hero.
  static bool isEnhanceLevelExcess(int level);

  // --- At times the server makes it easier, by the level from which a piece is raised
  float getEnhanceActicityAddition(int level) const;  ///< in percent
  int getEnhanceActivityVersion() const { return activityVersion_; }
  bool handleEnhanceActivityRefresh(const Json::Value& activity);

 private:
  Enhanced attempt(const Enhancing& what) const;
  void enhanced(const Json::Value&) {}

  std::vector<QZCookedNum<int>> activity_;  // in hundredths of a percent
  QZCookedNum<int> activityVersion_;
};
