#include <set>

#include "Classes/app/notices.h"
#include "Classes/battle/game_scene.h"
#include "Classes/battle/special/bonus_game.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/levels/tower/tower_doors.h"
#include "Classes/lib/registry.h"
#include "Classes/pets/drops.h"
#include "Classes/pets/wild/wild_pets.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/world/objects/level_mode.h"
#include "Classes/world/objects/movable_spr.h"
#include "Classes/world/portals/portal.h"
#include "engine/motion/actions.h"

namespace {

using Run = QZLevelEndlessSpotInfo;

/// The tower. Ten floors share one map: the way up leads back to the map's start, where the next enemies come.
class QZEndlessLevelScene final : public QZGameScene {
 public:
  void onEnter() override {
    QZGameScene::onEnter();
    arrive();
  }

 private:
  std::vector<Step> loadingSteps() override;
  void loadLooks();
  float getPatience(const QZPortal&) const override { return 1; }
  void fightGoesOn(float seconds) override;
  void sectionIsClear(size_t section) override;
  bool isWon() const override { return false; }  // the tower continues with the next floor
  void askForRevival(float) override;
  void goThrough(const QZPortal& portal) override;
  void watchClock() override;

  void arrive();
  void placeWaitingEnemy();
  void watchSleeper();
  void openDoors();
  void leaveFloor();
  void goUp();
  void leaveBlock();
  void enterCorridor();
  void enterNextBlock();
  /// Returns the number of this floor's treasury among the level's objects.
  int treasuryHere() const { return kTreasury + run_->getCurFloorIndex(); }

