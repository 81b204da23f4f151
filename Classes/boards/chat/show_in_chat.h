#pragma once

class QZItem;

/// Asks the player whether he will pay for it, and shows everybody what he has: a thing, a pet or his artifact.
void showInChat(QZItem* item);
