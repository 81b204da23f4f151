/*
 * Turns each row of a list into a bitmap font: a text that describes the characters and one
 * picture that holds them. An image and an advance are made for each character; the images are
 * packed into a page, while the advances wait in a map and are joined to the packed places again
 * by the character's name. Sizes in the list are in points, those in the written text in pixels,
 * two to a point.
 */
#include "tools/contentpack/makers/number_fonts.h"

#include <cstdio>
#include <map>

#include "engine/text/utf8.h"
#include "tools/contentpack/art/brushes/lettering.h"
#include "tools/contentpack/art/brushes/palette.h"
#include "tools/contentpack/files/rows.h"
#include "tools/contentpack/makers/sheet.h"

namespace contentpack {
namespace {

constexpr float kRim = 3;  // margin for outline and shadow, in points

/// Draws a character with the height of the line; Chinese characters have the same height. `advance` is in pixels.
engine::Image draw(const std::string& character, float height, const art::Material& material, int& advance) {
  // Counts UTF-8 bytes, so every character outside ASCII takes this branch.
  const bool chinese = character.size() > 1;
  const float size = (height - 2 * kRim) / (chinese ? .88f : .73f);
  const art::Words words = art::textFont().write(character, size);
  // Adds a gap of 2 pixels and rounds: a width of 10.3 points gives 20.6 + 2.5, cut to 23.
  advance = static_cast<int>(2 * words.width + 2.5f);
  art::Drawing drawing({words.width + 2 * kRim, height});
  const float foot = chinese ? kRim + .08f * size : kRim;
  drawing.solid(art::moved(art::grown(words.shape, height / 60), {kRim, foot}), material);
  return drawing.finish();
}

void writeFont(const Row& row, const Output& output) {
  const std::string name = "fonts/" + row[0];
  const float height = std::stof(row[1]);
  std::map<std::string, int> advances;
  std::vector<Frame> frames;
  for (const char32_t code : engine::toCharacters("0123456789" + row[3])) {
    const std::string character = engine::toUtf8({&code, 1});
    frames.push_back({character, draw(character, height, art::lettering(art::dyeFor(row[2])), advances[character])});
  }
  const Page page = packPage(std::move(frames));
  std::string text =
      "common lineHeight=" + std::to_string(static_cast<int>(2 * height)) + "\npage id=0 file=\"" + row[0] + ".png\"\n";
  for (const Page::Place& p : page.places) {
    char line[200];
    // The image begins one rim left of the character's shape, so the offset takes these 6 pixels
    // back; otherwise the margin would push each character to the right.
    std::snprintf(line, sizeof line, "char id=%u x=%d y=%d width=%d height=%d xoffset=%d yoffset=%d xadvance=%d\n",
                  static_cast<unsigned>(engine::toCharacters(p.name)[0]), p.x, p.y, p.width, p.height,
                  p.left - static_cast<int>(2 * kRim), p.top, advances[p.name]);
    text += line;
  }
  output.write(name + ".fnt", text);
  output.write(name + ".png", page.picture.toPng());
}

}  // namespace

void addNumberFonts(const std::string& list, Work& work) {
  for (const auto& row : readRows(list, 4, 1))
    work.add("font " + row[0], row[1] + row[2] + '\n' + row[3], [=](const Output& output) { writeFont(row, output); });
}

}  // namespace contentpack
