#pragma once
#include "engine/draw/image.h"
#include "tools/contentpack/files/work.h"
#include "tools/contentpack/makers/maps.h"
#include "tools/contentpack/world/foes.h"
#include "tools/contentpack/world/levels.h"

namespace contentpack {

/// The places of the world and their levels, from the folders world/, pieces/ and outfits/: their looks, enemies and
/// rewards. Everything that depends on the player's progress is calculated here.
class World {
 public:
  /// Adds the rows to the tables.
  World(const std::string& content, Tables& tables, Problems& problems);
  void addMaps(Work& work) const;
  /// Draws a place's levels, one below the other. Throws if none of them is made of pieces.
  engine::Image paint(unsigned place) const;
  /// Returns the size of a level's map in points, or `nullopt` if the level isn't made of pieces.
  std::optional<engine::Size> mapSize(int map) const;

 private:
  struct Place {
    std::string file, land;
    unsigned after;  ///< the level that opens a place beside the road; 0: the place is on the road
    Json::Value row, leaves, levels;
    unsigned id() const { return row["id"].asUInt(); }
    unsigned lastLevel() const { return levels[levels.size() - 1]["id"].asUInt(); }
    bool hasLevel(unsigned id) const;
    Hour hourOf(const Json::Value& level) const;
    std::set<Hour> hours() const;  ///< the lights of all its levels
    int sky(Hour hour) const;
    std::string header(Hour hour) const;  ///< first lines of its maps
  };
  void readPlaces(const std::string& folder, Problems& problems);
  const Place* placeBefore(const Place& place) const;
  unsigned levelBehind(const Place& place) const;
  void addLevels(Place& place, unsigned before, unsigned next, const LevelBuilder& builder, Tables& tables,
                 Problems& problems);
  void addLevel(Place& place, const Json::Value& level, const LevelBuilder::Built& built, Tables& tables);
  static void completeRow(const std::string& place, const Json::Value& level, Tables& tables);
  static void addPlace(const Place& place, Tables& tables);
  static void enterInHandbook(unsigned thing, Json::Value origins, Tables& tables);
  void tellWhereThingsLie(const Foes& foes, Tables& tables) const;
  void listLevelsOfGear(const Foes& foes, Tables& tables) const;

  std::vector<Place> places_;  // in the order in which the player reaches them
  std::map<int, std::string> maps_;
};

}  // namespace contentpack
