/*
 * Drives two pages, forging and composing, with one class; a Craft holds what differs, down to the
 * functions that list recipes and make the item. The column of kinds filters the recipes, the
 * gallery chooses one, and recipeChosen redraws the materials, stones and cost. The page keeps no
 * list of what will be used: whatLiesThere collects it anew from the recipe, the player's own
 * choices and the stone slots each time. The index chosen in the gallery is also the index in
 * recipes_, so both have to be filled together.
 */
#include "Classes/boards/alchemy/recipe_page.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/alchemy/result_alert.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/craft/compose_manager.h"
#include "Classes/items/craft/forge_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

const AlchemyEntry forging(ALCHEMY_FORGE, [] { return make<RecipePage>(RecipePage::kForging); });
const AlchemyEntry composing(ALCHEMY_COMPOSE, [] { return make<RecipePage>(RecipePage::kComposing); });

constexpr Point kStage{118, 24};  // lower left corner of the background picture
// Measured from a point 150 to the right of and 100 above the corner: onStage(-60, -28) is (208,
// 96).
constexpr Point onStage(float x, float y) { return {kStage.x + 150 + x, kStage.y + 100 + y}; }

enum StoneSlot : int { FIRST_STONE, LAST_STONE = 2 };
ItemSlot stoneSlot(int tag, Point place) {
  return {.tag = tag,
          .place = place,
          .hint = "添加宝石",
          .list = LIST_FORGE_STONES,
          .title = "宝石",
          .verb = "选择",
          .none = "没有材料",
          .face = ItemSlot::lightBlueBall};
}

/// The filter of a button in the column.
struct Kind {
  // Both conditions have to hold. kFine takes any type of grade 2, kStones takes stones of any
  // grade, and kAll takes everything.
  std::string_view name;
  unsigned grade = 0;        // 0: any
  DATA_TYPE type = NO_DATA;  // NO_DATA: any
  bool has(const QZItem& item) const {
    return (!grade || item.getItemData()->grade == grade) && (type == NO_DATA || item.getData()->type == type);
  }
};
constexpr Kind kAll{"全 部"}, kFine{"优 秀", 2}, kExquisite{"精 良", 3}, kEpic{"史 诗", 4}, kEvil{"邪 灵", 5},
    kSoul{"魂 器", 6}, kStones{"宝 石", 0, STONE_DATA}, kOthers{"其 它", 0, ITEM_DATA};

/// Returns false for weapons of other heroes.
bool isOfUse(const Hero& hero, const QZItem& output) {
  const auto* piece = dynamic_cast<const QZEquipData*>(output.getData());
  // Outputs that aren't equipment have no owner, so they are of use to every hero.
  return !piece || piece->isFor(static_cast<int>(hero.getData().id));
}
int firstFor(const Hero& hero, const std::vector<Ref<QZItem>>& outputs) {
  const auto first = std::ranges::find_if(outputs, [&](const auto& output) { return isOfUse(hero, *output); });
  // Falls back to 0 if nothing suits the hero, and also for an empty list, so callers can't take
  // the index as proof that there is a recipe.
  return first == outputs.end() ? 0 : static_cast<int>(first - outputs.begin());
}

/// Returns the best piece that the hero can wear now, preferably a weapon; otherwise the first one.
int bestFor(const Hero& hero, const std::vector<Ref<QZItem>>& outputs) {
  // Pairs are compared by their first part, then by the second, so a weapon of power 50, (true,
  // 50), beats armour of power 90, (false, 90). Pieces that the hero can't wear are worth (false,
  // 0).
  const auto worth = [&](const QZItem& output) {
    const auto* piece = dynamic_cast<const QZEquipData*>(output.getData());
    if (!piece || !isOfUse(hero, output) || piece->equip_require_level > hero.getLevel()) return std::pair(false, 0);
    // Power is measured on a piece with the lowest attributes, so that the recipes can be compared
    // without chance playing a part.
    return std::pair(piece->equip_type == QZEquipItem::WEAPON, powerOf(createMinAttrItemByData(piece)));
  };
  int best = 0;
  // Starts at (false, 0), which nothing unwearable exceeds, so index 0 remains if no piece
  // qualifies. Among equals the first one wins, because only a greater worth replaces it.
  std::pair<bool, int> most;
  for (int i = 0; i < static_cast<int>(outputs.size()); ++i)
    if (const auto own = worth(*outputs[static_cast<size_t>(i)]); own > most) most = own, best = i;
  return best;
}

