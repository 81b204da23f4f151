#pragma once
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/boards/slots/recipe_gallery.h"
#include "Classes/items/craft/recipe.h"

/// Makes new things: in the gallery what the player can make, below it what goes in, and what it costs. Forging and
/// composing are such pages.
class RecipePage : public AlchemyPage {
 public:
  struct Craft;
  static const Craft kForging, kComposing;

  using AlchemyPage::init;
  bool init(const Craft& craft);
  void showItem(QZItem* manual) override;
  void updateContent() override;

  static constexpr int kMakeButton = 10;

  // --- For lessons
  /// The next attempt that succeeds asks no server.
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
  std::vector<Recipe> recipes_;  // of the chosen kind, as in the gallery
  Crafting::Chosen chosen_;      // for the chosen recipe
  bool isRehearsal_ = false;

  Ref<FilterColumn> kinds_;
  Ref<RecipeGallery> gallery_;
  std::array<Ref<QZItemBallCell>, 3> materials_;
  Ref<ItemSlots> stones_;
  Ref<CostLine> cost_;
  Ref<QZSingleButton> button_;
};
