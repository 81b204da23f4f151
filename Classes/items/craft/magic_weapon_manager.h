#pragma once
#include <string>

class QZEquipItem;

/// Makes magic weapons better.
class QZMagicWeaponManager {
 public:
  /// By a level, for spirit or tears. Empty, or why it hasn't happened.
  static std::string upgrade(QZEquipItem* weapon);
  /// Draws its growth and its elements anew; its level stays. The player has paid for it with points.
  static void reset(QZEquipItem* weapon);
};
