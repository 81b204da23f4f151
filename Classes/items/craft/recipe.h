#pragma once
#include <array>
#include <vector>

#include "Classes/data/items/item_data.h"
#include "Classes/items/item.h"
#include "engine/core/callback.h"

namespace engine {
class Node;
}

/// How something is made. Forge manuals and compose rules are both read as such.
struct Recipe {
  struct Ingredient {
    std::vector<int> ids;  ///< any one of these; none: nothing goes there
    unsigned amount = 1;
    bool isOptional = false;                ///< the player chooses which
    QZComposeRuleData::SourceAttr carries;  ///< what of its values goes into the new piece
  };

  std::array<Ingredient, 3> ingredients;
  int spirit = 0;
  int output = 0;
  bool takesStones = false;  ///< only equipment becomes better by them
  bool takesDodgeStones = true;
};

/// What lies there to make it of.
struct Crafting {
  struct Portion {
    Ref<QZItem> item;     ///< null: he has none
    unsigned amount = 0;  ///< no more than is needed, and less when there is less
  };
  using Chosen = std::array<Ref<QZItem>, 3>;

  /// Takes it from the bag: what he has chosen first, then whatever is left for the others.
  static Crafting getAutoFilledItems(const Recipe& recipe, const Chosen& chosen = {});

  const Recipe* recipe = nullptr;  ///< null: he has found none
  std::array<Portion, 3> materials;
  std::vector<Ref<QZItem>> stones;  ///< what forging adds to it
  bool isRehearsal = false;         ///< in a lesson: the server isn't asked

  template <class Condition>
  bool anyMaterial(Condition condition) const {
    for (size_t i = 0; i < materials.size(); ++i)
      if (!recipe->ingredients[i].ids.empty() && condition(recipe->ingredients[i], materials[i])) return true;
    return false;
  }
  bool isAnyShort() const;

  /// False when there is no room for it. `done` hears of it once the server has; otherwise all is as before.
  bool carryOut(engine::Node& board, QZItem* output, const Callback<QZItem*>& done) const;
};

/// They are materials only once they have reached their highest level.
bool isYoungMagicWeapon(const QZItem* item);
