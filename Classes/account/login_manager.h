#pragma once
#include <string>
#include <vector>

#include "Classes/app/game_states.h"
#include "Classes/app/requests/feature.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/event.h"
#include "engine/core/color.h"

class QZRoleObj;

/// A server to play on.
struct ServerInfo {
  enum State { closed, open, crowded };
  static constexpr struct {
    const char* words;
    Color color;
  } kStates[] = {{"维护中", {190, 190, 190}}, {"畅通", {120, 235, 90}}, {"火爆", {255, 150, 80}}};

  int service = 0;
  std::string name;
  int state = open;
  std::string url;  ///< empty: the usual one
};

/// Where players meet for online fights; the sign-in says so. Port 0: it hasn't.
struct FightServerAddress {
  std::string host;
  uint16_t port = 0;
};

/// One of the player's roles. Whoever plays it has the same record: so the title knows what has changed meanwhile.
struct RoleInfo final : Object {
  int rid = 0;
  int roleId = 0;  ///< which hero, 1 to 5
  std::string name;
  int level = 1;
  long expire = 0;     ///< 0 = it stays
  std::string device;  ///< on which it was played last
};

/// Told when a guest has bound his account to one of the platform.
class QZGuestBindDelegate : public virtual Watchable {
 public:
  virtual void guestBindDone(const std::string& /*message*/) {}
};

/// The list of servers is there, or the player has chosen another one.
inline constexpr Event<> QZ_EVENT_SERVER_INFO_CHANGED{"SERVER_INFO_CHANGED"};
/// The player is signed in, and his roles are known. The reply comes along in a box.
inline constexpr Event<Box<Json::Value>> QZ_EVENT_LOGIN_DONE{"LOGIN_DONE"};
inline constexpr Event<> QZ_EVENT_LOGOUT_DONE{"LOGOUT_DONE"};
/// He is signed in, and wants to see all his roles.
inline constexpr Event<> QZ_EVENT_ROLES_WANTED{"ROLES_WANTED"};

/// Brings the player from the title to his role: servers, signing in, roles, a new one, and out again. Each of
/// these shows the waiting indicator, and a tip when it has failed.
class QZLoginManager final : public Feature<QZLoginManager, GameManager::Until::startUp>, public Session {
 public:
  static const std::vector<RequestType> kRequests;

  bool init() override;

  // --- Servers
  void requestServerInfo();
  const std::vector<ServerInfo>& getServers() const { return servers_; }
  /// The one to play on: chosen last, or the first. Null before the list is there.
  const ServerInfo* getServer() const;
  void chooseServer(int service);
  const std::string& getAnnouncement() const { return announcement_; }

  // --- Signing in, as a guest, who is known by his device, or with the channel platform's account
  void signInAsGuest();
  void signInWithPlatform();
  /// Whether somebody has signed in on this device before.
  bool hasAccount() const;
  void forgetAccount();
  /// As the one who did last. He goes on with his last role, or looks at all of them.
  void start(bool chooseRole);
  bool isSignedIn() const { return !session_.empty(); }
  const std::string& getSession() const { return session_; }
  const FightServerAddress& getFightServer() const { return fightServer_; }
  const std::string& getAccountId() const { return account_.id; }  ///< empty for a guest, as the name
  const std::string& getAccountName() const { return account_.name; }
  void logout() override;  ///< ends with QZ_EVENT_LOGOUT_DONE

  // --- Roles
  const std::vector<Ref<RoleInfo>>& getRoles() const { return roles_; }
  /// The one that was played last on this device, or the first. Null when the player has none.
  const RoleInfo* getLastRole() const;
  const RoleInfo* findRoleOf(int hero) const;  ///< null when nobody plays him yet
  /// Into the town, or where he says.
  void enterWithRole(int rid, GameStates::GLOBAL_STATE destination = GameStates::STATE_TO_TOWN);
  QZ_PROPERTY(int, getHeroToCreate, setHeroToCreate);  ///< whom he has chosen to begin with; 0 = nobody yet
  void createNewRole(int roleId, const std::string& name);

  // --- The role in play
  int getCurrentRoleDataID() const override { return role_->roleId; }  ///< 1 to 5; 0 = there is none
  const std::string& getCurrentRoleName() const { return role_->name; }
  void setCurrentRoleName(std::string name) { role_->name = std::move(name); }
  long getRoleExpiredTime() const { return role_->expire; }
  void setRoleExpiredTime(long time) { role_->expire = time; }
  void handleMailListRefresh(const Json::Value& reply);
  /// Copies of other players' heroes, for the town.
  const std::vector<Ref<QZRoleObj>>& getDummyRoleList() const { return dummies_; }
  void setDummyRoleList(std::vector<Ref<QZRoleObj>> heroes) { dummies_ = std::move(heroes); }

  // --- The channel platform
  bool isPlatformAccountLogined() const;
  std::string getCUIDInPlatform() const;
  std::string getCNameInPlatform() const;
  void loginPlatformOnly();
  /// True while the player is a guest on this device.
  bool ifLocalVaildGuestLoginRecordExist() const;
  /// False when nothing was sent; the reason has bit 1 for no guest, 2 for no user id, 4 for no name.
  bool requestToBindGuest(const std::string& uid, const std::string& name, int& reason);
  QZ_PROPERTY(Weak<QZGuestBindDelegate>, getDelegateGusetBind, setDelegateGusetBind);

  // --- As an RequestSender
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;

 private:
  /// Of the channel platform; empty for a guest.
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
  void offerToGoOnWithoutKeptData(const QZError* error);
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
  Ref<RoleInfo> role_ = fresh<RoleInfo>();  // the one in play, or on its way there; an empty one without
  GameStates::GLOBAL_STATE destination_ = GameStates::STATE_TO_TOWN;
  std::vector<Ref<QZRoleObj>> dummies_;
};
inline QZLoginManager& login() { return *QZLoginManager::sharedManager(); }
