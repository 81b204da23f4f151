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

/// Takes care of the player's progress. The server has it; what has changed since goes there with an upload, or
/// along with another request. Managers enter their part of it with a RoleMember (role_data.h).
class QZSaveLoadManager final : public Feature<QZSaveLoadManager, GameManager::Until::end>, public DeviceSettings {
 public:
  static const std::vector<RequestType> kRequests;
  bool init() override;

  // --- The role in play. Without one nothing counts as changed, and nothing goes out.
  std::string getCurrentRid() const { return std::to_string(rid_); }
  int getCurrentNumRid() const override { return rid_; }
  int getServerID() const { return server_; }
  void setServerID(int server) { server_ = server; }

  /// Gives a role's data, as the server sent it, to the managers. False when it is broken: then the player has
  /// no role, so that the server's copy can't come to harm.
  bool analyzeAndApplyDataToGame(int rid, const Json::Value& reply);
  const DATA_VERSION& getSavedataVersionOfLastDownloaded() const { return version_; }
  /// Whether a role's data is being read that a game up to this version has saved: then readers mend what it did wrong.
  bool isReadingSaveOf(const char* version) const {
    return reading_ && version_ != DATA_VERSION() && version_ <= version;
  }
  /// The role is no longer in play. What has changed is lost, or kept until the next login.
  void clearUserdata(bool keep) override;

  // --- What has changed
  void setSaveFlag(SAVE_FLAG flag) override { setSaveFlagCluster(flag); }
  void setSaveFlagCluster(int flags);  ///< 0 clears all, as with `setSaveFlag`
  int getSaveFlag() const override { return flags_.get(); }
  unsigned getLastChange() const override { return flags_.getLastChange(); }
  Json::Value getUserDataJson() override;
  void handleSavedataResponse(const Json::Value& reply) override;
  void clearFlagsAboutSaveData(unsigned lastChange) override;
  /// Data from an older version was mended while it was read.
  QZ_PROPERTY(bool, getHasPutAPatch, setHasPutAPatch);

  // --- Uploads. Each ends with its event, which carries the error if there was one, and then with
  // QZ_EVENT_ROLEDATA_UPLOADED. One that is asked for while another is out follows it.
  bool sendUserDataToServer(std::string_view event) override;
  std::string getUIWaitingEvent() const override { return waitingEvent_; }  ///< of the last one
  void clearUIWaitingEvent() override { waitingEvent_.clear(); }
  void needShowSaveTip(bool show) override { showTip_ = show; }  ///< "saved", once the next upload has ended

  // --- What stays on this device
  bool loadBaseData() override { return local_.load(); }  ///< false: there is nothing that can be used
  void createDefaultSaveData() override { local_.clear(); }
  void flush() override { local_.write(); }

  /// What has changed. It stays until an upload has succeeded: should the game end before, it is sent after the
  /// next login.
  void keepUnsentUserData() override;
  /// The body of that request; null when nothing was kept of this server's role.
  Json::Value getKeptUserData(int rid) const;
  /// Returns the "revision" of what is saved now (revision.h); null without a role.
  Json::Value writeRevision() const;
  void forgetKeptUserData(int rid);

  /// Small things that the account room knows again at the next start.
  void remember(std::string_view what, Json::Value value);
  Json::Value recall(std::string_view what) const { return local_.get(what); }

  /// The last request, while it has no answer.
  void saveToCache(const Json::Value& request) override { local_.set("cache", request); }
  Json::Value getCache() const override { return local_.get("cache"); }
  void clearCache() override { local_.set("cache", {}); }

  /// Off once this role has got its gift for the first recharge.
  bool isFirstRechargeGiftSwitchOn() const;
  void saveFirstRechargeGiftSwitchSetting(bool on);

  // --- As an RequestSender
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;
  void errorHandledElsewhere(const QZError* error) override { endUpload(error); }

  // --- Public API, unused in this repository
  void clearSaveFlag(int flags) { flags_.lower(flags); }
  void commitUserDataByTag(int flag);
  /// Paid, but not yet confirmed by the game's server.
  void saveAppstoreOmitOrderList(const Json::Value& orders) { local_.set("orders", orders); }
  Json::Value getAppStoreOmitOrderList() const { return local_.get("orders"); }

 private:
  void keepNowAndThen(float) { keepUnsentUserData(); }
  void upload();
  void uploaded(const Json::Value& reply, Box<int>* rid);
  void endUpload(const QZError* error);
  void uploadedAgain(Object* error);
  std::string keptName(int rid) const;
  bool isKept() const;  ///< all that has changed

  LocalSave local_;
  RoleData role_;
  SaveFlags flags_;
  DATA_VERSION version_;
  int rid_ = 0, server_ = 0;
  long long session_ = 0;  // random number, new for each role that is read
  Revision before_;        // state of the role's data when it was read
  bool reading_ = false;

  std::deque<std::string> uploads_;  // their events; the first one's upload comes first
  bool out_ = false;
  unsigned sentChange_ = 0;  // the newest that the upload has taken along
  unsigned keptChange_ = 0;  // and in what was kept
  int keptFlags_ = 0;        // with these parts
  std::string waitingEvent_;
  bool showTip_ = true;
};
inline QZSaveLoadManager& saves() { return *QZSaveLoadManager::sharedManager(); }
