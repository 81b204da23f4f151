#pragma once
#include <array>

#include "Classes/items/item.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/bullet_delegates.h"

class QZBulletObj;
class QZMagicWeapon;
class QZRoleObj;

class QZMagicWeaponDelegate : public virtual Watchable {
 public:
  virtual void magicWeaponCDDidUpdate(QZMagicWeapon*, float elapsed, float total) = 0;
};

/// The values in which magic weapons differ.
struct MagicWeaponKind {
  float power = 0, powerByEnhancement = 0;
  float fiveElements = 1;  ///< factor if one of the weapon's elements is wood
  float mp = 0, cooldown = 0;
  std::array<unsigned, 3> bullets{};  ///< bullets whose pictures are preloaded
  bool inPK = true, facesTarget = false;

  float powerOf(unsigned enhancement, bool elements) const {
    return (power + powerByEnhancement * static_cast<float>(enhancement)) * (elements ? fiveElements : 1);
  }
};

/// A magic weapon that floats behind a hero. The player can use its skill, which costs MP. Most weapons then disappear
/// until the cooldown is over. The skills are in kinds/.
class QZMagicWeapon : public QZMovableObj, public QZRoleBulletDelegate {
 public:
  using Creator = std::function<QZMagicWeapon*()>;
  /// Call this before `main`.
  static void registerKind(unsigned id, const MagicWeaponKind& kind, Creator creator);
  /// Returns null if the tables lack the id. A weapon without a registered kind has no skill.
  static QZMagicWeapon* createMagicWeaponByID(unsigned id, Scheduler* scheduler, ActionManager* actionManager);
  /// Creates a weapon with the strength of this item.
  static QZMagicWeapon* createMagicWeaponByItem(QZItem* item, Scheduler* scheduler, ActionManager* actionManager);
  ~QZMagicWeapon() override;
  void cleanup() override;

  /// Casts the weapon's skill. Returns false during the cooldown, or if the master can't cast.
  bool castSkill();
  bool isReady() const;
  bool canBeCastInPK() const { return kind_->inPK; }
  bool needFaceToTarget() const { return kind_->facesTarget; }
  float getMpRequired() const { return kind_->mp; }

  void setItem(QZItem* item);
  QZItem* getItem() const { return item_; }
  void updateEffectValue();           ///< call this when the item has changed
  void accompany(QZRoleObj& master);  ///< puts the weapon on the master's map, behind the master
  QZ_PROPERTY(QZCookedNum<float>, getEffectValue, setEffectValue);
  QZ_PROPERTY(Weak<QZRoleObj>, getMaster, setMaster);
  QZ_PROPERTY(Weak<QZMagicWeaponDelegate>, getDelegate, setDelegate);

  void collisionDurationEnd(QZRoleBullet* bullet) override;

 protected:
  virtual void castSkill_impl() {}
  virtual bool hidesWhenCast() const { return true; }

  // --- Helpers for skills
  QZRoleObj& master() const { return *getMaster(); }
  bool masterFights() const;
  /// Returns whether one of the weapon's elements is wood.
  bool hasFiveElements() const;
  /// Creates a bullet in the master's name, with the master's strength. Returns null if there is no record.
  template <class Bullet>
  Bullet* load(unsigned id) {
    const QZObjData* record = findBullet(id);
    auto* bullet = record ? make<Bullet>(record, getScheduler(), getActionManager()) : nullptr;
    if (bullet) aim(*bullet), arm(*bullet);
    return bullet;
  }
  /// Starts an attack with the damage in its record, whatever the master's strength.
  QZRoleBullet* strike(unsigned id, Point start = kNoPlace);
  /// Returns null if there is no such buff, or if the target is immune.
  QZBuffObj* giveBuff(unsigned id, float effect, QZGameObj& target, float delay = 0, float duration = 0);

  void objectDidEnterMap() override;
  void scheduleNecessaryObjSelectors() override;
  void loadFrameStyleImgResource_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
  std::string sheet(const std::string& part = {}) const;
  int zOrderForMapSpriteAdding() const override { return 600; }

 private:
  static const QZObjData* findBullet(unsigned id);
  void aim(QZRoleBullet& bullet);
  void arm(QZRoleBullet& bullet) const;
  Point backPosition() const;
  void followMasterScheduler(float);
  void setFloating(bool floats);
  void cooldownTimer(float seconds);
  void markItem(bool coolsDown) const;

  const MagicWeaponKind* kind_ = nullptr;
  Ref<QZItem> item_;
  QZCookedNum<float> cooldownElapsed_;  // 0: ready
  Samples samples_;
  bool floats_ = false;
};

/// Registers a kind of magic weapon. Further arguments go to the class's constructor:
///   const MagicWeaponClass<Blessing> gourd{500000, {.powerByEnhancement = 2, .mp = 10, .cooldown = 15}, …};
template <class T>
struct MagicWeaponClass {
  template <class... Args>
  MagicWeaponClass(unsigned id, const MagicWeaponKind& kind, const Args&... args) {
    QZMagicWeapon::registerKind(id, kind, [=]() -> QZMagicWeapon* { return fresh<T>(args...); });
  }
};
