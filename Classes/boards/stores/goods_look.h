#pragma once
#include "Classes/items/stores/store_item.h"
#include "engine/core/geometry.h"

namespace engine {
class Node;
}
class QZBoardProtocol;

// What goods look like in all shops.

/// Its picture, so wide, with how many there are for the price. A tap describes it.
engine::Node* pictureOf(const QZStoreItem& goods, float width);
/// Its name and for how long it serves, no wider than that.
engine::Node* nameOf(const QZStoreItem& goods, float size, float width, Color color);
/// What it costs, behind the currency's icon. A bargain has the usual price above it, struck through.
engine::Node* priceOf(const QZStoreItem& goods, float size);

/// "特价"
engine::Node* saleMark(float scale);

/// Closes the board, and opens the one that sells points.
void goToRecharge(QZBoardProtocol& board);
