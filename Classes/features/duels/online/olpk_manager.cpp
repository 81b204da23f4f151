/*
 * Logs the player in to the lobby and the game server of online duels and sends requests over
 * these two connections. A login first saves the role, and `saved` then connects to the lobby;
 * later a start message from there leads to `loginToGame`. The fight is loaded once everybody in
 * the room is in the game, this device has described its hero and the rival's hero is known. All
 * waiting goes through the one `wait_`, so a request is turned down while another answer is due.
 * Leaving the lobby also leaves the game.
 */
#include "Classes/features/duels/online/olpk_manager.h"

#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/features/duels/online/online_duel.h"
#include "Classes/features/gifts/campaign_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/power.h"
#include "engine/core/log.h"
#include "engine/net/link.h"
#include "engine/stage/director.h"

using namespace duel_lobby;

namespace {

constexpr std::string_view TAG_REQUEST_OL_PK_RESULT = "REQUEST_OL_PK_RESULT",
                           TAG_REQUEST_OL_PK_ROLE_INFO = "REQUEST_OL_PK_ROLE_INFO",
                           TAG_SOCKET_OLPK_ERROR = "SOCKET_OLPK_ERROR";
constexpr std::string_view kSaved = "DUELIST_SAVED";

/// While connecting to the game server, the player waits for the rival's description instead of a reply.
constexpr int kRival = 1;

}  // namespace

const std::vector<RequestType> QZOLPKManager::kRequests = {
    {34, "olpkresult", TAG_REQUEST_OL_PK_RESULT, 0, &QZOLPKManager::resultHeard},
    {35, "olpkinfo", TAG_REQUEST_OL_PK_ROLE_INFO, 0, &QZOLPKManager::informationHeard}};

QZOLPKManager::~QZOLPKManager() = default;

bool QZOLPKManager::getIsLoggedInLobby() const { return lobby_; }
bool QZOLPKManager::getIsLoggedInPKGame() const { return game_; }
OnlineDuel* QZOLPKManager::getDuel() const { return duel_; }

bool QZOLPKManager::init() {
  observe(this, QZ_EVENT_GAME_PAUSED, &QZOLPKManager::paused);
  return true;
}

int QZOLPKManager::getUserID() { return savedGame().getCurrentNumRid(); }

/// Leaves the lobby when the game is paused, since the other players continue.
void QZOLPKManager::paused(Object*) { logoutFromLobby(); }

void QZOLPKManager::enterPKLobbySceneFromTown() {
  wayBack_.remember();
  game().setState(GameStates::STATE_ONLINE_PK_LOBBY);
}

// --- Requests and replies

Ref<Link> QZOLPKManager::connect(const std::string& host, int port, Refusal ifLost) {
  // During a fight, the server closes a connection after the same silence, and that player has lost.
  const double interval = ifLost == NO_LOBBY ? 3 : 1, silence = ifLost == NO_LOBBY ? 15 : 5;
  const Ref<Link> link = make<Link>(Framing{.head = sizeof(Head), .lengthAt = 0});
  link->onMessage = {this, &QZOLPKManager::heard};
  // The link may call this after the manager is gone, so it holds only a weak reference.
  link->onClosed = [self = Weak<QZOLPKManager>(this), ifLost](std::string_view why) {
    if (self) self->lost(ifLost, why);
  };
  link->open(host, static_cast<uint16_t>(port));
  // The allowed silence is five intervals on both lines (15 / 3 and 5 / 1), so a single late
  // heartbeat doesn't end the connection.
  link->keepAlive(message(HEARTBEAT), interval, silence);
  return link;
}

// Logs out before it reports, so that whoever hears the error already finds the connection gone.
// Losing the lobby ends the game too, while losing the game server leaves the player in the lobby.
void QZOLPKManager::lost(Refusal refusal, std::string_view why) {
  logInfo("connection for duels lost: " + std::string(why));
  const bool isLobby = refusal == NO_LOBBY;
  isLobby ? logoutFromLobby() : logoutFromGame();
  refuse(refusal, isLobby ? "无法连接服务器(-1)" : "无法连接游戏服务器(-2)");
}

