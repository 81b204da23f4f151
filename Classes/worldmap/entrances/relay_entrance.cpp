/*
 * Shows the place where relay levels are entered, as two cards side by side. Entering the window
 * requests the list of relays, and the cards are built once it has arrived. Each card gets one
 * relay, or null for a level that isn't open, and keeps its own copy. From that copy its buttons
 * open the list of running relays, the rules or the rewards as further windows.
 */
#include "Classes/boards/items/rewards_window.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/levels/relay/relays.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"
#include "Classes/worldmap/entrances/relay_list.h"
#include "Classes/worldmap/level_entrance.h"
#include "Classes/worldmap/place_window.h"

using namespace ui;

namespace {

// In a raw string, line breaks and leading spaces are part of the text, so indenting these lines
// differently would change what the player sees.
constexpr const char* kRules = R"(寻觅转轮真身副本规则：
  1.每次进入副本都会消耗一个钥匙，如果有免费次数则不会消耗钥匙
  2.副本内有180秒的限定时间，上仙需要在限定时间内尽可能造成多的伤害，造成的伤害越多奖励越高，另外击杀BOSS会有额外的奖励
  3.点开菜单按钮或将游戏挂后台超过一定时间本次挑战将不会获得奖励，也不会计入挑战进度
  4.所有的奖励，都会在副本完成的时候通过邮箱发送，如果在副本的存在时间内没有完成副本，则算为副本挑战失败
  5.寻觅转轮真身副本有创建数量的上限，当达到上限之后就无法再创建
  6.每一个副本只能有一位玩家在挑战，如果有玩家在副本中，则需要等待玩家从副本出来才能进入
  7.玩家从副本挑战出来，需要再隔一段时间才能进入该副本。玩家可以选择进入其他没有人在挑战的副本
  8.在寻觅转轮真身副本内，玩家无法使用回血技能，击杀BOSS会掉落回复药水)";

/// A card for one relay level: its price, rules and rewards, and a button for its open relays.
class QZSubCopyEntraLevel : public Node {
 public:
  using Node::init;
  static constexpr Size kCard{200, 236};
  static constexpr Point kPicture{0, -52};  // relative to the top of the card

  /// `relay`: null for a level that isn't available yet.
  bool init(const QZGameCopyInfo* relay) {
    setContentSize(kCard);
    lay(*this, {{patch("frm_board_substrate.png", kCard), at(kCentre)}});
    // Without a relay, relay_ keeps its default value. That card's one button is disabled and has
    // no handler, so nothing reads it.
    relay ? show(*relay) : setAsUnopenned();
    return true;
  }

 private:
  // Places a button relative to the middle of the card's lower edge. The tag is 0 throughout,
  // because a button is told apart by its handler. The result is returned so that the caller can
  // disable it, which also turns it grey.
  QZSingleButton* add(const char* plate, Size size, std::string_view title, Point place,
                      QZSingleButton::Handler tapped) {
    auto* button = QZSingleButton::createWithDarkenSelectedEffect(0, patch(plate, size, {8, 8}),
                                                                  text(title, {13, kWhite}), std::move(tapped));
    button->useDesaturationDisableEffect(true);
    lay(*this, {{button, at(kBottom, place.x, place.y)}});
    return button;
  }

  void show(const QZGameCopyInfo& relay) {
    constexpr Size kSmall{70, 30}, kWide{160, 33};
    // The handlers run long after init(), so they use this copy and not the element of the
    // manager's list that was passed in. It must be set before showCost(), which reads it.
    relay_ = relay;
    const TextLook look{.size = 12, .color = kWhite, .width = 176, .align = HorizontalAlignment::left};
    lay(*this,
        {{picture("advertise_copy_lv_" + std::to_string(relay.levelID) + ".png"), at(kTop, kPicture.x, kPicture.y)},
         {text(relay.levelName, {15, kWhite}), at(kTop, 0, -18)},
         {text(relay.levelDesc, look), at(kTopLeft, 12, -94).by(kBottomLeft)}});
    showCost();
    add("tab_active_bg_orange.png", kWide, "挑战(剩余次数:" + std::to_string(relay.remainTimes) + ")", {0, 72},
        {this, &QZSubCopyEntraLevel::challenge});
    add("tab_active_bg_blue.png", kSmall, "规则", {-45, 28}, {this, &QZSubCopyEntraLevel::explain});
    add("tab_active_bg_green.png", kSmall, "奖励", {45, 28}, {this, &QZSubCopyEntraLevel::showRewards});
  }

