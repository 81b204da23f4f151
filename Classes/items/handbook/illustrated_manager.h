#pragma once
#include <string>
#include <vector>

#include "Classes/lib/game.h"

class QZItem;

/// The handbook: all gear, and where it comes from.
class QZItemIllustratedManager {
 public:
  /// Return the entries for one slot, the lowest grade first. A type below 0 stands for all slots.
  using Entries = std::vector<Ref<QZItem>>;
  static Entries getRoleEquipItemIllustrateds(int type);  ///< gear for the player's hero, or for the hired one
  static Entries getPetEquipItemIllustrateds(int type);

  // --- Origins: a type, and the id of a level or the page of a store
  static std::string getOriginName(int type, int value);
  static bool isOriginLocked(int type, int value);
  /// Brings the player to the origin. Returns false if that isn't possible: then a tip says why.
  static bool gotoOrigin(int type, int value);
};

/// Registers the way to a type of origin. Without one, these origins are locked.
///   const ItemOrigin levels({ItemOrigin::LEVEL, isLocked, openOnMap});
struct ItemOrigin {
  enum Type : int {
    LEVEL,
    STORE,
    SECRET_STORE,
    GHOST_STORE,
    GUILD_STORE,
    RECHARGE_CAMPAIGN,
    GIFT_CAMPAIGN,
    PASSED_DISASTER,
    TYPE_COUNT
  };
  struct Way {
    Type type;
    bool (*isLocked)(int value) = nullptr;  ///< null = never
    bool (*go)(int value) = nullptr;        ///< returns false if the player stays where they are
  };
  explicit ItemOrigin(const Way& way);
};
