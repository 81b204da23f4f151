#pragma once
#include <string>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/features/people/person.h"
#include "Classes/items/item.h"

enum RANKING : int { RANKING_LEVEL, RANKING_POWER, RANKING_DUEL, RANKING_ARENA, RANKING_PET, RANKINGS };

/// An entry in a ranking: a player, and the value that counts.
struct Ranked {
  Ref<Person> who;  ///< the player; `getRank` returns the rank
  int value = 0;
  int pet = 0;  ///< id of the pet's data record, in the ranking of pets
};

/// A rare gift pack: who has recently won its best item, and how many packs are left.
struct QZRankGiftPackObj {
  static const Fields<QZRankGiftPackObj>& fields();
  void finish(const Json::Value& json, Problems&);

  /// For example "九齿钉耙(永久) -3阶 +5"
  std::string getRewardName() const;

  struct Gainer {
    std::string name;
    long time;
  };
  Ref<QZItem> giftPack, reward;
  /// category: the server's number for how long the winner can use the reward
  int leftCount = 0, category = 0;
  long restTime = 0;  // when the next packs arrive
  std::vector<Gainer> gainers;
};

/// The rankings of this server, and details of the players in them. All rankings are loaded together, and cached for up
/// to an hour.
class QZRankManager final : public Feature<QZRankManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Returns false if the loaded rankings are still valid.
  bool refreshRankList();
  const std::vector<Ranked>& getRanking(RANKING which) const { return rankings_[which]; }
  const std::vector<QZRankGiftPackObj>& getGiftPacks() const { return giftPacks_; }

  /// Requests a player's gear and attributes. Returns false if they are in the cache.
  bool requestRoleInfo(int rid);
  Person* getRole(int rid) const { return Person::find(roles_, rid); }  ///< null until they are loaded
  void forgetRole(int rid);  ///< call this when the player's hero has changed

  bool requestPetInfo(int ownerRid);
  QZItem* getLastRequestPetItem() const { return pet_; }  ///< null if the player has none

 private:
  void ranksReceived(const Json::Value& reply);
  bool roleReceived(const Json::Value& reply, const Json::Value& asked);
  void petReceived(const Json::Value& reply);

  std::vector<Ranked> rankings_[RANKINGS];
  std::vector<QZRankGiftPackObj> giftPacks_;
  Kept kept_, rolesKept_;
  std::vector<Ref<Person>> roles_;  // recently viewed players
  Ref<QZItem> pet_;
};

inline QZRankManager& ranks() { return *QZRankManager::sharedManager(); }
