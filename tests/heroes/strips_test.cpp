// Pictures of each hero's attacks and skills, and of the effects of fashions and suits, ten in a row.
//   PICTURES=/tmp ./test Strips    saves them: one file for each hero, and one for fashions and suits
#include "tests/strips.h"

#include <set>

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/items/gear/equip_item.h"
#include "tests/heroes/weapons.h"
#include "tests/world/fight.h"

namespace {

using Role = QZRoleObj;

// Holds the one hero being filmed. enter() has to run first, since the other methods all
// dereference hero.
struct HeroStrips : Strips {
  bool isBusy() const { return hero->getState() != Role::IDLE; }
  void enter(int kind, int weapon) {
    hero = heroWith(weapon, kind, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(hero, {600, 8});
    hero->setOrientation(1);
    run(10);
  }
  size_t film(float seconds, Size view = {190, 110}, float ahead = 40) {
    return Strips::film(*hero, seconds, view, ahead);
  }

  Ref<Role> hero;
};
struct StripsTest : HeroStrips, testing::WithParamInterface<int> {
  /// Adds a target without a picture, since some skills need one.
  void placeTarget() {
    const auto data = Fight::record<QZEnemyData>(R"({"base_hp": 100000, "gravity_effect": -0.6})", 999999);
    target = make<QZGameObj>(data.get(), field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(target, kTarget);
  }
  void filmBlows() {
    constexpr int kLongestCombo = 5;
    std::set<unsigned> blows;
    // A shorter combo starts over within the five presses, and the set keeps a repeated blow from
    // being filmed again: of the blows 4030, 4030, 4040, 4030 only the first and the third are
    // drawn.
    for (int i = 0; i < kLongestCombo; ++i) {
      ASSERT_TRUE(hero->attack());
      const unsigned blow = hero->getCurrSkillID();
      if (blows.insert(blow).second) {
        EXPECT_GT(film(.6f), 5u) << blow;
      }
      for (int wait = 0; wait < 30 && isBusy(); ++wait) run(1);
    }
  }
  void filmSkill(unsigned skill) {
    // Objects left by an earlier skill could turn the next press into a follow-up, so they have to
    // be gone as well. The limit of 300 keeps one that never ends from hanging the test.
    for (int i = 0; i < 300 && (isBusy() || !hero->getControllableObjs().empty()); ++i) run(1);
    // Full MP keeps the price from refusing the cast, and the positions put the target 110 ahead
    // again wherever the last skill has moved either of them.
    hero->setMP(hero->getSumMPBase());
    hero->setPosition({600, 8});
    hero->setOrientation(1);
    target->setPosition(kTarget);
    run(2);
    // The form is read before the cast and compared after the cooldown: if it differs by then, the
    // same press casts something else, which gets its own row.
    const unsigned form = hero->formOf(skill);
    if (!hero->castSkill(skill)) {  // this skill can only be cast in the air
      hero->jump(Role::JUMP_UP);
      run(8);
      ASSERT_TRUE(hero->castSkill(skill)) << skill;
    }
    EXPECT_GT(film(1.6f), 3u) << skill;
    if (isBusy()) {
      // The result is ignored, because a skill that is merely long may refuse the press.
      hero->castSkill(skill);  // a second press, if the skill waits for one
      film(1.6f);
    }
    while (isBusy() || hero->isSkillOnCD(skill)) run(1);
    if (hero->formOf(skill) == form) return;  // the skill has no follow-up
    ASSERT_TRUE(hero->castSkill(skill));
    EXPECT_GT(film(1.6f), 3u) << "what comes of " << skill;
  }

  static constexpr Point kTarget{710, 8};
  Ref<QZGameObj> target;
};

TEST_P(StripsTest, DrawsEachAttackAndSkill) {
  std::set<unsigned> skills;
  for (const auto& row : gameData().queryDataListByType(INITIATIVE_SKILL_DATA))
    if (const auto* skill = dynamic_cast<const QZInitiativeSkillData*>(row.get()))
      if (skill->id / 1000 == static_cast<unsigned>(GetParam()) && skill->mp_cost > 0) skills.insert(skill->id);
  // A hero without such skills counts as skipped, not as failed.
  if (skills.empty()) GTEST_SKIP() << "this hero can't be chosen yet";

  placeTarget();
  // The key is the form, not the skill: 4100 becomes 4300 with the other kind of weapon and is
  // drawn twice, while 4110 stays 4110 and is drawn once.
  std::set<unsigned> filmed;  // skills that don't depend on the weapon are only drawn once
  for (const int weapon : weaponsOf(GetParam())) {
    enter(GetParam(), weapon);
    filmBlows();
    for (const unsigned skill : skills)
      if (filmed.insert(hero->formOf(skill)).second) filmSkill(skill);
    // The next round puts another hero into the same field, so this one has to leave it first.
    hero->cleanup();
  }
  keep("hero_" + std::to_string(GetParam()));
}

TEST_F(HeroStrips, DrawsEachFashionAndSuit) {
  enter(1, weaponsOf(1)[0]);
  const struct {
    std::vector<int> worn;
    float seconds;
  } rows[] = {{{501000}, .4f},
              {{501020}, 1.2f},
              {{501040}, 1.3f},
              {{501150}, 6},
              {{511003, 511103, 511203}, 2.2f},
              {{511008, 511104, 511204}, 2},
              {{511004, 511105, 511205}, 2},
              {{511006, 511106, 511206}, 4},
              {{511007, 511107, 511207}, 5}};
  for (const auto& [worn, seconds] : rows) {
    const Ref<QZRoleInfoDesc> desc(hero->getRoleInfoDesc());
    // Pieces of the previous row would otherwise stay on and mix their effects with this one's.
    desc->clearAllEquipedItem();
    for (const int piece : worn) desc->setEquipedItem(static_cast<QZEquipItem*>(createItemByID(piece)));
    hero->increaseHyperEnergy(Role::getHyperEnergyBase());
    const Ref<QZRoleObj> victim(createRoleByID(3, field.getFightScheduler(), field.getFightActionManager()));
    field.placeEnemy(victim, {680, 8});
    ASSERT_TRUE(hero->enterHyperState());
    EXPECT_GT(film(seconds, {260, 130}, 0), 5u) << worn[0];
    // The film can end before the state does, and the next row has to enter it anew.
    hero->exitHyperStateForcily();
    victim->cleanup();
    run(300);
  }
  keep("fashions");
}

// The end of the range is exclusive, so this covers heroes 1 to 5.
INSTANTIATE_TEST_SUITE_P(Heroes, StripsTest, testing::Range(1, 6),
                         [](const auto& hero) { return std::to_string(hero.param); });

}  // namespace
