#pragma once
#include <json/value.h>

#include <map>
#include <string>

namespace server {

/// Who plays here: accounts with their roles, and what each role has; and what they share. All of it is one JSON
/// object, written to a file when something has changed.
class World {
 public:
  explicit World(std::string file);

  /// The account of a request: of its channel, or a guest's device.
  static std::string accountOf(const Json::Value& request);

  /// A sign-in ends the one before.
  std::string signIn(const std::string& account);
  /// False when somebody else has signed in since.
  bool isSignedIn(const Json::Value& request) const;

  Json::Value& createRole(const std::string& account);
  /// Null when there is none.
  Json::Value* findRole(const Json::Value& rid);
  Json::Value rolesOf(const std::string& account) const;  ///< a list
  const Json::Value& allRoles() const { return all_["roles"]; }
  /// Takes what a request brings along of the player's data. Parts that are absent have not changed, nor has any level
  /// that isn't named.
  static void keepUserData(const Json::Value& request, Json::Value& role);
  void giveRoles(const std::string& from, const std::string& to);

  /// What belongs to no role, under a name of its own: guilds, messages, islands. Null until somebody puts something
  /// in.
  Json::Value& shared(const std::string& name) { return all_["shared"][name]; }

  /// For scripts: merges it into the newest role; into the next one that is made if there is none, or if it has "next";
  /// into all that are made from now on if it has "each". Lists grow by what it has.
  void give(Json::Value gift);
  void giveWhatWaits(Json::Value& role);

  void store();

  /// Where games meet that fight each other (fights/). It is another one each time.
  int getFightPort() const { return fightPort_; }
  void setFightPort(int port) { fightPort_ = port; }

 private:
  Json::Value& roles() { return all_["roles"]; }  // by rid

  std::string file_, stored_;
  int fightPort_ = 0;
  Json::Value all_{Json::objectValue};
  Json::Value gift_{Json::objectValue}, each_{Json::objectValue};  // for the next role, and for all
  std::map<std::string, std::string> current_;                     // account → its session
  std::map<std::string, std::string> owners_;                      // session → its account
};

}  // namespace server
