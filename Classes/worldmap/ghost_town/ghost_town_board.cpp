/*
 * Runs the ghost town's board with two tabs, its levels and its shop, and registers it as the
 * entrance of that place. Opening it requests the town's data; the answer reaches
 * updateContent_impl, which may also switch to a tab chosen elsewhere. The handbook uses this:
 * goToShop stores the destination and the tab, then changes the game's state, and the board picks
 * both up once its content arrives. The coin count in the corner follows its own event.
 */
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/levels/ghost_town/ghost_town.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/game_events.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/worldmap/ghost_town/ghost_shop_page.h"
#include "Classes/worldmap/ghost_town/ghost_town_windows.h"
#include "Classes/worldmap/level_entrance.h"

using namespace ui;

namespace {

/// A row for one of the ghost town's levels. The last row has no level, and announces more.
struct LevelCell : RecordCell<GhostTown::Level> {
  // These tags go to the buttons and come back as the element in LevelsPage::tapped.
  enum Element : int { CHALLENGE = 1, RANK = 2, RULE = 3 };
  static constexpr float kNameless = 34;
  // The list needs the height from the record alone: 78 for a level, 34 for the closing notice.
  static float heightFor(const GhostTown::Level& level) { return level.data ? 78 : kNameless; }

  void _updateInfo() override {
    const auto& [level, remainTimes] = getData();
    // Builds the row anew on each update, so nothing of the content shown before remains.
    removeAllChildren();
    if (!level)
      return lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, 30}), at(kCentre)},
                         {text("更多酆都鬼城副本敬请期待", {20, kLightBrown}), at(kCentre)}});
    const int id = static_cast<int>(level->id);
    const bool canGoOn = levels().canGoOnFightingInLevel(id);
    QZSingleButton* challenge = element(button(CHALLENGE, "btn_common_green_s_3.png",
                                               canGoOn ? "btn_text_continue_challenge.png" : "btn_text_challenge.png",
                                               {}, {.titleOffset = {0, 2}, .grey = true, .asWide = true}));
    // A fight already begun can be continued even with no attempts left, so 0 attempts disable the
    // button only if there is nothing to go on with.
    challenge->setEnabled(remainTimes > 0 || canGoOn);
    lay(*this, {{picture("ghost_town_sublevel_bg_" + std::to_string(id) + ".png"), at(kCentre)},
                {text(level->name, {13, kWhite}), at(kLeft, 16, 14).by(kLeft)},
                {text("今日挑战剩余" + std::to_string(remainTimes) + "次", {12, kWhite}), at(kLeft, 16, -12).by(kLeft)},
                {challenge, at(kRight, -5, -17).by(kRight)},
                {topButton(RULE, "btn_text_rule.png"), at(kRight, -5, 17).by(kRight)}});
    // Just this one level offers a ranking; the other rows have the rules and the challenge.
    if (id == kGhostTownLevel) lay(*this, {{topButton(RANK, "btn_text_rank.png"), at(kRight, -67, 17).by(kRight)}});
  }
  QZSingleButton* topButton(int tag, std::string_view title) {
    return element(button(tag, "btn_common_light_orange_s_3.png", title, {}, {{0, 2}}));
  }
};

struct LevelsPage : Page {
  bool init() override {
    list_ = RecordList<LevelCell>::create({366, 208});
    list_->onTap({this, &LevelsPage::tapped});
    lay(*this, {{list_, at(20, 9)}});
    return true;
  }
  void updateContent() override {
    std::vector<GhostTown::Level> rows = ghostTown().getLevels();
    // Adds a record without a level, which LevelCell turns into the notice about more to come.
    // With no levels at all, the list stays empty instead of showing the notice alone.
    if (!rows.empty()) rows.emplace_back();
    list_->show(rows);
  }
  void tapped(LevelCell* cell, int element) {
    // The notice has no buttons and so no elements to tap, which is why the level can be read here
    // without a check.
    const QZSubLevelData& level = *cell->getData().data;
    const int id = static_cast<int>(level.id);
    if (element == LevelCell::RULE) return showOver(*this, createGhostTownRules(level));
    if (element == LevelCell::RANK) return showOver(*this, createGhostTownRanks(level));
    // Reached for the remaining element, CHALLENGE, both for a new fight and for one to be
    // continued.
    levels().enterLevel(id, 1, levels().getPreferredLevelEnterMode(id));
  }

