#pragma once
#include <optional>

#include "engine/core/geometry.h"
#include "tools/contentpack/tables.h"

// Content that the packer can pack, and that would still break the game. Each check names file, row and key.

namespace contentpack {

class Supply;

/// Values that the game can't read, and keys that it doesn't know.
void checkValues(const Tables& tables, Problems& problems);
/// Rows that name others which don't exist.
void checkIds(const Tables& tables, Problems& problems);
/// Levels that ask for each other.
void checkOrder(const Tables& tables, Problems& problems);
/// Bullets that never end, enemies without gravity, and levels that nobody can win. `mapSize` has none for flat ones.
void checkPlay(const Tables& tables, const std::function<std::optional<engine::Size>(int map)>& mapSize,
               Problems& problems);
/// Creatures that no table has, and those whose blows have no bullet. `creatures` is the folder with their looks.
void checkBlows(const Tables& tables, const std::string& creatures, Problems& problems);
/// Things that no player will ever have.
void checkObtainable(const Tables& tables, const Supply& supply, Problems& problems);
/// Recipes that nobody can follow.
void checkRecipes(const Tables& tables, const Supply& supply, Problems& problems);
/// Pieces that gain nothing by crossing a disaster, or can't.
void checkLegends(const Tables& tables, Problems& problems);
/// Pets that nobody can catch though enemies leave them, or that are perfect and could be caught.
void checkPets(const Tables& tables, Problems& problems);
/// Texts that don't fit where they are read.
void checkTexts(const Tables& tables, Problems& problems);

// In the packed content:
/// Rows that name pictures, sounds or maps which don't exist.
void checkFiles(const Tables& tables, const std::string& packed, Problems& problems);
/// Enemies that lack a motion, and bullets that nobody would see.
void checkLooks(const Tables& tables, const std::string& packed, Problems& problems);

}  // namespace contentpack
