#pragma once
#include <vector>

#include "Classes/battle/battle_field.h"
#include "Classes/battle/endless_enemies.h"

class QZLevelSection;
class QZSubLevelData;

/// The course of a level through its sections. In each one the hero is kept until all its enemies are defeated; then
/// the way to the next one opens.
class LevelCourse {
 public:
  enum News {
    NOTHING,
    FIGHT_BEGINS,  ///< the hero can't leave the section now
    WAY_IS_FREE,   ///< the hero can go to the next section
    DONE,          ///< this was the last section
  };

  LevelCourse(BattleField& field, const QZSubLevelData& level);
  ~LevelCourse();

  /// Call this while the level loads: creates the next section with all its enemies. Returns false if there is none.
  bool prepareNext();
  void loadSamples();  ///< preloads what the enemies of the newest section shoot and drop
  /// Sets the section in which a resumed level begins. Call it while the level loads.
  void begin(size_t section) { at_ = section; }
  /// Stops or continues the course. While it is stopped, no enemies come and no way opens.
  void hold(bool holds) { held_ = holds; }
  bool isHeld() const { return held_; }
  /// Call this once a frame.
  News advance(float seconds);
  bool isDone() const { return done_; }
  size_t getSectionIndex() const { return at_; }
  /// The current area of the hero, the pet and the camera.
  Rect getRegion() const;
  Point getCameraDestination() const;
  bool isWayShown() const;
  /// Returns on which side the last enemies stand off screen, if they don't come to the hero: -1 left, 1 right, 0:
  /// there are none.
  int getSideOfUnseen() const { return side_; }
  /// Returns where the section begins in which the next enemy of this kind fights. FLT_MAX: there is none.
  float findNext(unsigned kind) const;
  /// Removes an enemy that has run away. It may come again later.
  void enemyRanAway(QZGameObj* enemy);
  void cleanup();

 private:
  QZLevelSection* current() const;
  template <class See>
  void forEachRival(See see) const;
  void watchRivals(float seconds);
  void letSoulsGo();
  void showBoxes();
  template <class Place>
  void bringBackLost(Place placeOf);

  BattleField& field_;
  Ref<const QZSubLevelData> level_;
  std::vector<Ref<QZLevelSection>> sections_;
  EndlessEnemies endless_;
  size_t at_ = 0;
  bool fighting_ = false, held_ = false, done_ = false;
  size_t rivals_ = 0;
  float rivalsHP_ = 0, quiet_ = 0;  // sum of the enemies' HP, and seconds since one of them was hurt
  float unseen_ = 0;                // seconds since one of them was visible
  int side_ = 0;
};
