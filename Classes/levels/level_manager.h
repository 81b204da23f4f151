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
  ENTER_ANEW = 2,   ///< starts from the beginning for the usual price, and drops the checkpoint
  ENTER_RESET = 3,  ///< pays for a reset of the level, and starts from the beginning
  ENTER_GO_ON = 4,
};
enum LEAVE_LEVEL_MODE : int {
  LEAVE_WON = 1,
  LEAVE_LOST = 2,
  LEAVE_ABORTED = 3,        ///< the player may resume the level, if its kind allows that
  LEAVE_TO_NEXT_FLOOR = 4,  ///< the next floor begins at once
};

/// The state of entering a level, from the player's tap until the level loads.
struct EnterLevelQueryInfo : Object {
  QZCookedNum<int> levelID, levelNum = 1, progressID;
  ENTER_LEVEL_MODE mode = ENTER_ASK_PRICE;
  bool canGoOn = false;
  bool isUseHire = false;                     ///< a hired hero fights in place of the player's own
  Ref<QZLevelSpotInfo> initialLevelSpotInfo;  ///< the checkpoint to start from; null: the beginning
  Ref<QZItem> price;                          ///< as an item of the currency; null until the server has sent it
  /// Replaces the usual question about the price. It must call `requestToEnter` or `stayOut`.
  Callback<EnterLevelQueryInfo*> offer;
  Ref<QZItem> key;  ///< an item that opens the level instead of the usual price
  // The payment so far: a ticket or a free entry. It is returned if the level can't be entered.
  Ref<QZItem> ticket;
  bool usedFreeEntry = false;
};

/// The end of a level, and the player's next destination.
struct LeaveLevelQueryInfo {
  QZCookedNum<int> levelID;
  LEAVE_LEVEL_MODE mode = LEAVE_ABORTED;
  /// scene to go to; STATE_NONE: stays on the current screen
  GameStates::GLOBAL_STATE destState = GameStates::STATE_NONE;
  unsigned nextLevel = 0;  ///< level that follows at once; 0: none
  int saveFlags = 15;      ///< changed parts of the saved game (SavedGame)
  long entryTime = 0;
  Json::Value fromSpot = Json::objectValue;  ///< additional data from the level's spot info
};

/// Everything about levels: the player's progress, entering and leaving, enemies and rewards.
class QZLevelManager final : public Feature<QZLevelManager>,
                             public LevelProgress,
                             public LevelEnemies,
                             public RewardCards {
 public:
  static const std::vector<RequestType> kRequests;

  // --- Entering (entering.cpp). The battle loads after the server has agreed.
  void enterLevel(int id, int floor, ENTER_LEVEL_MODE mode, int progressId = 0,
                  Callback<EnterLevelQueryInfo*> offer = {});
  void requestToEnter(EnterLevelQueryInfo* query);
  void stayOut(EnterLevelQueryInfo* query);
  /// Starts a level without asking the server, at the player's checkpoint.
  void play(int id);
  ENTER_LEVEL_MODE getPreferredLevelEnterMode(int id) const;
  /// An item that will be used for the next entry.
  QZ_PROPERTY(Ref<QZItem>, getHoldedEnterKey, setHoldedEnterKey);
  bool refreshLevelFreeInfo(const Json::Value& byLevel);
  int getFreeEntries(int id) const;
  /// Requests the checkpoints of a place's levels. Returns false if there is nothing to request.
  bool requestLevelData(int superId);
  /// Call this when the server has reset a level. The player is told, and leaves the level if it is running.
  void levelResetByServer(int id, const QZError* error);
  /// Returns the ticket for a level that hasn't started yet, to be saved. If the game ends before the level starts, the
  /// player gets the ticket back.
  Json::Value getTicketJson() const;
  bool returnTicket(const Json::Value& json);

  // --- Leaving (leaving.cpp)
  /// Records the victory with one star, and its effects, since the game may end before the result is shown. Afterwards,
  /// call `passSubLevel` with all stars, and `leaveLevel` with the same `entryTime`.
  void levelWon(int id, long entryTime);
  /// Reports the end of a level. The reply contains the reward. If the report fails, the player can try again.
  void leaveLevel(const LeaveLevelQueryInfo& query);
  /// Draws a card. It costs points if others were removed before.
  bool requestToLotteryLevelPassedCard(int id);

  // --- Drops
  /// Returns what an enemy drops, or nullopt if its own table row decides. With `clear`, it can be dropped only once.
  std::optional<QZLevelSpotInfo::Items> getDrops(int id, const QZGameObj* enemy, bool clear) const;
  /// An item that any enemy may drop. `probability`: its share of these drops, in millionths.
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
  Ref<QZItem> ticket_;  // used for a level that hasn't started yet
  LeaveLevelQueryInfo lastLeave_;
  std::vector<GlobalDrop> globalDrops_;
  int globalDropsVersion_ = 0;
};

inline QZLevelManager& levels() { return *QZLevelManager::sharedManager(); }
