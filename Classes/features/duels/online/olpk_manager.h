#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/app/requests/socket_wait.h"
#include "Classes/features/duels/online/olpk_room.h"
#include "Classes/features/way_back.h"
#include "Classes/lib/event.h"

namespace engine {
class Link;
}
class OnlineDuel;

// Events of the lobby and the game server.
inline constexpr Event<> QZ_EVENT_OLPK_LOBBY_REFRESHED{"OLPK_LOBBY_REFRESHED"},
    QZ_EVENT_OLPK_CREATE_ROOM_FINISHED{"OLPK_CREATE_ROOM_FINISHED"},  ///< if it has failed, there is no room
    QZ_EVENT_OLPK_ENTER_ROOM_FINISHED{"OLPK_ENTER_ROOM_FINISHED"},    ///< if it has failed, there is no room
    QZ_EVENT_OLPK_ROOM_REFRESHED{"OLPK_ROOM_REFRESHED"}, QZ_EVENT_OLPK_SOMEONE_QUIT_ROOM{"OLPK_SOMEONE_QUIT_ROOM"},
    QZ_EVENT_OLPK_SOMEONE_CANCEL_PREPARATION{"OLPK_SOMEONE_CANCEL_PREPARATION"},
    QZ_EVENT_OLPK_START_LOADING_PK_SCENE{"OLPK_START_LOADING_PK_SCENE"},
    QZ_EVENT_OLPK_DELAY_COUNT_DOWN_TO_BEGIN{"OLPK_DELAY_COUNT_DOWN_TO_BEGIN"},
    QZ_EVENT_OLPK_RIVAL_LOSE_CONNECT{"OLPK_RIVAL_LOSE_CONNECT"},
    QZ_EVENT_OLPK_LATENCY_REFRESHED{"OLPK_LATENCY_REFRESHED"},
    QZ_EVENT_OLPK_RIVAL_LATENCY_REFRESHED{"OLPK_RIVAL_LATENCY_REFRESHED"};
/// A reply has timed out; the wait is over.
inline constexpr Event<> QZ_EVENT_OLPK_MSG_TIMEOUT{"OLPK_MSG_TIMEOUT"};
inline constexpr Event<QZError> QZ_EVENT_OLPK_ERROR{"OLPK_ERROR"};

/// Online duels between two devices: the lobby lists the rooms, players meet in a room, and the game server connects
/// them, where an `OnlineDuel` handles the messages. While a reply is awaited, `GO_ON` ends the waiting indicator.
class QZOLPKManager final : public Feature<QZOLPKManager> {
 public:
  static const std::vector<RequestType> kRequests;
  enum PK_RESULT { NONE, WIN, LOSE, DRAW };
  /// Errors by code. After the first three, the player leaves the current scene. After any other, the player stays.
  enum Refusal { NO_LOBBY = -1, NO_GAME_SERVER = -2, LOGIN_REFUSED = -11, NO_ROOM_WAITS = -12 };

  ~QZOLPKManager() override;
  bool init() override;

  void enterPKLobbySceneFromTown();
  void returnToSceneWhereFrom() { wayBack_.go(); }

  // --- The lobby
  void loginToLobby();     ///< uploads the role, then connects
  void logoutFromLobby();  ///< disconnects from the lobby and the game server
  bool getIsLoggedInLobby() const;
  const std::vector<duel_lobby::RoomEntry>& getRooms() const { return rooms_; }
  // These return false if nothing was sent.
  bool sendPKLobbyRefreshMsg();
  bool sendCreateNewRoomMsg();
  bool sendEnterRoomMsg(int desk);
  bool sendQuicklyEnterRoomMsg();

  // --- The room
  const QZOLPKRoomInfo& getRoom() const { return room_; }
  const QZOLPKRoomInfo::Player* getRival() const { return room_.getPlayerInfoBySeate(getIsHost() ? 1 : 0); }
  bool getIsHost() const;
  void sendQuitRoomMsg();
  bool sendPKPrepareMsg();
  bool sendCancelPKPreparationMsg();
  bool sendPKStartMsg();  ///< returns false if the player isn't the host
  void sendLatencyCheckForLobby();

