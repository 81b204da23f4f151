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
    QZ_EVENT_TEAM_KICKED_OUT{"TEAM_KICKED_OUT"},  ///< by his host: he is in the lobby again
    QZ_EVENT_TEAM_ROOM_UPDATED{"TEAM_ROOM_UPDATED"}, QZ_EVENT_TEAM_BATTLE_ENDED{"TEAM_BATTLE_ENDED"};

/// Teams that fight a boss together: where they meet, and the line by which the server moves their heroes. The lobby
/// lists rooms of up to four; a room's host begins the fight. Whoever waits for an answer hears `GO_ON`.
class QZWorldBossWarManager final : public Object, public SharedManager<QZWorldBossWarManager> {
 public:
  void init();
  ~QZWorldBossWarManager() override;

  // --- From screen to screen
  void enterTeamDungeonLobbyFromTown();
  void exitTeamDungeonLobby();  ///< to the town that he has come from
  void returnToTeamDungeonLobbyFromRoom();
  void returnToTeamDungeonRoomFromGame();

  // --- What he asks the lobby for. False: nothing was sent.
  bool requestLobby();
  bool requestCreateRoom();
  bool requestQuickEnterRoom();
  bool requestEnterRoom(uint32_t room, uint32_t map);
  bool requestKickOut(int seat);
  bool requestGetReadyForGame(bool ready);
  bool requestStartGame();
  void sendLatency();  ///< the others see it in the room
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

  // What follows a message. False: it isn't whole, or comes too late.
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
  bool answers_ = false;  // the lobby has said something on this line
};

inline QZWorldBossWarManager& teams() { return *QZWorldBossWarManager::sharedManager(); }
