#pragma once
#include "Classes/app/scenes/stepwise_scene.h"
#include "Classes/features/lessons/lesson_host.h"
#include "Classes/worldmap/world_map_layer.h"

/// The scene with a map of the world and the button to return to the town.
class QZWorldMapScene : public StepwiseScene, public WorldMapStage, public QZWndLayerDelegate, public LessonHost {
 public:
  /// `alignment`: the part to show first; 0: the map's default, or the place where the player continues. Returns null
  /// if there is no map.
  static QZWorldMapScene* createWithDesc(const QZWorldMapDesc_* desc, int alignment = 0) {
    return make<QZWorldMapScene>(desc, alignment);
  }
  using StepwiseScene::init;
  bool init(const QZWorldMapDesc_* desc, int alignment);

  void showAlert(Node* window) override;
  void setEnable(bool enabled) override;
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* board, int tag) override;

  void onEnter() override;
  void onEnterTransitionFinished() override;
  void onExitTransitionStarted() override;
  void onExit() override;

 protected:
  std::vector<Step> loadingSteps() override;
  void lessonStepBegins(unsigned step) override;
  void lessonEnded() override;

 private:
  void addButtons();
  void returnToTown(Object*);
  void hire(Object*);
  void arrive(Object*);
  bool openWhatIsWanted();
  void save();
  void refreshIslands(Object*) { map_->refreshTimeLimitOpenLevelIsland(false); }

  const QZWorldMapDesc_* desc_ = nullptr;
  int alignment_ = 0;
  Ref<QZWorldMapLayer> map_;
  std::vector<Ref<QZSingleButton>> buttons_;  // the first one leads to the town
};
