#pragma once
#include <string>
#include <vector>

#include "Classes/app/game_states.h"
#include "Classes/app/requests/feature.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/event.h"
#include "engine/core/color.h"

class QZRoleObj;

/// A game server that the player can choose.
struct ServerInfo {
  enum State { closed, open, crowded };
  static constexpr struct {
    const char* words;
    Color color;
  } kStates[] = {{"维护中", {190, 190, 190}}, {"畅通", {120, 235, 90}}, {"火爆", {255, 150, 80}}};

  int service = 0;
  std::string name;
  int state = open;
  std::string url;  ///< empty: the address from the settings
};

/// Address of the server for online fights. The server sends it when the player signs in. Port 0: unknown.
struct FightServerAddress {
  std::string host;
  uint16_t port = 0;
};

/// One of the player's roles. While a role is played, changes go to the same object, so that the title screen shows
/// them.
struct RoleInfo final : Object {
  int rid = 0;
  int roleId = 0;  ///< which hero, 1 to 5
  std::string name;
  int level = 1;
  long expire = 0;     ///< server time at which the role expires; 0: never
  std::string device;  ///< id of the device on which it was played last
};

/// Called when a guest account has been bound to a platform account.
class QZGuestBindDelegate : public virtual Watchable {
 public:
  virtual void guestBindDone(const std::string& /*message*/) {}
};

/// Posted when the list of servers has arrived, or when the player has chosen another server.
inline constexpr Event<> QZ_EVENT_SERVER_INFO_CHANGED{"SERVER_INFO_CHANGED"};
/// Posted when the player is signed in and their roles are known. The payload is the server's reply.
inline constexpr Event<Box<Json::Value>> QZ_EVENT_LOGIN_DONE{"LOGIN_DONE"};
inline constexpr Event<> QZ_EVENT_LOGOUT_DONE{"LOGOUT_DONE"};
/// Posted when the player is signed in and wants to see all roles.
inline constexpr Event<> QZ_EVENT_ROLES_WANTED{"ROLES_WANTED"};

/// Leads the player from the title screen to a role: choosing a server, signing in, choosing or creating a role. Also
/// signs the player out. Each step shows the waiting indicator, and a message if it fails.
class QZLoginManager final : public Feature<QZLoginManager, GameManager::Until::startUp>, public Session {
 public:
  static const std::vector<RequestType> kRequests;

  bool init() override;

  // --- Servers
  void requestServerInfo();
  const std::vector<ServerInfo>& getServers() const { return servers_; }
  /// Returns the server that was chosen last, or the first one. Null until the list has arrived.
  const ServerInfo* getServer() const;
  void chooseServer(int service);
  const std::string& getAnnouncement() const { return announcement_; }

  // --- Signing in: as a guest, who is identified by the device, or with an account of the channel platform
  void signInAsGuest();
  void signInWithPlatform();
  /// Returns whether an account was used on this device before.
  bool hasAccount() const;
  void forgetAccount();
  /// Signs in with the account that was used last, unless the player is still signed in. Then enters the last role, or
  /// shows all roles if `chooseRole` is set.
  void start(bool chooseRole);
  bool isSignedIn() const { return !session_.empty(); }
  const std::string& getSession() const { return session_; }
  const FightServerAddress& getFightServer() const { return fightServer_; }
  const std::string& getAccountId() const { return account_.id; }  ///< empty for a guest, as is the name
  const std::string& getAccountName() const { return account_.name; }
  void logout() override;  ///< QZ_EVENT_LOGOUT_DONE follows

  // --- Roles
  const std::vector<Ref<RoleInfo>>& getRoles() const { return roles_; }
  /// Returns the role that was played last on this device, or the first one. Null if the player has no role.
  const RoleInfo* getLastRole() const;
  const RoleInfo* findRoleOf(int hero) const;  ///< null if the player has no role with this hero
  /// Loads a role and enters the game, in the town or at another destination.
  void enterWithRole(int rid, GameStates::GLOBAL_STATE destination = GameStates::STATE_TO_TOWN);
  QZ_PROPERTY(int, getHeroToCreate, setHeroToCreate);  ///< type of the hero for the next new role; 0: not chosen yet
  void createNewRole(int roleId, const std::string& name);

  // --- The current role
  int getCurrentRoleDataID() const override { return role_->roleId; }  ///< 1 to 5, or 0 without a role
  const std::string& getCurrentRoleName() const { return role_->name; }
  void setCurrentRoleName(std::string name) { role_->name = std::move(name); }
  long getRoleExpiredTime() const { return role_->expire; }
  void setRoleExpiredTime(long time) { role_->expire = time; }
  void handleMailListRefresh(const Json::Value& reply);
  /// Other players' heroes that walk about in the town.
  const std::vector<Ref<QZRoleObj>>& getDummyRoleList() const { return dummies_; }
  void setDummyRoleList(std::vector<Ref<QZRoleObj>> heroes) { dummies_ = std::move(heroes); }

  // --- The channel platform
  bool isPlatformAccountLogined() const;
  std::string getCUIDInPlatform() const;
  std::string getCNameInPlatform() const;
  void loginPlatformOnly();
  /// Returns whether a guest account is used on this device.
  bool ifLocalVaildGuestLoginRecordExist() const;
  /// Binds the guest account to a platform account. Returns false if nothing was sent. Then `reason` is a sum: 1 if
  /// there is no guest account, 2 if `uid` is empty, 4 if `name` is empty.
  bool requestToBindGuest(const std::string& uid, const std::string& name, int& reason);
  QZ_PROPERTY(Weak<QZGuestBindDelegate>, getDelegateGusetBind, setDelegateGusetBind);

  // --- Functions of RequestSender
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;

 private:
  /// An account of the channel platform. Its members are empty for a guest.
  struct Account {
    std::string id, name;
    bool operator==(const Account&) const = default;
  };

  void serversReceived(const Json::Value& reply);
  void signIn(Account account);
  bool signedIn(const Json::Value& reply);
  void rememberAccount(Account account);
  void enterLastRole();
  void fetchRole(int rid);
  void forgetRole();
  bool roleReceived(const Json::Value& reply);
  void keptDataSent(const Json::Value&);
  void offerToDropUnsentData(const QZError* error);
  bool roleCreated(const Json::Value& reply);
  bool play(const Json::Value& reply);
  void guestBound(const Json::Value& reply, Box<Account>* account);
  void platformSignedIn(Object*);
  void platformFailed(Object*);
  void platformSignedOut();
  void ignorePlatform(Object* = nullptr);
  void wait();
  void stopWaiting(const QZError* error = nullptr);

  std::vector<ServerInfo> servers_;
  std::string announcement_, session_;
  FightServerAddress fightServer_;
  Account account_;
  bool chooseRole_ = false;
  std::vector<Ref<RoleInfo>> roles_;
  Ref<RoleInfo> role_ = fresh<RoleInfo>();  // the current role, or the one being loaded; never null
  GameStates::GLOBAL_STATE destination_ = GameStates::STATE_TO_TOWN;
  std::vector<Ref<QZRoleObj>> dummies_;
};
inline QZLoginManager& login() { return *QZLoginManager::sharedManager(); }