  // --- The duel
  /// Exists while the player is connected to the game server; otherwise null.
  OnlineDuel* getDuel() const;
  bool getIsLoggedInPKGame() const;
  void logoutFromGame();
  void sendLatencyCheckForPK();
  // Round-trip times to the server, in milliseconds; -1: there is no such player
  int getLatency() const { return latency_; }
  int getHostLatency() const { return latencyOf(0); }
  int getDeputyLatency(int seat) const { return seat == 0 ? -1 : latencyOf(seat); }
  int getRivalLatency() const { return latencyOf(getIsHost() ? 1 : 0); }

  static int getUserID();

  // --- Statistics. These return false if nothing was sent.
  bool sendPKResultToServer(PK_RESULT result, int rivalRid);
  bool fetchPKInformationFromServer();
  duel_lobby::QZMsgBodyPlayerInfo describeSelf() const;

 private:
  struct Hears;
  static const Hears kHears[];

  Ref<Link> connect(const std::string& host, int port, Refusal ifLost);
  void lost(Refusal refusal, std::string_view why);
  void heard(std::string_view message);
  template <class... Records>
  bool request(duel_lobby::Type answer, duel_lobby::Type type, const Records&... records);
  void answered(int type);
  void _timeoutChecker();
  void refuse(int code, const std::string& text);
  duel_lobby::Wish wish(int desk, int value = 0) const;

  // Handle messages. They return true to post the event of the message.
  bool recvPKLobbyList(int32_t count, std::string_view entries);
  bool recvNewRoomInfo(const duel_lobby::NewRoom& room);
  bool recvRoomPlayerList(const duel_lobby::RoomPlayers& players);
  bool recvRoomPlayerInfo(const duel_lobby::PlayerInRoom& player);
  bool recvPlayerQuitRoomMsg(const duel_lobby::Leaving& leaving);
  bool recvPlayerGotPKPrepared(const duel_lobby::Wish& who);
  bool recvSomeOtherGotPKPrepared(int32_t uid);
  bool recvPlayerCanceledPKPreparation(const duel_lobby::Wish& who);
  bool recvPKGameSeverInfo(const duel_lobby::Start& start);
  bool recvPKGameServerLoginResult(const duel_lobby::GameLogin& login);
  bool recvPKGameServerLoginedPlayerMsg(const duel_lobby::Wish& who);
  bool recvPKGameServerLoginedPlayersMsg(const duel_lobby::PlayersInGame& who);
  bool recvPlayerLogoutGameServerMsg(int32_t uid);
  void hostFrameHeard(const duel_lobby::Sender& sender, std::string_view frame);
  void deputyFrameHeard(const duel_lobby::Sender& sender, std::string_view frame);
  void frameHeard(std::string_view frame);
  bool recvLatencyCheck(const duel_lobby::Latency& latency);
  bool recvErrorMsg(const duel_lobby::QZMsgBodyError& error);

  void loginToGame(const duel_lobby::Start& start);
  void sendFrame(const std::string& frame);
  void tryToSendCurrentRoleInfo();
  void tryToLoad();
  int latencyOf(int seat) const;

  void saved(Object* error);
  void resultHeard(const Json::Value& reply);
  void informationHeard(const Json::Value& reply);
  void paused(Object*);

  Ref<Link> lobby_, game_, closing_;
  Ref<OnlineDuel> duel_;
  bool roleTold_ = false, loads_ = false;
  uint32_t ticket_ = 0;
  std::vector<duel_lobby::RoomEntry> rooms_;
  QZOLPKRoomInfo room_;
  int latency_ = 0;
  WayBack wayBack_;
  const Ref<SocketWait> wait_ = make<SocketWait>(Callback<>(this, &QZOLPKManager::_timeoutChecker));

  QZCookedNum<int> won_, lost_, drawn_, score_ = -1, rank_ = -1;
};

inline QZOLPKManager& olpks() { return *QZOLPKManager::sharedManager(); }
