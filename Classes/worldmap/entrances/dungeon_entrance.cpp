/*
 * Shows the levels of two places with daily rewards, and lets the player enter a level, look at
 * its reward or claim it. Both places share one window class, configured by a Kind and created
 * through the entry for its place number. The rows are snapshots: show() reads the level and
 * reward managers again and hands fresh records to the list, whose cells report taps by element
 * number. Entering the window, claiming and resetting all end in show(), so a row needs no update
 * of its own.
 */
#include <algorithm>

#include "Classes/boards/items/rewards_window.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/levels/day_rewards.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/paying/pay.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/worldmap/level_entrance.h"
#include "Classes/worldmap/place_window.h"

using namespace ui;

namespace {

// What one row displays, copied from the managers at the time of show(). `level` points to the
// place's own data and isn't owned here. An empty `reward` means that the row gets no reward
// button or stamp.
struct DungeonLevel {
  const QZSubLevelData* level = nullptr;
  std::optional<DayRewards::State> reward;
  bool isLocked = false, canGoOn = false;
};

/// A row for one level, with its button and today's reward.
struct DungeonCell : RecordCell<DungeonLevel> {
  static constexpr float kHeight = 32;
  // These numbers are the button tags that DungeonEntrance::tapped() receives.
  enum Element : int { ENTER, LOOK, CLAIM };

  // Lays out what is the same for any level. Whatever depends on the record is added by
  // _updateInfo().
  void build() override {
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight}), at(kCentre)},
                {name_ = text("", {15}), at(kLeft, 6).by(kLeft)}});
  }
  void _updateInfo() override {
    const auto& [level, reward, isLocked, canGoOn] = getData();
    name_->setString(level->name);
    // A cell can be filled more than once, so the nodes of the previous record must go first, or
    // buttons would pile up. The exchange leaves own_ empty for the new ones.
    for (const auto& old : std::exchange(own_, {})) old->removeFromParent();
    // A locked level gets this text in place of its buttons, so it can neither be entered nor have
    // its reward claimed from here.
    if (isLocked) return add(text("尚未解锁", {.size = 13, .color = {128, 128, 128}}), -92);
    add(element(button(ENTER, "btn_common_orange_m_2.png",
                       canGoOn ? "btn_text_continue_challenge.png" : "btn_text_challenge.png", {}, {{0, 2}})),
        -118);
    // A taken reward shows a stamp that can't be tapped. An earned one can be claimed, and another
    // existing state just lets the player look at the reward.
    if (reward == DayRewards::TAKEN) {
      Node* stamp = picture("btn_quicksand_river_claimed.png");
      stamp->setScale(.8f);
      add(stamp, -42);
    } else if (reward) {
      const bool earned = reward == DayRewards::EARNED;
      add(element(button(earned ? CLAIM : LOOK, "btn_common_orange_m_2.png",
                         earned ? "btn_text_claim_gift.png" : "btn_text_lookup_gift.png", {},
                         {.titleOffset = {0, 2}, .asWide = true})),
          -42);
    }
  }
  // Adds a node that belongs to the current record and remembers it for removal at the next
  // update. `fromRight` is negative to the left of the cell's right edge, as in -42 for the reward
  // and -118 for the entry button.
  void add(Node* node, float fromRight) {
    own_.emplace_back(node);
    lay(*this, {{node, at(kRight, fromRight)}});
  }

  Ref<Label> name_;
  std::vector<Ref<Node>> own_;
};

// What differs between the two places. `place` is both the number the window is opened with and
// the key under which its creator is listed.
struct Kind {
  int place;
  const char* hint;
  bool canBeReset;
};
constexpr Kind kChaosGate{100033,
                          "提示：\n       转轮王每一关每日只能领取一次奖励（次日5点重置）\n       "
                          "牛魔王有概率掉落魔王武器和时装的制作材料",
                          false},
    kQuicksandRiver{100011, "提示：重置可以额外增加一次领奖机会。\n           每天只有一次重置机会。 ", true};

