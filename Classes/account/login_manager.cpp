#include "Classes/account/login_manager.h"

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/lib/find.h"
#include "Classes/lib/json.h"
#include "Classes/lib/role_ids.h"
#include "Classes/lib/shell/app.h"
#include "Classes/lib/shell/platforms.h"
#include "Classes/lib/texts.h"
#include "Classes/net/addresses.h"
#include "Classes/net/common_fields.h"
#include "Classes/net/waits.h"
#include "Classes/ui/windows/answer.h"
#include "engine/core/log.h"
#include "engine/stage/director.h"

namespace {

using G = QZGlobalManager;

const Provider<Session> provided([]() -> Session* { return &login(); });

const RequestField kFields[] = {
    {"cuid", [] { return Json::Value(login().getAccountId()); }},
    {"cname", [] { return Json::Value(login().getAccountName()); }},
    {"service", [] { return Json::Value(saves().getServerID()); }},
    {"session", [] { return Json::Value(login().getSession()); }},
};

constexpr std::string_view TAG_REQUEST_REGISTER = "REQUEST_REGISTER", TAG_REQUEST_KEPT_DATA = "REQUEST_KEPT_DATA",
                           TAG_REQUEST_ROLE_DATA = "REQUEST_ROLE_DATA", TAG_REQUEST_CREATE_ROLE = "REQUEST_CREATE_ROLE",
                           TAG_REQUEST_BIND_GUEST = "REQUEST_BIND_GUEST";

constexpr std::string_view kPlatformSignedIn = "QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL",
                           kPlatformFailed = "QZ_EVENT_PLATFORM_Orwen_LOGIN_FAILED",
                           kPlatformClosed = "QZ_EVENT_PLATFORM_Orwen_LOGIN_VIEW_DID_CLOSE",
                           kPlatformSignedOut = "QZ_EVENT_PLATFORM_Orwen_USER_ACCOUNT_LOGOUT";

constexpr const char* kBroken = "存档已损坏";

std::string readAnnouncement(const Json::Value& reply) {
  constexpr size_t kLongest = 1500;
  return qzShortenText(getStringValueFromJson(reply["announcement"]), kLongest);
}

FightServerAddress readAddress(const Json::Value& json) {
  if (!json.isObject()) return {};
  const int port = getIntValueFromJson(json["port"], 0);
  return {getStringValueFromJson(json["host"]), static_cast<uint16_t>(0 < port && port <= UINT16_MAX ? port : 0)};
}

RoleInfo* readRole(const Json::Value& json) {
  auto* role = fresh<RoleInfo>();
  role->rid = getIntValueFromJson(json["rid"], 0);
  role->roleId = getIntValueFromJson(json["roleid"], 1);
  role->name = getStringValueFromJson(json["rolename"]);
  role->level = getIntValueFromJson(json["rolelv"], 1);
  role->expire = static_cast<long>(getLongValueFromJson(json["expire"], 0));
  role->device = getStringValueFromJson(json["device"]);
  return role;
}

/// Returns the slot for the id of the last role. Each server has its own, because the servers' ids overlap.
std::string lastRole() { return "rid/" + std::to_string(saves().getServerID()); }

/// Returns the slot that is set when a guest wants to bind the account on this server. It is empty once the game knows
/// that account. Each server has its own accounts.
std::string binding() { return "binding/" + std::to_string(saves().getServerID()); }
constexpr std::string_view kOldBinding = "binding";  // the slot of earlier versions, for all servers

}  // namespace

// One waiting indicator covers all steps until the role has loaded. Only the last step posts GO_ON.
const std::vector<RequestType> QZLoginManager::kRequests = {
    {1, "serverinfo", TAG_REQUEST_SERVER_INFO, NoRid | Waits | OwnEnd, &QZLoginManager::serversReceived},
    {2, "register", TAG_REQUEST_REGISTER, NoRid | ErrorTip | OwnEnd, &QZLoginManager::signedIn, "登录失败，请稍后再试"},
    {QZ_ACTION_SAVE_DATA, TAG_REQUEST_KEPT_DATA, NoRid | ErrorTip | OwnEnd, &QZLoginManager::keptDataSent},
    {5, "roledata", TAG_REQUEST_ROLE_DATA, NoRid | ErrorTip | OwnEnd, &QZLoginManager::roleReceived, kBroken},
    {3, "rolecreate", TAG_REQUEST_CREATE_ROLE, NoRid | ErrorTip | OwnEnd, &QZLoginManager::roleCreated, kBroken},
    {QZ_ACTION_BIND_GUEST, TAG_REQUEST_BIND_GUEST, ErrorTip, &QZLoginManager::guestBound},
};

