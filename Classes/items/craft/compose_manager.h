#pragma once
#include <string>

#include "Classes/items/craft/recipe.h"

/// Composes an item from three others. Gear inherits some of their values.
class QZComposeManager {
 public:
  static std::vector<Recipe> getRecipes();
  /// Returns the result: by default a preview with the lowest possible values.
  static QZItem* getComposeItem(const Crafting& what, Values values = Values::lowest);
  /// Starts composing. Returns an empty text, or the reason why not.
  static std::string compose(engine::Node& board, const Crafting& what, const Callback<QZItem*>& done);
};