// Sends a message to the lobby and waits for `answer`, which can differ from the type sent:
// `LOGIN` is answered by `ROOMS`. Returns false without sending if there is no lobby or another
// answer is still awaited.
template <class... Records>
bool QZOLPKManager::request(Type answer, Type type, const Records&... records) {
  if (!lobby_ || wait_->getAnswer()) return false;
  lobby_->send(message(type, records...));
  wait_->begin(answer);
  return true;
}

// Ends the wait only for the awaited type; other messages that arrive in between leave it running.
void QZOLPKManager::answered(int type) {
  if (type == wait_->getAnswer()) wait_->end();
}

void QZOLPKManager::_timeoutChecker() { post(QZ_EVENT_OLPK_MSG_TIMEOUT); }

// Ends the wait whatever it was for, and does so before posting, so that a listener can send a new
// request right away.
void QZOLPKManager::refuse(int code, const std::string& text) {
  wait_->end();
  auto* error = make<QZError>(QZError::ERROR_ACTION, std::string(TAG_SOCKET_OLPK_ERROR), text);
  error->setActionErrorCode(code);
  post(QZ_EVENT_OLPK_ERROR, error);
}

// The length of the name is in bytes and stays at least one below the size of the field, so a
// longer name is cut.
QZMsgBodyPlayerInfo QZOLPKManager::describeSelf() const {
  const std::string& name = player().getCurrentRoleName();
  QZMsgBodyPlayerInfo info{.uid = getUserID(),
                           .rank = rank_,
                           .score = score_,
                           .nameLength = static_cast<int16_t>(std::min(name.size(), sizeof info.name - 1)),
                           .roleId = login().getCurrentRoleDataID(),
                           .level = static_cast<int32_t>(player().getHero()->getLevel()),
                           .point = GET_CURRENT_ROLE_POWER(),
                           .won = won_,
                           .lost = lost_,
                           .drawn = drawn_};
  setText(info.name, name);
  return info;
}

Wish QZOLPKManager::wish(int desk, int value) const {
  return {getUserID(), static_cast<uint16_t>(desk), static_cast<uint16_t>(value)};
}

// --- The lobby

/// Uploads the role first, since the server compares the hero's HP in duels with the saved role.
void QZOLPKManager::loginToLobby() {
  if (lobby_) return;
  if (!login().getFightServer().port) return refuse(NO_LOBBY, "无法连接服务器(-1)");
  // Registered before the upload starts, so that its result can't be missed.
  events().observe(this, kSaved, &QZOLPKManager::saved);
  savedGame().needShowSaveTip(false);
  if (savedGame().sendUserDataToServer(kSaved)) game().startWaitingUntilEventCome(kSaved);
}

// Runs once for each upload: it stops listening first, or a later save with the same tag would
// connect again. The event carries an error if the upload failed, and null if it succeeded.
void QZOLPKManager::saved(Object* error) {
  events().forget(this, kSaved);
  if (game().isGoingToBeKickedOut()) return;
  if (error) return refuse(NO_LOBBY, static_cast<QZError*>(error)->getDesc());
  const FightServerAddress& where = login().getFightServer();
  lobby_ = connect(where.host, where.port, NO_LOBBY);
  // The list of rooms doubles as the result of the login: a negative count means that it was
  // refused (see `recvPKLobbyList`).
  request(ROOMS, LOGIN, describeSelf());
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
}

// Also stops listening for the upload, or a login that is still saving would connect after the
// player has left. The wait ends because no answer can come from a closed lobby.
void QZOLPKManager::logoutFromLobby() {
  events().forget(this, kSaved);
  logoutFromGame();
  lobby_ = nullptr;
  rooms_.clear();
  room_.reset();
  wait_->end();
}

