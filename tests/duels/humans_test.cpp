// What a duel against a copy is like for people. The third rival of the list counts as the player's equal: who plays
// well beats him more often than not, who plays casually doesn't; and none of it is over before one has seen why.
//   ./test Humans        some duels of each; ./test soak: fifteen
#include "Classes/battle/duels/pk_scene.h"
#include "Classes/features/duels/pk_manager.h"
#include "tests/battle/human_player.h"
#include "tests/folder.h"
#include "tests/soak.h"

namespace {

constexpr int kLevelOf43 = 700030;

struct Outcome {
  int duels = 0, won = 0;
  float shortest = 60;
};

struct HumansTest : testing::Test {
  static Outcome play(const HumanPlayer::Habits& habits) {
    constexpr size_t kEqual = 2;
    const Folder folder;
    LevelRun run(kLevelOf43, folder.folder);
    Outcome outcome;
    const int duels = Soak::isWanted() ? 15 : 5;
    while (outcome.duels < duels) {
      pks().fetchPKInformationFromServer(false);
      run.wait(1);
      pks().startPKGameWithRival(pks().getPKRivalList().at(kEqual).rid, true);
      for (int frames = 0; run.getGame().getState() != GameStates::STATE_PK && frames < 900; ++frames) run.wait();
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

TEST_F(HumansTest, WhoPlaysWellBeatsHisEqual) {
  const Outcome outcome = play(HumanPlayer::kPractised);
  EXPECT_GT(outcome.won * 2, outcome.duels);
  EXPECT_GE(outcome.shortest, 20);
}

TEST_F(HumansTest, WhoPlaysCasuallyMostlyLosesToHim) {
  const Outcome outcome = play(HumanPlayer::kCasual);
  EXPECT_LT(outcome.won * 2, outcome.duels);
  EXPECT_GE(outcome.shortest, 20);
}

}  // namespace
