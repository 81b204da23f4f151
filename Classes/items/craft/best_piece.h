#pragma once
#include "Classes/items/gear/equip_item.h"

inline constexpr int kMaxEnhanced = 15;  ///< beyond that, no stone helps

/// What a piece of that record can have at most before it is improved: of each attribute the best that chance, stones,
/// sources and disasters can give. Nobody has one that is so good in all of them.
Ref<QZEquipItem> createBestPiece(const QZEquipData& record);
