#pragma once
#include <deque>
#include <map>

#include "Classes/data/levels/section_data.h"
#include "Classes/lib/event.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "Classes/world/objects/object.h"

class QZEnemyEmitter;
class QZEnemyGang;

/// Posted when an enemy or a boss of a section enters the fight. Other enemies, such as guards, enter without an event.
inline constexpr Event<> QZ_EVENT_GAME_ENEMY_DID_ENTER_THE_MAP{"GAME_ENEMY_DID_ENTER_THE_MAP"},
    QZ_EVENT_GAME_BOSS_DID_ENTER_THE_MAP{"GAME_BOSS_DID_ENTER_THE_MAP"};

/// A section of a level with its waves of enemies. The first wave can start when the hero has reached the section's
/// trigger. Each further one can start when all enemies of the previous wave have appeared. A fight creates its
/// sections one after the other, and calls the current one in each frame:
///   levels().startToCreateSection(i, data);
///   section = QZLevelSection::create(data, layer, scheduler);
///   levels().finishCreatingSection();
///   …
///   if (section->canTriggerEnemyEmitter(hero->getPosition())) section->triggerEnemyEmitter();
class QZLevelSection : public QZObject, public QZEnemyEmitterDelegate {
 public:
  static QZLevelSection* create(const QZLevelSectionData* data, QZGameLayer* layer, Scheduler* scheduler);
  bool init(const QZLevelSectionData* data, QZGameLayer* layer, Scheduler* scheduler);

  // --- Waves
  bool canTriggerEnemyEmitter(Point hero) const;
  void triggerEnemyEmitter();
  /// Returns whether all enemies of the section have appeared; they may still be alive.
  bool isClear() const;
  /// Returns whether an enemy of this kind will still appear.
  bool isStillToCome(unsigned kind) const;
  /// Adds an enemy that has run away to the next wave. Returns false if there is none.
  bool pushEnemyInEmitter(QZGameObj* enemy);
  void newEnemyWillBeEmitted(QZGameObj* enemy) override { announced_.emplace_back(enemy); }
  void newEnemyEmitted(QZGameObj* enemy, bool isMain) override;
  /// Removes the enemies that haven't appeared yet.
  void cleanup();

  // --- Region
  const Rect& getRegion() const { return region_; }
  Point getEnemyEmitterTriggerPosition() const;
  /// Returns the region without the part that is too far before the trigger. In the final section, returns the last
  /// screen of the level.
  Rect battleRegionLimiter(const Rect& region) const;
  /// Returns where the hero may go during the fight: the section, and at least what the window shows.
  Rect getBattleRegion() const;
  /// Returns where the camera moves when the way to this section opens.
  Point cameraPanningDestination() const;

  unsigned getNextSectionID() const { return data().next; }
  bool isFinalSection() const { return getNextSectionID() == 0; }
  /// Draws the section's region in red and its trigger in green.
  void setDebugDrawEnabled(bool enabled);
  bool isWayShown() const { return data().guide_tip_type != 0; }  ///< an arrow points to the section

  /// Preloads what the section's enemies shoot and drop, by record id. It stays loaded until the end of the fight.
  void loadSamples();

  QZ_PROPERTY(Weak<QZGameObj>, getRole, setRole);  ///< target of the enemies
  /// notified of what happens to the enemies
  QZ_PROPERTY(Weak<QZGameObjDelegate>, getEnemyGameDelegate, setEnemyGameDelegate);

  // --- Public API, unused in this repository
  bool regionTest(Point point) const { return region_.contains(point); }
  bool isEmptySection() const { return data().trigger_position < 0; }
  const std::map<unsigned, QZGameObj::Samples>& getGameObjResourcesOccupiedSet() const { return samples_; }

 private:
  void loadSamplesOf(const QZEnemyGang& gang);
  bool isEmitting() const;
  bool isOutOfReach() const;
  Rect getEnemyRegion() const;
  const QZLevelSectionData& data() const { return static_cast<const QZLevelSectionData&>(*getData()); }

  Weak<QZGameLayer> layer_;
  Rect region_;
  std::deque<Ref<QZEnemyEmitter>> waiting_;
  Ref<QZEnemyEmitter> current_;
  bool triggered_ = false;
  std::vector<Ref<QZGameObj>> announced_;  // announced, but not yet in the fight
  // kept until the end, since enemies that have run away or are revived need them
  std::map<unsigned, QZGameObj::Samples> samples_;
  std::vector<Ref<Node>> debugBoxes_;
};