/// The window of a place whose levels have a daily reward: the chaos gate and the quicksand river.
class DungeonEntrance : public PlaceWindow, public LevelEntrance {
 public:
  using PlaceWindow::init;
  // A place that can be reset gets an extra row with price and button at the top. Its hint is
  // therefore narrower, 250 instead of 370, and sits 10 lower.
  bool init(const Kind& kind) {
    if (!PlaceWindow::init(kind.place)) return false;
    constexpr Size kFrame{404, 176}, kList{384, 158};
    lay(*getBackground(),
        {{patch("frm_board_substrate.png", {382, 72}), at(kCentre, 0, 70)},
         {text(kind.hint, {.size = 13, .width = kind.canBeReset ? 250.f : 370.f, .align = HorizontalAlignment::left}),
          at(40, kind.canBeReset ? 212.f : 222.f).by(kLeft)},
         {patch("frm_board_bg_third.png", kFrame), at(kCentre, 0, -57)},
         {levels_ = RecordList<DungeonCell>::create(kList), at(kCentre, 0, -57).by(kCentre)}});
    const std::string price = std::to_string(store().getPurchaseDirectlyPriceByType(QZStoreManager::RESET_QUICKSAND));
    if (kind.canBeReset)
      lay(*getBackground(), {{picture("icon_point.png"), at(52, 244)},
                             {text(price + "重置今天挑战奖励状态 ", {14}), at(70, 244).by(kLeft)},
                             {button(0, "btn_common_light_orange_m.png", "btn_text_reset_orange.png",
                                     {this, &DungeonEntrance::askToReset}, {{0, 3}}),
                              at(kCentre, 140, 70)}});
    levels_->onTap({this, &DungeonEntrance::tapped});
    return true;
  }
  void setEntranceDelegate(QZWndLayerDelegate* delegate) override { setDelegate(delegate); }

  // Shows what is already known at once, then requests the place's level data. The list is rebuilt
  // after the answer, whether or not the request succeeded.
  void onEnter() override {
    PlaceWindow::onEnter();
    show();
    ui::ask(
        *this, [this] { return levels().requestLevelData(static_cast<int>(place().id)); },
        [this](const QZError* error) { showError(error), show(); });
  }

 private:
  void show() {
    std::vector<DungeonLevel> all;
    for (const auto& level : place().sublevels) {
      const int id = static_cast<int>(level->id);
      all.push_back(
          {level, dayRewards().getState(id), levels().isSubLevelLocked(id), levels().canGoOnFightingInLevel(id)});
    }
    levels_->show(all);
  }

  void tapped(DungeonCell* cell, int element) {
    // Copied out of the cell, because the claim below can finish after show() has given the cell
    // another record.
    const int level = static_cast<int>(cell->getData().level->id);
    if (element == DungeonCell::ENTER) return enter(level);
    if (element == DungeonCell::LOOK)
      return showOver(*this, createRewardsWindow(dayRewards().getRewards(level), "※从以下奖励中随机获取一个 "));
    // What remains is CLAIM. The list is refreshed after success and failure alike, so the button
    // matches the state that dayRewards() then reports.
    ui::ask(
        *this, [level] { return dayRewards().claim(level); }, [this](const QZError*) { show(); });
    show();  // a new day may have begun
  }

  void askToReset(Object*) {
    const auto isTaken = [](const auto& level) {
      return dayRewards().getState(static_cast<int>(level->id)) == DayRewards::TAKEN;
    };
    // The player isn't asked to pay unless a reward of this place has been taken. One that is
    // earned but unclaimed doesn't count.
    if (std::ranges::none_of(place().sublevels, isTaken)) return showTip("今天还没有领取过奖励，无需重置");
    pay(*this,
        {.question = "是否消费%s进行重置？ ",
         .service = QZStoreManager::RESET_QUICKSAND,
         .saves = SavedGame::SAVE_ROLE},
        [self = Weak<DungeonEntrance>(this)] {
          // The window may be gone when this runs. The reset doesn't depend on it and must happen
          // anyway; the weak reference guards just the refresh.
          dayRewards().resetQuicksand();
          if (self) self->show();
        });
  }

  Ref<RecordList<DungeonCell>> levels_;
};

// Makes a plain function for each Kind, so a creator needs no stored state. A reference parameter
// like this needs an object with static storage, which the constants above have.
template <const Kind& kind>
LevelEntrance* create() {
  return make<DungeonEntrance>(kind);
}
// Nothing here uses these two objects by name. Constructing them pairs each place number with its
// create function.
const Creator<LevelEntrance> gate(kChaosGate.place, create<kChaosGate>),
    river(kQuicksandRiver.place, create<kQuicksandRiver>);

}  // namespace