/// Opens the window of a possible result. Its attributes depend on the stones.
void describeForged(Node& board, QZItemBallCell& ball, const Crafting& what) {
  auto* window = QZItemInfoLayer::create(ShownItem(ball).place, ball.getData());
  int key = 0;
  for (const auto block :
       {QZItemInfoLayer::BLOCK_NAME, QZItemInfoLayer::BLOCK_TYPE_INFO, QZItemInfoLayer::BLOCK_ATTRIBUTE_RANGE})
    window->addBlock(key++, block);
  for (const auto& stone : what.stones) window->addStoneForForge(stone);
  window->renderBlocks();
  showOver(board, window);
}

void describeComposed(Node& board, QZItemBallCell& ball, const Crafting& what) {
  // The item to describe is worked out from the materials in use, not taken from the ball.
  describeItem(board, {QZComposeManager::getComposeItem(what), ShownItem(ball).place});
}

}  // namespace

/// The differences between forging and composing.
struct RecipePage::Craft {
  // The page keeps only a pointer to its Craft, so a Craft has to outlive it; the two below are
  // static. The kinds are used by index, and the first one must let everything through, because
  // showKind(0) stands for "all".
  std::vector<Kind> kinds;
  Point gallery;
  QZItemBallCell::BALL_TYPE ball;
  // One position for each ball, in the order of the recipe's ingredients.
  std::array<Point, 3> materials;
  bool showsAllOwned;  // shows all owned units of a material, or only those that will be used
  std::vector<ItemSlot> stones;
  const char *verb, *done, *note;
  unsigned lesson, lessonStep;  // tutorial and step in which the player makes something
  // returns the recipe that is selected at first
  int (*getFirst)(const Hero& hero, const std::vector<Ref<QZItem>>& outputs);

  std::vector<Recipe> (*getRecipes)();
  void (*describe)(Node& board, QZItemBallCell& ball, const Crafting& what);
  std::string (*make)(Node& board, const Crafting& what, const Callback<QZItem*>& done);
};

// Forging has three stone slots and starts with the best piece that the hero can wear.
const RecipePage::Craft RecipePage::kForging{
    .kinds = {kAll, kFine, kExquisite, kEpic, kEvil, kSoul, kOthers},
    .gallery = {170, 170},
    .ball = QZItemBallCell::BLUE,
    .materials = {onStage(-60, -28), onStage(60, -28), onStage(0, 19)},
    .showsAllOwned = true,
    .stones = {stoneSlot(FIRST_STONE, onStage(-110, 6)), stoneSlot(FIRST_STONE + 1, onStage(0, -45)),
               stoneSlot(LAST_STONE, onStage(110, 6))},
    .verb = "btn_text_forge.png",
    .done = "打造成功 ",
    .note = "",
    .lesson = AlchemyLessons::kForging,
    .lessonStep = AlchemyLessons::kForge,
    .getFirst = bestFor,
    .getRecipes = QZForgeManager::getRecipes,
    .describe = describeForged,
    .make = QZForgeManager::forge};

// Composing takes no stones. With an empty list the loops over the slots do nothing, so the shared
// code needs no special case.
const RecipePage::Craft RecipePage::kComposing{
    .kinds = {kAll, kFine, kExquisite, kEpic, kEvil, kSoul, kStones, kOthers},
    .gallery = {170, 160},
    .ball = QZItemBallCell::LIGHT_BLUE,
    .materials = {onStage(-70, -9), onStage(0, -30), onStage(70, -9)},
    .showsAllOwned = false,
    .stones = {},
    .verb = "btn_text_compose.png",
    .done = "合成成功",
    .note = "提示：已装备的物品无法参与合成",
    .lesson = AlchemyLessons::kComposing,
    .lessonStep = AlchemyLessons::kCompose,
    .getFirst = firstFor,
    .getRecipes = QZComposeManager::getRecipes,
    .describe = describeComposed,
    .make = QZComposeManager::compose};

