/*
 * Registers the scene of the stars and an entrance to it, then runs the scene: loading in steps,
 * buttons over the map, windows, and the flight to other islands. Windows go through showAlert,
 * which turns buttons and map off until a delegate turns them on again. A flight starts in flyTo,
 * which sends the request and lets the map play its effect while waiting; after the reply the map
 * ends the effect and calls arrive, which gives the controls back.
 */
#include "Classes/app/global_manager.h"
#include "Classes/app/scenes/stepwise_scene.h"
#include "Classes/app/sound_manager.h"
#include "Classes/boards/duels/pk_entrance_board.h"
#include "Classes/boards/islands/defense_log_window.h"
#include "Classes/boards/islands/island_window.h"
#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/levels/level_progress.h"
#include "Classes/ui/buttons/single_button.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"
#include "Classes/worldmap/mission_marks.h"
#include "Classes/worldmap/stars/snatch_world_layer.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

/// The scene of the stars: the map, buttons to leave, and the search for other islands.
class QZSnatchWorldScene final : public StepwiseScene, public WorldMapStage, public QZWndLayerDelegate {
 public:
  static QZSnatchWorldScene* create() { return make<QZSnatchWorldScene>(); }

  void showAlert(Node* window) override;
  void setEnable(bool enabled) override;
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* window, int tag) override;

  void onEnter() override;
  void onExitTransitionStarted() override;

 private:
  std::vector<Step> loadingSteps() override;
  void addMap();
  void addButtons();
  void showButtons();
  void returnToTown(Object*);
  void showLog(Object*);
  void showHelp(Object*);
  void askToSearch(Object*);
  void search() { flyTo(true); }
  void returnToOwn(Object*) { flyTo(false); }
  void flyTo(bool others);
  void arrive();
  void avenge(int attacker, const std::string& name);

  Ref<QZSnatchWorldLayer> map_;
  Ref<QZSingleButton> toTown_, toOwn_;        // only one of them is visible
  std::vector<Ref<QZSingleButton>> buttons_;  // including `toTown_` and `toOwn_`
};

const Creator<Scene> registration(GameStates::SCENE_SNATCH_WORLD, QZSnatchWorldScene::create);

// The level is the same constant that the description of this map requires for pulling there, so
// both ways open at the same level.
const PKEntrance islands({.place = PKEntrance::ISLANDS,
                          .title = "btn_text_snatch_war.png",
                          .level = kOtherWorldMapsLevel,
                          .locked = "星域将在%d级后开放",
                          .enter = [](Node&) { snatchWars().transferToSnatchWarMap(); }});

constexpr int kBehind = -1;

constexpr std::string_view kHelp =
    "1、角色75级才能够进行个人争夺战，分为神秘仙岛、仙气仙岛、战功仙岛、材料仙岛、灵魂仙岛、仙魂仙岛六类<br>"
    "2、可以通过搜索按钮寻找想要占领的仙岛<br>"
    "3、每个账号每日可以进行3次抢夺，无论胜负都会消耗抢夺次数<br>"
    "4、抢夺已被玩家占领的仙岛时将以离线PK形式进行PK战斗<br>"
    "5、每名角色同时只能拥有一座仙岛，在抢夺其他仙岛成功后会自动放弃原仙岛，原仙岛奖励会通过邮件自动发送<br>"
    "6、仙岛的奖励时根据仙岛的类型按照小时为单位递增，每座仙岛最长占领12小时，12小时后系统将自动回收仙岛并邮件发送奖励<"
    "br>"
    "7、当占领的仙岛被其他角色抢夺成功后会失去该仙岛的占领权，并损失一部分的仙岛奖励<br>"
    "8、当玩家连续占领同一座仙岛，且连续占领过程中该仙岛未被其他玩家成功占领时，连续占领该仙岛的玩家在守卫这座岛的战斗"
    "中受到伤害会提高<br>"
    "9、每次已占领的仙岛被攻打都会有防守记录显示在记录面板中，可以查看发起抢夺的角色、胜负、损失、是否可复仇<br>"
    "10、每次复仇也会消耗当日的抢夺次数，每条记录只能复仇一次";

}  // namespace

// Sheets come before the steps that take pictures from them: the map's sheet before addMap,
// components and texts before addButtons.
std::vector<StepwiseScene::Step> QZSnatchWorldScene::loadingSteps() {
  return {{12, {"interface/window_com"}},
          {16, {qzGetWorldMapDesc(WORLD_MAP_STARS)->sheet}},
          {36, {"interface/components"}},
          {39, {"interface/ui_texts"}},
          {67, {}, [this] { addMap(); }},
          {75, {}, [this] { addButtons(); }},
          {100}};
}

void QZSnatchWorldScene::addMap() {
  const auto* desc = qzGetWorldMapDesc(WORLD_MAP_STARS);
  addChild(ColorLayer::create(desc->beyond), kBehind);
  // The scene passes itself as the stage, so the map's calls of showAlert and setEnable come back
  // here and also affect the buttons.
  map_ = QZSnatchWorldLayer::createWithDesc(desc, this);
  addChild(map_);
}

