#pragma once
#include <json/forwards.h>

#include <string>
#include <vector>

#include "Classes/heroes/role_info_desc.h"

/// Another player as lists show him, whichever list it is: friends, rankings, heroes for hire, who writes in the chat.
///   friends_ = Person::readAll(reply["friends_list"]);
///   lay(*this, {{HeroFigure::create(person.getDesc()), at(60, 20)},
///               {TaoismBadge::create(person.getTaoismType()), at(kTopRight, -10, -10)}});
class Person final : public Object {
 public:
  static Person* create(int rid, std::string_view name = {});
  /// Null when it doesn't say who he is.
  static Person* create(const Json::Value& json);
  /// Those of a list, without the ones that nobody could ask for.
  static std::vector<Ref<Person>> readAll(const Json::Value& list);
  /// Null when he isn't among them.
  static Person* find(const std::vector<Ref<Person>>& people, int rid);
  /// What is said of him now. What it leaves out stays as it was.
  void read(const Json::Value& json);

  /// His name and level, his strength and popularity, what he wears.
  QZRoleInfoDesc& getDesc() const { return *desc_; }
  int getRid() const { return desc_->getRID(); }
  const std::string& getName() const { return desc_->getRoleName(); }
  int getTaoismType() const;  ///< the path of his karma: 0 = none

  // --- What only some lists know
  QZ_PROPERTY(int, getRank, setRank);            ///< in the list that has him
  QZ_PROPERTY(int, getPowerRank, setPowerRank);  ///< -1: not among the first hundred
  QZ_PROPERTY(int, getPrice, setPrice);          ///< of his hero, in points
  QZ_PROPERTY(int, getDuelPoint, setDuelPoint, -1);
  QZ_PROPERTY(int, getTournamentPoint, setTournamentPoint, -1);
  QZ_PROPERTY(long, getLastLoginTime, setLastLoginTime);
  QZ_PROPERTY(int, getGid, setGid);  ///< of his guild; 0 = none
  QZ_PROPERTY(std::string, getGuildName, setGuildName);

 private:
  Ref<QZRoleInfoDesc> desc_ = QZRoleInfoDesc::create();
};
