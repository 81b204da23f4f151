#pragma once
#include <string>
#include <vector>

#include "tools/contentpack/art/picture_entry.h"
#include "tools/contentpack/files/work.h"
#include "tools/contentpack/makers/sheet.h"

namespace contentpack {

/// Returns the pictures in the order of `wanted`: the file with the picture's name in the folder `drawn` if there is
/// one, or else a generated drawing.
std::vector<engine::Image> drawAll(const std::vector<PictureEntry>& wanted, const std::string& drawn);

/// Adds the pictures as sheets and files.
void addPictures(const std::vector<PictureEntry>& wanted, const std::string& drawn, Work& work);

}  // namespace contentpack
