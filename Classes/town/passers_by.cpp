/*
 * Keeps a limited crowd of heroes walking in a town by moving them between a queue of waiting
 * heroes and a list of present ones. `invite` fills the queue and starts two timers: one brings in
 * the front hero with destinations and a new mind, the other hides names that overlap. A hero that
 * leaves goes to the back of the queue, so the first timer can bring it in again. `sendAway` stops
 * both timers before it empties the lists.
 */
#include "Classes/town/passers_by.h"

#include "Classes/heroes/body/role_spr.h"
#include "Classes/lib/random.h"
#include "Classes/town/town_layer.h"
#include "Classes/town/walker.h"
#include "engine/core/lists.h"
#include "engine/time/scheduler.h"

namespace {

/// Sets a hero's destinations: mostly random places in the street, sometimes a gate. The time at each place varies.
void giveHabits(QZRoleInfoDesc& desc, const PassersBy::Places& places) {
  constexpr int kGate = 1, kAnywhere = 0x8000;
  constexpr float kSlow = .1f;
  int flags = kGate | kAnywhere;
  for (const auto& [place, weight] : places) {
    flags |= place;
    desc.setWeightForRandomDestination(place, weight);
  }
  desc.setFlagForRandomDestination(flags);
  desc.setWeightForRandomDestination(kGate, 4);
  // Drawn anew at each entry, so the gate's fixed weight of 4 counts for more with some heroes
  // than with others.
  desc.setWeightForRandomDestination(kAnywhere, static_cast<int>(qzBetween(5, 25)));
  if (qzChance() < kSlow) desc.setStandTimeMin(20), desc.setStandTimeMax(40);
}

}  // namespace

PassersBy::PassersBy(QZTownLayer& town, Scheduler* scheduler, ActionManager* actionManager, Places places)
    : town_(&town), scheduler_(scheduler), actionManager_(actionManager), places_(std::move(places)) {}
PassersBy::~PassersBy() = default;

void PassersBy::invite(const std::vector<Ref<QZRoleObj>>& people) {
  constexpr float kApart = .5f, kGlance = .2f;
  waiting_.assign(people.begin(), people.end());
  scheduler_->schedule(this, &PassersBy::bringNext, {.interval = kApart});
  scheduler_->schedule(this, &PassersBy::partNames, {.interval = kGlance});
}

// Brings in one hero per call at most. The timer keeps running when the queue is empty or the town
// is full, which is how a free place is filled later.
void PassersBy::bringNext(float) {
  constexpr size_t kCrowd = 12;
  constexpr float kMargin = 80, kLowest = 21, kHighest = 69;
  if (!town_ || waiting_.empty() || present_.size() >= kCrowd) return;
  // This reference keeps the hero alive between leaving the queue and joining `present_`.
  const Ref<QZRoleObj> one = waiting_.front();
  waiting_.pop_front();
  present_.push_back(one);
  giveHabits(*one->getRoleInfoDesc(), places_);
  Walker* mind = fresh<Walker>();
  mind->setDummyRoleObjDelegate(this);
  // The pet must be taken over before `setMind` replaces the old mind.
  if (const auto* before = one->getMind()) mind->setPet(before->getPet());
  one->setMind(mind);
  one->setScheduler(scheduler_);
  one->setActionManager(actionManager_);
  const Rect ground = town_->getLevelTotalRegion();
  one->addSpriteToTown(town_,
                       {qzBetween(ground.minX() + kMargin, ground.maxX() - kMargin), qzBetween(kLowest, kHighest)});
  one->getRoleSprite()->setRoleNameColor({255, 255, 255});
  one->getRoleSprite()->setRoleNameVisible(true);
  one->awake();
  one->setOrientation(1);
  one->setStateInTown(QZRoleObj::IDLE);
}

/// Hides names that overlap. Those in front stay visible, above all that of the player's hero.
void PassersBy::partNames(float) {
  constexpr Size kName{44, 16};
  std::vector<Point> read;
  if (const QZRoleObj* player = town_ ? town_->getRoleInTown() : nullptr) read.push_back(player->getPosition());
  std::vector<QZRoleObj*> people(present_.begin(), present_.end());
  // Sorted by rising y, so those in front claim their space first.
  std::ranges::stable_sort(people, {}, [](const QZRoleObj* one) { return one->getPosition().y; });
  for (QZRoleObj* one : people) {
    const Point place = one->getPosition();
    const bool hidden = std::ranges::any_of(read, [&](Point other) {
      // Both distances must be too small: heroes 30 apart in x and 10 in y overlap, but at 50 in x
      // both names stay.
      return std::abs(other.x - place.x) < kName.width && std::abs(other.y - place.y) < kName.height;
    });
    one->getRoleSprite()->setRoleNameVisible(!hidden);
    // Only names that are shown take up space; a hidden one can't hide another.
    if (!hidden) read.push_back(place);
  }
}

void PassersBy::objWillLeaveTown(QZGameObj* one) {
  // Queued before it is removed from `present_`, so that a reference to the hero remains
  // throughout.
  waiting_.emplace_back(static_cast<QZRoleObj*>(one));
  removeFrom(present_, one);
}

void PassersBy::objDidLeaveTown(QZGameObj* one) { one->cleanup(); }

void PassersBy::sendAway() {
  scheduler_->cancelAll(this);
  waiting_.clear();
  // `present_` is already empty when the loop starts, so a change to it during a cleanup can't
  // disturb the iteration.
  for (const auto& one : std::exchange(present_, {})) one->cleanup();
}
