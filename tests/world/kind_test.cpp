// Settings of a kind, and the hooks and helpers for kinds with a class of their own.
#include "Classes/enemies/corpses.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/fighters/captive.h"
#include "Classes/world/fighters/drain_line.h"
#include "tests/world/step_fight.h"

namespace {

// Steps and follow-ups name bullets by their distance from kSkill: `.bullet = 3` fires kAround and
// `.bullet = 4` fires kStone.
constexpr unsigned kBlowNumber = kSkill + 1, kAround = kSkill + 3, kStone = kSkill + 4, kArmourBuff = 200007;

// Adds the record of one bullet to the tables. The tests use it as a companion and as a follow-up,
// so counting it with flying() shows whether either of them exists.
struct KindTest : StepFight {
  KindTest() {
    enter<QZBulletData>(kAround, R"({"bulletType": [5, 8, 11], "aniRepeatTimes": -1, "scale_x": 1, "scale_y": 1})");
  }
  size_t flying(unsigned number) {
    // The result is kept in a variable because both iterators must come from the same container.
    const auto all = bullets();
    return static_cast<size_t>(
        std::count_if(all.begin(), all.end(), [&](const auto& one) { return one->getData()->id == number; }));
  }
};

TEST_F(KindTest, CompanionsStayUntilTheFighterDies) {
  // The index of a companion is its place in this list, and an index past the end gives null. The
  // first one is shifted by 20 and twice as large, the second one has the defaults.
  kind.companions = {{.bullet = kAround, .from = {.plus = {20, 0}}, .scale = 2}, {.bullet = kAround}};
  cast({{.lasts = .2f}, {.lasts = .3f, .hides = true}, {.lasts = .2f}});
  const Ref<QZEnemyBullet> one(pet->companion(0));
  ASSERT_TRUE(one && pet->companion(1));
  EXPECT_FALSE(pet->companion(2));
  EXPECT_EQ(one->getPosition(), (pet->getObjCenter() + Point{20, 0}));
  EXPECT_FLOAT_EQ(std::abs(one->getScaleX()), 2);
  // The second step hides the fighter from .2 to .5 seconds. The checks at .3 and .6 seconds fall
  // into the hidden step and the visible one after it.
  run(.3f);
  EXPECT_FALSE(one->getVisible()) << "companions hide with the fighter";
  run(.3f);
  EXPECT_TRUE(one->getVisible());
  // The companion keeps its shift of 20, so it must move to 380 + 20 = 400 even though the fighter
  // is hurt in the same frame.
  pet->setPosition({380, 8});
  pet->setState(QZGameObj::HURT);
  run(.1f);
  EXPECT_EQ(one->getPosition().x, 400) << "companions follow the fighter, and survive its hurt";
  pet->setState(QZGameObj::DYING);
  // Dying removes the companions at once, without another frame.
  EXPECT_EQ(flying(kAround), 0u);
}

TEST_F(KindTest, FollowUpBulletStartsWhereTheFirstBulletEnds) {
  const struct {
    Sequel::When when;
    Point prey;
    float after;
  } cases[] = {{Sequel::GONE, {900, 8}, 1.1f}, {Sequel::HIT, {400, 8}, .4f}, {Sequel::LANDED, {900, 8}, 1.1f}};
  enter<QZBulletData>(kStone, R"({"bulletType": [6, 8], "effectValue": 1, "boudingCount": 1, "aniRepeatTimes": -1,
      "boudings": [[-5, -5, 10, 10]], "movingVec": [-5, -2], "movingDuration": 1, "maxHurtCount": 1, "needTerraTest": true,
      "scale_x": 1, "scale_y": 1})");
  // For GONE and LANDED the prey stands at 900, out of the stone's way, and for HIT it stands at
  // 400. The stone flies for 1 second, so 1.1 seconds cover its whole flight.
  for (const auto& [when, place, after] : cases) {
    prey->setPosition(place);
    kind.sequels = {{.bullet = kStone, .when = when, .fires = {{.bullet = 3}}, .buff = kArmourBuff}};
    cast({{.lasts = .1f, .fires = {{.bullet = 4, .flies = true}}}});
    const Ref<QZEnemyBullet> stone(bullets().back());
    Point last;
    // The position is noted before each frame, because the stone's last place has to be known when
    // it has vanished. It can be one frame old, hence the tolerance of 15 below.
    for (float time = 0; time < after && stone->getState() != QZBulletObj::VANISHED; time += 1.f / 30)
      last = stone->getPosition(), run(1.f / 30);
    EXPECT_EQ(stone->getState(), QZBulletObj::VANISHED) << int(when);
    ASSERT_EQ(flying(kAround), 1u) << int(when);
    EXPECT_LT(bullets().back()->getPosition().distance(last), 15) << int(when);
    // The buff reaches the prey even when the stone didn't hit it, as the cases at 900 show.
    EXPECT_TRUE(prey->hasBuff(kArmourBuff)) << int(when);
    // Without this, the buff of one case would satisfy the check of the next.
    prey->purgeBuffPool();
  }
  // No follow-up bullet is fired after a hurt, after death, or after the fighter has left.
  void (*const ends[])(StepFight&) = {[](StepFight& fight) { fight.pet->setState(QZGameObj::HURT); },
                                      [](StepFight& fight) { fight.pet->setState(QZGameObj::DYING); },
                                      [](StepFight& fight) { fight.pet->cleanup(); }};
  for (const auto end : ends) {
    kind.sequels = {{.bullet = kBlowNumber, .fires = {{.bullet = 3}}}};
    cast({{.lasts = 1, .fires = {{}}}});
    // The count is taken right after the end, with no frame between, so the interruption itself
    // must not set off the follow-up.
    end(*this);
    EXPECT_EQ(flying(kAround), 0u);
  }
}