bool QZOLPKManager::sendPKLobbyRefreshMsg() { return request(ROOMS, REFRESH, getUserID()); }

bool QZOLPKManager::sendCreateNewRoomMsg() {
  return request(CREATE_ROOM, CREATE_ROOM, NewRoom{.uid = getUserID(), .capacity = 2});
}

bool QZOLPKManager::sendEnterRoomMsg(int desk) {
  return request(ROOM, ENTER_ROOM, wish(desk, static_cast<int>(player().getHero()->getLevel())));
}

// Sends desk 0, as no particular room is wanted. The answer has the same type as for a chosen
// room, so `recvRoomPlayerList` handles both.
bool QZOLPKManager::sendQuicklyEnterRoomMsg() {
  return request(ROOM, ENTER_ANY_ROOM, wish(0, static_cast<int>(player().getHero()->getLevel())));
}

// --- The room

bool QZOLPKManager::getIsHost() const { return room_.isHost(getUserID()); }

// Doesn't use `request`, so the player can leave even while an answer is awaited. The room is
// closed at once, without waiting for the server.
void QZOLPKManager::sendQuitRoomMsg() {
  logoutFromGame();
  if (lobby_) lobby_->send(message(QUIT_ROOM, Leaving{getUserID(), 0}));
  room_.reset();
}

bool QZOLPKManager::sendPKPrepareMsg() { return request(PREPARE, PREPARE, wish(room_.getDesk())); }
bool QZOLPKManager::sendCancelPKPreparationMsg() { return request(CANCEL, CANCEL, wish(room_.getDesk())); }

// The host has no separate step to get ready: this prepares and starts in one go, in this order,
// since the server refuses a start while somebody isn't prepared. The conditions of `request` are
// tested beforehand, or `PREPARE` could go out without the `START` that belongs to it.
bool QZOLPKManager::sendPKStartMsg() {
  if (!getIsHost() || !lobby_ || wait_->getAnswer()) return false;
  lobby_->send(message(PREPARE, wish(room_.getDesk())));
  return request(START, START, Start{.uid = getUserID(), .desk = static_cast<uint16_t>(room_.getDesk())});
}

void QZOLPKManager::sendLatencyCheckForLobby() {
  if (lobby_) lobby_->send(message(LATENCY, Latency{latency_, getUserID(), static_cast<int16_t>(room_.getDesk())}));
}

// For the player's own seat this is the value measured here, for others the one stored in the
// room. An empty seat gives -1.
int QZOLPKManager::latencyOf(int seat) const {
  const auto* player = room_.getPlayerInfoBySeate(seat);
  return !player ? -1 : player->uid == getUserID() ? latency_ : player->latency;
}

// --- The duel

void QZOLPKManager::loginToGame(const Start& start) {
  // Closes the connection of an earlier duel first, since that also clears the flags and the duel
  // which are set up again below.
  logoutFromGame();
  room_.resetAllPreparation();
  // Kept to compare with the ticket in the game server's answer to the login.
  ticket_ = start.ticket;
  // The duel reaches the manager only through these weak callbacks. Its latency is the sum of both
  // players' round trips to the server: 40 ms here and 60 ms there make 100 ms from device to
  // device and back.
  const OnlineDuel::Line line{
      .isHost = getIsHost(),
      .send =
          [self = Weak<QZOLPKManager>(this)](const std::string& frame) {
            if (self) self->sendFrame(frame);
          },
      .latency = [self = Weak<QZOLPKManager>(this)] { return self ? self->latency_ + self->getRivalLatency() : 0; }};
  // Created before the connection, so that it exists when the first frame arrives.
  duel_ = make<OnlineDuel>(line);
  duel_->onRivalKnown = {this, &QZOLPKManager::tryToLoad};
  duel_->onSyncDone = [] { post(QZ_EVENT_OLPK_DELAY_COUNT_DOWN_TO_BEGIN); };
  game_ = connect(textOf(start.address), start.port, NO_GAME_SERVER);
  game_->send(message(GAME_LOGIN, GameLogin{getUserID(), ticket_, 0}));
  constexpr float kTimeout = 24;
  // Lasts until the fight can be loaded or the game is left. Meanwhile `request` sends nothing to
  // the lobby.
  wait_->begin(kRival, kTimeout);
}

