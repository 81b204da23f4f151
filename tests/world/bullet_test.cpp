/*
 * Launches melee bullets and projectiles of both sides in a small staged fight, and checks when
 * they hit, what else they do and how they end. begin() sets up an attacker and a target, bullet()
 * builds a record from usual columns plus those of the test, and after launch() the clock moves
 * only through run(). The bullet takes the current attacker as its launcher, so begin() has to
 * come first. Damage is read as what the target lacks of 100 HP. Two tables drive the tests of
 * timing and abilities, while the later tests listen through delegates or intervene during a
 * flight or a hit.
 */
#include "Classes/data/data_manager.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/battle_record_manager.h"
#include "engine/motion/actions.h"
#include "tests/world/fight.h"

namespace {

/// An attacker at x = 500, and a target 20 points away on the side that the attacker faces.
struct BulletTest : Fight {
  using Create = QZBulletObj* (*)(const QZBulletData*, Scheduler*, ActionManager*);
  // All instances share one signature, so a table can store the class of a bullet as a plain
  // function pointer. Tests also compare these pointers to decide which side attacks.
  template <class T>
  static QZBulletObj* a(const QZBulletData* data, Scheduler* scheduler, ActionManager* actionManager) {
    return make<T>(data, scheduler, actionManager);
  }

  // `side` is 1 for a target on the right, at 520, and -1 for one on the left, at 480. The
  // attacker is turned to match. Since the previous pair is removed first, a test can call this
  // repeatedly and gets unhurt fighters each time.
  void begin(bool playerStrikes, int side = 1) {
    end();
    striker = playerStrikes ? friendAt({500, 8}) : foe({500, 8});
    target = playerStrikes ? foe({500.f + 20 * side, 8}) : friendAt({500.f + 20 * side, 8});
    striker->setOrientation(side == 1);
    run(.1f);
  }
  // Null fighters are skipped, so this also works before the first begin() and when a test has
  // called it already.
  void end() {
    for (const auto& one : {striker, target})
      if (one) one->cleanup();
    // The pools are emptied after the cleanup, so that they don't keep what the fighters have just
    // released. Tests that count the holders of a bullet depend on it.
    field.getCurElementPoolCluster().releaseAllPools();
    striker = target = nullptr;
  }

  /// Creates a bullet that deals 10 points of damage within 40 points. `row` adds columns to its record.
  template <class T>
  Ref<T> bullet(const std::string& row) {
    // The downcast is right because a<T> has created exactly a T. The other overload returns the
    // base class, for tests that choose the class at run time.
    return Ref<T>(static_cast<T*>(bullet(a<T>, row).get()));
  }
  Ref<QZBulletObj> bullet(Create create, const std::string& row) {
    // The text has no closing brace, as `row` is still to follow. A column that `row` repeats,
    // such as bulletType, replaces the usual one as a whole: a test that adds a type has to list
    // the others again. The box reaches from -40 to 40 around the bullet, so it covers a target 20
    // points away.
    const std::string usual = R"({"bulletType": [3, 8], "effectValue": 10, "boudingCount": 1,
        "boudings": [-40, -30, 80, 60], "collisionDuration": 5, "aniRepeatTimes": -1)";
    const auto data = record<QZBulletData>((usual + (row.empty() ? "" : ", ") + row + "}").c_str());
    const Ref<QZBulletObj> made(create(data, field.getFightScheduler(), field.getFightActionManager()));
    made->setLauncher(striker);
    return made;
  }
  // This assumes that the target started with 100 HP and has not been healed.
  float lost() const { return 100 - target->getHP(); }

  Ref<Boxer> striker, target;
};

struct HitCase {
  const char* what;
  // This also decides who attacks: with kEnemy it is the foe, otherwise the player's side.
  BulletTest::Create create;
  const char* row;
  struct Lost {
    float time, hp;
  };
  // The times count from the launch and must ascend, because the test runs the difference between
  // one and the next.
  std::vector<Lost> lost;  // HP lost since the launch, at different times
};
constexpr auto kHero = BulletTest::a<QZRoleBulletClose>;
constexpr auto kEnemy = BulletTest::a<QZEnemyBulletClose>;
constexpr auto kArrow = BulletTest::a<QZRoleBulletProjectile>;

