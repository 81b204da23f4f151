#pragma once
#include <map>

#include "Classes/world/loot/loot.h"

class BattleField;
class QZGameObj;
class QZLevelEndlessSpotInfo;
class QZPortal;
struct QZDamageInfo;

enum BONUS_GAME_TYPE : int {
  BONUS_COINS = 1,  ///< they rain, and fade where they land
  BONUS_CHEST = 2,  ///< it drops something at each blow
  BONUS_RICH = 3,   ///< somebody runs away who carries a lot, and loses some of it
};

/// The tower's bonus games. Once in a block of ten floors two more doors open beside the way up, with a "?" and a "!":
/// behind each waits a game, on that floor's own map. Nobody can hurt the hero meanwhile. It ends by itself, or when he
/// leaves by the door in which it has begun.
class BonusGame : public Object, public QZLootDelegate {
 public:
  explicit BonusGame(BattleField& field) : field_(field) {}

  /// While the level loads: all that the run's two games show.
  void loadLooks(const QZLevelEndlessSpotInfo& run);
  /// The floor is clear. One door stands there, the other one to its left.
  void openDoors(Point place);
  /// He has gone through one of these: in, or out again.
  void goThrough(const QZPortal& door);
  void advance(float seconds);  ///< once a frame
  /// He leaves the floor, or the fight.
  void close();

  bool isOn() const { return on_; }
  float getSecondsLeft() const { return left_; }

  void lootCollisionWithRole(QZLoot* coin) override;

 private:
  void begin(BONUS_GAME_TYPE type, Point place);
  void end();
  void openDoor(unsigned looks, Point place);
  void closeDoors();
  void bring(int foe, Point place);
  void rain();
  void foeHurt(QZDamageInfo* blow);
  QZLoot* dropCoin(Point place);

  BattleField& field_;
  std::vector<Ref<QZPortal>> doors_;
  float left_ = 0, untilNext_ = 0;  // seconds
  bool on_ = false;
  BONUS_GAME_TYPE type_ = BONUS_COINS;
  int floor_ = 1;  // the server may end the run meanwhile
  Ref<QZGameObj> foe_;
  std::map<std::string, unsigned> won_;
  QZMovableObj::Samples samples_;
};
