#pragma once
#include "Classes/lib/registry.h"
#include "Classes/world/objects/movable_obj.h"

class QZBuffObj;
class QZBulletObj;
class QZItem;
class QZRoleObj;

/// The effect of a hero's fashion or suit in the hyper state. The skill is an object that the hero controls, so it ends
/// when the hero is defeated or leaves the map. A fashion's skill also ends with the hyper state, or when the fashion
/// is taken off; a suit's continues as long as it needs. The single skills are in Classes/hyper_skills/.
class HyperSkill : public QZMovableObj {
 public:
  static void startAllOf(QZRoleObj& hero);
  static Samples preloadAllOf(QZRoleObj& hero);
  void cleanup() override;

 protected:
  virtual void begin() = 0;
  /// Called only for a fashion's skill: when the hyper state ends, or when the fashion is taken off.
  virtual void stop() { end(); }
  void end();
  /// Adds an object for each picture that the skill needs, to preload them.
  virtual void preload(Samples& /*samples*/) {}

  // --- Helpers
  QZRoleObj* wearer() const { return wearer_; }
  bool wearerFights() const;
  /// Returns a damage factor, which is lower in duels and for AI heroes.
  float damageFactor() const;
  float attackValue() const;  ///< the hero's current strength, times the damage factor
  /// Returns a number from the row of a suit's skill, or `missing`.
  float getSkillCoeff(unsigned index, float missing) const;
  /// Creates a bullet in the hero's name, with a factor for the damage in its record. Returns null if there is no
  /// record.
  template <class Bullet>
  Bullet* load(unsigned id, float damage) const {
    const QZObjData* record = findBullet(id);
    auto* bullet = record ? make<Bullet>(record, getScheduler(), getActionManager()) : nullptr;
    if (bullet) aim(*bullet, damage);
    return bullet;
  }
  template <class Bullet>
  static void addSample(Samples& samples, unsigned id) {
    if (const QZObjData* record = findBullet(id)) samples.emplace_back(make<Bullet>(record, nullptr, nullptr));
  }
  /// Applies a buff to the hero, after `prepare` has set its strength. Returns null if there is no such buff, or if the
  /// hero is immune.
  QZBuffObj* give(unsigned buff, const std::function<void(QZBuffObj&)>& prepare) const;

  std::string getSkeletonDataFileRelativePath() const override { return {}; }

 private:
  static std::vector<Ref<HyperSkill>> wornBy(QZRoleObj& hero);
  static const QZObjData* findBullet(unsigned id);
  void aim(QZBulletObj& bullet, float damage) const;
  void timeIsOver(Object*) { stop(); }

  Weak<QZRoleObj> wearer_;
  Ref<QZItem> fashion_;  // null for a suit's skill
};

/// Registers a skill class for the id of a fashion, or of a suit's skill (the row's `class_id`, if it has one). Further
/// arguments go to its constructor:
///   const HyperSkillClass<Thunder> fashion501000{501000, 2.f};
template <class T>
struct HyperSkillClass {
  template <class... Args>
  explicit HyperSkillClass(int number, const Args&... args)
      : creator(number, [=]() -> HyperSkill* { return fresh<T>(args...); }) {}
  const Creator<HyperSkill> creator;
};