// Negative x points forward in these records, so a box from 20 to 40 lies behind the attacker. The
// wind-up shows an empty box far below for 0.3 s before the real one. With an immunity of 0.5 s,
// three hits fall at 0, 0.5 and 1 s. Hitboxes shown once for 0.4 s allow hits at 0 and 0.3 s only,
// although 9 are permitted and collisionDuration is 5. The arrow starts 60 points back, at 440,
// and flies 100 points in half a second.
const HitCase kHitCases[] = {
    {"each target once", kHero, "", {{0, 10}, {1, 10}}},
    {"three times, half a second apart",
     kHero,
     R"("maxHurtCount": 3, "hurtImmunityDuration": 0.5)",
     {{.4f, 10}, {.6f, 20}, {1.1f, 30}, {3, 30}}},
    {"after a wind-up",
     kHero,
     R"("boudingCount": 2, "boudings": [0, -9999, 0, 0, -40, -30, 80, 60], "aniInterval": 0.3)",
     {{.2f, 0}, {.5f, 10}}},
    {"too late", kHero, R"("boudings": [0, -9999, 0, 0], "collisionDuration": 0.2)", {{1, 0}}},
    {"behind the attacker", kHero, R"("boudings": [20, -30, 20, 60])", {{1, 0}}},
    {"harmless", kHero, R"("bulletType": [3, 8, 9])", {{1, 0}}},
    {"an enemy's hit, at intervals",
     kEnemy,
     R"("maxHurtCount": 2, "hurtInterval": 0.3)",
     {{0, 10}, {.4f, 20}, {2, 20}}},
    {"an enemy's hit, which ends with its hitboxes",
     kEnemy,
     R"("maxHurtCount": 9, "hurtInterval": 0.3, "aniInterval": 0.4, "aniRepeatTimes": 1)",
     {{.35f, 20}, {2, 20}}},
    {"an arrow on its way",
     kArrow,
     R"("offset": [60, 0], "movingVec": [-200, 0], "movingDuration": 0.5)",
     {{0, 0}, {.5f, 10}}},
};

TEST_F(BulletTest, BulletsHitAtTheRightTime) {
  for (const auto& [what, create, row, losses] : kHitCases) {
    SCOPED_TRACE(what);
    begin(create != kEnemy);
    const auto blow = bullet(create, row);
    blow->launch();
    float time = 0;
    for (const auto& [at, hp] : losses) {
      // For an entry at 0 no time passes, so that hit must come from launch() itself.
      run(at - time);
      time = at;
      EXPECT_EQ(lost(), hp) << "after " << at << " s";
    }
  }
}

/// An ability from `bulletType`, and a check of what it does after the launch.
struct Ability {
  const char* what;
  BulletTest::Create create;
  const char* row;
  // This is called directly after the launch, before any time has passed. A check that needs time
  // has to run the clock itself.
  void (*look)(BulletTest& test, QZBulletObj& bullet);
};
constexpr auto kShot = BulletTest::a<QZEnemyBulletProjectile>;

