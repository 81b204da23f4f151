#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/craft/exchange.h"

class QZStoreItem;

/// Before he asks for them: whether all of them fit into his bag.
bool hasRoomFor(const Bag::Items& gifts);
/// What all shops ask before they sell. Refused, the player has read why.
bool hasRoomFor(const QZStoreItem& goods, int count, const char* full = "背包已满，无法购买物品。 ");

/// What a reply gives the player goes into his bag, full or not, together with all that `exchange` takes, and he reads
/// what he has got; with `shown` a board has it to show him.
///   return takeRewards(reply["reward"], Exchange().gives(piece));
/// False, and nothing has changed, when there is no list, or something in it that this game doesn't know, or that he
/// has no room for: he can't have a ninth pet. Such a deed stays open until he has.
Outcome takeRewards(const Json::Value& list, Exchange exchange = {}, Bag::Items* shown = nullptr);
