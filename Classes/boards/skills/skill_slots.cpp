/*
 * Shows the learned active skills as icons in five slots and lets the player drag them about. The
 * manager owns the assignment of skills to slots; the icons are kept by skill id and merely follow
 * it whenever show() runs. A drag goes from partUnder() through dragged() to released(), which
 * swaps the slots in the manager and calls show() again. show() must have been called before a
 * drag can find an icon.
 */
#include "Classes/boards/skills/skill_slots.h"

#include <algorithm>

#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

// Centres of slots 1 to 5, the reserve being the last. Slots count from 1, so slot 1 is at index
// 0, and placeOf() must not be given 0.
constexpr Point kPlaces[] = {{42, 201}, {94, 201}, {42, 156}, {94, 156}, {97, 87}};
static_assert(std::size(kPlaces) == QZSkillManager::kSlots);
Point placeOf(int slot) { return kPlaces[slot - 1]; }

constexpr int kLying = 2, kHeld = 3;  // z-order

}  // namespace

bool SkillSlots::init(Callback<int> moved) {
  moved_ = std::move(moved);
  for (const Point place : kPlaces) lay(*this, {{picture("item_skill_bg.png"), at(place.x, place.y)}});
  return true;
}

void SkillSlots::show(QZSkillManager& skills) {
  constexpr float kGlide = .1f;
  skills_ = &skills;
  // Empties the map before the loop, so that the icons of skills still learned can be put back
  // while the old entries are walked through.
  for (auto& [id, icon] : std::exchange(icons_, {}))
    if (skills.getLearnedSkillObjByID(id))
      icons_[id] = icon;
    else
      icon->removeFromParent();
  for (const auto& skill : skills.getCurInitiativesSkill()) {
    // Creates an empty entry for a new skill. An icon that is already there glides to its slot,
    // and a missing one is made below.
    Ref<Node>& icon = icons_[skill->getSkillID()];
    const Point place = placeOf(skill->getIndex());
    if (icon) {
      icon->runAction(act::moveTo(kGlide, place));
      continue;
    }
    icon = QZSprite::create("interface/skills/role_" + std::to_string(skill->getSkillID()) + ".png");
    lay(*this, {{icon, at(place.x, place.y), skill->getSkillID(), kLying}});
  }
}

Node* SkillSlots::iconIn(int slot) const {
  const QZSkillObj* skill = skills_ ? skills_->getInitiativeSkillObjByIndex(slot) : nullptr;
  const auto icon = skill ? icons_.find(skill->getSkillID()) : icons_.end();
  return icon == icons_.end() ? nullptr : icon->second.get();
}

// Returns a slot from 1 to 5 however far away the point is, so callers judge the distance
// themselves. Of two equally near slots, the lower number wins.
int SkillSlots::nearestSlot(Point place) const {
  const auto nearer = [&](Point a, Point b) { return a.distance(place) < b.distance(place); };
  return 1 + static_cast<int>(std::min_element(std::begin(kPlaces), std::end(kPlaces), nearer) - std::begin(kPlaces));
}

// --- Dragging

Node* SkillSlots::partUnder(const Touch& touch) {
  Node* icon = iconIn(nearestSlot(touch.getLocationIn(*this)));
  return icon && touch.isOn(*icon) ? icon : nullptr;
}

void SkillSlots::dragged(const Touch& touch) {
  const Point start = toLocal(touch.getStartLocation());
  held_ = nearestSlot(start);
  Node* icon = iconIn(held_);
  if (!icon) return;
  // A glide that is still running would pull the icon away from the finger.
  icon->stopAllActions();
  icon->setZOrder(kHeld);
  // Adds the finger's movement to the slot's centre, so the icon doesn't jump at the start. From
  // slot 1 at (42, 201), a drag from (50, 195) to (60, 190) puts it at (52, 196).
  icon->setPosition(placeOf(held_) + touch.getLocationIn(*this) - start);
}

/// Moves the dropped skill to the nearest slot. A full slot swaps skills, but only if the drop was close to it.
void SkillSlots::released() {
  // Also ends the drag; without one held_ is 0 and nothing happens.
  const int from = std::exchange(held_, 0);
  Node* icon = from ? iconIn(from) : nullptr;
  if (!icon) return;
  icon->setZOrder(kLying);
  const int to = nearestSlot(icon->getPosition());
  const Node* other = iconIn(to);
  // An empty slot has no `other`, so it takes the skill from any distance.
  const bool stays = other && icon->getPosition().distance(placeOf(to)) > other->getContentSize().width;
  if (stays || to == from) return show(*skills_);
  // Already in place, this icon has no way left to glide in show(); just the swapped one is seen
  // moving.
  icon->setPosition(placeOf(to));
  skills_->swapCurSkill(from, to);
  show(*skills_);
  moved_(to);
}
