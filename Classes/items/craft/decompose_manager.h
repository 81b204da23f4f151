#pragma once
#include <string>

class QZItem;

/// Takes equipment apart.
class QZDecomposeManager {
 public:
  /// For aura. Empty, or why it hasn't happened.
  static std::string decompose(QZItem* piece);
};
