/*
 * Keeps one connection to the server of the team fights and turns its messages into the room list,
 * the player's room and events. A request runs through ask() or send(), which open the connection
 * on demand. A reply runs through heard(), which finds its handler in kHears, lets it update
 * rooms_ or room_, and then posts the row's event. The pending request in wait_ also decides
 * whether a room may be accepted. Closing the connection discards the rooms and the waiting.
 */
#include "Classes/features/teams/world_boss_war_manager.h"

#include <algorithm>
#include <iterator>

#include "Classes/account/login_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/messages/on_message.h"
#include "engine/core/log.h"
#include "engine/net/link.h"
#include "engine/stage/director.h"
#include "engine/time/clock.h"

using enum GameStates::GLOBAL_STATE;

namespace {

constexpr uint32_t kTeamDungeon = 700118;

const GameManager registration({.purge = {GameManager::usual, QZWorldBossWarManager::purgeSharedManager}});

/// Errors of the lobby, and the scene in which the player can stay after them. In other scenes the player has to leave.
constexpr struct {
  // The first row serves open() when there is no port, and refused() falls back to the last row,
  // so both have to keep their places.
  unsigned code;
  const char* text;
  GameStates::GLOBAL_STATE stays = STATE_NONE;
} kRefusals[] = {{10, "与服务器连接失败，请保持网络通畅哦"},
                 {1000, "数据错误"},
                 {1001, "获取玩家数据失败"},
                 {1002, "您的版本过低"},
                 {3001001, "获取房间列表失败", STATE_TEAM_LOBBY},
                 {3002001, "创建房间失败，房间数已达上限", STATE_TEAM_LOBBY},
                 {3003001, "快速加入房间失败，还没有任何房间", STATE_TEAM_LOBBY},
                 {3004001, "指定房间不存在", STATE_TEAM_LOBBY},
                 {3004002, "指定房间人数已满", STATE_TEAM_LOBBY},
                 {3006001, "你不是房主", STATE_TEAM_ROOM},
                 {3006002, "未找到指定玩家", STATE_TEAM_ROOM},
                 {3007001, "准备失败", STATE_TEAM_ROOM},
                 {3007002, "取消准备失败", STATE_TEAM_ROOM},
                 {3008001, "人数不足", STATE_TEAM_ROOM},
                 {3008002, "所有玩家未完全准备", STATE_TEAM_ROOM},
                 {3009001, "游戏建立失败", STATE_TEAM_ROOM},
                 {9999, "未知错误"}};  // all other codes

/// Returns "HOST:PORT" of the setting; by default the server for duels.
FightServerAddress getAddress() {
  // The last colon separates the port: "fight:7000" gives the host "fight" and port 7000. A port
  // that isn't a number becomes 0, which open() refuses.
  const std::string own = appConfig().get("team_server");
  const size_t colon = own.rfind(':');
  if (colon == std::string::npos) return login().getFightServer();
  return {own.substr(0, colon), static_cast<uint16_t>(std::atoi(own.c_str() + colon + 1))};
}

team::Sender describeSender() {
  const double now = engine::wallClock();
  const auto seconds = static_cast<uint32_t>(now);
  const ServerInfo* server = login().getServer();
  return {seconds, static_cast<uint32_t>((now - seconds) * 1e6), static_cast<uint32_t>(server ? server->service : 0),
          QZWorldBossWarManager::getOwnRid()};
}

// Compares positions in the enum, so the scenes of the team fights must stay between these two.
bool isAmongTeams() {
  const auto state = gameStates().getState();
  return state >= STATE_TEAM_LOBBY && state <= STATE_WORLD_BOSS_WAR;
}

}  // namespace

void QZWorldBossWarManager::init() { observe(this, QZ_EVENT_GAME_PAUSED, &QZWorldBossWarManager::paused); }
QZWorldBossWarManager::~QZWorldBossWarManager() = default;

uint32_t QZWorldBossWarManager::getOwnRid() { return static_cast<uint32_t>(savedGame().getCurrentNumRid()); }

// --- Scenes

void QZWorldBossWarManager::enterTeamDungeonLobbyFromTown() {
  // Must come before the change of scene: remember() reads the current scene, and the lobby would
  // count as the home town.
  wayBack_.remember();
  game().setState(STATE_TEAM_LOBBY);
}

void QZWorldBossWarManager::exitTeamDungeonLobby() {
  // Also called after a delay by refuse(), when the player may have gone elsewhere; then nothing
  // must change.
  if (isAmongTeams()) wayBack_.go();
}

void QZWorldBossWarManager::returnToTeamDungeonLobbyFromRoom() {
  quitRoom();
  game().setState(STATE_TEAM_LOBBY);
}

