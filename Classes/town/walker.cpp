/*
 * Decides what a hero does in a town. On entering, the places allowed by its description become a
 * weighted list of aims. Each call of decide then lets it wait, run to a random aim, or leave if
 * it has arrived at a gate. Standing time counts down only while the hero has no velocity, and a
 * player's hero standing close by cuts it short.
 */
#include "Classes/town/walker.h"

#include "Classes/ai_heroes/copies.h"
#include "Classes/lib/random.h"
#include "Classes/town/town_layer.h"

namespace {

/// Flags in a hero's description; those in between are the town's characters or buildings.
constexpr int kGate = 1, kFirstPlace = 2, kLastPlace = 4096, kAnywhere = 0x8000;

}  // namespace

void Walker::entered(QZRoleObj& hero) {
  const QZRoleInfoDesc& desc = *hero.getRoleInfoDesc();
  isLeaving_ = false;
  // The first wait starts from zero, so that heroes don't all stand still at first. With times
  // from 5 to 20 it lasts 0 to 15 seconds, and later waits 5 to 20.
  stands_ = qzBetween(0, desc.getStandTimeMax() - desc.getStandTimeMin());
  aims_.clear();
  hero.setGravityEffectEnabled(false);
  hero.setIsOnTerra(true);
  addAims(hero, kGate);
  // Each flag is one bit, so doubling visits 2, 4, 8 and so on up to 4096: twelve places.
  for (int place = kFirstPlace; place <= kLastPlace; place *= 2) addAims(hero, place);
  addAims(hero, kAnywhere);
  bringPet(hero);
}

/// Adds the hero's pet, which follows the hero and leaves with it.
void Walker::bringPet(QZRoleObj& hero) {
  constexpr Point kBehind{-30, 3};
  QZGameObj* pet = getPet();
  if (!pet || !hero.getTownLayer()) return;
  // The pet runs on its hero's scheduler and actions, so both move in the same time. They are set
  // before it enters the town and wakes.
  pet->setScheduler(hero.getScheduler());
  pet->setActionManager(hero.getActionManager());
  pet->addSpriteToTown(hero.getTownLayer(), hero.getPosition() + Point{hero.forward(kBehind.x), kBehind.y});
  pet->awake();
  pet->setMaster(&hero);
}

void Walker::left(QZRoleObj&) {
  if (QZGameObj* pet = getPet()) pet->cleanup();
}

// Adds one aim for each unit of the flag's weight. With weight 3 for one place and 1 for another,
// the first is drawn three times out of four.
void Walker::addAims(QZRoleObj& hero, int flag) {
  constexpr float kMargin = 80, kLowest = 6, kHighest = 54, kBelowGate = 29;
  const auto* town = dynamic_cast<const QZTownLayer*>(hero.getTownLayer());
  const QZRoleInfoDesc& desc = *hero.getRoleInfoDesc();
  if (!town || !(desc.getFlagForRandomDestination() & flag)) return;
  const int times = desc.getWeightForRandomDestination(flag);
  const Rect ground = town->getLevelTotalRegion();
  // The gate is drawn once per call, so all gate aims of this hero lead to the same one.
  Point place = flag == kGate ? town->getPortalPosByIndex(qzChance() < .5f ? 0 : 1) : town->getPosByPosFlag(flag);
  if (flag != kAnywhere && place == Point{}) return;  // there is no such place in this town
  // Lowered only after the check above, which recognises a missing place by its zero position.
  if (flag == kGate) place.y -= kBelowGate;
  for (int i = 0; i < times; ++i) {
    // Each of these aims gets its own point. On ground from 0 to 1000, x lies between 80 and 920.
    if (flag == kAnywhere)
      place = {qzBetween(ground.minX() + kMargin, ground.maxX() - kMargin), qzBetween(kLowest, kHighest)};
    aims_.push_back({place, flag == kGate});
  }
}

/// Returns whether the player's hero stands near this place. Other heroes don't stop there, so that they don't cover
/// it.
bool Walker::isWherePlayerStands(const QZRoleObj& hero, Point place) {
  constexpr float kRoom = 80;
  const auto* town = dynamic_cast<const QZTownLayer*>(hero.getTownLayer());
  const QZRoleObj* player = town ? town->getRoleInTown() : nullptr;
  // Only the horizontal distance counts, and only while the player stands: 79 is near, 80 isn't. A
  // player running past disturbs nobody.
  return player && player->getVelocity() == Point{} && std::abs(player->getPosition().x - place.x) < kRoom;
}

void Walker::decide(QZRoleObj& hero, float seconds) {
  if (!hero.getTownLayer() || hero.getVelocity() != Point{}) return;
  // The hero has stopped after setting out for a gate, so it has arrived there.
  if (isLeaving_) return leaveTown(hero);
  hero.setStateInTown(QZRoleObj::IDLE);
  if ((stands_ -= seconds) <= 0 || isWherePlayerStands(hero, hero.getPosition())) setOut(hero);
}

void Walker::setOut(QZRoleObj& hero) {
  constexpr float kRunning = 2.4f;
  const QZRoleInfoDesc& desc = *hero.getRoleInfoDesc();
  std::vector<Aim> free;
  // Gates stay in the choice even if the player stands at one, since heroes vanish there and don't
  // cover anything for long.
  std::ranges::copy_if(aims_, std::back_inserter(free),
                       [&](const Aim& aim) { return aim.isGate || !isWherePlayerStands(hero, aim.place); });
  // With nowhere to go the hero stays. stands_ isn't renewed, so if the time is up, the next call
  // tries again.
  if (free.empty()) return;
  // The remainder keeps the index valid if the random number reaches its upper end: with four
  // aims, 4 becomes 0.
  const Aim& aim = free[static_cast<size_t>(qzBetween(0, static_cast<float>(free.size()))) % free.size()];
  isLeaving_ = aim.isGate;
  // Chosen now, but counted down only after the arrival, because decide returns early while the
  // hero moves.
  stands_ = qzBetween(desc.getStandTimeMin(), desc.getStandTimeMax());
  hero.movingWithDestination(aim.place, hero.getPaceLength() * kRunning);
  hero.setStateInTown(QZRoleObj::RUNNING);
}

void Walker::leaveTown(QZRoleObj& hero) {
  // Leaving may drop the last other reference to the hero, which is still needed for the final
  // call.
  const Ref<QZRoleObj> alive(&hero);
  // Held weakly and checked twice, since the delegate may be gone after the first call.
  const Weak<QZDummyRoleObjDelegate> delegate = getDummyRoleObjDelegate();
  if (delegate) delegate->objWillLeaveTown(&hero);
  hero.removeSpriteFromTown(false);
  if (delegate) delegate->objDidLeaveTown(&hero);
}
