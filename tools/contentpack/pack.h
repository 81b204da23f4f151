#pragma once
#include <string>

#include "tools/contentpack/files/output.h"

namespace contentpack {

/// Turns the readable content of a folder into the files that the game reads. Only what has changed is written, and
/// nothing as long as something is wrong: that is the answer.
Problems pack(const std::string& from, const std::string& to);

// Its steps.
/// What the game could not bear in this folder.
Problems check(const std::string& from);
/// What it lacks once it is packed: pictures, motions, sounds, maps.
Problems checkPacked(const std::string& from, const std::string& packed);
void packTables(const std::string& from, const std::string& to);
void packPictures(const std::string& from, const std::string& to);  ///< fonts and sounds, too

/// Draws a place's levels, one below the other. Throws if no place has this number, or its levels aren't made of
/// pieces.
void drawPlace(const std::string& from, unsigned place, const std::string& file);
/// All pictures on one, to judge their style.
void drawContactSheet(const std::string& from, const std::string& file);

}  // namespace contentpack
