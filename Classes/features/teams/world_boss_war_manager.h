#pragma once
#include <string_view>
#include <vector>

#include "Classes/app/requests/socket_wait.h"
#include "Classes/features/teams/team_room.h"
#include "Classes/features/way_back.h"
#include "Classes/lib/event.h"
#include "Classes/lib/shared_manager.h"
#include "engine/core/callback.h"

namespace engine {
class Link;
}

inline constexpr Event<> QZ_EVENT_TEAM_LOBBY_UPDATED{"TEAM_LOBBY_UPDATED"},
    QZ_EVENT_TEAM_KICKED_OUT{"TEAM_KICKED_OUT"},  ///< the host has removed the player, who is in the lobby again
    QZ_EVENT_TEAM_ROOM_UPDATED{"TEAM_ROOM_UPDATED"}, QZ_EVENT_TEAM_BATTLE_ENDED{"TEAM_BATTLE_ENDED"};

/// Team fights against a boss: the lobby with rooms for up to four players, and the connection through which the server
/// controls the fight. The host of a room starts the fight. `GO_ON` ends the waiting indicator for a reply.
class QZWorldBossWarManager final : public Object, public SharedManager<QZWorldBossWarManager> {
 public:
  void init();
  ~QZWorldBossWarManager() override;

  // --- Scenes
  void enterTeamDungeonLobbyFromTown();
  void exitTeamDungeonLobby();  ///< returns to the former town
  void returnToTeamDungeonLobbyFromRoom();
  void returnToTeamDungeonRoomFromGame();

  // --- Requests to the lobby. They return false if nothing was sent.
  bool requestLobby();
  bool requestCreateRoom();
  bool requestQuickEnterRoom();
  bool requestEnterRoom(uint32_t room, uint32_t map);
  bool requestKickOut(int seat);
  bool requestGetReadyForGame(bool ready);
  bool requestStartGame();
  void sendLatency();  ///< the other players see it in the room
  void requestNoticeGameLoadingStart();
  void requestNoticeGameLoadingFinished();
  void closeSocket();

  const std::vector<TeamRoomEntry>& getRooms() const { return rooms_; }
  const TeamRoom* getCurrentRoom() const { return room_ ? &*room_ : nullptr; }
  static uint32_t getOwnRid();
  bool isHost() const { return room_ && room_->isPlayerTheHost(getOwnRid()); }

  // --- The fight
  void sendClientBattleFrame(const team::Frame& frame);
  Callback<const team::Frame&> onFrame;

 private:
  struct Hears;
  static const Hears kHears[];

  bool open();
  template <class... Records>
  bool send(team::Type type, const Records&... records);
  template <class... Records>
  bool ask(team::Type type, const Records&... records);
  void quitRoom();
  void heardNothing();
  void heard(std::string_view message);
  void lost(std::string_view why);
  void refuse(unsigned code, std::string_view text, bool leadsOut);
  void paused(Object*);

  bool seeksRoom() const;

  // Handle messages. They return false if a message is incomplete or arrives too late.
  bool roomsListed(uint32_t count, std::string_view rooms);
  bool roomTold(std::string_view room);
  bool framesTold(const team::Frames& frames, std::string_view body);
  bool battleEnded(uint32_t result, std::string_view room);
  void refused(uint32_t code);

  Ref<Link> link_;
  const Ref<SocketWait> wait_ = make<SocketWait>(Callback<>(this, &QZWorldBossWarManager::heardNothing));
  std::vector<TeamRoomEntry> rooms_;
  std::optional<TeamRoom> room_;
  WayBack wayBack_;
  bool answers_ = false;  // the lobby has answered on this connection
};

inline QZWorldBossWarManager& teams() { return *QZWorldBossWarManager::sharedManager(); }
