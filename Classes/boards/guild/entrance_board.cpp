/*
 * Offers two ways from a small window: a fixed button to the guilds' map, and a second one that
 * depends on whether the player has a guild. Each button has its `Way` as its tag, by which
 * `showWays` removes it and `go` finds its goal. As the guild may be unknown or outdated at first,
 * the second button is built again on entering and after the request for the guild's data.
 */
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/marks/mission_mark_spr.h"
#include "Classes/ui/windows/paper_window.h"

using namespace ui;

namespace {

/// The guild master's question where the player wants to go: to the guilds' map, or to the player's own guild.
class QZGuildEntranceBoardLayer final : public PaperWindow {
 public:
  static QZGuildEntranceBoardLayer* create() { return make<QZGuildEntranceBoardLayer>(); }

  bool init() override {
    constexpr Size kFrame{306, 148};
    if (!initWithFrameSize(kFrame)) return false;
    Label* words = text("上仙！您将进入仙盟家园，在此可以选择想要前往的地点",
                        {.size = 18, .color = {100, 44, 17}, .width = 238, .align = HorizontalAlignment::left});
    // The button to the map is added once, here. `showWays` leaves it alone.
    lay(getWindowNode(), {{words, at(kBottom, 0, 95)}, {plate(GO_TO_MAP), at(83, 37)}});
    showWays();
    return true;
  }

  void onEnter() override {
    PaperWindow::onEnter();
    // Shows at once what is known already. The callback of the request does so again, even after
    // an error, as it does not look at it.
    showWays();
    ask(
        *this, [] { return guilds().requestGuildInfo(); }, [this](const QZError*) { showWays(); });
  }

 private:
  // `plate` subtracts GO_TO_MAP to find the title, so 1, 2 and 3 become 0, 1 and 2. A new way
  // needs its title at the same position in `kTitles`.
  enum Way : int { GO_TO_MAP = 1, GO_TO_TOWN, SEE_GUILDS };

  QZSingleButton* plate(Way way) {
    constexpr Size kPlate{90, 36};
    constexpr const char* kTitles[] = {"btn_text_go_to_guild_map.png", "btn_text_go_to_guild_town.png",
                                       "btn_text_lookup_guild_list.png"};
    auto* ground = patch(way == GO_TO_MAP ? "btn_common_orange_s.png" : "btn_common_green_s.png", kPlate);
    auto* button = QZSingleButton::createWithDarkenSelectedEffect(way, ground, picture(kTitles[way - GO_TO_MAP]),
                                                                  {this, &QZGuildEntranceBoardLayer::go});
    button->setLabelOffset({0, 3});
    return button;
  }

  /// Shows the second button. It leads to the town of the player's guild, or to the list of guilds for players without
  /// one.
  void showWays() {
    // Both tags are cleared, because the player may have joined or left a guild since the last
    // call. The old button would otherwise stay in the same place as the new one.
    for (const Way way : {GO_TO_TOWN, SEE_GUILDS}) removeChildFromWindow(way);
    auto* button = plate(guilds().getGuild() ? GO_TO_TOWN : SEE_GUILDS);
    lay(getWindowNode(), {{button, at(222, 37)}});
    // Only the way to the player's own town can bear the mark for completed missions.
    if (!guilds().getGuild() || !missions().isAnyGuildMissionComplete()) return;
    auto* mark = QZMissionCompleteSpr::create();
    mark->setTextureWithMissionType(MISSION_GUILD_COMPLETED);
    // The mark belongs to the button, so it goes away with it at the next `showWays`.
    lay(*button->getCore(), {{mark, at(kTopLeft, 2, -10), Node::kNoTag, 1}});
  }

  void go(Object* sender) {
    switch (static_cast<Node*>(sender)->getTag()) {
      case GO_TO_MAP:
        return void(guildMap().enterGuildMap());
      case GO_TO_TOWN:
        return void(guilds().requestToEnterMyGuildTown());
      // Reached by SEE_GUILDS, the one way without a case.
      default:
        game().switchToBoard(BOARD_GUILD, {});
    }
  }
};

// Constructed when the program starts, which makes the board known under its kind.
const Board registration({.kind = BOARD_GUILD_ENTRANCE,
                          .create = QZGuildEntranceBoardLayer::create,
                          .isOpen = [](std::string* why) { return player().isGuildModuleOpened(why); }});

}  // namespace
