// Whole levels in the scene that the player sees, with his own hero. Around it all screens are fakes.
#include "Classes/account/login_manager.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/battle/game_scene.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/level_data.h"
#include "Classes/heroes/role_obj.h"
#include "engine/files/files.h"
#include "engine/platform/keys.h"
#include "tests/app/stage.h"
#include "tests/folder.h"
#include "tests/net/play.h"

namespace {

using G = QZGlobalManager;

struct LevelFight : ServerTest {
  LevelFight() {
    files().setWritablePath(folder.folder);
    files().setSearchPaths({"build/assets/images/hd"});
    unsetenv("GAME_DATA_KEY");  // the tables have one of their own
    EXPECT_TRUE(QZDataManager::sharedManager()->loadDataBases()) << Folder::said;
    setenv("GAME_DATA_KEY", "12345678", 1);
    QZSaveLoadManager::sharedManager()->loadBaseData();
    Creator<Scene>(G::SCENE_BATTLE, []() -> Scene* {
      return QZGameScene::createWithLevelID(G::sharedManager()->getCurrentLevelId());
    });
    game().observeEvents();
    game().setState(G::STATE_LOGIN);
    QZLoginManager::sharedManager()->signInAsGuest();
    runFrames(5);
    QZLoginManager::sharedManager()->createNewRole(1, "青云");
    runFrames(5);
    EXPECT_EQ(game().getState(), G::STATE_TO_TOWN) << Folder::said;
    srand48(1);
  }
  ~LevelFight() override {
    files().setWatcher(nullptr);
    scene = nullptr;
    G::purgeSharedManager();
    director().clear();
    QZSaveLoadManager::purgeSharedManager();
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
  }

  G& game() { return stage.game(); }
  void enter(unsigned level) {
    game().gotoPlayLevel(level);
    scene = dynamic_cast<QZGameScene*>(game().getNextScene());
    ASSERT_TRUE(scene);
    scene->startLoading();
    for (int i = 0; i < 100 && game().getState() != G::STATE_BATTLE; ++i) runFrames(1);
    ASSERT_EQ(game().getState(), G::STATE_BATTLE) << Folder::said;
  }
  static void key(const char* name, bool down) { events().post(down ? kKeyDown : kKeyUp, box(std::string(name))); }
  static void strike(const char* name) { key(name, true), key(name, false); }

  /// To the right, with all that he can. Answers how long it took, in seconds.
  float win(float atMost) {
    key("right", true);
    int frame = 0;
    for (const int last = static_cast<int>(atMost * 30); game().getState() == G::STATE_BATTLE && frame < last; ++frame) {
      scene->getCurRole()->setInvincibleEnabled(true, 1);
      if (frame % 10 == 0) strike("attack");
      if (frame % 100 == 5) strike(frame % 200 == 5 ? "skill1" : "skill2");
      if (frame % 250 == 45) strike("jump");
      runFrames(1);
    }
    return static_cast<float>(frame) / 30;
  }

  Folder folder;
  FakeStage stage;
  Ref<QZGameScene> scene;
};

TEST_F(LevelFight, ReadsNothingAfterItsFirstFrame) {
  enter(700001);
  runFrames(1);
  std::string read;
  files().setWatcher([&](std::string_view name) { read += std::string(name) + "\n"; });
  win(300);
  files().setWatcher(nullptr);
  EXPECT_EQ(game().getState(), G::STATE_BATTLE_RESULT);
  EXPECT_EQ(read, "");
}

}  // namespace
