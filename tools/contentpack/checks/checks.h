#pragma once
#include <optional>

#include "engine/core/geometry.h"
#include "tools/contentpack/tables.h"

// Checks for content that can be packed, but would still break the game. Each problem names the file and the row.

namespace contentpack {

class Supply;

/// Finds values that the game can't read, and unknown keys.
void checkValues(const Tables& tables, Problems& problems);
/// Finds references to rows that don't exist.
void checkIds(const Tables& tables, Problems& problems);
/// Finds levels that require each other.
void checkOrder(const Tables& tables, Problems& problems);
/// Finds bullets that never end, enemies without a value for gravity, and levels that can't be won. `mapSize` returns
/// `nullopt` for flat levels.
void checkPlay(const Tables& tables, const std::function<std::optional<engine::Size>(int map)>& mapSize,
               Problems& problems);
/// Finds creatures that aren't in the tables, and attacks without a bullet. `creatures` is the folder with their
/// drawings.
void checkBlows(const Tables& tables, const std::string& creatures, Problems& problems);
/// Finds items that players can't get.
void checkObtainable(const Tables& tables, const Supply& supply, Problems& problems);
/// Finds recipes whose ingredients can't be obtained.
void checkRecipes(const Tables& tables, const Supply& supply, Problems& problems);
/// Finds gear of the grade below legends that can't become one, and gear that gains too little by it.
void checkLegends(const Tables& tables, Problems& problems);
/// Finds pets that are dropped but can't be caught, and perfect pets that can.
void checkPets(const Tables& tables, Problems& problems);
/// Finds active skills whose description is too long for its page.
void checkTexts(const Tables& tables, Problems& problems);

// Checks of the packed content
/// Finds rows with pictures, sounds or maps that don't exist.
void checkFiles(const Tables& tables, const std::string& packed, Problems& problems);
/// Finds fighters without a motion, and flying bullets, objects of levels and guild buildings without a picture.
void checkLooks(const Tables& tables, const std::string& packed, Problems& problems);

}  // namespace contentpack
