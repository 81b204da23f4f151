/*
 * Creates mechanisms from map records, draws them and connects the hero's touch to the function of
 * their owner. `createMohistOrgan` picks the class by the record's type, and `enterFight` puts the
 * organ on the running fight's map. A scheduled collision check leads to `updateContact`, which
 * passes only the current hero's contacts on to `pressed` or `released`. Subclasses call `trigger`
 * when their condition is met.
 */
#include "Classes/world/mechanisms/mohist_organ.h"

#include "Classes/pictures/sprite.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/draw/sprite_frame.h"
#include "engine/motion/actions.h"

QZMohistOrgan* QZMohistOrgan::createMohistOrgan(const QZObjData* data, Scheduler* scheduler,
                                                ActionManager* actionManager) {
  // `organData()` casts without a check, so a record of another class has to be refused here.
  const auto* record = dynamic_cast<const QZMohistOrganData*>(data);
  QZMohistOrgan* organ = record ? Creator<QZMohistOrgan>::create(record->mohist_organ_type) : nullptr;
  return organ && organ->init(data, scheduler, actionManager) ? organ : nullptr;
}

bool QZMohistOrgan::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZMovableObj::init(data, scheduler, actionManager)) return false;
  setBodyRect(organData().bounding);
  return true;
}

void QZMohistOrgan::setSleep(bool sleep) {
  setVisible(!sleep);
  QZMovableObj::setSleep(sleep);
}

void QZMohistOrgan::scheduleNecessaryObjSelectors() {
  scheduleObjSelector(&QZMohistOrgan::updateSensorBBSchedule, kMoveInterval);
}

void QZMohistOrgan::enterFight(Point place) {
  if (auto* fight = QZGameSceneProtocol::running()) fight->placeOnMap(POOL_ORGANS, *this, place);
}

void QZMohistOrgan::destroy() {
  // Removing the organ from the pool may drop the last reference, so this one keeps it alive until
  // the end.
  const Ref<Object> alive(this);
  cleanup();
  if (auto* fight = QZGameSceneProtocol::running()) fight->removeElementFromPool(POOL_ORGANS, this, true);
}

void QZMohistOrgan::trigger() {
  const Ref<QZMohistOrgan> alive(this);  // the callback may destroy this organ
  // Calls a copy, so the callback can set another trigger while it runs. The state is set
  // afterwards and replaces one that the callback has set.
  if (const Trigger trigger = trigger_) trigger(*this);
  setState(TRIGGERED);
}

bool QZMohistOrgan::updateContact(const QZGameObj& other, bool touches) {
  const auto* fight = QZGameSceneProtocol::running();
  if (!fight || fight->getCurRole() != &other) return false;
  touches ? pressed() : released();
  return touches;
}

// --- Appearance

namespace {
enum Category : unsigned { DOOR_WITH_BACK = 1, FRAMES = 2, DOOR_WITH_FRONT = 3 };
}

std::string QZMohistOrgan::pictureId() const {
  return std::to_string(organData().resource_id ? organData().resource_id : organData().id.raw());
}

void QZMohistOrgan::loadFrameStyleImgResource_impl() {
  if (organData().resource_category == FRAMES)
    addFrameAnimation(0, "levels/mohist_organs/mohist_organs.plist", pictureId());
}

QZMovableSpr* QZMohistOrgan::createSpr_impl() {
  QZMovableSpr* sprite = QZMovableObj::createSpr_impl();
  const unsigned category = organData().resource_category;
  if (category != DOOR_WITH_BACK && category != DOOR_WITH_FRONT) return sprite;
  const bool back = category == DOOR_WITH_BACK;
  const auto add = [&](const char* part, float x = 1, float y = 1) {
    const std::string name = "mohist_organs_" + pictureId() + "_" + part + ".png";
    if (!spriteFrames().find(name)) return;
    // The outer node carries the scale and the inner one the rotation. So the swirl turns within a
    // fixed, squashed outline; on a single node, the squashed shape itself would turn.
    auto *frame = Node::create(), *picture = static_cast<Node*>(QZSprite::createWithSpriteFrameName(name));
    frame->setScale(x, y);
    if (part == std::string_view("indoor_swirl")) picture->runAction(act::forever(act::rotateBy(2.4f, 360)));
    frame->addChild(picture);
    sprite->addChild(frame);
  };
  if (back) add("backdoor");
  back ? add("indoor_swirl") : add("indoor_swirl", .4f, .7f);
  add("door");
  if (!back) add("frontdoor");
  return sprite;
}
