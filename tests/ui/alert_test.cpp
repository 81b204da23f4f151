/*
 * Tests alert windows on a stage: which window gets a tap, what its owner hears, when it goes
 * away, and how its layout follows its content. `ask` opens an alert under a tag, and `play` lets
 * time pass for animations. `Owner` collects the calls as text, and `said` returns and clears it,
 * so each check sees only what came since the last one. The last test is about the lifetime of
 * sprite sheets instead.
 */
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/ui/windows/blue_alert_layer.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

/// Records its calls: "1:3" is button 3 of the window with tag 1.
struct Owner : Object, QZWndLayerDelegate {
  using QZWndLayerDelegate::onComponentTouchedByTag;
  // Writes the call down before it runs `onHeard`. If that closes the window and causes another
  // call, the outer one still stands first.
  void onComponentTouchedByTag(Layer* window, int tag) override {
    heard += std::to_string(window->getTag()) + ':' + std::to_string(tag) + ' ';
    if (onHeard) onHeard(window, tag);
  }
  std::string said() { return std::exchange(heard, {}); }

  std::string heard;
  std::function<void(Layer*, int)> onHeard;
};

struct AlertTest : UiTest {
  // `tag` is both what `isOpen` looks for and what `Owner` writes down. The alert gets time to
  // open before a test taps it.
  QZAlertLayer* ask(int tag, bool hideClose = true, QZWndLayerDelegate* delegate = nullptr) {
    auto* alert = QZAlertLayer::createWithTextAndOKCancelBtn("?", delegate, hideClose);
    scene->addChild(alert, 0, tag);
    play(1);
    return alert;
  }
  bool isOpen(int tag) { return scene->getChildByTag(tag) != nullptr; }

  Ref<Owner> owner{fresh<Owner>()};
};

TEST_F(AlertTest, TheTopmostAlertBlocksAllTouches) {
  int boardTaps = 0;
  auto* below = button(0, "btn_common_green_m.png", "btn_text_confirm.png", [&](Object*) { ++boardTaps; });
  lay(*scene, {{below, at(50, 40)}});
  play(.1f);
  tap(below);
  EXPECT_EQ(boardTaps, 1);

  QZAlertLayer* first = ask(1, false, owner);
  ask(2, false, owner);
  tap(below);
  // The owner hears "2:2", not "1:2": the tap at this place reaches the upper window, and 2 is the
  // tag of the close button.
  tap(buttonIn(first, QZAlertLayer::TAG_CLOSE));  // covered by that of the second alert
  play(.3f);
  EXPECT_EQ(boardTaps, 1);
  EXPECT_EQ(owner->said(), "2:2 ");
  EXPECT_FALSE(isOpen(2));

  // With the second alert gone, the first one gets taps again. It reports cancel (4) and OK (3)
  // but stays open.
  tap(buttonIn(first, QZAlertLayer::TAG_CANCEL));
  tap(buttonIn(first, QZAlertLayer::TAG_OK));
  EXPECT_EQ(owner->said(), "1:4 1:3 ") << "the owner decides what becomes of it";
  tap(buttonIn(first, QZAlertLayer::TAG_CLOSE));
  // Too short for the closing to end, so the next two taps fall into it. The owner hears nothing,
  // and the window still covers the board.
  play(.1f);
  tap(buttonIn(first, QZAlertLayer::TAG_OK));
  tap(below);
  EXPECT_EQ(owner->said(), "") << "closing";
  // Now 0.3 have passed since the tap on the close button. Only at the end of the closing does the
  // owner hear of it, and the board can be tapped again.
  play(.2f);
  EXPECT_EQ(owner->said(), "1:2 ");
  tap(below);
  EXPECT_EQ(boardTaps, 2);
}

// OK makes the owner call `close(false)`, which reports the close button at once, inside the first
// call. The owner then removes the window, so the alert must outlive both calls.
TEST_F(AlertTest, TheOwnerMayCloseItDuringACall) {
  owner->onHeard = [](Layer* window, int tag) {
    if (tag == QZAlertLayer::TAG_OK) static_cast<QZAlertLayer*>(window)->close(false);
    if (tag == QZAlertLayer::TAG_CLOSE) window->removeFromParent();
  };
  tap(buttonIn(ask(1, true, owner), QZAlertLayer::TAG_OK));
  EXPECT_EQ(owner->said(), "1:3 1:2 ");
  EXPECT_FALSE(isOpen(1));
}

// Nobody else can close an alert without a delegate. While its close button is visible, OK leaves
// it open; once that is hidden, OK has to close it, or the player would be stuck.
TEST_F(AlertTest, ButtonsCloseAnAlertWithoutDelegateAndCloseButton) {
  QZAlertLayer* alert = ask(1, false);
  tap(buttonIn(alert, QZAlertLayer::TAG_OK));
  play(.3f);
  EXPECT_TRUE(isOpen(1));
  alert->setCloseButtonVisible(false);
  tap(buttonIn(alert, QZAlertLayer::TAG_OK));
  play(.3f);
  EXPECT_FALSE(isOpen(1));
}

