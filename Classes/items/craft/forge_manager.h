#pragma once
#include <string>

#include "Classes/items/craft/recipe.h"

/// Forges things after a manual, which is used up. Stones make a piece of equipment better.
class QZForgeManager {
 public:
  static constexpr size_t kManual = 2;  ///< its place among the ingredients

  static std::vector<Recipe> getRecipes();
  /// Empty, or why it hasn't begun.
  static std::string forge(engine::Node& board, const Crafting& what, const Callback<QZItem*>& done);
};