bool RecipePage::init(const Craft& craft) {
  craft_ = &craft;
  std::vector<std::string_view> kinds;
  for (const Kind& kind : craft.kinds) kinds.push_back(kind.name);
  kinds_ = FilterColumn::create(kinds, {this, &RecipePage::showKind});
  gallery_ = RecipeGallery::create({180, 92});
  gallery_->onChoice([this](int) { recipeChosen(); });
  // While the gallery glides, the choice isn't settled. The controls are off until it stops, so
  // that nothing is made from a recipe that is just passing by.
  gallery_->onGlide([this](bool glides) { setEnabled(!glides); });
  gallery_->onTap([this](QZItemBallCell* ball) { craft_->describe(*this, *ball, whatLiesThere()); });
  stones_ = ItemSlots::create(craft.stones);
  stones_->onChange({this, &RecipePage::updateContent});
  cost_ = CostLine::create(ID_REWARD_SPIRIT_, CostLine::withOwned);
  button_ = button(kMakeButton, "btn_common_green_s_2.png", craft.verb, {this, &RecipePage::make});

  lay(*this, {{picture("img_bg_alchemy.png"), at(kStage.x, kStage.y).by(kBottomLeft)}, {kinds_, at(8, 12)}});
  for (size_t i = 0; i < materials_.size(); ++i) {
    materials_[i] = QZItemBallCell::create(craft.ball);
    materials_[i]->setButtonCallBack({this, &RecipePage::materialTouched});
    // The tag is the index of the material; materialTouched uses it to find the ingredient.
    lay(*this, {{materials_[i], at(craft.materials[i].x, craft.materials[i].y), static_cast<int>(i)}});
  }
  lay(*this, {{stones_, at(0, 0)},
              {gallery_, at(craft.gallery.x, craft.gallery.y)},
              {cost_, at(225, 45).by(kLeft)},
              {button_, at(262, 27)},
              {text(craft.note, {10}), at(262, 240)}});
  // Comes last, because the handlers set above use the balls, the slots and the cost line as soon
  // as a recipe is chosen.
  showKind(0);
  return true;
}

void RecipePage::setEnabled(bool enabled) {
  for (const auto& ball : materials_) ball->setEnabled(enabled);
  // Goes by the slots of the craft, since only those have a cell.
  for (const ItemSlot& slot : craft_->stones) static_cast<Control*>(stones_->getCell(slot.tag))->setEnabled(enabled);
  button_->setEnabled(enabled);
}

// --- Choosing a recipe

void RecipePage::showKind(int kind) {
  // Has to come before recipes_ is emptied: clearing the slots leads to updateContent, which still
  // looks up the chosen index in recipes_.
  stones_->clear();
  recipes_.clear();
  std::vector<Ref<QZItem>> outputs;
  for (const Recipe& recipe : craft_->getRecipes()) {
    QZItem* output = createItemByID(recipe.output);
    // A recipe whose output can't be created is left out of both lists, so that their indices
    // still agree.
    if (!output || !craft_->kinds[static_cast<size_t>(kind)].has(*output)) continue;
    recipes_.push_back(recipe);
    outputs.emplace_back(output);
  }
  // The first choice depends on the craft: the best wearable piece for forging, the first one of
  // use to the hero for composing.
  gallery_->show(outputs, craft_->getFirst(shownHero(), outputs));
}

void RecipePage::showItem(QZItem* manual) {
  // Goes back to all kinds first, because the current filter may have left out the recipe that is
  // wanted.
  kinds_->choose(0);
  for (size_t i = 0; i < recipes_.size(); ++i)
    if (recipes_[i].ingredients[QZForgeManager::kManual].ids == std::vector{manual->getDataID()})
      gallery_->choose(static_cast<int>(i));
}

void RecipePage::chooseOutput(int id) {
  // As in showItem, the search needs the unfiltered list. If no recipe makes this item, the choice
  // stays as it is.
  kinds_->choose(0);
  for (size_t i = 0; i < recipes_.size(); ++i)
    if (recipes_[i].output == id) gallery_->choose(static_cast<int>(i));
}

void RecipePage::recipeChosen() {
  // The player's choices are stored by place, and the same place may need another material in the
  // new recipe.
  chosen_ = {};
  updateContent();
}

// --- Materials

Crafting RecipePage::whatLiesThere() const {
  // Negative if nothing is chosen. The result then has no recipe, which is why callers check
  // `recipe` first.
  const int recipe = gallery_->getChosen();
  Crafting what;
  // Fills the places from the bag by itself, taking into account what the player has chosen in
  // chosen_.
  if (recipe >= 0) what = Crafting::getAutoFilledItems(recipes_[static_cast<size_t>(recipe)], chosen_);
  // Empty slots are skipped, so an index in `stones` isn't a slot: stones in slots 0 and 2 become
  // entries 0 and 1.
  for (const ItemSlot& slot : craft_->stones)
    if (QZItem* stone = stones_->itemAt(slot.tag)) what.stones.emplace_back(stone);
  what.isRehearsal = isRehearsal_;
  return what;
}

void RecipePage::updateContent() {
  const Crafting what = whatLiesThere();
  for (size_t i = 0; i < materials_.size(); ++i) showMaterial(i, what);
  if (what.recipe) showStones(*what.recipe);
  // The cost depends on the recipe alone, so it needn't be read again if showStones has just
  // removed a stone.
  cost_->setNeeded(what.recipe ? what.recipe->spirit : 0);
}

