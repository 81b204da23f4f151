// Simulated players in duels against copies. The third rival of the list counts as equal to the player: a good player
// should usually win, a casual one shouldn't, and no duel may be over too fast.
//   ./test Humans                some duels of the first hero
//   RIVAL=900004 ./test Humans   against another rival (server/people.cpp)
//   TEST_WORD=soak build/checked/duels_tests --gtest_filter='*Humans*'   fifteen duels of each hero
#include "Classes/battle/duels/pk_scene.h"
#include "Classes/features/duels/pk_manager.h"
#include "tests/battle/human_player.h"
#include "tests/folder.h"
#include "tests/soak.h"

namespace {

struct Who {
  int hero, level;           // `level`: where the player fights usually, which gives the hero's level
  bool isHardToPlay = true;  // with other heroes casual players do as well as practised ones
};
constexpr Who kPlayers[] = {{1, 700030}, {2, 700022}, {3, 700047, false}, {4, 700022, false}, {5, 700047}};

struct Outcome {
  int duels = 0, won = 0;
  float shortest = 60;
};

struct HumansTest : testing::TestWithParam<Who> {
  void SetUp() override {
    if (GetParam().hero > 1 && !Soak::isWanted()) GTEST_SKIP();
    setenv("GAME_HERO", std::to_string(GetParam().hero).c_str(), 1);
  }
  void TearDown() override { unsetenv("GAME_HERO"); }

  static Outcome play(const HumanPlayer::Habits& habits) {
    constexpr size_t kEqual = 2;
    const Folder folder;
    LevelRun run(GetParam().level, folder.folder);
    Outcome outcome;
    const int duels = Soak::isWanted() ? 15 : 5;
    while (outcome.duels < duels) {
      pks().fetchPKInformationFromServer(false);
      run.wait(1);
      const char* rival = std::getenv("RIVAL");
      pks().startPKGameWithRival(rival ? std::atoi(rival) : pks().getPKRivalList().at(kEqual).rid.raw(), true);
      run.waitFor(GameStates::STATE_PK);
      srand48(++outcome.duels);
      constexpr float kCountIn = 4.2f;
      run.wait(kCountIn);
      const Ref<FightScene> fight(&run.getScene());
      HumanPlayer player(run, habits);
      while (fight->getGameTimeInSecs() < 60 && QZGameObj::isFightable(fight->getCurRole())) {
        bool lives = false;
        fight->forEachFoe(POOL_ENEMIES, [&](const QZGameObj& foe) { lives |= !foe.isDead(); });
        if (!lives || !player.fight()) break;
      }
      outcome.shortest = std::min(outcome.shortest, fight->getGameTimeInSecs());
      const int before = pks().getPlayerPoint();
      while (run.getGame().getState() != GameStates::STATE_TOWN) run.wait();
      run.wait(2);
      outcome.won += pks().getPlayerPoint() > before;
      std::cout << "duel " << outcome.duels << ": " << fight->getGameTimeInSecs() << " s, "
                << (pks().getPlayerPoint() > before ? "won" : "lost") << std::endl;
    }
    return outcome;
  }
};

TEST_P(HumansTest, GoodPlayerBeatsAnEqualRival) {
  const Outcome outcome = play(HumanPlayer::kPractised);
  EXPECT_GT(outcome.won * 2, outcome.duels);
  EXPECT_GE(outcome.shortest, 20);
}

TEST_P(HumansTest, CasualPlayerUsuallyLosesToAnEqualRival) {
  if (!GetParam().isHardToPlay) GTEST_SKIP();
  const Outcome outcome = play(HumanPlayer::kCasual);
  EXPECT_LT(outcome.won * 2, outcome.duels);
  EXPECT_GE(outcome.shortest, 20);
}

INSTANTIATE_TEST_SUITE_P(Heroes, HumansTest, testing::ValuesIn(kPlayers),
                         [](const auto& who) { return std::to_string(who.param.hero); });

}  // namespace
