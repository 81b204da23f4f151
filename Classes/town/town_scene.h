#pragma once
#include "Classes/account/lesson_host.h"
#include "Classes/town/home_town_layer.h"
#include "Classes/town/walkable_scene.h"

/// Where the player is between his adventures: the home town, with its people, and its gates to the world.
///   town_lessons.cpp   what he learns here
class QZTownScene : public WalkableScene, public LessonHost {
 public:
  static QZTownScene* create() { return make<QZTownScene>(); }
  static inline QZTownScene* sharedTownScene = nullptr;  ///< null when there is none
  QZTownScene() { sharedTownScene = this; }
  ~QZTownScene() override;

  void teleportPlayerToNPC(unsigned npc);
  void goWhereHeWanted() override;
  void functionButtonTouched(QZPopMenuLayer* menu, int board) override;
  void showHelpLayer();  ///< how one gets about

  void onEnter() override;
  void onEnterTransitionFinished() override;

 protected:
  QZTownLayer* createGround() override;
  std::vector<Ref<QZRoleObj>> people() override;
  void updateMarks() override { home_->updateMissionMark(); }
  void lessonStepBegins(unsigned step) override;
  void lessonEnded() override;

 private:
  static constexpr int kHelp = 5;  // among the pages that explain things
  bool welcomeNewcomer();
  bool beginLesson();
  void lookForLesson(float) { beginLesson(); }
  Rect showOnStreet(unsigned where);
  void wentTo(unsigned where);
  void npcShowsBoard(Object* npc);
  void leaveByPortal(Object*);

  Ref<QZHomeTownLayer> home_;
};
