// An atlas is a text file with one line for each picture inside a PNG of the same name ("skeleton/1.atlas",
// "skeleton/1.png"):
//
//   X Y WIDTH HEIGHT NAME        0 64 30 48 weapon/2_0
//
// Units are pixels from the upper left corner. Names may contain blanks. Empty lines are ignored.
#include "engine/figures/atlas.h"

#include <sstream>

#include "engine/core/log.h"
#include "engine/draw/sprite_frame.h"
#include "engine/files/files.h"

namespace engine {

std::optional<Atlas> Atlas::read(std::string_view file) {
  const auto fail = [&](const std::string& why) {
    logError("atlas " + std::string(file) + ": " + why);
    return std::nullopt;
  };
  const auto text = files().read(file);
  if (!text) return fail("can't be read");
  const std::string picture = std::string(file.substr(0, file.rfind('.'))) + ".png";
  Atlas atlas{textures().load(picture), {}};
  if (!atlas.texture) return fail("its picture " + picture + " is missing or damaged");
  const int wholeWidth = atlas.texture->getPixelWidth(), wholeHeight = atlas.texture->getPixelHeight();

  std::istringstream lines(*text);
  std::string line, name;
  for (int number = 1; std::getline(lines, line); ++number) {
    if (!line.empty() && line.back() == '\r') line.pop_back();
    if (line.empty()) continue;
    const std::string where = "line " + std::to_string(number) + " ";
    std::istringstream words(line);
    int x = 0, y = 0, width = 0, height = 0;
    if (!(words >> x >> y >> width >> height >> std::ws) || !std::getline(words, name))
      return fail(where + "is not: x y width height name");
    const bool inside = x >= 0 && y >= 0 && width > 0 && height > 0 && x <= wholeWidth && y <= wholeHeight &&
                        width <= wholeWidth - x && height <= wholeHeight - y;
    if (!inside) return fail(where + "lies outside the picture");
    atlas.pictures[name] =
        Rect(static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height));
  }
  return atlas;
}

}  // namespace engine
