#pragma once
#include <map>

#include "Classes/world/loot/loot.h"

class BattleField;
class QZGameObj;
class QZLevelEndlessSpotInfo;
class QZPortal;
struct QZDamageInfo;

enum BONUS_GAME_TYPE : int {
  BONUS_COINS = 1,  ///< coins fall, and disappear on the ground
  BONUS_CHEST = 2,  ///< drops something at each hit
  BONUS_RICH = 3,   ///< runs away with many coins, and loses some of them
};

/// The tower's bonus games. Once in a block of ten floors two more doors open beside the way up, marked "?" and "!".
/// Behind each is a game on that floor's map. The hero is invincible meanwhile. The game ends by itself, or when the
/// hero leaves through the remaining door.
class BonusGame : public Object, public QZLootDelegate {
 public:
  explicit BonusGame(BattleField& field) : field_(field) {}

  /// Call this while the level loads: preloads both games of the current block.
  void loadLooks(const QZLevelEndlessSpotInfo& run);
  /// Call this when the floor is won. One door appears at `place`, the other one to its left.
  void openDoors(Point place);
  /// Call this when the hero goes through one of these doors, into a game or back.
  void goThrough(const QZPortal& door);
  void advance(float seconds);  ///< call this once a frame
  /// Call this when the hero leaves the floor.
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
  float left_ = 0, untilNext_ = 0;  // in seconds
  bool on_ = false;
  BONUS_GAME_TYPE type_ = BONUS_COINS;
  int floor_ = 1;  // stored, since the server may end the run meanwhile
  Ref<QZGameObj> foe_;
  std::map<std::string, unsigned> won_;
  QZMovableObj::Samples samples_;
};
