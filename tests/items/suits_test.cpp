/*
 * Finds the suit effect that a set of worn pieces activates. Each case adds a suit with its own
 * effects, wears one piece that names the suit plus some others, and compares the first active
 * effect.
 */
#include "Classes/items/gear/suits.h"

#include "tests/items/things.h"

namespace {

TEST_F(ItemsTest, EffectsDependOnTheWornPieces) {
  add("suit_effect", R"({"id": 50, "type": 29, "introduction": "两件"})");
  add("suit_effect", R"({"id": 51, "type": 29, "introduction": "武器和衣服"})");
  // The effects are pairs of condition and effect id. The first pair that is met wins, so swapping
  // them changes the result. In the last row a condition of 0 keeps the fitting pair behind it
  // from counting.
  const struct {
    const char* effects;
    std::vector<int> worn;
    int effect;
  } cases[] = {{"[2, 50, 13, 51]", {sword, armor}, 50},
               {"[13, 51, 2, 50]", {sword, armor}, 51},
               {"[2, 50]", {sword}, 0},
               {"[2, 50]", {sword, fashion}, 0},
               {"[3, 51, 0, 50, 2, 50]", {sword, armor}, 0}};
  int suit = 0;
  for (const auto& [effects, worn, effect] : cases) {
    const std::string id = std::to_string(++suit);
    add("role_suit", R"({"id": )" + id +
                         R"(, "type": 28, "weapon_ids": [500001], "armor_ids": [500101], "suit_effect_ids": )" +
                         effects + "}");
    add("equip", R"({"id": 50090)" + id + R"(, "type": 12, "equip_type": 5, "suit_id": )" + id + "}");
    // This piece names the suit but doesn't count towards the two.
    std::vector<Ref<QZItem>> items{createItemByID(500900 + suit)};
    for (const int piece : worn) items.emplace_back(createItemByID(piece));
    const auto active = getSuitEffects(items);
    EXPECT_EQ(active.empty() ? 0 : static_cast<int>(active[0].effect->id), effect) << effects << " " << worn.size();
  }
}

}  // namespace