// specialFactors is a flat list of triples: a type from bulletType, an index and a value. In the
// row that grows, [28, 0, 0.5, 28, 1, 2, 28, 2, 3] means 0.5 s, twice the width and three times
// the height.
const Ability kAbilities[] = {
    {"touches no target", kHero, R"("bulletType": [3, 5, 8])",
     [](BulletTest& test, QZBulletObj&) {
       test.run(.5f);
       EXPECT_EQ(test.lost(), 0);
     }},
    {"interrupts its target", kHero, R"("bulletType": [3, 6, 8])",
     [](BulletTest& test, QZBulletObj&) { EXPECT_EQ(test.target->getState(), QZGameObj::HURT); }},
    {"doesn't interrupt its target", kHero, "",
     [](BulletTest& test, QZBulletObj&) { EXPECT_EQ(test.target->getState(), QZGameObj::IDLE); }},
    {"follows its launcher", kEnemy, R"("bulletType": [3, 8, 11])",
     [](BulletTest& test, QZBulletObj& blow) {
       const float x = blow.getPosition().x;
       // Only the launcher is moved, by 40 points. The bullet must make up the same distance by
       // itself.
       test.striker->setPosition({540, 8});
       test.run(.1f);
       EXPECT_EQ(blow.getPosition().x, x + 40);
     }},
    {"ends with its time", kHero, R"("bulletType": [8, 14, 15], "collisionDuration": 0.3)",
     [](BulletTest& test, QZBulletObj& blow) {
       test.run(.2f);
       EXPECT_EQ(blow.getState(), QZBulletObj::LAUNCHED);
       test.run(.2f);
       EXPECT_EQ(blow.getState(), QZBulletObj::VANISHED);
     }},
    {"stands still", kHero, R"("bulletType": [8, 15], "movingVec": [-200, 0], "movingDuration": 1)",
     [](BulletTest& test, QZBulletObj& blow) {
       const Point before = blow.getPosition();
       // The record asks for movement, but this bullet must ignore it.
       test.run(.5f);
       EXPECT_EQ(blow.getPosition(), before);
     }},
    {"is its launcher's body", kEnemy, R"("bulletType": [8, 25])",
     [](BulletTest& test, QZBulletObj& blow) {
       EXPECT_EQ(test.striker->getAABB(), blow.getAABB());
       blow.vanish();
       // While it exists, the bullet gives its launcher its own box. Its end must restore the
       // normal body, or the launcher would keep the wrong size.
       EXPECT_EQ(test.striker->getLocalBB(), test.striker->getBodyRect());
     }},
    {"fades in", kEnemy, R"("bulletType": [8, 26], "specialFactors": [26, 0, 0.5])",
     [](BulletTest& test, QZBulletObj& blow) {
       EXPECT_EQ(blow.getSprite()->getOpacity(), 0);
       test.run(.6f);
       EXPECT_EQ(blow.getSprite()->getOpacity(), 255);
     }},
    {"fades out", kHero, R"("bulletType": [8, 27], "specialFactors": [27, 0, 0.5, 27, 1, 0.3])",
     [](BulletTest& test, QZBulletObj& blow) {
       // The first factor is a delay of 0.5 s, the second a fade of 0.3 s. So the bullet is still
       // opaque at 0.4 s and invisible at 0.9 s.
       test.run(.4f);
       EXPECT_EQ(blow.getSprite()->getOpacity(), 255);
       test.run(.5f);
       EXPECT_EQ(blow.getSprite()->getOpacity(), 0);
     }},
    {"grows", kHero, R"("bulletType": [8, 28], "specialFactors": [28, 0, 0.5, 28, 1, 2, 28, 2, 3])",
     [](BulletTest& test, QZBulletObj& blow) {
       test.run(.6f);
       // The sign of the horizontal scale is ignored, since only the size matters here.
       EXPECT_NEAR(std::abs(blow.getSprite()->getScaleX()), 2, .01f);
       EXPECT_NEAR(blow.getSprite()->getScaleY(), 3, .01f);
     }},
    {"follows its actions", kShot, R"("bulletType": [8, 31], "movingVec": [-5, 0], "movingDuration": 2)",
     [](BulletTest& test, QZBulletObj& shot) {
       const Point before = shot.getPosition();
       auto& bullet = static_cast<QZEnemyBulletProjectile&>(shot);
       // These actions replace the movement from the record. The bullet must end 80 points higher
       // without having moved sideways, although movingVec would carry it forward.
       bullet.addCustomizeAction(act::moveBy(.5f, {0, 80}));
       bullet.runCustomizeActions(true);
       test.run(.6f);
       EXPECT_NEAR(shot.getPosition().distance(before + Point{0, 80}), 0, 1);
     }},
};

TEST_F(BulletTest, AbilitiesTakeEffect) {
  goOnStage();
  for (const auto& [what, create, row, look] : kAbilities) {
    SCOPED_TRACE(what);
    begin(create == kHero);
    const auto one = bullet(create, row);
    one->launch();
    look(*this, *one);
    // Some rows have ended their bullet already, so vanish() must also work a second time. The
    // others would go on into the next row.
    one->vanish();
  }
}

