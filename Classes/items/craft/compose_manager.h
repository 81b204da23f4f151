#pragma once
#include <string>

#include "Classes/items/craft/recipe.h"

/// Composes one thing of three others. A piece of equipment takes over part of what these had.
class QZComposeManager {
 public:
  static std::vector<Recipe> getRecipes();
  /// What would come of it, at least.
  static QZItem* getComposeItem(const Crafting& what, Values values = Values::lowest);
  /// Empty, or why it hasn't begun.
  static std::string compose(engine::Node& board, const Crafting& what, const Callback<QZItem*>& done);
};
