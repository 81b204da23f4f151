#pragma once
#include <set>
#include <string>

#include "Classes/app/global_manager.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/buttons/single_button.h"
#include "Classes/ui/tips/tip_layer.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "engine/text/label.h"
#include "engine/touch/touch_dispatcher.h"

/// A scene that implements all interfaces of scenes. It logs some of the calls.
class FakeScene : public Scene, public QZLoadingTarget, public LoadingScreen, public BoardHost, public PausableFight {
 public:
  static inline std::string log;  // a word for each logged call of any fake scene

  bool init(int sceneTag) {
    tag = sceneTag;
    return Scene::init();
  }

  void setLoadingTarget(QZLoadingTarget* wanted) override { target = wanted; }
  void getPresentation(int what) override { presentation = what; }
  void tintFromTo(Color from, Color to) override { say("tint " + std::to_string(from.r) + "-" + std::to_string(to.r)); }
  void showMapTransistionOnEnter() override { say("slides"); }
  void updateProgressValue(float value) override { progress = value; }
  bool loadingFinished() override { return tag != QZGlobalManager::SCENE_WORLD_BOSS_WAR; }
  bool switchToBoard(BOARD_ENUM board, const Callback<Node*>&) override {
    say("board " + std::to_string(board));
    return true;
  }
  void pauseFight() override { say("pause"); }
  void resumeFight() override { say("resume"); }
  bool isPausedByPlayer() const override { return pausedByPlayer; }
  void showFullBagTip() override { say("full"); }
  void onExit() override {
    Scene::onExit();
    say("exit " + std::to_string(tag));
  }

  void tell(float value) { getProgressDelegate()->updateProgressValue(value); }

  int tag = 0, presentation = -1;
  float progress = 0;
  Weak<QZLoadingTarget> target;
  bool pausedByPlayer = false;

 private:
  static void say(const std::string& word) { log += (log.empty() ? "" : ", ") + word; }
};

/// Replaces the game's scenes with fake ones, as long as this object exists.
class FakeStage {
 public:
  FakeStage() {
    for (int tag = 0; tag <= QZGlobalManager::SCENE_WORLD_BOSS_WAR; ++tag)
      if (!real.contains(tag))
        Creator<Scene>(tag, [tag]() -> Scene* { return missing == tag ? nullptr : make<FakeScene>(tag); });
    missing = -1;
    FakeScene::log.clear();
  }
  ~FakeStage() {
    QZGlobalManager::purgeSharedManager();
    director().clear();
    Creator<Scene>::all() = before_;
  }

  static inline int missing = -1;    // tag of a scene that can't be created
  static inline std::set<int> real;  // tags of scenes that aren't replaced; set before `main`

  static FakeScene* running() { return dynamic_cast<FakeScene*>(game()._getRunningScene()); }
  static FakeScene* next() { return dynamic_cast<FakeScene*>(game().getNextScene()); }
  static void play(float seconds) {
    for (int frames = static_cast<int>(seconds * 30 + .5f); frames > 0; --frames) director().runFrame(1.f / 30);
  }
  /// Enters a state that loads a place, and waits until the place is shown.
  static void go(QZGlobalManager::GLOBAL_STATE way) {
    game().setStateForcely(way);
    next()->tell(100);
    play(1.5f);
  }
  std::vector<QZTipLayer*> tips() {
    std::vector<QZTipLayer*> all;
    for (const auto& child : running()->getChildren())
      if (auto* tip = dynamic_cast<QZTipLayer*>(child.get())) all.push_back(tip);
    return all;
  }
  static Label* labelOf(QZTipLayer* tip) { return dynamic_cast<Label*>(tip->getChildren().back().get()); }
  /// Taps the button with this tag, anywhere in the running scene. Returns false if there is none, or if nothing
  /// takes the touch.
  static bool tapButton(int tag) {
    play(.6f);  // until the window has opened
    QZSingleButton* button = findButton(*running(), tag);
    if (!button) return false;
    const Node* core = button->getCore();
    const Point middle = core->toWorld({core->getContentSize().width / 2, core->getContentSize().height / 2});
    const bool taken = director().touches().began(1, middle);
    director().touches().ended(1, middle);
    return taken;
  }
  static QZSingleButton* findButton(const Node& node, int tag) {
    for (const auto& child : node.getChildren()) {
      auto* button = dynamic_cast<QZSingleButton*>(child.get());
      if (button && button->getTag() == tag) return button;
      if ((button = findButton(*child, tag))) return button;
    }
    return nullptr;
  }
  static std::string done() { return std::exchange(FakeScene::log, {}); }

 private:
  const std::map<int, Creator<Scene>::Create> before_ = Creator<Scene>::all();
};
