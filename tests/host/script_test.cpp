/*
 * Writes short scripts to files and plays them against a small game, to check what the commands
 * do, what a failing line logs and what the caller gets back. play() empties the shared log,
 * starts a new game for each script and hands it to playScript() with a hidden screen that all
 * tests share. The game's scene shows taps and keys in one label and reports its seconds as the
 * state, so a script can check its own effects. The screen may be null, and then the picture test
 * is skipped.
 */
#include "host/script.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/controls/menu.h"
#include "engine/core/box.h"
#include "engine/core/events.h"
#include "engine/lists/scroll_view.h"
#include "engine/platform/keys.h"
#include "engine/stage/scene.h"
#include "engine/text/label.h"
#include "engine/time/clock.h"
#include "host/game.h"
#include "host/screen.h"
#include "tests/folder.h"

namespace host {
namespace {

using namespace engine;

/// A scene that counts the seconds. A label shows its last input.
class Stage : public Scene {
 public:
  bool init() override {
    said_ = addText(this, "ready", {240, 250});
    // "Start" matches this label too, so a tap on that text has to pass over it and find the
    // button behind, while a tap on "here" finds only this one and fails.
    addText(this, "Start here", {100, 100});  // a hint, in front of the button that says the same
    auto* item = LabelItem::create(Label::create("Start", "Helvetica", 20),
                                   [this](Object*) { said_->setString("taps: " + std::to_string(++taps_)); });
    item->setPosition(300, 100);
    addChild(Menu::create({item}), -1);
    auto* list = ScrollView::create({50, 50});
    // Lies outside the list's view of 50 x 50, so it exists but must not count as shown.
    addText(list->getContainer(), "scrolled away", {25, -100});
    addChild(list);
    events().observe(this, kKeyDown, [this](Object* key) { said_->setString(*unbox<std::string>(key) + " down"); });
    events().observe(this, kKeyUp, [this](Object* key) { said_->setString(*unbox<std::string>(key) + " up"); });
    scheduleUpdate();
    return true;
  }
  void update(float seconds) override { time += seconds; }

  float time = 0;

 private:
  static Label* addText(Node* parent, std::string_view text, Point place) {
    auto* label = Label::create(text, "Helvetica", 14);
    label->setPosition(place);
    parent->addChild(label);
    return label;
  }
  Label* said_;
  int taps_ = 0;
};

class SmallGame : public Application {
 public:
  bool launched() override {
    stage_ = make<Stage>();
    director().replaceScene(stage_);
    return true;
  }
  // With the loop stopped the scene's time stands still, so a wait in the background doesn't
  // change the state.
  void enteredBackground() override { director().stopLoop(); }
  void enteredForeground() override { director().startLoop(); }
  // Thirty frames of 1/30 may add up to slightly less than 1, which the cast would cut to 0
  // without the .01.
  int getGlobalState() const override { return static_cast<int>(stage_->time + .01f); }

