#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/people/person.h"
#include "Classes/lib/event.h"

/// A friend has come or gone, or somebody has become more popular.
inline constexpr Event<> QZ_EVENT_FRIEND_LIST_CHANGED{"EVENT_FRIEND_LIST_CHANGED"};

/// The player's friends. He makes them popular with small gifts, and sees who is the most popular of all.
class QZFriendManager final : public Feature<QZFriendManager> {
 public:
  static const std::vector<RequestType> kRequests;
  using People = std::vector<Ref<Person>>;

  bool requestMyFriendList();
  const People& getFriends() const { return friends_; }
  int getFriendAmountMax() const { return limit_; }
  bool isMyFriend(int rid) const { return Person::find(friends_, rid); }

  // --- False when he can't; then he reads why.
  bool addFriend(int rid);
  bool addFriend(const std::string& name);
  bool delFriend(int rid);
  /// So many of a thing from his bag.
  bool requestToGivePopularity(int rid, int thing, int amount = 1);

  bool requestPopularityRankList();
  /// By rank; the last of all follow with negative ones, to -1.
  const People& getPopularityRankList() const { return popular_; }

 private:
  bool canAdd(const Person* friendAlready, const std::string& name) const;

  void listReceived(const Json::Value& reply);
  void added(const Json::Value& reply);
  void deleted(const Json::Value& reply, const Json::Value& asked);
  void popularityGiven(const Json::Value& reply, const Json::Value& asked);
  void rankingReceived(const Json::Value& reply);

  People friends_, popular_;
  int limit_ = 0;       // of friends
  bool known_ = false;  // whether these are all
};

inline QZFriendManager& friends() { return *QZFriendManager::sharedManager(); }
