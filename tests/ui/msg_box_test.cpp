/*
 * Opens message boxes, error alerts and bulletins, and checks which touches and events close them
 * and what they report. Boxes announce a clicked button through an event, questions call a
 * function, and errors go to the handler registered for their domain. Opening and closing are
 * animated, so time is played after each step before the scene is examined.
 */
#include "Classes/ui/windows/msg_box.h"

#include "Classes/app/global_manager.h"
#include "Classes/lib/registry.h"
#include "Classes/net/error.h"
#include "Classes/ui/windows/answer.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

struct MsgBoxTest : UiTest {
  // Handlers and the game's state live in the shared manager, so it is discarded before the next
  // test.
  ~MsgBoxTest() override { QZGlobalManager::purgeSharedManager(); }

  Node* top() { return scene->getChildren().back(); }
  std::string said() { return std::exchange(heard, {}); }
  std::string heard;
};

TEST_F(MsgBoxTest, BlocksEverythingElse) {
  struct Guide : Layer {  // a layer in front of the box, which is asked early
    // This layer claims every touch that it is offered. The box still hears its buttons only if it
    // is asked even earlier.
    bool init() override { return setTouchPriority(-8000), setTouchEnabled(true), true; }
    bool touchBegan(Touch*) override { return true; }
  };
  const Ref<Node> observer = Node::create();
  observe(observer, QZ_EVENT_UI_MSG_BOX_BTN_CLICKED,
          [this](Object* button) { heard += std::to_string(dynamic_cast<Node*>(button)->getTag()); });
  auto* box = QZMsgBox::createWithTextAndWhetherNeedBtn("?", nullptr, true);
  scene->addChild(QZAlertLayer::createWithTextAndConfirmBtn("!", nullptr, true));
  scene->addChild(box);
  scene->addChild(make<Guide>(), 1);
  play(1);
  // The alert is on the stage too, but only the message box is counted.
  EXPECT_EQ(QZMsgBox::countOnStage(), 1);
  const Point ok = middleOf(buttonIn(box, QZMsgBox::TAG_OK)->getCore());
  press(ok);
  move({10, 10});
  release({10, 10});
  EXPECT_EQ(said(), "") << "the finger went off it";
  tap(ok);
  EXPECT_EQ(said(), "3");
  play(.3f);
  // OK, with tag 3, leaves the box where it is, while Cancel, with tag 4, takes it away.
  EXPECT_TRUE(box->getParent()) << "closing it is its owner's affair";
  tap(buttonIn(box, QZMsgBox::TAG_CANCEL));
  EXPECT_EQ(said(), "4");
  play(.3f);
  EXPECT_EQ(QZMsgBox::countOnStage(), 0);
}

TEST_F(MsgBoxTest, AnEventClosesIt) {
  // The references keep removed boxes alive, so that their parents can be checked.
  Ref<QZMsgBox> boxes[3];
  for (auto& box : boxes) {
    box = QZMsgBox::createWithTextAndOKBtn("!", nullptr, true);
    scene->addChild(box);
  }
  // The first box only ignores the closing event; the second can't be closed at all.
  boxes[0]->setClosableByEventCommand(false);
  boxes[1]->setClosable(false);
  play(1);
  post(QZ_EVENT_UI_COMMAND_MSG_BOX_TO_CLOSE);
  play(.3f);
  EXPECT_TRUE(boxes[0]->getParent() && boxes[1]->getParent());
  EXPECT_FALSE(boxes[2]->getParent());
}

TEST_F(MsgBoxTest, AQuestionIsAnsweredOnce) {
  for (int tag : {QZMsgBox::TAG_CANCEL, QZMsgBox::TAG_OK}) {
    confirm("是否花费50点券重置？", [this] { heard += "ok"; });
    play(1);
    QZSingleButton* button = buttonIn(top(), tag);
    tap(button);
    // No frame runs between the two taps, so the second one meets a box that is only about to
    // close. It must not answer again.
    tap(button);
    play(.3f);
    EXPECT_TRUE(scene->getChildren().empty());
  }
  EXPECT_EQ(said(), "ok");
}

TEST_F(MsgBoxTest, ErrorsAreShownAndConfirmed) {
  struct Handler : Object, QZErrorHandler {
    bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError*) override {
      return heard += std::to_string(option.getOption()), true;
    }
    std::string heard;
  };
  const Ref<Handler> handler = fresh<Handler>();
  // The name matches the domain of the error made below, which is how the error finds its handler.
  game().registerErrorHandler("MAIL", handler);
  const auto show = [&] {
    auto* error = make<QZError>(QZError::ERROR_ACTION, "MAIL", "邮件已删除");
    Node* alert = game().showErrorAlert(error, true, QZGlobalManager::ALERT_OK_CANCEL);
    play(1);
    return alert;
  };
  for (int tag : {QZMsgBox::TAG_OK, QZMsgBox::TAG_CANCEL, QZMsgBox::TAG_CLOSE}) {
    tap(buttonIn(show(), tag));
    play(.3f);
  }
  // OK gives option 1; Cancel and the close button both give 2.
  EXPECT_EQ(std::exchange(handler->heard, {}), "122");
  // The manager needs to know how to make the login scene before the state changes to it.
  const Creator<Scene> login(QZGlobalManager::SCENE_LOGIN, Scene::create);
  game().setState(QZGlobalManager::STATE_LOGIN);  // the title screen has blue windows
  play(1.5f);
  for (int tag : {0, 1, 1000}) {
    tap(buttonIn(show(), tag));
    play(.6f);
  }
  EXPECT_EQ(handler->heard, "122");
  // The change of state has replaced the fixture's scene, so the running one is asked for.
  EXPECT_TRUE(game()._getRunningScene()->getChildren().empty());
}

TEST_F(MsgBoxTest, AnnouncementsRunAndDisappear) {
  game().showScrollingBulletin("服务器将于今晚维护");
  play(2);
  const Ref<Node> bulletin = top();
  game().showScrollingBulletin("祝您游戏愉快");
  // A minute is enough for the first announcement to run through and leave.
  play(60);
  EXPECT_FALSE(bulletin->getParent());
}

}  // namespace
