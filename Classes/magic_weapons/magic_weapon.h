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

/// What one magic weapon has other than the rest, beside its skill.
struct MagicWeaponKind {
  float power = 0, powerByEnhancement = 0;
  float fiveElements = 1;  ///< a factor, for an item that has them
  float mp = 0, cooldown = 0;
  std::array<unsigned, 3> bullets{};  ///< whose pictures it brings along
  bool inPK = true, facesTarget = false;

  float powerOf(unsigned enhancement, bool elements) const {
    return (power + powerByEnhancement * static_cast<float>(enhancement)) * (elements ? fiveElements : 1);
  }
};

/// Floats behind a hero, and casts a skill of its own for his mana. Then it is gone until it can do so again. What each
/// one does stands in kinds/.
class QZMagicWeapon : public QZMovableObj, public QZRoleBulletDelegate {
 public:
  using Creator = std::function<QZMagicWeapon*()>;
  /// Before `main`.
  static void registerKind(unsigned id, const MagicWeaponKind& kind, Creator creator);
  /// Null when the tables don't know it. One that nobody has described has no skill.
  static QZMagicWeapon* createMagicWeaponByID(unsigned id, Scheduler* scheduler, ActionManager* actionManager);
  /// As strong as this piece.
  static QZMagicWeapon* createMagicWeaponByItem(QZItem* item, Scheduler* scheduler, ActionManager* actionManager);
  ~QZMagicWeapon() override;
  void cleanup() override;

  /// False: not yet, or he can't.
  bool castSkill();
  bool isReady() const;
  bool canBeCastInPK() const { return kind_->inPK; }
  bool needFaceToTarget() const { return kind_->facesTarget; }
  float getMpRequired() const { return kind_->mp; }

  void setItem(QZItem* item);
  QZItem* getItem() const { return item_; }
  void updateEffectValue();           ///< the item has changed
  void accompany(QZRoleObj& master);  ///< onto his map, behind him
  QZ_PROPERTY(QZCookedNum<float>, getEffectValue, setEffectValue);
  QZ_PROPERTY(Weak<QZRoleObj>, getMaster, setMaster);
  QZ_PROPERTY(Weak<QZMagicWeaponDelegate>, getDelegate, setDelegate);

  void collisionDurationEnd(QZRoleBullet* bullet) override;

 protected:
  virtual void castSkill_impl() {}
  virtual bool hidesWhenCast() const { return true; }

  // --- What skills are made of
  QZRoleObj& master() const { return *getMaster(); }
  bool masterFights() const;
  /// Its item suits its element.
  bool hasFiveElements() const;
  /// A bullet of that number, in its master's name and with his strength. Null without a record.
  template <class Bullet>
  Bullet* load(unsigned id) {
    const QZObjData* record = findBullet(id);
    auto* bullet = record ? make<Bullet>(record, getScheduler(), getActionManager()) : nullptr;
    if (bullet) aim(*bullet), arm(*bullet);
    return bullet;
  }
  /// A blow that isn't about strength.
  QZRoleBullet* strike(unsigned id, Point start = kNoPlace);
  /// Null when there is none, or the target takes none.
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
  QZCookedNum<float> cooldownElapsed_;  // 0 = ready
  Samples samples_;
  bool floats_ = false;
};

/// Enters a kind. What the class's constructor takes says more about it:
///   const MagicWeaponClass<Blessing> gourd{500000, {.powerByEnhancement = 2, .mp = 10, .cooldown = 15}, …};
template <class T>
struct MagicWeaponClass {
  template <class... Args>
  MagicWeaponClass(unsigned id, const MagicWeaponKind& kind, const Args&... args) {
    QZMagicWeapon::registerKind(id, kind, [=]() -> QZMagicWeapon* { return fresh<T>(args...); });
  }
};
