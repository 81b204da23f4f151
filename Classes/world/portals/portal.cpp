/*
 * Portals on a battle map: their record, their contact with the player's hero, and their pictures.
 * `create` builds a record and passes it to `init`, which takes size and position from it.
 * `enterFight` then puts the portal on the map, and `updateContact` keeps track of whether the
 * hero has stepped in. A portal that opens around the hero doesn't count him as inside until he
 * has left it once.
 */
#include "Classes/world/portals/portal.h"

#include "Classes/data/built_in_data.h"
#include "Classes/lib/failure.h"
#include "Classes/pictures/sprite.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/motion/actions.h"
#include "engine/stage/layer.h"

// The record is made in code, not read from a sheet. The portal keeps its own reference to it, so
// it outlives this function.
QZPortal* QZPortal::create(Point place, unsigned nextLevelId, unsigned category, Scheduler* scheduler,
                           ActionManager* actionManager) {
  const Ref<QZPortalData> data(new QZPortalData);
  data->type = PORTAL_DATA;
  data->category = category;
  data->nextLevelID = nextLevelId;
  data->x = place.x, data->y = place.y;
  data->w = 30, data->h = 40;
  return make<QZPortal>(data.get(), scheduler, actionManager);
}

bool QZPortal::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  // The cast also fails for null, so missing data and a record of another type both lead to the
  // default portal.
  if (!dynamic_cast<const QZPortalData*>(data)) {
    reportFailure(AfterFailure::worldMap, "数据已损坏,将返回大地图!(10008)");
    data = getDefaultDataByType(PORTAL_DATA);
  }
  if (!QZMovableObj::init(data, scheduler, actionManager)) return false;
  const QZPortalData& door = portalData();
  // Centres the hitbox on the position: 30 by 40 gives a box that starts at (-15, -20).
  setBodyRect({-door.w / 2, -door.h / 2, door.w, door.h});
  // Must follow the base class's `init`, which resets the position.
  setPosition({door.x, door.y});
  return true;
}

void QZPortal::enterFight() {
  auto* fight = QZGameSceneProtocol::running();
  if (!fight) return;
  fight->placeOnMap(POOL_PORTALS, *this, getPosition());
  const QZGameObj* hero = fight->getCurRole();
  // Tested after the portal is placed, because its box depends on its position on the map.
  openedAroundHero_ = hero && hero->hasPosition() && getAABB().intersects(hero->getAABB());
}

void QZPortal::setSleep(bool sleep) {
  // Contact from before a sleep or a waking doesn't count; `updateContact` has to report it anew.
  heroInside_ = false;
  setVisible(!sleep);
  QZMovableObj::setSleep(sleep);
}

void QZPortal::scheduleNecessaryObjSelectors() {
  scheduleObjSelector(&QZPortal::updateSensorBBSchedule, kMoveInterval);
}

bool QZPortal::updateContact(const QZGameObj& other, bool inside) {
  const auto* fight = QZGameSceneProtocol::running();
  if (!fight || fight->getCurRole() != &other) return false;
  // Stays true only while contact lasts. If the portal opens around the hero, the reports inside,
  // outside, inside make `heroInside_` false, false, true. The returned value is the plain
  // contact, even while it isn't counted.
  openedAroundHero_ &= inside;
  heroInside_ = inside && !openedAroundHero_;
  return inside;
}

// --- Appearance

void QZPortal::loadFrameStyleImgResource_impl() {
  if (is(DOOR | DOOR_WITH_PLAQUE))
    addFrameAnimation(0, "levels/map_objects/map_objects.plist", "portal_door");
  else if (is(SWIRL))
    addFrameAnimation(0, "levels/portal_swirl/portal_swirl.plist");
  else if (is(LIGHT_BEAM))
    addFrameAnimation(0, "levels/map_objects/map_objects.plist", "portal_beam");
}

QZMovableSpr* QZPortal::createSpr_impl() {
  QZMovableSpr* sprite = QZMovableObj::createSpr_impl();
  // Negative, so that these parts lie behind the animation, which is the door with its opening.
  constexpr int kBehind = -10;
  const auto add = [&](const char* frame, Point place) {
    auto* picture = QZSprite::createWithSpriteFrameName(frame);
    picture->setPosition(place);
    sprite->addChild(picture);
    return picture;
  };
  if (is(DOOR | DOOR_WITH_PLAQUE)) {
    auto* depth = ColorLayer::create({77, 0, 100}, {54, 57});
    depth->setPosition(-30, -19);
    // One step further back than the swirl, as the dark ground behind it.
    sprite->addChild(depth, kBehind - 1);
    auto* frame = Node::create();
    // The stretching belongs to the parent and the rotation to the child, so the swirl turns
    // inside an upright oval instead of the oval itself turning.
    frame->setScale(1.8f, 2.4f);
    frame->setPosition(0, 9);
    auto* swirl = QZSprite::createWithSpriteFrameName("map_objects_portal_indoor_swirl_0.png");
    swirl->runAction(act::forever(act::rotateBy(1.2f, 360)));
    frame->addChild(swirl);
    sprite->addChild(frame, kBehind);
  }
  if (is(DOOR_WITH_PLAQUE)) add("map_objects_portal_door_plaque.png", {0, 20});
  // Each sign that applies floats between heights 25 and 18, one second per round.
  for (const auto& [sign, frame] : {std::pair(QUESTION, "icon_question_portal_mark.png"),
                                    std::pair(EXCLAMATION, "icon_exclamation_portal_mark.png")})
    if (is(sign))
      add(frame, {0, 20})
          ->runAction(act::forever(act::sequence({act::moveTo(.5f, {0, 25}), act::moveTo(.5f, {0, 18})})));
  return sprite;
}
