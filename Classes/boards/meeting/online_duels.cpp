/*
 * Connects online duels to the list of fights and to the shared boards for lobbies and rooms. The
 * rows lobby and room supply pictures, requests and event handlers, while the state stays in
 * olpks() and is read anew when a board needs it. Requests go out through that manager, and its
 * events lead to an update, a tip, a change of the game's state or the departure from the scene.
 */
#include "Classes/app/global_manager.h"
#include "Classes/boards/duels/pk_entrance_board.h"
#include "Classes/boards/meeting/lobby_board.h"
#include "Classes/boards/meeting/olpk_role_info_layer.h"
#include "Classes/boards/meeting/room_board.h"
#include "Classes/boards/people/face.h"
#include "Classes/features/duels/online/olpk_manager.h"
#include "Classes/lib/texts.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"

// Online duels: their entry in the list of fights, their lobby and their room.

using namespace ui;
using duel_lobby::RoomEntry;

namespace {

const PKEntrance way({.place = PKEntrance::ONLINE_DUELS,
                      .title = "btn_text_ol_pk.png",
                      .level = 30,
                      .locked = "联机对战将在%d级后开放 ",
                      .enter = [](Node&) { olpks().enterPKLobbySceneFromTown(); }});

constexpr const char* kRoomName = "普通练功房 ";  // name of every room

// --- The lobby

/// A room in the list: its number, its host, and a button to join it.
struct QZOLPKRoomCell final : RecordCell<RoomEntry> {
  static constexpr float kWidth = 192, kHeight = 36;
  // The rows are looked up by the room's state, so their order must follow the values of that
  // state.
  static constexpr struct {
    const char* words;
    Color color;
  } kStates[] = {{"等待中 ", {37, 121, 34}}, {"已满", {235, 0, 23}}, {"PK中 ", {235, 0, 23}}};

  void build() override {
    number_ = text("", {12, {50, 7, 0}}), state_ = text("", {11}), owner_ = text("", {9}), level_ = text("", {8});
    join_ = element(button(0, "frm_pk_cell_btn.png", text("加入", {13, {29, 85, 22}}), {}, {.grey = true}));
    lay(*this, {{picture("frm_pk_cell_left.png"), at(kLeft, 1).by(kLeft)},
                {number_, at(kLeft, 17)},
                {text(kRoomName, {11}), at(kLeft, 36, 8).by(kLeft)},
                {owner_, at(kLeft, 36, -8).by(kLeft)},
                {state_, at(kLeft, 142, 8).by(kRight)},
                {level_, at(kLeft, 142, -8).by(kRight)},
                {join_, at(kRight, -25)}});
  }
  void _updateInfo() override {
    const RoomEntry& room = getData();
    // Desks count from zero but are shown from one, so desk 0 appears as 1. describeRoom() adds
    // one as well, so that the list and the room show the same number.
    number_->setString(std::to_string(room.desk + 1));
    const std::string owner = qzForeignName(textOf(room.owner));
    owner_->setString("房主: " + (owner.empty() ? "服务器未传 " : owner));
    level_->setString("LV." + std::to_string(room.ownerLevel));
    // As an unsigned number, a negative state would become huge, so one comparison rejects values
    // beyond either end of the table.
    const auto state = static_cast<size_t>(room.state);
    const bool isKnown = state < std::size(kStates);
    state_->setString(isKnown ? kStates[state].words : "");
    // An unknown state has an empty text, so the colour left from before can't be seen.
    if (isKnown) state_->setColor(kStates[state].color);
    join_->setEnabled(room.state == RoomEntry::WAITING);
  }