  const Ref<Run> run_ = towerRun();
  bool floorIsClear_ = false;
  Ref<QZGameObj> waiting_;            // the sleeping enemy of this floor
  std::set<unsigned> known_;          // kinds of sleeping enemies that the player was told about
  std::vector<Ref<QZPortal>> doors_;  // beside the way up
  const Ref<BonusGame> bonus_ = fresh<BonusGame>(*this);
  QZMovableObj::Samples samples_;  // preloads the waiting enemies
};

const Creator<QZGameScene> registration(kEndlessTower, fresh<QZEndlessLevelScene>);

std::vector<StepwiseScene::Step> QZEndlessLevelScene::loadingSteps() {
  constexpr float kBeforeCourse = 65;
  auto steps = QZGameScene::loadingSteps();
  steps.push_back(needs(kBeforeCourse, [this] {
    if (run_) loadLooks();
    return run_ != nullptr;
  }));
  return steps;
}

/// Preloads the sleeping enemies of this block, and all drops.
void QZEndlessLevelScene::loadLooks() {
  const int nextBlock = Run::baseFloorIndexFromSub(run_->getCurFloorIndex()) + Run::kFloorsInBlock;
  std::map<int, GangEnemies> kinds;
  for (int floor = run_->getCurFloorIndex(); floor < nextBlock; ++floor)
    if (const GangEnemies who = run_->getWaitingEnemy(floor); who.id) kinds[who.id] = who;
  for (const auto& [id, who] : kinds)
    if (const Ref<QZGameObj> sample = GangMember::create(who)) {
      samples_.emplace_back(sample);
      samples_.add(sample->preloadSkillResource());
      if (const auto* pet = dynamic_cast<const QZPetData*>(sample->getData()))
        samples_.add(sampleWildPets(pet->drop_info));
    }
  bonus_->loadLooks(*run_);
  for (const auto& item : run_->getAllDrops()) addSampleLoot(samples_, item->getData()->id, item->getResourcesID());
}

// --- On a floor

void QZEndlessLevelScene::arrive() {
  floorIsClear_ = false;
  hud_->showPlace("第" + std::to_string(run_->getCurFloorIndex()) + "层");
  placeWaitingEnemy();
}

/// Places a sleeping enemy beside the way. The player can fight it after the others.
void QZEndlessLevelScene::placeWaitingEnemy() {
  const GangEnemies who = run_->getWaitingEnemy(run_->getCurFloorIndex());
  waiting_ = who.id ? GangMember::create(who) : nullptr;
  if (!waiting_) return;
  setLevelInMode(*waiting_, static_cast<unsigned>(who.level), who.mode);
  waiting_->setHoldsUpLevel(false);
  waiting_->setIsMainBattleTarget(true);
  levels().recordBornedGameObjectInfo(waiting_, {});
  placeEnemy(waiting_, getLevel().permanent_enemy_pos, true);
  waiting_->setHP(std::max(1.f, waiting_->getSumHPBase() * who.hpShare));
  hud_->hideBoss();
  waiting_->sleep();
}

void QZEndlessLevelScene::fightGoesOn(float seconds) {
  QZGameScene::fightGoesOn(seconds);
  if (over_) return;
  bonus_->advance(seconds);
  if (waiting_ && waiting_->getSleep()) watchSleeper();
}

void QZEndlessLevelScene::watchSleeper() {
  constexpr float kInSight = 200, kNear = 80;
  const QZRoleObj& hero = *getCurRole();
  const float way = hero.getObjCenter().distance(waiting_->getObjCenter());
  if (way < kInSight && known_.insert(waiting_->getData()->id).second)
    notices().showGameTip(waiting_->shownName() + "睡在这里。打退其他妖怪，再打它才会醒");
  const bool attacks = hero.getState() == QZRoleObj::ATTACKING || hero.getState() == QZRoleObj::CASTING;
  if (floorIsClear_ && way < kNear && attacks) waiting_->awake();
}

void QZEndlessLevelScene::sectionIsClear(size_t section) {
  const bool isTop = course_->isDone();  // the last floor of the block, where the way up opens by itself
  if (section % Run::kSectionsInFloor != Run::kSectionsInFloor - 1 && !isTop) return;
  floorIsClear_ = true;
  openDoors();
  if (isTop) return;
  course_->hold(true);  // otherwise the enemies of the next floor would come at once
  openWayOut();
}

void QZEndlessLevelScene::openDoors() {
  constexpr float kApart = 70;
  const int floor = run_->getCurFloorIndex();
  const auto next = [&] {
    return Point{getLevel().tx - kApart * static_cast<float>(doors_.size() + 1), getLevel().ty};
  };
  const auto open = [&](int level, unsigned looks) {
    auto* door =
        QZPortal::create(next(), static_cast<unsigned>(level), looks, getFightScheduler(), getFightActionManager());
    door->enterFight();
    doors_.emplace_back(door);
  };
  if (floor == run_->getLevel98PortalFloor() && !run_->getHasEnteredLevel98() && run_->getLevel98SpotInfo())
    open(kGuardsHall, QZPortal::DOOR);
  if (floor % Run::kFloorsInBlock == 0 && !levels().isThingGone(treasuryHere()))
    open(kTreasury, QZPortal::DOOR_WITH_PLAQUE);
  const int inBlock = floor - Run::baseFloorIndexFromSub(floor) + 1;
  if (inBlock == run_->getBonusPortalFloor() && !run_->getHasEnteredBonusLevel()) bonus_->openDoors(next());
}

void QZEndlessLevelScene::watchClock() {
  if (!bonus_->isOn()) return QZGameScene::watchClock();
  hud_->showTimeLeft(static_cast<unsigned>(std::ceil(bonus_->getSecondsLeft())));
}

/// Revives the hero for free if the floor was won already. If the woken enemy still fights, the player is asked as
/// usual.
void QZEndlessLevelScene::askForRevival(float) {
  const bool isFree = floorIsClear_ && !QZGameObj::isFightable(waiting_);
  if (!over_) isFree ? reviveRole() : QZGameScene::askForRevival();
}

// --- Doors

void QZEndlessLevelScene::goThrough(const QZPortal& portal) {
  if (towerRun() != run_) return;  // the server has ended the run, and the player is about to leave
  if (portal.is(QZPortal::TO_BONUS_LEVEL | QZPortal::OUT_OF_BONUS_LEVEL)) return bonus_->goThrough(portal);
  const bool goesUp = portal.is(QZPortal::TO_NEXT_FLOOR);
  if (goesUp && run_->getCurFloorIndex() % Run::kFloorsInBlock != 0) return goUp();
  takeLoot();  // the fight pauses now
  if (goesUp) return leaveBlock();
  const int behind = static_cast<int>(portal.getNextLevelID());
  if (behind == kTreasury) levels().thingIsGone(treasuryHere());
  over_ = true;
  setResting(PauseReason::PLAYER, true);
  goThroughTowerDoor(behind);
}

void QZEndlessLevelScene::leaveFloor() {
  things_->getWayOut()->sleep();
  for (const auto& door : std::exchange(doors_, {})) door->cleanup();
  waiting_ = nullptr;
  bonus_->close();
  auto& pools = getCurElementPoolCluster();
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES, POOL_GRAVEYARD}) {  // some may still be dying
    const auto foes = pools.getStagedPoolByType(pool);
    for (const auto& foe : foes) pools.removeElementFromPool(pool, foe, false), foe->cleanup();
  }
  bringLoot(0);
  hud_->hideBoss();
  hud_->setGoArrowVisible(false);
}

void QZEndlessLevelScene::goUp() {
  leaveFloor();
  enterHigherFloor();
  course_->hold(false);
  getCurRole()->QZMovableObj::setPosition(getLevel().init_role_pos);
  getCurRole()->setGravityEffectEnabled(true);  // standing on ground turns gravity off
  getCurGameLayer()->setCameraPosition({}, 0);
  arrive();
}

void QZEndlessLevelScene::leaveBlock() {
  if (!run_->getCorridorSpotInfo()) return enterNextBlock();
  setResting(PauseReason::PLAYER, true);
  ui::confirm("机会难得，是否进入轮回长廊?", {this, &QZEndlessLevelScene::enterCorridor}, 16,
              {this, &QZEndlessLevelScene::enterNextBlock});
}

void QZEndlessLevelScene::enterCorridor() {
  if (towerRun() != run_) return;  // the server has ended the run
  leaveFloor();
  levels().floorPassed(run_->getCurFloorIndex());
  run_->enterCorridor();
  leave(LEAVE_TO_NEXT_FLOOR, GameStates::STATE_NONE);
}

void QZEndlessLevelScene::enterNextBlock() {
  if (towerRun() != run_) return;  // the server has ended the run
  leaveFloor();
  run_->declineCorridor();
  enterHigherFloor();
  leave(LEAVE_TO_NEXT_FLOOR, GameStates::STATE_NONE);
}

}  // namespace
