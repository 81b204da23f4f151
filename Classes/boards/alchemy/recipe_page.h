#pragma once
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/boards/slots/recipe_gallery.h"
#include "Classes/items/craft/recipe.h"

/// The page for making new items: a gallery of possible results, and below it the materials and the price. Used for
/// forging and composing.
class RecipePage : public AlchemyPage {
 public:
  struct Craft;
  static const Craft kForging, kComposing;

  using AlchemyPage::init;
  bool init(const Craft& craft);
  void showItem(QZItem* manual) override;
  void updateContent() override;

  static constexpr int kMakeButton = 10;

  // --- For tutorials
  /// The next successful attempt doesn't ask the server.
  void simulateLocallyOnce() { isRehearsal_ = true; }
  void chooseOutput(int id);
  QZSingleButton* getDeedButton() const override { return button_; }

 private:
  void showKind(int kind);
  void recipeChosen();
  void setEnabled(bool enabled);

  Crafting whatLiesThere() const;
  void showMaterial(size_t place, const Crafting& what);
  void showStones(const Recipe& recipe);
  void materialTouched(QZItemBallCell* ball);
  void chooseMaterial(size_t place, const Crafting& what);

  void make(Object*);
  void made(QZItem* item);

  const Craft* craft_ = nullptr;
  std::vector<Recipe> recipes_;  // filtered, in the order of the gallery
  Crafting::Chosen chosen_;      // the materials chosen for the selected recipe
  bool isRehearsal_ = false;

  Ref<FilterColumn> kinds_;
  Ref<RecipeGallery> gallery_;
  std::array<Ref<QZItemBallCell>, 3> materials_;
  Ref<ItemSlots> stones_;
  Ref<CostLine> cost_;
  Ref<QZSingleButton> button_;
};
