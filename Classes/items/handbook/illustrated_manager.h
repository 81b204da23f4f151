#pragma once
#include <string>
#include <vector>

#include "Classes/lib/game.h"

class QZItem;

/// The handbook: which equipment there is, and where it comes from.
class QZItemIllustratedManager {
 public:
  /// The entries of one type of equipment, the plainest first; of all types below 0.
  using Entries = std::vector<Ref<QZItem>>;
  static Entries getRoleEquipItemIllustrateds(int type);  ///< what the player's hero can wear
  static Entries getPetEquipItemIllustrateds(int type);

  // --- Origins: a type, and which level or which page of a store
  static std::string getOriginName(int type, int value);
  static bool isOriginLocked(int type, int value);
  /// Takes the player there. False when he stays; he has read why.
  static bool gotoOrigin(int type, int value);
};

/// The way to a place where items come from. The room that owns it enters it; until then it is locked.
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
    bool (*isLocked)(int value) = nullptr;  ///< none = never
    bool (*go)(int value) = nullptr;        ///< false: he stays where he is
  };
  explicit ItemOrigin(const Way& way);
};
