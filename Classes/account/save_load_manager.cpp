#include "Classes/account/save_load_manager.h"

#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/app/requests/requests_in_flight.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/json.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/tips/tip_layer.h"
#include "engine/files/settings.h"
#include "engine/stage/director.h"

namespace {

const Provider<SavedGame> provided([]() -> SavedGame* { return QZSaveLoadManager::sharedManager(); });

/// Ends the current role before its managers are purged. After that, their data no longer belongs to it, and must not
/// be saved.
const GameManager roleGoes({.purge = {GameManager::early, [] {
                                        if (auto* saves = QZSaveLoadManager::existing()) saves->clearUserdata(false);
                                      }}});

const RoleMember deeds({.key = "deeds",
                        .flag = SavedGame::SAVE_DEEDS,
                        .read = [](const Json::Value& json) { return pendingTransactions().read(json), true; },
                        .write = [] { return pendingTransactions().write(); }});

const RoleMember revision({.key = "revision",
                           .flag = -1,  // uploaded with every change
                           .write = [] { return saves().writeRevision(); }});

constexpr std::string_view kSentAgain = "SAVE_DATA_SENT_AGAIN";

}  // namespace

const std::vector<RequestType> QZSaveLoadManager::kRequests = {
    {QZ_ACTION_SAVE_DATA, TAG_REQUEST_SAVE_DATA, UserData | OwnEnd, &QZSaveLoadManager::uploaded},
};

/// Saves on this device every 20 seconds, since the phone may kill the game during a long fight.
bool QZSaveLoadManager::init() {
  constexpr float kMaxLost = 20;  // seconds
  director().getScheduler()->schedule(this, &QZSaveLoadManager::keepRegularly, {.interval = kMaxLost});
  return true;
}

// --- The current role

bool QZSaveLoadManager::analyzeAndApplyDataToGame(int rid, const Json::Value& reply) {
  rid_ = rid;
  flags_.lower(-1);
  before_ = Revision::of(revisionOf(reply));
  session_ = Revision::newSession();
  version_ = DATA_VERSION(getStringValueFromJson(reply["saveversion"]).c_str());
  reading_ = true;
  const bool whole = role_.read(reply);  // data that was corrected while reading stays marked as changed
  reading_ = false;
  if (!whole) clearUserdata(false);
  return whole;
}

void QZSaveLoadManager::clearUserdata(bool keep) {
  if (keep) keepUnsentUserData();
  rid_ = 0;
  role_ = {};
  flags_.lower(-1);
}

// --- Unsaved changes

void QZSaveLoadManager::setSaveFlagCluster(int flags) {
  if (!flags)
    flags_.lower(-1);
  else if (rid_)
    flags_.raise(flags);
}

Json::Value QZSaveLoadManager::getUserDataJson() {
  if (!rid_) return {};
  if (isKept()) return getKeptUserData(rid_);
  Json::Value body;
  body["rid"] = getCurrentRid();
  body["service"] = server_;
  role_.write(getSaveFlag(), body);
  return body;
}

void QZSaveLoadManager::handleSavedataResponse(const Json::Value& reply) { role_.renew(reply, getSaveFlag()); }

void QZSaveLoadManager::clearFlagsAboutSaveData(unsigned lastChange) {
  if (flags_.isUnsettled(lastChange)) before_ = {session_, lastChange};  // otherwise, the request had no revision
  RoleData::saved(flags_.settle(lastChange));
  if (keptChange_ <= lastChange) forgetKeptUserData(rid_);
}

// --- Uploads

bool QZSaveLoadManager::sendUserDataToServer(std::string_view event) {
  waitingEvent_ = event.empty() ? QZ_EVENT_GO_ON : event;
  if (uploads_.empty() && !getSaveFlag()) {
    showTip_ = true;
    events().post(std::exchange(waitingEvent_, {}));
    return false;
  }
  uploads_.push_back(waitingEvent_);
  out_ ? keepUnsentUserData() : upload();
  return true;
}

void QZSaveLoadManager::commitUserDataByTag(int flag) {
  setSaveFlagCluster(flag);
  sendUserDataToServer(QZ_EVENT_GO_ON);
}

void QZSaveLoadManager::upload() {
  out_ = true;
  keepUnsentUserData();  // the reply may never come
  sentChange_ = confirmableChange();
  sendRequest(TAG_REQUEST_SAVE_DATA, {}, box(rid_));
}

