#pragma once
#include "Classes/town/guild/guild_town_layer.h"
#include "Classes/town/walkable_scene.h"

/// The town of a guild, the player's own or one that he visits: its buildings, and its members who walk about.
///   building_deeds.cpp   what happens at its buildings
class QZGuildTownScene : public WalkableScene {
 public:
  static QZGuildTownScene* create() { return make<QZGuildTownScene>(); }

  /// The board that opens in one of his own guild's buildings. False when it can't.
  bool gotoBuildingAndShowBoard(int building);
  void goWhereHeWanted() override;
  void willReturnToHomeTown(QZOptionLayer*) override { returnHome(); }

  void onEnter() override;

 protected:
  QZTownLayer* createGround() override;
  std::vector<Ref<QZRoleObj>> people() override;
  PassersBy::Places placesToVisit() const override;
  void updateMarks() override;

 private:
  void reached(GuildTownAim* aim);
  void touched(int building, bool billboard);
  void showBuildingBoard(int building);
  void patrolInvasion(float);
  void ownGuildChanged();
  static void returnHome();

  Ref<QZGuildTownLayer> ground_;
  bool isOwn_ = false;  // his guild's, when he came
};