void QZSnatchWorldScene::addButtons() {
  const auto add = [this](const char* frame, void (QZSnatchWorldScene::*tapped)(Object*), Place place) {
    // The tag is the index in `buttons_`, so the order of the calls below decides it: 0 for the
    // way to the town, 4 for the search.
    const int tag = static_cast<int>(buttons_.size());
    buttons_.push_back(QZSingleButton::createWithDarkenSelectedEffect(tag, picture(frame), nullptr, {this, tapped}));
    lay(*this, {{buttons_.back(), place}});
    return buttons_.back();
  };
  toTown_ = add("btn_return_town.png", &QZSnatchWorldScene::returnToTown, at(30, 30));
  addMissionMarks(*toTown_);
  // Lies at the same place as the button to the town. The two would overlap without showButtons at
  // the end.
  toOwn_ = add("btn_my_fairy_island.png", &QZSnatchWorldScene::returnToOwn, at(30, 30));
  add("btn_round_log.png", &QZSnatchWorldScene::showLog, at(90, 30));
  add("btn_round_help.png", &QZSnatchWorldScene::showHelp, at(150, 30));
  add("btn_round_search.png", &QZSnatchWorldScene::askToSearch, at(kBottomRight, -30, 30));
  showButtons();
}

/// Shows the button to the town. After a search, it first leads back to the player's own island, if there is one.
void QZSnatchWorldScene::showButtons() {
  // With a search list but no own island, the way to the town stays, since there is nothing to fly
  // back to. The same holds for an own island without a search.
  const bool goesBack = !snatchWars().getSearchFairyIslandList().empty() && snatchWars().getSelfOccupiedIsland();
  toTown_->setVisible(!goesBack);
  toOwn_->setVisible(goesBack);
}

void QZSnatchWorldScene::onEnter() {
  StepwiseScene::onEnter();
  sounds().switchBgm(qzGetWorldMapDesc(WORLD_MAP_STARS)->music, true);
  // Opacity must be 0 before the fade starts, or the buttons would flash. The hidden button of the
  // pair fades too, but stays hidden, as visibility is separate from opacity.
  for (const auto& button : buttons_) button->setOpacity(0), button->runAction(act::fadeIn(1));
}

void QZSnatchWorldScene::onExitTransitionStarted() {
  StepwiseScene::onExitTransitionStarted();
  for (const auto& button : buttons_) button->runAction(act::fadeOut(1));
}

// --- Windows

void QZSnatchWorldScene::showAlert(Node* window) {
  // Input stays off until someone calls setEnable(true), so a window passed in needs a delegate
  // that leads there.
  setEnable(false);
  addChild(window);
}

// Needs `map_`, so it can't be called before addMap has run.
void QZSnatchWorldScene::setEnable(bool enabled) {
  for (const auto& button : buttons_) button->setEnabled(enabled);
  map_->setEnabled(enabled);
}

// The tag doesn't matter: whatever the help or the log reports gives the controls back.
void QZSnatchWorldScene::onComponentTouchedByTag(Layer*, int) { setEnable(true); }

void QZSnatchWorldScene::returnToTown(Object*) { game().setState(GameStates::STATE_TO_TOWN); }

void QZSnatchWorldScene::showHelp(Object*) {
  auto* help = QZHelpAlertLayer::create();
  help->setTitle("title_help.png");
  help->setHelpContent(kHelp);
  help->setWndDelegate(this);
  showAlert(help);
}

void QZSnatchWorldScene::showLog(Object*) {
  // The first function sends the request and tells whether it was sent; the second runs with the
  // reply, where null means success.
  ask(
      *this, [] { return snatchWars().requestDefenseLogList(); },
      [this](const QZError* error) {
        // Nothing has been disabled here yet, so a failure leaves nothing to restore.
        if (error) return;
        auto* log = QZSnatchWarLogLayer::create({this, &QZSnatchWorldScene::avenge});
        log->setWndDelegate(this);
        showAlert(log);
      });
}

/// Shows the attacker's island, so that the player can take revenge. The log has closed.
void QZSnatchWorldScene::avenge(int attacker, const std::string& name) {
  auto* window = QZFairyIslandInfoLayer::create(attacker, name);
  // The map, not the scene, handles what is tapped in this window. showAlert turns input off
  // again, whatever closing the log did.
  window->setWndDelegate(map_);
  showAlert(window);
}

// --- Other islands

void QZSnatchWorldScene::askToSearch(Object*) {
  const QZItem* cost = snatchWars().getSearchCost();
  // Amount and name are joined without a space, like the fixed text used when there is no cost
  // item. The price is only for the question; search() doesn't send it.
  const std::string price = cost ? std::to_string(cost->getAmount()) + cost->getName() : "5000灵魂";
  confirm("是否花费" + price + "进行仙岛地图搜索？", {this, &QZSnatchWorldScene::search});
}

void QZSnatchWorldScene::flyTo(bool others) {
  ask(
      *this,
      [this, others] {
        const bool flies = snatchWars().requestFairyIslandList(others);
        // If no request was sent, no reply will end the flight, so buttons and map must stay as
        // they are.
        if (!flies) return false;
        setEnable(false);
        for (const auto& button : buttons_) button->runAction(act::fadeOut(1));
        // The flight starts on sending, so it fills the time until the reply.
        map_->startPlayingMapChangeEffect();
        return true;
      },
      [this](const QZError*) {
        // The flight also ends after an error. Otherwise the buttons would stay faded and
        // disabled.
        map_->endPlayingMapChangeEffect({this, &QZSnatchWorldScene::arrive});
      });
}

void QZSnatchWorldScene::arrive() {
  // Swaps the two buttons on the left before the fade begins, so that the right one fades in.
  showButtons();
  setEnable(true);
  for (const auto& button : buttons_) button->runAction(act::fadeIn(1));
}
