#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/levels/level_enemies.h"
#include "Classes/levels/level_progress.h"
#include "Classes/levels/reward_cards.h"

inline constexpr std::string_view TAG_REQUEST_ENTER_LEVEL_MODE_QUERY_PRICE = "REQUEST_ENTER_LEVEL_MODE_QUERY_PRICE",
                                  TAG_REQUEST_ENTER_LEVEL_MODE_QUERY_ENTER = "REQUEST_ENTER_LEVEL_MODE_QUERY_ENTER",
                                  TAG_REQUEST_BUY_LEVEL_ENTRY = "REQUEST_BUY_LEVEL_ENTRY",
                                  TAG_REQUEST_LEAVE_LEVEL = "REQUEST_LEAVE_LEVEL",
                                  TAG_REQUEST_LEVEL_LOTTERY = "REQUEST_LEVEL_LOTTERY",
                                  TAG_REQUEST_LEVEL_DATA = "REQUEST_LEVEL_DATA";

enum ENTER_LEVEL_MODE : int {
  ENTER_ASK_PRICE = 1,
  ENTER_ANEW = 2,   ///< for its price; what was left is given up
  ENTER_RESET = 3,  ///< the same, after the server has reset the level
  ENTER_GO_ON = 4,
};
enum LEAVE_LEVEL_MODE : int {
  LEAVE_WON = 1,
  LEAVE_LOST = 2,
  LEAVE_ABORTED = 3,        ///< the player may go on later, if the level is of such a kind
  LEAVE_TO_NEXT_FLOOR = 4,  ///< he goes on at once
};

/// The player's way into a level, from his wish to its first frame.
struct EnterLevelQueryInfo : Object {
  QZCookedNum<int> levelID, levelNum = 1, progressID;
  ENTER_LEVEL_MODE mode = ENTER_ASK_PRICE;
  bool canGoOn = false;
  bool isUseHire = false;                     ///< somebody whom he has hired fights in his place
  Ref<QZLevelSpotInfo> initialLevelSpotInfo;  ///< where he begins; null = as the level's data says
  Ref<QZItem> price;                          ///< in a currency, once the server has named it
  /// Who asks him about the price, in place of the usual question. It ends with `requestToEnter` or `stayOut`.
  Callback<EnterLevelQueryInfo*> offer;
  Ref<QZItem> key;  ///< opens it instead of what that usually costs
  // What he has given for it already. He gets it back if he isn't let in.
  Ref<QZItem> ticket;
  bool usedFreeEntry = false;
};

/// The end of a level, and where the player goes from there.
struct LeaveLevelQueryInfo {
  QZCookedNum<int> levelID;
  LEAVE_LEVEL_MODE mode = LEAVE_ABORTED;
  GameStates::GLOBAL_STATE destState = GameStates::STATE_NONE;  ///< none: he stays, to see his reward
  unsigned nextLevel = 0;                                       ///< or he goes straight on in that one
  int saveFlags = 15;                                           ///< what has changed (SavedGame)
  long entryTime = 0;
  Json::Value fromSpot = Json::objectValue;  ///< what the level's spot reports beside
};

