#pragma once
#include <string>

#include "Classes/items/gear/gear.h"
#include "Classes/items/lists/item_data_source.h"

/// Who swallows whom, and what the player should know before.
struct Swallowing {
  Ref<Gear> target;
  QZItemDataSource::Items materials;
  bool swapped = false;   ///< one of them had a higher degree: it stays, and swallows what was to swallow it
  bool enhanced = false;  ///< levels would be lost
};

/// Raises degrees.
class QZRaiseDegreeManager {
 public:
  /// Of all, the piece with the highest degree stays.
  static Swallowing testSwallow(Gear* target, const QZItemDataSource::Items& materials);
  static const char* isRefuseSwallow(const Swallowing& meal);  ///< why; null when it can be done
  /// Empty, or why it hasn't happened.
  static std::string swallow(const Swallowing& meal);

  /// What that piece may swallow. Without one: the pieces that can be raised, the best first.
  static QZItemDataSource* requireDataSource(Gear* target = nullptr);
};
