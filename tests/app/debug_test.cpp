/*
 * Operates the debug tools as a player would, by reading the visible labels and touching them.
 * collect() walks a node's tree and gathers its labels in drawing order of the children lists;
 * texts() joins them for comparison, and tap() sends a touch to the middle of one. The second test
 * uses the same walk to count the labels into which a long reply is divided.
 */
#include <gtest/gtest.h>

#include "Classes/app/debug/debug_console.h"
#include "Classes/app/debug/debug_net_show.h"
#include "engine/lists/scroll_view.h"
#include "engine/text/label.h"
#include "engine/touch/touch_dispatcher.h"
#include "tests/app/stage.h"

namespace {

void collect(const Node& node, std::vector<const Label*>& labels) {
  // A hidden node hides its children too, so the walk stops here and finds only what the player
  // could see.
  if (!node.isVisible()) return;
  if (auto* label = dynamic_cast<const Label*>(&node)) labels.push_back(label);
  for (const auto& child : node.getChildren()) collect(*child, labels);
}

struct DebugTest : testing::Test, FakeStage {
  std::string texts(const Node& node) {
    std::vector<const Label*> labels;
    collect(node, labels);
    std::string all;
    for (const Label* label : labels) all += label->getString() + " ";
    return all;
  }
  // Touches the first visible label with exactly this text. Returns whether something took the
  // touch, and false if there is no such label.
  bool tap(const Node& node, std::string_view text) {
    std::vector<const Label*> labels;
    collect(node, labels);
    for (const Label* label : labels) {
      if (label->getString() != text) continue;
      const Size size = label->getContentSize();
      const Point middle = label->toWorld({size.width / 2, size.height / 2});
      const bool taken = director().touches().began(1, middle);
      // The touch is ended even if nobody took it, so that the next tap can use the same number
      // again.
      director().touches().ended(1, middle);
      return taken;
    }
    return false;
  }
};

TEST_F(DebugTest, TheConsoleOpensItsTools) {
  Ref<Scene> scene = Scene::create();
  Ref<QZDebugConsole> console = QZDebugConsole::create();
  scene->addChild(console);
  director().replaceScene(scene);
  play(.1f);
  EXPECT_EQ(texts(*console), "D ");
  EXPECT_TRUE(tap(*console, "D"));
  // texts() puts a space after each label, so the leading space stands for a visible label with an
  // empty text.
  EXPECT_EQ(texts(*console), " N C D ");
  tap(*console, "N");
  EXPECT_NE(texts(*console).find("Next"), std::string::npos);
  tap(*console, "N");
  tap(*console, "D");
  EXPECT_EQ(texts(*console), "D ");
}

TEST_F(DebugTest, LongRepliesAreDividedBeforeBraces) {
  Ref<QZDebugNetShow> show = QZDebugNetShow::create();
  // A label is cut at the first closing brace after 10240 characters. Without a brace it simply
  // grows, as with piece + "x". The last text gives 10242 characters, then a brace and a piece,
  // then the final brace: three labels.
  const std::string piece(10240, 'x');
  const std::pair<std::string, size_t> cases[] = {
      {"", 1}, {piece, 1}, {piece + "x", 1}, {piece + "}", 2}, {piece + "xx}" + piece + "}", 3}};
  for (const auto& [text, labels] : cases) {
    // The same object shows all the texts in turn, so the old labels must go or the counts would
    // add up.
    show->showString(text);
    std::vector<const Label*> found;
    // Only labels inside a scroll view belong to the reply; others in the window are not counted.
    for (const auto& child : show->getChildren())
      if (auto* view = dynamic_cast<ScrollView*>(child.get())) collect(*view, found);
    EXPECT_EQ(found.size(), labels) << text.size();
    std::string all;
    // Put together, the pieces must give the text back, so no character is lost or doubled at a
    // cut.
    for (const Label* label : found) all += label->getString();
    EXPECT_EQ(all, text);
  }
}

}  // namespace
