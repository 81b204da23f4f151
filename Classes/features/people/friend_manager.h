#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/people/person.h"
#include "Classes/lib/event.h"

/// Posted after a friend was added or removed, or after a friend's popularity has changed.
inline constexpr Event<> QZ_EVENT_FRIEND_LIST_CHANGED{"EVENT_FRIEND_LIST_CHANGED"};

/// The player's friends. Small gifts raise their popularity, for which there is a ranking.
class QZFriendManager final : public Feature<QZFriendManager> {
 public:
  static const std::vector<RequestType> kRequests;
  using People = std::vector<Ref<Person>>;

  bool requestMyFriendList();
  const People& getFriends() const { return friends_; }
  int getFriendAmountMax() const { return limit_; }
  bool isMyFriend(int rid) const { return Person::find(friends_, rid); }

  // --- These return false if it isn't possible; the player is told why.
  bool addFriend(int rid);
  bool addFriend(const std::string& name);
  bool delFriend(int rid);
  /// Gives items from the bag.
  bool requestToGivePopularity(int rid, int thing, int amount = 1);

  bool requestPopularityRankList();
  /// Returns the best players by rank, followed by the last ones, whose ranks are negative: -1 is the lowest.
  const People& getPopularityRankList() const { return popular_; }

 private:
  bool canAdd(const Person* friendAlready, const std::string& name) const;

  void listReceived(const Json::Value& reply);
  void added(const Json::Value& reply);
  void deleted(const Json::Value& reply, const Json::Value& asked);
  void popularityGiven(const Json::Value& reply, const Json::Value& asked);
  void rankingReceived(const Json::Value& reply);

  People friends_, popular_;
  int limit_ = 0;       // maximum number of friends
  bool known_ = false;  // whether the list was received
};

inline QZFriendManager& friends() { return *QZFriendManager::sharedManager(); }