TEST_F(KindTest, EntersWithTheSettingsOfItsKind) {
  kind.buffs = {kArmourBuff};
  kind.superArmorBelow = .8f;
  kind.armoured = kind.undragable = true;
  kind.scale = 2;
  cast({{.lasts = .2f}}, ARMOUR | FIRM);
  // The skill and its protection last .2 seconds. What is still there after .4 seconds comes from
  // the kind.
  run(.4f);
  EXPECT_EQ(pet->getBuffArray().size(), 1u);
  EXPECT_FLOAT_EQ(pet->getPercentOfHpToEnterSuperArmor(), .8f);
  EXPECT_TRUE(pet->getSuperArmorEnabled() && pet->isUndragable()) << "even after the end of a skill's protection";
  EXPECT_FLOAT_EQ(pet->getScaleY(), 2);

  kind.ignored = true;
  // The settings are read when a fighter enters, so the test casts again after changing the kind.
  // This skill also hides and protects, and both must be over before the checks.
  cast({{.lasts = .1f, .guard = SAFE, .hides = true}});
  run(.3f);
  EXPECT_TRUE(pet->getVisible());
  EXPECT_TRUE(pet->getCanNotHatred());
  EXPECT_FALSE(pet->isCollisionEnabled() || pet->holdsUpLevel());
}

TEST_F(KindTest, ApproachDeterminesTheDestination) {
  // The camera is fixed because a fighter that keeps its distance runs to an edge of the visible
  // region.
  field.getCurGameLayer()->setCameraPosition({400, 160}, 0);
  const Rect view = field.getCurGameLayer()->cameraRegionToMapSpace();
  // The fighter starts at 350, so a way of 50 puts the prey at 400. STAYS returns the fighter's
  // own 350.
  const auto destination = [&](Approach approach, float way) {
    kind.approach = approach;
    cast({{.lasts = .1f}});
    prey->setPosition(pet->getPosition() + Point{way, 0});
    return pet->getDestinationOfTarget_impl();
  };
  EXPECT_EQ(destination(Approach::TARGET, 50).x, 400);
  EXPECT_NEAR(destination(Approach::BESIDE, 50).x, 400, 30);
  EXPECT_EQ(destination(Approach::STAYS, 50).x, 350);
  // The destination varies, so it is drawn 20 times. With the prey 100 away, it must lie within 35
  // of the prey's 450.
  for (int i = 0; i < 20; ++i) {
    const Point near = destination({Approach::HOVERS, 60}, 50), far = destination({Approach::HOVERS, 60}, 100);
    EXPECT_NEAR(far.x, 450, 35);
    for (const Point& place : {near, far}) EXPECT_TRUE(place.y > 8 && place.y <= 148) << "a hero must reach it";
  }
  // The prey is nearer than 120, so the fighter flees to the edge on the other side: to the left
  // edge if the prey is on its right.
  EXPECT_EQ(destination({Approach::KEEPS_OFF, 120}, 50).x, view.minX());
  EXPECT_EQ(destination({Approach::KEEPS_OFF, 120}, -50).x, view.maxX());
  // Here the fighter is only 50 from the left edge, and the prey is on its right. Fleeing further
  // left would trap it, so it goes past the prey to the right edge.
  pet->setPosition({view.minX() + 50, 8});
  prey->setPosition({view.minX() + 100, 8});
  EXPECT_EQ(pet->getDestinationOfTarget_impl().x, view.maxX()) << "it leaves a corner in time";
}

