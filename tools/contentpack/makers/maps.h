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
/// One that is just a picture, of whole tiles: NAME.tmx.
void writeMapPicture(const engine::Image& picture, const std::string& name, const Output& output);
/// All of it under its sky, for who builds levels.
engine::Image paintMap(const std::string& text);
/// When somebody comes there. A place's last level has a light of its own; some have none but their lanterns'.
enum class Hour { USUAL, LAST, DARK, LAST_DARK };
/// A land's sky, with the earth that shows below the ground.
void addSky(const std::string& land, Hour hour, int number, Work& work);
/// In points.
engine::Size mapSize(const std::string& file);

}  // namespace contentpack
