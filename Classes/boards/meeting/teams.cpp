/*
 * Connects team fights with the general boards: a button opens the lobby, the lobby lists the
 * rooms, and the room board shows the seats until the fight begins. The tables hold functions that
 * pass the player's actions to teams() and turn its data into what the boards show. Events lead
 * onward: a room update in the lobby switches to the room's state, and in the room onRoomUpdated
 * compares the room's status with the board's loading mode to pick the next state.
 */
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/meeting/lobby_board.h"
#include "Classes/boards/meeting/room_board.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/teams/world_boss_war_manager.h"
#include "Classes/ui/boards/board.h"

// Fights of up to four players against a boss: their button, their lobby and their room.

using namespace ui;
using enum GameStates::GLOBAL_STATE;

namespace {

const Board way({.kind = BOARD_TEAM_DUNGEON,
                 .create = []() -> QZBoardProtocol* {
                   // Entering the lobby takes the place of opening a board, so there is no board
                   // to return.
                   teams().enterTeamDungeonLobbyFromTown();
                   return nullptr;
                 },
                 .sign = "btn_team_dungeon.png",
                 .isOpen = [](std::string*) { return player().getIsTeamDungeonOpened(); }});

// A map without a record still gets a name, so its room can be listed like the others.
std::string nameOf(uint32_t map) {
  const auto* level = gameData().findData<QZSubLevelData>(map);
  return level ? level->name : "神秘副本";
}

// --- The lobby

struct RoomCell final : RecordCell<TeamRoomEntry> {
  static constexpr float kWidth = 192, kHeight = 42;

  void build() override {
    number_ = text("", {12}), map_ = text("", {11}), host_ = text("", {11, {80, 37, 5}}), players_ = text("", {11});
    waits_ = text("等待中", {9, {37, 54, 0}});
    full_ = patch("cell_bg_right_part.png", {40, 40});
    lay(*full_, {{text("已满", {12, {76, 27, 0}}), at(kCentre)}});
    join_ = element(button(0, "frm_pk_cell_btn.png", text("加入", {13, {21, 71, 13}}), {}));
    lay(*this, {{picture("bg_team_dungeon_room.png"), at(kLeft, 1).by(kLeft)},
                {number_, at(kLeft, 24, 5)},
                {waits_, at(kLeft, 24, -9)},
                {map_, at(kLeft, 46, 8).by(kLeft)},
                {host_, at(kLeft, 46, -9).by(kLeft)},
                {players_, at(kLeft, 141, -9).by(kRight)},
                {join_, at(kLeft, 166)},
                {full_, at(kRight, -1).by(kRight)}});
  }
  void _updateInfo() override {
    const TeamRoomEntry& room = getData();
    // Any status other than OPEN shows the room as full, whatever its number of players. Either
    // the join button or the full sign is visible, not both.
    const bool isOpen = room.status == team::Room::OPEN;
    number_->setString(std::to_string(room.id));
    map_->setString(nameOf(room.map));
    host_->setString(room.name);
    players_->setString(std::to_string(room.players) + "/" + std::to_string(team::kSeats));
    waits_->setVisible(isOpen), join_->setVisible(isOpen);
    full_->setVisible(!isOpen);
  }