/// Shows a material and its amount. Missing materials are shown as well.
void RecipePage::showMaterial(size_t place, const Crafting& what) {
  QZItemBallCell& ball = *materials_[place];
  const auto& [item, amount] = what.materials[place];
  const Recipe::Ingredient needed = what.recipe ? what.recipe->ingredients[place] : Recipe::Ingredient();
  const bool isNeeded = !needed.ids.empty();
  // If no material was found, the first acceptable one is shown, so that the player sees what to
  // look for. A place that isn't needed stays empty.
  ball.setData(item ? item.get() : isNeeded ? createItemByID(needed.ids[0]) : nullptr);
  // With 7 owned and 3 needed, forging shows all 7, while composing shows the amount set aside for
  // this item. The bag is counted for the first acceptable id only.
  ball.setItemAmountInfo(isNeeded && craft_->showsAllOwned ? getAmountInBag(needed.ids[0]) : amount, needed.amount,
                         isNeeded);
  // Locks the places that this recipe doesn't use. Without a recipe nothing is locked.
  ball.setLockVisible(what.recipe && !isNeeded);
}

/// Locks the slots if the recipe takes no stones. Some recipes take all stones except those for dodging.
void RecipePage::showStones(const Recipe& recipe) {
  for (const ItemSlot& slot : craft_->stones) {
    const QZItem* stone = stones_->itemAt(slot.tag);
    const bool isRefused = stone && !recipe.takesDodgeStones && stone->getData()->id == ID_FORGE_STONE_DODGE_;
    // A dodging stone may still lie there from the previous recipe. It is removed on the bench,
    // because clearing through stones_ would start updateContent again from within itself.
    if (isRefused) stones_->getBench().clear(slot.tag);
    stones_->setLocked(slot.tag, !recipe.takesStones);
    // The list follows the same rule as the check above, so a stone that would be removed can't be
    // chosen either.
    stones_->setList(slot.tag, recipe.takesDodgeStones ? LIST_FORGE_STONES : LIST_FORGE_STONES_BUT_DODGE, slot.none);
  }
}

void RecipePage::materialTouched(QZItemBallCell* ball) {
  const Crafting what = whatLiesThere();
  const auto place = static_cast<size_t>(ball->getTag());
  // Locked or unused places have no item, so there is nothing to open.
  if (!ball->getData()) return;
  // Only an ingredient marked as optional can be exchanged, and only if one is there. An item
  // implies a recipe, so `recipe` needs no check of its own.
  if (what.materials[place].item && what.recipe->ingredients[place].isOptional)
    chooseMaterial(place, what);
  else
    describeItem(*this, *ball);
}

void RecipePage::chooseMaterial(size_t place, const Crafting& what) {
  // Copies the ids, because the list may be asked for after `what` is gone.
  const auto candidates = [ids = what.recipe->ingredients[place].ids] {
    QZItemDataSource::Items items;
    for (const int id : ids)
      for (const auto& item : bag().allItemsByDataID(static_cast<unsigned>(id), QZItem::InBag)) items.push_back(item);
    return items;
  };
  ItemChoice choice{.title = "材料", .verb = "更换", .none = "没有材料", .instead = what.materials[place].item};
  // Ticks the items of all places, not just this one, so that the player sees what is already in
  // use.
  for (const auto& portion : what.materials)
    if (portion.item) choice.ticked.push_back(portion.item);
  chooseItem(*this, listOf(candidates), choice, [this, place](QZItem* item) {
    // Only remembers the wish. updateContent then fills the places anew with it, which may change
    // the others too.
    chosen_[place] = item;
    updateContent();
    return true;
  });
}

// --- Making the item

void RecipePage::make(Object*) { showRefusal(craft_->make(*this, whatLiesThere(), {this, &RecipePage::made})); }

void RecipePage::made(QZItem* item) {
  // The tutorial counts as done from now on, so it is saved together with the item. Otherwise the player could get the
  // item twice, if the game ended now.
  if (std::exchange(isRehearsal_, false)) player().markGuideSequenceComplete(craft_->lesson);
  // Clearing also redraws the page, so the amounts of the materials are counted again now that
  // some have been used.
  stones_->clear();
  auto* window = QZResultAlertLayer::create(craft_->done, item);
  showOver(*this, window);
  // Passes on the window's confirm button, so the window has to be created and shown first.
  finishLessonStep(craft_->lessonStep, *window->getConfirmButton()->getCore());
}