  Ref<RecordList<LevelCell>> list_;
};

class GhostTownBoard final : public QZBoardFrameLayer, public LevelEntrance {
 public:
  bool init() override {
    constexpr int kStrategy = 0;
    if (!QZBoardFrameLayer::init()) return false;
    coins_ = text("0", {13});
    auto* strategy = QZSingleButton::createWithDarkenSelectedEffect(kStrategy, picture("btn_strategy.png"), nullptr,
                                                                    {this, &GhostTownBoard::openStrategy});
    lay(*this, {{picture("title_lv_100041.png"), at(kTop, 0, -11).by(kTop)},
                {strategy, at(kTopLeft, 22, -22)},
                {coins_, {kTopRight, {-5, 12}, &getTabContent(), kRight}},
                {icon_ = picture("icon_ghost_coin.png"), at(0, 0)}});
    unshieldUIComponent(strategy);
    // Sets the first count and also moves the icon, which was laid at the origin, to its place
    // beside the label.
    showCoins();
    return true;
  }
  void setEntranceDelegate(QZWndLayerDelegate* delegate) override { setWndDelegate(delegate); }

  void onEnter() override {
    QZBoardFrameLayer::onEnter();
    // The callback uses this board, so onExit ends the observation before the board leaves the
    // stage.
    observe(this, QZ_EVENT_GHOST_COIN_COUNT_CHANGED, [this](Object*) { showCoins(); });
    springOpen(*this);
  }
  void onExit() override {
    events().forget(this);
    QZBoardFrameLayer::onExit();
  }

 private:
  std::vector<Tab> tabs() override {
    // The order matters: the shop is tab 1, and goToShop passes that index as kShopTab.
    return {{"tab_text_ghosttow", make<LevelsPage>()}, {"tab_text_ghosttow_store", make<GhostShopPage>()}};
  }
  Size getTabContentLayerSize() override { return {417, 228}; }
  Point getTabNavigatorPos() override { return atDesign(66, 253).in(*this); }
  void loadLayerResources() override {
    loadResources("interface/scenes/scene_world_map/layer_ghost_town/layer_ghost_town.plist");
  }

  bool requestContentUpdate_impl(bool& needWait) override {
    needWait = true;
    return ghostTown().requestLevelGhostTownData();
  }
  void updateContent_impl(const QZError* error) override {
    QZBoardFrameLayer::updateContent_impl(error);
    // Without this destination the current tab stays as it is, so an ordinary update doesn't take
    // the player away from the shop.
    if (game().getUIAutoDestination() != GameStates::DEST_GHOST_TOWN) return;
    const int* tab = unbox<int>(game().getUIAutoDestUserData());
    // The destination may come without a tab, in which case the first one, 0, opens.
    setCurrentTab(tab ? *tab : 0);
    game().markUIDestinationReached();
  }

  // The icon hangs on the left edge of the label, 3 away from it. A longer number moves that edge,
  // so the icon is laid again after each change.
  void showCoins() {
    coins_->setString(std::to_string(bag().getGhostCoin()));
    lay(*this, {{icon_, {kLeft, {-3, 0}, coins_, kRight}}});
  }
  void openStrategy(Object*) {
    const auto* place = gameData().getData<QZLevelData>(kGhostTown);
    game().openStrategyWebView(3, place->guide_id);
  }

  Ref<Label> coins_;
  Ref<Node> icon_;
};

// --- Access from the handbook

bool isLocked(int) {
  // Either lock is enough: that of the whole place or that of the level inside it.
  return levels().isSuperLevelLocked(kGhostTown) || levels().isWorldMapSubLevelInLocked(kGhostTownLevel);
}

bool goToShop(int) {
  constexpr int kShopTab = 1;
  // The destination has to be stored before the state changes, because the board reads it after it
  // has opened. The tab is boxed here and unboxed in updateContent_impl.
  game().setAutoReachUI(GameStates::DEST_GHOST_TOWN, box(kShopTab));
  game().setState(levels().getDestGameStateAfterLeaveLevel(kGhostTownLevel));
  return true;
}

const ItemOrigin shop({ItemOrigin::GHOST_STORE, isLocked, goToShop});
const Creator<LevelEntrance> registration(kGhostTown,
                                          [] { return static_cast<LevelEntrance*>(make<GhostTownBoard>()); });

}  // namespace
