#pragma once
#include "Classes/lib/event.h"

class QZItem;

inline constexpr Event<> QZ_EVENT_OPEN_BAG_PRICE_GOTTEN{"OPEN_BAG_PRICE_GOTTEN"};
inline constexpr Event<> QZ_EVENT_OPEN_BAG_FINISHED{"OPEN_BAG_FINISHED"};
inline constexpr Event<> QZ_EVENT_OPEN_GIFT_PACK_SUCCESS{"OPEN_GIFT_PACK_SUCCESS"};
inline constexpr Event<> QZ_EVENT_ROLE_RENAME{"EVENT_ROLE_RENAME"};

/// The player uses a card to rename the hero or the guild: a board opens a window for the new name.
inline constexpr Event<QZItem> QZ_EVENT_CHANGENAME_CALLBACK{"EVENT_CHANGENAME_CALLBACK"};
