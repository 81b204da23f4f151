/*
 * Lets the player enter the endless tower or the hall of its guards from a place on the world map.
 * init lays out what stays the same while the window is open, the rules and the drops, and adds an
 * empty node for the buttons. onEnter decides what that node holds: the conditions of a locked
 * place, or the result of a request for the tower's data. An answer without an error leads to the
 * ways in, a failed one to a button that asks again. The ranking opens as a second window over
 * this one.
 */
#include "Classes/account/player.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/tower_manager.h"
#include "Classes/lib/outfit_ids.h"
#include "Classes/paying/store_manager.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/windows/list_window.h"
#include "Classes/worldmap/entrances/jump_level_select_layer.h"
#include "Classes/worldmap/level_entrance.h"
#include "Classes/worldmap/place_window.h"

using namespace ui;

namespace {

// Opens the base window, answers the check for the lock and keys both registrations, so these uses
// must keep the same ID.
constexpr int kPlace = 100025;

using Climber = TowerManager::Climber;
// Carries the place along with the climber, so that a column can print it from the record alone.
struct Rank {
  int place;
  Climber climber;
};
// Captures nothing, so one constant serves each opening of the ranking. The records and the footer
// are read from the tower manager when their functions run, not when this is built.
const ListWindow<ColumnCell<Rank>> kRanks{
    .title = "titile_rank.png",
    .columns = {{"本周昆仑山挑战层数排名", 84,
                 [](const Rank& rank) { return std::to_string(rank.place) + "、" + rank.climber.name; }},
                {"", 214, [](const Rank& rank) { return "手动挑战" + std::to_string(rank.climber.floors) + "层"; }}},
    .records =
        [] {
          std::vector<Rank> ranks;
          // Places follow the order in which the manager returns the climbers: the list's size
          // before the insertion plus one, so the first gets 1 and the third gets 3. Climbers with
          // equal floors still get different places.
          for (const Climber& one : tower().getEndlessLevelRankInfo())
            ranks.push_back({static_cast<int>(ranks.size()) + 1, one});
          return ranks;
        },
    .none = "暂无排行信息",
    .footer = [] { return "自己手动挑战" + std::to_string(tower().getMyEndelssRank()) + "层"; },
    .frame = {320, 260}};

std::string rules() {
  // Read on each call, so the text has the price of the moment when the window is built. An open
  // window keeps that text.
  const int price = store().getPurchaseDirectlyPriceByType(QZStoreManager::JUMP_FLOORS);
  return "友情提示:若手机内存较小(小于256M),进入副本可能会闪退! \n"
         "每周手动通关昆仑山层数最多的前十位玩家会每人会获得一阶防具和武器各一件，奖励周一通过邮件发放\n"
         "每天只有1次挑战机会(次日5点重置)，消耗" +
         std::to_string(price) +
         "点券得1次机会。每次挑战角色可复活10次！\n"
         "每10层有boss守关，30层后boss可掉落魂器，层数越高，魂器阶级越高。 \n"
         "未死亡状态下离开昆仑山当天可免费继续挑战哦！注意保持网络通畅～ \n"
         "消耗点券可越层挑战，跨越层数越多，消耗点券越多。 ";
}

/// The window of the endless tower and the hall of its guards. If the place is locked, it says what unlocks it.
class QZEndlessLevelEntraLayer : public PlaceWindow, public LevelEntrance {
 public:
  // Gives up without the tower's data, because addDrops and showConditions read tower_ without a
  // check. buttons_ must exist before onEnter, which fills it.
  bool init() override {
    if (!PlaceWindow::init(kPlace)) return false;
    tower_ = gameData().getData<QZSubLevelData>(kEndlessTower);
    if (!tower_) return false;
    addRules();
    addDrops();
    lay(*getBackground(), {{buttons_ = Node::create(), at(0, 0)}});
    return true;
  }
  void setEntranceDelegate(QZWndLayerDelegate* delegate) override { setDelegate(delegate); }

  // The lock is checked here and not in init, so the window decides anew each time it enters the
  // stage. request gets nullptr because no button was tapped.
  void onEnter() override {
    PlaceWindow::onEnter();
    levels().isSuperLevelLocked(kPlace) ? showConditions() : request(nullptr);
  }

 private:
  static constexpr Size kBox{412, 98}, kView{388, 62};

  // The words wrap at the width of the view, 388, so they outgrow it in height, where the reader
  // can scroll.
  void addRules() {
    auto* words = text(rules(), {.size = 12, .width = kView.width, .align = HorizontalAlignment::left});
    auto* ranks =
        QZSingleButton::createWithDarkenSelectedEffect(0, patch("btn_common_green_s_2.png", {32, 22}, {8, 8}),
                                                       text("榜", {12}), {this, &QZEndlessLevelEntraLayer::showRanks});
    Node* box = patch("frm_board_bg_third.png", kBox);
    lay(*getBackground(), {{box, at(kTop, 0, -90)}});
    lay(*box, {{text("夺回昆仑山副本规则:", {15}), at(kTopLeft, 12, -17).by(kLeft)},
               {ranks, at(kTopRight, -28, -18)},
               {QZScrollView::createForReading(kView, words), at(12, 9)}});
  }