/// Returns to the room after a fight, or to the lobby if the player is no longer in a room. Without a connection, the
/// player has left the fight already.
void QZWorldBossWarManager::returnToTeamDungeonRoomFromGame() {
  if (!link_) return;
  if (!room_) return game().setState(STATE_TEAM_LOBBY);
  // The host reports ready at once (1), while the others have to confirm again (0).
  send(team::PREPARE, static_cast<uint8_t>(isHost()));
  game().setState(STATE_TEAM_ROOM);
}

// --- Connection

bool QZWorldBossWarManager::open() {
  if (link_) return true;
  const FightServerAddress where = getAddress();
  if (!where.port) {
    refuse(kRefusals[0].code, kRefusals[0].text, true);
    return false;
  }
  constexpr double kTimeout = 15, kBeat = 3;
  // Nothing has been heard on the new connection yet; lost() chooses its text by this.
  answers_ = false;
  link_ = make<Link>(Framing{.head = sizeof(team::Head), .lengthAt = offsetof(team::Head, length)});
  link_->onMessage = {this, &QZWorldBossWarManager::heard};
  link_->onClosed = {this, &QZWorldBossWarManager::lost};
  link_->open(where.host, where.port, kTimeout);
  link_->keepAlive(team::message(team::HEARTBEAT), kBeat, kTimeout);
  return true;
}

// Forgets everything that came from the connection, without sending QUIT_ROOM. The next send()
// opens a new one.
void QZWorldBossWarManager::closeSocket() {
  link_ = nullptr;
  rooms_.clear();
  room_.reset();
  wait_->end();
}

void QZWorldBossWarManager::lost(std::string_view why) {
  logInfo("connection for teams lost: " + std::string(why));
  closeSocket();
  if (!isAmongTeams()) return;
  if (why.empty()) return exitTeamDungeonLobby();
  refuse(0, answers_ ? "连接超时" : "网络连接错误", true);
}

/// Leaves the lobby when the game is paused, since the other players continue.
void QZWorldBossWarManager::paused(Object*) { closeSocket(); }

template <class... Records>
bool QZWorldBossWarManager::send(team::Type type, const Records&... records) {
  if (!open()) return false;
  link_->send(team::message(type, describeSender(), records...));
  return true;
}

/// Sends a request, and keeps the waiting indicator until the reply.
template <class... Records>
bool QZWorldBossWarManager::ask(team::Type type, const Records&... records) {
  // One request at a time: while a reply is pending, further ones are dropped. Waiting begins
  // after send(), so that a failed opening leaves no indicator.
  if (wait_->getAnswer() || !send(type, records...)) return false;
  wait_->begin(type);
  return true;
}

void QZWorldBossWarManager::heardNothing() { notices().showGameTip("连接超时"); }

/// Shows a message. `leadsOut`: leaves the scene after the player has read it.
void QZWorldBossWarManager::refuse(unsigned code, std::string_view text, bool leadsOut) {
  constexpr float kReadsIt = 2;
  constexpr int kStays = 1;
  if (code) logInfo("refused for teams: " + std::to_string(code));
  if (!leadsOut) return void(notices().showGameTip(std::string(text), kStays));
  notices().showGameTipWithEndCallback(
      std::string(text), kStays, kWhite,
      [self = Weak<QZWorldBossWarManager>(this)](QZTipLayer*) {
        if (self) self->closeSocket(), self->exitTeamDungeonLobby();
      },
      kReadsIt);
}

// --- Requests

bool QZWorldBossWarManager::requestLobby() { return ask(team::ENTER_LOBBY, kTeamDungeon); }
bool QZWorldBossWarManager::requestCreateRoom() { return ask(team::CREATE_ROOM, kTeamDungeon); }
bool QZWorldBossWarManager::requestQuickEnterRoom() { return ask(team::QUICK_ENTER, kTeamDungeon); }
bool QZWorldBossWarManager::requestEnterRoom(uint32_t room, uint32_t map) {
  // The record holds the map before the room, the reverse of the parameters.
  return ask(team::ENTER_ROOM, team::Place{map, room});
}

void QZWorldBossWarManager::quitRoom() {
  // Checks link_ itself, because send() would open a new connection just to leave.
  if (link_ && room_) send(team::QUIT_ROOM, team::Place{room_->map, room_->id});
  // Forgotten without awaiting a reply; roomTold() then rejects late messages about this room,
  // unless the player is already seeking another.
  room_.reset();
}

bool QZWorldBossWarManager::requestKickOut(int seat) {
  const TeamRoom::Player* who = room_ ? room_->getPlayerInfoBySeatIndex(seat) : nullptr;
  return who && ask(team::KICK_OUT,
                    team::Kicked{room_->map, static_cast<uint32_t>(who->desc->getRID()), static_cast<uint16_t>(seat)});
}