TEST_F(AlertTest, ALongTextDoesntCoverTheButtons) {
  for (const size_t signs : {4, 30, 120, 4000}) {
    std::string question;
    // Appends a whole sign of several bytes, so `signs` isn't the length of the string.
    for (size_t i = 0; i < signs; ++i) question += "您";
    for (auto* alert : {QZAlertLayer::createWithTextAndOKCancelBtn(question, nullptr, false),
                        QZAlertLayer::createWithTextAndCountDownAndOkCancelBtn(question, nullptr, false)}) {
      const Node* background = alert->getChildByTag(QZAlertLayer::TAG_BACKGROUND);
      const Rect words = background->getChildByTag(QZAlertLayer::TAG_TEXT)->getBoundingBox();
      // The close button and parts with smaller tags are left out: the text may overlap them.
      for (const auto& part : background->getChildren())
        if (part->getTag() > QZAlertLayer::TAG_CLOSE && part->getTag() != QZAlertLayer::TAG_TEXT)
          EXPECT_FALSE(words.intersects(boxOf(*part))) << signs << " signs, part " << part->getTag();
      EXPECT_LE(words.maxY(), background->getContentSize().height);
      // The limit holds for 4000 signs too, so the window can't simply grow with its text.
      EXPECT_LE(background->getContentSize().height, 300);
    }
  }
}

TEST_F(AlertTest, ALongNoticeKeepsItsButtonOnTheScreen) {
  std::string notice;
  for (int line = 1; line <= 40; ++line) notice += std::to_string(line) + '\n';
  const auto expectOnScreen = [&](Node* alert, int tag) {
    scene->addChild(alert);
    play(1);
    // The button is wholly on the screen if its lower left and upper right corners are.
    const Rect screen({}, director().getWinSize()), button = boxOnStage(*buttonIn(alert, tag)->getCore());
    EXPECT_TRUE(screen.contains(button.origin) && screen.contains({button.maxX(), button.maxY()})) << button.minY();
  };
  expectOnScreen(QZAlertLayer::createWithTextAndConfirmBtn(notice, nullptr, true), QZAlertLayer::TAG_OK);
  expectOnScreen(QZBlueAlertLayer::createWithAlertStyle(QZBlueAlertLayer::ALERT_CONFIRM, notice),
                 QZBlueAlertLayer::kConfirmTag);
}

TEST_F(AlertTest, TheWindowGrowsWithItsRows) {
  QZAlertLayer* alert = ask(1);
  Node* background = alert->getChildByTag(QZAlertLayer::TAG_BACKGROUND);
  const Rect text = background->getChildByTag(QZAlertLayer::TAG_TEXT)->getBoundingBox();
  // The distance from the text to the top edge of a window 150 high. It must stay the same when
  // rows are added.
  const float above = 150 - text.maxY();
  std::string enabled;
  for (float height : {20.f, 30.f, 40.f}) {
    Node* row = Node::create();
    row->setContentSize({height * 10, height});
    row->setTag(static_cast<int>(height));
    // Each row writes its height when enabled and "-" when disabled, which shows who was called
    // and in what order.
    alert->addLinearSubview(row, [&, height](bool on) { enabled += on ? std::to_string(int(height)) : "-"; });
  }
  // The widest row is 40 * 10 = 400, and 1.2 * 400 = 480.
  EXPECT_FLOAT_EQ(background->getContentSize().width, 480) << "1.2 times the widest row";
  // 90 is the height of all rows: 20 + 30 + 40.
  EXPECT_FLOAT_EQ(background->getContentSize().height, above + text.size.height + 5 + 90 + 80);
  // Rows are centred in the widest one: (400 - 200) / 2 = 100. Below the first row lie the other
  // two, 30 + 40 = 70.
  EXPECT_EQ(alert->getLinearSubviewByTag(20)->getPosition(), (Point{100, 70})) << "the first one on top";
  EXPECT_EQ(alert->getLinearSubviewByTag(40)->getPosition(), (Point{0, 0}));
  EXPECT_FLOAT_EQ(background->getChildByTag(QZAlertLayer::TAG_TEXT)->getBoundingBox().maxY(),
                  background->getContentSize().height - above);
  alert->setEnabled(false);
  // No row has the tag 7, so this must change nothing.
  alert->removeLinearSubviewByTag(7);
  alert->removeLinearSubviewByTag(30);
  alert->setEnabled(true);
  // Three rows were disabled, but only 20 and 40 are left to be enabled.
  EXPECT_EQ(enabled, "---2040");
}

TEST_F(AlertTest, SheetsAreReleasedWithTheirLastUser) {
  static constexpr std::string_view kSheet = "interface/layers/layer_callboard/layer_callboard.plist";
  struct Board : QZSelfControlResourcesLayer {
    // Loads the sheet twice on purpose: a layer must give back as many uses as it took, or the
    // sheet would stay loaded after the second board is gone.
    void loadLayerResources() override { loadResources(kSheet), loadResources(kSheet); }
  };
  Ref<Board> first(make<Board>()), second(make<Board>());
  play(.1f);
  first = nullptr;
  EXPECT_TRUE(spriteFrames().isSheetLoaded(kSheet));
  second = nullptr;
  EXPECT_FALSE(spriteFrames().isSheetLoaded(kSheet));
}

}  // namespace
