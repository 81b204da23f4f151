#pragma once
#include "tools/contentpack/tables.h"
#include "tools/contentpack/world/pieces.h"

namespace contentpack {

/// Sets a value unless the row has one: values in files win over calculated ones.
inline void fill(Json::Value& row, const char* key, const Json::Value& value) {
  if (!row.isMember(key)) row[key] = value;
}

/// Creates a level's row, map and portals from its pieces. Values that the file contains for the row's columns win.
///
/// The words of a level in content/world/. Its id is from 700000 to 799999. The last level in a file ends the place,
/// and opens the next one.
///   "lv": [3, 4]     the heroes' levels at its start and its end; "foes": those of enemies, if they differ
///   "sec"            its sections. "on": the piece, also "hall mirrored"; "things": objects at its marks; "wave":
///                    waves of enemies. The next one starts when one enemy is left, in the last section none
///   "kinds"          the possible enemies where no "id" is set;  "gap": seconds between two enemies of a gang
///   "dark": true     only lanterns give light
///   "swirls"         pairs of portals, as [section, mark], that lead to each other
///   "limits"         what it may cost a casual player: ./bench World
/// A wave is a list of gangs. {"id": 302, "num": 2} is two wolves that come from ahead.
///   "at": "<"        from behind; "^": from above; "1": at that mark of the piece
///   "delay": 2       seconds after the start of the wave
///   "lv": 5          another level than the other enemies
///   "main": true     a boss. The bosses of a level give a third of its experience and spirit
class LevelBuilder {
 public:
  using Wrong = std::function<void(const std::string& what)>;

  LevelBuilder(const Pieces& pieces, const Tables& tables);
  struct Built {
    Json::Value row;     ///< for the table "sublevel"
    Json::Value swirls;  ///< for the table "portal", in pairs, without ids
    std::string map;
  };
  Built build(const Json::Value& level, const Wrong& wrong) const;

 private:
  struct Stretch;
  void addThing(const Stretch& stretch, const std::string& mark, const Json::Value& thing, Json::Value& row) const;
  Json::Value section(const Stretch& stretch, const Json::Value& level) const;
  Json::Value gang(const Stretch& stretch, const Json::Value& gang, const Json::Value& level, int strength) const;

  const Pieces& pieces_;
  std::set<unsigned> elements_, walls_;  // ids of map elements, and of those that are walls
};

}  // namespace contentpack
