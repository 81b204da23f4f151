/*
 * Receives the messages of both connections and passes each to its handler through the table
 * `kHears`. `heard` splits off the head, finds the row by type, lets it read the body and call the
 * handler, then ends the wait for that type and posts the event of the row. Handlers change the
 * room, the list of rooms or the connection, and return false if there is nothing to tell.
 * Refusals by the server end in `refuse`, which posts an error instead. Many handlers compare the
 * message with the room and the connection first, since it may arrive after the player has left.
 */
#include <iterator>

#include "Classes/features/duels/online/olpk_manager.h"
#include "Classes/features/duels/online/online_duel.h"
#include "Classes/lib/messages/on_message.h"
#include "engine/net/link.h"

// Handles the messages of the lobby and the game server.

using namespace duel_lobby;

// A row of the table: the handler for a type, and the event to post after it. Without an event,
// the handler's result has no effect.
struct QZOLPKManager::Hears : OnMessage<QZOLPKManager> {
  Event<> follows = {};
};

const QZOLPKManager::Hears QZOLPKManager::kHears[] = {
    {{ROOMS, &QZOLPKManager::recvPKLobbyList}, QZ_EVENT_OLPK_LOBBY_REFRESHED},
    {{CREATE_ROOM, &QZOLPKManager::recvNewRoomInfo}, QZ_EVENT_OLPK_CREATE_ROOM_FINISHED},
    {{ROOM, &QZOLPKManager::recvRoomPlayerList}, QZ_EVENT_OLPK_ENTER_ROOM_FINISHED},
    {{PLAYER_ENTERED, &QZOLPKManager::recvRoomPlayerInfo}, QZ_EVENT_OLPK_ROOM_REFRESHED},
    {{QUIT_ROOM, &QZOLPKManager::recvPlayerQuitRoomMsg}, QZ_EVENT_OLPK_SOMEONE_QUIT_ROOM},
    {{QUIT_ROOM_TOO, &QZOLPKManager::recvPlayerQuitRoomMsg}, QZ_EVENT_OLPK_SOMEONE_QUIT_ROOM},
    {{PREPARE, &QZOLPKManager::recvPlayerGotPKPrepared}, QZ_EVENT_OLPK_ROOM_REFRESHED},
    {{PLAYER_PREPARED, &QZOLPKManager::recvSomeOtherGotPKPrepared}, QZ_EVENT_OLPK_ROOM_REFRESHED},
    {{CANCEL, &QZOLPKManager::recvPlayerCanceledPKPreparation}, QZ_EVENT_OLPK_SOMEONE_CANCEL_PREPARATION},
    {{START, &QZOLPKManager::recvPKGameSeverInfo}, QZ_EVENT_OLPK_ROOM_REFRESHED},
    {{GAME_LOGIN, &QZOLPKManager::recvPKGameServerLoginResult}, QZ_EVENT_OLPK_ROOM_REFRESHED},
    {{IN_GAME, &QZOLPKManager::recvPKGameServerLoginedPlayerMsg}, QZ_EVENT_OLPK_ROOM_REFRESHED},
    {{ALL_IN_GAME, &QZOLPKManager::recvPKGameServerLoginedPlayersMsg}, QZ_EVENT_OLPK_ROOM_REFRESHED},
    {{GAME_LOGOUT, &QZOLPKManager::recvPlayerLogoutGameServerMsg}, QZ_EVENT_OLPK_RIVAL_LOSE_CONNECT},
    {{HOST_FRAME, &QZOLPKManager::hostFrameHeard}},
    {{DEPUTY_FRAME, &QZOLPKManager::deputyFrameHeard}},
    {{LATENCY, &QZOLPKManager::recvLatencyCheck}},
    {{REFUSED, &QZOLPKManager::recvErrorMsg}},
};

void QZOLPKManager::heard(std::string_view message) {
  // Taking the head also removes it from the view, so that only the body is left for the handler.
  const std::optional<Head> head = ::take<Head>(message);
  const auto row = std::ranges::find(kHears, static_cast<uint32_t>(head ? head->type : 0), &Hears::type);
  if (row == std::end(kHears)) return;
  const std::optional<bool> changed = row->take(*this, message);
  // A message whose row gives no result counts as not received: the wait goes on and may still
  // time out.
  if (!changed) return;
  // Must come after the handler, since those for rooms check whether their answer is still
  // awaited.
  answered(row->type);
  if (*changed && !row->follows.text.empty()) post(row->follows);
}

// --- The lobby

bool QZOLPKManager::recvPKLobbyList(int32_t count, std::string_view entries) {
  // A negative count refuses the login. The lobby is left before the error is posted, so that
  // listeners already find the player logged out.
  if (count < 0) {
    logoutFromLobby();
    refuse(LOGIN_REFUSED, "登录失败(-11)");
    return false;
  }
  rooms_.clear();
  for (int i = 0; i < count; ++i) {
    // The count is only a claim: if it says 5 but the data holds 3 entries, the list gets 3.
    const auto entry = ::take<RoomEntry>(entries);
    if (!entry) break;
    // Desks are sent back in 16-bit fields, signed in the latency message, so a desk above 32767
    // couldn't be named there.
    if (0 <= entry->desk && entry->desk <= INT16_MAX) rooms_.push_back(*entry);
  }
  sendLatencyCheckForLobby();
  return true;
}

