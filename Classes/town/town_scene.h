#pragma once
#include "Classes/town/home_town_layer.h"
#include "Classes/town/teaching_town.h"

/// Where the player is between his adventures: the home town, with its people, and its gates to the world.
///   town_lessons.cpp   what he learns here
class QZTownScene : public TeachingTown {
 public:
  static QZTownScene* create() { return make<QZTownScene>(); }
  static inline QZTownScene* sharedTownScene = nullptr;  ///< null when there is none
  QZTownScene() { sharedTownScene = this; }
  ~QZTownScene() override;

  void teleportPlayerToNPC(unsigned npc);
  void goWhereHeWanted() override;
  void showHelpLayer();  ///< how one gets about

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
  static constexpr int kHelp = 5;  // among the pages that explain things
  bool welcomeNewcomer();
  Rect boxOnStreet(unsigned where) const;
  Rect showOnStreet(unsigned where);
  void followStreet(float);
  void wentTo(unsigned where);
  void npcShowsBoard(TownNPC* npc);
  void leaveByPortal(Object*);

  Ref<QZHomeTownLayer> home_;
  unsigned shown_ = 0;  // on the street, by a lesson
};