TEST_F(KindTest, HiddenFighterCannotBeHitAndDoesNothing) {
  cast({{.lasts = 1}});
  run(1.1f);
  pet->hideAway();
  // The skill is ready almost immediately, but a hidden fighter must not use it. It starts only
  // after comeBack().
  pet->setSkillCDWithRandomCD(kSkill, .01f, false);
  run(.5f);
  EXPECT_FALSE(pet->getVisible() || pet->isCollisionEnabled());
  EXPECT_TRUE(pet->getCanNotHatred());
  EXPECT_EQ(pet->takeDamage(QZGameObj::UNREDUCED, 10, false, true), 0);
  EXPECT_EQ(pet->getCurrSkillID(), 0u);
  EXPECT_EQ(pet->getPosition().x, 350);
  pet->comeBack();
  EXPECT_TRUE(pet->getVisible() && pet->isCollisionEnabled());
  run(.2f);
  EXPECT_EQ(pet->getCurrSkillID(), kSkill);
}

TEST_F(KindTest, HelpersEndSkillsAndFindNearbyFighters) {
  // Each step lasts 10 seconds, so only goTo() can change the step during this test.
  cast({{.lasts = 10}, {.lasts = 10}, {.lasts = 10}}, SAFE);
  pet->goTo(2);
  EXPECT_EQ(step(), 2);
  pet->endSkill();
  EXPECT_EQ(pet->getCurrSkillID(), 0u);
  // The protection given to the skill ends together with it, although the skill was cut short.
  EXPECT_FALSE(pet->getInvincibleEnabled());

  // The prey is between 50 and 70 away, so the two calls check both sides of the radius. The hero
  // is on the fighter's own side and appears only among the friends.
  EXPECT_EQ(pet->foes(70), (QZGameFieldDetectionDelegate::Targets{prey.get()}));
  EXPECT_TRUE(pet->foes(50).empty());
  EXPECT_EQ(pet->friends(70), (QZGameFieldDetectionDelegate::Targets{hero.get()}));
  EXPECT_FALSE(pet->give(1, *prey)) << "there is no such buff";
  EXPECT_TRUE(pet->give(kArmourBuff, *prey));
  EXPECT_EQ(prey->getBuffArray().size(), 1u);
}

TEST_F(KindTest, SlayKillsInvincibleTargetsButNotRevivedOnes) {
  constexpr unsigned kAfterRevival = 200011;
  cast({{.lasts = kForever}});
  // A step that lasts forever is still running after 20 seconds.
  run(20);
  EXPECT_EQ(pet->getCurrSkillID(), kSkill);
  // The buff for revived fighters stops slay(), but plain invincibility doesn't. The buff is
  // purged in between, so that each protection is tested alone.
  ASSERT_TRUE(pet->give(kAfterRevival, *prey));
  pet->slay(*prey);
  EXPECT_FALSE(prey->isDead());
  prey->purgeBuffPool();
  prey->setInvincibleEnabled(true, 1);
  pet->slay(*prey);
  EXPECT_TRUE(prey->isDead());
}

// --- Helpers that several kinds use

