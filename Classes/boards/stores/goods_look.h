#pragma once
#include "Classes/items/stores/store_item.h"
#include "engine/core/geometry.h"

namespace engine {
class Node;
}
class QZBoardProtocol;

// The parts with which several shops show their goods.

/// Returns the item's picture with the amount sold. A tap opens the item window.
engine::Node* pictureOf(const QZStoreItem& goods, float width);
/// Returns the item's name, with the days for which it can be used. It is shrunk to `width` if necessary.
engine::Node* nameOf(const QZStoreItem& goods, float size, float width, Color color);
/// Returns the price with the icon of its currency. If the price has changed, the usual one stands above it, struck
/// through.
engine::Node* priceOf(const QZStoreItem& goods, float size);

/// Returns the sign "特价" for goods on sale.
engine::Node* saleMark(float scale);

/// Closes the board, and opens the one that sells points.
void goToRecharge(QZBoardProtocol& board);
