/*
 * Slows the fighters in a swamp and hurts them at intervals. The first contact creates an entry
 * with the speed change and a countdown, and erasing the entry gives the speeds back through the
 * destructor of `shift`. `_attack` runs while there are victims, and `rest` stops it when the last
 * one has gone.
 */
#include "Classes/world/elements/derailleur.h"
#include "Classes/world/elements/map_element.h"

namespace {

/// A swamp that slows fighters and hurts them.
class QZMapElementSlough final : public QZMapElement {
 public:
  void cleanup() override {
    victims_.clear();
    QZMapElement::cleanup();
  }

  bool hasCollidedWith(QZGameObj& fighter) override {
    // Contact is reported repeatedly. Only a new entry applies the change, otherwise the fighter
    // would get slower each time and the countdown would never end.
    const auto [at, isNew] = victims_.try_emplace(&fighter);
    if (!isNew) return true;
    Victim& victim = at->second;
    // Keeps the fighter alive as long as its raw pointer is a key.
    victim.fighter = &fighter;
    // The shares are added, so slowing needs negative values: -0.3 turns a pace of 100 into 70.
    victim.shift.applyShift(fighter, getEffectValue(SLOWER), getEffectValue(LOWER));
    victim.untilHurt = getEffectValue(INTERVAL);
    switchAnimation(ACTIVE);
    scheduleObjSelector(&QZMapElementSlough::_attack, kMoveInterval);
    return true;
  }

  void hasNotCollidedWith(QZGameObj& fighter) override {
    if (victims_.erase(&fighter) && victims_.empty()) rest();
  }

 private:
  enum { INACTIVE, ACTIVE };                   // keys of the animations
  enum { SLOWER, LOWER, INTERVAL, HP_SHARE };  // indexes of `effect_values`
  struct Victim {
    Ref<QZGameObj> fighter;
    QZGameObjDerailleur shift;
    float untilHurt = 0;
  };

  void rest() {
    switchAnimation(INACTIVE);
    unscheduleObjSelector(&QZMapElementSlough::_attack);
  }

  void _attack(float seconds) {
    // Fighters who can no longer fight get their speeds back here and take no more damage.
    std::erase_if(victims_, [](const auto& one) { return !QZGameObj::isFightable(one.first); });
    if (victims_.empty()) return rest();
    std::vector<Ref<QZGameObj>> hurt;  // a copy: a fighter's death may change `victims_`
    for (auto& [fighter, victim] : victims_) {
      if ((victim.untilHurt -= seconds) > 0) continue;
      // Starts again with the full interval; time beyond zero isn't carried over.
      victim.untilHurt = getEffectValue(INTERVAL);
      hurt.emplace_back(fighter);
    }
    for (const auto& fighter : hurt)
      fighter->takeDamage(QZGameObj::UNREDUCED, fighter->getSumHPBase() * getEffectValue(HP_SHARE), false, true);
  }

  void loadFrameStyleImgResource_impl() override {
    const std::string name = "map_elements_" + sheetId(), path = "levels/map_elements/" + name + "/" + name + ".plist";
    addFrameAnimation(INACTIVE, path, "inactive");
    addFrameAnimation(ACTIVE, path, "active");
  }
  Point getSprOffset_impl() const override { return {0, 12}; }
  int zOrderForMapSpriteAdding() const override { return 601; }

  std::map<QZGameObj*, Victim> victims_;
};

const Creator<QZMapElement> slough(MAP_ELEMENT_SLOUGH, [] { return fresh<QZMapElementSlough>(); });

}  // namespace
