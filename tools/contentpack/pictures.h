#pragma once
#include <string>
#include <vector>

#include "tools/contentpack/sheet.h"
#include "tools/contentpack/wanted.h"

namespace contentpack {

/// The picture of each, in the same order: the file of its name in `drawn`, else one that we draw.
std::vector<engine::Image> drawAll(const std::vector<Wanted>& wanted, const std::string& drawn);

/// Writes them as sheets and files.
void writePictures(const std::vector<Wanted>& wanted, const std::vector<engine::Image>& pictures, const Output& output);

}  // namespace contentpack
