// Previews of items in shops and rewards.
#include "Classes/items/gear/equip_item.h"
#include "tests/items/things.h"

namespace {

// Adds a sword whose attributes mostly have a range, which the common items lack. Its dodge is
// fixed, and its degree has just an upper limit, so that range starts at 0.
struct PreviewTest : ItemsTest {
  PreviewTest() {
    add("equip", R"({"id": 500010, "type": 12, "name": "宝剑", "grade": 4, "hp_min": 100, "hp_max": 150, "str_min": 10,
        "str_max": 20, "str_improve": 2, "dodge": 0.05, "degree_raisable": true, "hp_raise_degree_improve": 30,
        "init_enhance_level_min": 1, "init_enhance_level_max": 4, "init_degree_max": 2})");
  }
  /// Returns "100~150" for a range, "100" for a fixed value, and an empty text for a missing one.
  static std::string read(const Gear& piece, const char* key) {
    // Asked first, because a missing attribute has to read as an empty text and not as a zero.
    if (!piece.isAttributeAvailable(key)) return "";
    const auto text = [&](float value) { return getAttributeValueInStr(key, value); };
    // For a range, getAttribute gives the lower end; the upper end has a getter of its own.
    const std::string least = text(piece.getAttribute(key));
    return piece.isAttributeFloating(key) ? least + "~" + text(piece.getAttributeUpperBound(key)) : least;
  }
};

TEST_F(PreviewTest, ShowsRangesUnlessTheServerHasSentValues) {
  // Values in the promise replace ranges, and the others are worked out from them. Strength is 10
  // to 20 plus 2 a level: without a level the lowest one, 1, counts for both ends, giving 12 to
  // 22, and level 5 gives 20 to 30. Degree 1 adds 30 to both ends of the health. The last row has
  // a negative number, a text and a null, which count as not sent.
  const struct {
    const char* promise;
    const char *hp, *str, *enhancement, *degree;
  } cases[] = {{"{}", "100~150", "12.0~22.0", "1~4", "0~2"},
               {R"({"A7": 120})", "120", "12.0~22.0", "1~4", "0~2"},
               {R"({"A7": 100, "AQ": 5})", "100", "20.0~30.0", "5", "0~2"},
               {R"({"AV": 1, "AQ": 0})", "130~180", "10.0~20.0", "0", "1"},
               {R"({"AQ": -1, "AV": "x", "A9": null})", "100~150", "12.0~22.0", "1~4", "0~2"}};
  for (const auto& [promise, hp, str, enhancement, degree] : cases) {
    Json::Value json = parse(promise);
    json["A2"] = 500010;
    // Repeating shows that a preview neither depends on a random roll nor changes what the next
    // one reads.
    for (int again = 0; again < 3; ++again) {
      const auto* piece = dynamic_cast<Gear*>(createPreviewItemByJson(json));
      ASSERT_TRUE(piece && piece->isPromised()) << promise;
      EXPECT_EQ(read(*piece, HP), hp) << promise;
      EXPECT_EQ(read(*piece, STR), str) << promise;
      EXPECT_EQ(read(*piece, DODGE), "5.0%") << promise;
      EXPECT_EQ(read(*piece, ENHANCEMENT), enhancement) << promise;
      EXPECT_EQ(read(*piece, DEGREE), degree) << promise;
      EXPECT_EQ(read(*piece, FIVE_ELEMENT_1), "");
    }
  }
}

TEST_F(PreviewTest, ElementsOfAMagicWeaponAreUnknownAtFirst) {
  const auto* open = dynamic_cast<Gear*>(createPreviewItemByID(magic));
  // 0 stands for an element that hasn't been sent yet.
  EXPECT_EQ(open->getAttribute(FIVE_ELEMENT_1), 0);
  EXPECT_EQ(read(*open, ENHANCEMENT), "1");
  const auto* told =
      dynamic_cast<Gear*>(createPreviewItemByJson(parse(R"({"A2": 500301, "AN": 3, "AQ": 4, "BA": 7})")));
  EXPECT_EQ(told->getAttribute(FIVE_ELEMENT_1), 3);
  EXPECT_EQ(read(*told, ENHANCEMENT), "4");
  // Level 4 is three levels above the first, each worth 10 * 1.5 = 15.
  EXPECT_EQ(told->getAttribute(HP), 3 * 15);
  EXPECT_EQ(told->getAttribute(TIME_LIMITE_ITEM_REST_TIME_PREVIEW), 7);
}

TEST_F(PreviewTest, ThePetsGearHasRangesToo) {
  const auto* collar = dynamic_cast<Gear*>(createPreviewItemByJson(parse(R"({"A2": 508001, "AQ": 2})")));
  EXPECT_EQ(read(*collar, DODGE), "5.0%~8.0%");
  // Both ends of the strength are 40, so two levels of 4 give the single value 48.
  EXPECT_EQ(read(*collar, STR), "48.0");
}

TEST_F(PreviewTest, OtherTypesBecomeOrdinaryItems) {
  EXPECT_EQ(createPreviewItemByJson(parse(R"({"A2": 503500, "A4": 12})"))->getAmount(), 12u);
  EXPECT_TRUE(createPreviewItemByID(potion));
  // Without a known numeric id there is no preview, and the caller gets null.
  for (const char* nothing : {"{}", "[]", "5", R"({"A2": 1})", R"({"A2": "x"})"})
    EXPECT_FALSE(createPreviewItemByJson(parse(nothing))) << nothing;
}

}  // namespace
