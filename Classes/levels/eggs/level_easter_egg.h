#pragma once
#include <deque>
#include <optional>

#include "Classes/lib/fields.h"
#include "Classes/lib/game.h"
#include "Classes/world/objects/movable_obj.h"

class QZGameObj;
class QZItem;
class QZMohistOrgan;

/// An egg hidden in a level: several triggers that appear one after the other, some with guards. The last one breaks
/// the egg, which gives its rewards.
class QZLevelEasterEgg : public Object {
 public:
  static const Fields<QZLevelEasterEgg>& fields();

  /// A buff for the hero, or an item that is dropped.
  struct Reward {
    static const Fields<Reward>& fields();
    void finish(const Json::Value& row, Problems& problems);
    int getRewardType() const;
    std::string getRewardDesc() const;  ///< text for the player

    QZCookedNum<int> rewardId;
    Ref<QZItem> rewardItem;  ///< null for a buff
  };
  /// A condition that the player has to meet. The kinds are rows in the .cpp file.
  struct Trigger {
    static const Fields<Trigger>& fields();
    int triggerType = 0;
    QZCookedNum<int> mohistOrganId, enemyId;
    QZCookedNum<float> probability;
    std::pair<float, float> xPosRange, yPosRange;  ///< as fractions of the hero's current region
  };

  int getEggID() const { return eggId; }
  float getEggPos() const { return eggPos; }  ///< the egg appears when the hero has reached this position

  // --- During the fight
  void prepare();  ///< call this while the level loads: creates everything that will be shown
  void startTriggers();
  void clearTriggers();  ///< removes the remaining triggers; the next fight starts with the first one
  void organTriggered(QZMohistOrgan& organ);
  /// Appends the names of the rewards to the text. Returns false if the egg was empty.
  bool dropRewards(QZMovableObj& at, std::string& text, std::string_view separator);

  QZCookedNum<int> eggId;
  float eggPos = 0;
  std::vector<Reward> rewards;
  std::vector<Trigger> triggers;

 private:
  struct Waiting {
    Trigger trigger;
    Ref<QZMohistOrgan> organ;
    Ref<QZGameObj> guard;
  };
  void placeNext(std::optional<Point> place);
  void markEasterEggBroken(QZMovableObj& at);

  std::deque<Waiting> waiting_;
  QZMovableObj::Samples samples_;
};