  Ref<Label> number_, map_, host_, players_, waits_;
  Ref<Node> full_;
  Ref<QZSingleButton> join_;
};

void leaveLobby() {
  teams().closeSocket();
  teams().exitTeamDungeonLobby();
}

const LobbyBoard::Entry lobby(
    GameStates::SCENE_TEAM_LOBBY,
    {.common = {.title = "title_team_dungeon.png",
                .leave = leaveLobby,
                .handlers = {{QZ_EVENT_TEAM_LOBBY_UPDATED, &MeetingBoard::update},
                             {QZ_EVENT_TEAM_ROOM_UPDATED,
                              [](MeetingBoard&, Object*) { game().setState(STATE_TEAM_ROOM); }}}},
     .list =
         [](LobbyBoard& board) {
           return board.listRooms<RoomCell>(
               []() -> const auto& { return teams().getRooms(); },
               [](const TeamRoomEntry& room) { return teams().requestEnterRoom(room.id, room.map); });
         },
     .enter = [] { return teams().requestLobby(); },
     .refresh = [] { return teams().requestLobby(); },
     .create = [] { return teams().requestCreateRoom(); },
     .joinAny = [] { return teams().requestQuickEnterRoom(); },
     .none = "未发现房间..."});

// --- The room

RoomBoard::Room describeRoom() {
  const TeamRoom* room = teams().getCurrentRoom();
  // The seats exist from the start as empty ones, so a missing room or player leaves a valid seat
  // with roleId 0.
  RoomBoard::Room shown{.seats = std::vector<Seat>(team::kSeats)};
  if (!room) return shown;
  shown.number = static_cast<int>(room->id);
  shown.name = nameOf(room->map);
  shown.isStarting = room->status >= team::Room::LOADING;
  // A host alone can't start. The loop then withdraws the permission for a player who is neither
  // host nor READY: a host with one ready guest may start, but a second guest who is UNREADY
  // prevents it.
  shown.mayStart = room->countPlayers() > 1;
  for (int i = 0; i < team::kSeats; ++i) {
    const TeamRoom::Player* player = room->getPlayerInfoBySeatIndex(i);
    if (!player) continue;
    const auto rid = static_cast<uint32_t>(player->desc->getRID());
    Seat& seat = shown.seats[static_cast<size_t>(i)];
    // The state is held between UNREADY and PREPARED and shifted so that UNREADY becomes 0,
    // because SeatCard uses it as an index into its four pictures. This relies on both enums
    // listing the states in the same order.
    seat = {.roleId = player->desc->getRoleID(),
            .name = player->desc->getRoleName(),
            .level = player->desc->getRoleLevel(),
            .power = player->desc->getPower(),
            .latency = player->latency,
            .state = static_cast<Seat::State>(
                std::clamp<int>(player->state, team::Player::UNREADY, team::Player::PREPARED) - team::Player::UNREADY),
            .isHost = room->isPlayerTheHost(rid),
            .isOwn = rid == QZWorldBossWarManager::getOwnRid()};
    shown.mayStart &= seat.isHost || seat.state == Seat::READY;
  }
  return shown;
}

/// Follows the state of the room: loads the fight, begins it, or returns to the room after the fight was cancelled.
void onRoomUpdated(MeetingBoard& board, Object*) {
  // The board is updated first, before a change of state can replace it.
  board.update();
  const TeamRoom& room = *teams().getCurrentRoom();
  const auto* own = room.getPlayerInfoByRid(QZWorldBossWarManager::getOwnRid());
  const bool loads = static_cast<RoomBoard&>(board).isForLoadingPK();
  if (room.status < team::Room::LOADING && loads) return game().setState(STATE_TEAM_ROOM);
  // Once the board is in loading mode, further updates with LOADING don't send the notice again.
  if (room.status == team::Room::LOADING && !loads) {
    teams().requestNoticeGameLoadingStart();
    game().setState(STATE_TO_WORLD_BOSS_WAR);
    // setState may leave the state as it was. The player then leaves instead of staying in a room
    // that is loading a fight.
    if (game().getState() != STATE_TO_WORLD_BOSS_WAR) teams().exitTeamDungeonLobby();
  }
  // The fight begins here only when the player's own loading is done too. `own` is null if the
  // room doesn't list the player.
  if (room.status == team::Room::FIGHTS && loads && own && own->state == team::Player::PREPARED)
    game().setState(STATE_WORLD_BOSS_WAR);
}

// The end of a battle is handled like an update of the room, so either can bring the player back
// from loading. The pictures in `states` must keep the order of Seat::State, which indexes them.
const RoomBoard::Entry room(
    GameStates::SCENE_TEAM_ROOM,
    {.common = {.title = "title_team_dungeon.png",
                .leave = [] { teams().returnToTeamDungeonLobbyFromRoom(); },
                .checkLatency = [] { teams().sendLatency(); },
                .handlers = {{QZ_EVENT_TEAM_ROOM_UPDATED, onRoomUpdated},
                             {QZ_EVENT_TEAM_BATTLE_ENDED, onRoomUpdated},
                             {QZ_EVENT_TEAM_KICKED_OUT,
                              [](MeetingBoard& room, Object*) { room.leaveAfter("您已被房主踢出"); }}}},
     .words = {.states = {"text_unready.png", "text_ready.png", "text_loading.png", "text_prepared.png"},
               .power = "战斗力：%d",
               .latency = "延迟：%d毫秒"},
     .startTitle = "btn_text_start.png",
     .readyTitle = "btn_text_ready.png",
     .cancelTitle = "btn_text_cancel_ready.png",
     .room = describeRoom,
     .start = [] { return teams().requestStartGame(); },
     .getReady = [](bool ready) { return teams().requestGetReadyForGame(ready); },
     .kick = [](int seat) { return teams().requestKickOut(seat); }});

}  // namespace