TEST_F(KindTest, CaptiveIsAlwaysReleased) {
  int releases = 0;
  // Each call casts anew, which provides a living captor even after the previous case killed or
  // removed it, and sets the counter back to 0. The captive is held for 1 second.
  const auto seize = [&](Captive::Fate fate) {
    cast({{.lasts = 10}});
    releases = 0;
    return Captive::seize(*hero, *pet, 1, fate, [&] { ++releases; });
  };
  const struct {
    const char* how;
    float after;
    void (*end)(KindTest& fight, Captive& captive);
  } ends[] = {{"the time is over", 1.1f, [](KindTest&, Captive&) {}},
              {"released", .1f, [](KindTest&, Captive& captive) { captive.release(), captive.release(); }},
              {"the captor dies", .1f, [](KindTest& fight, Captive&) { fight.pet->setState(QZGameObj::DYING); }},
              {"the captor leaves the fight", .1f, [](KindTest& fight, Captive&) { fight.pet->cleanup(); }}};
  for (const auto& [how, after, end] : ends)
    for (const auto fate : {Captive::SAFE, Captive::EXPOSED}) {
      const auto captive = seize(fate);
      // Something else ends the pause of the captive. The captive must still be paused and hidden
      // .1 seconds later.
      hero->endPause();
      run(.1f);
      EXPECT_TRUE(hero->getIsPaused() && !hero->getVisible()) << how;
      // Only a captive with the fate SAFE is invincible. An EXPOSED one can die while it is held,
      // as the end of this test shows.
      EXPECT_EQ(hero->getInvincibleEnabled(), fate == Captive::SAFE);
      end(*this, *captive);
      run(after);
      EXPECT_FALSE(hero->getIsPaused() || !hero->getVisible() || hero->getInvincibleEnabled()) << how;
      EXPECT_FALSE(captive->isHeld());
      // The callback comes exactly once, even in the case that calls release() twice.
      EXPECT_EQ(releases, 1) << how;
    }
  seize(Captive::EXPOSED);
  hero->takeDamage(QZGameObj::UNREDUCED, 1e6, false, true);
  run(3);
  EXPECT_TRUE(hero->getVisible()) << "the dying hero is visible";
}

TEST_F(KindTest, CaptiveIsHiddenEvenIfItCasts) {
  constexpr unsigned kHeroSkill = 1110;
  cast({{.lasts = 10}});
  // The hero is caught in the middle of its own skill. The further steps of that skill must not
  // make it visible again before release().
  ASSERT_TRUE(hero->castSkill(kHeroSkill));
  run(.1f);
  const auto captive = Captive::seize(*hero, *pet, 1, Captive::SAFE);
  EXPECT_FALSE(hero->getVisible());
  run(.5f);
  EXPECT_FALSE(hero->getVisible());
  captive->release();
  EXPECT_TRUE(hero->getVisible());
}

TEST_F(KindTest, DrainLineWorksUntilItBreaks) {
  int flows = 0;
  const auto draw = [&] {
    cast({{.lasts = 10}});
    prey->setPosition({400, 8});
    flows = 0;
    // The comparison yields 1 or 0, so a flow counts only if it comes from the prey.
    return Ref<DrainLine>(DrainLine::draw(*pet, *prey, {}, [&](QZGameObj& target) { flows += &target == prey; }));
  };
  auto line = draw();
  run(2.5f);
  // The line yields 2 flows in the first 2.5 seconds and a third one by 4.5 seconds. Then it is
  // over and leaves the map.
  EXPECT_EQ(flows, 2);
  EXPECT_TRUE(line->getParent());
  run(2);
  EXPECT_EQ(flows, 3);
  EXPECT_FALSE(line->getParent());
  void (*const ends[])(KindTest&) = {[](KindTest& fight) {
                                       // The prey moves from 400 to 700, which is too far for the
                                       // line.
                                       fight.prey->setPosition({700, 8});
                                     },
                                     [](KindTest& fight) { fight.pet->setState(QZGameObj::DYING); },
                                     [](KindTest& fight) { fight.prey->setState(QZGameObj::DYING); }};
  for (const auto end : ends) {
    line = draw();
    // Half a second is too short for the first flow, so the count must still be 0 after the line
    // breaks.
    run(.5f);
    end(*this);
    run(.1f);
    EXPECT_FALSE(line->getParent());
    EXPECT_EQ(flows, 0);
  }
}

TEST_F(KindTest, NightPostsEventsWhenItBeginsAndEnds) {
  int heard = 0;
  const Ref<Object> witness(fresh<Object>());
  observe(witness.get(), QZ_EVENT_GAME_SCENE_HAS_BEEN_DARKENED, [&](Object*) { heard += 1; });
  observe(witness.get(), QZ_EVENT_GAME_SCENE_HAS_BEEN_LIGHTENED, [&](Object*) { heard += 10; });
  battles().darkenGameWorld();
  EXPECT_TRUE(battles().isGameWorldDark());
  // The world counts as dark immediately, but the event is posted only later, within the next
  // second.
  EXPECT_EQ(heard, 0);
  run(1);
  EXPECT_EQ(heard, 1);
  battles().lightenGameWorld();
  run(1);
  battles().lightenGameWorld();
  run(1);
  EXPECT_FALSE(battles().isGameWorldDark());
  // Darkening adds 1 and lightening adds 10, so the digits count them separately: 1 + 10 + 10 =
  // 21. Lightening a world that is already light posts the event again.
  EXPECT_EQ(heard, 21);
}

