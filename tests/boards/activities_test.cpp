/*
 * Checks which addresses from the server can reach the web view through the activity board. Each
 * case hands an entry to the global manager as if the server had sent it, opens the board anew and
 * taps its link if there is one. Browser catches the calls to the platform, and what it has
 * recorded is compared with the case. Only http and https addresses may get through.
 */
#include "Classes/app/global_manager.h"
#include "Classes/boards/activities/activity_entry_board.h"
#include "Classes/lib/json.h"
#include "Classes/ui/boards/board_place.h"
#include "Classes/ui/texts/underline_label.h"
#include "engine/platform/shell.h"
#include "tests/ui/stage.h"

namespace {

/// Replaces the app, and records the pages that it should open.
struct Browser : Shell {
  Browser() { Shell::use(this); }
  ~Browser() override { Shell::use(nullptr); }
  std::optional<ShellValue> call(const ShellMethod& method, const ShellValues& values) override {
    // The space after each address separates the calls, so a page opened twice doesn't match the
    // expected text.
    if (method.name == "openWebView") opened += as<std::string>(values[0]) + ' ';
    return std::nullopt;
  }
  std::string opened;
};

struct ActivitiesTest : UiTest {
  // The shared manager keeps the entry, which must not reach the next test.
  ~ActivitiesTest() override { QZGlobalManager::purgeSharedManager(); }

  /// Opens the board after the server has sent this entry.
  Node* open(const std::string& entry) {
    game().handleEventListRefresh(*parseJson(R"({"activityentry": )" + entry + "}"));
    place.close();
    EXPECT_TRUE(place.open(*scene, BOARD_ACTIVITIES));
    play(1);
    return place.getBoard();
  }
  template <class T>
  static T* find(const Node* in) {
    for (const auto& child : in->getChildren()) {
      if (auto* one = dynamic_cast<T*>(child.get())) return one;
      if (auto* one = find<T>(child)) return one;
    }
    return nullptr;
  }

  BoardPlace place;
  Browser browser;
};

TEST_F(ActivitiesTest, OnlyWebPagesAreOpened) {
  const struct {
    const char *url, *opened;
  } cases[] = {{"", ""},
               {"file:///data/data/game/save", ""},
               {"javascript:alert(1)", ""},
               {"http://a.example", "http://a.example "},
               {"https://a.example/x", "https://a.example/x "}};
  for (const auto& [url, opened] : cases) {
    browser.opened.clear();
    const Node* board =
        open(R"({"url": ")" + std::string(url) + R"(", "urlname": "活动详情", "title": "双倍经验", "desc":
        "今晚八点到十点，所有关卡的经验翻倍。组队挑战还能得到额外的仙气，先到先得。"})");
    // The board may leave out the link for a refused address; then nothing is tapped and the
    // record stays empty.
    if (auto* link = find<QZUnderlineLabel>(board)) tap(link);
    play(.1f);
    EXPECT_EQ(browser.opened, opened) << url;
  }
}

}  // namespace
