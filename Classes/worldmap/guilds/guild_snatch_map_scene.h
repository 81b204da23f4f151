#pragma once
#include "Classes/features/guild/wars/island.h"
#include "Classes/worldmap/guilds/guild_map_scene.h"

/// The islands for which guilds fight each week, in the same sky.
class QZGuildSnatchMapScene final : public QZGuildMapScene {
 public:
  static QZGuildSnatchMapScene* create() { return make<QZGuildSnatchMapScene>(); }
  void onEnter() override;

 private:
  std::vector<Step> loadingSteps() override;
  float getSkyHeight() const override;
  void addIslands() override;
  void addButtons() override;
  void volunteer(Object*);
  void returnToGuild(Object*);
  void showHelp(Object*);
};
