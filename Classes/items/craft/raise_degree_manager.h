#pragma once
#include <string>

#include "Classes/items/gear/gear.h"
#include "Classes/items/lists/item_data_source.h"

/// Which piece of gear swallows which others, and warnings for the player.
struct Swallowing {
  Ref<Gear> target;
  QZItemDataSource::Items materials;
  bool swapped = false;   ///< a material has a higher degree: the two have changed roles
  bool enhanced = false;  ///< an enhanced piece would be lost
};

/// Raises the degree of gear.
class QZRaiseDegreeManager {
 public:
  /// Determines which piece stays: the one with the highest degree.
  static Swallowing testSwallow(Gear* target, const QZItemDataSource::Items& materials);
  static const char* isRefuseSwallow(const Swallowing& meal);  ///< returns the reason why not, or null
  /// Returns an empty text, or the reason why nothing has happened.
  static std::string swallow(const Swallowing& meal);

  /// Returns the items that the piece can swallow. Without a piece: all gear that can be raised, that of heroes before
  /// that of pets, the highest degrees first.
  static QZItemDataSource* requireDataSource(Gear* target = nullptr);
};
