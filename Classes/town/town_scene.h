#pragma once
#include "Classes/town/home_town_layer.h"
#include "Classes/town/teaching_town.h"

/// The home town with its characters, and the gates to the world.
///   town_lessons.cpp   tutorials
class QZTownScene : public TeachingTown {
 public:
  static QZTownScene* create() { return make<QZTownScene>(); }
  static inline QZTownScene* sharedTownScene = nullptr;  ///< null if it isn't open
  QZTownScene() { sharedTownScene = this; }
  ~QZTownScene() override;

  void teleportPlayerToNPC(unsigned npc);
  void goToWantedPlace() override;
  void showHelpLayer();  ///< explains how to walk and fight

  void onEnter() override;
  void onEnterTransitionFinished() override;

 protected:
  QZTownLayer* createGround() override;
  std::vector<Ref<QZRoleObj>> people() override;
  void updateMarks() override { home_->updateMissionMark(); }
  const Lessons& lessons() const override;
  void lessonStepBegins(unsigned step) override;
  void lessonEnded() override;

 private:
  static constexpr int kHelp = 5;  // topic of the help pages
  bool welcomeNewcomer();
  Rect boxOnStreet(unsigned where) const;
  Rect showOnStreet(unsigned where);
  void followStreet(float);
  void wentTo(unsigned where);
  void npcShowsBoard(TownNPC* npc);
  void leaveByPortal(Object*);

  Ref<QZHomeTownLayer> home_;
  unsigned shown_ = 0;  // target of the tutorial on the street
};
