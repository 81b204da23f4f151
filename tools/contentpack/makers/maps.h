#pragma once
#include <string>

#include "engine/core/geometry.h"
#include "engine/draw/image.h"
#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Adds the maps of levels, levels/maps/map_N.tmx for each N.txt in `folder`, and the world's map.
void addMaps(const std::string& folder, Work& work);
/// Adds a level's map from its text. maps.cpp explains the format.
void addMap(const std::string& name, const std::string& text, Work& work);
/// Writes a map that is a single picture, cut into tiles: NAME.tmx.
void writeMapPicture(const engine::Image& picture, const std::string& name, const Output& output);
/// Draws a whole map with its background, as a preview.
engine::Image paintMap(const std::string& text);
/// The light of a level: normal, of a place's last level, or dark, with lanterns only.
enum class Hour { USUAL, LAST, DARK, LAST_DARK };
/// Adds the background of a land, with the earth below the ground.
void addSky(const std::string& land, Hour hour, int number, Work& work);
/// Returns a map's size in points.
engine::Size mapSize(const std::string& file);

}  // namespace contentpack
