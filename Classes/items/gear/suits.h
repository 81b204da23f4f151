#pragma once
#include "Classes/data/items/suit_data.h"
#include "Classes/items/item.h"

/// A suit of which a hero wears enough pieces, and its effect.
struct WornSuit {
  const QZRoleSuitData* suit;
  const QZSuitEffectData* effect;
};

/// `worn` is the hero's gear (`Bag::getEquipedItems`). The result is sorted by the ids of the suits.
std::vector<WornSuit> getSuitEffects(const std::vector<Ref<QZItem>>& worn);
std::vector<SuitPiece> suitPieces(const std::vector<Ref<QZItem>>& worn);