bool QZOLPKManager::recvNewRoomInfo(const NewRoom& room) {
  // An answer that comes after the wait has ended is ignored, or it would put the player into a
  // room unexpectedly.
  if (wait_->getAnswer() != CREATE_ROOM) return false;
  room_.reset();
  // Creating has failed. The event is still posted, and its listeners notice that there is no
  // room.
  if (room.desk < 0) return true;
  room_.open(room.desk);
  room_.enter({.player = describeSelf()});
  return true;
}

bool QZOLPKManager::recvRoomPlayerList(const RoomPlayers& players) {
  if (wait_->getAnswer() != ROOM) return false;
  room_.reset();
  // An answer that doesn't carry the player's own number means that no room was found.
  if (players.uid != getUserID()) {
    refuse(NO_ROOM_WAITS, "未找到等待中的房间 ");
    return false;
  }
  constexpr int kDigit = 10;
  // Only the last digit decides: 10 is a failure like 0, while 11 is a success. A failure is told
  // by the event without a room.
  if (players.result % kDigit == 0) return true;
  room_.open(players.desk);
  for (const PlayerInRoom& player : players.players) room_.enter(player);
  // A list that lacks the player is treated as a failed entry, since the other methods look up the
  // player's own seat.
  if (!room_.getPlayerInfoByUID(getUserID())) room_.reset();
  return true;
}

// --- The room

bool QZOLPKManager::recvRoomPlayerInfo(const PlayerInRoom& player) {
  if (room_.isAvailable()) room_.enter(player);
  return true;
}

bool QZOLPKManager::recvPlayerQuitRoomMsg(const Leaving& leaving) {
  // Also skips the player's own departure if the room has already been closed here.
  if (!room_.getPlayerInfoByUID(leaving.uid)) return false;
  leaving.uid == getUserID() ? room_.reset() : room_.leave(leaving.uid, leaving.newOwner);
  return true;
}

// Confirms the player's own preparation; a value of 0 means that it wasn't accepted. The host gets
// no event, because for the host this is just the first half of `sendPKStartMsg`, whose answer is
// still to come.
bool QZOLPKManager::recvPlayerGotPKPrepared(const Wish& who) {
  if (who.uid != getUserID()) return false;
  if (who.value) room_.setPrepared(who.uid, true);
  return !getIsHost();
}

bool QZOLPKManager::recvSomeOtherGotPKPrepared(int32_t uid) {
  room_.setPrepared(uid, true);
  return true;
}

bool QZOLPKManager::recvPlayerCanceledPKPreparation(const Wish& who) {
  if (who.value) room_.setPrepared(who.uid, false);
  return true;
}

// Either begins the duel or explains why it can't begin. The last row of the table applies to any
// result that the others don't list, so a row is found in every case.
bool QZOLPKManager::recvPKGameSeverInfo(const Start& start) {
  static constexpr struct {
    uint16_t result;
    int code;
    const char* text;
  } kRefusals[] = {{Start::TOO_FEW, -5, "人数不足(-5)"},
                   {Start::NOT_PREPARED, -4, "所有玩家未准备好(-4)"},
                   {0, -100, "意外的开始错误(-100)"}};
  if (start.result == Start::GO) {
    // A start for another player or desk is ignored, as after a change of room.
    const bool isHere = room_.isAvailable() && start.uid == getUserID() && start.desk == room_.getDesk();
    // A repeated start keeps the existing connection.
    if (isHere && !game_) loginToGame(start);
    return isHere;
  }
  const auto* refusal = std::ranges::find_if(
      kRefusals, [&](const auto& row) { return row.result == start.result || &row == std::end(kRefusals) - 1; });
  // After a refusal everybody has to prepare again.
  room_.resetAllPreparation();
  refuse(refusal->code, refusal->text);
  return false;
}

// --- The game server

bool QZOLPKManager::recvPKGameServerLoginResult(const GameLogin& login) {
  // The rows are tested in order and the first that applies is reported. The ticket must equal the
  // one from the lobby's start message, so an answer that belongs to another duel is refused.
  static constexpr struct {
    bool (*applies)(const GameLogin& login, uint32_t ticket);
    int code;
    const char* text;
  } kRefusals[] = {
      {[](const GameLogin& login, uint32_t) { return login.accepted != 1; }, -3, "无法连接游戏服务器(-3)"},
      {[](const GameLogin& login, uint32_t) { return login.uid != getUserID(); }, -6, "用户id验证失败(-6)"},
      {[](const GameLogin& login, uint32_t ticket) { return login.ticket != ticket; }, -6, "用户标识验证失败(-6)"}};
  if (!game_) return false;
  for (const auto& row : kRefusals)
    if (row.applies(login, ticket_)) {
      // Leaves before reporting, which also ends the wait for the rival.
      logoutFromGame();
      refuse(row.code, row.text);
      return false;
    }
  room_.setInGame(login.uid, true);
  // Tells the lobby as well that this player has reached the game server.
  if (lobby_) lobby_->send(message(IN_GAME, wish(room_.getDesk())));
  tryToSendCurrentRoleInfo();
  return true;
}