TEST_F(KindTest, CorpsesStayUntilTheyAreGathered) {
  field.getCurGameLayer()->setActionManager(field.getFightActionManager());
  const auto* row =
      enter<QZEnemyData>(399996, R"({"resource_id": 301, "base_hp": 1, "gravity_effect": -0.6, "dead_info": [1]})");
  // Two enemies die close together and one far away at 900, so the last corpse has a long way to
  // the first.
  for (const float x : {500.f, 510.f, 900.f}) {
    const Ref<QZEnemyObj> one(
        QZEnemyFactory::sharedFactory()->createEnemy(row, field.getFightScheduler(), field.getFightActionManager()));
    field.placeEnemy(one, {x, 8});
    one->takeDamage(QZGameObj::UNREDUCED, 10, false, true);
  }
  run(2);
  const auto bodies = battles().getCorpseOnScene(true);
  ASSERT_EQ(bodies.size(), 3u);
  // The call with true has claimed the corpses, so a second search finds none.
  EXPECT_TRUE(battles().getCorpseOnScene(false).empty());
  // The kind of a corpse follows the resource number 301, not the number 399996 of its row.
  EXPECT_EQ(kindOfCorpse(*bodies[0]), 301u);
  // Gathering takes 2 seconds. The far corpse is still on the map after 1 second, and all are gone
  // after 2.1.
  gatherCorpses(bodies, bodies[0]->getPosition(), 2);
  run(1);
  EXPECT_TRUE(bodies[2]->getParent());
  run(1.1f);
  for (const auto& body : bodies) EXPECT_FALSE(body->getParent()) << "all corpses are used up";
}

// --- Hooks

/// Notes its callbacks. It summons an enemy when it enters, and another one when it dies.
struct Summoner final : QZEnemyObj {
  using QZEnemyObj::summon;
  // Runs while the enemy is being placed, before any frame.
  void entered() override { heard += "entered ", guard = summon(301, getPosition() + Point{40, 0}); }
  // Summoning still works inside this hook. Once the fighter is gone, summon() returns null.
  void fallen() override { heard += "fallen ", avenger = summon(302, getPosition()); }
  void minionFell(QZSkilledObj& minion) override { heard += "minion " + std::to_string(minion.getData()->id) + " "; }
  std::string heard;
  Ref<QZEnemyObj> guard, avenger;
};
// Creating this object registers the class for number 994. The casts to Summoner below rely on it,
// because the factory returns the base type.
const EnemyClass<Summoner> summoner{994, {}};
const EnemyClass<QZEnemyObj> other{993, {.sameAs = 301}};

TEST_F(KindTest, HooksReportEntryDeathAndMinions) {
  prey->cleanup();
  const auto* row = enter<QZEnemyData>(994, R"({"base_hp": 100, "base_hp_factor": 10, "gravity_effect": -0.6})");
  auto* factory = QZEnemyFactory::sharedFactory();
  const auto enterSummoner = [&] {
    const Ref<QZEnemyObj> one(factory->createEnemy(row, field.getFightScheduler(), field.getFightActionManager()));
    // The level must be set before placing, because the guard is summoned during the placement and
    // takes over the level and its mode.
    one->setLevelInEndlessLevel(7);
    field.placeEnemy(one, {600, 8});
    return Ref<Summoner>(static_cast<Summoner*>(one.get()));
  };
  const auto one = enterSummoner();
  EXPECT_EQ(one->heard, "entered ");
  ASSERT_TRUE(one->guard);
  EXPECT_EQ(one->guard->getLevel(), 7u);
  EXPECT_EQ(one->guard->getLevelMode(), ENDLESS_LEVEL);
  EXPECT_EQ(one->guard->getPosition(), (Point{640, 8}));
  EXPECT_EQ(one->guard->getTargetOfHatred(), hero);
  one->guard->takeDamage(QZGameObj::UNREDUCED, 1e6, false, true);
  run(1.7f);
  EXPECT_EQ(one->heard, "entered minion 301 ");
  one->takeDamage(QZGameObj::UNREDUCED, 1e6, false, true);
  EXPECT_EQ(one->heard, "entered minion 301 ") << "the death animation isn't over yet";
  run(1.7f);
  EXPECT_EQ(one->heard, "entered minion 301 fallen ");
  ASSERT_TRUE(one->avenger);
  EXPECT_FALSE(one->avenger->getSleep());
  EXPECT_FALSE(one->summon(301, {}));

  const auto second = enterSummoner();
  // The reference keeps the second summoner alive, so its notes can be read after the field has
  // been cleared.
  field.clear();
  EXPECT_EQ(second->heard, "entered ") << "the end of the fight isn't a death";
}

