#pragma once
#include <array>
#include <vector>

#include "Classes/data/items/item_data.h"
#include "Classes/items/item.h"
#include "engine/core/callback.h"

namespace engine {
class Node;
}

/// A recipe. Both forge manuals and compose rules are converted to this type.
struct Recipe {
  struct Ingredient {
    std::vector<int> ids;  ///< any one of these; empty = no ingredient
    unsigned amount = 1;
    bool isOptional = false;                ///< the player chooses the item
    QZComposeRuleData::SourceAttr carries;  ///< the values that the new piece inherits
  };

  std::array<Ingredient, 3> ingredients;
  int spirit = 0;
  int output = 0;
  bool takesStones = false;  ///< whether stones can improve the result: only for gear
  bool takesDodgeStones = true;
};

/// The chosen ingredients of a recipe.
struct Crafting {
  struct Portion {
    Ref<QZItem> item;     ///< null: the player has none
    unsigned amount = 0;  ///< the required amount, or less if the player has less
  };
  using Chosen = std::array<Ref<QZItem>, 3>;

  /// Finds the ingredients in the bag: the chosen ones first, then what is left for the others.
  static Crafting getAutoFilledItems(const Recipe& recipe, const Chosen& chosen = {});

  const Recipe* recipe = nullptr;  ///< null: the player has no recipe
  std::array<Portion, 3> materials;
  std::vector<Ref<QZItem>> stones;  ///< stones that improve the result
  bool isRehearsal = false;         ///< for lessons: sends no request

  template <class Condition>
  bool anyMaterial(Condition condition) const {
    for (size_t i = 0; i < materials.size(); ++i)
      if (!recipe->ingredients[i].ids.empty() && condition(recipe->ingredients[i], materials[i])) return true;
    return false;
  }
  bool isAnyShort() const;

  /// Returns false if there is no room. `done` is called after the server has confirmed it. If the request fails,
  /// nothing changes.
  bool carryOut(engine::Node& board, QZItem* output, const Callback<QZItem*>& done) const;
};

/// Magic weapons can only be used as ingredients at their maximum level.
bool isYoungMagicWeapon(const QZItem* item);
