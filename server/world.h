#pragma once
#include <json/value.h>

#include <string>

namespace server {

/// The server's data: accounts, the roles of each account, and what all roles share. It is one JSON object, written to
/// a file when something has changed.
class World {
 public:
  explicit World(std::string file);

  /// Returns the account that a request belongs to: a user of a channel, or a guest's device.
  static std::string accountOf(const Json::Value& request);

  /// Returns a new session for the account. Its previous session ends.
  std::string signIn(const std::string& account);
  /// Returns false if another device has signed in to this account since.
  bool isSignedIn(const Json::Value& request) const;

  Json::Value& createRole(const std::string& account);
  /// Returns null if there is no such role.
  Json::Value* findRole(const Json::Value& rid);
  Json::Value rolesOf(const std::string& account) const;  ///< a list
  const Json::Value& allRoles() const { return all_["roles"]; }
  /// Stores the player's data that a request contains. It only has the parts and levels that have changed.
  static void storeUserData(const Json::Value& request, Json::Value& role);
  void giveRoles(const std::string& from, const std::string& to);

  /// Returns data that belongs to no role, such as guilds, messages or islands. It is null until something is stored
  /// there.
  Json::Value& shared(const std::string& name) { return all_["shared"][name]; }

  /// Merges `gift` into the newest role, for scripts. With "next", or if there is no role, it waits for the next new
  /// role. With "each", all new roles get it. Lists are extended.
  void give(Json::Value gift);
  void applyWaitingGifts(Json::Value& role);

  void store();

  /// Port of the server for fights between players (fights/). It changes with each start.
  int getFightPort() const { return fightPort_; }
  void setFightPort(int port) { fightPort_ = port; }

 private:
  Json::Value& roles() { return all_["roles"]; }  // by rid

  std::string file_, stored_;
  int fightPort_ = 0;
  Json::Value all_{Json::objectValue};
  Json::Value gift_{Json::objectValue}, each_{Json::objectValue};  // for the next new role, and for all new ones
};

}  // namespace server
