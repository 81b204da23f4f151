#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/items/item.h"
#include "Classes/world/objects/movable_obj.h"

class QZLoot;

class QZLootDelegate : public virtual Watchable {
 public:
  virtual void lootHitTerra(QZLoot*) {}           ///< it has landed
  virtual void lootCollisionWithRole(QZLoot*) {}  ///< it was taken
};

/// What slain enemies leave for the hero who fights: orbs that do him good, and things for his bag. It is his as soon
/// as he touches it, and doesn't wait for ever.
class QZLoot : public QZMovableObj {
 public:
  /// Its record's category, without the lowest four bits.
  enum KIND : int { HEALTH = 0x10, MANA = 0x20, SPIRIT = 0x30, HYPER_ENERGY = 0x40, ITEM = 0x50 };

  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  /// Into the fight that runs; without one nothing happens.
  void enterFight(Point place);
  /// It comes by itself to whoever fights for the player.
  void flyToHero();
  bool hasCollidedWith(QZGameObj& other) override;
  /// Whether the player keeps it after the fight: spirit and items. Other loot only helps the hero that takes it.
  bool isKept() const { return kind() == SPIRIT || kind() == ITEM; }

  QZ_PROPERTY(Ref<QZItem>, getItem, setItem);
  QZ_PROPERTY(int, getResourceID, setResourceID);  ///< another picture than its record's; 0 = none
  QZ_PROPERTY(float, getLifecycle, setLifecycle);  ///< seconds; 0 = it stays
  QZ_PROPERTY(Weak<QZLootDelegate>, getLootDelegate, setLootDelegate);

 protected:
  const QZLootData& lootData() const { return static_cast<const QZLootData&>(*getData()); }
  int kind() const { return lootData().category & ~0xf; }
  /// False: he can't take it now.
  virtual bool transferLootToRole(QZGameObj& hero) = 0;
  /// Its sprite's last act; it itself is gone at once.
  virtual Action* farewell(bool taken) const = 0;
  void leave(bool taken);

  void objectDidEnterMap() override;
  void loadFrameStyleImgResource_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
  int zOrderForMapSpriteAdding() const override { return 400; }

 private:
  void lifeEndsSchedule(float) { leave(false); }
  void approachTargetSchedule(float);
  bool showPicture(unsigned id);
};

/// An orb that rises from the enemy and then flies to the hero.
class QZFloatLoot : public QZLoot {
 public:
  static QZFloatLoot* create(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
    return make<QZFloatLoot>(data, scheduler, actionManager);
  }
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;

  QZ_PROPERTY(QZCookedNum<int>, getSpirit, setSpirit);  ///< how much it is, whatever it is

 protected:
  bool transferLootToRole(QZGameObj& hero) override;
  Action* farewell(bool taken) const override;
  void objectDidEnterMap() override;

 private:
  void risingActionEndsSchedule(float);
};

/// An orb or a thing that falls to the ground, and lies there until the hero comes.
class QZDropLoot : public QZLoot {
 public:
  static QZDropLoot* create(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
    return make<QZDropLoot>(data, scheduler, actionManager);
  }
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;

  QZ_PROPERTY(float, getAcceleration, setAcceleration, .5f);

 protected:
  bool transferLootToRole(QZGameObj& hero) override;
  Action* farewell(bool taken) const override;
  void objectDidEnterMap() override;
  void loadFrameStyleImgResource_impl() override;
  Point getSprOffset_impl() const override { return {0, 10}; }

 private:
  bool putIntoBag();
  void gravitySchedule(float);
  void updateSensorBBSchedule(float) { handleCollision(); }

  Ref<Texture> icon_;
};

/// What may fall to the ground, so that nothing is read when it does.
void addSampleLoot(QZMovableObj::Samples& samples, unsigned id, int picture = 0);

/// The place next to a fighter where the hero can get at what lies there.
engine::Point reachable(const QZGameObj& fighter, engine::Point at);
