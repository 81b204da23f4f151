#pragma once
#include <optional>

#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"

/// Levels that give something once a day to who has won them: those of the quicksand river and of the chaos gate. What
/// he has earned and got is saved with the player.
class DayRewards final : public Feature<DayRewards> {
 public:
  static const std::vector<RequestType> kRequests;

  enum State : int { TO_EARN = 0, EARNED = 1, TAKEN = 2 };
  /// Nothing for levels without a daily reward.
  std::optional<State> getState(int level) const;
  void levelWon(int level);
  /// One of these.
  Bag::Items getRewards(int level) const;
  /// The player reads why not. One that he has got already, on another device say, counts as taken from then on.
  bool claim(int level);
  /// He may earn once more what he has taken. He has paid for it; what still waits for him stays his.
  void resetQuicksand();

  bool prophaseHandleAllError(const QZError* error) override;

 private:
  static void setState(int level, State state);
  Outcome rewardReceived(const Json::Value& reply, const Json::Value& asked);
};

inline DayRewards& dayRewards() { return *DayRewards::sharedManager(); }
