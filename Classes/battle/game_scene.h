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

/// A level, from its start to the result. Levels with special rules derive from this class and register it for their
/// id:
///   const Creator<QZGameScene> registration(700136, fresh<RelayScene>);
///   game_scene.cpp          loading, and the frames of the level
///   game_scene_ending.cpp   defeat, revival, victory and the way out
///   fight_lessons.cpp       tutorials
class QZGameScene : public FightScene, public QZGameLayerCameraDelegate, public LessonHost {
 public:
  /// Returns null if there is no such level.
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
  void pauseFight() override;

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
  /// Returns the level that is reported to the server: this one, or the one whose door led here.
  int getReportedLevel() const;
  /// called before the way to the next section, or the way out, opens
  virtual void sectionIsClear(size_t /*section*/) {}
  virtual void openWayOut();  ///< called when the last enemy has fallen
  void bringLoot(float);      ///< makes the loot of enemies fly to the hero
  /// Ends the fight, and gives the player the loot of enemies. `handleLevelPassed` and `leave` call it first. Returns
  /// false if the fight was over already.
  bool endFight();
  virtual void watchClock();  ///< called once a frame: updates the displayed time
  virtual void timeIsUp();    ///< called when the time is up; by default the level is lost
  /// Returns how many seconds the hero must stand in a portal before `goThrough` is called.
  virtual float getPatience(const QZPortal&) const { return 3; }
  virtual void goThrough(const QZPortal& portal);
  virtual bool isWon() const { return course_->isDone(); }
  /// Called after the hero's defeat: offers to revive the hero, or ends the level.
  virtual void askForRevival(float = 0);
  void tellFreeRevival(int left);
  void reviveRole();
  /// Ends the level and shows the result.
  virtual void handleLevelPassed(bool won);
  /// Leaves the level at once, without a result.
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
  void forEachDrop(const std::function<void(QZLoot&)>& see);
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
  float inPortal_ = 0;  // seconds in the current portal
  static constexpr float kNever = std::numeric_limits<float>::infinity();
  float sectionEnds_ = kNever;  // time on the fight's clock
  bool cameInFallen_ = false;   // the app was closed while the player was asked about a revival
  bool isUnderWay_ = false, won_ = false, revived_ = false, unhurt_ = true;
  long entryTime_ = 0;  // set when the level is over
};
