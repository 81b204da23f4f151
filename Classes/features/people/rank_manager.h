#pragma once
#include <string>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/features/people/person.h"
#include "Classes/items/item.h"

enum RANKING : int { RANKING_LEVEL, RANKING_POWER, RANKING_DUEL, RANKING_ARENA, RANKING_PET, RANKINGS };

/// Somebody in a ranking, because of what he has: points, a level, a strong pet.
struct Ranked {
  Ref<Person> who;  ///< he knows his rank
  int value = 0;
  int pet = 0;  ///< its record
};

/// A rare gift pack: who has found the best thing in it lately, and how many of those are left.
struct QZRankGiftPackObj {
  static const Fields<QZRankGiftPackObj>& fields();
  void finish(const Json::Value& json, Problems&);

  /// "九齿钉耙(永久) -3阶 +5"
  std::string getRewardName() const;

  struct Gainer {
    std::string name;
    long time;
  };
  Ref<QZItem> giftPack, reward;
  int leftCount = 0, category = 0;  // for how many days he has it: a number of the server's
  long restTime = 0;                // when there are new ones
  std::vector<Gainer> gainers;
};

/// Who is first on this server, and what one can see of him. All rankings come together, once an hour.
class QZRankManager final : public Feature<QZRankManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// False when they still hold.
  bool refreshRankList();
  const std::vector<Ranked>& getRanking(RANKING which) const { return rankings_[which]; }
  const std::vector<QZRankGiftPackObj>& getGiftPacks() const { return giftPacks_; }

  /// What he wears, and how strong he is. False when that was told within the last hour.
  bool requestRoleInfo(int rid);
  Person* getRole(int rid) const { return Person::find(roles_, rid); }  ///< null until then
  void forgetRole(int rid);                                             ///< he has changed

  bool requestPetInfo(int ownerRid);
  QZItem* getLastRequestPetItem() const { return pet_; }  ///< null when he has none

 private:
  void ranksReceived(const Json::Value& reply);
  bool roleReceived(const Json::Value& reply, const Json::Value& asked);
  void petReceived(const Json::Value& reply);

  std::vector<Ranked> rankings_[RANKINGS];
  std::vector<QZRankGiftPackObj> giftPacks_;
  Kept kept_, rolesKept_;
  std::vector<Ref<Person>> roles_;  // looked at lately
  Ref<QZItem> pet_;
};

inline QZRankManager& ranks() { return *QZRankManager::sharedManager(); }
