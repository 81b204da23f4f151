#pragma once
#include <string>

class QZEquipItem;

/// Raises a magic weapon by a level, for spirit or tears. Empty, or why it hasn't happened.
std::string _UPGRADE_MAGIC_ITEM_(QZEquipItem* weapon);

/// Draws its growth and its elements anew; its level stays. The player has paid for it with points.
void _RESET_MAGIC_ITEM(QZEquipItem* weapon);