bool QZOLPKManager::recvPKGameServerLoginedPlayerMsg(const Wish& who) {
  if (!game_) return false;
  room_.setInGame(who.uid, true);
  tryToSendCurrentRoleInfo();
  return true;
}

// The same news can come one by one or as this list, before or after the player's own login. Each
// handler therefore marks the players and then tries to send the role, which waits until nobody is
// missing.
bool QZOLPKManager::recvPKGameServerLoginedPlayersMsg(const PlayersInGame& who) {
  if (!game_) return false;
  for (const int32_t uid : who.uids) room_.setInGame(uid, true);
  tryToSendCurrentRoleInfo();
  return true;
}

// Only the departure of another player who is still in the room counts as a lost rival.
bool QZOLPKManager::recvPlayerLogoutGameServerMsg(int32_t uid) {
  if (!game_ || uid == getUserID() || !room_.getPlayerInfoByUID(uid)) return false;
  room_.setInGame(uid, false);
  return true;
}

/// Handles frames of the host. The host ignores them: a message that claims to be its own is forged.
void QZOLPKManager::hostFrameHeard(const Sender&, std::string_view frame) {
  if (!getIsHost()) frameHeard(frame);
}
void QZOLPKManager::deputyFrameHeard(const Sender&, std::string_view frame) {
  if (getIsHost()) frameHeard(frame);
}
void QZOLPKManager::frameHeard(std::string_view frame) {
  // The copy keeps the duel alive while it handles the frame, even if that leads to
  // `logoutFromGame`, which clears `duel_`.
  if (const Ref<OnlineDuel> duel = duel_) duel->heard(frame);
}

// For the player's own message the time is taken from the link, preferably the game server's as
// that one matters in a fight; for others it is the number they have sent. The event depends on
// whose message it is, so it is posted here and not through the table.
bool QZOLPKManager::recvLatencyCheck(const Latency& heard) {
  const bool isOwn = heard.uid == getUserID();
  const Link* line = game_ ? game_ : lobby_;
  if (isOwn && line) latency_ = static_cast<int>(line->getLatency());
  room_.setLatency(heard.uid, isOwn ? latency_ : heard.latency);
  post(isOwn ? QZ_EVENT_OLPK_LATENCY_REFRESHED : QZ_EVENT_OLPK_RIVAL_LATENCY_REFRESHED);
  return false;
}

// --- Errors

/// Messages for the server's error numbers.
static constexpr const char* c_aStrInvalidMessage[] = {
    "没有错误",
    "包解析错误 ",
    "包太大 ",
    "包数目太快 ",
    "消息类型错误",
    "消息大小错误",
    "已经处于非连接中了 ",
    "不合时宜的登陆消息 ",
    "没有登陆就收到游戏消息 ",
    "消息参数不合理 ",
    "猜密码 ",
    "使用加速器",
    "写错误 ",
    "读错误 ",
    "登录错误",
    "程序内部错误",
    "GM剔出",
    "消息加密错误",
    "初次已经在游戏或登陆中 ",
    "初次账号禁止中 ",
    "初次角色已经在游戏中",
    "副版本不对应,请运行自动更新下载新版本",
    "主版本不对应,请下载最新的客户端版本 ",
    "初次服务器名称错误 ",
    "二次没有登陆",
    "二次没有连接",
    "无效的link id",
    "玩家数据错误",
    "二次角色已经在游戏中",
    "上一个Login的请求还未处理完毕 ",
    "长时间没有收到消息 ",
    "网络断开",
    "无效ip",
    "连接但是没有受到消息",
    "写缓冲区溢出",
    "BindIO Wrong",
    "系统踢出",
};

static std::string printBodyErrorCodeReason(const QZMsgBodyError& error) {
  // As an unsigned number, a negative reason becomes huge, so one comparison covers both ends: -1
  // gives the general text, and so does 37 or more.
  const auto reason = static_cast<uint32_t>(error.reason);
  const char* text = reason < std::size(c_aStrInvalidMessage) ? c_aStrInvalidMessage[reason] : "网络连接出错";
  return "(" + std::to_string(error.code) + ")" + text;
}

// The two values for a forbidden connection take precedence over the error's own code, since with
// them the player has to leave the scene.
bool QZOLPKManager::recvErrorMsg(const QZMsgBodyError& error) {
  constexpr int kLobbyForbids = -14, kGameServerForbids = -15;
  refuse(error.forbidden == kLobbyForbids        ? NO_LOBBY
         : error.forbidden == kGameServerForbids ? NO_GAME_SERVER
                                                 : error.code,
         printBodyErrorCodeReason(error));
  return false;
}
