#pragma once
#include <deque>

#include "Classes/account/data_version.h"
#include "Classes/account/device_settings.h"
#include "Classes/account/local_save.h"
#include "Classes/account/revision.h"
#include "Classes/account/role_data.h"
#include "Classes/account/save_flags.h"
#include "Classes/app/requests/feature.h"

inline constexpr const char* KEY_SAVE_DATA = "savedata";
inline constexpr const char* KEY_PET = "pet";

/// Saves the player's progress on the server. Changes are uploaded alone, or as part of other requests. Managers
/// register their parts of the data with a RoleMember (role_data.h).
class QZSaveLoadManager final : public Feature<QZSaveLoadManager, GameManager::Until::end>, public DeviceSettings {
 public:
  static const std::vector<RequestType> kRequests;
  bool init() override;

  // --- The current role. Without one, nothing is marked as changed or uploaded.
  std::string getCurrentRid() const { return std::to_string(rid_); }
  int getCurrentNumRid() const override { return rid_; }
  int getServerID() const { return server_; }
  void setServerID(int server) { server_ = server; }

  /// Passes the role's data from the server to the managers. Returns false if it is damaged. Then there is no current
  /// role, so that no upload can replace the server's copy.
  bool analyzeAndApplyDataToGame(int rid, const Json::Value& reply);
  const DATA_VERSION& getSavedataVersionOfLastDownloaded() const { return version_; }
  /// Returns whether a role is being read that was saved by this version or an earlier one. Readers then correct errors
  /// of that version.
  bool isReadingSaveOf(const char* version) const {
    return reading_ && version_ != DATA_VERSION() && version_ <= version;
  }
  /// Ends the current role. Without `keep`, changes since the last `keepUnsentUserData` are lost.
  void clearUserdata(bool keep) override;

  // --- Unsaved changes
  void setSaveFlag(SAVE_FLAG flag) override { setSaveFlagCluster(flag); }
  void setSaveFlagCluster(int flags);  ///< 0 clears all flags, also in `setSaveFlag`
  int getSaveFlag() const override { return flags_.get(); }
  unsigned getLastChange() const override { return flags_.getLastChange(); }
  Json::Value getUserDataJson() override;
  void handleSavedataResponse(const Json::Value& reply) override;
  void clearFlagsAboutSaveData(unsigned lastChange) override;
  /// Whether a magic weapon in the data of an earlier version was corrected while it was read.
  QZ_PROPERTY(bool, getHasPutAPatch, setHasPutAPatch);

  // --- Uploads, one after another. Each one posts its event at the end, with the error if there was one.
  // QZ_EVENT_ROLEDATA_UPLOADED follows.
  bool sendUserDataToServer(std::string_view event) override;
  std::string getUIWaitingEvent() const override { return waitingEvent_; }  ///< event of the last upload
  void clearUIWaitingEvent() override { waitingEvent_.clear(); }
  void needShowSaveTip(bool show) override { showTip_ = show; }  ///< whether a tip reports the next upload's success

  // --- Data on this device
  bool loadBaseData() override { return local_.load(); }  ///< false if there is no usable data
  void createDefaultSaveData() override { local_.clear(); }
  void flush() override { local_.write(); }

  /// Stores unsaved changes on this device until an upload has succeeded. If the game ends before that, they are
  /// uploaded after the next sign-in.
  void keepUnsentUserData() override;
  /// Returns the stored changes of a role, as the body of a request. Null if this server's role has none.
  Json::Value getKeptUserData(int rid) const;
  /// Returns the "revision" of what is saved now (revision.h); null without a role.
  Json::Value writeRevision() const;
  void forgetKeptUserData(int rid);

  /// Stores a small value for the next start of the game.
  void remember(std::string_view what, Json::Value value);
  Json::Value recall(std::string_view what) const { return local_.get(what); }

  /// The last announced request, until its reply comes (announced_requests.cpp).
  void saveToCache(const Json::Value& request) override { local_.set("cache", request); }
  Json::Value getCache() const override { return local_.get("cache"); }
  void clearCache() override { local_.set("cache", {}); }

  /// Whether the role can still get the gift for its first recharge.
  bool isFirstRechargeGiftSwitchOn() const;
  void saveFirstRechargeGiftSwitchSetting(bool on);

  // --- Functions of RequestSender
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;
  void errorHandledElsewhere(const QZError* error) override { endUpload(error); }

  // --- Public API, unused in this repository
  void clearSaveFlag(int flags) { flags_.lower(flags); }
  void commitUserDataByTag(int flag);
  /// Purchases in an app store that are paid, but not yet confirmed by the game's server.
  void saveAppstoreOmitOrderList(const Json::Value& orders) { local_.set("orders", orders); }
  Json::Value getAppStoreOmitOrderList() const { return local_.get("orders"); }

 private:
  void keepRegularly(float) { keepUnsentUserData(); }
  void upload();
  void uploaded(const Json::Value& reply, Box<int>* rid);
  void endUpload(const QZError* error);
  void uploadedAgain(Object* error);
  std::string keptName(int rid) const;
  bool isKept() const;  ///< whether the data on this device has all unsaved changes

  LocalSave local_;
  RoleData role_;
  SaveFlags flags_;
  DATA_VERSION version_;
  int rid_ = 0, server_ = 0;
  long long session_ = 0;  // random number, new for each role that is read
  Revision before_;        // last save that the server is known to have
  bool reading_ = false;

  std::deque<std::string> uploads_;  // events of the queued uploads; the current one is first
  bool out_ = false;
  unsigned sentChange_ = 0;  // newest change that the current upload confirms
  unsigned keptChange_ = 0;  // newest change in the data stored on this device
  int keptFlags_ = 0;        // save flags of that data
  std::string waitingEvent_;
  bool showTip_ = true;
};
inline QZSaveLoadManager& saves() { return *QZSaveLoadManager::sharedManager(); }
