#pragma once

class QZItem;

/// Asks the player to confirm the price, then shows an item, a pet or the artifact to all players in the chat.
void showInChat(QZItem* item);
