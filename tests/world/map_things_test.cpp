// Objects on a map that aren't fighters.
#include "Classes/levels/map_element_template.h"
#include "Classes/lib/server_time.h"
#include "Classes/world/elements/map_element.h"
#include "Classes/world/field/killings_info.h"
#include "Classes/world/mechanisms/mohist_organ.h"
#include "Classes/world/objects/game_obj_events.h"
#include "Classes/world/portals/portal.h"
#include "engine/time/clock.h"
#include "tests/world/heroic_fight.h"

namespace {

struct MapThingsTest : HeroicFight {
  void stand(Point place) { static_cast<QZMovableObj&>(*hero).setPosition(place); }
  // Puts an element on the map and lets the fight run for 0.1 seconds, so that it takes part when
  // the caller gets it. Effects that depend on time have therefore already begun. Callers keep a
  // reference, as several of them destroy the element later.
  QZMapElement* element(const char* row, Point place) {
    auto* one = QZMapElement::createMapElement(record<QZMapElementData>(row, 4000001), field.getFightScheduler(),
                                               field.getFightActionManager());
    one->setCollisionDelegate(&field);
    one->addSpriteToMap(field.getCurGameLayer(), place);
    one->awake();
    run(.1f);
    return one;
  }
};

TEST_F(MapThingsTest, PlatformCarriesTheHeroOnIt) {
  const Ref<QZMapElement> platform(
      element(R"({"map_element_type": 1, "u2d_test": 1, "bounding": [-40, -10, 80, 20]})", {300, 60}));
  // The hero is above the platform, which covers x from 260 to 340 and y from 50 to 70, and 10
  // points right of its middle. It comes to rest at 66, which is 4 points inside the upper edge.
  stand({310, 100});
  hero->jump(QZRoleObj::JUMP_UP);
  run(2);
  EXPECT_NEAR(hero->getPosition().y, 66, .1f);
  EXPECT_TRUE(hero->getIsOnTerra());
  platform->doTraversedMovement({60, 40}, 72.11f);  // takes one second
  // Measured while the platform still moves: it has risen by 36 to 96, so the hero should be at
  // about 102 and still 10 points right of the middle.
  run(.9f);
  EXPECT_NEAR(hero->getPosition().y - platform->getPosition().y, 6, .1f);
  EXPECT_NEAR(hero->getPosition().x - platform->getPosition().x, 10, .1f);
  EXPECT_GT(hero->getPosition().y, 95);
  // Without the platform, the hero has to fall back to the ground line at 8.
  platform->destroy();
  run(1.5f);
  EXPECT_EQ(hero->getPosition().y, 8);
}

TEST_F(MapThingsTest, PlatformDoesNotMoveAHeroInFrontOfIt) {
  const Ref<QZMapElement> platform(
      element(R"({"map_element_type": 1, "u2d_test": 1, "bounding": [-40, -10, 80, 20]})", {300, 30}));
  stand({300, 8});
  // The platform lies across the hero's body, but its surface is above the hero's feet. It slides
  // 30 points in the half second and must not take the hero along.
  platform->doTraversedMovement({60, 0}, 60);
  run(.5f);
  EXPECT_EQ(hero->getPosition(), (Point{300, 8}));
}

TEST_F(MapThingsTest, ElementsOnlyStopTheDirectionsInTheirRecord) {
  // The wall covers x from 100 to 120 and y from 0 to 48. Its record only stops movement to the
  // right and upwards.
  const Ref<QZMapElement> wall(
      element(R"({"map_element_type": 4, "l2r_test": 1, "d2u_test": 1, "bounding": [0, 0, 20, 48]})", {100, 0}));
  // From the left, the hero stops at the edge, and from below 4 points inside it. The last two
  // rows pass above the wall and end one point before it. Where nothing stops, the point has to
  // keep its initial value.
  const struct {
    Point from, to;
    bool stops;
    Point reached;
  } rows[] = {{{90, 20}, {110, 20}, true, {100, 20}}, {{130, 20}, {110, 20}, false, {}},
              {{110, 60}, {110, 30}, false, {}},      {{110, 0}, {110, 30}, true, {110, 4}},
              {{90, 60}, {110, 60}, false, {}},       {{90, 20}, {99, 20}, false, {}}};
  for (const auto& [from, to, stops, place] : rows) {
    Point reached;
    EXPECT_EQ(wall->stops(from, to, reached), stops) << from.x << " " << from.y;
    EXPECT_LT(reached.distance(place), .1f) << from.x << " " << from.y;
  }
}

TEST_F(MapThingsTest, SwampSlowsAndHurtsUntilTheHeroLeaves) {
  const Ref<QZMapElement> slough(element(
      R"({"map_element_type": 2, "bounding": [-50, -10, 100, 30], "effect_values": [-0.5, -0.3, 1, 0.05]})", {700, 8}));
  friendAt({900, 8});  // a fighter beside the swamp changes nothing
  // Read before the hero enters, because the swamp changes the first two.
  const float pace = hero->getPaceLength(), jump = hero->getJumpSpeed(), full = hero->getSumHPBase();
  stand({700, 8});
  // Slowing works at once: the values -0.5 and -0.3 leave half of the pace and 0.7 of the jump
  // speed. The first damage comes only after a full second.
  run(.5f);
  EXPECT_FLOAT_EQ(hero->getPaceLength(), pace / 2);
  EXPECT_FLOAT_EQ(hero->getJumpSpeed(), jump * .7f);
  EXPECT_EQ(hero->getHP(), full);
  // After 2.4 seconds there were two hits of 5 % each, so 90 % of the HP are left.
  run(1.9f);
  EXPECT_NEAR(hero->getHP(), full * .9f, full * .02f);
  stand({300, 8});
  run(.1f);
  EXPECT_FLOAT_EQ(hero->getPaceLength(), pace);
  EXPECT_FLOAT_EQ(hero->getJumpSpeed(), jump);
}

TEST_F(MapThingsTest, WindChangesSpeedByDirection) {
  const Ref<QZMapElement> wind(element(
      R"({"map_element_type": 3, "direction": 1, "bounding": [-50, -10, 100, 60], "effect_values": [0.5, -0.5],
          "resource_id": 6100003})",
      {300, 8}));
  EXPECT_EQ(wind->getSkeletonAnimation()->getAniKey(), 65538) << "it blows sideways";
  // The test doesn't move the hero, who stands in the wind from the beginning. The plain pace is
  // therefore given here and not read from the hero.
  const float pace = 2;
  // Facing with the wind adds half of the pace, and facing against it takes half away: 3, then 1,
  // then 3 again. The return to the first direction shows that the changes don't add up.
  for (const auto& [orientation, factor] : {std::pair(1, 1.5f), std::pair(0, .5f), std::pair(1, 1.5f)}) {
    hero->setOrientation(orientation);
    run(.1f);
    EXPECT_FLOAT_EQ(hero->getPaceLength(), pace * factor);
  }
  // The effect has to end with the wind itself, without waiting for the next step of the fight.
  wind->destroy();
  EXPECT_FLOAT_EQ(hero->getPaceLength(), pace);
}