TEST_F(BulletTest, SomeBuffsAreAppliedByChance) {
  const auto buff =
      record<QZBuffData>(R"({"buff_type": 14, "duration": 9, "effect_value": 2, "launch_times": 1})", 299998);
  // record() only builds the data. It is entered under its type by hand, so that buffIDList can
  // find it by its ID.
  buff->type = BUFF_DATA;
  gameData().addNewData(buff);
  // The chances are 0 or 1, which makes every row predictable. Type 17 has its chance at index 1,
  // while 16 and 21 have it at index 0. For type 16, index 1 leads to an effect of 20 instead of
  // the buff's own 2.
  const struct {
    const char* factors;
    float effect;  // 0 = no buff
  } rows[] = {{"[8, 16], \"specialFactors\": [16, 0, 1]", 2}, {"[8, 16], \"specialFactors\": [16, 0, 1, 16, 1, 1]", 20},
              {"[8, 16], \"specialFactors\": [16, 0, 0]", 0}, {"[8, 17], \"specialFactors\": [17, 1, 1]", 2},
              {"[8, 17], \"specialFactors\": [17, 1, 0]", 0}, {"[8, 21], \"specialFactors\": [21, 0, 1]", 2},
              {"[8, 21], \"specialFactors\": [21, 0, 0]", 0}};
  for (const auto& [factors, effect] : rows) {
    // A new target for each row has no buffs from the row before, so the size of its list is
    // conclusive.
    begin(false);
    const auto blow =
        bullet(kEnemy, std::string(R"("buffCount": 1, "buffIDList": [299998], "bulletType": )") + factors);
    blow->launch();
    const auto& buffs = target->getBuffArray();
    ASSERT_EQ(buffs.size(), effect ? 1u : 0u) << factors;
    for (const auto& buff : buffs) EXPECT_EQ(buff->getEffectValue(), effect) << factors;
    blow->vanish();
  }
}

struct HitTestCounter : QZRoleBulletDelegate {
  void collisionDurationEnd(QZRoleBullet*) override { ++ended; }
  // `looked` counts the reports and `found` adds up the hits in them, which tells a test without
  // hits from no test at all.
  void collisionEventTriggerd(QZRoleBullet*, unsigned hits) override { ++looked, found += hits; }
  unsigned ended = 0, looked = 0, found = 0;
};

TEST_F(BulletTest, HitTestsAreReportedEvenWithoutATarget) {
  begin(true);
  HitTestCounter counter;
  // The box lies 200 points away from the bullet, out of reach of the target.
  const auto probe = bullet<QZRoleBulletClose>(
      R"("bulletType": [8, 9, 12, 13, 15], "boudings": [200, 0, 9, 9], "collisionDuration": 0.3)");
  probe->setRoleBulletDelegate(&counter);
  probe->launch();
  // No time has passed yet, so the first report comes during launch().
  EXPECT_EQ(counter.looked, 1u);
  EXPECT_EQ(counter.found, 0u);
  run(1);
  EXPECT_EQ(counter.ended, 1u);
  EXPECT_EQ(probe->getState(), QZBulletObj::COLLISION_OVER) << "only its delegate ends it";
}

TEST_F(BulletTest, HitPushesTheTargetAway) {
  for (const bool byPlayer : {true, false})
    for (const int side : {1, -1}) {
      begin(byPlayer, side);
      const float before = target->getPosition().x;
      // The returned reference ends with this statement. The launched bullet has to be kept alive
      // by others until it has pushed.
      bullet(byPlayer ? kHero : kEnemy, R"("impulse_strength": [-3, 0])")->launch();
      run(.2f);
      // The product with `side` turns a push to the left into a positive number, so one check
      // covers both directions.
      EXPECT_GT((target->getPosition().x - before) * static_cast<float>(side), 3);
    }
}

TEST_F(BulletTest, DodgingTargetIsNeitherHurtNorPushed) {
  begin(true);
  // A chance of 1 makes the dodge certain.
  target->dodge = 1;
  const Point before = target->getPosition();
  bullet(kHero, R"("impulse_strength": [-3, 0])")->launch();
  run(.2f);
  EXPECT_EQ(lost(), 0);
  EXPECT_EQ(target->getPosition(), before);
}

TEST_F(BulletTest, NothingIsRandomInOnlineDuels) {
  field.online = true;
  begin(true);
  // Both chances are just short of certain. Outside an online duel this hit would almost surely be
  // dodged, so exactly 10 points show that neither chance was used.
  target->dodge = .999f;
  const auto blow = bullet<QZRoleBulletClose>("");
  blow->setCriticalRate(.999f);
  blow->setCriticalBonus(3);
  blow->launch();
  EXPECT_EQ(lost(), 10);
}

