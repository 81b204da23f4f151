/*
 * Carries the fighters who stand on a platform. Contact puts a fighter on the passenger list, the
 * end of contact takes it off, and each change of the platform's position is added to the
 * passengers' positions. The list holds weak references, so entries can become null and are tested
 * before use.
 */
#include "Classes/world/elements/map_element.h"

namespace {

/// A platform that carries the fighters who stand on it.
class QZMapElementPlatform final : public QZMapElement {
 public:
  void cleanup() override {
    const Ref<Object> alive(this);
    QZMapElement::cleanup();
    for (const auto& passenger : std::exchange(passengers_, {}))
      if (passenger && passenger->getIsOnTerra() && passenger->getGravityEffectEnabled())
        passenger->setIsOnTerra(false), passenger->setGravityEffectEnabled(true);  // the passengers fall
  }
  bool hasCollidedWith(QZGameObj& fighter) override {
    constexpr float kRisen = 4;                                        // maximum rise of the platform in a frame
    // With the top at 136, a fighter at 132 is still carried, but one at 131 is not.
    if (fighter.getPosition().y + kRisen < getBoundingBox().maxY()) {  // in front of the platform, not on it
      hasNotCollidedWith(fighter);
      return false;
    }
    if (find(fighter) == passengers_.end()) passengers_.emplace_back(&fighter);
    return true;
  }
  void hasNotCollidedWith(QZGameObj& fighter) override {
    if (const auto at = find(fighter); at != passengers_.end()) passengers_.erase(at);
  }
  void setPosition(Point position) override {
    // The first placement has no earlier position, so it moves nobody.
    const Point way = hasPosition() ? position - getPosition() : Point{};
    QZMapElement::setPosition(position);
    // Loops over a copy, so the list can change while passengers are moved.
    for (const auto& passenger : std::vector(passengers_))
      if (passenger && !passenger->getSleep()) passenger->setPosition(passenger->getPosition() + way);
  }

 private:
  std::vector<Weak<QZGameObj>>::iterator find(const QZGameObj& fighter) {
    return std::find(passengers_.begin(), passengers_.end(), &fighter);
  }
  std::vector<Weak<QZGameObj>> passengers_;
};

const Creator<QZMapElement> platform(MAP_ELEMENT_PLATFORM, [] { return fresh<QZMapElementPlatform>(); });

}  // namespace
