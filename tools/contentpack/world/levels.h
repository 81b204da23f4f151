#pragma once
#include "tools/contentpack/tables.h"
#include "tools/contentpack/world/pieces.h"

namespace contentpack {

/// What a file says wins over what follows from it.
inline void fill(Json::Value& row, const char* key, const Json::Value& value) {
  if (!row.isMember(key)) row[key] = value;
}

/// Makes a level's row, its map and its swirls out of the pieces that it names. What it says of a row's columns wins.
class LevelBuilder {
 public:
  using Wrong = std::function<void(const std::string& what)>;

  LevelBuilder(const Pieces& pieces, const Tables& tables);
  struct Built {
    Json::Value row;     ///< of the table "sublevel"
    Json::Value swirls;  ///< of the table "portal", in pairs, without their ids
    std::string map;
  };
  Built build(const Json::Value& level, const Wrong& wrong) const;

 private:
  struct Stretch;
  void addThing(const Stretch& stretch, const std::string& mark, const Json::Value& thing, Json::Value& row) const;
  Json::Value section(const Stretch& stretch, const Json::Value& level) const;
  Json::Value gang(const Stretch& stretch, const Json::Value& gang, const Json::Value& level, int strength) const;

  const Pieces& pieces_;
  std::set<unsigned> foes_, elements_, walls_;  // walls are elements, too
};

}  // namespace contentpack
