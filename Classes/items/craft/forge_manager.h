#pragma once
#include <string>

#include "Classes/items/craft/recipe.h"

/// Forges items from a manual, which is used up. Stones improve the result.
class QZForgeManager {
 public:
  static constexpr size_t kManual = 2;  ///< the manual's position among the ingredients

  static std::vector<Recipe> getRecipes();
  /// Starts forging. Returns an empty text, or the reason why not.
  static std::string forge(engine::Node& board, const Crafting& what, const Callback<QZItem*>& done);
};
