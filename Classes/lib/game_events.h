#pragma once
#include <string>
#include <string_view>

#include "Classes/lib/event.h"

class QZHttpRequest;
class QZNetWorkResponse;

// Events of the app core, and those that many modules share. Others are defined in the header of the class that posts
// them.

// Events of an announced request, in this order: posted, done, data gotten, data handled. `GO_ON` ends the waiting
// indicator of any request. Its payload is the error, if there was one.
inline constexpr Event<QZHttpRequest> QZ_EVENT_REQUEST_POSTED{"REQUEST_POSTED"};
inline constexpr Event<QZNetWorkResponse> QZ_EVENT_REQUEST_DONE{"REQUEST_DONE"},
    QZ_EVENT_REQUEST_DATA_GOTTEN{"REQUEST_DATA_GOTTEN"}, QZ_EVENT_REQUEST_DATA_HANDLED{"REQUEST_DATA_HANDLED"};
inline constexpr std::string_view QZ_EVENT_GO_ON = "GO_ON";
inline constexpr std::string_view QZ_EVENT_WAITING_STOPPED = "WAITING_STOP";
inline constexpr std::string_view QZ_EVENT_ROLEDATA_UPLOADED = "ROLEDATA_UPLOADED";
inline constexpr std::string_view QZ_EVENT_SAVE_DATA_ON_GAME_RESUME = "SAVE_DATA_ON_GAME_RESUME";

// The player leaves the game, and returns to it. `getStateReserved` returns the state before the pause.
inline constexpr Event<> QZ_EVENT_GAME_PAUSED{"GAME_PAUSED"};
inline constexpr Event<> QZ_EVENT_GAME_RESUMED{"GAME_RESUMED"};

// Changes of the player's data. Each of these events sets a save flag.
inline constexpr Event<> QZ_EVENT_ITEM_INFO_CHANGED{"ITEM_INFO_CHANGED"};
inline constexpr Event<> QZ_EVENT_ITEM_LIST_CHANGED{"ITEM_LIST_CHANGED"};
inline constexpr Event<> QZ_EVENT_ITEM_REMOVED{"ITEM_REMOVED"};
inline constexpr Event<> QZ_EVENT_ITEM_ADDED{"ITEM_ADDED"};
inline constexpr Event<> QZ_EVENT_EQUIP_EQUIPED{"EQUIP_EQUIPED"};
inline constexpr Event<> QZ_EVENT_EQUIP_UNLOADING{"EQUIP_UNLOAD"};
inline constexpr Event<> QZ_EVENT_SPIRIT_COUNT_CHANGED{"SPIRIT_COUNT_CHANGED"};
inline constexpr Event<> QZ_EVENT_AURA_COUNT_CHANGED{"AURA_COUNT_CHANGED"};
inline constexpr Event<> QZ_EVENT_EXPLOITS_COUNT_CHANGED{"EXPLOITS_COUNT_CHANGED"};
inline constexpr Event<> QZ_EVENT_GHOST_COIN_COUNT_CHANGED{"GHOST_COIN_COUNT_CHANGED"};
inline constexpr Event<> QZ_EVENT_ROLE_SKILL_CHANGED{"ROLE_SKILL_CHANGED"};
inline constexpr Event<> QZ_EVENT_ROLE_INFO_CHANGED{"ROLE_INFO_CHANGED"};
inline constexpr Event<> QZ_EVENT_PLAYER_INFO_CHANGED{"PLAYER_INFO_CHANGED"};
inline constexpr Event<> QZ_EVENT_MISSION_INFO_CHANGED{"MISSION_INFO_CHANGED"};
inline constexpr Event<> QZ_EVENT_PET_LIST_CHANGED{"PET_LIST_CHANGED"};
// has the same text as QZ_EVENT_PET_LIST_CHANGED: observers get both
inline constexpr Event<> QZ_EVENT_PET_INFO_CHANGED{"PET_LIST_CHANGED"};

// Windows that the player has closed, or that are to be closed
inline constexpr Event<> QZ_EVENT_UI_CALL_BOARD_EXIT{"UI_CALL_BOARD_EXIT"};
inline constexpr Event<> QZ_EVENT_UI_COMMAND_MSG_BOX_TO_CLOSE{"UI_COMMAND_MSG_BOX_TO_CLOSE"};
inline constexpr Event<> QZ_EVENT_UI_ERROR_ALERT_CLOSED{"UI_ERROR_ALERT_CLOSED"};

/// Returns the event that is posted when the wait for `event` is over. Not for GO_ON, which has
/// QZ_EVENT_WAITING_STOPPED instead.
inline std::string QZ_WAITING_STOPPED_EVENT_FOR_TRIGGER_EVENT(std::string_view event) {
  return std::string(event) + "_STOPPED";
}