TEST_F(KindTest, MinionCanLeaveAndDoubleSharesDamage) {
  // This takes the prey out of the enemies' pool, so the count of 1 below is the summoner alone.
  prey->setState(QZGameObj::DEAD, true);
  const Ref<QZEnemyObj> one(QZEnemyFactory::sharedFactory()->createEnemy(
      enter<QZEnemyData>(994, R"({"base_hp": 100, "gravity_effect": -0.6})"), field.getFightScheduler(),
      field.getFightActionManager()));
  field.placeEnemy(one, {600, 8});
  auto& summoner = static_cast<Summoner&>(*one);
  // Leaving is reported to the master like a death, but no loot is dropped.
  summoner.guard->leaveFight(true);
  EXPECT_EQ(summoner.heard, "entered minion 301 ");
  run(.1f);
  EXPECT_EQ(count(POOL_ENEMIES), 1u);
  EXPECT_EQ(count(POOL_LOOT), 0u);

  const Ref<QZEnemyObj> other(summoner.summon(301, {640, 8}));
  other->setDouble(true);
  summoner.setInvincibleEnabled(true, 1);
  // The master loses what its double loses, 100 - 30 = 70, although it is invincible. The next 70
  // points kill it.
  other->takeDamage(QZGameObj::UNREDUCED, 30, false, true);
  EXPECT_EQ(summoner.getHP(), 70);
  EXPECT_TRUE(summoner.getInvincibleEnabled());
  other->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 70, false, true);
  EXPECT_TRUE(summoner.isDead()) << "even if the master is invincible";
  run(.2f);
  EXPECT_TRUE(other->isDead()) << "a double dies with its master";
}

TEST_F(KindTest, SameAsUsesTheRowsOfAnotherKind) {
  const auto* row = enter<QZEnemyData>(993, R"({"base_hp": 100, "gravity_effect": -0.6})");
  const Ref<QZEnemyObj> one(QZEnemyFactory::sharedFactory()->createEnemy(row));
  ASSERT_TRUE(one);
  // The settings are those of kind 301, not a copy, while the pictures still use the enemy's own
  // number 993.
  EXPECT_EQ(&one->kind(), QZEnemyFactory::sharedFactory()->getKind(301));
  EXPECT_EQ(one->getResourceNumber(), 993u);
}

/// The factory of a family, such as pets have.
struct PetFactory final : FighterFactory<TamePet> {
  using FighterFactory::create;
  // The first call creates the factory, so the global objects below can register their classes
  // during static initialization.
  static PetFactory* sharedFactory() {
    static auto* const factory = new PetFactory;
    return factory;
  }
};
const FighterClass<TamePet, PetFactory> pet301{301, {}};
const FighterClass<TamePet, PetFactory> pet302{302, {.sameAs = 301}};

TEST_F(KindTest, FamiliesHaveSeparateNumbers) {
  const auto data = record<QZEnemyData>(R"({"base_hp": 100, "gravity_effect": -0.6})");
  auto* factory = PetFactory::sharedFactory();
  factory->setScheduler(field.getFightScheduler());
  for (const unsigned number : {301, 302}) {
    // No scheduler is passed here, so the fighter gets the one that was set in the factory.
    const Ref<TamePet> one(factory->create(number, data, nullptr, field.getFightActionManager()));
    ASSERT_TRUE(one);
    EXPECT_EQ(&one->kind(), &pet301.kind);
    EXPECT_EQ(one->getScheduler(), field.getFightScheduler());
  }
  // The factory outlives this test, so it must not keep the scheduler of a field that is about to
  // be destroyed.
  factory->setScheduler(nullptr);
  EXPECT_FALSE(factory->create(303, data, nullptr, nullptr)) << "only the enemies have this number";
  // Both families know the number 301, but each factory has its own settings for it.
  EXPECT_NE(QZEnemyFactory::sharedFactory()->getKind(301), &pet301.kind);
}

}  // namespace
