#include "Classes/levels/sections/enemy_gang.h"

#include "Classes/app/global_manager.h"
#include "Classes/data/section_data.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/time/scheduler.h"

QZEnemyGang* QZEnemyGang::create(const QZEnemyGangInfo& info, Scheduler* scheduler) {
  return make<QZEnemyGang>(info, scheduler);
}

bool QZEnemyGang::init(const QZEnemyGangInfo& info, Scheduler* scheduler) {
  scheduler_ = scheduler;
  entrance_ = {info.x, info.y};
  delay_ = static_cast<float>(info.delay);
  if (info.invasion_gap_secs >= 0) setInvasionGapSeconds(info.invasion_gap_secs);

  auto* levels = QZLevelManager::sharedManager();
  const GangEnemies who =
      levels->processGangInfo(static_cast<int>(QZGlobalManager::sharedManager()->getCurrentLevelId()), info);
  isMain_ = who.isMain;
  for (int i = 0; i < who.count; ++i) {
    QZGameObj* enemy = GangMember::create(who.id, who.level, who.isMain);
    if (!enemy) break;
    enemy->setRunAwayHpPercent(info.run_away_hp_percent);
    enemy->setRunAwaySecIdx(info.run_away_sec_idx);
    enemy->setRunAwayTime(info.run_away_time);
    levels->recordBornedGameObjectInfoForCurGang(enemy);
    push(enemy);
  }
  levels->finishCreatingGang();
  return true;
}

void QZEnemyGang::invasionStart() {
  if (delay_ > 0)
    scheduler_->once(delay_, this, &QZEnemyGang::start);
  else
    start(0);
}

void QZEnemyGang::start(float) {
  scheduler_->schedule(this, &QZEnemyGang::emitNext, {.interval = getInvasionGapSeconds()});
  emitNext(0);
}

void QZEnemyGang::emitNext(float) {
  if (!enemies_.empty()) {
    const Ref<QZGameObj> enemy = enemies_.front();
    enemies_.pop_front();
    enemy->setPosition(entrance_);
    if (auto* delegate = getDelegate()) delegate->newEnemyEmitted(enemy, isMain_);
  }
  if (enemies_.empty()) scheduler_->cancel(this, &QZEnemyGang::emitNext);
}

void QZEnemyGang::cleanup() {
  scheduler_->cancelAll(this);
  for (const auto& enemy : std::exchange(enemies_, {})) enemy->cleanup();
}
