#pragma once
#include <string>
#include <vector>

#include "Classes/app/account_roles.h"
#include "Classes/net/feature.h"

class QZRoleObj;

/// A server to play on.
struct GameServerInfo {
  int service = 0;
  std::string name;
  int state = 0;    ///< 0 closed, 1 open, 2 crowded
  std::string url;  ///< empty: the usual one
};

/// A role of the player, as the list at the login shows it.
struct RoleInfo {
  int rid = 0;
  int roleId = 0;  ///< 1 to 5, which hero
  std::string name;
  int level = 1;
  long expire = 0;  ///< 0 = it stays
};

/// Told when a guest has bound his account to one of the platform.
class QZGuestBindDelegate : public virtual Watchable {
 public:
  virtual void guestBindDone(const std::string& message) = 0;
};

/// When a log-out has ended.
inline constexpr std::string_view QZ_EVENT_LOGOUT_DONE = "LOGOUT_DONE";

/// Brings the player from the title to his role: the servers, signing in, the roles, a new one, and out again.
class QZLoginManager final : public Feature<QZLoginManager>, public Session {
 public:
  static const std::vector<Ask> kAsks;

  int getCurrentRoleDataID() const override { return role_.roleId; }  ///< 1 to 5; 0 = none is in play
  const std::string& getCurrentRoleName() const { return role_.name; }
  void setCurrentRoleName(std::string name) { role_.name = std::move(name); }
  long getRoleExpiredTime() const { return role_.expire; }

  const std::string& getAnnouncement() const { return announcement_; }
  const std::string& getSession() const { return session_; }

  /// Copies of other players' heroes, for the town.
  const std::vector<Ref<QZRoleObj>>& getDummyRoleList() const { return dummies_; }
  void setDummyRoleList(std::vector<Ref<QZRoleObj>> heroes) { dummies_ = std::move(heroes); }

  void handleMailListRefresh(const Json::Value& reply);
  void logout() override;

 private:
  RoleInfo role_;
  std::string announcement_, session_;
  std::vector<Ref<QZRoleObj>> dummies_;
};
