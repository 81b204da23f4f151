#pragma once
#include "tools/contentpack/tables.h"
#include "tools/contentpack/world/pieces.h"

namespace contentpack {

/// What a file says wins over what follows from it.
inline void fill(Json::Value& row, const char* key, const Json::Value& value) {
  if (!row.isMember(key)) row[key] = value;
}

/// Makes a level's row, its map and its swirls out of the pieces that it names. What it says of a row's columns wins.
///
/// The words of a level in content/world/. Its number lies between 700000 and 799999. The last one in a file ends the
/// place, and opens the next.
///   "lv": [3, 4]     the heroes' levels, from its start to its end; "foes": those of its foes, if they are others
///   "sec"            its sections, each with a fight. "on": its piece, also "hall mirrored"; "things": what lies at
///                    its marks; "wave": its waves. One comes when all of the last one are in the fight
///   "kinds"          who may come where no "id" says it;  "gap": so many seconds between two of a gang
///   "dark": true     only lanterns shine
///   "swirls"         pairs of places, [section, mark], one of which leads to the other
///   "limits"         what it may cost a casual player: ./bench World
/// A wave is a list of gangs. {"id": 302, "num": 2} are two wolves, who come from ahead.
///   "at": "<"        from behind; "^": from above; "1": they stand at that mark of the piece
///   "delay": 2       so many seconds later
///   "lv": 5          stronger or weaker than the others there
///   "main": true     the boss: whoever ends the level gives a third of all that it gives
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
  std::set<unsigned> elements_, walls_;  // walls are elements, too
};

}  // namespace contentpack
