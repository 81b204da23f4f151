#pragma once
#include <optional>

#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"

/// Levels with a reward that can be earned and claimed once a day: those of the quicksand river and of the chaos gate.
/// The state is saved with the player.
class DayRewards final : public Feature<DayRewards> {
 public:
  static const std::vector<RequestType> kRequests;

  enum State : int { TO_EARN = 0, EARNED = 1, TAKEN = 2 };
  /// Returns nullopt for levels without a daily reward.
  std::optional<State> getState(int level) const;
  void levelWon(int level);
  /// Returns the possible rewards of a level. The player gets one of them.
  Bag::Items getRewards(int level) const;
  /// Claims the reward of a level. Returns false if it isn't earned or the bag is full. A reward that was already
  /// claimed, for example on another device, counts as claimed from then on.
  bool claim(int level);
  /// Allows another reward from each level whose reward was claimed. The player has paid for it; unclaimed rewards
  /// stay.
  void resetQuicksand();

  bool prophaseHandleAllError(const QZError* error) override;

 private:
  static void setState(int level, State state);
  Outcome rewardReceived(const Json::Value& reply, const Json::Value& asked);
};

inline DayRewards& dayRewards() { return *DayRewards::sharedManager(); }
