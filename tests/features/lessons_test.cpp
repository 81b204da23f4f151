// The game's lessons, followed by a player who touches only what the guide points to.
#include <algorithm>

#include "Classes/battle/game_scene.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/pets/wild/wild_pets.h"
#include "Classes/town/guild/guild_town_scene.h"
#include "Classes/town/town_scene.h"
#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/worldmap/world_map_scene.h"
#include "tests/features/learner.h"

namespace {

// The accessory that the player forges in a lesson. Tests check that it is owned once and ends up
// worn.
constexpr int kForged = 511202;

struct LessonsTest : Learner {
  // A lesson may leave the item in the bag or on the hero, so worn pieces are added to the amount
  // in the bag.
  static unsigned owned(int id) {
    unsigned worn = 0;
    for (const auto& piece : bag().getEquipedItems()) worn += piece->getData()->id == static_cast<unsigned>(id);
    return getAmountInBag(id) + worn;
  }
};

// One role grows through all the levels, so lessons learnt at a lower level stay complete at the
// next one. At level 1 the lesson on the world map is still open, and from level 2 on it is marked
// as complete.
TEST_F(LessonsTest, NoLessonLocksTheScreen) {
  for (const int level : {1, 2, 3, 4, 5, 6, 8, 35, 40}) {
    hero().setLevel(level);
    if (level > 1) player().markGuideSequenceComplete(900000);  // the lesson on the world map
    for (int visit = 0; visit < 3; ++visit) {                   // some lessons leave the town
      enter(QZTownScene::create());
      EXPECT_TRUE(follow()) << "locked in step " << player().getCurrentGuideStepID();
    }
    // Sequence id 0 means that no lesson is running. A lesson that was left half done would still
    // show its id here.
    EXPECT_EQ(player().getCurrentGuideSequenceID(), 0u) << level;
  }
  // These are the lessons that kLessonCases starts in the town, except 900029 and 900030, which
  // need level 60 and a certain pet.
  for (const unsigned lesson : {900021, 900018, 900022, 900023, 900037, 900020, 900024, 900015, 900026, 900036, 900038})
    EXPECT_TRUE(player().isGuideSequenceComplete(lesson)) << lesson;
  // The town was entered three times per level, and the forged item must still exist exactly once.
  EXPECT_EQ(owned(kForged), 1u);
}

/// In the town, the street scrolls while the hero walks to a board. The guide must still point to it.
TEST_F(LessonsTest, GuideFollowsTheScrollingStreet) {
  constexpr unsigned kToTheBoard = 900318;
  constexpr int kAWhile = 75;
  // The director outlives this test, so the frame size is kept here and put back at the end.
  const Size frame = director().getFrameSize();
  const auto show = [](Size size) {
    director().setFrameSize(size);
    director().setDesignSize({480, 320}, Director::Keep::height);
  };
  // At 1200 to 540 the frame is 2.2 times as wide as high, while the design size of 480 to 320 has
  // a ratio of 1.5.
  show({1200, 540});
  hero().setLevel(15);
  player().markGuideSequenceComplete(900000);
  enter(QZTownScene::create());
  // follow() checks the step before it touches anything, so it returns with this step shown and
  // not yet obeyed. It also returns true if no lesson appears for a while, which is why the loop
  // below checks the step again.
  EXPECT_TRUE(follow(6, kToTheBoard));
  // A touch can set the hero walking and the street scrolling. The target's place is read anew for
  // each try, so a guide that stayed behind would make all six touches miss. The condition also
  // protects the call of guide(), which may be null once the step is over.
  for (int touches = 0; touches < 6 && player().getCurrentGuideStepID() == kToTheBoard; ++touches)
    obey(*guide()), runFrames(kAWhile);
  EXPECT_NE(player().getCurrentGuideStepID(), kToTheBoard);
  show(frame);
}

TEST_F(LessonsTest, MissionBoardStaysOpenIfARewardWaits) {
  hero().setLevel(4);
  // All other lessons are complete, so what happens in the town comes from 900037 alone.
  for (const auto& record : gameData().queryDataListByType(GUIDE_SEQUENCE_DATA))
    if (record->id != 900037) player().markGuideSequenceComplete(record->id);
  levels().passSubLevel(700001, 1);  // the goal of the first mission
  enter(QZTownScene::create());
  EXPECT_TRUE(follow());
  // The board must still be a direct child of the scene after the lesson has ended.
  EXPECT_TRUE(std::ranges::any_of(scene->getChildren(),
                                  [](auto& child) { return dynamic_cast<QZBoardFrameLayer*>(child.get()); }));
}

// The loop stops when at most one slot is free, so gifts and forged items find hardly any room.
// The lessons must still come to an end.
TEST_F(LessonsTest, FullBagLocksNoLesson) {
  hero().setLevel(13);
  player().markGuideSequenceComplete(900000);
  while (bag().bagFreeVolume() > 1) bag().addItemToBag(511101, 1u);
  for (int visit = 0; visit < 2; ++visit) {
    enter(QZTownScene::create());
    EXPECT_TRUE(follow()) << "locked in step " << player().getCurrentGuideStepID();
  }
}

TEST_F(LessonsTest, ForgedItemIsWornFromAnyPageOfTheBag) {
  hero().setLevel(5);
  player().markGuideSequenceComplete(900000);
  // Each 511101 takes a slot of its own, which the loop in the test above also relies on. One page
  // full of them pushes the forged item off the first page.
  for (int thing = 0; thing < BAG_SIZE_PER_PAGE_; ++thing) bag().addItemToBag(511101, 1u);
  for (int visit = 0; visit < 2; ++visit) {
    enter(QZTownScene::create());
    EXPECT_TRUE(follow());
  }
  EXPECT_EQ(bag().equipedItemDataID(QZEquipItem::ACCESSORY), static_cast<unsigned>(kForged));
}

TEST_F(LessonsTest, SkippingAllLessonsUnlocksTheFeaturesOfALevel) {
  // Skipping opens the pets at once, but karma and artifacts also depend on the level, so they
  // stay closed until the hero reaches it.
  for (const auto& record : gameData().queryDataListByType(GUIDE_SEQUENCE_DATA)) player().skipGuideSequence(record->id);
  EXPECT_TRUE(player().isPetModuleOpen());
  EXPECT_FALSE(player().isKarmaOpened() || player().isArtifactOpen());
  hero().setLevel(QZPlayer::ARTIFACT_OPENS);
  EXPECT_TRUE(player().isKarmaOpened() && player().isArtifactOpen());
}

TEST_F(LessonsTest, EquipsTheBestWeaponForTheHero) {
  constexpr unsigned kLesson = 900016, kBest = 511002, kForLevel20 = 511004, kOfAnotherHero = 511022;
  hero().setLevel(10);
  // At level 10, the second weapon is still too high for the hero and the third belongs to another
  // one. The first is therefore the best that can be worn, whatever the others are worth.
  for (const unsigned id : {kBest, kForLevel20, kOfAnotherHero}) bag().addItemToBag(id, 1u);
  EXPECT_TRUE(player().equipRequiredItemForGuide(kLesson));
  EXPECT_EQ(bag().equipedItemDataID(QZEquipItem::WEAPON), kBest);
  EXPECT_FALSE(player().equipRequiredItemForGuide(kLesson)) << "the hero already has the best one";
}

// --- Interrupted lessons

StepwiseScene* town() { return QZTownScene::create(); }
// These functions return the base class so that they fit the `place` pointer of LessonCase.
StepwiseScene* worldMap() { return QZWorldMapScene::createWithDesc(qzGetWorldMapDesc(WORLD_MAP_MAIN)); }
StepwiseScene* level() { return QZGameScene::createWithLevelID(700001); }

// Records the level as passed without playing it.
void win(int level) { levels().passSubLevel(level, 1); }
void takeIn(unsigned pet) {
  constexpr int kGrown = 60;
  pets().catchPet(Pet::createPerfectPet(pet, kGrown));
}

/// Beats all enemies until a lesson begins. With `meetsPet`, there is also a wild pet.
void fight(Learner& learner, bool meetsPet) {
  // The limit ends the loop if no lesson ever begins. The test then fails at its own check instead
  // of hanging.
  constexpr int kLongest = 900;
  constexpr float kDeadly = 1e9f;
  // The cast isn't checked, so this may be used only where the scene is a game scene, as in the
  // cases with `level`.
  auto& fight = static_cast<QZGameScene&>(*learner.scene);
  const Ref<QZRoleObj> hero(fight.getCurRole());
  static_cast<QZMovableObj&>(*hero).setPosition({200, 60});
  for (int frame = 0; frame < kLongest && !learner.guide(); ++frame) {
    // The foes are collected before any of them is hurt, because a death could change the pool
    // while it is being walked through. The Refs keep them alive until the end of the frame.
    std::vector<Ref<QZGameObj>> foes;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      fight.forEachFoe(pool, [&](QZGameObj& foe) { foes.emplace_back(&foe); });
    // Wild pets are taken out of the list so that they aren't beaten with the enemies. The number
    // removed tells whether one is there, and a new one is placed only if it isn't.
    const bool isThere = std::erase_if(foes, [](auto& foe) { return dynamic_cast<QZPetObject*>(foe.get()); }) > 0;
    if (meetsPet && !isThere) placeWildPet(Pet::create(210), *hero);
    for (const auto& foe : foes) foe->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, kDeadly, false);
    // Heals the hero in every frame, so that the enemies don't end the fight before the lesson
    // begins.
    hero->increaseHP(kDeadly, false);
    learner.runFrames(1);
  }
}