// The damage is 10 * 2 * 3 + 5 = 65. Both healing rates are a tenth, but one applies to the full
// 65 and the other to the 60 before the extra damage, which gives 6.5 + 6.
TEST_F(BulletTest, CriticalHitsHealTheAttacker) {
  begin(true);
  // The attacker must lack HP, or the healing couldn't be seen.
  striker->setHP(50);
  const auto blow = bullet<QZRoleBulletClose>(R"("bulletType": [3, 7, 8], "specialFactors": [7, 0, 0.1])");
  blow->setDamageCoefficient(2);
  blow->setCriticalRate(1);
  blow->setCriticalBonus(3);
  blow->setCriticalExtraDamage(5);
  blow->setCriticalBloodSuckingRate(.1f);
  blow->launch();
  EXPECT_EQ(lost(), 65);
  EXPECT_EQ(striker->getHP(), 50 + 6.5f + 6);
}

/// An attacker that only its bullet keeps alive. It ends this bullet in a callback.
struct RemovedAttacker : Boxer, QZEnemyBulletDelegate {
  // Writing to `mp` after vanish() is deliberate: the attacker must still exist when the bullet
  // has let go of it in the middle of this call.
  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj*) override { bullet->vanish(), mp = 1; }
};

TEST_F(BulletTest, RemovedAttackerIsToldOfItsLastHit) {
  begin(false);
  Ref<RemovedAttacker> gone(
      make<RemovedAttacker>(striker->getData(), field.getFightScheduler(), field.getFightActionManager()));
  // foe() isn't used here, so the test itself names the group to attack and the field that handles
  // collisions.
  gone->setGroupIndexOfTarget(QZGameObj::PLAYER_GROUP);
  gone->setCollisionDelegate(&field);
  striker->cleanup();
  // The first hit must not happen within launch(), because the attacker still has another holder
  // then.
  const auto blow = bullet<QZEnemyBulletClose>(R"("collideInstantly": false)");
  blow->setLauncher(gone);
  blow->setEnemyBulletDelegate(gone.get());
  blow->launch({500, 8});
  // From here on, the test no longer holds the attacker. The frame is ended before the clock runs
  // on, so the hit comes after that.
  gone = nullptr;
  endFrame();
  run(.2f);
  EXPECT_EQ(lost(), 10);
  EXPECT_EQ(blow->getState(), QZBulletObj::VANISHED);
}

struct EndCounter : QZEnemyBulletDelegate {
  // The bullet is told to vanish again while it reports its end. The count of 1 proves that this
  // doesn't cause a second report.
  void bulletVinished(QZEnemyBullet* bullet) override { bullet->vanish(), ++heard; }
  int heard = 0;
};

TEST_F(BulletTest, BulletVanishesAtTheLimitOfAllHits) {
  begin(false);
  EndCounter counter;
  // One target could be hit 9 times, but the limit of 3 for all hits together applies first: 3 *
  // 10 = 30.
  const auto blow = bullet<QZEnemyBulletClose>(R"("maxHurtCount": 9, "maxBatchHurtCount": 3)");
  blow->setMaxBatchHurtCountEffective(true);
  blow->setEnemyBulletDelegate(&counter);
  blow->launch();
  run(1);
  EXPECT_EQ(lost(), 30);
  EXPECT_EQ(blow->getState(), QZBulletObj::VANISHED);
  EXPECT_EQ(counter.heard, 1);
}

/// Runs a function during a hit, such as one that ends the bullet, its launcher or the fight.
struct HitListener : QZGameObjEventDelegate {
  void objWillBeTokenDamage(QZGameObj*, QZGameObj*, float&) override { onHit(); }
  // This has to be set before the first hit, as calling an empty std::function throws an
  // exception.
  std::function<void()> onHit;
};

// Three classes of bullets each meet four events: the bullet ends, its launcher dies, the target
// is removed or the whole fight is cleared. All of them happen inside the handling of a hit.
TEST_F(BulletTest, HitCanEndBulletFightersOrFight) {
  for (const auto create : {kHero, kEnemy, kArrow})
    for (const int whom : {0, 1, 2, 3}) {
      begin(create != kEnemy);
      // The additional types and the impulse give the bullet more to do for the same hit, so the
      // event comes while effects are still due.
      Ref<QZBulletObj> blow = bullet(create, R"("bulletType": [3, 6, 7, 8, 11], "impulse_strength": [-3, 0])");
      HitListener listener;
      listener.onHit = [&] {
        if (whom == 0) blow->vanish();
        if (whom == 1) striker->takeDamage(QZGameObj::UNREDUCED, 1000, false);
        if (whom == 2) target->cleanup();
        if (whom == 3) field.clear();
      };
      target->addGameObjEventDelegate(&listener);
      // This ties the bullet to the attacker, so that both know each other when one of them ends.
      striker->markBulletInterruptable(blow);
      blow->launch();
      run(.2f);
      end();
      EXPECT_EQ(blow->getState(), QZBulletObj::VANISHED);
      // More than one holder would mean that a fighter, a pool or the field still keeps the ended
      // bullet.
      EXPECT_EQ(blow->holders(), 1u);
    }
}