TEST_F(MapThingsTest, MapElementsOnlyExistNearTheCamera) {
  enter<QZMapElementData>(4000002, R"({"map_element_type": 4})");
  // Positions are relative to the template, so the first element belongs at 1300 + 10 and 20 + 5.
  // The test enters no row for the second one, and just one element is expected.
  const auto conf = record<QZMapElementConfData>(
      R"({"width": 100, "elements": [{"element_id": 4000002, "pos": [10, 5]}, {"element_id": 2, "pos": [0, 0]}]})");
  const Ref<QZMapElementTemplate> piece(QZMapElementTemplate::create(conf, {1300, 20}));
  QZGameLayer* map = field.getCurGameLayer();
  map->setCameraPosition({0, 0}, 0);
  // The result tells whether something changed: true when the elements are created or removed,
  // false while the camera is far away or when they already exist.
  EXPECT_FALSE(piece->updateTemplate(map, &field));
  map->setCameraPosition({1000, 0}, 0);
  EXPECT_TRUE(piece->updateTemplate(map, &field));
  EXPECT_FALSE(piece->updateTemplate(map, &field));
  ASSERT_EQ(piece->getElements().size(), 1u);
  EXPECT_EQ(piece->getElements()[0]->getPosition(), (Point{1310, 25}));
  run(.1f);
  EXPECT_EQ(count(POOL_MAP_ELEMENTS), 1u);
  map->setCameraPosition({0, 0}, 0);
  EXPECT_TRUE(piece->updateTemplate(map, &field));
  run(.1f);
  EXPECT_EQ(count(POOL_MAP_ELEMENTS), 0u);
}

