#pragma once
#include "Classes/items/gear/equip_item.h"

inline constexpr int kMaxEnhanced = 15;  ///< more than any piece can have: stones have no effect above level 10

/// Returns a piece with the maximum of each attribute that random values, stones, ingredients and disasters can give
/// before it is improved. A single real piece never has all of them.
Ref<QZEquipItem> createBestPiece(const QZEquipData& record);