bool QZLoginManager::init() {
  const Json::Value last = saves().recall("account");
  account_ = {getStringValueFromJson(last["cuid"]), getStringValueFromJson(last["cname"])};
  // The game may be paused behind the platform's window. Then it handles the sign-out after it has resumed.
  events().observe(this, kPlatformSignedOut,
                   [](Object*) { director().runOnMain([] { login().platformSignedOut(); }); });
  return true;
}

// --- Servers

void QZLoginManager::requestServerInfo() { sendRequest(TAG_REQUEST_SERVER_INFO); }

void QZLoginManager::serversReceived(const Json::Value& reply) {
  announcement_ = readAnnouncement(reply);
  servers_.clear();
  for (const Json::Value& json : reply["servers"]) {
    const ServerInfo server{.service = getIntValueFromJson(json["service"], 0),
                            .name = getStringValueFromJson(json["name"]),
                            .state = std::clamp(getIntValueFromJson(json["state"], ServerInfo::open), 0, 2),
                            .url = getStringValueFromJson(json["url"])};
    if (server.url.empty() || isSafeToLoad(server.url))
      servers_.push_back(server);
    else
      logError("server " + server.name + ": " + server.url + " isn't https");
  }
  stopWaiting();
  chooseServer(getServer() ? getServer()->service : 0);
}

const ServerInfo* QZLoginManager::getServer() const {
  const int last = getIntValueFromJson(saves().recall("service"), 0);
  const auto server = std::find_if(servers_.begin(), servers_.end(), [&](auto& one) { return one.service == last; });
  return server != servers_.end() ? &*server : servers_.empty() ? nullptr : &servers_.front();
}

void QZLoginManager::chooseServer(int service) {
  if (service != saves().getServerID()) {  // each server has its own accounts and roles
    saves().clearUserdata(true);           // after an error, a role may still be loaded
    session_.clear();
  }
  saves().setServerID(service);
  saves().remember("service", service);
  useGameServer(getServer() ? getServer()->url : std::string());
  post(QZ_EVENT_SERVER_INFO_CHANGED);
}

// --- Signing in

bool QZLoginManager::hasAccount() const { return saves().recall("account").isObject(); }

void QZLoginManager::forgetAccount() {
  logout();
  account_ = {};
  saves().remember("account", {});
}

void QZLoginManager::start(bool chooseRole) {
  chooseRole_ = chooseRole;
  if (isSignedIn()) {
    if (role_->rid && role_->rid == saves().getCurrentNumRid())
      role_->level = playerHero().getLevel();  // after returning from the game: updates the level shown
    wait();
    enterLastRole();
  } else {
    ifLocalVaildGuestLoginRecordExist() ? signInAsGuest() : signInWithPlatform();
  }
}

void QZLoginManager::signInAsGuest() { signIn({}); }

void QZLoginManager::signInWithPlatform() {
  events().observe(this, kPlatformSignedIn, &QZLoginManager::platformSignedIn);
  events().observe(this, kPlatformFailed, &QZLoginManager::platformFailed);
  events().observe(this, kPlatformClosed, &QZLoginManager::ignorePlatform);
  if (!qzOrwenShowLoginView()) platformFailed(nullptr);
}

void QZLoginManager::platformSignedIn(Object*) {
  ignorePlatform();
  signIn({getCUIDInPlatform(), getCNameInPlatform()});
}

void QZLoginManager::platformFailed(Object*) {
  ignorePlatform();
  game().showGameTip("账号登录失败，请重试");
}

/// Leaves the game if the player signs out in the platform's own window. Otherwise another person could play on.
void QZLoginManager::platformSignedOut() {
  if (!isSignedIn() || account_.id.empty() || game().isGoingToBeKickedOut()) return;
  logout();
  game().setStateForcely(G::STATE_LOGIN);
}

void QZLoginManager::ignorePlatform(Object*) {
  for (const auto event : {kPlatformSignedIn, kPlatformFailed, kPlatformClosed}) events().forget(this, event);
}

void QZLoginManager::signIn(Account account) {
  account_ = std::move(account);
  session_.clear();
  wait();
  sendRequest(TAG_REQUEST_REGISTER, {{"token", account_.id.empty() ? "" : qzOrwengetAccessToken()}});
}

