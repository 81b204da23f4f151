/*
 * Changes the pace of fighters in the wind by one of two shares from the record, depending on
 * whether they face the way it blows. An entry for each fighter remembers the choice, and erasing
 * it restores the pace.
 */
#include "Classes/world/elements/derailleur.h"
#include "Classes/world/elements/map_element.h"

namespace {

/// Wind that makes fighters faster in its direction and slower against it.
class QZMapElementWind final : public QZMapElement {
 public:
  void cleanup() override {
    blown_.clear();
    QZMapElement::cleanup();
  }
  bool hasCollidedWith(QZGameObj& fighter) override {
    // Nobody can face upward, so such a wind uses the second share for everyone.
    const bool forward = getWindDirection() != UPWARD && getWindDirection() == fighter.getOrientation();
    const auto [at, isNew] = blown_.try_emplace(&fighter);
    Wind& wind = at->second;
    // A new entry must go on even if `forward` is false, because that is also its initial value.
    if (!isNew && wind.forward == forward) return true;
    wind.forward = forward;
    // The old change is taken back first. With shares 0.2 and -0.3, a pace of 100 becomes 120 and,
    // after a turn, 70 instead of 84.
    wind.shift.applyShift(fighter, getEffectValue(forward ? 0 : 1), 0);
    return true;
  }
  void hasNotCollidedWith(QZGameObj& fighter) override { blown_.erase(&fighter); }

 private:
  enum DIRECTION { LEFT = 0, RIGHT = 1, UPWARD = 2 };
  static constexpr int kFirst = 0, kUpward = 65537, kSideways = 65538;  // animations
  struct Wind {
    QZGameObjDerailleur shift;
    bool forward = false;
  };

  int getWindDirection() const {
    const int direction = elementData().direction;
    return direction == RIGHT || direction == UPWARD ? direction : LEFT;
  }
  void objectDidEnterMap() override {
    switchAnimation(getWindDirection() == UPWARD ? kUpward : kSideways);
    if (getWindDirection() != UPWARD) setOrientation(getWindDirection());
  }
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override {
    return {{kFirst, {"6100003_2", true}}, {kUpward, {"6100003_0", true}}, {kSideways, {"6100003_2", true}}};
  }
  Point getSprOffset_impl() const override { return {0, 30}; }

  std::map<QZGameObj*, Wind> blown_;
};

const Creator<QZMapElement> wind(MAP_ELEMENT_WIND, [] { return fresh<QZMapElementWind>(); });

}  // namespace
