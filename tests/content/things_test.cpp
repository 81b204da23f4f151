// PICTURES=/tmp ./test Things  saves pictures of all outfits.
#include <gtest/gtest.h>

#include "Classes/lib/outfit_ids.h"
#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/makers/contact_sheet.h"
#include "tools/contentpack/world/world.h"

namespace contentpack {
namespace {

/// Returns the share of the covered area that only one of the pictures covers. It ignores colours.
double differenceOfShapes(const engine::Image& a, const engine::Image& b) {
  // Only the alpha byte counts, the fourth of each pixel, and more than 128 means covered. With
  // 400 pixels covered by either and 3 by just one, the result is 3 / 400 = .0075. Both pictures
  // must have the same size, as b is read at a's indexes. Two blank ones give 0 / 0, which isn't
  // greater than any limit, so the test fails.
  double either = 0, one = 0;
  for (size_t alpha = 3; alpha < a.pixels.size(); alpha += 4) {
    const bool inA = a.pixels[alpha] > 128, inB = b.pixels[alpha] > 128;
    either += inA || inB, one += inA != inB;
  }
  return one / either;
}

TEST(ThingsTest, OutfitsDifferInTheirShape) {
  Problems problems;
  Tables tables("content", problems);
  const World world("content", tables, problems);
  ASSERT_EQ(problems, Problems{});
  std::vector<PictureEntry> wanted;
  std::vector<engine::Image> pictures;
  for (int piece = 0; piece < OutfitIds::kPieces; ++piece) {
    const size_t first = pictures.size();
    for (int outfit = 0; outfit <= OutfitIds::kLegends; ++outfit) {
      const Json::Value& row = tables["equip"][std::to_string(OutfitIds::piece(outfit, piece))];
      const std::string name = row["name"].asString();
      wanted.push_back(
          {.name = "battle_element/loot/" + name, .size = {38, 38}, .subject = name, .looks = row[kLooks].asString()});
      pictures.push_back(art::paint(wanted.back()));
      // The new picture is compared with the earlier ones of the same piece, from `first` on;
      // `other + 1` keeps it from meeting itself.
      for (size_t other = first; other + 1 < pictures.size(); ++other)
        EXPECT_GT(differenceOfShapes(pictures.back(), pictures[other]), .005) << name << ' ' << wanted[other].subject;
    }
  }
  if (const char* folder = std::getenv("PICTURES"))
    Output(folder).write("things.png", contactSheet(wanted, pictures).toPng());
}

}  // namespace
}  // namespace contentpack