// Does nothing without a game connection, so other methods call it freely. `game_` is emptied
// first, while `closing_` keeps the link alive until the logout has been sent; its messages no
// longer reach the manager. The flags are cleared for the next duel, and of the waits only the one
// for the rival ends.
void QZOLPKManager::logoutFromGame() {
  if (!game_) return;
  closing_ = std::exchange(game_, nullptr);
  closing_->onMessage = {};
  closing_->send(message(GAME_LOGOUT, getUserID()));
  closing_->closeWhenSent();
  duel_ = nullptr;
  roleTold_ = loads_ = false;
  room_.leaveGame();
  answered(kRival);
}

// The type tells which side has sent the frame, and the receiver accepts only frames of the other
// side. Without a connection the frame is dropped.
void QZOLPKManager::sendFrame(const std::string& frame) {
  const Type type = getIsHost() ? HOST_FRAME : DEPUTY_FRAME;
  if (game_)
    game_->send(message(type, Sender{getUserID(), static_cast<uint16_t>(room_.getDesk())}, std::string_view(frame)));
}

// Called after each sign that somebody has entered the game, but acts once per duel, when all are
// there. The flag is set before sending, so a nested call can't send twice. The rival's
// description may have come first, hence the attempt to load at the end.
void QZOLPKManager::tryToSendCurrentRoleInfo() {
  if (!duel_ || roleTold_ || !room_.areAllInGame()) return;
  roleTold_ = true;
  duel_->tellRole();
  sendLatencyCheckForPK();
  tryToLoad();
}

/// Loads the fight when this device has described its own hero and knows the rival.
void QZOLPKManager::tryToLoad() {
  // The two conditions can be met in either order, so both events lead here, and `loads_` lets the
  // scene start only once.
  if (!duel_ || !roleTold_ || loads_ || !duel_->getRival().desc) return;
  loads_ = true;
  answered(kRival);
  post(QZ_EVENT_OLPK_START_LOADING_PK_SCENE);
}

void QZOLPKManager::sendLatencyCheckForPK() {
  if (game_) game_->send(message(LATENCY, Latency{latency_, getUserID(), static_cast<int16_t>(room_.getDesk())}));
}

// --- Statistics

bool QZOLPKManager::sendPKResultToServer(PK_RESULT result, int rivalRid) {
  return sendRequest(TAG_REQUEST_OL_PK_RESULT, {{"enemyrid", rivalRid}, {"result", result}});
}

bool QZOLPKManager::fetchPKInformationFromServer() { return sendRequest(TAG_REQUEST_OL_PK_ROLE_INFO); }

void QZOLPKManager::resultHeard(const Json::Value& reply) {
  // A missing number becomes -1, the same value as before any reply.
  score_ = getIntValueFromJson(reply["score"], -1);
  rank_ = getIntValueFromJson(reply["rank"], -1);
  campaigns().expire();
}

void QZOLPKManager::informationHeard(const Json::Value& reply) {
  const Json::Value& role = reply["role"];
  // A reply without a role keeps the previous statistics.
  if (!role.isObject()) return;
  won_ = getIntValueFromJson(role["win"], 0);
  lost_ = getIntValueFromJson(role["fail"], 0);
  drawn_ = getIntValueFromJson(role["draw"], 0);
  score_ = getIntValueFromJson(role["point"], 0);
  rank_ = getIntValueFromJson(role["rank"], -1);
}
