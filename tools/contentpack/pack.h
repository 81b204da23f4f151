#pragma once
#include <string>

#include "tools/contentpack/files/output.h"

namespace contentpack {

/// Converts the readable content of a folder into the files that the game reads. Writes only changed files. Returns the
/// problems. If `check` finds any, nothing is written. Throws if a list can't be read, or a file can't be made.
Problems pack(const std::string& from, const std::string& to);

// The packer's steps.
/// Checks the readable content, and returns the problems. Throws if a list can't be read.
Problems check(const std::string& from);
/// Checks the packed content for missing pictures, motions, sounds and maps.
Problems checkPacked(const std::string& from, const std::string& packed);
void packTables(const std::string& from, const std::string& to);
void packPictures(const std::string& from, const std::string& to);  ///< packs pictures, skeletons, maps, fonts, sounds

/// Draws a place's levels, one below the other. Throws if no place has this number, or its levels aren't made of
/// pieces.
void drawPlace(const std::string& from, unsigned place, const std::string& file);
/// Draws all pictures on one sheet, for comparing their style.
void drawContactSheet(const std::string& from, const std::string& file);

}  // namespace contentpack
