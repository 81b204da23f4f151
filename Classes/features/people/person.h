#pragma once
#include <json/forwards.h>

#include <string>
#include <vector>

#include "Classes/heroes/role_info_desc.h"

/// Another player in any list: friends, rankings, heroes for hire, or the chat.
///   friends_ = Person::readAll(reply["friends_list"]);
///   lay(*this, {{HeroFigure::create(person.getDesc()), at(60, 20)},
///               {TaoismBadge::create(person.getTaoismType()), at(kTopRight, -10, -10)}});
class Person final : public Object {
 public:
  static Person* create(int rid, std::string_view name = {});
  /// Returns null if the role id is missing.
  static Person* create(const Json::Value& json);
  /// Reads a list, and leaves out players without a role id.
  static std::vector<Ref<Person>> readAll(const Json::Value& list);
  /// Returns null if the player isn't in the list.
  static Person* find(const std::vector<Ref<Person>>& people, int rid);
  /// Updates the values that the JSON contains.
  void read(const Json::Value& json);

  /// Returns name, level, power, popularity and gear.
  QZRoleInfoDesc& getDesc() const { return *desc_; }
  int getRid() const { return desc_->getRID(); }
  const std::string& getName() const { return desc_->getRoleName(); }
  int getTaoismType() const;  ///< karma path; 0: none

  // --- Values that only some lists have
  QZ_PROPERTY(int, getRank, setRank);            ///< rank in this list
  QZ_PROPERTY(int, getPowerRank, setPowerRank);  ///< -1: not among the first hundred
  QZ_PROPERTY(int, getPrice, setPrice);          ///< price for hiring the hero, in points
  QZ_PROPERTY(int, getDuelPoint, setDuelPoint, -1);
  QZ_PROPERTY(int, getTournamentPoint, setTournamentPoint, -1);
  QZ_PROPERTY(long, getLastLoginTime, setLastLoginTime);
  QZ_PROPERTY(int, getGid, setGid);  ///< id of the guild; 0: none
  QZ_PROPERTY(std::string, getGuildName, setGuildName);

 private:
  Ref<QZRoleInfoDesc> desc_ = QZRoleInfoDesc::create();
};
