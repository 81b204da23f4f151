#pragma once
#include "Classes/account/scenes/stepwise_scene.h"
#include "Classes/features/guild/guild.h"
#include "Classes/ui/lists/scroll_view.h"

/// The sky in which all guilds live, the first at the top: an island each. From here one visits them.
class QZGuildMapScene final : public StepwiseScene {
 public:
  static QZGuildMapScene* create() { return make<QZGuildMapScene>(); }
  void onEnter() override;
  void update(float) override;

 private:
  std::vector<Step> loadingSteps() override;
  void addSky();
  void addIslands();
  void addButtons();
  void touched(QZGuildInfo* guild);
  void showIsland(QZGuildInfo* guild);
  void showTeamsLeft();
  void returnToTown(Object*);
  void showNews(Object*);
  void showHelp(Object*);

  Ref<QZScrollView> view_;
  Ref<Node> sky_;
  std::vector<Ref<Node>> clouds_;  // the further away, the slower they pass
};