/// The singleton that knows all about levels: how far the player has come, how he enters and leaves one, who waits
/// there for him, and what he gets for it.
class QZLevelManager final : public Feature<QZLevelManager>,
                             public LevelProgress,
                             public LevelEnemies,
                             public RewardCards {
 public:
  static const std::vector<RequestType> kRequests;

  // --- Entering (entering.cpp). Once the server agrees, the battle loads.
  void enterLevel(int id, int floor, ENTER_LEVEL_MODE mode, int progressId = 0,
                  Callback<EnterLevelQueryInfo*> offer = {});
  void requestToEnter(EnterLevelQueryInfo* query);
  void stayOut(EnterLevelQueryInfo* query);
  /// Straight into it, as he who has been let in already: to where he goes on.
  void play(int id);
  ENTER_LEVEL_MODE getPreferredLevelEnterMode(int id) const;
  /// An item with which he wants to enter next.
  QZ_PROPERTY(Ref<QZItem>, getHoldedEnterKey, setHoldedEnterKey);
  bool refreshLevelFreeInfo(const Json::Value& byLevel);
  int getFreeEntries(int id) const;
  /// What the server knows of a place's levels: from where they can be gone on with. False when there is nothing to
  /// ask.
  bool requestLevelData(int superId);
  /// The level can't go on. The player hears why, and leaves it if he is there.
  void levelResetByServer(int id, const QZError* error);
  /// What he has given for a level in which he hasn't arrived yet. If the game ends meanwhile, he has it again.
  Json::Value getTicketJson() const;
  bool returnTicket(const Json::Value& json);

  // --- Leaving (leaving.cpp)
  /// He has won from now on, with all that this brings, though the game may end before he sees the result. That counts
  /// his stars, and leaves the level with the same `entryTime`.
  void levelWon(int id, long entryTime);
  /// The answer brings the reward; if there is none the player may try again.
  void leaveLevel(const LeaveLevelQueryInfo& query);
  /// Takes a card: it costs points when others have been thrown away.
  bool requestToLotteryLevelPassedCard(int id);

  // --- Drops
  /// Nothing when the level doesn't say what this enemy leaves. With `clear` it can be had only once.
  std::optional<QZLevelSpotInfo::Items> getDrops(int id, const QZGameObj* enemy, bool clear) const;
  /// What any enemy may leave, more or less often: weights of a million.
  struct GlobalDrop {
    Ref<QZItem> item;
    QZCookedNum<int> probability;
  };
  const std::vector<GlobalDrop>& getGlobalDropList() const { return globalDrops_; }
  int getGlobalDropListVersion() const { return globalDropsVersion_; }
  void updateGlobalDropList(const Json::Value& json);

  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;
  void errorHandledElsewhere(const QZError* error) override;

 private:
  bool holdsKey(int itemId) const override;

  bool canGoOn(int id) const;
  void refuse(const std::string& text);
  void chooseHero(EnterLevelQueryInfo* query);
  void payEntry(EnterLevelQueryInfo* query);
  void payTicket(EnterLevelQueryInfo* query, QZItem* ticket);
  void useFreeEntry(EnterLevelQueryInfo* query);
  void ticketUsed();
  void giveBack(EnterLevelQueryInfo& query);
  void chooseStart(EnterLevelQueryInfo& query);
  void addEntryTo(Json::Value& body) const;
  void entryAnswered(const Json::Value& reply);
  void priceReceived(const Json::Value& reply, EnterLevelQueryInfo* query);
  Outcome entryBought(const Json::Value& reply, const Json::Value& asked, EnterLevelQueryInfo* query);
  void levelOpened(const Json::Value& reply, EnterLevelQueryInfo* query);
  void notOpened(const Json::Value& reply, EnterLevelQueryInfo& query);
  bool readStart(const Json::Value& reply, EnterLevelQueryInfo& query);
  void settleIn(EnterLevelQueryInfo& query);
  void goIn(EnterLevelQueryInfo& query);
  void levelDataReceived(const Json::Value& reply, const Json::Value& asked);

  void noteVictory(const LeaveLevelQueryInfo& end);
  void reportEnd();
  void askToReportAgain(const QZError* error);
  void addTo(Json::Value& body) override;
  void levelLeft(const Json::Value& reply, Box<int>* level);
  bool returnToGuild(int level, const Json::Value& reply);
  void goOut(float delay);
  Outcome prizeReceived(const Json::Value& reply, Box<int>* level);

  std::map<int, QZCookedNum<int>> freeEntries_;
  Weak<EnterLevelQueryInfo> entering_;
  Ref<QZItem> ticket_;  // that he has given for a level, but he isn't in yet
  LeaveLevelQueryInfo lastLeave_;
  std::vector<GlobalDrop> globalDrops_;
  int globalDropsVersion_ = 0;
};

inline QZLevelManager& levels() { return *QZLevelManager::sharedManager(); }
