#pragma once
#include <string>

class QZEquipItem;

/// Raises a magic weapon by a level, for spirit or tears. Returns an empty text, or the reason why nothing has
/// happened.
std::string _UPGRADE_MAGIC_ITEM_(QZEquipItem* weapon);

/// Gives a magic weapon new random elements and a new growth rate. Its level stays. The player has paid points for it
/// before.
void _RESET_MAGIC_ITEM(QZEquipItem* weapon);