constexpr const char* kGuild = R"({"point": 100, "guild": {"gname": "青云盟", "levels": {"601004": 1, "601006": 1}}})";
StepwiseScene* guildTown() {
  // Each request gets three frames for its reply, and the guild must be known before the player
  // asks to enter its town.
  guilds().requestGuildInfo(), OwnServer::runFrames(3);
  guilds().requestToEnterMyGuildTown(), OwnServer::runFrames(3);
  return QZGuildTownScene::create();
}
void lookAbout(Learner& learner) { learner.runFrames(20); }
// The building is a template argument because `arrive` is a plain function pointer and can't carry
// a value of its own.
template <int building>
void goInto(Learner& learner) {
  static_cast<QZGuildTownScene&>(*learner.scene).gotoBuildingAndShowBoard(building);
  learner.runFrames(5);
}

/// Place and conditions in which each lesson begins.
const struct LessonCase {
  unsigned lesson;
  int level = 1;
  // Runs after the other lessons are marked as complete and before the role is saved, so its
  // changes survive a restart.
  void (*prepare)() = [] {};
  StepwiseScene* (*place)() = town;
  // Runs after the scene was entered, again after every restart, and brings about what the lesson
  // waits for, such as a fight or an open board.
  void (*arrive)(Learner& learner) = [](Learner&) {};
  unsigned otherOpenLesson = 0;  ///< another lesson that isn't complete yet
  const char* gift = "{}";       ///< changes the role on the server
} kLessonCases[] = {
    {900000, 1, [] {}, worldMap},
    {900025, 2, [] { win(700001); }, worldMap},
    {900016, 10, [] { win(700001), win(700002), bag().addItemToBag(511005, 1u); }, worldMap},
    {900035, 35, [] {}, worldMap, [](Learner&) {}, 900036},
    {900021, 1, [] {}, town, [](Learner&) {}, 900000},
    {900020, 5},
    {900024, 5},
    {900015, 8},
    {900026, 8},
    {900018, 2},
    {900022, 6},
    {900023, 3},
    {900037, 4},
    {900036, 35},
    {900038, 40},
    {900029, 60, [] { takeIn(212); }},
    {900030, 60, [] { takeIn(213); }},
    {900004, 4, [] { bag().setSpirit(20000); }, level, [](Learner& learner) { fight(learner, false); }},
    {900008, 5, [] { bag().addItemToBag(500001, 1u); }, level, [](Learner& learner) { fight(learner, true); }},
    {900017, 5, [] { bag().addItemToBag(500001, 1u); }, level, [](Learner& learner) { fight(learner, true); }},
    {900031, 50, [] {}, guildTown, lookAbout, 900032, R"({"guild": {"gname": "青云盟"}})"},
    {900032, 50, [] {}, guildTown, goInto<GUILD_WAREHOUSE>, 0, kGuild},
    {900033, 50, [] { player().setPoints(100); }, guildTown, goInto<GUILD_ALTAR>, 0, kGuild},
    {900034, 50, [] {}, guildTown, lookAbout, 0,
     R"({"guild": {"gname": "青云盟", "levels": {"601004": 1}, "invasion": -5}})"}};

