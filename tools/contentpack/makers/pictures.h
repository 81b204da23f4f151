#pragma once
#include <string>
#include <vector>

#include "tools/contentpack/art/picture_entry.h"
#include "tools/contentpack/files/work.h"
#include "tools/contentpack/makers/sheet.h"

namespace contentpack {

/// The picture of each, in the same order: the file of its name in `drawn`, else one that we draw.
std::vector<engine::Image> drawAll(const std::vector<PictureEntry>& wanted, const std::string& drawn);

/// Draws them as sheets and files.
void addPictures(const std::vector<PictureEntry>& wanted, const std::string& drawn, Work& work);

}  // namespace contentpack
