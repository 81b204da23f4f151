// PICTURES=/tmp ./test Things  shows all outfits.
#include <gtest/gtest.h>

#include <filesystem>

#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/makers/contact_sheet.h"
#include "tools/contentpack/tables.h"

namespace contentpack {
namespace {

/// By what is worn in the same place: "weapons/0", "charm".
std::map<std::string, std::vector<std::string>> namesOfPieces() {
  std::map<std::string, std::vector<std::string>> all;
  Problems problems;
  for (const auto& file : std::filesystem::directory_iterator("content/outfits")) {
    const Json::Value outfit = parse(readFile(file.path()), file.path(), problems);
    for (const char* list : {"weapons", "armours"})
      for (unsigned i = 0; i < outfit[list].size(); ++i)
        all[list + std::to_string(i)].push_back(outfit[list][i].asString());
    all["charm"].push_back(outfit["charm"].asString());
  }
  EXPECT_TRUE(problems.empty());
  return all;
}

/// Of what either covers, the part that the other doesn't: other colours make none.
double differenceOfShapes(const engine::Image& a, const engine::Image& b) {
  double either = 0, one = 0;
  for (size_t alpha = 3; alpha < a.pixels.size(); alpha += 4) {
    const bool inA = a.pixels[alpha] > 128, inB = b.pixels[alpha] > 128;
    either += inA || inB, one += inA != inB;
  }
  return one / either;
}

TEST(ThingsTest, EachOutfitHasShapesOfItsOwn) {
  std::vector<Wanted> wanted;
  std::vector<engine::Image> pictures;
  for (const auto& [place, names] : namesOfPieces()) {
    const size_t first = pictures.size();
    for (const std::string& name : names) {
      wanted.push_back({.name = "battle_element/loot/" + name, .size = {38, 38}, .subject = name});
      pictures.push_back(art::paint(wanted.back()));
      for (size_t other = first; other + 1 < pictures.size(); ++other)
        EXPECT_GT(differenceOfShapes(pictures.back(), pictures[other]), .005) << name << ' ' << wanted[other].subject;
    }
  }
  if (const char* folder = std::getenv("PICTURES"))
    Output(folder).write("things.png", contactSheet(wanted, pictures).toPng());
}

}  // namespace
}  // namespace contentpack