void QZSaveLoadManager::uploaded(const Json::Value& reply, Box<int>* rid) {
  if (rid->value == rid_) {  // otherwise, another role is loaded by now
    const bool isUpToDate = getLastChange() == sentChange_;
    clearFlagsAboutSaveData(sentChange_);
    if (isUpToDate) handleSavedataResponse(reply);  // otherwise, the next reply has newer data
  }
  if (std::exchange(showTip_, true))
    if (QZTipLayer* tip = game().showGameTip("存档成功")) tip->setSwallowTouch(false);
  endUpload(nullptr);
}

/// Ends the upload with its error. Its caller shows the alert, but this manager handles the player's answer.
bool QZSaveLoadManager::prophaseHandleAllError(const QZError* error) {
  keepUnsentUserData();  // includes changes since the upload began
  game().registerErrorHandler(TAG_REQUEST_SAVE_DATA, this);
  endUpload(error);
  return true;
}

bool QZSaveLoadManager::anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) {
  if (error->getErrorTag() != TAG_REQUEST_SAVE_DATA || option.getOption() != 1) return true;
  events().observe(this, kSentAgain, &QZSaveLoadManager::uploadedAgain);
  if (sendUserDataToServer(kSentAgain)) game().startWaitingUntilEventCome(kSentAgain);
  return true;
}

void QZSaveLoadManager::uploadedAgain(Object* error) {
  events().forget(this, kSentAgain);
  if (error && !game().isGoingToBeKickedOut())
    game().showErrorAlert(static_cast<QZError*>(error), true, QZGlobalManager::ALERT_OK_CANCEL);
}

/// Ends the current upload. If other uploads in the queue have the same event, it is only posted after the last of
/// them.
void QZSaveLoadManager::endUpload(const QZError* error) {
  auto* payload = const_cast<QZError*>(error);
  out_ = false;
  flush();
  do {
    const std::string event = uploads_.front();
    uploads_.pop_front();
    if (std::find(uploads_.begin(), uploads_.end(), event) == uploads_.end()) events().post(event, payload);
    // After an error, the other uploads would fail, too. Without changes, they have nothing to send.
  } while (!out_ && !uploads_.empty() && (error || !getSaveFlag()));
  if (uploads_.empty()) waitingEvent_.clear();
  events().post(QZ_EVENT_ROLEDATA_UPLOADED, payload);
  if (!out_ && !uploads_.empty()) upload();
}

// --- Data on this device

/// Returns the slot for a role's unsent data. It contains the server's id, because different servers use the same role
/// ids.
std::string QZSaveLoadManager::keptName(int rid) const {
  return "unsent/" + std::to_string(server_) + "/" + std::to_string(rid);
}

/// Stores the unsaved changes. Skips this if nothing has changed since the last call, because the data is large.
void QZSaveLoadManager::keepUnsentUserData() {
  if (getSaveFlag() && !isKept()) {
    local_.set(keptName(rid_), getUserDataJson());
    keptChange_ = getLastChange();
    keptFlags_ = getSaveFlag();
  }
  flush();  // even without changes, in case an earlier write has failed
}

bool QZSaveLoadManager::isKept() const {
  const bool isNewest = getSaveFlag() && keptFlags_ == getSaveFlag() && keptChange_ == getLastChange();
  return isNewest && !local_.get(keptName(rid_)).isNull();
}

Json::Value QZSaveLoadManager::getKeptUserData(int rid) const { return local_.get(keptName(rid)); }

Json::Value QZSaveLoadManager::writeRevision() const {
  if (!rid_) return {};
  Json::Value json = Revision{session_, getLastChange()}.write();
  json["before"] = before_.write();
  return json;
}

void QZSaveLoadManager::forgetKeptUserData(int rid) { remember(keptName(rid), {}); }

void QZSaveLoadManager::remember(std::string_view what, Json::Value value) {
  local_.set(what, std::move(value));
  flush();
}

static std::string nameOfGiftSwitch(const std::string& rid) { return "Rid_0_9_55_" + rid; }
bool QZSaveLoadManager::isFirstRechargeGiftSwitchOn() const {
  return settings().getBool(nameOfGiftSwitch(getCurrentRid()), true);
}
void QZSaveLoadManager::saveFirstRechargeGiftSwitchSetting(bool on) {
  settings().setBool(nameOfGiftSwitch(getCurrentRid()), on);
}
