// The growth of a pet through its stages, its skills, pills and gear, and saving all of it.
#include "Classes/lib/game_events.h"
#include "tests/pets/chain.h"

namespace {

using PetGrowthTest = PetsTest;

// --- Birth and stages

TEST_F(PetGrowthTest, AttributesAtBirthAreWithinTheRangeOfTheKind) {
  // The level of an ordinary wild pet depends on the hero's: at 29 it may be 26 to 30, from three
  // below to one above. Elites start at 1 regardless.
  player().getHero()->setLevel(29);
  for (int i = 0; i < 200; ++i) {
    const Ref<Pet> one(Pet::create(cub));
    // Odd rounds demand an elite. Even rounds leave it to chance, so an elite is allowed there
    // too.
    one->firstInit(i % 2);
    const bool elite = one->getIsElite();
    EXPECT_TRUE(elite || i % 2 == 0);
    if (elite)
      EXPECT_EQ(one->getLevel(), 1);
    else
      EXPECT_TRUE(26 <= one->getLevel() && one->getLevel() <= 30) << one->getLevel();
    const float hp = one->getHPQualifications(), comprehension = one->getComprehension();
    // An elite's range is 1.3 times the ordinary one: 10 to 20 becomes 13 to 26. The value must be
    // a whole number.
    EXPECT_TRUE((elite ? 13 : 10) <= hp && hp <= (elite ? 26 : 20) && hp == std::trunc(hp)) << hp;
    // The bool counts as 1, so an elite has 3 to 5 instead of 2 to 4.
    EXPECT_TRUE(2 + elite <= comprehension && comprehension <= 4 + elite) << comprehension;
    EXPECT_LE(static_cast<float>(one->getLearnedSkill().size()), comprehension + 2);
    EXPECT_TRUE(one->isSkillHasLearned(210000));
    EXPECT_EQ(one->getHP(), one->getSumHPBase());
    EXPECT_FALSE(one->isOwned());
    endFrame();
  }
  player().getHero()->setLevel(1);
  int elites = 0;
  for (int i = 0; i < 20; ++i) {
    // The stage 2 pet is initialised first and must leave the promise unused for the cub after it.
    // Twenty rounds without a miss rule out luck.
    Pet::promiseElite();
    const Ref<Pet> grownUp(Pet::create(cub + 1)), next(Pet::create(cub));
    grownUp->firstInit(false);
    next->firstInit(false);
    elites += next->getIsElite();
    EXPECT_FALSE(grownUp->getIsElite());
  }
  EXPECT_EQ(elites, 20) << "promised to the first of stage 1";
}

TEST_F(PetGrowthTest, ExperienceRaisesTheLevel) {
  const Ref<Pet> one = pet(cub, 9);
  // The three large numbers are the costs of levels 9, 10 and 11, so one call climbs to 12 and 7
  // points remain.
  one->increaseEXP(450 + 500 + 605 + 7);
  EXPECT_EQ(one->getLevel(), 12);
  EXPECT_EQ(one->getEXP(), 7);
  // A loss stops at 0 and takes no level away.
  one->increaseEXP(-100);
  EXPECT_EQ(one->getEXP(), 0);
  EXPECT_EQ(one->getLevel(), 12);
  // The first round climbs to the highest level, the second starts there. Both must drop the
  // surplus rather than keep it.
  for (int i = 0; i < 2; ++i) {
    one->increaseEXP(INT_MAX);
    EXPECT_EQ(one->getLevel(), Pet::MAX_LEVEL);
    EXPECT_EQ(one->getEXP(), 0);
  }
}

TEST_F(PetGrowthTest, LevelsLeadToHigherStagesOnly) {
  // One call may pass two stages, as from cub to cub + 2 at level 31, but a pet without an owner
  // stops after the first. A low level doesn't lead back, and level 75 doesn't lead to the last
  // stage.
  const struct {
    int from, level;
    bool owned;
    int to;
  } cases[] = {{cub, 15, true, cub},         {cub, 16, true, cub + 1},        {cub, 31, true, cub + 2},
               {cub, 31, false, cub + 1},    {cub + 2, 20, true, cub + 2},    {grown, 60, true, grown},
               {cub + 1, 75, true, cub + 2}, {nextChain, 16, true, nextChain}};
  for (const auto& [from, level, owned, to] : cases) {
    Json::Value json = saved(from, 1);
    json["ferity"] = owned;
    json["comprehension"] = 0;  // prevents the pet from learning skills
    const Ref<Pet> one(Pet::createFromJson(json));
    // Lowers HP to 5, so that full HP afterwards can only come from the new level.
    one->rest(5, 5, {});
    one->setLevel(level);
    EXPECT_EQ(one->getPetID(), to) << from << " at " << level;
    // HP per level grows with the stage: a cub raised to 31 reaches stage 3 and has 100 + 10 * 31
    // * 3 = 1030.
    const auto factor = static_cast<float>(from == nextChain ? 1 : to - cub + 1);
    EXPECT_EQ(one->getSumHPBase(), 100 + 10 * static_cast<float>(level) * factor);
    EXPECT_EQ(one->getHP(), one->getSumHPBase()) << "a new level refreshes it";
  }
}

TEST_F(PetGrowthTest, LastStageNeedsPills) {
  // Each row breaks one condition: level, stage, a kind that is already the last, or the pills. In
  // the last row neither a sword nor the 0 of an empty place counts as a pill.
  const struct {
    int kind, level;
    std::vector<int> pills;
    Pet::Evolution answer;
  } cases[] = {{cub + 2, 59, {pill}, Pet::LEVEL_TOO_LOW},
               {cub + 1, 60, {pill}, Pet::STAGE_TOO_LOW},
               {grown, 60, {pill}, Pet::NEVER},
               {cub + 2, 60, {}, Pet::NO_PILLS},
               {cub + 2, 60, {sword, 0}, Pet::NO_PILLS}};
  for (const auto& [kind, level, pills, answer] : cases) {
    const Ref<Pet> one = pet(kind, level);
    EXPECT_EQ(one->superEvolution(pills), answer) << kind << " at " << level;
    EXPECT_EQ(one->getPetID(), kind);
  }

  const Ref<Pet> one = pet(cub + 2, 70);
  // The position in the list is the slot: the pill at index 4 lands in slot 4, and the zeros leave
  // the other slots without one.
  EXPECT_EQ(one->superEvolution({0, 0, 0, 0, pill}), Pet::EVOLVED);
  EXPECT_EQ(one->getPetID(), grown);
  EXPECT_EQ(one->getLevel(), 70);
  EXPECT_EQ(one->getTrionesSlotState(4), pill);
  EXPECT_EQ(one->getTrionesSlotState(0), Pet::OPEN);
  EXPECT_EQ(one->getComprehension(), 4);
  EXPECT_TRUE(one->isSkillHasLearned(210040));
  // The usual maximum of 20 becomes the minimum, and the pill in slot 4 adds 5 to the upper limit.
  EXPECT_TRUE(20 <= one->getHPQualifications() && one->getHPQualifications() <= 20 + 5) << "as the pill allows";
  EXPECT_EQ(one->getHP(), one->getSumHPBase());
}

TEST_F(PetGrowthTest, RebornPetStartsAgainAsElite) {
  // The unary plus yields plain ints, so both entries have the same tuple type. A pet of stage 3
  // goes back to the cub at level 1, while a grown one keeps its kind and restarts at 60.
  for (const auto& [from, to, level] : {std::tuple{cub + 2, +cub, 1}, {+grown, +grown, 60}}) {
    const Ref<Pet> one = pet(from, 64);
    for (const int id : {210030, 290, 200502}) one->learnSkill(id);
    one->rebirth();
    EXPECT_EQ(one->getPetID(), to);
    EXPECT_EQ(one->getLevel(), level);
    EXPECT_TRUE(one->getIsElite());
    EXPECT_EQ(one->isSkillHasLearned(210030), to == grown) << "the cub doesn't know it";
    EXPECT_TRUE(one->isSkillHasLearned(210000) && one->isSkillHasLearned(290) && one->isSkillHasLearned(200502));
    // Rebirth draws from the upper part of the elite range: at least 20, the best of an ordinary
    // pet, and at most 26.
    EXPECT_TRUE(20 <= one->getHPQualifications() && one->getHPQualifications() <= 26);
  }
}

TEST_F(PetGrowthTest, PerfectPetHasTheBestValuesAndDoesntEvolve) {
  // Level 75 would lead a cub to later stages, but this pet must remain a cub.
  const Ref<Pet> one(Pet::createPerfectPet(cub, 75));
  EXPECT_EQ(one->getPetID(), +cub);
  EXPECT_TRUE(one->isAllQualificationsReachMax());
  EXPECT_EQ(one->getLearnedSkill().size(), 6 + 6 + 2u);
  // The base of 100, the best elite growth of 26 for 75 levels, and 20 from skills make 2070.
  EXPECT_EQ(one->getSumHPBase(), 100 + 26 * 75 + (2 * 4 + 3 * 4)) << "with what its skills add";
  EXPECT_EQ(one->getHP(), one->getSumHPBase());
}

TEST_F(PetGrowthTest, LifePointsAreLostAndRestored) {
  // Life stays between 0 and 100: 80 + 50 gives 100 and 80 - 200 gives 0, which means death. HP
  // decides the state after a revival: with 9 the pet rests, with 0 it is still badly hurt.
  const struct {
    int life;
    float hp;
    Pet::TameState state;
    int more, left;
    Pet::TameState next;
  } cases[] = {{80, 9, Pet::RESTING, 50, 100, Pet::RESTING},    {80, 9, Pet::FIGHTING, 5, 85, Pet::FIGHTING},
               {80, 0, Pet::FIGHTING, -1, 79, Pet::BADLY_HURT}, {80, 9, Pet::FIGHTING, -200, 0, Pet::DEAD},
               {0, 9, Pet::DEAD, 10, 10, Pet::RESTING},         {0, 0, Pet::DEAD, 10, 10, Pet::BADLY_HURT}};
  for (const auto& row : cases) {
    Json::Value json = saved(cub, 1);
    json["lifetime"] = row.life;
    json["tamestate"] = row.state;
    const Ref<Pet> one(Pet::createFromJson(json));
    // HP must be set before the life changes, because the next state depends on it.
    one->rest(row.hp, 0, {});
    one->increaseLife(row.more);
    EXPECT_EQ(one->getLifeTime(), row.left);
    EXPECT_EQ(one->getTameState(), row.next) << row.life << " and " << row.more;
  }
}

// --- Skills

TEST_F(PetGrowthTest, ValuesOfSkills) {
  const Ref<Pet> one = pet(cub + 1, 20);  // at stage 2, with spirit power and bone level 2
  EXPECT_EQ(one->getSkillEffectValueByID(200500), 0) << "not learnt";
  const float before = one->getSumStr();
  one->learnAllSkills();
  // The first worth is 8 + 12 = 20, the same 20 that the strength gains below. Skill 210010 has no
  // such value and yields 0.
  const std::pair<int, float> cases[] = {{200500, 2 * 2 * 2 + 3 * 2 * 2}, {200504, .07f}, {200505, .5f}, {210010, 0}};
  for (const auto& [id, worth] : cases) EXPECT_FLOAT_EQ(one->getSkillEffectValueByID(id), worth) << id;
  EXPECT_EQ(one->getBuffSkillDurationByID(290), 40);
  // A skill without a duration answers -1, not 0.
  EXPECT_EQ(one->getBuffSkillDurationByID(200500), -1);
  // The level stays at 20 but is set again before the comparison, so the gain in strength comes
  // from the skills and not from growth.
  one->setLevel(20);
  EXPECT_EQ(one->getSumStr(), before + 20);
}

TEST_F(PetGrowthTest, ResetKeepsTheBasicSkill) {
  // The new skills are drawn at random, so a single round would prove little.
  for (int i = 0; i < 50; ++i) {
    const Ref<Pet> one = pet(cub, 1);
    for (const int id : {210010, 290, 291, 292}) one->learnSkill(id);
    one->resetSkill();
    EXPECT_EQ(one->getLearnedSkill().front(), 210000);
    EXPECT_LE(one->getLearnedSkill().size(), 1 + 3u) << "as many as it comprehends";
  }
}

TEST_F(PetGrowthTest, BooksTeachAtMostFourSkillsAndOnlyBetterOnes) {
  // The id tells type and grade: 300032 would be type 3, grade 2. The checks below rely on this to
  // tell a better book from one of another type.
  for (int type = 1; type <= 5; ++type)
    for (int grade = 1; grade <= 2; ++grade)
      skill(300000 + type * 10 + grade, R"("effect_flag": 1, "skill_type": )" + std::to_string(type));
  const Ref<Pet> one = pet(cub, 1);
  std::string text;
  // No skill has the id 1, so the book is refused with a reason and nothing is learnt.
  EXPECT_FALSE(one->learnPassiveSkill(1, &text));
  EXPECT_EQ(text, "学所技能信息错误");
  EXPECT_TRUE(one->learnPassiveSkill(300011, &text));
  EXPECT_EQ(text, "学习成功！");
  // The better book takes the place of the weaker one of its type, so the list still has one entry
  // at the end. Going back to the weaker book is refused.
  EXPECT_TRUE(one->learnPassiveSkill(300012, &text));
  EXPECT_EQ(text, "学习更高等级的技能成功！");
  EXPECT_FALSE(one->learnPassiveSkill(300011, &text));
  EXPECT_EQ(text, "同类技能只能学习更高品质的！");
  EXPECT_EQ(one->getLearnedPassiveSkill().size(), 1u);

  Json::Value json = saved(cub, 1);
  // Four types are known, and 300011 is listed twice. A fifth type has to push one out, and the
  // repeated entry must not make the list longer than four.
  json["passiveskill"] = parse("[300031, 300011, 300021, 300041, 300011]");
  // Which skill gives way is random, hence the repetition. The new one must be at the end of the
  // list whichever it replaces.
  for (int i = 0; i < 20; ++i) {
    const Ref<Pet> wise(Pet::createFromJson(json));
    EXPECT_TRUE(wise->learnPassiveSkill(300051, &text));
    const auto& known = wise->getLearnedPassiveSkill();
    EXPECT_EQ(known.size(), 4u);
    EXPECT_EQ(known.back(), 300051);
    EXPECT_NE(text.find("被替换！"), std::string::npos);
  }
}

TEST_F(PetGrowthTest, SomeBooksWorkOnceAndSomeOnlyInFights) {
  skill(300001, R"("effect_flag": 1, "skill_type": 1, "effect": [[15, 20], [19, 50], [4, 0.1]])");
  skill(300002, R"("effect_flag": 2, "skill_type": 2, "effect": [[15, 20], [19, 50]])");
  // With flag 1, life rises by 20 to 70 and HP by 50. With flag 2 the same numbers must not show
  // outside a fight, so life stays at 50 and HP at 110.
  for (const auto& [id, life, hp] : {std::tuple{300001, 70, 50.f}, {300002, 50, 0.f}}) {
    Json::Value json = saved(cub, 1);
    json["lifetime"] = 50;
    const Ref<Pet> one(Pet::createFromJson(json));
    one->learnPassiveSkill(id, nullptr);
    EXPECT_EQ(one->getLifeTime(), life);
    EXPECT_EQ(one->getSumHPBase(), 110 + hp);
    // The gain in life is already part of the saved lifetime. Applying the skill again on loading
    // would make 70 into 90.
    EXPECT_EQ(Ref<Pet>(Pet::createFromJson(one->serializedJsonValue()))->getLifeTime(), life) << "not once more";
  }
}

// --- Gear and pills

TEST_F(PetGrowthTest, EightPiecesMakeASuit) {
  skill(300001, R"("effect_flag": 1, "effect": [[20, 0.5]])");
  Json::Value json = saved(grown, 10);
  json["passiveskill"].append(300001);
  const Ref<Pet> one(Pet::createFromJson(json));
  // The weakest piece sets the grade of the suit, here 3. countOfGrade counts pieces of at least
  // the given grade: 7, 7, 8 and 9 make four.
  const int degrees[] = {5, 3, 5, 6, 7, 7, 8, 9};
  for (int type = 1; type <= 7; ++type) wear(*one, type, degrees[type - 1]);
  // Seven pieces are no suit yet, so the strength has just the 10 points of each piece and no
  // percentage.
  EXPECT_EQ(one->getSuitGrade(), 0);
  EXPECT_EQ(one->getSumStr(), 200 + 70);
  wear(*one, 8, degrees[7]);
  EXPECT_EQ(one->getSuitGrade(), 3);
  EXPECT_EQ(one->countOfGrade(7), 4);
  EXPECT_FLOAT_EQ(one->getSumStr(), 280 * 1.15f);
  // The pieces add 80 to 100 + 400, which gives 580. The passive skill multiplies that by 1.5 and
  // the suit by 1.1, so 957 is expected.
  const float hp = (100 + 10 * 10 * 4 + 80) * 1.5f * 1.1f;
  // Each refresh must start from the base values. If it built on the last result, the factors
  // would pile up.
  for (int i = 0; i < 3; ++i, one->refreshEquipPropertiesToPet())
    EXPECT_NEAR(one->getSumHPBase(), hp, .1f) << "however often it is reckoned";
  EXPECT_NEAR(Ref<Pet>(Pet::createFromJson(one->serializedJsonValue()))->getSumHPBase(), hp, .1f);
  EXPECT_EQ(Pet::getSuitBenefitRateBySuitGrade(STR, 99), 35);
  EXPECT_EQ(Pet::getSuitBenefitRateBySuitGrade(MP_RECOVER, 10), 0);
}

TEST_F(PetGrowthTest, NewPieceReplacesTheOldOne) {
  // One piece is merely created, the other is put into the bag. Only the second may be worn.
  const Ref<QZItem> stray(createItemByID(piece + 1)), owned(get(piece + 1));
  EXPECT_FALSE(pet(cub + 2, 60)->equipEightDiagrams(static_cast<QZPetEquipItem*>(owned.get()))) << "too young";
  const Ref<Pet> one = pet(grown, 60);
  EXPECT_FALSE(one->equipEightDiagrams(static_cast<QZPetEquipItem*>(stray.get())))
      << "the player doesn't own this piece";
  EXPECT_TRUE(one->equipEightDiagrams(static_cast<QZPetEquipItem*>(owned.get())));
  EXPECT_FALSE(bag().containsItem(owned));

  // Gear from saved data also returns to the bag.
  const Ref<Pet> back(Pet::createFromJson(one->serializedJsonValue()));
  // The Ref keeps the old piece alive and known to the test while it moves from the pet to the bag
  // and back.
  const Ref<QZItem> worn(back->getEquipItemByType(1));
  ASSERT_TRUE(worn);
  const Ref<QZItem> next = wear(*back, 1);
  while (!bag().isFull()) get(sword);
  EXPECT_TRUE(bag().containsItem(worn));
  // The bag is full now, so the exchange can work only if the new piece leaves its cell before the
  // old one needs it.
  EXPECT_TRUE(back->equipEightDiagrams(static_cast<QZPetEquipItem*>(worn.get())));
  EXPECT_TRUE(bag().containsItem(next)) << "in the cell that has become free";
  EXPECT_EQ(back->getPetEquips().size(), 1u);
}

TEST_F(PetGrowthTest, PillsInStarSlotsRaiseTheLimits) {
  std::string why;
  EXPECT_FALSE(pet(cub + 2, 60)->feedPillToPet(pill, 0, &why));
  EXPECT_EQ(why, "非超进化宠物不能服用涅槃丹 ");
  const Ref<Pet> one = pet(grown, 60);
  EXPECT_EQ(one->getMaxHPQualifications(), 20);
  EXPECT_TRUE(one->feedPillToPet(pill, 0, &why));
  // A twinPill is of the same type as a pill, so the two together reach the limit of two per type.
  // Both raise the HP limit by 5 and that of comprehension by 1.
  EXPECT_TRUE(one->feedPillToPet(twinPill, 1, &why));
  EXPECT_EQ(one->getMaxHPQualifications(), 20 + 5 + 5);
  EXPECT_EQ(one->getMaxComprehension(), 4 + 2);
  EXPECT_EQ(one->getMinComprehension(), 2);

  int changes = 0;
  const Ref<Object> ear(new Object);
  observe(ear.get(), QZ_EVENT_PET_INFO_CHANGED, [&](Object*) { ++changes; });
  one->openTrionesSlot(2);
  // The slot is open already, so this second call must not report another change.
  one->openTrionesSlot(2);
  EXPECT_EQ(changes, 1) << "or a slot that was paid for isn't saved";
  // The observer holds a reference to the local counter, so it has to go before the test ends.
  forget(ear.get(), QZ_EVENT_PET_INFO_CHANGED);
  // Slot 3 is closed, while 9 and -1 don't exist. These rows use otherPill, because a third one of
  // the first type would be refused for its type as well.
  const struct {
    int pill, slot;
    const char* why;
  } refused[] = {{sword, 2, "请使用涅槃丹"},
                 {otherPill, 3, "请选择有效的七星槽"},
                 {otherPill, 9, "请选择有效的七星槽"},
                 {otherPill, -1, "请选择有效的七星槽"},
                 {pill, 2, "同种类型的丹药最多吃2个哦,亲~"}};
  for (const auto& row : refused) {
    EXPECT_FALSE(one->feedPillToPet(row.pill, row.slot, &why));
    EXPECT_EQ(why, row.why) << row.pill << " in " << row.slot;
  }
  EXPECT_EQ(one->getTrionesSlotState(2), Pet::OPEN);
  // The pill replaces the twinPill in slot 1, so there are still two of that type and the limit
  // isn't exceeded. The twinPill is available again afterwards.
  EXPECT_TRUE(one->feedPillToPet(pill, 1, &why)) << "in the place of one of its type";
  EXPECT_EQ(amountOf(twinPill), 1u);
  // Opening a slot that holds a pill must not empty it.
  one->openTrionesSlot(1);
  EXPECT_EQ(one->getTrionesSlotState(1), pill);
}

// --- Saved data

TEST_F(PetGrowthTest, SavedPetIsRestored) {
  skill(300001, R"("effect_flag": 1)");
  const Ref<Pet> one = pet(grown, 60);
  one->feedPillToPet(pill, 1, nullptr);
  one->learnPassiveSkill(300001, nullptr);
  one->learnSkill(290);
  wear(*one, 3, 2);
  Json::Value json = one->serializedJsonValue();
  // An unknown key must survive loading and saving, or an older game would delete it from the
  // player's data.
  json["newer"] = 7;  // data of a newer version
  // The way through text shows that nothing depends on types which exist only in memory.
  const Ref<Pet> back(Pet::createFromJson(parse(jsonText(json))));
  ASSERT_TRUE(back);
  EXPECT_EQ(jsonText(back->serializedJsonValue()), jsonText(json));
  EXPECT_EQ(back->getSumHPBase(), one->getSumHPBase());
  EXPECT_EQ(back->calculateFightPower(), one->calculateFightPower());
  EXPECT_TRUE(json["iselite"].isInt()) << "so others read it";
  // An empty list of passive skills is left out altogether.
  EXPECT_FALSE(pet(cub, 1)->serializedJsonValue().isMember("passiveskill"));
}

TEST_F(PetGrowthTest, OldAndDamagedDataAreRepaired) {
  // Level 99 is cut to 75, and the fraction of 123.75 is dropped, so HP is 123 + 750 = 873.
  Json::Value old = saved(cub, 99);
  old["basehp"] = 123.75;
  const Ref<Pet> one(Pet::createFromJson(old));
  EXPECT_TRUE(one->isOwned());
  EXPECT_EQ(one->getLevel(), Pet::MAX_LEVEL);
  EXPECT_EQ(one->getSumHPBase(), 123 + 10 * 75);
  // Data without slots of its own gets a default: 1 for the first two, 0 for the rest, and -1 for
  // an index on either side of the range.
  for (int slot = -1; slot <= Pet::SLOTS; ++slot)
    EXPECT_EQ(one->getTrionesSlotState(slot), slot < 0 || slot == Pet::SLOTS ? -1 : slot < 2) << slot;

  // The keys come from a valid pet, so a field added to saved() is covered too. An empty value
  // stands for a missing key; the others have the wrong type.
  for (const std::string& key : saved(cub, 1).getMemberNames())
    for (const char* value : {"", "null", "{}", R"("many")"}) {
      Json::Value broken = saved(cub, 1);
      broken.removeMember(key);
      // The array makes a complete document of a bare value such as null, and [0] takes the value
      // out again.
      if (*value) broken[key] = parse("[" + std::string(value) + "]")[0];
      EXPECT_EQ(Pet::createFromJson(broken), nullptr) << key << " " << value;
    }
  EXPECT_EQ(Pet::createFromJson(saved(209, 1)), nullptr) << "nobody knows its kind";
  EXPECT_EQ(Pet::createFromJson(parse("[1]")), nullptr);
  Json::Value worn = saved(grown, 60);
  // Only 504201 is gear: 7 is no object, {} names no item, and 500001 is something else. They are
  // ignored when dressing the pet but must be kept for saving.
  worn["petequips"] = parse(R"([7, {}, {"A2": 500001}, {"A2": 504201}])");
  const Ref<Pet> dressed(Pet::createFromJson(worn));
  EXPECT_EQ(dressed->getPetEquips().size(), 1u);
  EXPECT_EQ(dressed->serializedJsonValue()["petequips"].size(), 4u) << "a newer game may know the others";
}

TEST_F(PetGrowthTest, PowerInAFight) {
  Json::Value json = saved(cub, 1);
  for (const char* key : {"basehp", "basemp", "basestr", "basedef", "hpimprove", "mpimprove", "strimprove",
                          "defimprove", "comprehension", "spiritpower", "bonelevel"})
    json[key] = 0;
  json["skill"].clear();
  EXPECT_EQ(Ref<Pet>(Pet::createFromJson(json))->calculateFightPower(), 1020);
  // The sum is 8740. Its first two terms, 1000 + 20, are what the pet above has left when its
  // values are 0 and it knows no skills.
  EXPECT_EQ(pet(cub, 1)->calculateFightPower(), 1000 + 20 + 100 + 7000 + 400 + 200 + 8 + 12);
}

/// Each change must be reported, since only then the pet is saved and sent to the server.
TEST_F(PetGrowthTest, EachChangeIsReported) {
  skill(300001, "");
  // The last stage needs setLevel(60) first, since a pet of stage 2 can't take that step.
  const struct {
    const char* what;
    void (*change)(Pet& one);
  } cases[] = {{"a stage", [](Pet& one) { one.setLevel(31); }},
               {"the last stage", [](Pet& one) { one.setLevel(60), one.superEvolution({pill}); }},
               {"a rebirth", [](Pet& one) { one.rebirth(); }},
               {"other talents", [](Pet& one) { one.resetSpecialAttribute(); }},
               {"other skills", [](Pet& one) { one.resetSkill(); }},
               {"a book", [](Pet& one) { one.learnPassiveSkill(300001, nullptr); }}};
  const Ref<Object> ear(new Object);
  bool heard;
  observe(ear.get(), QZ_EVENT_PET_LIST_CHANGED, [&](Object*) { heard = true; });
  for (const auto& [what, change] : cases) {
    // A new pet for each row keeps the changes apart. The flag is cleared after the pet is made,
    // so that its creation can't count as the report.
    const Ref<Pet> one = pet(cub + 1, 20);
    heard = false;
    change(*one);
    EXPECT_TRUE(heard) << what;
  }
  forget(ear.get(), QZ_EVENT_PET_LIST_CHANGED);
}

}  // namespace
