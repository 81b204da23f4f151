#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/items/item.h"
#include "Classes/world/objects/movable_obj.h"

class QZLoot;

class QZLootDelegate : public virtual Watchable {
 public:
  virtual void lootHitTerra(QZLoot*) {}           ///< the loot has landed on the ground
  virtual void lootCollisionWithRole(QZLoot*) {}  ///< the hero has taken the loot
};

/// Something for the hero, left by an enemy or hidden in the level: an orb that helps it, or an item for the bag. The
/// hero takes it by touching it. It disappears at the end of its lifetime.
class QZLoot : public QZMovableObj {
 public:
  /// The record's category without its lowest four bits.
  enum KIND : int { HEALTH = 0x10, MANA = 0x20, SPIRIT = 0x30, HYPER_ENERGY = 0x40, ITEM = 0x50 };

  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  /// Adds the loot to the running fight, if there is one.
  void enterFight(Point place);
  /// Lets the loot fly to the hero that fights now.
  void flyToHero();
  bool hasCollidedWith(QZGameObj& other) override;
  /// Whether the player keeps it after the fight: spirit and items. Other loot only helps the hero that takes it.
  bool isKept() const { return kind() == SPIRIT || kind() == ITEM; }

  QZ_PROPERTY(Ref<QZItem>, getItem, setItem);
  QZ_PROPERTY(int, getResourceID, setResourceID);  ///< number of its picture; 0 = as in the record
  QZ_PROPERTY(float, getLifecycle, setLifecycle);  ///< lifetime in seconds; 0 = unlimited
  /// Whether the fight is about to end. Then an item gets into the bag even if that is full.
  QZ_PROPERTY(bool, getIsLastChance, setIsLastChance);
  QZ_PROPERTY(Weak<QZLootDelegate>, getLootDelegate, setLootDelegate);

 protected:
  const QZLootData& lootData() const { return static_cast<const QZLootData&>(*getData()); }
  int kind() const { return lootData().category & ~0xf; }
  /// Returns false if the hero can't take the loot now.
  virtual bool transferLootToRole(QZGameObj& hero) = 0;
  /// Returns the sprite's last animation. The object itself is removed immediately.
  virtual Action* leavingAction(bool taken) const = 0;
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

  QZ_PROPERTY(QZCookedNum<int>, getSpirit, setSpirit);  ///< amount of spirit, HP, MP or energy

 protected:
  bool transferLootToRole(QZGameObj& hero) override;
  Action* leavingAction(bool taken) const override;
  void objectDidEnterMap() override;

 private:
  void risingActionEndsSchedule(float);
};

/// An orb or item that falls to the ground and waits there for the hero.
class QZDropLoot : public QZLoot {
 public:
  static QZDropLoot* create(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
    return make<QZDropLoot>(data, scheduler, actionManager);
  }
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;

  QZ_PROPERTY(float, getAcceleration, setAcceleration, .5f);

 protected:
  bool transferLootToRole(QZGameObj& hero) override;
  Action* leavingAction(bool taken) const override;
  void objectDidEnterMap() override;
  void loadFrameStyleImgResource_impl() override;
  Point getSprOffset_impl() const override { return {0, 10}; }

 private:
  bool putIntoBag();
  void gravitySchedule(float);
  void updateSensorBBSchedule(float) { handleCollision(); }

  Ref<Texture> icon_;
};

/// Adds a sample of loot that may be dropped. This loads its picture before the fight.
void addSampleLoot(QZMovableObj::Samples& samples, unsigned id, int picture = 0);

/// Returns the place nearest to `at` that the hero can reach in the fighter's section.
engine::Point reachable(const QZGameObj& fighter, engine::Point at);