bool QZWorldBossWarManager::requestGetReadyForGame(bool ready) {
  return ask(team::PREPARE, static_cast<uint8_t>(ready));
}
bool QZWorldBossWarManager::requestStartGame() { return ask(team::START_GAME); }
void QZWorldBossWarManager::sendLatency() {
  if (link_ && link_->isOpen()) send(team::LATENCY, static_cast<uint32_t>(link_->getLatency()));
}
void QZWorldBossWarManager::requestNoticeGameLoadingStart() { send(team::LOADING_BEGINS); }
void QZWorldBossWarManager::requestNoticeGameLoadingFinished() { send(team::LOADING_ENDS); }

void QZWorldBossWarManager::sendClientBattleFrame(const team::Frame& frame) {
  if (link_ && room_) send(team::GAME_FRAMES, team::Frames{room_->battle, sizeof frame}, frame);
}

// --- Messages of the lobby

struct QZWorldBossWarManager::Hears : OnMessage<QZWorldBossWarManager> {
  Event<> follows = {};
};

const QZWorldBossWarManager::Hears QZWorldBossWarManager::kHears[] = {
    {{team::LOBBY, &QZWorldBossWarManager::roomsListed}, QZ_EVENT_TEAM_LOBBY_UPDATED},
    {{team::KICKED_OUT, &QZWorldBossWarManager::roomsListed}, QZ_EVENT_TEAM_KICKED_OUT},
    {{team::ROOM, &QZWorldBossWarManager::roomTold}, QZ_EVENT_TEAM_ROOM_UPDATED},
    {{team::FRAMES, &QZWorldBossWarManager::framesTold}},
    {{team::GAME_ENDS, &QZWorldBossWarManager::battleEnded}, QZ_EVENT_TEAM_BATTLE_ENDED},
    {{team::ERROR, &QZWorldBossWarManager::refused}}};

void QZWorldBossWarManager::heard(std::string_view message) {
  // Each take() removes the part that it reads, so head, time and body must be read in this order.
  const auto head = take<team::Head>(message);
  const auto row = std::ranges::find(kHears, head ? head->type : 0, &Hears::type);
  if (row == std::end(kHears) || !take<team::Time>(message)) return;
  if (!row->take(*this, message).value_or(false))
    return logInfo("damaged or late message for teams: " + std::to_string(row->type));
  answers_ = true;
  // Must follow the handler, because seeksRoom() reads the pending request: if it ended earlier,
  // the reply to ENTER_ROOM would be rejected. Frames belong to the fight and answer no request.
  if (row->type != team::FRAMES) wait_->end();
  // Posted last, so that listeners see the new room and can ask() again.
  if (!row->follows.text.empty()) post(row->follows);
}

bool QZWorldBossWarManager::roomsListed(uint32_t count, std::string_view rooms) {
  // Checked before anything is cleared, so a damaged message keeps the old list. Dividing avoids
  // an overflow: if a room took 40 bytes, 100 bytes would hold 2, and a count of 3 would fail.
  if (rooms.size() / sizeof(team::Room) < count) return false;
  rooms_.clear();
  room_.reset();
  while (rooms_.size() < count) rooms_.emplace_back(*take<team::Room>(rooms));
  return true;
}

/// Returns whether the player is waiting to enter a room.
bool QZWorldBossWarManager::seeksRoom() const {
  const int asked = wait_->getAnswer();
  return asked == team::CREATE_ROOM || asked == team::QUICK_ENTER || asked == team::ENTER_ROOM;
}

bool QZWorldBossWarManager::roomTold(std::string_view body) {
  std::optional<TeamRoom> room = TeamRoom::read(body);
  // After quitRoom() the player neither has a room nor waits for one, so a late message can't put
  // them back.
  if (!room || !(room_ || seeksRoom())) return false;
  room_ = std::move(room);
  return true;
}

bool QZWorldBossWarManager::framesTold(const team::Frames& frames, std::string_view body) {
  // Refuses a truncated message as a whole, before any of its frames reaches onFrame.
  if (frames.bytes > body.size()) return false;
  while (const auto frame = take<team::Frame>(body)) onFrame(*frame);
  return true;
}

// Takes the same path as ROOM, so the end of a fight whose room was left posts no event.
bool QZWorldBossWarManager::battleEnded(uint32_t, std::string_view room) { return roomTold(room); }

void QZWorldBossWarManager::refused(uint32_t code) {
  // The last row matches any code, so the search always succeeds: 3004002 finds its own row, and
  // an unlisted 42 gets the text of 9999.
  const auto* row = std::ranges::find_if(
      kRefusals, [&](const auto& one) { return one.code == code || &one == std::end(kRefusals) - 1; });
  // A full room (3004002) leaves the player in the lobby, but the same code in another scene leads
  // out.
  refuse(code, row->text, row->stays != gameStates().getState());
  // Uses send(), since ask() refuses while the failed request is still pending; heard() ends the
  // waiting after this method.
  if (seeksRoom()) send(team::ENTER_LOBBY, kTeamDungeon);  // the displayed list is out of date
}
