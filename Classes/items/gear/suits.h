#pragma once
#include "Classes/data/items/suit_data.h"
#include "Classes/items/item.h"

/// A suit that a hero wears enough of, and what it does for him.
struct WornSuit {
  const QZRoleSuitData* suit;
  const QZSuitEffectData* effect;
};

/// Of all that he wears (`QZBagManager::getEquipedItems`), by the suits' ids.
std::vector<WornSuit> getSuitEffects(const std::vector<Ref<QZItem>>& worn);
std::vector<SuitPiece> suitPieces(const std::vector<Ref<QZItem>>& worn);
