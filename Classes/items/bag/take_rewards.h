#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/exchange.h"

class QZStoreItem;

/// Returns whether all gifts fit into the bag. Call it before the request for them.
bool hasRoomFor(const Bag::Items& gifts);
/// Checks the room before a purchase. If there is none, tells the player. `full`: the message for a full bag.
bool hasRoomFor(const QZStoreItem& goods, int count, const char* full = "背包已满，无法购买物品。 ");

/// Puts the rewards of a reply into the bag, even if it is full, together with all changes of `exchange`. Shows them to
/// the player, unless a board does: then `shown` gets them.
///   return takeRewards(reply["reward"], Exchange().gives(piece));
/// Returns false and changes nothing if the list is missing, or if it contains something unknown or without room, such
/// as a ninth pet. The transaction then stays pending.
Outcome takeRewards(const Json::Value& list, Exchange exchange = {}, Bag::Items* shown = nullptr);
