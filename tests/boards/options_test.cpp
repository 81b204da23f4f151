/*
 * Opens the options window in different scenes, taps its buttons and checks what the node around
 * it hears. The window is added to a node that implements the delegates and writes their calls
 * into one string, which is emptied by reading, so the order of taps and reads matters. Some ways
 * out first put a question beside the window, in the same parent, and the parent is told only
 * after OK. The sound switch is checked through the shared sound manager, which is discarded after
 * each test so that none inherits it.
 */
#include "Classes/account/hiring.h"
#include "Classes/app/sound_manager.h"
#include "Classes/boards/options/option_layer.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/ui/stage.h"

namespace {

using O = QZOptionLayer;

/// Records which scene the player wants to go to.
struct Town : Node, QZGoBackToSceneDelegate, QZWndLayerDelegate {
  void willReturnToMainScene(QZOptionLayer*) override { heard += "title "; }
  void willReturnToWorldMap(QZOptionLayer*) override { heard += "world "; }
  void willReturnToHomeTown(QZOptionLayer*) override { heard += "home "; }
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer*, int tag) override { heard += std::to_string(tag) + ' '; }
  std::string said() { return std::exchange(heard, {}); }
  std::string heard;
};

struct Mercenary : Hiring {
  bool getIsUsingHireRole() const override { return hired; }
  // Static, so that a test can change it between two questions without holding the object that the
  // provider returns.
  static inline bool hired = false;
};

struct OptionsTest : UiTest {
  ~OptionsTest() override { QZSoundManager::purgeSharedManager(); }
  // No delegate is passed: being a child of place is the window's only link to it. A place that is
  // already in the scene is used again, so several windows can follow each other in one test.
  Ref<O> open(O::OPTION_STYLE style, Node* place) {
    const Ref<O> options = O::createWithStyle(style, nullptr);
    if (!place->getParent()) scene->addChild(place);
    place->addChild(options);
    play(1);
    return options;
  }
  /// Taps a switch or a button.
  void choose(Node* in, int tag) {
    tap(find(in, tag));
    play(1);
  }
  static Node* find(Node* in, int tag) {
    for (const auto& child : in->getChildren()) {
      // The type is checked along with the tag, because other nodes may carry the same number. The
      // search goes deep first and returns the first match.
      if (dynamic_cast<MenuItem*>(child.get()) && child->getTag() == tag) return child;
      if (Node* deeper = find(child, tag)) return deeper;
    }
    return nullptr;
  }
  QZAlertLayer* question(Node* place) {
    // Only direct children are looked at, since the question is expected beside the options window
    // and not inside it.
    for (const auto& child : place->getChildren())
      if (auto* alert = dynamic_cast<QZAlertLayer*>(child.get())) return alert;
    return nullptr;
  }

  Ref<Town> town{make<Town>()};
};

TEST_F(OptionsTest, EachSceneOffersItsWaysOut) {
  const struct {
    O::OPTION_STYLE style;
    int tag;
    // What is heard right after the tap, and what is heard after OK. An empty second text means
    // that no question may appear.
    const char *atOnce, *confirmed;
  } kWays[] = {{O::STYLE_BATTLE, O::TAG_WORLD_MAP, "", "world "},
               {O::STYLE_BATTLE, O::TAG_MAIN_SCENE, "", "title 0 "},
               {O::STYLE_TOWN, O::TAG_MAIN_SCENE, "", "title 0 "},
               {O::STYLE_GUILD_TOWN, O::TAG_HOME_TOWN, "home ", ""},
               {O::STYLE_TOWN, O::TAG_CALL_BOARD, "5 ", ""}};
  for (const auto& way : kWays) {
    SCOPED_TRACE(std::to_string(way.style) + ":" + std::to_string(way.tag));
    const Ref<O> options = open(way.style, town);
    choose(options, way.tag);
    EXPECT_EQ(town->said(), way.atOnce);
    QZAlertLayer* alert = question(town);
    EXPECT_EQ(alert != nullptr, *way.confirmed != 0);
    if (alert) choose(alert, QZAlertLayer::TAG_OK);
    EXPECT_EQ(town->said(), way.confirmed);
    EXPECT_FALSE(question(town));
    // Removes the window of this way, so that the next search can't find its buttons.
    town->removeAllChildren();
  }
  EXPECT_FALSE(find(open(O::STYLE_TOWN, town), O::TAG_WORLD_MAP));
  EXPECT_FALSE(find(open(O::STYLE_LOGIN, town), O::TAG_MAIN_SCENE)) << "the player is already there";
}

TEST_F(OptionsTest, CancellingKeepsTheWindowOpen) {
  const Provider<Hiring> mercenary([]() -> Hiring* {
    static Mercenary one;
    return &one;
  });
  const Ref<O> options = open(O::STYLE_BATTLE, town);
  // The same window is asked twice. It hides during the question and must come back after the
  // refusal, with nothing reported. The additional container appears only in the second turn, when
  // a hero is hired.
  for (const bool hired : {false, true}) {
    Mercenary::hired = hired;
    choose(options, O::TAG_MAIN_SCENE);
    EXPECT_FALSE(options->isVisible());
    QZAlertLayer* alert = question(town);
    const Node* paper = alert->getChildByTag(QZAlertLayer::TAG_BACKGROUND);
    EXPECT_EQ(paper->getChildByTag(QZAlertLayer::TAG_LINEAR_CONTAINER) != nullptr, hired)
        << "the hired hero would leave";
    choose(alert, QZAlertLayer::TAG_CLOSE);
    EXPECT_TRUE(options->isVisible());
    EXPECT_EQ(town->said(), "");
  }
  Mercenary::hired = false;
  options->close();
  play(1);
  EXPECT_FALSE(options->getParent());
  // The reference in options keeps the closed window alive. Adding it again must show it fully
  // opaque, although closing may have faded it.
  town->addChild(options);
  play(1);
  EXPECT_EQ(options->getOpacity(), 255);
  choose(options, O::TAG_CALL_BOARD);
  // The log was last emptied in the loop, so the 0 stems from closing the window and the 5 from
  // the button.
  EXPECT_EQ(town->said(), "0 5 ");
}

TEST_F(OptionsTest, SceneMayHaveNoWayOut) {
  // A plain node implements none of the delegates. OK must then just remove the question and leave
  // the window where it is.
  const Ref<Node> login = Node::create();
  const Ref<O> options = open(O::STYLE_BATTLE, login);
  choose(options, O::TAG_WORLD_MAP);
  choose(question(login), QZAlertLayer::TAG_OK);
  EXPECT_FALSE(question(login));
  EXPECT_TRUE(options->getParent());
}

TEST_F(OptionsTest, SwitchShowsWhatATapWillDo) {
  const auto sound = [] { return sounds().getSfxSwitch(); };
  const Ref<O> options = open(O::STYLE_TOWN, town);
  ASSERT_TRUE(sound());
  choose(options, O::TAG_SOUND);
  EXPECT_FALSE(sound());
  EXPECT_TRUE(sounds().getBgmSwitch());
  // Discards the manager in memory, so the next one has to get the switch from what the tap has
  // stored.
  QZSoundManager::purgeSharedManager();
  EXPECT_FALSE(sound()) << "after a restart";
  town->removeAllChildren();
  const Ref<O> later = open(O::STYLE_TOWN, town);
  EXPECT_EQ(static_cast<ToggleItem*>(find(later, O::TAG_SOUND))->getSelectedIndex(), 1);
  // The second tap also leaves the stored switch on, as the start of this test expects it.
  choose(later, O::TAG_SOUND);
  EXPECT_TRUE(sound());
}

}  // namespace