TEST_F(BulletTest, MeleeHitEndsWithItsLauncherButArrowFliesOn) {
  begin(false);
  // An empty box can't hurt the target, so the 10 points below come from the arrow alone.
  const auto blow = bullet(kEnemy, R"("bulletType": [3, 8, 11], "boudings": [0, 0, 0, 0])");
  const auto arrow = bullet(a<QZEnemyBulletProjectile>, R"("movingVec": [-6, 0], "movingDuration": 2)");
  blow->launch();
  arrow->launch({400, 30});
  striker->takeDamage(QZGameObj::UNREDUCED, 1000, false);
  // The arrow covers 6 * 30 = 180 points per second. After 0.7 s it is at 526, where it has hit
  // the target at 520 long after its launcher died.
  run(.7f);
  EXPECT_EQ(blow->getState(), QZBulletObj::VANISHED);
  EXPECT_EQ(lost(), 10);
  EXPECT_EQ(arrow->getState(), QZBulletObj::LAUNCHED);
  run(2);
  EXPECT_EQ(arrow->getState(), QZBulletObj::VANISHED);
}

TEST_F(BulletTest, LaunchAngleTurnsTheVelocity) {
  begin(false);
  const auto arrow = bullet<QZEnemyBulletProjectile>(R"("movingVec": [-5, 0], "movingDuration": 1)");
  arrow->setLaunchAngle(30);
  arrow->launch();
  // The speed of 5 is split into 5 * cos 30° = 4.33 and 5 * sin 30° = 2.5. x is positive although
  // the record says -5, because the attacker faces right.
  EXPECT_NEAR(arrow->getVelocity().x, 4.330127f, 1e-5);
  EXPECT_NEAR(arrow->getVelocity().y, 2.5f, 1e-5);
}

struct Watcher : QZBulletDelegate {
  void bulletReachDestination(QZBulletObj*) override { ++reached; }
  void bulletCenterHitTerra(QZBulletObj*) override { ++grounded; }
  void bulletBorderHitEdge(QZBulletObj*) override { ++left; }
  void targetHasBeenDragedToDestination(QZBulletObj*, QZGameObj*) override { ++dragged; }
  // The counters add up over all flights that share a watcher.
  int reached = 0, grounded = 0, left = 0, dragged = 0;
};

TEST_F(BulletTest, DestinationTerrainAndEdgeStopABullet) {
  begin(false);
  Watcher watcher;
  // All flights have the same stopping rules. The columns of the record decide which of them is
  // tested.
  const auto fly = [&](const char* row, Point from) {
    auto arrow = bullet<QZEnemyBulletProjectile>(row);
    arrow->setBulletDelegate(&watcher);
    arrow->setHitTerraTypeStopMoving(QZBulletObj::TERRA_STOPS_CENTER);
    arrow->setHitEdgeTypeStopMoving(QZBulletObj::EDGE_STOPS_BORDER);
    arrow->launch(from);
    run(1.5f);
    return arrow->getPosition();
  };
  // The arrow covers 7 * 30 = 210 points in its one second. It is still at 810 half a second
  // later, so it rests at its destination.
  EXPECT_EQ(fly(R"("movingVec": [-7, 0], "movingDuration": 1, "extraLifecycle": 9)", {600, 100}), (Point{810, 100}));
  EXPECT_EQ(watcher.reached, 1);
  const float ground = fly(R"("movingVec": [0, -7], "movingDuration": 9, "needTerraTest": true)", {600, 100}).y;
  // The arrow falls 7 points per step, so it may stop up to about one step above the ground.
  EXPECT_TRUE(ground >= 8 && ground < 16) << ground;
  EXPECT_GT(watcher.grounded, 0);
  const float edge = field.getCurGameLayer()->getCameraPosition().x + 284;
  // The front of the box is 40 points ahead of the center and touches the edge first. The
  // tolerance is one step of 7 points.
  EXPECT_NEAR(fly(R"("movingVec": [-7, 0], "movingDuration": 9, "needEdgeTest": true)", {edge - 100, 100}).x, edge - 40,
              7);
  EXPECT_GT(watcher.left, 0);
}

