/*
 * Creates map elements from their records, tests points and movements against their solid sides,
 * and moves and removes them. The factory picks the class registered for the record's type, and
 * `init` then derives the solid sides from the record's test flags. An element that wakes up
 * enters the fight's list of map elements, where the battle manager finds it for its terrain
 * tests, and `destroy` takes it out again. Both list changes are deferred, so a running loop over
 * the list can go on.
 */
#include "Classes/world/elements/map_element.h"

#include "Classes/data/data_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/mechanisms/mohist_organ.h"
#include "engine/motion/actions.h"

namespace {
// A wall needs no class of its own, because its solid sides come from the record.
const Creator<QZMapElement> wall(MAP_ELEMENT_WALL, [] { return fresh<QZMapElement>(); });
}

QZMapElement* QZMapElement::createMapElement(const QZObjData* data, Scheduler* scheduler,
                                             ActionManager* actionManager) {
  // The cast gives null for null data and for a record of another kind, so `elementData` can later
  // use a static cast.
  const auto* record = dynamic_cast<const QZMapElementData*>(data);
  QZMapElement* element = record ? Creator<QZMapElement>::create(record->map_element_type) : nullptr;
  return element && element->init(data, scheduler, actionManager) ? element : nullptr;
}

bool QZMapElement::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZMovableObj::init(data, scheduler, actionManager)) return false;
  const QZMapElementData& record = elementData();
  setBodyRect(record.bounding);
  // One bit for each blocked direction: left to right and down give 1 | 4 = 5. With 0, the element
  // stops nothing.
  solid_ = (record.l2r_test ? L2R : 0) | (record.r2l_test ? R2L : 0) | (record.u2d_test ? U2D : 0) |
           (record.d2u_test ? D2U : 0);
  return true;
}

void QZMapElement::setSleep(bool sleep) {
  QZMovableObj::setSleep(sleep);
  auto* fight = QZGameSceneProtocol::running();
  if (fight && !sleep) fight->addElementToPool(POOL_MAP_ELEMENTS, this, true);
}

void QZMapElement::scheduleNecessaryObjSelectors() {
  scheduleObjSelector(&QZMapElement::updateSensorBBSchedule, kMoveInterval);
}

float QZMapElement::getEffectValue(size_t index) const {
  const auto& values = elementData().effect_values;
  return index < values.size() ? values[index].raw() : 0;
}

void QZMapElement::setOrientation(int orientation) {
  // Flips only if the value changes, so setting 1 twice mirrors once. Negating the scale keeps its
  // size.
  if (std::exchange(orientation_, orientation) != orientation) setScaleX(-getScaleX());
}

// --- Collision with solid elements

Rect QZMapElement::getBoundingBox() const {
  constexpr float kSoft = 4;  // not solid at the top and bottom, so that a fighter on top still touches the element
  const Rect& box = getAABB();
  return {box.minX(), box.minY() + kSoft, box.size.width, box.size.height - 2 * kSoft};
}

bool QZMapElement::isSolidAt(Point point) const {
  constexpr float kRounding = .5f;
  // Looks half a point lower, so that feet exactly on the top edge count as inside: with the top
  // at 136, a point at 136 is tested at 135.5.
  return solid_ && getBoundingBox().contains(point - Point{0, kRounding});
}

bool QZMapElement::stops(Point from, Point to, Point& reached) const {
  if (!solid_) return false;
  constexpr float kRounding = .5f, kHair = 1.f / 64;
  constexpr float kRisen = 4;  // a rising platform may have passed the feet of a falling fighter
  const Rect box = getBoundingBox();
  // `side` is 1 for a growing coordinate and -1 for a shrinking one. The start may be up to half a
  // point past the edge, and the end must be at or past it. Falling from 140 to 130 with the top
  // at 136 compares 144 (with `kRisen`) and 130, so the edge is crossed.
  const auto crosses = [](float before, float after, float edge, float side) {
    return (edge - before) * side >= -kRounding && (edge - after) * side <= 0;
  };
  // No movement counts as falling, so a fighter who stands still keeps the ground under the feet.
  const bool falls = to.y < from.y || to == from, rises = to.y > from.y;
  // The upper limit of `beside` is exclusive: a fighter who stands on the top edge can walk on
  // without being stopped by the sides.
  const bool above = to.x >= box.minX() && to.x <= box.maxX(), beside = from.y >= box.minY() && from.y < box.maxY();
  // Landing puts the point exactly on the edge. The other three cases leave it 1/64 outside, so
  // that it stays free.
  if (solid_ & U2D && falls && above && crosses(from.y + kRisen, to.y, box.maxY(), -1))
    reached = {to.x, box.maxY()};
  else if (solid_ & D2U && rises && above && crosses(from.y, to.y, box.minY(), 1))
    reached = {to.x, box.minY() - kHair};
  else if (solid_ & L2R && to.x > from.x && beside && crosses(from.x, to.x, box.minX(), 1))
    reached = {box.minX() - kHair, from.y};
  else if (solid_ & R2L && to.x < from.x && beside && crosses(from.x, to.x, box.maxX(), -1))
    reached = {box.maxX() + kHair, from.y};
  else
    return false;
  return true;
}

// --- Movement and removal

void QZMapElement::doTraversedMovement(Point offset, float speed) {
  if (offset == Point{} || speed <= 0) return;
  // The time for one way: an offset of (30, 40) is 50 points long and takes 2 seconds at speed 25.
  const float seconds = offset.length() / speed;
  runMotion(act::forever(act::sequence({act::moveBy(seconds, offset), act::moveBy(seconds, -offset)})));
  // The motion moves the node. Copying its position through the virtual `setPosition` lets a
  // platform take its passengers along.
  scheduleObjSelector(&QZMapElement::syncMovablePositionWithActionNode, kMoveInterval);
}

void QZMapElement::destroy() {
  // Holds the element until the end, even if `cleanup` drops other references to it.
  const Ref<Object> alive(this);
  cleanup();
  if (auto* fight = QZGameSceneProtocol::running()) fight->removeElementFromPool(POOL_MAP_ELEMENTS, this, true);
}

void QZMapElement::destroyWhenGameObjDead(QZGameObj* fighter) {
  constexpr unsigned kDeathNote = 1010003;
  const auto* record = gameData().getData<QZMohistOrganData>(kDeathNote);
  auto* note = QZMohistOrgan::createMohistOrgan(record, getScheduler(), getActionManager());
  if (!note) return;
  // Weak references, so that the waiting organ keeps neither the element nor the fighter alive.
  const Weak<QZMapElement> element(this);
  const Weak<QZGameObj> life(fighter);
  note->setTrigger([element, life](QZMohistOrgan& organ) {
    // If the element is gone or asleep, the organ has nothing left to wait for and removes only
    // itself.
    const bool over = !element || element->getSleep();
    if (!over && organ.getLastDeadGameObj() != life) return;
    organ.destroy();
    if (!over) element->destroy();
  });
  note->enterFight({});
}

// --- Appearance

std::string QZMapElement::sheetId() const {
  return std::to_string(elementData().resource_id ? elementData().resource_id : elementData().id.raw());
}

void QZMapElement::loadFrameStyleImgResource_impl() {
  constexpr unsigned kFrames = 1;
  if (elementData().resource_category == kFrames)
    addFrameAnimation(0, "levels/map_elements/map_elements.plist", sheetId());
}

std::string QZMapElement::getSkeletonDataFileRelativePath() const { return "skeleton/" + sheetId() + ".json"; }
