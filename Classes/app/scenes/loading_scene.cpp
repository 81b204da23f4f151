/*
 * Shows a landscape, a line of advice and a progress bar while another scene loads.
 * `getPresentation` fills in picture and advice for a place. Once the entering transition has
 * ended, the target is told to start, and its progress comes in through `updateProgressValue`.
 * `init` must run before these calls, because it creates the nodes they change.
 */
#include <cstdlib>

#include "Classes/app/global_manager.h"
#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/common_scene.h"
#include "Classes/app/scenes/loading_bar.h"
#include "Classes/data/levels/sky.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/layout/layout.h"
#include "engine/stage/layer.h"

using namespace ui;

namespace {

/// The common loading screen: a landscape, a piece of advice and the progress.
class QZLoadingScene : public QZCommonScene, public LoadingScreen {
 public:
  static QZLoadingScene* create() { return make<QZLoadingScene>(); }
  bool init() override;

  void setLoadingTarget(QZLoadingTarget* target) override { target_ = target; }
  void getPresentation(int place) override;
  using LoadingScreen::updateProgressValue;
  // The `using` line keeps the overload with two parameters visible, which this override would
  // otherwise hide.
  void updateProgressValue(float progress) override;
  void onEnterTransitionFinished() override;

 protected:
  void prepareResFiles() override;

 private:
  Weak<QZLoadingTarget> target_;
  Ref<Node> landscape_;
  Ref<LoadingBar> bar_;
  Ref<Label> advice_;
};

const Creator<Scene> registration(GameStates::SCENE_LOADING, QZLoadingScene::create);

// The last `kAfterDefeat` lines are also the advice after a defeat, so other new lines belong
// before them.
constexpr const char* kAdvice[] = {
    "连续点击攻击键，可以打出连招", "空中也能攻击，跳起来试试吧",       "跳起来以后，在空中还能再跳一次",
    "强化装备能大幅提升战斗力",     "出战的宠物会和你并肩作战",         "技能的冷却时间到了，图标就会亮起",
    "每天早上五点，日常任务会刷新", "打不过？换上更好的装备，再强化它", "背包里的武器和法宝，装备上才有用",
};
/// Number of lines at the end of the list for players who have just lost a fight.
constexpr size_t kAfterDefeat = 2;

/// Advice for levels that have a secret or a special rule.
constexpr struct {
  int level;
  const char* line;
} kLevelAdvice[] = {
    {700002, "竹墙太高，跳不过去？站到墙边的竹筏上"},
    {700004, "竹丛挡住了去路？踩一踩附近的石板"},
    {700005, "屋顶上藏着好东西，连跳两次就能上去"},
    {700008, "站到云上等一等，它会带你上去"},
    {700021, "岩壁跳不过去，漩涡却能穿过去"},
    {700023, "地上亮起雷纹，就赶快离开"},
    {700034, "走到门前，门自然会开"},
    {700035, "两块石板都踩过，神龛才会打开"},
    {700042, "桂树下的漩涡，通向屋顶"},
    {700056, "刀枪不入？先看看头顶"},
    {700097, "妖怪一拥而上，先从人少的一边冲出去"},
    {700098, "每打倒一个守卫，就有一处冰封解开。先打谁？"},
    {700099, "宝库很快就关门，好东西都在高处"},
    {700114, "一条命打到底，伤会带到下一场"},
    {700115, "看不见他们的时候，先站到灯下"},
    {700120, "打中胖贼，他就会掉下赃物。一分钟后他便溜走，能抢多少是多少"},
    {700121, "两个胖贼只留一分钟，先打哪一个？"},
    {700133, "身后的墙不会停，别在路上逗留"},
    {700135, "你会的，他都会"},
    {700141, "妖怪也会从身后来，别只盯着前面"},
    {700142, "头顶的石头松了，从下面快跑过去"},
    {700143, "刺客隐去身形，是为了从你背后出手"},
    {700144, "打倒山大王，仙盟的火就灭了"},
};

// A missing result counts as no defeat.
bool hasJustLost() {
  const GameResultInfo* result = game().getGameResultInfo();
  return game().getPreviousState() == GameStates::STATE_BATTLE_RESULT && result && !result->won;
}

// A line for the level itself comes first, even after a defeat. Otherwise chance decides: with
// nine lines and the random number 13, a player who has just lost gets index 9 - 1 - 1 = 7, and
// others get index 4.
const char* adviceFor(int level) {
  for (const auto& advice : kLevelAdvice)
    if (advice.level == level) return advice.line;
  const size_t count = std::size(kAdvice), chosen = static_cast<size_t>(lrand48());
  return hasJustLost() ? kAdvice[count - 1 - chosen % kAfterDefeat] : kAdvice[chosen % count];
}

}  // namespace

void QZLoadingScene::prepareResFiles() {
  // Loaded at once, because `init` builds its nodes before `onEnter` would load the sheets.
  preloadAndAddResFile("interface/scenes/scene_loading/scene_loading.plist");
  preloadWindowFiles();  // if a call interrupts the loading, the game saves and shows the waiting indicator
}

bool QZLoadingScene::init() {
  if (!QZCommonScene::init()) return false;
  // An empty holder, which keeps the landscape's position and its order among the children when
  // the picture is replaced.
  landscape_ = Node::create();
  bar_ = LoadingBar::create();
  advice_ = text("", {13, {255, 240, 200}});
  advice_->setOutline(TextOutline{{40, 20, 8}});
  const float width = getContentSize().width;
  lay(*this, {{landscape_, at(kCentre)},
              {ColorLayer::create({20, 12, 6, 150}, {width, 74}), at(0, 0)},
              {advice_, at(kBottom, 0, 22)},
              {bar_, at(kBottom, 0, 46)}});
  return true;
}

void QZLoadingScene::getPresentation(int place) {
  advice_->setString(adviceFor(place));
  auto* land = QZSprite::create(skyOf(place));
  cover(*land);
  // Without this, a second call would stack one landscape on another.
  landscape_->removeAllChildren();
  landscape_->addChild(land);
}

void QZLoadingScene::onEnterTransitionFinished() {
  QZCommonScene::onEnterTransitionFinished();
  if (target_) target_->startLoading();
}

void QZLoadingScene::updateProgressValue(float progress) {
  bar_->setPercentage(progress);
  // The cast cuts off the fraction, so 99.9 still reads 99%. The text changes at once, while the
  // bar glides after it below 100.
  bar_->setText("正在前往… " + std::to_string(static_cast<int>(progress)) + "%");
}
