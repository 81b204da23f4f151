#pragma once
#include <string_view>

// Without any payload.
inline constexpr std::string_view QZ_EVENT_OPEN_BAG_PRICE_GOTTEN = "OPEN_BAG_PRICE_GOTTEN";
inline constexpr std::string_view QZ_EVENT_OPEN_BAG_FINISHED = "OPEN_BAG_FINISHED";
inline constexpr std::string_view QZ_EVENT_OPEN_GIFT_PACK_SUCCESS = "OPEN_GIFT_PACK_SUCCESS";
inline constexpr std::string_view QZ_EVENT_ROLE_RENAME = "EVENT_ROLE_RENAME";

/// The player uses a card for another name, of his hero or of his guild: a board asks for it. Its payload is the card.
inline constexpr std::string_view QZ_EVENT_CHANGENAME_CALLBACK = "EVENT_CHANGENAME_CALLBACK";