  // Shows either the number of free attempts left or the items that an attempt costs. While free
  // attempts remain, the items aren't shown.
  void showCost() {
    const bool isFree = relay_.freeTimes > 0;
    Label* words = text(isFree ? "剩余免费次数：" + std::to_string(relay_.freeTimes) : "消耗：", {12});
    lay(*this, {{words, at(kTopLeft, 12, -118).by(kLeft)}});
    if (isFree) return;
    // The row is built from left to right, with `before` as the last node placed. The first icon
    // follows the words directly, and a later one leaves a gap of 20 after the previous amount.
    // Two items read: words, icon, x1, gap, icon, x3.
    Node* before = words;
    for (const auto& thing : relay_.consumeItems) {
      constexpr float kHalf = .5f;
      auto* view = QZSprite::create(thing->getItemImgPath());
      view->setScale(kHalf);
      Label* amount = text("x" + std::to_string(thing->getAmount()), {12});
      lay(*this, {{view, rightOf(before, before == words ? 0.f : 20.f)}, {amount, rightOf(view, 5)}});
      before = amount;
    }
  }

  // Fills the card for a level that isn't open: a locked picture, a tilted sign and a disabled
  // button at the place where an open card has its challenge button.
  void setAsUnopenned() {
    constexpr float kTilted = -50;
    auto* sign = picture("frm_copy_locked.png");
    sign->setRotation(kTilted);
    lay(*this,
        {{picture("advertise_copy_lv_locked.png"), at(kTop, kPicture.x, kPicture.y)}, {sign, at(kTopLeft, 22, -22)}});
    add("tab_active_bg_orange.png", {160, 33}, "暂未开启", {0, 72}, {})->setEnabled(false);
  }

  // Doesn't start a fight itself. The window it opens lets the player join a running relay or
  // create a new one.
  void challenge(Object*) { showOver(*this, QZSubCopyDetailListBoardLayer::createWithGameCopyInfo(relay_)); }
  void explain(Object*) { showOver(*this, QZEasyInfoAlertLayer::createForRules("title_rule.png", kRules, 14)); }
  void showRewards(Object*) {
    auto* window = createRelayRewards(relay_.rewardsMap, {"击杀Boss可获得的奖励", "副本通关后可获得的奖励"});
    // The amounts are hidden here, but not in the reward window that the list of running relays
    // opens.
    window->hideAmounts();
    showOver(*this, window);
  }

  QZGameCopyInfo relay_;
};

/// The window of the place for relays, with two cards.
class QZCopyEntraLevelBoard : public PlaceWindow, public LevelEntrance {
 public:
  static constexpr int kPlace = 100046;

  using PlaceWindow::init;
  bool init() override { return PlaceWindow::init(kPlace); }
  void setEntranceDelegate(QZWndLayerDelegate* delegate) override { setDelegate(delegate); }

  void onEnter() override {
    PlaceWindow::onEnter();
    // Unlike a window that can show stored data first, this one has no cards until the request has
    // succeeded.
    ui::askThen(*this, [] { return relays().requestReceiveGameCopylist(); }, {this, &QZCopyEntraLevelBoard::show});
  }

 protected:
  void loadLayerResources() override {
    loadResources("interface/scenes/scene_world_map/layer_game_copy/layer_game_copy.plist");
  }

 private:
  // Adds the cards to the background without removing earlier ones, so it is meant for a window
  // that has none yet.
  void show() {
    constexpr size_t kCards = 2;
    constexpr float kApart = 204, kMiddle = 136;
    const auto& all = relays().getRelays();
    // With an empty list, not even locked cards are shown.
    if (all.empty()) return;
    // The number of cards is fixed. With one relay, the second card is locked; relays after the
    // second aren't shown. The centres lie at 204 * -.5 = -102 and 204 * .5 = 102 from the middle,
    // which leaves 4 between cards 200 wide.
    for (size_t i = 0; i < kCards; ++i)
      lay(*getBackground(), {{make<QZSubCopyEntraLevel>(i < all.size() ? &all[i] : nullptr),
                              at(kBottom, kApart * (static_cast<float>(i) - .5f), kMiddle).by(kCentre)}});
  }
};

// The return type is spelled out because make() returns the derived class, while the creator is
// for LevelEntrance.
const Creator<LevelEntrance> registration(QZCopyEntraLevelBoard::kPlace,
                                          []() -> LevelEntrance* { return make<QZCopyEntraLevelBoard>(); });

}  // namespace
