/*
 * Makes the pictures that entries ask for, and writes them packed into sheets or as single files.
 * A picture is read from the folder of drawn files if one of that name exists there, and painted
 * otherwise. Work is registered first, with a text of all sources; the drawing itself happens in
 * the registered functions.
 */
#include "tools/contentpack/makers/pictures.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <numeric>
#include <stdexcept>

#include "engine/files/files.h"
#include "tools/contentpack/art/paint.h"

namespace contentpack {
namespace {

engine::Image readDrawn(const std::string& file) {
  auto image = engine::Image::fromPng(readFile(file), file);
  if (!image) throw std::runtime_error(file + ": is no picture");
  // Divides by alpha with rounding: 64 at alpha 128 becomes (16320 + 64) / 128 = 128. Colours
  // above their alpha are capped at 255, and pixels with alpha 0 stay as they are, which avoids a
  // division by zero.
  for (size_t i = 0; i < image->pixels.size(); i += 4)  // sheets contain colours without premultiplied alpha
    for (size_t k = i; k < i + 3; ++k)
      if (const int alpha = image->pixels[i + 3]; alpha)
        image->pixels[k] = static_cast<uint8_t>(std::min(255, (image->pixels[k] * 255 + alpha / 2) / alpha));
  return std::move(*image);
}

}  // namespace

std::vector<engine::Image> drawAll(const std::vector<PictureEntry>& wanted, const std::string& drawn) {
  std::vector<engine::Image> pictures(wanted.size());
  std::vector<size_t> largestFirst(wanted.size());  // otherwise all would wait for a large picture at the end
  std::iota(largestFirst.begin(), largestFirst.end(), 0);
  const auto area = [&](size_t i) { return wanted[i].size.width * wanted[i].size.height; };
  std::stable_sort(largestFirst.begin(), largestFirst.end(), [&](size_t a, size_t b) { return area(a) > area(b); });
  // Only the order of work is sorted: each turn fills the slot of its own entry, so the results
  // match `wanted` index by index, as writeSheet() needs.
  forEach(wanted.size(), [&](size_t turn) {
    const size_t i = largestFirst[turn];
    const std::string file = drawn + "/" + wanted[i].name;
    pictures[i] = std::filesystem::exists(file) ? readDrawn(file) : art::paint(wanted[i]);
  });
  return pictures;
}

namespace {

/// Returns everything that affects the pictures.
std::string sourcesOf(const std::vector<PictureEntry>& wanted, const std::string& drawn) {
  std::string sources;
  for (const PictureEntry& one : wanted) {
    for (const std::string& text : {one.name, one.caption, one.colour, one.subject, one.looks,
                                    std::to_string(one.size.width), std::to_string(one.size.height)})
      sources += text + '\n';
    // The content of a drawn file counts too, so replacing, adding or removing one changes the
    // result. A new field that affects painting must be added to the list above.
    if (const std::string file = drawn + "/" + one.name; std::filesystem::exists(file)) sources += readFile(file);
  }
  return sources;
}

void writeSheet(const std::string& sheet, const std::vector<PictureEntry>& wanted, const std::string& drawn,
                const Output& output) {
  const auto pictures = drawAll(wanted, drawn);
  std::vector<Frame> frames;
  for (size_t i = 0; i < wanted.size(); ++i) frames.push_back({wanted[i].name, pictures[i]});
  try {
    const Page page = packPage(std::move(frames));
    // The list names its picture without folders: "a/b/icons" gives "icons.png".
    output.write(sheet + ".plist", sheetList(page, sheet.substr(sheet.rfind('/') + 1) + ".png"));
    output.write(sheet + ".png", page.picture.toPng());
  } catch (const std::exception& problem) {
    throw std::runtime_error("sheet " + sheet + ": " + problem.what());
  }
}

}  // namespace

void addPictures(const std::vector<PictureEntry>& all, const std::string& drawn, Work& work) {
  std::map<std::string, std::vector<PictureEntry>> sheets;
  std::vector<PictureEntry> files;
  for (const PictureEntry& wanted : all) {
    // An entry with several sheets is copied into each and drawn anew for each; one without sheets
    // becomes a file of its own.
    for (const std::string& sheet : wanted.sheets) sheets[sheet].push_back(wanted);
    if (wanted.sheets.empty()) files.push_back(wanted);
  }
  for (const auto& [sheet, wanted] : sheets)
    work.add(sheet, sourcesOf(wanted, drawn),
             [=, sheet = sheet, wanted = wanted](const Output& output) { writeSheet(sheet, wanted, drawn, output); });
  for (const PictureEntry& wanted : files)
    work.add(wanted.name, sourcesOf({wanted}, drawn),
             [=](const Output& output) { output.write(wanted.name, drawAll({wanted}, drawn)[0].toPng()); });
}

}  // namespace contentpack
