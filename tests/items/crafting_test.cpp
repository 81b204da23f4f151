// Forging and composing items.
#include "Classes/items/craft/compose_manager.h"
#include "Classes/items/craft/forge_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/gear_columns.h"
#include "tests/account/role_at_play.h"

namespace {

// Forging the staff takes one manual, 3 bamboo, one fang and 200 spirit. The amounts in the tests
// below are chosen around these numbers.
constexpr int kStaffManual = 513001, kStaff = 511002, kHair = 503105, kBamboo = 503106, kFang = 503107;
constexpr int kCharm = 511201, kOre = 502000, kColdIron = 502001, kBlackScale = 502002, kDodgeStone = 502120;

// Starts with an empty bag and a round sum of spirit, so that all() shows nothing but what a test
// has put there or made.
struct CraftingTest : RoleAtPlay {
  CraftingTest() {
    // Goes through a copy of the list, because removing an item changes the bag's own.
    for (const auto& item : Bag::Items(bag().getItems())) bag().removeItemFromBag(item, item->getAmount());
    bag().setSpirit(100'000);
  }
  // Returns the last stack with this id. For gear, which doesn't stack, two calls therefore give
  // two different pieces in the order of the calls.
  static QZItem* get(int id, unsigned amount = 1) {
    EXPECT_TRUE(bag().addItemToBag(static_cast<unsigned>(id), amount, false, true));
    return bag().allItemsByDataID(static_cast<unsigned>(id)).back();
  }
  // Expects that there is a recipe for the output. The result is a copy, which a test may change.
  static Recipe recipeFor(const std::vector<Recipe>& recipes, int output) {
    return *std::find_if(recipes.begin(), recipes.end(), [=](const auto& one) { return one.output == output; });
  }
  /// Returns the items in the bag, such as "513001 x2 503106 x3 spirit 100".
  static std::string all() {
    std::string words;
    for (const auto& item : bag().getItems())
      words += std::to_string(item->getData()->id) + " x" + std::to_string(item->getAmount()) + ' ';
    return words + "spirit " + std::to_string(bag().getSpirit());
  }
  using Make = std::string(engine::Node& board, const Crafting& what, const Callback<QZItem*>& done);
  // Returns the refusal, or an empty text if the work has begun. The item comes later through the
  // callback, while the frames run. An empty text without an item in `made` therefore means that
  // the attempt was accepted and then failed.
  std::string make(Make* craft, const Crafting& what) {
    made = nullptr;
    const Ref<Node> board = Node::create();
    director().getRunningScene()->addChild(board);
    const std::string refusal = craft(*board, what, [this](QZItem* item) { made = item; });
    runFrames(5);
    board->removeFromParent();
    return refusal;
  }

  // A Crafting points to its recipe, so this one is kept as long as the test runs.
  const Recipe staff = recipeFor(QZForgeManager::getRecipes(), kStaff);
  Ref<QZItem> made;
};

// --- Forging

TEST_F(CraftingTest, ForgesFromAManual) {
  get(kStaffManual, 2);
  get(kBamboo, 3);
  get(kFang, 4);
  EXPECT_EQ(make(QZForgeManager::forge, Crafting::getAutoFilledItems(staff)), "");
  ASSERT_TRUE(made);
  EXPECT_TRUE(bag().containsItem(made));
  // All 3 bamboo are used, so their stack is gone; 4 - 1 = 3 fangs remain, and 100000 - 200 =
  // 99800 spirit.
  EXPECT_EQ(all(), "513001 x1 503107 x3 511002 x1 spirit 99800");
  // Index 2 because the staff comes third in the bag, after the remaining manual and the fangs.
  EXPECT_EQ(server.receivedRequests("savedata").back()["savedata"]["bag"]["item"][2]["A2"], kStaff)
      << "the server knows it";
}

TEST_F(CraftingTest, StonesImproveTheResult) {
  constexpr int kCoat = 511103;
  const Recipe coat = recipeFor(QZForgeManager::getRecipes(), kCoat);
  const auto& record = *gameData().getData<QZEquipData>(kCoat);
  // The values are drawn at random, so one coat would prove little about the limits.
  for (int i = 0; i < 20; ++i) {
    get(513005), get(kHair, 4), get(kFang, 4);
    Crafting what = Crafting::getAutoFilledItems(coat);
    what.stones = {get(kBlackScale), get(kBlackScale), get(kDodgeStone)};
    EXPECT_EQ(make(QZForgeManager::forge, what), "");
    ASSERT_TRUE(made);
    const float str = made->getAttribute(STR), def = made->getAttribute(DEF), dodge = made->getAttribute(DODGE);
    // The three stones together add 8 to 16 strength in whole numbers, and 4 to 8 defence on top
    // of the record's own range.
    EXPECT_TRUE(8 <= str && str <= 16 && str == std::floor(str)) << str << ": a coat has none without";
    EXPECT_TRUE(record.def_min + 4 <= def && def <= record.def_max + 8) << def;
    EXPECT_GT(dodge, record.dodge.raw());
    EXPECT_FALSE(bag().containsItem(kBlackScale) || bag().containsItem(kDodgeStone)) << "they are used up";
    bag().removeItemFromBag(made, 1);
  }
}

TEST_F(CraftingTest, NeedsAllIngredients) {
  const struct {
    const char* why;
    std::vector<std::pair<int, unsigned>> has;
    // Exactly the price, so that the row with 199 is short by one.
    int spirit = 200;
    unsigned cells = 100;
  } cases[] = {
      {"没有制作书！", {{kBamboo, 3}, {kFang, 1}}},
      {"灵魂不够!", {{kStaffManual, 1}, {kBamboo, 3}, {kFang, 1}}, 199},
      {"材料不够!", {{kStaffManual, 1}, {kBamboo, 2}, {kFang, 1}}},
      {"材料不够!", {{kStaffManual, 1}, {kBamboo, 3}}},
      {"背包已满!", {{kStaffManual, 2}, {kBamboo, 4}, {kFang, 2}}, 200, 3},
      {"背包已满!", {{kStaffManual, 1}, {kBamboo, 3}, {kFang, 1}}, 200, 2},
      {"", {{kStaffManual, 2}, {kBamboo, 4}, {kFang, 1}}, 200, 3},  // the cell of the fang becomes free
  };
  for (const auto& [why, has, spirit, cells] : cases) {
    for (const auto& item : Bag::Items(bag().getItems())) bag().removeItemFromBag(item, item->getAmount());
    for (const auto& [id, amount] : has) get(id, amount);
    bag().setSpirit(spirit);
    // Set after the bag is filled, so that a row can have more stacks than cells. With 3 cells, 2
    // manuals, 4 bamboo and 2 fangs leave one of each and no room for the staff; with a single
    // fang its cell becomes free.
    bag().setBagSize(cells);
    const std::string before = all();
    EXPECT_EQ(make(QZForgeManager::forge, Crafting::getAutoFilledItems(staff)), why) << before;
    // Ties the two together: without a result, items and spirit are as before, and with one they
    // have changed.
    EXPECT_EQ(all() == before, !made) << why;
    EXPECT_EQ(*why == 0, made != nullptr);
  }
}

TEST_F(CraftingTest, UnknownItemsAreRefused) {
  get(kStaffManual), get(kBamboo, 3), get(kFang);
  Recipe unknown = staff;
  // The bag holds all that the staff needs, so the unknown output is the one thing left to refuse.
  unknown.output = 1;
  const std::string before = all();
  for (Make* craft : {&QZForgeManager::forge, &QZComposeManager::compose})
    EXPECT_EQ(make(craft, Crafting::getAutoFilledItems(unknown)), "生成合成物出现异常！");
  EXPECT_EQ(all(), before);
}

TEST_F(CraftingTest, ARefusedForgingReturnsEverything) {
  get(kStaffManual), get(kBamboo, 3), get(kFang);
  // Four cells for four stacks: manual, bamboo, fang and ores. What is returned has to fit in
  // again.
  bag().setBagSize(4);
  Crafting what = Crafting::getAutoFilledItems(staff);
  QZItem* ores = get(kOre, 2);
  // The same stack lies in two places, and each takes one ore from it.
  what.stones = {ores, ores};
  const std::string before = all();
  server.injectFault("savedata", {.reply = json(R"({"code":1004,"errorMsg":"存档失败"})"), .times = 1});
  // The forging itself isn't refused. It fails when the server answers the saving with an error,
  // so the text is empty and `made` stays null.
  EXPECT_EQ(make(QZForgeManager::forge, what), "");
  EXPECT_FALSE(made);
  EXPECT_EQ(all(), before);

  what = Crafting::getAutoFilledItems(staff);
  what.isRehearsal = true;
  // A rehearsal gives an item without saving, so the number of requests must stay the same.
  const size_t asked = server.receivedRequests("savedata").size();
  EXPECT_EQ(make(QZForgeManager::forge, what), "");
  EXPECT_TRUE(made);
  EXPECT_EQ(server.receivedRequests("savedata").size(), asked) << "a lesson can't fail";
}

// --- Composing

TEST_F(CraftingTest, IngredientsAreFoundAutomatically) {
  const Recipe::Ingredient two{.ids = {kBamboo}, .amount = 2}, any{.ids = {kOre, kColdIron}, .isOptional = true};
  QZItem *first = get(kCharm), *second = get(kCharm);
  get(kBamboo, 3);
  QZItem* cold = get(kColdIron);

  // Shows how the slots were filled, in their order, with "none" for an empty one.
  const auto inWords = [](const Recipe& recipe, const Crafting::Chosen& chosen = {}) {
    std::string words;
    for (const auto& [item, amount] : Crafting::getAutoFilledItems(recipe, chosen).materials)
      words += item ? std::to_string(item->getData()->id) + " x" + std::to_string(amount) + ' ' : "none ";
    return words;
  };
  // The first slot takes 2 of the 3 bamboo. The second asks for 2 as well but gets the 1 that is
  // left, so a slot can hold less than the recipe wants.
  EXPECT_EQ(inWords({.ingredients = {two, two, any}}), "503106 x2 503106 x1 502001 x1 ") << "they share a stack";
  get(kOre);
  EXPECT_EQ(inWords({.ingredients = {any, any, any}}), "502000 x1 502001 x1 none ");
  // A null among the chosen items means that the slot is filled automatically. The cold iron is
  // set aside for the third slot before that, so the second stays empty although the iron would
  // suit it.
  EXPECT_EQ(inWords({.ingredients = {any, any, any}}, {nullptr, nullptr, cold}), "502000 x1 none 502001 x1 ")
      << "a chosen item isn't available for the other slots";

  const Recipe::Ingredient charm{.ids = {kCharm}};
  // The list of chosen items may be shorter than the recipe. The slot beyond its end is filled
  // with the charm that wasn't chosen.
  const Crafting what = Crafting::getAutoFilledItems({.ingredients = {charm, charm}}, {second});
  EXPECT_EQ(what.materials[0].item, second);
  EXPECT_EQ(what.materials[1].item, first);
}

TEST_F(CraftingTest, TheLeastValuableIngredientIsUsed) {
  constexpr int kShell = 500003;
  // Both pieces that should be passed over are added first, so simply taking the first match from
  // the bag would fail the test.
  auto *better = static_cast<QZEquipItem*>(get(kCharm)), *young = static_cast<QZEquipItem*>(get(kShell));
  QZItem* plain = get(kCharm);
  auto* grown = static_cast<QZEquipItem*>(get(kShell));
  _enhance_impl(better, 9);
  // Composing needs a fully grown magic weapon, so here the more valuable piece is the right one.
  _enhance_impl(grown, kMagicWeaponLevels);
  const Recipe recipe{.ingredients = {Recipe::Ingredient{.ids = {kCharm}}, Recipe::Ingredient{.ids = {kShell}}}};
  const Crafting what = Crafting::getAutoFilledItems(recipe);
  EXPECT_EQ(what.materials[0].item, plain);
  EXPECT_EQ(what.materials[1].item, grown) << "a young one could only be refused";
  EXPECT_EQ(Crafting::getAutoFilledItems(recipe, {better, young}).materials[0].item, better)
      << "unless the player chooses it";
}

TEST_F(CraftingTest, TheResultInheritsValuesOfItsIngredients) {
  constexpr int kJade = 511202, kShield = 500009;
  // Returns what the result has beyond a fresh item with the lowest values, which is the part that
  // came from the ingredient.
  const auto carried = [](int output, const QZComposeRuleData::SourceAttr& carries, Gear* piece, const char* key) {
    const Recipe recipe{.ingredients = {Recipe::Ingredient{.ids = {kCharm}, .carries = carries}}, .output = output};
    const Crafting what{.recipe = &recipe, .materials = {Crafting::Portion{piece, 1}}};
    return valueOr(QZComposeManager::getComposeItem(what)->getAttribute(key)) -
           valueOr(createMinAttrItemByData(gameData().findData<QZObjData>(output))->getAttribute(key));
  };
  auto* charm = static_cast<QZEquipItem*>(get(kCharm));
  charm->setAttribute(HP, 1000);
  charm->setAttribute(HP_RECOVER, 7);
  charm->setAttribute(DODGE, .05f);
  // Below level 10 `byLevel` carries half: 1000 gives 500 at level 8. Four more levels make 12,
  // two above 10, and 1000 * (1 + 2 * .1) = 1200. `all` has the default values and carries
  // everything.
  const QZComposeRuleData::SourceAttr byLevel{1, .5f, 10, .1f}, half{0, .5f, 0, 0}, all;
  _enhance_impl(charm, 8);
  EXPECT_EQ(carried(kJade, byLevel, charm, HP), 500);
  _enhance_impl(charm, 4);
  EXPECT_EQ(carried(kJade, byLevel, charm, HP), 1200);
  // Half of 7 is 3.5, and the fraction is dropped.
  EXPECT_EQ(carried(kJade, half, charm, HP_RECOVER), 3);
  EXPECT_EQ(carried(kJade, all, charm, HP_RECOVER), 7);
  EXPECT_EQ(carried(kJade, all, charm, DODGE), 0) << "no rates";
  EXPECT_EQ(carried(kShield, all, charm, HP), 1000);
  EXPECT_EQ(carried(kShield, all, charm, HP_RECOVER), 0) << "magic weapons have none";
  charm->getAuraPlus()->setAttribute(HP, 300);
  EXPECT_EQ(carried(kJade, all, charm, HP), 1000) << "aura balls aren't carried over, but returned";
}

TEST_F(CraftingTest, ComposingNeedsAllIngredients) {
  constexpr int kPendant = 511204, kBead = 511203, kShield = 500009, kShell = 500003, kScale = 503108;
  const auto recipes = QZComposeManager::getRecipes();
  EXPECT_EQ(recipes.front().output, kShield) << "magic weapons come first";
  const Recipe pendant = recipeFor(recipes, kPendant), shield = recipeFor(recipes, kShield);
  // Each row but the last breaks one condition. The pendant costs 1500 spirit, so 1499 is one too
  // few. A kind that is missing and a kind of which there isn't enough have different texts.
  const struct {
    const char* why;
    const Recipe* recipe;
    std::vector<std::pair<int, unsigned>> has;
    int spirit = 5000;
    unsigned cells = 100;
  } cases[] = {
      {"合成规则异常！", nullptr, {}},
      {"灵魂数量不足", &pendant, {{kBead, 1}, {kScale, 2}, {kColdIron, 1}}, 1499},
      {"合成材料不足！", &pendant, {{kBead, 1}, {kScale, 2}}},
      {"合成材料数量不足！！", &pendant, {{kBead, 1}, {kScale, 1}, {kColdIron, 1}}},
      {"法宝必须达到15级才能进行合成 ", &shield, {{kShell, 1}}, 0},
      {"背包已满,无法进行合成 ", &pendant, {{kBead, 1}, {kScale, 2}, {kColdIron, 1}}, 5000, 2},
      {"", &pendant, {{kBead, 1}, {kScale, 3}, {kColdIron, 2}}, 5000, 3},
  };
  for (const auto& [why, recipe, has, spirit, cells] : cases) {
    for (const auto& item : Bag::Items(bag().getItems())) bag().removeItemFromBag(item, item->getAmount());
    for (const auto& [id, amount] : has) get(id, amount);
    bag().setSpirit(spirit);
    bag().setBagSize(cells);
    const std::string before = all();
    EXPECT_EQ(make(QZComposeManager::compose, recipe ? Crafting::getAutoFilledItems(*recipe) : Crafting()), why);
    EXPECT_EQ(all() == before, !made) << why;
  }
  // Reads what the last row has left, so that row has to stay the last: 3 - 2 scales, 2 - 1 cold
  // iron, the pendant, and 5000 - 1500 spirit.
  EXPECT_EQ(all(), "503108 x1 502001 x1 511204 x1 spirit 3500");
}

}  // namespace
