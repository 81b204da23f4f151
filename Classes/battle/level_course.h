#pragma once
#include <vector>

#include "Classes/battle/battle_field.h"
#include "Classes/battle/endless_enemies.h"

class QZLevelSection;
class QZSubLevelData;

/// How a level goes on. Its sections follow each other: in each the hero is held until all who come there are beaten,
/// then the way is free.
class LevelCourse {
 public:
  enum News {
    NOTHING,
    FIGHT_BEGINS,  ///< nobody may leave the section's region now
    WAY_IS_FREE,   ///< to the next one
    DONE,          ///< that was the last one
  };

  LevelCourse(BattleField& field, const QZSubLevelData& level);
  ~LevelCourse();

  /// While the level loads: makes the next section, with all its enemies. False when there is none.
  bool prepareNext();
  void loadSamples();  ///< what those who come there fire and leave
  /// Where he goes on who has left it. While it loads.
  void begin(size_t section) { at_ = section; }
  /// Nobody comes, and no way opens, until it is let go.
  void hold(bool holds) { held_ = holds; }
  bool isHeld() const { return held_; }
  /// Once a frame.
  News advance(float seconds);
  bool isDone() const { return done_; }
  size_t getSectionIndex() const { return at_; }
  /// Where hero, pet and camera may go now.
  Rect getRegion() const;
  Point getCameraDestination() const;
  bool isWayShown() const;
  /// On which side of the picture the last of them wait, who never come to him: -1 left, 1 right, 0 nobody does.
  int getSideOfUnseen() const { return side_; }
  /// Where the section begins in which the next of that kind fights, or will. FLT_MAX: none is left.
  float findNext(unsigned kind) const;
  /// One that has run away comes again later, or never.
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
  float rivalsHP_ = 0, quiet_ = 0;  // for how long nobody has hurt them
  float unseen_ = 0;                // and nobody has seen any
  int side_ = 0;
};