// The test creates a role with begin(), goes to the lesson with arrive(), cuts it off with
// startAgain() and then arrives again. During all this, look() records what the role owns, so that
// a gift received twice shows up as a higher amount.
struct InterruptedLessonTest : Learner, testing::WithParamInterface<LessonCase> {
  using Things = std::map<unsigned, long long>;
  static constexpr unsigned kSpirit = 0, kPoints = 1, kPets = 2;  // keys of `Things` that aren't items
  // Two looks of 20 frames without a lesson are enough here, while the default waits for six.
  static constexpr int kSoon = 2;

  // Sums the amounts by item id, since one id can fill several slots. Gear worn by pets counts
  // too, or an item would seem to vanish when a lesson puts it on a pet.
  static Things has() {
    Things all{{kSpirit, bag().getSpirit()}, {kPoints, player().getPoints()}, {kPets, pets().getPets().size()}};
    const auto add = [&](const QZItem& item) { all[item.getData()->id] += item.getAmount(); };
    for (const auto& item : bag().getOwnedItems()) add(*item);
    for (const auto& pet : pets().getPets())
      for (const auto& piece : pet->getPetEquips()) add(*piece);
    return all;
  }
  // follow() calls this every 20 frames. Keeping the highest amount means that a gift still counts
  // after the lesson has used it up.
  void look() override {
    for (const auto& [thing, amount] : has()) most[thing] = std::max(most[thing], amount);
  }