TEST_F(BulletTest, ABoomerangComesBack) {
  for (const bool caught : {false, true}) {
    begin(true);
    const auto boomerang = bullet<QZRoleBulletProjectile>(
        R"("bulletType": [6, 8, 14, 23], "specialFactors": [23, 0, 1], "maxBatchHurtCount": 9, "movingVec": [-480, 0], "movingDuration": 9)");
    // At a height of 30 the returning boomerang meets its thrower, while at 300 it passes far
    // above him.
    boomerang->launch({500, caught ? 30.f : 300.f});
    run(.4f);
    // It flies out at 480 points per second: 500 + 480 * 0.4 = 692.
    EXPECT_NEAR(boomerang->getPosition().x, 692, 20);
    run(.55f);
    // At 0.95 s only the caught one has ended. The other must be gone at 1.15 s, without having
    // been caught.
    EXPECT_EQ(boomerang->getState() == QZBulletObj::VANISHED, caught);
    run(.2f);
    EXPECT_EQ(boomerang->getState(), QZBulletObj::VANISHED);
  }
}

TEST_F(BulletTest, TrackingBulletFollowsItsTarget) {
  begin(false);
  const auto fly = [&](const char* type) {
    // `type` comes before the other columns, so it has to bring its own comma at the end. The
    // small box makes sure that merely passing near the target is no hit.
    const auto arrow = bullet<QZEnemyBulletProjectile>(
        std::string(type) + R"("movingVec": [-6, 0], "movingDuration": 4, "boudings": [-4, -4, 8, 8])");
    target->setPosition({700, 8});
    arrow->setTarget(target);
    arrow->launch({500, 200});
    run(.5f);
    // The target jumps behind the shooter, so the bullet has to turn around to reach it.
    target->setPosition({400, 8});
    run(2.5f);
    return lost();
  };
  EXPECT_EQ(fly(""), 0);
  // Both flights have the same target, and its loss adds up. The result is 10 only because the
  // first arrow missed.
  EXPECT_EQ(fly(R"("bulletType": [8, 24], "specialFactors": [24, 0, 100], )"), 10);
}

TEST_F(BulletTest, CurvedBulletFliesOnBeyondItsDestination) {
  begin(true);
  const auto orb = bullet<QZRoleBulletProjectile>(
      R"("bulletType": [8, 13, 29], "movingVec": [0, 10], "movingDuration": 9, "boudings": [0, 0, 0, 0])");
  orb->setDestinationPosition({700, 50});
  orb->launch({500, 50});
  float highest = 0;
  // The limit of 60 steps, or 2 s, ends the loop even if the bullet never gets to x = 700.
  for (int i = 0; i < 60 && orb->getPosition().x < 700; ++i) {
    run(1.f / 30);
    highest = std::max(highest, orb->getPosition().y);
  }
  // Start and destination are both at a height of 50, so a straight flight would never get above
  // 90.
  EXPECT_GT(highest, 90);
  EXPECT_NEAR(orb->getPosition().y, 50, 25);
  const Point end = orb->getPosition();
  run(.5f);
  // The bullet isn't stopped by its destination: it must go on to the right.
  EXPECT_GT(orb->getPosition().x, end.x + 20);
}

TEST_F(BulletTest, BouncingBulletHitsSeveralTargets) {
  begin(true);
  std::vector<Ref<Boxer>> others{target};
  // The six foes stand 60 points apart, from 520 to 820.
  for (int i = 1; i < 6; ++i) others.emplace_back(foe({520.f + 60 * static_cast<float>(i), 8}));
  run(.1f);
  const auto ball = bullet<QZRoleBulletProjectile>(
      R"("bulletType": [8, 13, 30], "specialFactors": [30, 0, 3, 30, 1, 800, 30, 2, 400], "movingVec": [-12, 0],
         "movingDuration": 20, "collisionDuration": 20, "maxHurtCount": 9, "maxBatchHurtCount": 9)");
  ball->setTarget(target);
  ball->launch();
  run(5);
  int hit = 0;
  // Each hit costs 10 HP, so this counts hits, including repeated ones on the same foe.
  for (const auto& one : others) hit += static_cast<int>(100 - one->getHP()) / 10;
  // The first hit is followed by 3 bounces, the number in the first factor. Neither the six foes
  // nor the limits of 9 are what ends it.
  EXPECT_EQ(hit, 4);
  EXPECT_EQ(ball->getState(), QZBulletObj::VANISHED);
}

