#pragma once
#include <limits>
#include <memory>

#include "Classes/battle/fight_scene.h"
#include "Classes/battle/level_course.h"
#include "Classes/battle/level_things.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/lessons/lesson_host.h"

class QZLevelSpotInfo;
class QZLoot;
class QZPortal;
class QZSubLevelData;
struct QZDamageInfo;
enum LEAVE_LEVEL_MODE : int;

/// A level being played, from the first step to the result. One with rules of its own derives from it, and enters
/// itself under the level's number:
///   const Creator<QZGameScene> registration(700117, fresh<IslandScene>);
///   game_scene.cpp          builds it, and how it goes on
///   game_scene_ending.cpp   death, revival, victory and the way out
///   fight_lessons.cpp       what he learns on the way
class QZGameScene : public FightScene, public QZGameLayerCameraDelegate, public LessonHost {
 public:
  /// Null when there is no such level.
  static QZGameScene* createWithLevelID(unsigned levelId);
  QZGameScene();
  ~QZGameScene() override;
  virtual bool initWithLevelID(unsigned levelId);

  void onEnter() override;
  void willReturnToWorldMap(QZOptionLayer*) override;
  void cameraMovingFinished(Point camera) override;
  unsigned getLevelId() const override { return level_ ? level_->id.raw() : 0; }
  float getHPIncreaseCoeff() const override { return healing_; }
  size_t getSectionIndex() const { return course_ ? course_->getSectionIndex() : 0; }

  void raiseJoyStickEvent(int unit, int event) override;
  void hudBoardDone() override;
  void objKilledByAttacker(QZGameObj* killed, QZGameObj* attacker) override;
  void objIsDead(QZGameObj* fighter) override;
  void objHPChanged(QZGameObj* fighter) override;
  void objMPChanged(QZGameObj* fighter) override;
  void enemyRanAway(QZGameObj* enemy) override;
  void takeLoot() override;

 protected:
  QZGameLayer* makeMap() override;
  void makeFighters() override;
  void fightGoesOn(float seconds) override;
  void heroFell() override;
  void giveUp(GameStates::GLOBAL_STATE destination) override;
  std::vector<Step> loadingSteps() override;
  void leaveFight() override;
  void lessonStepBegins(unsigned step) override;
  void lessonEnded() override;

  const QZSubLevelData& getLevel() const { return *level_; }
  /// The one that the server hears of: this, or whose door has led here.
  int getReportedLevel() const;
  virtual void sectionIsClear(size_t /*section*/) {}  ///< before its way opens, or the way out
  virtual void openWayOut();                          ///< the last enemy has fallen
  void bringLoot(float);                              ///< the loot of enemies flies to the hero
  /// Ends the fight, and gives the player the loot of enemies. Each ending calls it first. Returns false if the fight
  /// was over already.
  bool endFight();
  virtual void watchClock();  ///< once a frame: what it shows
  virtual void timeIsUp();    ///< by default the level is lost
  /// For so many seconds he has to stand in it.
  virtual float getPatience(const QZPortal&) const { return 3; }
  virtual void goThrough(const QZPortal& portal);
  virtual bool isWon() const { return course_->isDone(); }
  /// He has fallen: what may he do about it?
  virtual void askForRevival(float = 0);
  void tellFreeRevival(int left);
  void reviveRole();
  /// It ends, and the player sees his result.
  virtual void handleLevelPassed(bool won);
  /// It ends at once, without a result.
  virtual void leave(LEAVE_LEVEL_MODE mode, GameStates::GLOBAL_STATE destination);

  std::unique_ptr<LevelCourse> course_;
  std::unique_ptr<LevelThings> things_;

 private:
  // --- game_scene.cpp
  bool loadCourse();
  void goOnFrom(const QZLevelSpotInfo& spot);
  void remindOfPet() const;
  void follow(LevelCourse::News news);
  void lookAhead();
  void fighterHurt(QZDamageInfo* hurt);

  // --- fight_lessons.cpp
  void teach(const Lessons& lessons);
  void learnOnTheWay(float);
  void meetWildPet(float);
  void catchIsOver(float);

  // --- game_scene_ending.cpp
  void forEachLeaving(const std::function<void(QZLoot&)>& see);
  void watchPortal(float seconds);
  void noteFall(bool fallen);
  void setSectionClock(bool runs);
  bool goTo(Point place);
  void levelDone(float) { handleLevelPassed(true); }
  void tellMissions() const;
  void leaveWon(GameStates::GLOBAL_STATE destination);
  void showResult(float);
  long reckonEntryTime() const;

  Ref<const QZSubLevelData> level_;
  float healing_ = 1;
  Point fallenAt_;
  float inPortal_ = 0;  // he has stood in one for so many seconds
  static constexpr float kNever = std::numeric_limits<float>::infinity();
  float sectionEnds_ = kNever;  // on the fight's clock
  bool cameInFallen_ = false;   // the last time he ended the game instead of paying or giving up
  bool isUnderWay_ = false, won_ = false, revived_ = false, unhurt_ = true;
  long entryTime_ = 0;  // once it is over
};
