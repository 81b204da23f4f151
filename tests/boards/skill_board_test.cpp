// PICTURES=/tmp ./test SkillBoard  saves pictures.
#include "Classes/boards/skills/skill_board.h"

#include "Classes/account/hiring.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "tests/boards/stage.h"

namespace {

/// Another hero fights in place of the player's.
struct Hirer : Hiring {
  bool getIsUsingHireRole() const override { return skills; }
  QZSkillManager* getSkillManager() const override { return skills; }
  Ref<QZSkillManager> skills;
} hirer;

// Starts each test with the shared skill manager set up for hero 1 and 10,000 spirit. The manager
// is a singleton, so the destructor purges it, after the board and the scene are gone, and drops
// the hired hero's one as well. Tests learn or drag skills and compare the slots as a string.
struct SkillBoardTest : BoardTest<QZSkillBoardLayer> {
  SkillBoardTest() {
    skills().init(1);
    skills().setRole(player().getHero());
    bag().setSpirit(10'000);
  }
  ~SkillBoardTest() override {
    board = nullptr;
    scene->removeAllChildren();
    QZSkillManager::purgeSharedManager();
    hirer.skills = nullptr;
  }
  static QZSkillManager& skills() { return *QZSkillManager::sharedManager(); }
  // Goes through the midpoint, so the board sees a movement before the release. The time at the
  // end lets the skill settle.
  void drag(Point from, Point to) {
    press(from);
    move((from + to) / 2);
    move(to);
    release(to);
    play(.3f);
  }
  /// Returns the skill in each slot.
  static std::string lying(const QZSkillManager& whose = skills()) {
    std::string all;
    // Slots count from 1 here but from 0 in the array of points below: slots[0] is where slot 1
    // lies.
    for (int slot = 1; slot <= QZSkillManager::kSlots; ++slot) {
      const QZSkillObj* skill = whose.getInitiativeSkillObjByIndex(slot);
      all += skill ? std::to_string(skill->getSkillID()) + " " : "- ";
    }
    return all;
  }
  const Point slots[5] = {{73, 216}, {125, 216}, {73, 171}, {125, 171}, {128, 102}};
};

TEST_F(SkillBoardTest, SkillsCanBeDraggedBetweenSlots) {
  for (const int skill : {1100, 1110, 1120}) EXPECT_TRUE(skills().learnSkill(skill));
  open();
  const Point nowhere{300, 60};
  // Each row starts from what the row before left, so their order matters. In the third, 1110 is
  // dropped far away while slots 3 and 5 are empty, and lands in 5, the nearer one. In the fourth,
  // the drop is 60 beside slot 4, which is full, and 1100 stays where it was although slot 3 is
  // free.
  const struct {
    Point from, to;
    const char *why, *then;
  } drags[] = {{slots[0], slots[1], "they change places", "1110 1100 1120 - - "},
               {slots[2], slots[3] + Point{9, 9}, "an empty slot", "1110 1100 - 1120 - "},
               {slots[0], nowhere, "an empty slot draws it from anywhere", "- 1100 - 1120 1110 "},
               {slots[1], slots[3] + Point{60, 0}, "a full one doesn't", "- 1100 - 1120 1110 "},
               {slots[0], slots[1], "there is nothing", "- 1100 - 1120 1110 "},
               {slots[1], slots[1] + Point{5, 5}, "it comes back", "- 1100 - 1120 1110 "}};
  for (const auto& [from, to, why, then] : drags) {
    drag(from, to);
    EXPECT_EQ(lying(), then) << why;
  }
  EXPECT_TRUE(skills().learnSkill(1200));
  EXPECT_EQ(lying(), "1200 1100 - 1120 1110 ") << "the first free one";
  play(.3f);
}

TEST_F(SkillBoardTest, ShowsWhyASkillCantBeLearned) {
  bag().setSpirit(150);
  open();
  tap({300, 55});
  // The first skill costs 100 of the 150 spirit. The 50 left don't pay for the next one, and the
  // refusal must not take them.
  EXPECT_EQ(lying(), "1100 - - - - ");
  tap({364, 199});  // centres the next skill
  play(.5f);
  tap({300, 55});
  EXPECT_EQ(told(), "灵魂不足 ");
  EXPECT_EQ(bag().getSpirit(), 50);
  play(2.5f);
}

TEST_F(SkillBoardTest, HiredHeroCantLearn) {
  const auto before = Provider<Hiring>::exchange([]() -> Hiring* { return &hirer; });
  EXPECT_TRUE(skills().learnSkill(1100));
  // A manager of its own beside the shared one, with another skill, so each can be checked
  // separately.
  hirer.skills = fresh<QZSkillManager>();
  hirer.skills->init(2);
  EXPECT_TRUE(hirer.skills->learnSkill(2120));
  open();
  tap({300, 55});
  // Neither the button for learning nor this one may open a question, so the board stays the last
  // child of the scene.
  tap({99, 51});
  play(.5f);
  EXPECT_EQ(scene->getChildren().back(), board) << "no question";
  EXPECT_EQ(lying(), "1100 - - - - ");
  drag(slots[0], slots[3]);
  // Moving skills between slots still works for the hired hero, and it changes the hired manager,
  // not the player's.
  EXPECT_EQ(lying(*hirer.skills), "- - - 2120 - ");
  hirer.skills = nullptr;
  Provider<Hiring>::exchange(before);
}

}  // namespace
