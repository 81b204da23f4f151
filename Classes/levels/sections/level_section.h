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

/// Posted with each enemy that a level lets into the fight.
inline constexpr Event<> QZ_EVENT_GAME_ENEMY_DID_ENTER_THE_MAP{"GAME_ENEMY_DID_ENTER_THE_MAP"},
    QZ_EVENT_GAME_BOSS_DID_ENTER_THE_MAP{"GAME_BOSS_DID_ENTER_THE_MAP"};

/// A stretch of a level, with its waves of enemies. The first one comes when the hero has reached the section's
/// trigger, each other one when the one before it is all in the fight. Those who run a fight make its sections one
/// after another, and ask the current one each frame:
///   levels->startToCreateSection(i, data);
///   section = QZLevelSection::create(data, layer, scheduler);
///   levels->finishCreatingSection();
///   …
///   if (section->canTriggerEnemyEmitter(hero->getPosition())) section->triggerEnemyEmitter();
class QZLevelSection : public QZObject, public QZEnemyEmitterDelegate {
 public:
  static QZLevelSection* create(const QZLevelSectionData* data, QZGameLayer* layer, Scheduler* scheduler);
  bool init(const QZLevelSectionData* data, QZGameLayer* layer, Scheduler* scheduler);

  // --- Waves
  bool canTriggerEnemyEmitter(Point hero) const;
  void triggerEnemyEmitter();
  /// All its enemies have come; whether they live is the fight's concern.
  bool isClear() const;
  /// Somebody of that kind.
  bool isStillToCome(unsigned kind) const;
  /// One that has run away comes again with the next wave. False: there is none.
  bool pushEnemyInEmitter(QZGameObj* enemy);
  void newEnemyWillBeEmitted(QZGameObj* enemy) override { announced_.emplace_back(enemy); }
  void newEnemyEmitted(QZGameObj* enemy, bool isMain) override;
  /// Nobody comes any more.
  void cleanup();

  // --- Its place
  const Rect& getRegion() const { return region_; }
  Point getEnemyEmitterTriggerPosition() const;
  /// A region without what lies too far before the trigger.
  Rect battleRegionLimiter(const Rect& region) const;
  /// Where the hero may go while he fights here: the section, and at least what the window shows.
  Rect getBattleRegion() const;
  /// Where the camera goes when the way here opens.
  Point cameraPanningDestination() const;

  unsigned getNextSectionID() const { return data().next; }
  bool isFinalSection() const { return getNextSectionID() == 0; }
  /// Its region in red and its trigger in green.
  void setDebugDrawEnabled(bool enabled);
  bool isWayShown() const { return data().guide_tip_type != 0; }  ///< to it, with an arrow

  /// What those who come here fire and leave, by their record's id: it stays loaded until they are all beaten.
  void loadSamples();

  QZ_PROPERTY(Weak<QZGameObj>, getRole, setRole);                                    ///< whom they fight
  QZ_PROPERTY(Weak<QZGameObjDelegate>, getEnemyGameDelegate, setEnemyGameDelegate);  ///< hears what becomes of them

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
  std::vector<Ref<QZGameObj>> announced_;           // between their emitter and the fight
  std::map<unsigned, QZGameObj::Samples> samples_;  // to its end: who has run away, or lives again, needs them later
  std::vector<Ref<Node>> debugBoxes_;
};
