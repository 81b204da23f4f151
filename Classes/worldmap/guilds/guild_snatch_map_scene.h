#pragma once
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "Classes/worldmap/guilds/guild_map_scene.h"

/// The islands for which guilds fight each week, in the same sky.
class QZGuildSnatchMapScene final : public QZGuildMapScene, private QZWndLayerDelegate {
 public:
  static QZGuildSnatchMapScene* create() { return make<QZGuildSnatchMapScene>(); }
  void onEnter() override;

 private:
  std::vector<Step> loadingSteps() override;
  float getSkyHeight() const override;
  void addIslands() override;
  void addButtons() override;
  void showMarks();
  void onComponentTouchedByTag(Layer*, int) override { showMarks(); }
  void volunteer(Object*);
  void returnToGuild(Object*);
  void showHelp(Object*);

  struct Island {
    Ref<QZGuildFairyIslandInfo> info;
    Ref<Node> mark;  ///< his guild has applied for it
  };
  std::vector<Island> islands_;
};
