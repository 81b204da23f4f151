/*
 * Builds one fight for one skill and one ending, and compares the fighter afterwards with what its
 * kind prescribes. The constructor places both fighters and waits until the caster is idle; `play`
 * then casts the skill, lets the ending happen on the way and calls `check` once the skill is over
 * or the time is up. Failures name the skill and the ending. The fixture at the end collects log
 * messages in a shared set, from which a test can report them.
 */
#pragma once
#include <functional>
#include <set>

#include "Classes/heroes/body/role_factory.h"
#include "Classes/lib/sheets.h"
#include "Classes/world/fighters/skilled_obj.h"
#include "engine/core/log.h"
#include "tests/game_tables.h"
#include "tests/world/fight.h"

// Casts each skill of a kind of enemy or pet, and ends it in different ways: by itself, by a hurt, by the fighter's
// death, by the target's death, and with the whole fight.

inline constexpr float kFrame = 1.f / 30, kLongest = 20;

// The time counts from the cast. The value `kLongest` marks the ending in which the skill is left
// to run out, and `tell` and `check` compare with it exactly.
struct Ending {
  const char* what;
  float after;  // in seconds
  void (*happen)(Fight& fight, QZSkilledObj& one, QZRoleObj& target);
};
// Hurts and deaths come at .3 s and again at 1.3 s, so a longer skill is interrupted in two
// different places. The lambdas capture nothing, as a plain function pointer requires.
inline const Ending kEndings[] = {
    {"left alone", kLongest, [](Fight&, QZSkilledObj&, QZRoleObj&) {}},
    {"hurt", .3f, [](Fight&, QZSkilledObj& one, QZRoleObj&) { one.setState(QZGameObj::HURT); }},
    {"hurt", 1.3f, [](Fight&, QZSkilledObj& one, QZRoleObj&) { one.setState(QZGameObj::HURT); }},
    {"slain", .3f, [](Fight&, QZSkilledObj& one, QZRoleObj&) { one.setHP(0), one.setState(QZGameObj::DYING); }},
    {"slain", 1.3f, [](Fight&, QZSkilledObj& one, QZRoleObj&) { one.setHP(0), one.setState(QZGameObj::DYING); }},
    {"gone for good", 1.3f, [](Fight& fight, QZSkilledObj& one, QZRoleObj&) { one.leaveFight(true), fight.run(3); }},
    {"without its target", .1f,
     [](Fight&, QZSkilledObj&, QZRoleObj& target) { target.setState(QZGameObj::DYING, true); }},
    {"torn down", .5f, [](Fight& fight, QZSkilledObj&, QZRoleObj&) { fight.field.clear(); }},
};

/// A fight in which an enemy or a pet casts one skill at an invincible hero. `make` gets the fight's scheduler and
/// action manager.
struct SkillCase : Fight {
  // A test class is abstract without this. The empty body lets a case be created as an ordinary
  // object inside another test.
  void TestBody() override {}

