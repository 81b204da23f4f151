#pragma once
#include "Classes/app/scenes/stepwise_scene.h"
#include "Classes/ui/buttons/single_button.h"
#include "Classes/worldmap/stars/snatch_world_layer.h"

/// Among the stars: their map, the way back, and the search for other islands.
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
  Ref<Node> corner_;                          // the way to the town, with its marks
  Ref<QZSingleButton> own_;                   // one of them shows
  std::vector<Ref<QZSingleButton>> buttons_;  // all
};