  Ref<Label> number_, state_, owner_, level_;
  Ref<QZSingleButton> join_;
};

void leaveLobby() {
  // Leaving the lobby ends the login. leaveRoom() keeps it, because there the player goes back to
  // the lobby.
  olpks().logoutFromLobby();
  olpks().returnToSceneWhereFrom();
}

// Follows the events for a created and for an entered room. The event alone doesn't prove success,
// so the manager's room decides. Without a room the player stays in the lobby, reads the reason,
// and the list is requested again.
void enterRoom(MeetingBoard& lobby, const char* whyNot) {
  if (olpks().getRoom().isAvailable()) return game().setState(GameStates::STATE_ONLINE_PK_ROOM);
  showTip(whyNot);
  static_cast<LobbyBoard&>(lobby).refresh();
}
void roomCreated(MeetingBoard& lobby, Object*) { enterRoom(lobby, "创建房间失败"); }
void roomEntered(MeetingBoard& lobby, Object*) { enterRoom(lobby, "加入房间失败"); }

// Sorts errors by what remains possible. Without a lobby or a login the board can only be left,
// once the reason has been shown. If no room waits, the case is handled like an attempt to join
// that has finished, so enterRoom() picks the tip and refreshes the list. Other errors show their
// description, and the player stays.
void onLobbyError(MeetingBoard& lobby, QZError* error) {
  switch (error->getActionErrorCode()) {
    case QZOLPKManager::NO_LOBBY:
    case QZOLPKManager::LOGIN_REFUSED:
      return lobby.leaveAfter(error->getDesc());
    case QZOLPKManager::NO_ROOM_WAITS:
      return roomEntered(lobby, nullptr);
    default:
      showTip(error->getDesc());
  }
}

/// Creates a button with the player's own face. A tap opens the player's results in online duels.
Node* createOwnFace(LobbyBoard& lobby) {
  const auto showFigures = [&lobby] {
    // describeSelf() is called again here, after the request, so that the window shows the fetched
    // figures and not those from when the button was made.
    if (auto* window = QZOLPKRoleInfoLayer::create(olpks().describeSelf())) showOver(lobby, window);
  };
  // The callback is copied into the tap handler, since this function has returned long before a
  // tap. The lobby is held by reference, which works because the button is laid on that board.
  return createFace(olpks().describeSelf().roleId, 0, [&lobby, showFigures](Object*) {
    askThen(
        lobby, [] { return olpks().fetchPKInformationFromServer(); }, showFigures);
  });
}

// enterRoom() casts its board to LobbyBoard, so its handlers may be used only in the row of a
// lobby. The 24 seconds until a refresh count from the latest update.
const LobbyBoard::Entry lobby(
    GameStates::SCENE_ONLINE_PK_LOBBY,
    {.common = {.title = "ol_pk_text.png",
                .leave = leaveLobby,
                .checkLatency = [] { olpks().sendLatencyCheckForLobby(); },
                .handlers = {{QZ_EVENT_OLPK_LOBBY_REFRESHED, &MeetingBoard::update},
                             {QZ_EVENT_OLPK_CREATE_ROOM_FINISHED, roomCreated},
                             {QZ_EVENT_OLPK_ENTER_ROOM_FINISHED, roomEntered},
                             {QZ_EVENT_OLPK_LATENCY_REFRESHED, &MeetingBoard::updateLatency},
                             {QZ_EVENT_OLPK_MSG_TIMEOUT,
                              [](MeetingBoard& lobby, Object*) { lobby.leaveAfter("服务器连接超时 "); }},
                             {QZ_EVENT_OLPK_ERROR, onLobbyError}}},
     .list =
         [](LobbyBoard& board) {
           // The explicit return type passes on the manager's list by reference. Without it, the
           // lambda would return a copy of all rooms at each update.
           return board.listRooms<QZOLPKRoomCell>(
               []() -> const auto& { return olpks().getRooms(); },
               [](const RoomEntry& room) { return olpks().sendEnterRoomMsg(room.desk); });
         },
     .enter =
         [] {
           // A player who is still logged in, such as one coming back from a room, only needs a
           // fresh list. Otherwise the login state is read after the attempt, and false tells
           // ask() that there is nothing to wait for.
           if (olpks().getIsLoggedInLobby()) return olpks().sendPKLobbyRefreshMsg();
           olpks().loginToLobby();
           return olpks().getIsLoggedInLobby();
         },
     .refresh = [] { return olpks().sendPKLobbyRefreshMsg(); },
     .create = [] { return olpks().sendCreateNewRoomMsg(); },
     .joinAny = [] { return olpks().sendQuicklyEnterRoomMsg(); },
     .none = "未发现房间...",
     .notice = "参与联机PK测试可到活动面板中领取每日奖励。 ",
     .latency = [] { return olpks().getLatency(); },
     .refreshedEvery = 24,
     .corner = createOwnFace});

// --- The room

Seat describeSeat(int seat) {
  const auto* player = olpks().getRoom().getPlayerInfoBySeate(seat);
  // A seat without a player yields a default Seat.
  if (!player) return {};
  // Seat 0 belongs to the host.
  const bool isHost = seat == 0;
  // The meaning of the state changes with the phase. Before the login to the fight, the host
  // counts as ready without doing anything, and the other player is ready once prepared. After it,
  // only isInGame matters: a prepared player goes from READY to LOADING, and to LOADED on arrival.
  return {.roleId = player->roleId,
          .name = player->name,
          .level = player->level,
          .power = player->power,
          .latency = isHost ? olpks().getHostLatency() : olpks().getDeputyLatency(seat),
          .state = olpks().getIsLoggedInPKGame()  ? player->isInGame ? Seat::LOADED : Seat::LOADING
                   : isHost || player->isPrepared ? Seat::READY
                                                  : Seat::UNREADY,
          .isHost = isHost,
          .isOwn = player->uid == QZOLPKManager::getUserID()};
}

RoomBoard::Room describeRoom() {
  const QZOLPKRoomInfo& room = olpks().getRoom();
  // There may be no rival yet, so the pointer is tested below. The fight counts as starting as
  // soon as either side has entered it, which makes updateButtons() hide the buttons for acting.
  const auto* rival = olpks().getRival();
  return {.number = room.getDesk() + 1,
          .name = kRoomName,
          .seats = {describeSeat(0), describeSeat(1)},
          .mayStart = room.areAllDeputiesGotPrepared(),
          .isStarting = olpks().getIsLoggedInPKGame() || (rival && rival->isInGame)};
}

void leaveRoom() {
  // Without a login there is no lobby to return to, so the player goes back to the scene from
  // which the duels were entered.
  if (!olpks().getIsLoggedInLobby()) return olpks().returnToSceneWhereFrom();
  olpks().sendQuitRoomMsg();
  game().setState(GameStates::STATE_ONLINE_PK_LOBBY);
}

/// Returns to the room after the fight was cancelled, or closes the board if the room no longer exists.
void cancelFight(MeetingBoard& board, Object*) {
  // The logout comes first, because describeSeat() and describeRoom() read this login. Otherwise
  // update() would go on showing a fight that is loading.
  olpks().logoutFromGame();
  if (!olpks().getRoom().isAvailable()) return board.closeClicked();
  // A board that shows the loading is left by changing the state to the room. An ordinary room
  // stays and only needs the update below.
  if (static_cast<RoomBoard&>(board).isForLoadingPK()) return game().setState(GameStates::STATE_ONLINE_PK_ROOM);
  board.update();
}

void onRoomTimeout(MeetingBoard& room, Object*) {
  showTip("连接超时");
  // The fight is given up on this side first. Then the server is told that the player is no longer
  // prepared, with the same message that the cancel button sends.
  cancelFight(room, nullptr);
  olpks().sendCancelPKPreparationMsg();
}

void onRoomError(MeetingBoard& room, QZError* error) {
  const int code = error->getActionErrorCode();
  if (code == QZOLPKManager::NO_LOBBY || code == QZOLPKManager::NO_GAME_SERVER) {
    // This has to precede leaveAfter(). When the tip ends, leaveRoom() checks the lobby login, and
    // if it were still there, the player would be sent to a lobby that can't be reached.
    olpks().logoutFromLobby();
    return room.leaveAfter(error->getDesc());
  }
  showTip(error->getDesc());
  // Other errors call off the fight, but the player keeps the room as long as it is available.
  cancelFight(room, nullptr);
}

void loadFight(MeetingBoard& room, Object*) {
  // The board for loading has the same handlers, so the event can reach it too. By then the change
  // to the fight is already under way.
  if (static_cast<RoomBoard&>(room).isForLoadingPK()) return;
  const auto fight = olpks().getIsHost() ? GameStates::STATE_TO_ONLINE_PK_HOST : GameStates::STATE_TO_ONLINE_PK_DEPUTY;
  game().setState(fight);
  // The change of state may not take effect, so the state is read back. If it differs, the fight
  // is cancelled and the room can be used again.
  if (game().getState() != fight) cancelFight(room, nullptr);
}

// Three events lead to cancelFight(): whether someone quits, withdraws or loses the connection,
// the fight is undone in the same way. Its handlers cast the board to RoomBoard, so they belong
// only in the row of a room.
const RoomBoard::Entry room(
    GameStates::SCENE_ONLINE_PK_ROOM,
    {.common = {.title = "ol_pk_text.png",
                .leave = leaveRoom,
                .checkLatency = [] { olpks().sendLatencyCheckForLobby(); },
                .handlers = {{QZ_EVENT_OLPK_ROOM_REFRESHED, &MeetingBoard::update},
                             {QZ_EVENT_OLPK_SOMEONE_QUIT_ROOM, cancelFight},
                             {QZ_EVENT_OLPK_SOMEONE_CANCEL_PREPARATION, cancelFight},
                             {QZ_EVENT_OLPK_RIVAL_LOSE_CONNECT, cancelFight},
                             {QZ_EVENT_OLPK_START_LOADING_PK_SCENE, loadFight},
                             {QZ_EVENT_OLPK_LATENCY_REFRESHED, &MeetingBoard::updateLatency},
                             {QZ_EVENT_OLPK_RIVAL_LATENCY_REFRESHED, &MeetingBoard::updateLatency},
                             {QZ_EVENT_OLPK_MSG_TIMEOUT, onRoomTimeout},
                             {QZ_EVENT_OLPK_ERROR, onRoomError}}},
     .words = {.states = {"text_pk_unready.png", "text_pk_ready.png", "text_pk_loading.png",
                          "text_pk_loading_finish.png"},
               .power = "战斗力: %d",
               .latency = "延迟:%d"},
     .startTitle = "btn_text_pk_start.png",
     .readyTitle = "btn_text_pk_ready.png",
     .cancelTitle = "btn_text_pk_cancel.png",
     .room = describeRoom,
     .start = [] { return olpks().sendPKStartMsg(); },
     .getReady = [](bool ready) { return ready ? olpks().sendPKPrepareMsg() : olpks().sendCancelPKPreparationMsg(); },
     .between = "text_pk_vs.png",
     .hidesEmptySeats = true});

}  // namespace
