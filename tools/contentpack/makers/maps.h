#pragma once
#include <string>

#include "engine/core/geometry.h"
#include "engine/draw/image.h"
#include "tools/contentpack/files/work.h"

namespace contentpack {

/// The ground of levels: levels/maps/map_N.tmx, of each N.txt in `folder`. What is wrong there is thrown.
void addMaps(const std::string& folder, Work& work);
/// One that is written like a file of these.
void addMap(const std::string& name, const std::string& text, Work& work);
/// All of it under its sky, for who builds levels.
engine::Image paintMap(const std::string& text);
/// A land's two skies, by this number and the next, each with the earth that shows below the ground.
void addSkies(const std::string& land, int sky, Work& work);
/// In points.
engine::Size mapSize(const std::string& file);

}  // namespace contentpack