 private:
  Ref<Stage> stage_;
};

struct ScriptTest : testing::Test {
  static void SetUpTestSuite() {
    if (!screen) screen = Screen::openHidden(480, 320);
  }
  ScriptEnd play(const std::string& lines, const std::string& name = "small") {
    // The log is static and would still hold the messages of the previous script.
    Folder::said.clear();
    const std::string file = folder.write(name + ".play", lines);
    Game game(folder.folder);
    EXPECT_TRUE(game.launch(std::make_unique<SmallGame>()));
    return playScript(file, 1, game, screen.get());
  }
  static inline std::unique_ptr<Screen> screen;
  Folder folder;
};

TEST_F(ScriptTest, FailedLinesAreLoggedWithTheReason) {
  // Some cases depend on their numbers. Taps every 0.5 come at 0.5, 1 and 1.5 within a wait of
  // 1.6, so there are 3, and none after the stop. State 3 is 2 seconds away after the first wait,
  // just within the 2.1 allowed.
  const struct {
    const char *lines, *complaint;  // empty: no line fails
  } cases[] = {
      {"wait 1\nexpect state 1\nuntil state 3 2.1", ""},
      {"until state 9 1", ":1: until state 9 1: the state is 1"},
      {"\n  # a comment\nexpect text ready # another\ntap text Start\nexpect text taps: 1", ""},
      {"expect text ready\n\nexpect text gone", ":3: expect text gone: nothing shows gone"},
      {"tap text here", "takes no touch"},
      {"expect text scrolled away", "nothing shows"},
      {"every 0.5 tap text Start\nwait 1.6\nstop\nwait 3\nexpect text taps: 3", ""},
      {"every 0.5 tap text Stop\nwait 1", ":2: wait 1: (repeated: tap text Stop) nothing shows Stop"},
      {"press 300 100\nmove 300 200\nrelease\nexpect text ready", ""},
      {"key right down\nexpect text right down\nbackground\nexpect text right up", ""},
      {"wait 1\nbackground\nwait 9\nforeground\nwait 1\nexpect state 2", ""},
      {"type words", "no edit box is open"},
      {"shell login cancelled\nshell login perhaps", ":2: shell login perhaps: the shell knows no such outcome"},
      {"wait 1\nwalk 3", ":2: walk 3: is no command"},
      {"tap 1", "takes X Y"},
      {"tap 1 b", "b is no number"},
      {"every 1 quit", "can't be repeated"},
      {"with small.play", ":1: with small.play: the file includes itself"},
      {"quit\nexpect text gone", ""},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.lines);
    // An empty complaint means that the script should hold. The search below then finds the empty
    // text at once and passes.
    EXPECT_EQ(play(one.lines).held, one.complaint == std::string());
    EXPECT_NE(Folder::said.find(one.complaint), std::string::npos) << Folder::said;
  }
}

/// Stands in for another game: the next test starts it as a process.
TEST_F(ScriptTest, DISABLED_AnotherGame) { std::this_thread::sleep_for(std::chrono::minutes(1)); }

TEST_F(ScriptTest, AFailedLineEndsTheOtherGames) {
  // The other game is this test program started again. It inherits these variables, which make it
  // run only the sleeping test.
  setenv("GTEST_FILTER", "*DISABLED_AnotherGame", 1);
  setenv("GTEST_ALSO_RUN_DISABLED_TESTS", "1", 1);
  const auto start = std::chrono::steady_clock::now();
  EXPECT_FALSE(play("another any.play\nwait 1\nexpect text gone").held);
  EXPECT_NE(Folder::said.find(":3: expect text gone"), std::string::npos) << "the other game has to start first";
  // The other process sleeps for a minute, so finishing in less than 30 seconds shows that it was
  // ended, not waited for.
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(30));
  unsetenv("GTEST_FILTER");
  unsetenv("GTEST_ALSO_RUN_DISABLED_TESTS");
}

TEST_F(ScriptTest, AFailedLineLeavesAPicture) {
  if (!screen) GTEST_SKIP() << "no OpenGL ES 2 here";
  // The name is made of the script's name and the number of the failed line.
  const std::string picture = "build/failed/picture-2.png";
  // A picture from an earlier run would let the test pass without a new one.
  std::filesystem::remove(picture);
  play("wait 0.1\nexpect text gone", "picture");
  EXPECT_GT(std::filesystem::file_size(picture), 500u);
  EXPECT_NE(Folder::said.find(picture), std::string::npos);
}

TEST_F(ScriptTest, ARestartGoesOnWithTheNextLine) {
  const ScriptEnd end = play("wait 0.1\nrestart\nexpect text gone");
  EXPECT_TRUE(end.held);
  EXPECT_EQ(end.restartLine, 3);
}

TEST_F(ScriptTest, SeedRepeatsTheRandomNumbers) {
  play("seed 7");
  // lrand48() draws from the state of the whole process, so the first number after play() shows
  // the seed the script has set.
  const long first = lrand48();
  play("seed 7");
  EXPECT_EQ(lrand48(), first);
  play("seed 8");
  EXPECT_NE(lrand48(), first);
}

TEST_F(ScriptTest, WallClockAdvancesWithTheFrames) {
  Game game(folder.folder);
  // The wall clock starts at 86400, and 90 frames of 1/30 s add 3.
  game.followFrames(86400);
  game.launch(std::make_unique<SmallGame>());
  for (int frame = 0; frame < 90; ++frame) game.runFrame(1.f / 30);
  EXPECT_NEAR(wallClock(), 86403, .001);
}

}  // namespace
}  // namespace host
