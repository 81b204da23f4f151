#pragma once
#include "Classes/town/guild/guild_town_layer.h"
#include "Classes/town/teaching_town.h"

/// The town of a guild, the player's own or another one: its buildings, and other players' heroes.
///   guild_town_buildings.cpp   what happens at its buildings
///   guild_town_lessons.cpp     tutorials
class QZGuildTownScene : public TeachingTown {
 public:
  static QZGuildTownScene* create() { return make<QZGuildTownScene>(); }

  /// Opens the board of a building of the player's own guild. Returns false if that isn't possible.
  bool gotoBuildingAndShowBoard(int building);
  void goToWantedPlace() override;
  void willReturnToHomeTown(QZOptionLayer*) override { returnHome(); }

  void onEnter() override;

 protected:
  QZTownLayer* createGround() override;
  std::vector<Ref<QZRoleObj>> people() override;
  PassersBy::Places placesToVisit() const override;
  void updateMarks() override;
  const Lessons& lessons() const override;
  void lessonStepBegins(unsigned step) override;
  void lessonEnded() override;

 private:
  void reached(GuildTownAim* aim);
  void touched(int building, bool billboard);
  void showBuildingBoard(int building);
  void teachAt(int building);
  void learntAt(int building);
  Rect showOnStreet(int building, bool billboard);
  void patrolInvasion(float);
  void ownGuildChanged();
  static void returnHome();

  Ref<QZGuildTownLayer> ground_;
  bool isOwn_ = false;          // whether this was the town of the player's guild at any time
  bool learnsAtBoard_ = false;  // the board was open before the tutorial
};