  void addDrops() {
    constexpr float kCell = 66, kSmall = .9f;
    Node* drops = Node::create();
    // At least as wide as the view: 5 drops need 330 and get 388, while 8 drops need 528 and have
    // to be scrolled.
    drops->setContentSize({std::max(kView.width, kCell * static_cast<float>(tower_->drop.size())), kView.height});
    const int hero = static_cast<int>(player().getHero()->getData().id);
    // Centres lie at 33, 99, 165 and so on. x moves on only after a cell was created, so an ID
    // without a cell leaves no hole in the row.
    float x = kCell / 2;
    for (const int id : tower_->drop)
      if (QZGiftCell* cell = QZGiftCell::createByID(OutfitIds::forHero(id, hero))) {
        cell->setScale(kSmall);
        lay(*drops, {{cell, at(x, kView.height / 2)}});
        x += kCell;
      }
    auto* view = QZScrollView::create(kView, drops);
    view->setDirection(ScrollView::Direction::horizontal);
    view->setBounceableIfNecessary();
    Node* box = patch("frm_board_bg_third.png", kBox);
    lay(*getBackground(), {{box, at(kTop, 0, -190)}});
    lay(*box, {{text("掉落列表:", {15}), at(kTop, 0, -17)}, {view, at(12, 9)}});
  }

  // --- Buttons

  struct Choice {
    const char* frame;
    std::string title;
    float x;
    // Names the method without an object; offer binds it to this window.
    void (QZEndlessLevelEntraLayer::*act)(Object*);
  };
  // Clears the node first, so new choices replace the earlier ones or the words of showConditions.
  void offer(const std::vector<Choice>& choices) {
    buttons_->removeAllChildren();
    for (const auto& [frame, title, x, act] : choices)
      lay(*buttons_,
          {{button(0, frame, text(title, {13}), {this, act}, {.titleOffset = {0, 3}, .asWide = true}), at(x, 34)}});
  }

  void showConditions() {
    std::string words = "拥有道具\"昆仑山的诏令\"";
    // A requirelv of 0 means that no level has to be passed, and the sentence then names just the
    // item.
    if (tower_->requirelv) words += "并且通关\"" + levels().getSubLevelName(static_cast<int>(tower_->requirelv)) + "\"";
    words += "方能进入昆仑山 \n※ 昆仑山的诏令可由两件邪灵装备和一滴龙女的眼泪合成";
    buttons_->removeAllChildren();
    lay(*buttons_, {{text(words, {14}), at(kWindow.width / 2, 36)}});
  }

  // Takes an Object so that it can also be the action of the retry button. The result of showError
  // picks the branch: true leaves that button alone in the middle, false offers the ways in.
  void request(Object*) {
    ui::ask(
        *this, [] { return tower().requestEndlessLevelData(); },
        [this](const QZError* error) {
          if (showError(error))
            offer({{kButton, "重新请求关卡信息", kWindow.width / 2, &QZEndlessLevelEntraLayer::request}});
          else
            showWays();
        });
  }

  void showWays() {
    constexpr int kNoJump = 10;
    const int jumpable = TowerManager::getJumpableFloor();
    // The jump is offered from floor 11 on; at 10 or below there are two buttons.
    const bool jumps = jumpable > kNoJump, goesOn = levels().canGoOnFightingInLevel(kEndlessTower);
    // Three buttons stand at 84, 222 and 360, two at 130 and 314. Both sets are centred on 222.
    const float first = jumps ? 84 : 130, last = jumps ? 360 : 314;
    std::vector<Choice> choices{
        {kButton, goesOn ? "继续挑战" : "进入第1层 ", first, &QZEndlessLevelEntraLayer::start},
        {kButton, levels().canGoOnFightingInLevel(kGuardsHall) ? "继续挑战玉虚殿 " : "挑战玉虚殿 ", last,
         &QZEndlessLevelEntraLayer::enterHall}};
    // Comes last in the list but stands in the middle, since x and not the order places a button.
    if (jumps)
      choices.push_back({kButton, "进入第" + std::to_string(jumpable) + "层 ", 222, &QZEndlessLevelEntraLayer::jump});
    offer(choices);
  }

  // Serves a first entry as well as a continued one; the tower manager supplies the floor for
  // both.
  void start(Object*) {
    levels().enterLevel(kEndlessTower, TowerManager::getLastFightingFloorInEndlessLevel(),
                        levels().getPreferredLevelEnterMode(kEndlessTower));
  }
  void jump(Object*) {
    // The reply may arrive after the window has gone, so the callback holds it weakly. If it is
    // gone, the query goes to stayOut instead of the layer for choosing a floor.
    levels().enterLevel(kEndlessTower, TowerManager::getJumpableFloor(), ENTER_ASK_PRICE, 0,
                        [self = Weak<QZEndlessLevelEntraLayer>(this)](EnterLevelQueryInfo* query) {
                          self ? showOver(*self, QZJumpLevelSelectLayer::create(query)) : levels().stayOut(query);
                        });
  }
  void enterHall(Object*) { levels().enterLevel(kGuardsHall, 1, levels().getPreferredLevelEnterMode(kGuardsHall)); }
  void showRanks(Object*) { showOver(*this, RecordWindow<ColumnCell<Rank>>::create(kRanks)); }

  static constexpr const char* kButton = "btn_common_light_orange_m.png";
  Ref<const QZSubLevelData> tower_;
  Ref<Node> buttons_;
};

LevelEntrance* create() { return make<QZEndlessLevelEntraLayer>(); }
// The same window is registered for the open and the locked place; onEnter tells the two cases
// apart.
const Creator<LevelEntrance> registration(kPlace, create), whileLocked(LevelEntrance::whileLocked(kPlace), create);

}  // namespace