TEST_F(MapThingsTest, PlatesFireOncePerPress) {
  double time = 1000;  // one of the plates uses real time
  // The clock refers to a local variable, so it has to be reset before the test ends.
  engine::setWallClock([&] { return time; });
  qzUpdateServerTimeStamp(2000);
  // Moves the real time and the fight forward together in steps of 1/30 second, so both kinds of
  // plates see the same time pass.
  const auto pass = [&](float seconds) {
    for (int i = 0; i < static_cast<int>(seconds * 30); ++i) time += 1. / 30, run(1.f / 30);
  };
  for (const char* row : {R"({"mohist_organ_type": 1, "trigger_duration": 1, "bounding": [-20, -10, 40, 30]})",
                          R"({"mohist_organ_type": 2, "trigger_duration": 1, "bounding": [-20, -10, 40, 30]})"}) {
    int fired = 0;
    const Ref<QZMohistOrgan> plate(QZMohistOrgan::createMohistOrgan(
        record<QZMohistOrganData>(row), field.getFightScheduler(), field.getFightActionManager()));
    plate->setTrigger([&](QZMohistOrgan&) { ++fired; });
    plate->enterFight({300, 8});
    const auto press = [&](float seconds) {
      stand({300, 8});
      pass(seconds);
    };
    // A plate needs one second of pressing. The presses of 0.8 and 0.4 seconds would be enough
    // together, but the hero leaves in between and the time starts again.
    press(.8f);
    stand({500, 8});
    pass(.5f);
    EXPECT_EQ(plate->getState(), QZMohistOrgan::IDLE);
    press(.4f);
    EXPECT_EQ(fired, 0) << "the time starts again with each press";
    // Three times the needed duration, and still just one shot, because the hero never steps off.
    press(3);
    EXPECT_EQ(fired, 1) << row;
    // Both plates lie in the same place, so the first has to go before the second is tested.
    plate->destroy();
  }
  engine::setWallClock(nullptr);
  qzInitServerTimeStamp();
}

TEST_F(MapThingsTest, ElementIsRemovedWithItsFighter) {
  enter<QZMohistOrganData>(1010003, R"({"mohist_organ_type": 3})");
  const Ref<QZMapElement> wall(element(R"({"map_element_type": 4})", {500, 8}));
  const Ref<QZGameObj> other(foe({700, 8})), one(foe({800, 8}));
  wall->destroyWhenGameObjDead(one);
  run(.1f);
  // Posts the event of a kill without a killer. The foes themselves stay alive, so only the
  // message can remove the wall.
  const auto tell = [](QZGameObj* dead) { post(QZ_EVENT_GAME_OBJ_KILLED, fresh<QZKillingsInfo>(nullptr, dead)); };
  // The death of another fighter must not remove the wall.
  tell(other);
  EXPECT_FALSE(wall->getSleep());
  tell(one);
  EXPECT_TRUE(wall->getSleep());
  run(.1f);
  EXPECT_EQ(count(POOL_ORGANS) + count(POOL_MAP_ELEMENTS), 0u);
}

TEST_F(MapThingsTest, PortalDetectsTheHero) {
  const Ref<QZPortal> portal(
      QZPortal::create({500, 30}, 700002, QZPortal::kUsual, field.getFightScheduler(), field.getFightActionManager()));
  portal->setCollisionDelegate(&field);
  portal->addSpriteToMap(field.getCurGameLayer(), {500, 30});
  portal->awake();
  EXPECT_TRUE(portal->is(QZPortal::TO_COMMON_LEVEL));
  EXPECT_FALSE(portal->is(QZPortal::QUESTION));
  // A friend in the portal doesn't count, only the hero does.
  friendAt({500, 8});
  run(.1f);
  EXPECT_FALSE(portal->isHeroInside());
  stand({500, 8});
  run(.1f);
  EXPECT_TRUE(portal->isHeroInside());
  // Sleeping has to clear the detection although the hero hasn't moved away.
  portal->sleep();
  EXPECT_FALSE(portal->isHeroInside());
  EXPECT_FALSE(portal->getVisible());
}

struct Listener : QZGameObjEventReceiver {
  // Adds up the counts it is given and, if asked to, unregisters while the event is being sent.
  // The dispatcher has to cope with its list changing at that moment.
  void handleGameObjEvent(QZGameObjEventDispatcher* from, int event, int count) override {
    heard += count;
    if (leaves) from->unregisterEvent(event, this);
  }
  int heard = 0;
  bool leaves = false;
};

TEST(GameObjEventsTest, EventsReachRegisteredListeners) {
  QZGameObjEventDispatcher source;
  Listener twice, leaving;
  leaving.leaves = true;
  source.registerEvent(1, &leaving);
  source.registerEvent(1, &twice);
  source.registerEvent(1, &twice);
  {
    // Destroyed before any event is raised. Its registration has to end with it, or the dispatcher
    // would call an object that no longer exists.
    Listener gone;
    source.registerEvent(1, &gone);
  }
  source.raiseEvent(2);
  EXPECT_EQ(twice.heard, 0);
  source.raiseEvent(1);
  source.raiseEvent(1);
  // The count tells how often the event was raised so far: 1 the first time and 2 the second. This
  // listener is registered twice and hears each of them twice, which makes 6.
  EXPECT_EQ(twice.heard, 1 + 1 + 2 + 2);
  // It left during the first event and so missed the second.
  EXPECT_EQ(leaving.heard, 1);
}

}  // namespace
