// A minimal town, without anything special.
#include "Classes/town/walkable_scene.h"

#include "Classes/data/levels/level_data.h"
#include "tests/account/role_at_play.h"

namespace {

// Counts the calls of updateMarks() and lets the test reach the board that is open.
class Village : public WalkableScene {
 public:
  int marks = 0;
  const BoardPlace& getBoards() const { return boards_; }

 private:
  QZTownLayer* createGround() override {
    constexpr unsigned kAnyLevel = 100901;
    return QZTownLayer::createWithLevelData(gameData().getData<QZLevelData>(kAnyLevel));
  }
  std::vector<Ref<QZRoleObj>> people() override { return {}; }
  void updateMarks() override { ++marks; }
};

TEST_F(RoleAtPlay, ChangesOnABoardAreSavedWhenItCloses) {
  const Ref<Village> village = make<Village>();
  village->startLoading();
  runFrames(40);
  director().replaceScene(village);
  runFrames(3);
  // Counts the uploads so far. Starting the game may cause some, so the test compares with
  // `before` rather than with zero.
  const auto saves = [this] { return server.receivedRequests("savedata").size(); };
  const size_t before = saves();

  ASSERT_TRUE(village->switchToBoard(BOARD_BAG, {}));
  EXPECT_FALSE(village->switchToBoard(BOARD_BAG, {})) << "it is open already";
  // A change to save while the board is open. The frames after it show that the change alone
  // uploads nothing.
  bag().setSpirit(bag().getSpirit() + 7);
  runFrames(3);
  EXPECT_EQ(saves(), before);
  // The cast to a reference throws if the board lacks the protocol, so the test can't go on with a
  // null pointer. Closing must cause one upload and one update of the marks.
  dynamic_cast<QZBoardProtocol&>(*village->getBoards().getBoard()).close();
  runFrames(5);
  EXPECT_FALSE(village->getBoards().getBoard());
  EXPECT_EQ(village->marks, 1);
  EXPECT_EQ(saves(), before + 1);
}

}  // namespace