  using Make = std::function<QZSkilledObj*(Scheduler*, ActionManager*)>;
  // Keeps a reference to the ending, which therefore has to outlive the case. The entries of
  // `kEndings` do.
  SkillCase(const Make& make, unsigned skill, const Ending& ending) : skill_(skill), ending_(ending) {
    constexpr Point kPlace{800, 8}, kTarget{860, 8};
    target_ = createRoleByID(1, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(target_, kTarget);
    target_->setInvincibleEnabled(true, 1);
    one_ = make(field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(one_, kPlace);
    one_->setOrientation(1);
    run(kFrame);
    // With its skills on cooldown, the fighter casts nothing on its own that could be mistaken for
    // the tested skill.
    for (const FighterSkill& other : one_->kind().skills) one_->setSkillCD(other.id, 1000);
    // A skill number of 0 means idle. Casting before that would mix the entrance with the tested
    // skill.
    for (float time = 0; one_->getCurrSkillID() && time < kLongest; time += kFrame)
      run(kFrame);  // some kinds rise from the ground first
  }

  void play() {
    const Point from = one_->getPosition();
    // Some fighters are invincible from the start, so the state before the cast is the one that
    // has to return.
    wasInvincible_ = one_->getInvincibleEnabled();
    one_->castSkill(skill_, 0);
    ASSERT_EQ(one_->getCurrSkillID(), skill_) << tell("isn't cast, or ends immediately");
    for (float time = 0; time < kLongest && !isOver(); time += kFrame) {
      // The end of one frame is the start of the next, so the moment falls into a single frame and
      // the ending happens once. It doesn't happen if the skill is over earlier.
      if (time <= ending_.after && ending_.after < time + kFrame) ending_.happen(*this, *one_, *target_);
      run(kFrame);
      const auto count = [&](GAME_ELEMENT_POOL_TYPE pool) {
        return field.getCurElementPoolCluster().getStagedPoolByType(pool).size();
      };
      // One visible effect in any frame is enough. The caster is itself in one of the two fighter
      // pools, so a summoned fighter shows as a count above 1.
      acted_ |= count(POOL_BULLETS) || count(POOL_ENEMIES) + count(POOL_BOSSES) > 1 || !one_->getBuffArray().empty() ||
                !target_->getBuffArray().empty() || one_->getPosition().distance(from) > 1;
    }
    check();
  }

 private:
  // A dead fighter without a skill isn't finished yet: the fight goes on until it sleeps, so its
  // death is played, too.
  bool isOver() const { return one_->getSleep() || (one_->getCurrSkillID() == 0 && !one_->isDead()); }
  std::string tell(const std::string& what) const {
    std::ostringstream text;
    text << "skill " << skill_ << ", " << ending_.what;
    if (ending_.after < kLongest) text << " after " << ending_.after << " s";
    text << ": " << what;
    return text.str();
  }
  void check() {
    if (ending_.after == kLongest) {
      EXPECT_TRUE(acted_) << tell(
          "fires no bullet, applies no buff, summons and moves no fighter. If its bullet should fly: it needs "
          "\"movingVec\" and \"movingDuration\"");
    }
    // A fighter that is dead or gone has no usual state to return to.
    if (one_->getSleep() || one_->isDead()) return;
    const FighterSkill* skill = one_->kind().findSkill(skill_);
    // A step that lasts forever needs something from outside to end it, so running into the time
    // limit is no failure here.
    const bool neverEnds = skill && std::any_of(skill->steps.begin(), skill->steps.end(),
                                                [](const Step& step) { return step.lasts == kForever; });
    if (neverEnds) return;
    EXPECT_EQ(one_->getCurrSkillID(), 0u)
        << tell("still in step " + std::to_string(one_->getCurrSkillPhase()) + " after 20 s: what should end it?");
    one_->removeBuff(static_cast<const QZBuffData*>(nullptr), true);  // buffs may last longer than the skill
    EXPECT_TRUE(one_->getVisible()) << tell("the fighter stays hidden");
    const FighterKind& kind = one_->kind();
    // The two values are opposites: a kind that is ignored must not be touchable, and the others
    // must be.
    EXPECT_NE(one_->isCollisionEnabled(), kind.ignored) << tell("the fighter can't be touched any more");
    EXPECT_EQ(one_->getCanNotHatred(), kind.ignored) << tell("the fighter can't be targeted any more");
    // Some stay invincible until they attack, or until there is no target left.
    if (one_->getInvincibleEnabled() != wasInvincible_) target_->setState(QZGameObj::DYING, true), run(.2f);
    EXPECT_EQ(one_->getInvincibleEnabled(), wasInvincible_)
        << tell("the fighter stays invincible, or loses its usual protection");
    EXPECT_EQ(one_->getSuperArmorEnabled(), kind.armoured) << tell("the fighter keeps super armour");
    EXPECT_EQ(one_->isUndragable(), kind.rooted || kind.undragable) << tell("the fighter still can't be dragged");
    EXPECT_EQ(one_->getGravity(), one_->getObjData()->gravity_effect) << tell("the fighter stays without gravity");
  }

  unsigned skill_;
  const Ending& ending_;
  Ref<QZRoleObj> target_;
  Ref<QZSkilledObj> one_;
  bool acted_ = false, wasInvincible_ = false;
};

// One set for the whole program, although the header may be included in several places. Repeated
// messages are kept once.
inline std::set<std::string>& complaints() {
  static std::set<std::string> all;
  return all;
}

/// A test of all skills of one kind. Messages in the log are failures, too.
struct SkillsOfKindTest : testing::TestWithParam<unsigned> {
  const GameTables tables;

  SkillsOfKindTest() {
    // A fixed seed gives the same random numbers in each run, so a failure can be repeated.
    srand48(1);
    qz_preload_plist_img_res("enemies/enemy_common/enemy_common.plist", false);
    complaints().clear();
    // Set after the pictures are loaded and the set is emptied, so messages from the preparation
    // don't count against the skill.
    setLogSink([](bool, std::string_view text) {
      if (!text.starts_with("not built yet")) complaints().emplace(text);
    });
  }
  ~SkillsOfKindTest() override { setLogSink(nullptr); }
};
