#pragma once
#include "Classes/lib/registry.h"
#include "Classes/world/objects/movable_obj.h"

class QZBuffObj;
class QZBulletObj;
class QZItem;
class QZRoleObj;

/// What a hero's fashion, or a suit that he wears enough of, does when he enters the hyper state. It belongs to what he
/// commands: whatever it is about, it ends when he falls or leaves the map. A fashion's also stops when that state is
/// over, or when he takes the piece off; a suit's goes on for as long as it needs. What each one does stands in
/// Classes/hyper_skills/.
class HyperSkill : public QZMovableObj {
 public:
  static void startAllOf(QZRoleObj& hero);
  static Samples preloadAllOf(QZRoleObj& hero);
  void cleanup() override;

 protected:
  virtual void begin() = 0;
  /// A fashion's hears that its time is over.
  virtual void stop() { end(); }
  void end();
  /// Adds what looks like all that it will show.
  virtual void preload(Samples& /*samples*/) {}

  // --- What they are made of
  QZRoleObj* wearer() const { return wearer_; }
  bool wearerFights() const;
  /// How much of a blow is meant: players feel less of it.
  float mercy() const;
  float attackValue() const;  ///< his strength now, with mercy
  /// Of a suit's skill: a number from its row, or `missing`.
  float getSkillCoeff(unsigned index, float missing) const;
  /// A bullet of that number in his name, so many times as strong as its record says. Null without a record.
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
  /// For himself, once it is as strong as it should be. Null when there is none, or he takes none.
  QZBuffObj* give(unsigned buff, const std::function<void(QZBuffObj&)>& prepare) const;

  std::string getSkeletonDataFileRelativePath() const override { return {}; }

 private:
  static std::vector<Ref<HyperSkill>> wornBy(QZRoleObj& hero);
  static const QZObjData* findBullet(unsigned id);
  void aim(QZBulletObj& bullet, float damage) const;
  void timeIsOver(Object*) { stop(); }

  Weak<QZRoleObj> wearer_;
  Ref<QZItem> fashion_;  // null: it is a suit's
};

/// Enters a kind under the number of a fashion, or under the class that a suit's skill names. What its constructor
/// takes says more about it:
///   const HyperSkillClass<Blast> thunder{501000, 501002u, 2.f};
template <class T>
struct HyperSkillClass {
  template <class... Args>
  explicit HyperSkillClass(int number, const Args&... args)
      : creator(number, [=]() -> HyperSkill* { return fresh<T>(args...); }) {}
  const Creator<HyperSkill> creator;
};
