#pragma once
#include <deque>
#include <optional>

#include "Classes/lib/fields.h"
#include "Classes/lib/game.h"
#include "Classes/world/objects/movable_obj.h"

class QZGameObj;
class QZItem;
class QZMohistOrgan;

/// Something hidden in a level: mechanisms, and perhaps who guards them, that appear one after the other. The last one
/// breaks it, and it gives what lies in it.
class QZLevelEasterEgg : public Object {
 public:
  static const Fields<QZLevelEasterEgg>& fields();

  /// A buff for the hero, or something that falls to the ground.
  struct Reward {
    static const Fields<Reward>& fields();
    void finish(const Json::Value& row, Problems& problems);
    int getRewardType() const;
    std::string getRewardDesc() const;  ///< as the player reads it

    QZCookedNum<int> rewardId;
    Ref<QZItem> rewardItem;  ///< null for a buff
  };
  /// Its kinds are rows in the .cpp.
  struct Trigger {
    static const Fields<Trigger>& fields();
    int triggerType = 0;
    QZCookedNum<int> mohistOrganId, enemyId;
    QZCookedNum<float> probability;
    std::pair<float, float> xPosRange, yPosRange;  ///< shares of where the hero may go just then
  };

  int getEggID() const { return eggId; }
  float getEggPos() const { return eggPos; }  ///< it begins when the hero has come so far

  // --- In a fight
  void prepare();  ///< makes all that it will show, while the level loads
  void startTriggers();
  void clearTriggers();  ///< what is still to come never will; the next fight begins anew
  void organTriggered(QZMohistOrgan& organ);
  /// Adds what they are called to the text. False: it was empty.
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
