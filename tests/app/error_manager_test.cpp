/*
 * Checks who hears of an error and what happens to the scene afterwards. Handlers are registered
 * by tag with a shared manager, and a recording handler writes down each call, so the order can be
 * compared as text. The other tests show a failure tip on a fake stage, let time pass and look at
 * the game's state before and after the tip has ended. The manager outlives each test, so handlers
 * must be removed or destroyed.
 */
#include "Classes/app/requests/error_manager.h"

#include <gtest/gtest.h>

#include "Classes/lib/reply_codes.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/app/neighbours.h"
#include "tests/app/stage.h"

namespace {

using G = QZGlobalManager;

// Writes down each call. With `handlesAll` set it claims the error in the first step, and the
// later calls for that error don't reach it.
struct RecordingHandler : Object, QZErrorHandler {
  bool prophaseHandleAllError(const QZError* error) override {
    heard += error->getErrorTag() + " ";
    return handlesAll;
  }
  void prophaseHandleActionError(const QZError*) override { heard += "refused "; }
  void anaphaseHandleDataError(QZAnaphaseHandleOption option, const QZError*) override {
    heard += "data " + std::to_string(option.getOption());
  }
  bool handlesAll = false;
  std::string heard;
};

TEST(ErrorManagerTest, HandlersGetEachErrorOfTheirTagsOnce) {
  const Ref<RecordingHandler> first = new RecordingHandler, second = new RecordingHandler;
  auto* manager = QZErrorManager::sharedManager();
  // The first handler is registered for A twice but must hear each error once.
  for (const char* tag : {"A", "A", "B"}) manager->registerErrorHandler(tag, first);
  manager->registerErrorHandler("A", second);
  EXPECT_EQ(manager->getLastRegistedErrorHandler(), second.get());
  second->handlesAll = true;
  manager->throwError(make<QZError>(QZError::ERROR_ACTION, "A", ""));
  // This second phase goes straight to the data handler: `first` adds "data 2" without the tag B
  // before it.
  make<QZError>(QZError::ERROR_DATA, "B", "")->anaphaseHandle(QZAnaphaseHandleOption(2));
  EXPECT_EQ(first->heard, "A refused data 2");
  EXPECT_EQ(second->heard, "A ");

  // Erasing by handler removes it from all its tags, and erasing by tag removes all handlers of
  // that tag. Afterwards only `second` is left for A.
  manager->eraseHandler(first);
  manager->eraseHandler("B");
  { manager->registerErrorHandler("A", Ref<RecordingHandler>(new RecordingHandler)); }  // destroyed at once
  manager->throwError(make<QZError>(QZError::ERROR_ACTION, "A", ""));
  EXPECT_EQ(first->heard, "A refused data 2");
  EXPECT_EQ(second->heard, "A A ");
  manager->eraseHandler("A");
}

struct FailureTipTest : testing::Test, FakeStage, FakeNeighbours {
  FailureTipTest() { go(G::STATE_TO_WORLD_MAP); }
  QZErrorManager* manager = QZErrorManager::sharedManager();
};

TEST_F(FailureTipTest, SceneChangesAfterTheTipHasEnded) {
  const struct {
    void (*fail)(QZErrorManager&);
    G::GLOBAL_STATE then;
  } cases[] = {
      {[](QZErrorManager& m) { m.showStringTipAndReturnToHomeTown("破"); }, G::STATE_TO_TOWN},
      {[](QZErrorManager& m) { m.showStringTipAndReturnWorldMap("破"); }, G::STATE_TO_WORLD_MAP},
      {[](QZErrorManager&) { reportFailure(AfterFailure::homeTown, "破"); }, G::STATE_TO_TOWN},
      {[](QZErrorManager& m) { m.showStringTipAndReturnMainScene("破", false); }, G::STATE_LOGIN},
  };
  for (const auto& [fail, then] : cases) {
    // Each row starts in the state that the row before has led to, so the state is read anew here.
    const auto before = game().getState();
    fail(*manager);
    // A second failure while a tip is shown must neither add a tip nor change where the first one
    // leads.
    manager->showStringTipAndReturnToHomeTown("another");
    ASSERT_EQ(tips().size(), 1u);
    EXPECT_EQ(labelOf(tips()[0])->getString(), "破");
    // The scene may change only between 1.8 and 2.1 seconds after the failure, which gives the
    // player time to read the tip.
    play(1.8f);
    EXPECT_EQ(game().getState(), before);
    play(.3f);
    EXPECT_EQ(game().getState(), then);
  }
}

/// The alert's OK button is the only way to the title. If the tip changed the scene, the alert would be gone.
TEST_F(FailureTipTest, TipsDontChangeTheSceneDuringAKickOut) {
  manager->showStringTipAndReturnToHomeTown("您已退出原有仙盟，将返回村庄");
  QZError* error = make<QZError>(QZError::ERROR_ACTION, "", "请重新登录");
  error->setActionErrorCode(codes::thrownOut);
  game().kickOutByError(error);
  // Three seconds are longer than a tip needs to change the scene, so the state would differ by
  // now if the tip still had its effect.
  play(3);
  EXPECT_EQ(game().getState(), G::STATE_WORLD_MAP);
  EXPECT_TRUE(tapButton(QZAlertLayer::TAG_OK));
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
}

TEST_F(FailureTipTest, SomeTipsDontChangeTheScene) {
  // The same call with false leads to the title, as in the table above; with true it only shows
  // the tip.
  manager->showStringTipAndReturnMainScene("破", true);
  EXPECT_EQ(labelOf(tips().at(0))->getString(), "破");
  play(3);
  EXPECT_EQ(game().getState(), G::STATE_WORLD_MAP);
}

}  // namespace