bool QZLoginManager::signedIn(const Json::Value& reply) {
  std::vector<Ref<RoleInfo>> roles;
  for (const Json::Value& json : reply["roles"]) {
    const Ref<RoleInfo> role = readRole(json);
    if (isRoleIDValid(role->roleId))
      roles.push_back(role);
    else
      logError("this game has no hero " + std::to_string(role->roleId) + ": role " + std::to_string(role->rid));
  }
  session_ = getStringValueFromJson(reply["session"]);
  if (session_.empty()) return false;
  roles_ = std::move(roles);
  fightServer_ = readAddress(reply["pkservice"]);
  if (reply.isMember("announcement")) announcement_ = readAnnouncement(reply);
  rememberAccount(account_);
  post(QZ_EVENT_LOGIN_DONE, box(reply));
  // A guest without roles may have been bound to a platform account, although the reply got lost. That account has the
  // roles.
  if (roles_.empty() && (saves().recall(binding()) == true || saves().recall(kOldBinding) == true)) {
    stopWaiting();
    signInWithPlatform();
  } else {
    enterLastRole();
  }
  return true;
}

void QZLoginManager::logout() {
  if (!account_.id.empty()) qzOrwenLogout();
  saves().clearUserdata(true);
  forgetRole();
  roles_.clear();
  session_.clear();
  forgetAsked();  // a late reply must not start the game
  Question::stopAwaitingAll();
  stopWaiting();
  // Posted in the next frame, so that observers can still register after this call.
  director().runOnMain([] { post(QZ_EVENT_LOGOUT_DONE); });
}

// --- Roles

const RoleInfo* QZLoginManager::getLastRole() const {
  const Json::Value last = saves().recall(lastRole());
  const int rid = getIntValueFromJson(last.isNull() ? saves().recall("rid") : last, 0);  // "rid": from old versions
  const RoleInfo* role = findBy(roles_, rid, &RoleInfo::rid);
  return role || roles_.empty() ? role : roles_.front().get();
}

const RoleInfo* QZLoginManager::findRoleOf(int hero) const { return findBy(roles_, hero, &RoleInfo::roleId); }

void QZLoginManager::enterLastRole() {
  const RoleInfo* role = getLastRole();
  const bool chooses = std::exchange(chooseRole_, false);
  if (role && !chooses) return fetchRole(role->rid);
  stopWaiting();
  if (chooses) return post(QZ_EVENT_ROLES_WANTED);
  game().setState(G::STATE_CREATE_ROLE);
}

void QZLoginManager::enterWithRole(int rid, GameStates::GLOBAL_STATE destination) {
  destination_ = destination;
  wait();
  fetchRole(rid);
}

void QZLoginManager::fetchRole(int rid) {
  RoleInfo* role = findBy(roles_, rid, &RoleInfo::rid);
  if (!role) return stopWaiting();
  saves().clearUserdata(true);  // after an error, a role may still be loaded
  const std::string here = qzFetchUUIDString();
  const bool wasElsewhere = !role->device.empty() && std::exchange(role->device, here) != here;
  // Earlier versions stored a number as the revision. Numbers of two devices can't be compared, so the data is dropped.
  if (wasElsewhere && !revisionOf(saves().getKeptUserData(rid)).isObject()) saves().forgetKeptUserData(rid);
  role_ = role;
  sendRequest(TAG_REQUEST_ROLE_DATA, {{"rid", rid}});
}

/// Handles the role's data from the server. If this device has unsent progress that continues the server's save,
/// uploads it first. Otherwise drops it and starts the game.
bool QZLoginManager::roleReceived(const Json::Value& reply) {
  if (!RoleData::isWhole(reply)) return false;
  const Json::Value kept = saves().getKeptUserData(role_->rid);
  if (kept.isObject() && continuesSave(kept, reply)) return send(TAG_REQUEST_KEPT_DATA, kept);
  saves().forgetKeptUserData(role_->rid);
  return play(reply);
}

void QZLoginManager::keptDataSent(const Json::Value&) {
  saves().forgetKeptUserData(role_->rid);
  fetchRole(role_->rid);
}

/// Lets the player drop progress that the server has refused. Without this, they could never enter the game again.
void QZLoginManager::offerToDropUnsentData(const QZError* error) {
  const auto goOn = [rid = role_->rid, destination = destination_] {
    saves().forgetKeptUserData(rid);
    login().enterWithRole(rid, destination);
  };
  forgetRole();
  stopWaiting(error);
  ui::confirm(error->getDesc() + "\n上次的进度未能上传。是否放弃这些进度，直接进入游戏？", goOn);
}