  /// Creates a role that has completed all other lessons.
  void begin() {
    most.clear();
    login().createNewRole(1, "青云");
    runFrames(5);
    player().finishShowHelp(kHelp);
    hero().setLevel(GetParam().level);
    // Starts from zero so that the amount of spirit depends on the case alone: 900004 then sets it
    // to 20000 in its prepare().
    bag().setSpirit(0);
    for (const auto& record : gameData().queryDataListByType(GUIDE_SEQUENCE_DATA))
      if (record->id != GetParam().lesson && record->id != GetParam().otherOpenLesson)
        player().markGuideSequenceComplete(record->id);
    server.give(json(GetParam().gift));
    GetParam().prepare();
    // All bits of -1 are set, so every part of the role is marked for saving. The role must reach
    // the server here, because startAgain() drops whatever hasn't been sent.
    saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
    saves().sendUserDataToServer({});
    runFrames(5);
  }
  void arrive() {
    enter(GetParam().place());
    GetParam().arrive(*this);
  }
  /// Ends the game as if the phone had died: nothing is written any more, and replies don't arrive. Then starts it
  /// again.
  void startAgain() {
    // The connection goes first, so that nothing done during the shutdown below can still reach
    // the server. The scene is released before leave(), and guide() returns null until a new one
    // is entered.
    httpClient().close();
    QZSaveLoadManager::purgeSharedManager();
    game().setStateForcely(QZGlobalManager::STATE_LOGIN);
    scene = nullptr;
    leave();
    comeBack();
    runFrames(5);
  }
  void followToTheEnd() {
    EXPECT_TRUE(follow(kSoon)) << "locked in step " << player().getCurrentGuideStepID();
    EXPECT_TRUE(isLearnt());
  }
  bool isLearnt() const { return player().isGuideSequenceComplete(GetParam().lesson); }

  // Highest amounts seen since begin(). Restarts don't clear it, so gifts from before and after an
  // interruption are compared together.
  Things most;
};

/// Interrupts the lesson in each of its steps. If the player only reads, the system ends the game. If they do
/// something, the phone dies right after it, or while the result opens. Then the player starts the lesson again.
TEST_P(InterruptedLessonTest, GivesNothingTwiceAndLocksNothing) {
  begin();
  arrive();
  EXPECT_TRUE(guide()) << "it doesn't begin";
  // The first run isn't interrupted. What it yields at most is the limit for all the runs below.
  followToTheEnd();
  const Things once = most;
  constexpr int kAtOnce = 1, kWhileItOpens = 12;
  const auto expectNoMore = [&] {
    // Compares function pointers: `level` is the function above that creates the fight. In those
    // cases only the number of pets is compared.
    const bool fights = GetParam().place == level;  // the player also finds items in a fight
    for (const auto& [thing, amount] : most)
      if (!fights || thing == kPets) EXPECT_LE(amount, once.contains(thing) ? once.at(thing) : 0) << thing;
  };
  for (const int frames : {kAtOnce, kWhileItOpens})
    for (const unsigned step : _GUIDE_SEQ_DATA_BY_ID(GetParam().lesson)->steps) {
      SCOPED_TRACE("ended in step " + std::to_string(step) + ", after " + std::to_string(frames));
      if (isLearnt()) begin();  // a lesson counts as complete before its last steps
      arrive();
      // This is also true if the lesson ended before reaching the step, and then the check for a
      // guide below skips the rest.
      EXPECT_TRUE(follow(kSoon, step)) << "locked in step " << player().getCurrentGuideStepID();
      if (!guide()) continue;  // the step has ended on its own
      if (guide()->getGuideSequence()->getCurrentStep()->isInteractionStep())
        obey(*guide()), runFrames(frames);
      else
        game().pause();
      startAgain();
      expectNoMore();
    }
  // If the lesson is already learnt, there may be no scene after the restart. follow() then sees
  // no guide for 40 frames and returns true.
  if (!isLearnt()) arrive();
  followToTheEnd();
  expectNoMore();
}
// The lesson's id becomes the name of the test, so two cases for the same lesson would clash.
INSTANTIATE_TEST_SUITE_P(Each, InterruptedLessonTest, testing::ValuesIn(kLessonCases),
                         [](const auto& info) { return std::to_string(info.param.lesson); });

// A lesson added to the game data fails here until it has both a starter and an entry in
// kLessonCases.
TEST_F(LessonsTest, EachLessonHasAStarterAndATestCase) {
  for (const auto& record : gameData().queryDataListByType(GUIDE_SEQUENCE_DATA)) {
    EXPECT_TRUE(Lessons::hasStarter(record->id)) << record->id;
    EXPECT_TRUE(std::ranges::any_of(kLessonCases, [&](auto& one) { return one.lesson == record->id; })) << record->id;
  }
}

}  // namespace