TEST_F(BulletTest, BulletPullsItsTargetThreeTimes) {
  begin(false);
  target->setPosition({620, 8});
  Watcher watcher;
  // The box is too small to touch a target 120 points away. The bullet knows whom to pull from
  // setTarget() alone.
  const auto hook = bullet(kEnemy, R"("bulletType": [8, 10], "boudings": [-1, -1, 2, 2], "impulse_type": [4, 0],
      "impulse_strength": [0.1, 0], "specialFactors": [10, 0, 3, 10, 2, 0.3])");
  hook->setTarget(target);
  hook->setBulletDelegate(&watcher);
  hook->launch({500, 48});
  run(.45f);
  EXPECT_NEAR(target->getPosition().x, 500, 2);
  EXPECT_TRUE(target->getIsOutOfControl());
  run(.65f);
  // Three pulls are over by now, 1.1 s after the launch. A fourth would move the target away from
  // 620 again.
  target->setPosition({620, 8});
  run(1);
  EXPECT_EQ(target->getPosition().x, 620);
}

TEST_F(BulletTest, TakenManaDeterminesTheDamageOfPoison) {
  const auto poison = record<QZBuffData>(R"({"buff_type": 19, "effect_value": 0.5, "launch_times": 1})", 299999);
  poison->type = BUFF_DATA;
  gameData().addNewData(poison);
  begin(false);
  target->mp = 50;
  const auto blow = bullet(kEnemy, R"("bulletType": [8, 18], "buffCount": 1, "buffIDList": [299999],
      "boudings": [0, 0, 0, 0], "specialFactors": [18, 0, 1, 18, 2, 0.2])");
  blow->setTarget(target);
  blow->launch();
  run(1);
  EXPECT_EQ(target->mp, 0);
  // All 50 points of mana are taken, and the buff's effect of 0.5 turns them into 25 points of
  // damage. The bullet itself adds nothing to that.
  EXPECT_EQ(lost(), 25);
}

TEST_F(BulletTest, BoundTargetIsFreeWhenTheBulletEnds) {
  begin(false);
  const char* row = R"("bulletType": [8, 22], "specialFactors": [22, 0, 1, 22, 1, 1])";
  // Both rounds use the same target, so the second also shows that it can be bound again.
  for (const bool interrupted : {false, true}) {
    const auto blow = bullet(kEnemy, row);
    blow->launch();
    run(.5f);
    EXPECT_TRUE(target->getIsPaused());
    // Without the interruption, the run ends at 1.1 s, just after the bullet's time is up.
    interrupted ? blow->vanish() : run(.6f);
    EXPECT_FALSE(target->getIsPaused());
    EXPECT_EQ(blow->getState(), QZBulletObj::VANISHED);
  }
}

TEST_F(BulletTest, HighestDamageToABossIsRecorded) {
  begin(true);
  auto* record = QZBattleRecordManager::sharedManager();
  const auto strike = [&](float power) {
    const auto blow = bullet(kHero, "");
    blow->setDamageCoefficient(power);
    blow->launch();
  };
  // This hit of 50 is the hardest, but it comes before the recording starts and must not appear in
  // it.
  strike(5);
  record->startRecord();
  strike(1);
  // The recording is on, but the target doesn't count as a boss yet.
  EXPECT_FALSE(record->getBattleRecordJson().isMember("suffer_1"));
  target->setIsMainBattleTarget(true);
  for (const float power : {1, 3, 2}) strike(power);
  // The highest single hit is kept, 10 * 3, neither the last one nor the sum.
  EXPECT_EQ(record->getBattleRecordJson()["suffer_1"], 30.0);
  EXPECT_EQ(record->getBattleRecordJson()["boss_min_hp_999999"], 100.0);
  record->stopRecord();
  EXPECT_EQ(record->getBattleRecordJson(), *parseJson("{}"));
  // The manager is shared by the whole process, so it is discarded here to keep its state out of
  // other tests.
  QZBattleRecordManager::purgeSharedManager();
}

}  // namespace
