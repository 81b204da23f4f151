/*
 * Identifies corpses by the enemy attached to the node, and moves them to a place with staggered
 * flights.
 */
#include "Classes/enemies/corpses.h"

#include "Classes/enemies/enemy_obj.h"
#include "engine/motion/actions.h"

// Returns 0 if the node carries no enemy.
unsigned kindOfCorpse(const Node& corpse) {
  const auto* enemy = dynamic_cast<const QZEnemyObj*>(corpse.getUserObject());
  return enemy ? enemy->getResourceNumber() : 0;
}

void gatherCorpses(const std::vector<Ref<Node>>& corpses, Point place, float within, const Callback<>& arrived) {
  constexpr float kPace = 80, kShortest = .2f, kLongest = 1;  // distant ones fly faster
  const float longest = std::min(kLongest, within), step = within / static_cast<float>(corpses.size());
  float begin = 0;
  for (const auto& corpse : corpses) {
    const float distance = corpse->getPosition().distance(place);
    // At a distance of 100, the flight takes 80 / 100 = 0.8 seconds. The lower bound is capped
    // too, because clamp needs it not to exceed the upper one.
    const float flight = std::clamp(kPace / std::max(distance, 1.f), std::min(kShortest, longest), longest);
    corpse->stopAllActions();
    // The wait is cut so that late starters still arrive within the time.
    corpse->runAction(
        act::sequence({act::wait(std::min(begin, within - flight)),
                       act::together({act::moveTo(flight, place)->ease(ease::out(2)), act::fadeOut(flight)}),
                       act::call(arrived), act::removeSelf()}));
    begin += step;
  }
}