void QZLoginManager::createNewRole(int roleId, const std::string& name) {
  wait();
  saves().clearUserdata(true);
  role_ = fresh<RoleInfo>();
  role_->roleId = roleId, role_->name = name;
  game().purgeGameManagers();
  game().initGameManagers();
  Json::Value fresh;
  RoleData().write(-1, fresh);
  sendRequest(TAG_REQUEST_CREATE_ROLE, {{"roleid", roleId}, {"rolename", name}, {"savedata", fresh["savedata"]}});
}

bool QZLoginManager::roleCreated(const Json::Value& reply) {
  role_->rid = getIntValueFromJson(reply["rid"], 0);
  if (role_->rid <= 0) return false;
  roles_.push_back(role_);
  return play(reply);
}

/// Deletes and creates all managers, which then read the role's data. No data of the previous role remains.
bool QZLoginManager::play(const Json::Value& reply) {
  game().purgeGameManagers();
  game().initGameManagers();
  if (!saves().analyzeAndApplyDataToGame(role_->rid, reply)) return false;
  game().handleEventListRefresh(reply);
  handleMailListRefresh(reply);
  saves().remember(lastRole(), role_->rid);
  stopWaiting();
  game().setState(std::exchange(destination_, G::STATE_TO_TOWN));
  return true;
}

void QZLoginManager::forgetRole() {
  role_ = fresh<RoleInfo>();
  destination_ = G::STATE_TO_TOWN;
}

void QZLoginManager::handleMailListRefresh(const Json::Value& reply) {
  if (reply.isMember("mailmark")) player().setMailMark(getIntValueFromJson(reply["mailmark"], 0) != 0);
}

// --- Errors

bool QZLoginManager::prophaseHandleAllError(const QZError* error) {
  const std::string& tag = error->getErrorTag();
  if (tag == TAG_REQUEST_KEPT_DATA && error->getErrorType() == QZError::ERROR_ACTION) {
    offerToDropUnsentData(error);
    return true;
  }
  Feature::prophaseHandleAllError(error);
  if (tag == TAG_REQUEST_BIND_GUEST) return true;
  forgetRole();
  stopWaiting(error);
  // Without the list of servers, the player can only try again.
  if (tag == TAG_REQUEST_SERVER_INFO) {
    game().registerErrorHandler(tag, this);
    game().showErrorAlert(const_cast<QZError*>(error), false, G::ALERT_OK);
  }
  return true;
}

bool QZLoginManager::anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) {
  if (error->getErrorTag() == TAG_REQUEST_SERVER_INFO && option.getOption() == 1) requestServerInfo();
  return true;
}

void QZLoginManager::wait() { game().startWaitingUntilEventCome(QZ_EVENT_GO_ON); }
void QZLoginManager::stopWaiting(const QZError* error) { events().post(QZ_EVENT_GO_ON, const_cast<QZError*>(error)); }

// --- The channel platform

bool QZLoginManager::isPlatformAccountLogined() const { return qzOrwenIsLogined(); }
std::string QZLoginManager::getCUIDInPlatform() const { return qzOrwengetUid(); }
std::string QZLoginManager::getCNameInPlatform() const { return qzOrwengetUserName(); }
void QZLoginManager::loginPlatformOnly() { qzOrwenShowLoginView(); }

bool QZLoginManager::ifLocalVaildGuestLoginRecordExist() const { return hasAccount() && account_.id.empty(); }

bool QZLoginManager::requestToBindGuest(const std::string& uid, const std::string& name, int& reason) {
  reason = (ifLocalVaildGuestLoginRecordExist() ? 0 : 1) | (uid.empty() ? 2 : 0) | (name.empty() ? 4 : 0);
  if (!reason) saves().remember(binding(), true);  // the reply may get lost
  return !reason && sendRequest(TAG_REQUEST_BIND_GUEST, {{"cuid", uid}, {"cname", name}}, box(Account{uid, name}));
}

void QZLoginManager::guestBound(const Json::Value& reply, Box<Account>* account) {
  rememberAccount(account->value);
  if (QZGuestBindDelegate* delegate = getDelegateGusetBind())
    delegate->guestBindDone(getStringValueFromJson(reply["msg"]));
}

void QZLoginManager::rememberAccount(Account account) {
  account_ = std::move(account);
  Json::Value record;
  record["cuid"] = account_.id;
  record["cname"] = account_.name;
  saves().remember("account", record);
  if (account_.id.empty()) return;
  saves().remember(binding(), {});
  saves().remember(kOldBinding, {});
}
